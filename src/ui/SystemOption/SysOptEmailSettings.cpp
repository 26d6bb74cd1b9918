/*
 * Shows and saves the mail account: server, port, SSL, login, sender and three receivers. Load
 * copies the stored account into the form, and IsModified compares the two. Validate has to pass
 * before Save, since Write turns the port text into a number without checking it. Write fills
 * whichever account it is given: Save hands it the stored one, GetDelivery a temporary one for the
 * test mail. While the server is being typed, the stored password is taken out of the form or put
 * back.
 */
#include "ui/SystemOption/SysOptEmailSettings.h"

#include "platform/modexa/EmailManager.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/Validators.h"
#include "ui/SystemOption/PendingChanges.h"
#include "ui_SysOptWidget.h"

#include <array>

using namespace SentrelGUIToolkit;

namespace Sentrel {

namespace {

using Account = sentrel::CEmailConfig;
using Form = Ui::CSysOptWidget;

constexpr int LongestServer = 256; // what the store takes
constexpr int LongestName = 64;
constexpr int LongestAddress = 48;

// Ties an edit to the getter and setter of the account text it shows. Load, IsModified and Write
// all loop over these entries, so a text added to the table takes part in all three.
struct TextField {
    QLineEdit* Edit;
    std::string (Account::*Get)() const;
    bool (Account::*Set)(const std::string&);

    // Comparing and writing both use the trimmed text, so a blank typed around it is neither an
    // edit nor stored.
    std::string Entered() const { return ConvertFromUnicode(Edit->text().trimmed()); }
};

// Write stops at the first text that is refused, so this order decides which field gets the
// complaint.
std::array<TextField, 4> GetTextFields(const Form& form)
{
    return {{
        {form.m_pEditSmtpServer, &Account::GetSMTPAddr, &Account::SetSMTPAddr},
        {form.m_pEditUserName, &Account::GetSMTPUserName, &Account::SetSMTPUserName},
        {form.m_pEditPassword, &Account::GetSMTPPwd, &Account::SetSMTPPwd},
        {form.m_pEditEmailFrom, &Account::GetEmailFrom, &Account::SetEmailFrom},
    }};
}

QList<QLineEdit*> GetReceiverFields(const Form& form)
{
    // The order is that of the addresses in the stored text: Load fills the fields in it and Write
    // joins them in it.
    return {form.m_pEditEmailTo1, form.m_pEditEmailTo2, form.m_pEditEmailTo3};
}

QStringList GetEnteredReceivers(const Form& form)
{
    QStringList receivers;
    for (const QLineEdit* edit : GetReceiverFields(form))
        receivers << edit->text().trimmed();
    return receivers;
}

// One for each field, empty ones too.
QStringList GetReceivers(const Account& account)
{
    // "a;b" gives "a", "b" and an empty third entry; a fourth address would be cut off. The fixed
    // length lets Load take one entry per field and IsModified compare the lists as they are.
    QStringList receivers = ConvertToUnicode(account.GetEmailTo()).split(u';');
    receivers.resize(3);
    return receivers;
}

// The store takes longer texts than can be typed, and the validator would cut them.
void ShowWhole(QLineEdit& edit, const QString& text)
{
    // The same validator is put back afterwards, so typing is limited again. The text change is
    // still signalled, so showing the server runs OnServerChanged.
    const QValidator* validator = edit.validator();
    edit.setValidator(nullptr);
    edit.setText(text);
    edit.setValidator(validator);
}

// Hands the condition back, so that checks can be chained and the chain ends at the first
// complaint.
bool Require(bool isGood, QLineEdit& field, const QString& complaint)
{
    if (!isGood)
        CToolTip::ShowFieldError(field, complaint);
    return isGood;
}

bool RequireNoQuote(QLineEdit& field, const QString& complaint)
{
    return Require(IsInputValid(field.text()), field, complaint);
}

} // namespace

CSysOptEmailSettings::CSysOptEmailSettings(Form* form, QWidget* dialog)
    : CBaseSysOpt(form, dialog, form->page_4)
{
    InstallValidators();
    connect(form->m_pCheckBoxServerAuth, &QCheckBox::toggled, this, &CSysOptEmailSettings::OnServerAuth);
    // The signal comes only when the box changes, so the two login fields get their first state
    // here.
    OnServerAuth(false);
    connect(form->m_pEditSmtpServer, &QLineEdit::textChanged, this, &CSysOptEmailSettings::OnServerChanged);
}

void CSysOptEmailSettings::InstallValidators()
{
    // A line edit doesn't own its validator. The dialog is the parent and deletes them, and one
    // validator can serve several edits.
    m_ui->m_pEditSmtpPort->setValidator(new SentrelGUIToolkit::CIntValidator(1, 65535, m_dialog));
    m_ui->m_pEditSmtpServer->setValidator(new CRegExpValidator(LongestServer, m_dialog));
    const auto* name = new CRegExpValidator(LongestName, m_dialog);
    m_ui->m_pEditUserName->setValidator(name);
    m_ui->m_pEditPassword->setValidator(name);
    const auto* address = new CRegExpValidator(LongestAddress, m_dialog);
    m_ui->m_pEditEmailFrom->setValidator(address);
    for (QLineEdit* edit : GetReceiverFields(*m_ui))
        edit->setValidator(address);
}

void CSysOptEmailSettings::OnServerAuth(bool isNeeded)
{
    m_ui->m_pEditUserName->setEnabled(isNeeded);
    m_ui->m_pEditPassword->setEnabled(isNeeded);
}

bool CSysOptEmailSettings::IsStoredServer() const
{
    // Trimmed as when it is written, so a blank after the stored server doesn't make it another
    // server.
    return m_ui->m_pEditSmtpServer->text().trimmed() == ConvertToUnicode(Stores().GetEmailConfig()->GetSMTPAddr());
}

// The stored password belongs to the stored server, and goes to no other that is typed in.
void CSysOptEmailSettings::OnServerChanged()
{
    // With "mail" stored, typing "mail2" clears the stored password, and going back to "mail"
    // shows it again. A password that the operator typed differs from the stored one and is left
    // alone in both directions.
    const Account& account = *Stores().GetEmailConfig();
    const QString stored = ConvertToUnicode(account.GetSMTPPwd());
    QLineEdit& password = *m_ui->m_pEditPassword;
    if (IsStoredServer() && password.text().isEmpty())
        ShowWhole(password, stored);
    else if (!IsStoredServer() && password.text() == stored)
        password.clear();
}

bool CSysOptEmailSettings::Load()
{
    const Account& account = *Stores().GetEmailConfig();
    m_ui->m_pCheckBoxServerAuth->setChecked(account.GetEnableSmtpServerVerify());
    for (const TextField& field : GetTextFields(*m_ui))
        ShowWhole(*field.Edit, ConvertToUnicode((account.*field.Get)()));
    m_ui->m_pEditSmtpPort->setText(QString::number(account.GetSMTPPort()));
    // GetReceivers gives one entry for each of the three fields, so takeFirst never meets an empty
    // list.
    QStringList receivers = GetReceivers(account);
    for (QLineEdit* edit : GetReceiverFields(*m_ui))
        ShowWhole(*edit, receivers.takeFirst());
    m_ui->m_pSslCbox->setChecked(account.GetEnableSSL());
    return m_isLoaded = true;
}

bool CSysOptEmailSettings::IsModified()
{
    const Account& account = *Stores().GetEmailConfig();
    const auto isEdited = [&](const TextField& field) { return field.Entered() != (account.*field.Get)(); };
    // Receivers are compared field by field: an address moved from the first field to the second
    // counts as an edit.
    return m_ui->m_pCheckBoxServerAuth->isChecked() != account.GetEnableSmtpServerVerify()
        || std::ranges::any_of(GetTextFields(*m_ui), isEdited)
        || m_ui->m_pEditSmtpPort->text().trimmed() != QString::number(account.GetSMTPPort())
        || GetEnteredReceivers(*m_ui) != GetReceivers(account)
        || m_ui->m_pSslCbox->isChecked() != account.GetEnableSSL();
}

// Stops at the first text that the account refuses and returns its field, so the caller can point
// to it. By then the earlier values have already been handed to the changes.
QWidget* CSysOptEmailSettings::Write(Account& account, CPendingChanges& changes) const
{
    changes.Set(account, &Account::GetEnableSmtpServerVerify, &Account::SetEnableSmtpServerVerify,
        m_ui->m_pCheckBoxServerAuth->isChecked());
    // A text that is no port would become 0 here, so ValidatePort has to run before both saving
    // and the test mail.
    changes.Set(account, &Account::GetSMTPPort, &Account::SetSMTPPort, m_ui->m_pEditSmtpPort->text().toUShort());
    changes.Set(account, &Account::GetEnableSSL, &Account::SetEnableSSL, m_ui->m_pSslCbox->isChecked());
    for (const TextField& field : GetTextFields(*m_ui)) {
        if (!changes.Set(account, field.Get, field.Set, field.Entered()))
            return field.Edit;
    }
    // Empty fields keep their place: "a", "" and "c" become "a;;c", which GetReceivers splits into
    // the same three fields again.
    const std::string receivers = ConvertFromUnicode(GetEnteredReceivers(*m_ui).join(u';'));
    return changes.Set(account, &Account::GetEmailTo, &Account::SetEmailTo, receivers) ? nullptr
                                                                                       : m_ui->m_pEditEmailTo1;
}

bool CSysOptEmailSettings::Save(SysOptSaveResult* result)
{
    Account& account = *Stores().GetEmailConfig();
    CPendingChanges changes;
    // A refused text ends the save before anything is asked of the database.
    if (QWidget* refused = Write(account, changes))
        return FailForLength(result, *refused);
    if (!changes.Save(account))
        return FailForDatabase(result);
    result->Status = SysOptSaveResult::Saved;
    return true;
}

std::optional<Modexa::CMailDelivery> CSysOptEmailSettings::GetDelivery() const
{
    // A temporary account takes the form's values, so a test mail can use unsaved settings without
    // touching the stored ones. It is declared before the changes and so outlives them.
    Account entered;
    CPendingChanges changes;
    if (Write(entered, changes))
        return std::nullopt;
    return Modexa::CMailDelivery(entered);
}

bool CSysOptEmailSettings::Validate()
{
    const auto hasNoQuote = [](QLineEdit* address) {
        return RequireNoQuote(*address, tr("Address cannot contain the following symbol (')."));
    };
    // The validator limits typing, but ShowWhole can bring in a longer stored address, so the
    // length is measured again.
    const auto isShort = [](QLineEdit* address) {
        return Require(address->text().trimmed().size() <= LongestAddress, *address,
            tr("Length of Email Address must less than 48 characters."));
    };
    // An empty receiver field passes, since not all three need to be used.
    const auto isAddress = [](QLineEdit* receiver) {
        const QString text = receiver->text().trimmed();
        return Require(
            text.isEmpty() || CEmailManager::IsAddress(text), *receiver, tr("Enter one e-mail address in this field."));
    };
    // A new server with login needs its own password, because OnServerChanged has removed the
    // stored one. For the stored server an empty password is accepted.
    const bool lacksPassword = m_ui->m_pCheckBoxServerAuth->isChecked() && !IsStoredServer()
        && m_ui->m_pEditPassword->text().trimmed().isEmpty();
    const QList<QLineEdit*> receivers = GetReceiverFields(*m_ui);
    // The chain stops at the first failure, so the operator sees one complaint at a time. The
    // later checks run on texts that have passed the earlier ones.
    return RequireNoQuote(*m_ui->m_pEditSmtpServer, tr("SMTP cannot contain the following symbol (')."))
        && RequireNoQuote(*m_ui->m_pEditUserName, tr("Name cannot contain the following symbol (')."))
        && RequireNoQuote(*m_ui->m_pEditPassword, tr("Password contain the following symbol (')."))
        && hasNoQuote(m_ui->m_pEditEmailFrom) && std::ranges::all_of(receivers, hasNoQuote) && ValidatePort()
        && std::ranges::all_of(receivers, isShort) && std::ranges::all_of(receivers, isAddress)
        && Require(!lacksPassword, *m_ui->m_pEditPassword, tr("Enter the password for this mail server."));
}

// The validator lets any five digits pass.
bool CSysOptEmailSettings::ValidatePort()
{
    // The conversion fails for 70000, which is beyond 65535, and for an empty text.
    bool isPort = false;
    m_ui->m_pEditSmtpPort->text().toUShort(&isPort);
    return Require(isPort, *m_ui->m_pEditSmtpPort, tr("SMTP port No. ranges from 0 to 65535."));
}

} // namespace Sentrel
