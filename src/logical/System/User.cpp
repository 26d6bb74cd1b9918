#include "logical/System/User.h"

#include "api/GuiThread.h"
#include "logical/System/DatabaseSession/SystemDatabase.h"
#include "logical/System/DatabaseSession/UserPermissionSession.h"
#include "logical/System/DatabaseSession/UserSession.h"
#include "platform/common/Refuse.h"

#include <ctime>

namespace sentrel {

CUser::CUser(const UserStruct& account)
    : m_account(account)
{
}

UserStruct CUser::ToUserStruct() const
{
    const std::scoped_lock lock(m_mutex);
    return m_account;
}

void CUser::SetAccount(const UserStruct& account)
{
    const std::scoped_lock lock(m_mutex);
    m_account = account;
}

bool CUser::ModifyBasicInfo(const std::string& name, const std::string& password, int role)
{
    AssertGuiThread();
    return Change(name, password, role, nullptr);
}

bool CUser::Modify(const std::string& name, const std::string& password, int role,
    const std::vector<UserPermissionStruct>& permissions)
{
    AssertGuiThread();
    return Change(name, password, role, &permissions);
}

bool CUser::Change(const std::string& name, const std::string& password, int role,
    const std::vector<UserPermissionStruct>* permissions)
{
    if (role < UserRole::SuperUser || role > UserRole::Operator)
        return Refuse(ErrorNo::RoleRefused);
    if (IsDeleted())
        return Refuse(ErrorNo::NoSuchUser);

    UserStruct account = ToUserStruct();
    account.Name = name;
    account.Password = password;
    if (account.Role != UserRole::SuperUser && role != UserRole::SuperUser)
        account.Role = role;
    SystemDatabase().BeginTransaction();
    UserSession::UpdateBasicInfo(account);
    if (permissions)
        SetPermissions(*permissions);
    if (!SystemDatabase().Commit())
        return false;
    SetAccount(account);
    return true;
}

// A sign-in counts even when the database can't take note of it.
void CUser::UpdateLoginInfo()
{
    AssertGuiThread();
    UserStruct account = ToUserStruct();
    ++account.LoginTimes;
    account.LastLoginTime = std::time(nullptr);
    SetAccount(account);
    UserSession::UpdateLoginInfo(account);
}

bool CUser::HasPermission(int type, int iparam, int iparam2, const std::string& sparam) const
{
    if (IsDeleted())
        return false;
    const UserStruct account = ToUserStruct();
    return account.Role == UserRole::SuperUser
        || UserPermissionSession::Exists({type, iparam, iparam2, sparam}, account.ID);
}

std::vector<UserPermissionStruct> CUser::GetPermissions() const
{
    const UserStruct account = ToUserStruct();
    if (account.Role == UserRole::SuperUser || IsDeleted())
        return {};
    return UserPermissionSession::Query(account.ID);
}

bool CUser::SetPermissions(const std::vector<UserPermissionStruct>& permissions)
{
    AssertGuiThread();
    if (IsDeleted())
        return Refuse(ErrorNo::NoSuchUser);
    const UserStruct account = ToUserStruct();
    return account.Role == UserRole::SuperUser || UserPermissionSession::Replace(permissions, account.ID);
}

void CUser::MarkDeleted()
{
    const std::scoped_lock lock(m_mutex);
    m_deleted = true;
}

bool CUser::IsDeleted() const
{
    const std::scoped_lock lock(m_mutex);
    return m_deleted;
}

} // namespace sentrel
