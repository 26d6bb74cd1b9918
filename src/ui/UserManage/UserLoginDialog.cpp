/*
 * Runs one dialog through four tasks: registering the first super user, signing in, switching
 * users and unlocking. The constructor picks the form by whether an account exists, and OnLogin
 * asks the same question at each press, so form and action must change together. Both paths check
 * the fields first, then call Login on the user list, tell the main window manager when the user
 * changes, write the log and accept. The mode given at construction decides which controls are
 * shown, which names are listed and what is logged.
 */
#include "ui/UserManage/UserLoginDialog.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/UserSwitch.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/ToolTip.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/Users.h"
#include "ui/UserManage/AutoLogin.h"
#include "ui/UserManage/BusyPages.h"
#include "ui/UserManage/FieldInput.h"
#include "ui_UserLoginWidget.h"

#include <QCompleter>
#include <QKeyEvent>
#include <QToolButton>

using namespace sentrel;
using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;
using SentrelGUIToolkit::CToolTip;
using SentrelGUIToolkit::CUiSingleton;

CUserLoginDialog::CUserLoginDialog(int mode, QWidget* parent)
    : CBaseDialog(parent, false, false, false, false, true)
    , m_ui(std::make_unique<Ui::UserLoginWidget>())
    , m_mode(mode)
    , m_autoLogin(AutoLogin::IsOn())
{
    m_ui->setupUi(GetSetUpUiWidget());
    GetCloseBtn()->setVisible(m_mode != Unlock);
    // Connections already made from this button to the dialog are dropped, so that a click runs
    // OnCancle alone.
    disconnect(GetCloseBtn(), nullptr, this, nullptr);
    connect(GetCloseBtn(), &QToolButton::clicked, this, &CUserLoginDialog::OnCancle);

    FieldInput::SetUpName(*m_ui->pUserComboBox->lineEdit());
    FieldInput::SetUpName(*m_ui->m_pEditUserName);
    FieldInput::SetUpPassword(*m_ui->pPassword);
    FieldInput::SetUpPassword(*m_ui->pVerPassword);
    // Qt would replace the typed name by one that differs in its case, which may be another user's.
    disconnect(m_ui->pUserComboBox->lineEdit(), SIGNAL(editingFinished()), m_ui->pUserComboBox, nullptr);

    m_ui->m_pChkAutoLogin->setChecked(m_autoLogin);
    connect(m_ui->pLoginBtn, &QPushButton::clicked, this, &CUserLoginDialog::OnLogin);
    connect(m_ui->pCacelBtn, &QPushButton::clicked, this, &CUserLoginDialog::OnCancle);
    connect(m_ui->pUserComboBox, &QComboBox::currentIndexChanged, this, &CUserLoginDialog::OnCurrentUserChanged);
    // Typing doesn't have to change the current index, so the typed text is looked up by itself. A
    // name that isn't listed gives -1.
    connect(m_ui->pUserComboBox, &QComboBox::editTextChanged, this,
        [this](const QString& name) { OnCurrentUserChanged(m_ui->pUserComboBox->findText(name, Qt::MatchExactly)); });
    // textActivated comes only when the user picks an entry, so preselecting a name in code
    // doesn't clear the password.
    connect(m_ui->pUserComboBox, &QComboBox::textActivated, this, &CUserLoginDialog::OnUserChanged);

    if (Sentrel::Users().GetUsers().empty())
        ShowRegistration();
    else
        ShowSignIn();
}

CUserLoginDialog::~CUserLoginDialog() = default;

void CUserLoginDialog::ShowRegistration()
{
    SetTitle(tr("Register Administrator"));
    setFixedSize(380, 240);
    m_ui->m_pLabelName->hide();
    m_ui->pUserComboBox->hide();
    m_ui->pLoginBtn->setText(tr("Register"));
    m_ui->m_pEditUserName->setFocus();
}

// Is also reached from the registration form when the account was made but its login failed. That
// is why it hides the registration fields and shows again what ShowRegistration had hidden.
void CUserLoginDialog::ShowSignIn()
{
    for (QWidget* widget : std::initializer_list<QWidget*>{m_ui->m_pLabelTip, m_ui->m_pLabelAdminName,
             m_ui->m_pEditUserName, m_ui->pVerPasswordLabel, m_ui->pVerPassword})
        widget->hide();
    m_ui->m_pLabelName->show();
    m_ui->pUserComboBox->show();
    m_ui->pUserComboBox->clear();
    m_ui->pUserComboBox->setFocus();
    m_ui->m_pChkAutoLogin->setVisible(m_mode != Unlock);
    m_ui->pCacelBtn->setVisible(m_mode != Unlock);
    m_ui->pLoginBtn->setText(tr("Login"));
    setFixedSize(350, m_mode == Unlock ? 210 : 230);

    if (m_mode == Unlock) {
        SetTitle(tr("Unlock"));
        ListUsersWhoMayUnlock();
    } else {
        SetTitle(m_mode == SwitchUser ? tr("User Switch") : tr("Login"));
        ListAllUsers();
    }
    // The last user may be missing from the list, above all in Unlock mode. Then findText gives -1
    // and no entry is chosen.
    if (const CUser* last = Sentrel::Users().GetLastLoginUser())
        m_ui->pUserComboBox->setCurrentIndex(
            m_ui->pUserComboBox->findText(ConvertToUnicode(last->GetName()), Qt::MatchExactly));
    // A password typed at once must not be read in the name. At a switch the name is that of the one who leaves.
    if (m_mode != SwitchUser && !m_ui->pUserComboBox->currentText().isEmpty())
        m_ui->pPassword->setFocus();
}

void CUserLoginDialog::ListAllUsers()
{
    QStringList names;
    for (const CUser* user : Sentrel::Users().GetUsers()) {
        names.append(ConvertToUnicode(user->GetName()));
        m_ui->pUserComboBox->AddItem(names.last(), {}, AutoLogin::MaySet(*user));
    }
    // In the field itself: a list of names would take the keyboard, and a password that is typed quickly after Tab
    // would land in the name for all to see. Sorted, so that a name is not completed to a longer one.
    names.sort(Qt::CaseInsensitive);
    auto* completer = new QCompleter(names, m_ui->pUserComboBox);
    completer->setCaseSensitivity(Qt::CaseInsensitive);
    completer->setCompletionMode(QCompleter::InlineCompletion);
    m_ui->pUserComboBox->setCompleter(completer);
}

// When nobody is signed in the list stays empty and no lock entry is written.
void CUserLoginDialog::ListUsersWhoMayUnlock()
{
    const CUser* current = Sentrel::SignedInUser();
    if (!current)
        return;
    Modexa::Controller().WriteSystemLog(SystemLogStruct::Lock);
    // This deletes the line edit of the box, so the constructor has to set that up before the
    // names are listed.
    m_ui->pUserComboBox->setEditable(false);
    m_ui->pPassword->setFocus();
    // If an operator has locked the program, the list holds that operator and the super users, but
    // no administrator.
    for (const CUser* user : Sentrel::Users().GetUsers()) {
        if (user == current || user->GetRole() == UserRole::SuperUser)
            m_ui->pUserComboBox->AddItem(ConvertToUnicode(user->GetName()), {}, {});
    }
}

void CUserLoginDialog::OnCurrentUserChanged(int index)
{
    // For index -1 itemData gives an invalid variant, which reads as false, so auto login can't be
    // ticked for an unknown name.
    m_ui->m_pChkAutoLogin->setEnabled(m_ui->pUserComboBox->itemData(index).toBool());
    // Each change of name brings back the setting found at opening, so a tick made for one user
    // doesn't carry over to the next.
    m_ui->m_pChkAutoLogin->setChecked(m_autoLogin);
}

void CUserLoginDialog::OnUserChanged(const QString&)
{
    m_ui->pPassword->clear();
}

void CUserLoginDialog::OnLogin()
{
    // The setting is saved only after success, because SaveAutoLogin asks who is signed in now.
    if (Sentrel::Users().GetUsers().empty() ? RegisterSuperAdmin() : UserLogin())
        SaveAutoLogin();
}

void CUserLoginDialog::OnCancle()
{
    if (m_mode == Unlock)
        m_ui->pPassword->clear();
    reject();
}

bool CUserLoginDialog::RegisterSuperAdmin()
{
    if (!CheckRegistration())
        return false;
    const std::string name = ConvertFromUnicode(m_ui->m_pEditUserName->text());
    const std::string password = ConvertFromUnicode(m_ui->pPassword->text());
    // Login isn't tried when the account could not be added.
    if (!Sentrel::Users().AddUser(name, password, UserRole::SuperUser) || !Sentrel::Users().Login(name, password)) {
        Modexa::ShowLastFailure({}, tr("Create Super Admin Failed."), this);
        // The account may exist although the login failed. OnLogin would then take the sign-in
        // path, so the form has to follow.
        if (!Sentrel::Users().GetUsers().empty())
            ShowSignIn();
        return false;
    }
    CUiSingleton<Sentrel::CMainWindowManager>::Instance()->UserChanged();
    Modexa::Controller().WriteSystemLog(SystemLogStruct::UserLogin);
    accept();
    return true;
}

// The checks stop at the first error and show it at the field concerned. With a name but no
// password, the length and the repetition are not looked at and the tip appears at pPassword.
bool CUserLoginDialog::CheckRegistration()
{
    const QString name = m_ui->m_pEditUserName->text();
    const QString password = m_ui->pPassword->text();
    QWidget* field = m_ui->m_pEditUserName;
    QString error;
    if (!SentrelGUIToolkit::IsInputValidV2(name)) {
        error = tr("A name cannot contain any of the following symbols(//).");
    } else if (name.isEmpty()) {
        error = tr("Please register super user.");
    } else if (password.isEmpty()) {
        field = m_ui->pPassword;
        error = tr("Password cannot be empty.");
    } else if (FieldInput::IsTooShort(password, UserRole::SuperUser)) {
        field = m_ui->pPassword;
        error = tr("The length of password cannot be less than 6.");
    } else if (m_ui->pVerPassword->text() != password) {
        field = m_ui->pVerPassword;
        error = tr("Password you typed do not match.");
    }
    if (!error.isEmpty())
        CToolTip::ShowFieldError(*field, error);
    return error.isEmpty();
}

bool CUserLoginDialog::UserLogin()
{
    if (!CheckSignIn())
        return false;
    const QString name = m_ui->pUserComboBox->currentText();
    const CUser* before = Sentrel::SignedInUser();
    // Worked out before Login, which replaces the signed-in user.
    const bool isSameUser = before && ConvertToUnicode(before->GetName()) == name;
    // Switching to oneself ends as accepted once CheckSignIn has passed: no page is stopped, no
    // window closed and nothing logged.
    if (m_mode == SwitchUser && isSameUser) {
        accept();
        return true;
    }
    if (m_mode == SwitchUser) {
        // Must come before anything is changed: if the user keeps the busy pages, the old user
        // simply stays signed in.
        if (!StopBusyPages())
            return false;
        CUiSingleton<Sentrel::CMainWindowManager>::Instance()->CloseToolWindows();
        // Written while the user who leaves is still the signed-in one.
        Modexa::Controller().WriteSystemLog(SystemLogStruct::UserLogout);
    }
    // False only when the user who locked the program unlocks it again. Then the main window isn't
    // told and no UserLogin entry is written. A super user who unlocks for an operator takes over,
    // as does anyone who signs in or switches.
    const bool takesOver = m_mode != Unlock || !isSameUser;
    {
        // The braces let this object live through Login and UserChanged, and end it before the
        // settings and log entries below, also when the password is refused.
        const Modexa::CUserSwitch change;
        if (!Sentrel::Users().Login(ConvertFromUnicode(name), ConvertFromUnicode(m_ui->pPassword->text())))
            return RefusePassword();
        if (takesOver)
            CUiSingleton<Sentrel::CMainWindowManager>::Instance()->UserChanged();
    }
    if (m_mode == Unlock && takesOver)
        AutoLogin::Set(false, parentWidget()); // was not meant for a visitor
    // An unlock by another user leaves two entries, UnLock and then UserLogin.
    if (m_mode == Unlock)
        Modexa::Controller().WriteSystemLog(SystemLogStruct::UnLock);
    if (takesOver)
        Modexa::Controller().WriteSystemLog(SystemLogStruct::UserLogin);
    accept();
    return true;
}

// Reports the first problem at its field and gives true only when none is left. The account
// pointer is used only after the test for null.
bool CUserLoginDialog::CheckSignIn()
{
    const QString name = m_ui->pUserComboBox->currentText();
    const CUser* user = Sentrel::Users().GetUserByName(ConvertFromUnicode(name));
    if (name.isEmpty())
        CToolTip::ShowFieldError(*m_ui->pUserComboBox, tr("User name cannot be empty."));
    else if (!user)
        CToolTip::ShowFieldError(*m_ui->pUserComboBox, tr("User does not exist."));
    else if (m_ui->pPassword->text().isEmpty())
        CToolTip::ShowFieldError(*m_ui->pPassword, tr("Password cannot be empty."));
    else if (ConvertToUnicode(user->GetPassword()) != m_ui->pPassword->text())
        RefusePassword();
    else
        return true;
    return false;
}

// The result is false in every case, so that UserLogin can return it directly.
bool CUserLoginDialog::RefusePassword()
{
    m_ui->pPassword->clear();
    CToolTip::ShowFieldError(*m_ui->pPassword, tr("Password is incorrect."));
    return false;
}

bool CUserLoginDialog::StopBusyPages()
{
    const CBusyPages pages;
    // Without busy pages no question is asked.
    return pages.IsEmpty() || pages.AskAndStop(pages.GetDescriptions().join(QString()), this);
}

// Of the user who has just signed in: the box may still show what another one chose.
void CUserLoginDialog::SaveAutoLogin()
{
    const CUser* user = Sentrel::SignedInUser();
    // In Unlock mode the box is hidden and its state means nothing. UserLogin has then already
    // switched the setting off if somebody else took over.
    if (m_mode != Unlock && user && AutoLogin::MaySet(*user))
        AutoLogin::Set(m_ui->m_pChkAutoLogin->isChecked(), parentWidget());
}

void CUserLoginDialog::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    // Enter signs in whichever field has the focus and isn't passed on to the base class.
    if (key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Select)
        OnLogin();
    else if (key != Qt::Key_Escape || m_mode != Unlock)
        CBaseDialog::keyPressEvent(event);
}

// Only the buttons end the dialog, not the window manager.
void CUserLoginDialog::closeEvent(QCloseEvent* event)
{
    // An ignored event makes close() give false. CloseDialogs in UserManagement.cpp needs that
    // answer to stop at this dialog.
    event->ignore();
}
