#pragma once

#include "platform/toolkit/BaseDialog.h"

namespace SentrelGUIToolkit {
class CPathComboBox;
}

// Asks for the file that a log result is backed up to.
class CLogBackup : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    explicit CLogBackup(QWidget* parent);

signals:
    // After the dialog has closed: the whole path of the file.
    void SignalAccepted(const QString& path);

private:
    void OnAccepted();

    SentrelGUIToolkit::CPathComboBox* m_pathBox;
};
