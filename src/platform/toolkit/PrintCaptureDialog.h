#pragma once

#include "platform/toolkit/BaseDialog.h"
#include "platform/toolkit/PrintManager.h"

namespace SentrelGUIToolkit {

// One snapshot as it will be printed: camera, time and picture.
class CPrintCaptureDialog : public CBaseDialog {
    Q_OBJECT

public:
    CPrintCaptureDialog(const CPrintManager::MayWriteFile& mayWriteFile, QWidget* parent);

    void SetName(const QString& camera) { m_camera = camera; }
    void SetPixmapPath(const QString& path) { m_path = path; }
    void SetTime(const QString& time) { m_time = time; }
    void LoadPrint(); // builds the page

private:
    QTextEdit* const m_page;
    QString m_camera;
    QString m_path;
    QString m_time;
};

} // namespace SentrelGUIToolkit
