#include "logical/System/DatabaseSession/UserPermissionSession.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"

#include <algorithm>
#include <functional>

namespace sentrel::UserPermissionSession {

bool Query(std::vector<UserPermissionStruct>& permissions, int userID)
{
    permissions.clear();
    Sqlite3DO::CSQLite3Recordset row;
    if (!SystemDatabase().Execute("SELECT * FROM UserPermission WHERE UserID = ?", row, {userID}))
        return false;
    for (; !row.IsEOF(); row.MoveNext())
        permissions.push_back({row.GetInt(1), row.GetInt(2), row.GetInt(3), row.GetString(4)});
    return true;
}

bool Insert(const std::vector<UserPermissionStruct>& permissions, int userID)
{
    SystemDatabase().BeginTransaction();
    for (const UserPermissionStruct& permission : permissions) {
        SystemDatabase().Execute(
            "INSERT INTO UserPermission (UserID, PermissionType, IParam, IParam2, SParam) VALUES (?, ?, ?, ?, ?)",
            {userID, permission.PermissionType, permission.IParam, permission.IParam2, permission.SParam});
    }
    return SystemDatabase().Commit();
}

static bool IsFollowedBy(const UserPermissionStruct& permission, const UserPermissionStruct& next)
{
    UserPermissionStruct wanted = permission;
    ++wanted.IParam;
    return next == wanted;
}

// The cameras of a site mostly have consecutive numbers: each run of them is one statement.
bool Delete(const std::vector<UserPermissionStruct>& permissions, int userID)
{
    SystemDatabase().BeginTransaction();
    for (auto first = permissions.begin(); first != permissions.end();) {
        auto last = std::adjacent_find(first, permissions.end(), std::not_fn(IsFollowedBy));
        if (last == permissions.end())
            --last;
        SystemDatabase().Execute("DELETE FROM UserPermission WHERE UserID = ? AND PermissionType = ?"
                                 " AND IParam BETWEEN ? AND ? AND IParam2 = ? AND SParam = ?",
            {userID, first->PermissionType, first->IParam, last->IParam, first->IParam2, first->SParam});
        first = last + 1;
    }
    return SystemDatabase().Commit();
}

bool DeleteAll(int userID)
{
    return SystemDatabase().Execute("DELETE FROM UserPermission WHERE UserID = ?", {userID});
}

} // namespace sentrel::UserPermissionSession
