/*
 * Keeps the accounts of the client, knows who is signed in, and adds, deletes and changes accounts
 * together with the database. Changes run on the GUI thread, write to the database first and alter
 * the lists in memory only when that has succeeded. Accounts are held by shared pointers, while
 * callers get plain ones; a deleted account therefore moves to m_deletedUsers and lives on until
 * Unload. Rights on cameras and devices pass through GetAllRights into Change, which treats many
 * accounts as one transaction. When both locks are needed, m_mutex comes first and the account's
 * own mutex second.
 */
#include "logical/System/UserConfig.h"

#include "api/GuiThread.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/System/DatabaseSession/SystemDatabase.h"
#include "logical/System/DatabaseSession/UserPermissionSession.h"
#include "logical/System/DatabaseSession/UserSession.h"
#include "logical/System/SystemManager.h"
#include "platform/common/Refuse.h"

#include <ctime>

namespace sentrel {

// The super user counts too. With 50 accounts one more is accepted, with 51 it is refused.
static constexpr std::size_t MaxUsers = 51;

// Builds the new list aside and swaps it in at the end, so a failed query leaves the present
// accounts as they were.
bool CUserConfig::Load()
{
    std::vector<UserStruct> accounts;
    if (!UserSession::Query(accounts))
        return false;
    std::vector<UserRef> users;
    std::vector<UserPermissionStruct> permissions;
    for (const UserStruct& account : accounts) {
        // No rights are queried for the super user, who passes every check without a list.
        if (account.Role != UserRole::SuperUser && !UserPermissionSession::Query(permissions, account.ID))
            return false;
        // The exchange leaves an empty list behind, so the next account starts without the rights
        // of this one.
        users.push_back(std::make_shared<CUser>(account, std::exchange(permissions, {})));
    }
    const std::scoped_lock lock(m_mutex);
    m_users = std::move(users);
    return true;
}

// Frees the deleted accounts as well. Plain pointers handed out earlier must not be used after
// this.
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
    // An unknown name and a wrong password give the same error.
    if (!user || user->GetPassword() != password)
        return Refuse(ErrorNo::WrongPassword);
    // Must stay ahead of the lock: finding the time goes through GetUsers, which locks m_mutex
    // itself.
    user->UpdateLoginInfo(GetTimeOfThisLogin());
    const std::scoped_lock lock(m_mutex);
    m_currentUser = user;
    return true;
}

// Later than the login of every other account, also after the clock was set back. The automatic login takes the account
// with the latest time, and must not let in somebody else.
std::int64_t CUserConfig::GetTimeOfThisLogin() const
{
    const CUser* last = GetLastLoginUser();
    // If the latest login is at 1000 and the clock now says 900, the result is 1001. Without an
    // earlier login the clock alone decides.
    return std::max<std::int64_t>(std::time(nullptr), last ? last->GetLastLoginTime() + 1 : 0);
}

void CUserConfig::Logout()
{
    AssertGuiThread();
    const std::scoped_lock lock(m_mutex);
    m_currentUser.reset();
}

// The shared pointer keeps the account alive after the lock is released, even if it is signed out
// or deleted meanwhile.
CUserConfig::UserRef CUserConfig::FindCurrentUser() const
{
    const std::scoped_lock lock(m_mutex);
    return m_currentUser;
}

// The plain pointer outlives the temporary shared one because m_users or m_deletedUsers still
// holds the account, until Unload.
CUser* CUserConfig::GetCurrentUser() const
{
    return FindCurrentUser().get();
}

bool CUserConfig::GetCurrentUserInfo(int& id, std::string& name, int& role) const
{
    const UserRef user = FindCurrentUser();
    if (!user)
        return Refuse(ErrorNo::NoSuchUser);
    // One copy for all three values, so they belong to the same state of the account.
    const UserStruct account = user->ToUserStruct();
    id = account.ID;
    name = account.Name;
    role = account.Role;
    return true;
}

// With nobody signed in, every right is denied.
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
    // The first account must be the super user and no later one may be. With no accounts an
    // operator is refused; with three accounts a second super user is. The first check that fails
    // decides the error.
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

    SystemDatabase().BeginTransaction();
    // The id is one above the highest that GetMaxID reports, taken inside the transaction that
    // also inserts the account.
    const UserStruct account = {.ID = UserSession::GetMaxID() + 1, .Name = name, .Password = password, .Role = role};
    const auto user = std::make_shared<CUser>(
        account, role == UserRole::SuperUser ? std::vector<UserPermissionStruct>() : permissions);
    UserSession::Insert(account);
    UserPermissionSession::DeleteAll(account.ID); // of an account that an earlier release deleted
    // Takes the list from the new object, not the parameter: the constructor has removed
    // duplicates, and for the super user it is empty.
    UserPermissionSession::Insert(user->GetPermissions(), account.ID);
    if (!SystemDatabase().Commit())
        return nullptr;
    {
        const std::scoped_lock lock(m_mutex);
        m_users.push_back(user);
    }
    // The lock is released by now, so an observer that asks for the accounts can take it.
    m_observers.Post(&CUserConfigObserver::OnUserConfigChanged, {CUserConfigObserver::UserAdded, account.ID});
    return user.get();
}

// The automatic login takes the account that signed in last. Once that one is deleted, it would let somebody in as the
// one before.
static bool EndAutoLogin()
{
    // Save writes the whole set of options, so other changes not yet saved go to the database with
    // this one.
    CSystemConfig& settings = *Rivet::The<CSystemManager>().GetSystemConfig();
    settings.SetEnableAutoLogin(false);
    return settings.Save();
}

bool CUserConfig::DeleteUser(const CUser& account)
{
    AssertGuiThread();
    const int id = account.GetID();
    const UserRef user = FindUser([id](const UserStruct& candidate) { return candidate.ID == id; });
    // Compares the objects, not just the ids. A dialog may hold a deleted account whose id now
    // belongs to a new one, and that one must not be deleted in its place.
    if (user.get() != &account)
        return Refuse(ErrorNo::NoSuchUser);
    // Comes before the deletion: if the option can't be saved, the account stays.
    if (GetLastLoginUser() == &account && !EndAutoLogin())
        return false;
    if (!UserSession::Delete(id))
        return false;
    // Takes the rights away before the object leaves the list, so a thread that already holds it
    // is denied from here on.
    user->MarkDeleted();
    {
        const std::scoped_lock lock(m_mutex);
        std::erase(m_users, user);
        // Keeps the object alive for those who still have a plain pointer to it.
        m_deletedUsers.push_back(user);
        if (m_currentUser == user)
            m_currentUser.reset();
    }
    if (CLocalLog* log = Rivet::The<CLocalDataManager>().GetLocalLog())
        log->MarkUserDeleted(id);
    m_observers.Post(&CUserConfigObserver::OnUserConfigChanged, {CUserConfigObserver::UserDeleted, id});
    return true;
}

// Returns the first match, or null. The condition runs while m_mutex is held, so it must not call
// back into this class; it gets a copy of the account for its test.
CUserConfig::UserRef CUserConfig::FindUser(const std::function<bool(const UserStruct&)>& matches) const
{
    const std::scoped_lock lock(m_mutex);
    const auto found = std::find_if(
        m_users.begin(), m_users.end(), [&](const UserRef& user) { return matches(user->ToUserStruct()); });
    return found == m_users.end() ? nullptr : *found;
}

// The list is a snapshot. Its pointers stay valid until Unload, but an account may be deleted
// while the caller goes through them.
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
        // Starting from -1 leaves out accounts that never signed in, so the result is null if
        // nobody has. Times of -1, 500 and 700 give the third account.
        if (user->GetLastLoginTime() > (last ? last->GetLastLoginTime() : -1))
            last = user;
    }
    return last;
}

// Only compares: nobody is signed in, no login time is noted and no error is set. The id is
// written on success alone.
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
    const UserRef found = FindUser([id](const UserStruct& account) { return account.ID == id; });
    if (!found)
        return Refuse(ErrorNo::NoSuchUser);
    // Reads both under one lock of the account, so the rights fit the role.
    found->Read(user, permissions);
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

// Appends to both lists without clearing them. If they come in with equal length, the same index
// means the same account in both.
void CUserConfig::GetAllUserStructsWithPermissions(
    std::vector<UserStruct>& users, std::vector<std::vector<UserPermissionStruct>>& permissions) const
{
    const std::scoped_lock lock(m_mutex);
    for (const UserRef& user : m_users)
        user->Read(users.emplace_back(), permissions.emplace_back());
}

static constexpr int CameraRights[] = {Permission::Preview, Permission::PtzControl, Permission::Snapshot,
    Permission::Record, Permission::CameraConfiguration, Permission::PlaybackRemoteFile, Permission::DownloadRemoteFile,
    Permission::RemoteRecord, Permission::VoiceTalk, Permission::SynchronizeTime, Permission::BackupLocalSnapshot,
    Permission::BackupLocalRecord};
static constexpr int DeviceRights[] = {Permission::DeviceParameterConfiguration, Permission::Broadcast};

// Makes one entry for each pair of kind and camera: 3 cameras and 12 kinds give 36. HasPermission
// compares every field, so a query for a camera must pass the same -1.
static std::vector<UserPermissionStruct> GetAllRights(const std::vector<ID>& cameras)
{
    std::vector<UserPermissionStruct> rights;
    rights.reserve(cameras.size() * std::size(CameraRights));
    for (const int kind : CameraRights) {
        for (const ID camera : cameras)
            rights.push_back({kind, camera, -1, {}});
    }
    return rights;
}

// Here the three fields after the kind carry the device's id, category and PID. Two devices give
// four entries.
static std::vector<UserPermissionStruct> GetAllRights(const std::vector<DeviceKey>& devices)
{
    std::vector<UserPermissionStruct> rights;
    for (const DeviceKey& device : devices) {
        for (const int kind : DeviceRights)
            rights.push_back({kind, device.DeviceID, device.Category, device.PID});
    }
    return rights;
}

bool CUserConfig::GrantCamerasToAdministrators(const std::vector<ID>& cameras)
{
    return GiveToAdministrators(GetAllRights(cameras));
}

// Takes the rights from every account, not from administrators alone.
bool CUserConfig::RevokeCamerasFromUsers(const std::vector<ID>& cameras)
{
    return TakeFromUsers(GetAllRights(cameras));
}

bool CUserConfig::GrantDevicesToAdministrators(const std::vector<DeviceKey>& devices)
{
    return GiveToAdministrators(GetAllRights(devices));
}

bool CUserConfig::RevokeDevicesFromUsers(const std::vector<DeviceKey>& devices)
{
    return TakeFromUsers(GetAllRights(devices));
}

// Operators keep the rights they have: a peer may have given one a right on the new camera already.
bool CUserConfig::GiveToAdministrators(std::vector<UserPermissionStruct> rights)
{
    std::vector<CUser*> administrators = GetUsers();
    std::erase_if(administrators, [](const CUser* user) { return user->GetRole() != UserRole::Administrator; });
    return Change(administrators, std::move(rights), true);
}

bool CUserConfig::TakeFromUsers(std::vector<UserPermissionStruct> rights)
{
    // The super user may be in the list: having no rights stored, that account shows no change and
    // is left out.
    return Change(GetUsers(), std::move(rights), false);
}

// Changes all users in one transaction. If nobody's rights change, there is none.
bool CUserConfig::Change(const std::vector<CUser*>& users, std::vector<UserPermissionStruct> rights, bool isGrant)
{
    AssertGuiThread();
    // Combine works on sorted lists, and a duplicate would distort the comparison of sizes below.
    std::sort(rights.begin(), rights.end());
    rights.erase(std::unique(rights.begin(), rights.end()), rights.end());
    std::vector<std::pair<CUser*, std::vector<UserPermissionStruct>>> changes; // each with his new rights
    for (CUser* user : users) {
        auto held = user->Combine(rights, isGrant);
        // Sizes are enough, since a grant only adds and a revocation only removes. An account with
        // 5 rights that is granted 3, of which it has 2, ends with 6 and counts as changed.
        if (held.size() != user->CountPermissions())
            changes.emplace_back(user, std::move(held));
    }
    if (changes.empty())
        return true;
    const auto store = isGrant ? &UserPermissionSession::Insert : &UserPermissionSession::Delete;
    SystemDatabase().BeginTransaction();
    for (const auto& [user, held] : changes)
        store(rights, user->GetID());
    if (!SystemDatabase().Commit())
        return false;
    // Only after the commit, so after a failure all accounts keep in memory the rights they had.
    for (auto& [user, held] : changes)
        user->Keep(std::move(held));
    return true;
}

} // namespace sentrel
