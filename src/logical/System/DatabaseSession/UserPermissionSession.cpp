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

static bool IsFollowedBy(const UserPermissionStruct& permission, const UserPermissionStruct& next)
{
    return next.IParam == permission.IParam + 1 && next.PermissionType == permission.PermissionType
        && next.IParam2 == permission.IParam2 && next.SParam == permission.SParam;
}

// The cameras of a site mostly have consecutive numbers: each run of them is one statement, with six values: the user,
// the kind, the first and the last number, and the two other parameters.
static bool ExecuteForRuns(const char* sql, const std::vector<UserPermissionStruct>& permissions, int userID)
{
    SystemDatabase().BeginTransaction();
    for (auto first = permissions.begin(); first != permissions.end();) {
        auto last = std::adjacent_find(first, permissions.end(), std::not_fn(IsFollowedBy));
        if (last == permissions.end())
            --last;
        SystemDatabase().Execute(
            sql, {userID, first->PermissionType, first->IParam, last->IParam, first->IParam2, first->SParam});
        first = last + 1;
    }
    return SystemDatabase().Commit();
}

bool Insert(const std::vector<UserPermissionStruct>& permissions, int userID)
{
    return ExecuteForRuns("WITH RECURSIVE number(n) AS (SELECT ?3 UNION ALL SELECT n + 1 FROM number WHERE n < ?4)"
                          " INSERT INTO UserPermission (UserID, PermissionType, IParam, IParam2, SParam)"
                          " SELECT ?1, ?2, n, ?5, ?6 FROM number",
        permissions, userID);
}

bool Delete(const std::vector<UserPermissionStruct>& permissions, int userID)
{
    return ExecuteForRuns("DELETE FROM UserPermission WHERE UserID = ?1 AND PermissionType = ?2"
                          " AND IParam BETWEEN ?3 AND ?4 AND IParam2 = ?5 AND SParam = ?6",
        permissions, userID);
}

bool DeleteAll(int userID)
{
    return SystemDatabase().Execute("DELETE FROM UserPermission WHERE UserID = ?", {userID});
}

} // namespace sentrel::UserPermissionSession
