#include "logical/Entity/DatabaseSession/StreamMediaServerSession.h"

#include "logical/Entity/DatabaseSession/GroupNodeSession.h"
#include "platform/common/EntityDBConn.h"

namespace sentrel::StreamMediaServerSession {

std::vector<StreamMediaServerStruct> Query()
{
    std::vector<StreamMediaServerStruct> servers;
    Sqlite3DO::CSQLite3Recordset records;
    Rivet::The<CEntityDBConn>().Execute("SELECT * FROM SMS ORDER BY ID", records);
    for (; !records.IsEOF(); records.MoveNext())
        servers.push_back(
            {records.GetInt(0), records.GetString(1), records.GetString(2), records.GetInt(3), records.GetInt(4)});
    return servers;
}

ID Insert(const StreamMediaServerStruct& server)
{
    Rivet::The<CEntityDBConn>().BeginTransaction();
    Rivet::The<CEntityDBConn>().Execute("INSERT INTO SMS (ServerName, Address, Port, Protocol) VALUES (?, ?, ?, ?)",
        {server.Name, server.Address, server.Port, server.Protocol});
    const ID id = Rivet::The<CEntityDBConn>().GetLastInsertID();
    return Rivet::The<CEntityDBConn>().Commit() ? id : ID();
}

bool Update(const StreamMediaServerStruct& server)
{
    return Rivet::The<CEntityDBConn>().Execute(
        "UPDATE SMS SET ServerName = ?, Address = ?, Port = ?, Protocol = ? WHERE ID = ?",
        {server.Name, server.Address, server.Port, server.Protocol, int(server.ID)});
}

bool Delete(ID id)
{
    Rivet::The<CEntityDBConn>().BeginTransaction();
    Rivet::The<CEntityDBConn>().Execute("DELETE FROM SMS WHERE ID = ?", {int(id)});
    CameraSession::ClearSMSID(id);
    return Rivet::The<CEntityDBConn>().Commit();
}

} // namespace sentrel::StreamMediaServerSession
