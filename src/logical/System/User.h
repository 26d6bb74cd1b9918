#pragma once

#include "api/SystemConfig.h"

#include <mutex>
#include <tuple>

namespace sentrel {

// By kind first.
inline bool operator<(const UserPermissionStruct& a, const UserPermissionStruct& b)
{
    return std::tie(a.PermissionType, a.IParam, a.IParam2, a.SParam)
        < std::tie(b.PermissionType, b.IParam, b.IParam2, b.SParam);
}

// One account with its rights. Reads answer on any thread and ask no database. Changes belong to the GUI thread; one is
// in the database when the call returns, or nothing has changed.
class CUser {
public:
    explicit CUser(const UserStruct& account, std::vector<UserPermissionStruct> permissions = {});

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
    void UpdateLoginInfo(std::int64_t time);

    // The super user holds every right and has no list of them.
    bool HasPermission(int type, int iparam, int iparam2, const std::string& sparam) const;
    std::vector<UserPermissionStruct> GetPermissions() const; // sorted
    void Read(UserStruct& account, std::vector<UserPermissionStruct>& permissions) const; // as they belong together
    bool SetPermissions(const std::vector<UserPermissionStruct>& permissions);

    // A dialog may still hold the object. From now on it has no rights and refuses changes: its id may be given again.
    void MarkDeleted();
    bool IsDeleted() const;

private:
    using Permissions = std::vector<UserPermissionStruct>;
    friend class CUserConfig; // changes the rights of many accounts together

    Permissions Combine(const Permissions& rights, bool isGrant) const; // what would be held with or without them
    std::size_t CountPermissions() const;
    void Keep(Permissions permissions); // which the database has taken

    bool Change(const std::string& name, const std::string& password, int role, const Permissions& permissions);

    mutable std::mutex m_mutex;
    UserStruct m_account;
    Permissions m_permissions; // sorted, each once
    bool m_deleted = false;
};

} // namespace sentrel
