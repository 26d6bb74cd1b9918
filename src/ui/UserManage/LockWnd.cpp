#include "ui/UserManage/LockWnd.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/UserSwitch.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/ToolTip.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/Users.h"
#include "ui/UserManage/AutoLogin.h"
#include "ui/UserManage/BusyPages.h"
#include "ui/UserManage/FieldInput.h"
#include "ui_LockWnd.h"

#include <QKeyEvent>
#include <QToolButton>

using namespace sentrel;
using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::CToolTip;

CLockWnd::CLockWnd(QWidget* parent)
    : CBaseDialog(parent, false, true, true, false, true)
    , m_ui(std::make_unique<Ui::CLockWnd>())
{
    SetTitle(tr("UnLock"));
    m_ui->setupUi(GetSetUpUiWidget());
    GetCloseBtn()->setVisible(true);
    setFixedSize(318, 160);
    FieldInput::SetUpName(*m_ui->pUserEdit);
    FieldInput::SetUpPassword(*m_ui->pPassword);
    connect(m_ui->pUnLockBtn, &QPushButton::clicked, this, &CLockWnd::OnUnLock);
}

CLockWnd::~CLockWnd() = default;

void CLockWnd::SetLockedUser(const CUser* user)
{
    m_lockedUser = user;
    ResetInput();
}

void CLockWnd::ResetInput()
{
    m_ui->pUserEdit->setText(m_lockedUser ? SentrelGUIToolkit::ConvertToUnicode(m_lockedUser->GetName()) : QString());
    ResetPassword();
}

void CLockWnd::ResetPassword()
{
    m_ui->pPassword->clear();
    m_ui->pPassword->setFocus();
}

void CLockWnd::OnUnLock()
{
    if (!m_lockedUser || !CheckInput())
        return;
    const std::string name = ConvertFromUnicode(m_ui->pUserEdit->text());
    const std::string password = ConvertFromUnicode(m_ui->pPassword->text());
    const bool isOtherUser = name != m_lockedUser->GetName();
    if (!MayUnlock(name, password))
        return RefuseUser();
    if (isOtherUser && !StopBusyPages())
        return ResetPassword();

    auto& windows = *SentrelGUIToolkit::CUiSingleton<Sentrel::CMainWindowManager>::Instance();
    if (isOtherUser)
        windows.CloseToolWindows();
    {
        const Modexa::CUserSwitch change;
        if (!Sentrel::Users().Login(name, password))
            return RefuseUser();
        if (isOtherUser)
            windows.UserChanged();
    }
    if (isOtherUser)
        AutoLogin::Set(false, this); // was not meant for a visitor
    Modexa::Controller().WriteSystemLog(SystemLogStruct::UnLock);
    accept();
}

bool CLockWnd::CheckInput()
{
    if (m_ui->pUserEdit->text().isEmpty())
        CToolTip::ShowFieldError(*m_ui->pUserEdit, tr("User name cannot be empty."));
    else if (m_ui->pPassword->text().isEmpty())
        CToolTip::ShowFieldError(*m_ui->pPassword, tr("Password cannot be empty."));
    else
        return true;
    return false;
}

bool CLockWnd::MayUnlock(const std::string& name, const std::string& password) const
{
    const CUser* user = Sentrel::Users().GetUserByName(name);
    return user && user->GetPassword() == password
        && (name == m_lockedUser->GetName() || user->GetRole() < m_lockedUser->GetRole());
}

bool CLockWnd::StopBusyPages()
{
    const CBusyPages pages;
    return pages.IsEmpty() || pages.GetDescriptions().last().isEmpty()
        || pages.AskAndStop(pages.GetDescriptions().last(), this);
}

// One text for every reason: a stranger learns no names.
void CLockWnd::RefuseUser()
{
    m_ui->pPassword->clear();
    CToolTip::ShowFieldError(*m_ui->pPassword, tr("Incorrect username or password, please try again."));
}

void CLockWnd::keyPressEvent(QKeyEvent* event)
{
    const int key = event->key();
    if (key == Qt::Key_Return || key == Qt::Key_Enter || key == Qt::Key_Select)
        OnUnLock();
    else if (key != Qt::Key_Escape)
        CBaseDialog::keyPressEvent(event);
}
