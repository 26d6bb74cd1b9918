#include "logical/System/UserConfig.h"

#include "api/GuiThread.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/System/DatabaseSession/SystemDatabase.h"
#include "logical/System/DatabaseSession/UserPermissionSession.h"
#include "logical/System/DatabaseSession/UserSession.h"
#include "platform/common/Refuse.h"

namespace sentrel {

static constexpr std::size_t MaxUsers = 51;

bool CUserConfig::Load()
{
    std::vector<UserStruct> accounts;
    if (!UserSession::Query(accounts))
        return false;
    std::vector<UserRef> users;
    for (const UserStruct& account : accounts)
        users.push_back(std::make_shared<CUser>(account));
    const std::scoped_lock lock(m_mutex);
    m_users = std::move(users);
    return true;
}

void CUserConfig::Unload()
{
    const std::scoped_lock lock(m_mutex);
    m_currentUser.reset();
    m_users.clear();
    m_deletedUsers.clear();
}

bool CUserConfig::Login(const std::string& name, const std::string& password)
{
    AssertGuiThread();
    const UserRef user = FindUser([&](const UserStruct& account) { return account.Name == name; });
    if (!user || user->GetPassword() != password)
        return Refuse(ErrorNo::WrongPassword);
    user->UpdateLoginInfo();
    const std::scoped_lock lock(m_mutex);
    m_currentUser = user;
    return true;
}

void CUserConfig::Logout()
{
    AssertGuiThread();
    const std::scoped_lock lock(m_mutex);
    m_currentUser.reset();
}

CUserConfig::UserRef CUserConfig::FindCurrentUser() const
{
    const std::scoped_lock lock(m_mutex);
    return m_currentUser;
}

CUser* CUserConfig::GetCurrentUser() const
{
    return FindCurrentUser().get();
}

bool CUserConfig::GetCurrentUserInfo(int& id, std::string& name, int& role) const
{
    const UserRef user = FindCurrentUser();
    if (!user)
        return Refuse(ErrorNo::NoSuchUser);
    const UserStruct account = user->ToUserStruct();
    id = account.ID;
    name = account.Name;
    role = account.Role;
    return true;
}

bool CUserConfig::HasPermission(int type, int iparam, int iparam2, const std::string& sparam) const
{
    const UserRef user = FindCurrentUser();
    return user && user->HasPermission(type, iparam, iparam2, sparam);
}

CUser* CUserConfig::AddUser(const std::string& name, const std::string& password, int role,
    const std::vector<UserPermissionStruct>& permissions)
{
    AssertGuiThread();
    // A database that could not be read at the start must not pass for one without accounts.
    if (GetUsers().empty() && !Load())
        return nullptr;
    const std::size_t count = GetUsers().size();
    int refusal = 0;
    if (count >= MaxUsers)
        refusal = ErrorNo::UsersFull;
    else if (GetUserByName(name))
        refusal = ErrorNo::UserNameTaken;
    else if (role < UserRole::SuperUser || role > UserRole::Operator)
        refusal = ErrorNo::NoSuchRole;
    else if ((role == UserRole::SuperUser) != (count == 0))
        refusal = ErrorNo::RoleRefused;
    if (refusal) {
        Refuse(refusal);
        return nullptr;
    }

    const UserStruct account = {.ID = UserSession::GetMaxID() + 1, .Name = name, .Password = password, .Role = role};
    SystemDatabase().BeginTransaction();
    UserSession::Insert(account);
    if (role != UserRole::SuperUser)
        UserPermissionSession::Replace(permissions, account.ID);
    if (!SystemDatabase().Commit())
        return nullptr;
    const auto user = std::make_shared<CUser>(account);
    {
        const std::scoped_lock lock(m_mutex);
        m_users.push_back(user);
    }
    m_observers.Post(&CUserConfigObserver::OnUserConfigChanged, {CUserConfigObserver::UserAdded, account.ID});
    return user.get();
}

bool CUserConfig::DeleteUser(int id)
{
    AssertGuiThread();
    const UserRef user = FindUser([id](const UserStruct& account) { return account.ID == id; });
    if (!user)
        return Refuse(ErrorNo::NoSuchUser);
    if (!UserSession::Delete(id))
        return false;
    user->MarkDeleted();
    {
        const std::scoped_lock lock(m_mutex);
        std::erase(m_users, user);
        m_deletedUsers.push_back(user);
        if (m_currentUser == user)
            m_currentUser.reset();
    }
    if (CLocalLog* log = Rivet::CSingleton<CLocalDataManager>::Instance()->GetLocalLog())
        log->MarkUserDeleted(id);
    m_observers.Post(&CUserConfigObserver::OnUserConfigChanged, {CUserConfigObserver::UserDeleted, id});
    return true;
}

CUserConfig::UserRef CUserConfig::FindUser(const std::function<bool(const UserStruct&)>& matches) const
{
    const std::scoped_lock lock(m_mutex);
    const auto found = std::find_if(
        m_users.begin(), m_users.end(), [&](const UserRef& user) { return matches(user->ToUserStruct()); });
    return found == m_users.end() ? nullptr : *found;
}

std::vector<CUser*> CUserConfig::GetUsers() const
{
    const std::scoped_lock lock(m_mutex);
    std::vector<CUser*> users;
    for (const UserRef& user : m_users)
        users.push_back(user.get());
    return users;
}

CUser* CUserConfig::GetUserByID(int id) const
{
    return FindUser([id](const UserStruct& account) { return account.ID == id; }).get();
}

CUser* CUserConfig::GetUserByName(const std::string& name) const
{
    return FindUser([&](const UserStruct& account) { return account.Name == name; }).get();
}

CUser* CUserConfig::GetLastLoginUser() const
{
    CUser* last = nullptr;
    for (CUser* user : GetUsers()) {
        if (user->GetLastLoginTime() > (last ? last->GetLastLoginTime() : -1))
            last = user;
    }
    return last;
}

bool CUserConfig::CheckUser(int& id, const std::string& name, const std::string& password) const
{
    const UserRef user = FindUser([&](const UserStruct& account) { return account.Name == name; });
    if (!user || user->GetPassword() != password)
        return false;
    id = user->GetID();
    return true;
}

bool CUserConfig::GetUserStruct(UserStruct& user, int id) const
{
    const UserRef found = FindUser([id](const UserStruct& account) { return account.ID == id; });
    if (!found)
        return Refuse(ErrorNo::NoSuchUser);
    user = found->ToUserStruct();
    return true;
}

bool CUserConfig::GetUserStructWithPermissions(
    UserStruct& user, std::vector<UserPermissionStruct>& permissions, int id) const
{
    if (!GetUserStruct(user, id))
        return false;
    permissions = CUser(user).GetPermissions();
    return true;
}

std::vector<UserStruct> CUserConfig::GetAllUserStructs() const
{
    const std::scoped_lock lock(m_mutex);
    std::vector<UserStruct> users;
    for (const UserRef& user : m_users)
        users.push_back(user->ToUserStruct());
    return users;
}

void CUserConfig::GetAllUserStructsWithPermissions(
    std::vector<UserStruct>& users, std::vector<std::vector<UserPermissionStruct>>& permissions) const
{
    for (const UserStruct& user : GetAllUserStructs()) {
        users.push_back(user);
        permissions.push_back(CUser(user).GetPermissions());
    }
}

void CUserConfig::GrantCameraToAdministrators(int cameraID)
{
    AssertGuiThread();
    UserPermissionSession::GrantCameraToAdministrators(cameraID);
}

bool CUserConfig::RevokeCameraFromUsers(int cameraID)
{
    AssertGuiThread();
    return GetUsers().empty() || UserPermissionSession::DeleteCameraPermissions(cameraID);
}

void CUserConfig::GrantDeviceToAdministrators(int iparam, int iparam2, const std::string& sparam)
{
    AssertGuiThread();
    SystemDatabase().BeginTransaction();
    UserPermissionSession::DeleteDevicePermissions(iparam, iparam2, sparam);
    UserPermissionSession::GrantDeviceToAdministrators(iparam, iparam2, sparam);
    SystemDatabase().Commit();
}

void CUserConfig::RevokeDeviceFromUsers(int iparam, int iparam2, const std::string& sparam)
{
    AssertGuiThread();
    UserPermissionSession::DeleteDevicePermissions(iparam, iparam2, sparam);
}

} // namespace sentrel
