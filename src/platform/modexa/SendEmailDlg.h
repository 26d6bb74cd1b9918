#pragma once

#include "platform/toolkit/BaseDialog.h"

#include <memory>

namespace Ui {
class CSendEmailDlg;
}

// The operator looks over a mail and sends it. Whoever opens it has checked the size of the files.
class CSendEmailDlg : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    CSendEmailDlg(QWidget* parent, const QStringList& attachments, const QString& subject, const QString& body);
    ~CSendEmailDlg() override;

private:
    void ShowAttachments();
    void OnSend();

    const std::unique_ptr<Ui::CSendEmailDlg> m_ui;
    const QStringList m_attachments;
};
