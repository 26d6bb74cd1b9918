#include "logical/System/DatabaseSession/UserPermissionSession.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"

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

static bool ExecuteForEach(const char* sql, const std::vector<UserPermissionStruct>& permissions, int userID)
{
    SystemDatabase().BeginTransaction();
    for (const UserPermissionStruct& permission : permissions)
        SystemDatabase().Execute(
            sql, {userID, permission.PermissionType, permission.IParam, permission.IParam2, permission.SParam});
    return SystemDatabase().Commit();
}

bool Insert(const std::vector<UserPermissionStruct>& permissions, int userID)
{
    return ExecuteForEach(
        "INSERT INTO UserPermission (UserID, PermissionType, IParam, IParam2, SParam) VALUES (?, ?, ?, ?, ?)",
        permissions, userID);
}

bool Delete(const std::vector<UserPermissionStruct>& permissions, int userID)
{
    return ExecuteForEach("DELETE FROM UserPermission"
                          " WHERE UserID = ? AND PermissionType = ? AND IParam = ? AND IParam2 = ? AND SParam = ?",
        permissions, userID);
}

bool DeleteAll(int userID)
{
    return SystemDatabase().Execute("DELETE FROM UserPermission WHERE UserID = ?", {userID});
}

} // namespace sentrel::UserPermissionSession
