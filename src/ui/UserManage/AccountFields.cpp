#include "ui/UserManage/AccountFields.h"

#include "platform/modexa/Client.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/ToolTip.h"
#include "ui/Base/Users.h"
#include "ui/UserManage/AccountRights.h"
#include "ui/UserManage/FieldInput.h"
#include "ui/UserManage/UserCom.h"
#include "ui_UserConfigWidget.h"

using namespace sentrel;
using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;
using SentrelGUIToolkit::CToolTip;

CAccountFields::CAccountFields(Ui::CUserConfigWidget& ui, CUser* account)
    : m_ui(ui)
    , m_account(account)
{
    for (const int role : {UserRole::Administrator, UserRole::Operator})
        m_ui.pUserType->addItem(CUserCom::GetUserTypeText(role), role);
    if (m_account)
        ShowAccount();
    else
        ShowNewAccount();

    // Only now: what was stored elsewhere may be longer, or hold more than can be typed here.
    FieldInput::SetUpName(*m_ui.pUserName);
    for (QLineEdit* field : {m_ui.pPassword, m_ui.pVerifyPassword}) {
        FieldInput::SetUpPassword(*field);
        field->setContextMenuPolicy(Qt::NoContextMenu);
    }
}

void CAccountFields::ShowNewAccount()
{
    const bool mayChoose = AccountRights::MayManage(UserRole::Administrator);
    m_ui.pUserType->setCurrentIndex(m_ui.pUserType->findData(mayChoose ? UserRole::Administrator : UserRole::Operator));
    m_ui.pUserType->setEnabled(mayChoose);
}

void CAccountFields::ShowAccount()
{
    if (m_account->GetRole() == UserRole::SuperUser) {
        m_ui.pUserType->clear();
        m_ui.pUserType->addItem(CUserCom::GetUserTypeText(UserRole::SuperUser), UserRole::SuperUser);
    }
    m_shown = m_account->ToUserStruct();
    m_ui.pUserType->setCurrentIndex(m_ui.pUserType->findData(m_shown.Role));
    m_ui.pUserName->setText(ConvertToUnicode(m_shown.Name));
    for (QLineEdit* field : {m_ui.pPassword, m_ui.pVerifyPassword})
        field->setText(ConvertToUnicode(m_shown.Password));

    // One's own name and role stay; a role is given by those who stand above both.
    m_ui.pUserName->setEnabled(AccountRights::MayManage(m_account->GetRole()));
    m_ui.pUserType->setEnabled(m_ui.pUserName->isEnabled() && AccountRights::MayManage(UserRole::Administrator));
}

// What wasn't changed here is taken from the account: somebody else may have changed it since the form was filled.
int CAccountFields::GetRole() const
{
    const int role = m_ui.pUserType->currentData().toInt();
    return m_account && role == m_shown.Role ? m_account->GetRole() : role;
}

std::string CAccountFields::GetName() const
{
    const QString name = m_ui.pUserName->text();
    return m_account && name == ConvertToUnicode(m_shown.Name) ? m_account->GetName() : ConvertFromUnicode(name);
}

std::string CAccountFields::GetPassword() const
{
    const QString password = m_ui.pPassword->text();
    return m_account && password == ConvertToUnicode(m_shown.Password) ? m_account->GetPassword()
                                                                       : ConvertFromUnicode(password);
}

bool CAccountFields::CheckInput() const
{
    const QString password = m_ui.pPassword->text();
    const std::string name = GetName();
    const CUser* namesake = Sentrel::Users().GetUserByName(name);
    if (name.empty())
        CToolTip::ShowFieldError(*m_ui.pUserName, tr("User name cannot be empty."));
    else if (password.isEmpty())
        CToolTip::ShowFieldError(*m_ui.pPassword, tr("Password cannot be empty."));
    else if (FieldInput::IsTooShort(password, GetRole()))
        CToolTip::ShowFieldError(*m_ui.pPassword, tr("The length of password cannot be less than 6."));
    else if (m_ui.pVerifyPassword->text() != password)
        CToolTip::ShowFieldError(*m_ui.pVerifyPassword, tr("The password you typed do not match."));
    else if (namesake && namesake != m_account)
        CToolTip::ShowFieldError(*m_ui.pUserName, tr("This user name already exist."));
    else
        return true;
    return false;
}

bool CAccountFields::Save(const std::optional<Rights>& rights, QWidget* window)
{
    if (!CheckInput())
        return false;
    const bool isOwn = m_account && m_account == Sentrel::SignedInUser();
    if ((!isOwn && (!AccountRights::MayManage(GetRole()) || (m_account && !AccountRights::MayModify(*m_account))))
        || (rights && !MayGive(*rights))) {
        Modexa::Notices().ShowFailure(tr("You do not have the right to do this."), window);
        return false;
    }
    if (Store(rights))
        return true;
    Modexa::ShowLastFailure({}, m_account ? tr("Fail to save changes!") : tr("Create user failed."), window);
    return false;
}

// The signed-in user may have lost some of them since they were ticked.
bool CAccountFields::MayGive(const Rights& rights) const
{
    const Rights present = m_account ? m_account->GetPermissions() : Rights();
    return std::all_of(rights.begin(), rights.end(), [&](const UserPermissionStruct& right) {
        return std::binary_search(present.begin(), present.end(), right) || AccountRights::MayGrant(right);
    });
}

bool CAccountFields::Store(const std::optional<Rights>& rights)
{
    if (m_account && rights)
        return m_account->Modify(GetName(), GetPassword(), GetRole(), *rights);
    if (m_account)
        return m_account->ModifyBasicInfo(GetName(), GetPassword(), GetRole());

    m_account = Sentrel::Users().AddUser(GetName(), GetPassword(), GetRole(), rights.value_or(Rights()));
    if (m_account)
        Modexa::Controller().WriteUserManageLog(OperationLogStruct::AddUser, m_account->GetName());
    return m_account != nullptr;
}
