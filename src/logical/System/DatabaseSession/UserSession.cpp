#include "logical/System/DatabaseSession/UserSession.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"
#include "logical/System/DatabaseSession/UserPermissionSession.h"
#include "platform/common/EncodedText.h"

#include <limits>

namespace sentrel::UserSession {

// A new account is stored with the time 0. Earlier releases stored local times, so theirs is a few hours off.
static std::int64_t ReadLastLoginTime(const std::string& seconds)
{
    const std::int64_t stored = std::atoll(seconds.c_str());
    const std::int64_t twoDays = 2 * 24 * 3600;
    return stored > twoDays ? stored : -1;
}

bool Query(std::vector<UserStruct>& users)
{
    Sqlite3DO::CSQLite3Recordset row;
    if (!SystemDatabase().Execute(
            "SELECT ID, Name, Password, Role, LoginTimes, strftime('%s', LastLoginTime) FROM User", row))
        return false;
    for (; !row.IsEOF(); row.MoveNext()) {
        UserStruct user;
        user.ID = row.GetInt(0);
        user.Role = row.GetInt(3);
        user.LoginTimes = row.GetInt(4);
        user.LastLoginTime = ReadLastLoginTime(row.GetString(5));
        if (DecodeText(user.Name, row.GetString(1), "User.Name")
            && DecodeText(user.Password, row.GetString(2), "User.Password"))
            users.push_back(std::move(user));
    }
    return true;
}

int GetMaxID()
{
    Sqlite3DO::CSQLite3Recordset row; // passes over the greatest number that the client knows, which has no next one
    SystemDatabase().Execute("SELECT MAX(ID) FROM User WHERE ID < ?", row, {std::numeric_limits<int>::max()});
    return row.GetInt(0);
}

bool Insert(const UserStruct& user)
{
    return SystemDatabase().Execute(
        "INSERT INTO User (ID, Name, Password, Role, LoginTimes, LastLoginTime) VALUES (?, ?, ?, ?, ?,"
        " datetime(?, 'unixepoch'))",
        {user.ID, EncodeText(user.Name), EncodeText(user.Password), user.Role, user.LoginTimes,
            std::max<std::int64_t>(user.LastLoginTime, 0)});
}

bool UpdateBasicInfo(const UserStruct& user)
{
    return SystemDatabase().Execute("UPDATE User SET Name = ?, Password = ?, Role = ? WHERE ID = ?",
        {EncodeText(user.Name), EncodeText(user.Password), user.Role, user.ID});
}

bool UpdateLoginInfo(const UserStruct& user)
{
    return SystemDatabase().Execute(
        "UPDATE User SET LoginTimes = ?, LastLoginTime = datetime(?, 'unixepoch') WHERE ID = ?",
        {user.LoginTimes, user.LastLoginTime, user.ID});
}

bool Delete(int id)
{
    SystemDatabase().BeginTransaction();
    UserPermissionSession::DeleteAll(id);
    SystemDatabase().Execute("DELETE FROM User WHERE ID = ?", {id});
    return SystemDatabase().Commit();
}

} // namespace sentrel::UserSession
