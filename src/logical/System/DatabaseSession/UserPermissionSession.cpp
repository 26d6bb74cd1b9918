#include "logical/System/DatabaseSession/UserPermissionSession.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"

namespace sentrel::UserPermissionSession {

std::vector<UserPermissionStruct> Query(int userID)
{
    std::vector<UserPermissionStruct> permissions;
    Sqlite3DO::CSQLite3Recordset row;
    for (SystemDatabase().Execute("SELECT * FROM UserPermission WHERE UserID = ?", row, {userID}); !row.IsEOF();
         row.MoveNext())
        permissions.push_back({row.GetInt(1), row.GetInt(2), row.GetInt(3), row.GetString(4)});
    return permissions;
}

bool Exists(const UserPermissionStruct& permission, int userID)
{
    Sqlite3DO::CSQLite3Recordset row;
    SystemDatabase().Execute(
        "SELECT 1 FROM UserPermission"
        " WHERE PermissionType = ? AND IParam = ? AND IParam2 = ? AND SParam = ? AND UserID = ? LIMIT 1",
        row, {permission.PermissionType, permission.IParam, permission.IParam2, permission.SParam, userID});
    return !row.IsEOF();
}

bool Replace(const std::vector<UserPermissionStruct>& permissions, int userID)
{
    SystemDatabase().BeginTransaction();
    SystemDatabase().Execute("DELETE FROM UserPermission WHERE UserID = ?", {userID});
    for (const UserPermissionStruct& permission : permissions)
        SystemDatabase().Execute(
            "INSERT INTO UserPermission (UserID, PermissionType, IParam, IParam2, SParam) VALUES (?, ?, ?, ?, ?)",
            {userID, permission.PermissionType, permission.IParam, permission.IParam2, permission.SParam});
    return SystemDatabase().Commit();
}

bool GrantCameraToAdministrators(int cameraID)
{
    return SystemDatabase().Execute(
        "INSERT INTO UserPermission (UserID, PermissionType, IParam, IParam2, SParam)"
        " WITH Type(No) AS (VALUES (1), (2), (3), (4), (5), (7), (8), (9), (10), (12), (13), (14))"
        " SELECT User.ID, Type.No, ?, -1, '' FROM User, Type WHERE User.Role = 1",
        {cameraID});
}

bool DeleteCameraPermissions(int cameraID)
{
    return SystemDatabase().Execute(
        "DELETE FROM UserPermission WHERE PermissionType BETWEEN 1 AND 14 AND IParam = ?", {cameraID});
}

bool GrantDeviceToAdministrators(int iparam, int iparam2, const std::string& sparam)
{
    return SystemDatabase().Execute("INSERT INTO UserPermission (UserID, PermissionType, IParam, IParam2, SParam)"
                                    " WITH Type(No) AS (VALUES (100), (101))"
                                    " SELECT User.ID, Type.No, ?, ?, ? FROM User, Type WHERE User.Role = 1",
        {iparam, iparam2, sparam});
}

bool DeleteDevicePermissions(int iparam, int iparam2, const std::string& sparam)
{
    return SystemDatabase().Execute("DELETE FROM UserPermission"
                                    " WHERE PermissionType IN (100, 101) AND IParam = ? AND IParam2 = ? AND SParam = ?",
        {iparam, iparam2, sparam});
}

} // namespace sentrel::UserPermissionSession
