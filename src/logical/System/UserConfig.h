#pragma once

#include "api/Id.h"
#include "logical/System/User.h"
#include "platform/common/ObserverList.h"

#include <functional>

namespace sentrel {

class CUserConfigObserver : public IBaseObserver {
public:
    enum State : int { UserAdded = 0, UserDeleted = 1 };
    struct Param {
        int State = UserAdded;
        int UserID = -1;
    };
    virtual void OnUserConfigChanged(const Param& param) = 0;
};

// What names a device in a right.
struct DeviceKey {
    ID DeviceID;
    int Category = -1;
    std::string PID;
};

// The accounts, and who is signed in. Changes and CUser pointers belong to the GUI thread; a pointer stays usable
// until Unload, also when its account is deleted. HasPermission, GetCurrentUserInfo, CheckUser and the functions that
// fill a UserStruct answer on any thread.
class CUserConfig : public IUserConfig {
public:
    bool Load(); // false when the database could not be read, and nothing has changed
    void Unload();

    bool Login(const std::string& name, const std::string& password);
    void Logout();
    CUser* GetCurrentUser() const; // null when nobody is signed in
    bool GetCurrentUserInfo(int& id, std::string& name, int& role) const override;
    bool HasPermission(int type, int iparam, int iparam2, const std::string& sparam) const override;

    // The first account is the super user, no later one is. At most 51. Null with the reason as last error.
    CUser* AddUser(const std::string& name, const std::string& password, int role,
        const std::vector<UserPermissionStruct>& permissions = {});
    bool DeleteUser(const CUser& account); // and never another that bears its id by now

    // In the order in which they were made; null when there is none.
    std::vector<CUser*> GetUsers() const;
    CUser* GetUserByID(int id) const;
    CUser* GetUserByName(const std::string& name) const;
    CUser* GetLastLoginUser() const;

    // Name and password as a server sends them; nobody is signed in by it.
    bool CheckUser(int& id, const std::string& name, const std::string& password) const;
    bool GetUserStruct(UserStruct& user, int id) const;
    bool GetUserStructWithPermissions(UserStruct& user, std::vector<UserPermissionStruct>& permissions, int id) const;
    std::vector<UserStruct> GetAllUserStructs() const;
    void GetAllUserStructsWithPermissions(
        std::vector<UserStruct>& users, std::vector<std::vector<UserPermissionStruct>>& permissions) const;

    // For new and removed cameras and devices. Each call is one commit: it changes all these rights or none.
    bool GrantCamerasToAdministrators(const std::vector<ID>& cameras);
    bool RevokeCamerasFromUsers(const std::vector<ID>& cameras);
    bool GrantDevicesToAdministrators(const std::vector<DeviceKey>& devices);
    bool RevokeDevicesFromUsers(const std::vector<DeviceKey>& devices);

    bool AddObserver(CUserConfigObserver* observer) { return m_observers.AddObserver(observer); }
    bool RemoveObserver(CUserConfigObserver* observer) { return m_observers.RemoveObserver(observer); }

private:
    using UserRef = std::shared_ptr<CUser>;

    UserRef FindUser(const std::function<bool(const UserStruct&)>& matches) const;
    UserRef FindCurrentUser() const;
    std::int64_t GetTimeOfThisLogin() const;
    bool GiveToAdministrators(std::vector<UserPermissionStruct> rights);
    bool TakeFromUsers(std::vector<UserPermissionStruct> rights);
    bool Change(const std::vector<CUser*>& users, std::vector<UserPermissionStruct> rights, bool isGrant);

    mutable std::mutex m_mutex;
    std::vector<UserRef> m_users;
    std::vector<UserRef> m_deletedUsers;
    UserRef m_currentUser;

    CObserverList<CUserConfigObserver> m_observers;
};

} // namespace sentrel
