#pragma once

#include "platform/toolkit/BaseDialog.h"

namespace SentrelGUIToolkit {

// A modeless viewer for one picture at a time, fitted to the window.
class CSnapShotDialog : public CBaseDialog {
    Q_OBJECT

public:
    explicit CSnapShotDialog(QWidget* parent);

    void SetSnapFile(const QString& path);

private:
    class PictureView;

    PictureView* m_view;
};

} // namespace SentrelGUIToolkit
