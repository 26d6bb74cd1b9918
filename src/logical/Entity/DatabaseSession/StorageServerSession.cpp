#include "logical/Entity/DatabaseSession/StorageServerSession.h"

#include "api/Device.h"
#include "logical/System/SystemManager.h"
#include "platform/common/EncodedText.h"
#include "platform/common/EntityDBConn.h"

#include <unordered_map>

namespace sentrel::StorageServerSession {

std::vector<Row> Query()
{
    std::vector<Row> rows;
    std::unordered_map<int, std::size_t> places;
    Sqlite3DO::CSQLite3Recordset records;
    Rivet::The<CEntityDBConn>().Execute("SELECT * FROM StorageServer ORDER BY ID", records);
    for (; !records.IsEOF(); records.MoveNext()) {
        Row row;
        row.ID = records.GetInt(0);
        row.Name = records.GetString(1);
        row.LoginParam = {records.GetInt(2), records.GetString(3), static_cast<std::uint16_t>(records.GetInt(4)),
            DecodeText(records.GetString(5), "StorageServer.UserName"),
            DecodeText(records.GetString(6), "StorageServer.UserPwd"), records.GetString(7)};
        row.SerialNo = records.GetString(8);
        places.emplace(row.ID, rows.size());
        rows.push_back(std::move(row));
    }

    Rivet::The<CEntityDBConn>().Execute("SELECT * FROM StorageServerGuard", records);
    for (; !records.IsEOF(); records.MoveNext()) {
        if (const auto place = places.find(records.GetInt(0)); place != places.end())
            rows[place->second].Guard = records.GetInt(1) != 0;
    }

    Rivet::The<CEntityDBConn>().Execute("SELECT * FROM StorageServerEvent", records);
    for (; !records.IsEOF(); records.MoveNext()) {
        const int event = records.GetInt(1) - ClientEvent::FirstDeviceEvent;
        const auto place = places.find(records.GetInt(0));
        if (place != places.end() && event >= 0 && event < EventCount)
            rows[place->second].Events[event] = {records.GetInt(2) != 0, records.GetInt(3) != 0};
    }
    return rows;
}

// When the groups' database is new, or an older copy, a new server may get the id of an earlier one. The rights on that
// one still stand in the accounts' database.
static bool EndRightsOnEarlierServer(ID id)
{
    return Rivet::The<CSystemManager>().GetUserConfig()->RevokeDevicesFromUsers({{id, Device::StorageServer, {}}});
}

ID Insert(const std::string& name, const LoginParamStruct& login)
{
    Rivet::The<CEntityDBConn>().BeginTransaction();
    Rivet::The<CEntityDBConn>().Execute(
        "INSERT INTO StorageServer (ServerName, LoginMode, LoginAddress, LoginPort, UserName, UserPwd, "
        "LoginServerID) VALUES (?, ?, ?, ?, ?, ?, ?)",
        {name, login.LoginMode, login.LoginAddress, int(login.LoginPort), EncodeText(login.UserName),
            EncodeText(login.UserPwd), login.LoginServerID});
    const ID id = Rivet::The<CEntityDBConn>().GetLastInsertID();
    Rivet::The<CEntityDBConn>().Execute("INSERT INTO StorageServerGuard (StorageServerID) VALUES (?)", {int(id)});
    for (int event = ClientEvent::FirstDeviceEvent; event <= ClientEvent::LastDeviceEvent; ++event)
        Rivet::The<CEntityDBConn>().Execute(
            "INSERT INTO StorageServerEvent (StorageServerID, EventType) VALUES (?, ?)", {int(id), event});
    if (!EndRightsOnEarlierServer(id))
        Rivet::The<CEntityDBConn>().FailTransaction();
    return Rivet::The<CEntityDBConn>().Commit() ? id : ID();
}

bool Delete(ID id)
{
    return Rivet::The<CEntityDBConn>().Execute("DELETE FROM StorageServer WHERE ID = ?", {int(id)});
}

bool Update(ID id, const std::string& name, const LoginParamStruct& login)
{
    return Rivet::The<CEntityDBConn>().Execute(
        "UPDATE StorageServer SET ServerName = ?, LoginMode = ?, LoginAddress = ?, LoginPort = ?, "
        "UserName = ?, UserPwd = ?, LoginServerID = ? WHERE ID = ?",
        {name, login.LoginMode, login.LoginAddress, int(login.LoginPort), EncodeText(login.UserName),
            EncodeText(login.UserPwd), login.LoginServerID, int(id)});
}

bool UpdateSerialNo(ID id, const std::string& serialNo)
{
    return Rivet::The<CEntityDBConn>().Execute(
        "UPDATE StorageServer SET SerialNo = ? WHERE ID = ?", {serialNo, int(id)});
}

bool UpdateGuard(ID id, bool guard)
{
    return Rivet::The<CEntityDBConn>().Execute(
        "INSERT OR REPLACE INTO StorageServerGuard (StorageServerID, AutoGuard) VALUES (?, ?)", {int(id), int(guard)});
}

bool UpdateEvent(ID id, int eventType, const Linkage& linkage)
{
    return Rivet::The<CEntityDBConn>().Execute("INSERT OR REPLACE INTO StorageServerEvent VALUES (?, ?, ?, ?)",
        {int(id), eventType, int(linkage.AudioWarning), int(linkage.EmailLinkage)});
}

} // namespace sentrel::StorageServerSession
