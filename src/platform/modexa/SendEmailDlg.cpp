/*
 * Lets the operator edit receivers, subject and text, and puts the finished mail into the queue of
 * CEmailManager. The receivers start from the e-mail configuration; subject, text and attachments
 * come from the opener, and the attachments are shown but cannot be changed. On sending, the
 * addresses are checked first and the right second; if either fails, the dialog stays open with
 * its contents.
 */
#include "platform/modexa/SendEmailDlg.h"

#include "platform/modexa/EmailManager.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/ToolTip.h"

#include "platform/modexa/Client.h"
#include "ui_SendEmailDlg.h"

#include <QFileInfo>
#include <QPushButton>
#include <QToolButton>

#include <algorithm>

CSendEmailDlg::CSendEmailDlg(
    QWidget* parent, const QStringList& attachments, const QString& subject, const QString& body)
    : CBaseDialog(parent, true)
    , m_ui(std::make_unique<Ui::CSendEmailDlg>())
    , m_attachments(attachments)
{
    m_ui->setupUi(GetSetUpUiWidget());
    SetTitle(tr("Send E-mail"));
    GetCloseBtn()->setVisible(true);
    SetConfirmBtnText(tr("Send"));
    SetConfirmBtnBehavior(false);
    connect(this, &CBaseDialog::SignalClickedOKBtn, this, &CSendEmailDlg::OnSend);

    // Without a controller the field just starts empty. Two configured receivers x and y appear as
    // "x; y", a form that OnSend can split again.
    if (const auto* controller = Modexa::FindController()) {
        const std::string receivers = controller->GetServices().SystemManager->GetEmailConfig()->GetEmailTo();
        m_ui->m_pEditReceivers->setText(
            CEmailManager::SplitReceivers(QString::fromStdString(receivers)).join(QStringLiteral("; ")));
    }
    m_ui->m_pEditSubject->setText(subject);
    m_ui->m_pEditBody->setPlainText(body);
    ShowAttachments();
}

CSendEmailDlg::~CSendEmailDlg() = default;

void CSendEmailDlg::ShowAttachments()
{
    for (const QString& path : m_attachments) {
        const QFileInfo file(path);
        // The list widget given as parent owns the item.
        auto* item = new QListWidgetItem(
            QStringLiteral("%1 (%2)").arg(file.fileName(), SentrelGUIToolkit::GetFileSize(file.size())),
            m_ui->m_pListAttachments);
        item->setToolTip(path);
    }
    m_ui->m_pListAttachments->setVisible(!m_attachments.isEmpty());
    m_ui->m_pLabelAttachments->setVisible(!m_attachments.isEmpty());
}

void CSendEmailDlg::OnSend()
{
    CEmailEx mail;
    // Full-width semicolons, as East Asian keyboards type them, are accepted as separators too.
    mail.Receivers = CEmailManager::SplitReceivers(m_ui->m_pEditReceivers->text().replace(u'；', u';'));
    // The test for an empty list is needed because all_of is true for no elements.
    if (mail.Receivers.isEmpty() || mail.Receivers.size() > CEmailManager::MaxReceivers
        || !std::all_of(mail.Receivers.begin(), mail.Receivers.end(), &CEmailManager::IsAddress)) {
        SentrelGUIToolkit::CToolTip::ShowFieldError(
            *m_ui->m_pEditReceivers, tr("Enter one to three e-mail addresses, separated by semicolons."));
        return;
    }
    if (!Modexa::Controller().CheckOtherOperRight(sentrel::Permission::SendEmail, this, Modexa::ShowNotice))
        return;
    mail.Subject = m_ui->m_pEditSubject->text();
    mail.Body = m_ui->m_pEditBody->toPlainText();
    mail.Attachments = m_attachments;
    SentrelGUIToolkit::CUiSingleton<CEmailManager>::Instance()->Queue(std::move(mail));
    // Closes the dialog once the mail is queued; its delivery is not reported here.
    accept();
}
