/*
 * Holds one account and its rights in memory and carries changes to the database. ModifyBasicInfo,
 * Modify and SetPermissions all end in Change, which writes in one transaction and touches the
 * members only after the commit. The rights are kept sorted and without duplicates, since the
 * search in HasPermission and the set operations depend on it. The mutex is held for short copies
 * and assignments, not during database work.
 */
#include "logical/System/User.h"

#include "api/GuiThread.h"
#include "logical/System/DatabaseSession/SystemDatabase.h"
#include "logical/System/DatabaseSession/UserPermissionSession.h"
#include "logical/System/DatabaseSession/UserSession.h"
#include "platform/common/Refuse.h"

#include <algorithm>

namespace sentrel {

// Brings a list from outside into the form of m_permissions. Rights B, A, B become A, B.
static std::vector<UserPermissionStruct> Sorted(std::vector<UserPermissionStruct> permissions)
{
    std::sort(permissions.begin(), permissions.end());
    permissions.erase(std::unique(permissions.begin(), permissions.end()), permissions.end());
    return permissions;
}

// What only the first list holds.
static std::vector<UserPermissionStruct> Subtract(
    const std::vector<UserPermissionStruct>& rights, const std::vector<UserPermissionStruct>& others)
{
    std::vector<UserPermissionStruct> rest;
    rest.reserve(rights.size());
    // Both lists must be sorted by the same operator<. From A, B, C without B, D there remain A
    // and C.
    std::set_difference(rights.begin(), rights.end(), others.begin(), others.end(), std::back_inserter(rest));
    return rest;
}

CUser::CUser(const UserStruct& account, std::vector<UserPermissionStruct> permissions)
    : m_account(account)
    , m_permissions(Sorted(std::move(permissions)))
{
}

UserStruct CUser::ToUserStruct() const
{
    const std::scoped_lock lock(m_mutex);
    return m_account;
}

void CUser::Read(UserStruct& account, std::vector<UserPermissionStruct>& permissions) const
{
    // One lock for both copies: with two separate getters a change could slip between them and
    // pair a new role with old rights.
    const std::scoped_lock lock(m_mutex);
    account = m_account;
    permissions = m_permissions;
}

bool CUser::ModifyBasicInfo(const std::string& name, const std::string& password, int role)
{
    AssertGuiThread();
    // Passes on the present rights, so Change finds no difference there and keeps them.
    return Change(name, password, role, GetPermissions());
}

bool CUser::Modify(const std::string& name, const std::string& password, int role,
    const std::vector<UserPermissionStruct>& permissions)
{
    AssertGuiThread();
    return Change(name, password, role, Sorted(permissions));
}

bool CUser::Change(const std::string& name, const std::string& password, int role,
    const std::vector<UserPermissionStruct>& permissions)
{
    if (role < UserRole::SuperUser || role > UserRole::Operator)
        return Refuse(ErrorNo::RoleRefused);
    if (IsDeleted())
        return Refuse(ErrorNo::NoSuchUser);

    UserStruct account = ToUserStruct();
    account.Name = name;
    account.Password = password;
    // Takes the new role only when neither the old nor the new one is the super user. A super user
    // asked to become an operator keeps the role, but still gets the new name and password.
    if (account.Role != UserRole::SuperUser && role != UserRole::SuperUser)
        account.Role = role;
    const Permissions present = GetPermissions();
    // For the super user a given list is ignored.
    const Permissions wanted = account.Role == UserRole::SuperUser ? present : permissions;
    SystemDatabase().BeginTransaction();
    UserSession::UpdateBasicInfo(account);
    // Writes only the difference. With A, B present and B, C wanted, A is deleted and C inserted.
    UserPermissionSession::Delete(Subtract(present, wanted), account.ID);
    UserPermissionSession::Insert(Subtract(wanted, present), account.ID);
    if (!SystemDatabase().Commit())
        return false;
    // Taken only now: ToUserStruct and GetPermissions above lock the same mutex, which isn't
    // recursive, and readers needn't wait for the database.
    const std::scoped_lock lock(m_mutex);
    m_account = account;
    m_permissions = wanted;
    return true;
}

// A sign-in counts even when the database can't take note of it.
void CUser::UpdateLoginInfo(std::int64_t time)
{
    AssertGuiThread();
    UserStruct account = ToUserStruct();
    ++account.LoginTimes;
    account.LastLoginTime = time;
    {
        const std::scoped_lock lock(m_mutex);
        m_account = account;
    }
    UserSession::UpdateLoginInfo(account);
}

bool CUser::HasPermission(int type, int iparam, int iparam2, const std::string& sparam) const
{
    const std::scoped_lock lock(m_mutex);
    // A right counts only if all four fields match; no value stands for any other.
    return !m_deleted
        && (m_account.Role == UserRole::SuperUser
            || std::binary_search(
                m_permissions.begin(), m_permissions.end(), UserPermissionStruct{type, iparam, iparam2, sparam}));
}

std::vector<UserPermissionStruct> CUser::GetPermissions() const
{
    const std::scoped_lock lock(m_mutex);
    return m_permissions;
}

bool CUser::SetPermissions(const std::vector<UserPermissionStruct>& permissions)
{
    AssertGuiThread();
    const UserStruct account = ToUserStruct();
    return Change(account.Name, account.Password, account.Role, Sorted(permissions));
}

// Changes nothing itself. Rights must be sorted and unique. Holding A, B, a grant of B, C gives A,
// B, C, and taking B, C away gives A.
CUser::Permissions CUser::Combine(const Permissions& rights, bool isGrant) const
{
    const std::scoped_lock lock(m_mutex);
    if (!isGrant)
        return Subtract(m_permissions, rights);
    Permissions all;
    all.reserve(m_permissions.size() + rights.size());
    std::set_union(m_permissions.begin(), m_permissions.end(), rights.begin(), rights.end(), std::back_inserter(all));
    return all;
}

std::size_t CUser::CountPermissions() const
{
    const std::scoped_lock lock(m_mutex);
    return m_permissions.size();
}

// Takes the list as it is, so it must be sorted already, as Combine returns it.
void CUser::Keep(Permissions permissions)
{
    const std::scoped_lock lock(m_mutex);
    m_permissions = std::move(permissions);
}

// The name and the id can still be read afterwards.
void CUser::MarkDeleted()
{
    const std::scoped_lock lock(m_mutex);
    m_deleted = true;
    m_permissions.clear();
}

bool CUser::IsDeleted() const
{
    const std::scoped_lock lock(m_mutex);
    return m_deleted;
}

} // namespace sentrel
