#pragma once

#include "api/SystemConfig.h"

#include <mutex>

namespace sentrel {

// One account. Changed on the GUI thread; a change is in the database when the call returns, or nothing has changed.
class CUser {
public:
    explicit CUser(const UserStruct& account);

    int GetID() const { return ToUserStruct().ID; }
    std::string GetName() const { return ToUserStruct().Name; }
    std::string GetPassword() const { return ToUserStruct().Password; }
    int GetRole() const { return ToUserStruct().Role; }
    int GetLoginTimes() const { return ToUserStruct().LoginTimes; }
    std::int64_t GetLastLoginTime() const { return ToUserStruct().LastLoginTime; } // -1: never
    UserStruct ToUserStruct() const;

    // The super user stays super user, and nobody becomes one.
    bool ModifyBasicInfo(const std::string& name, const std::string& password, int role);
    // The same together with SetPermissions.
    bool Modify(const std::string& name, const std::string& password, int role,
        const std::vector<UserPermissionStruct>& permissions);
    void UpdateLoginInfo();

    // The super user holds every right and has no list of them.
    bool HasPermission(int type, int iparam, int iparam2, const std::string& sparam) const;
    std::vector<UserPermissionStruct> GetPermissions() const;
    bool SetPermissions(const std::vector<UserPermissionStruct>& permissions);

    // A dialog may still hold the object. From now on it has no rights and refuses changes: its id may be given again.
    void MarkDeleted();

private:
    bool IsDeleted() const;
    bool Change(const std::string& name, const std::string& password, int role,
        const std::vector<UserPermissionStruct>* permissions);
    void SetAccount(const UserStruct& account);

    mutable std::mutex m_mutex;
    UserStruct m_account;
    bool m_deleted = false;
};

} // namespace sentrel
