#include "logical/Entity/DatabaseSession/StreamMediaServerSession.h"

#include "logical/Entity/DatabaseSession/GroupNodeSession.h"
#include "platform/common/EntityDBConn.h"

namespace sentrel::StreamMediaServerSession {

static CEntityDBConn& Database()
{
    return *Rivet::CSingleton<CEntityDBConn>::Instance();
}

std::vector<StreamMediaServerStruct> Query()
{
    std::vector<StreamMediaServerStruct> servers;
    Sqlite3DO::CSQLite3Recordset records;
    Database().Execute("SELECT * FROM SMS ORDER BY ID", records);
    for (; !records.IsEOF(); records.MoveNext())
        servers.push_back(
            {records.GetInt(0), records.GetString(1), records.GetString(2), records.GetInt(3), records.GetInt(4)});
    return servers;
}

ID Insert(const StreamMediaServerStruct& server)
{
    Database().BeginTransaction();
    Database().Execute("INSERT INTO SMS (ServerName, Address, Port, Protocol) VALUES (?, ?, ?, ?)",
        {server.Name, server.Address, server.Port, server.Protocol});
    const ID id = static_cast<int>(Database().GetLastInsertID());
    return Database().Commit() ? id : ID();
}

bool Update(const StreamMediaServerStruct& server)
{
    return Database().Execute("UPDATE SMS SET ServerName = ?, Address = ?, Port = ?, Protocol = ? WHERE ID = ?",
        {server.Name, server.Address, server.Port, server.Protocol, int(server.ID)});
}

bool Delete(ID id)
{
    Database().BeginTransaction();
    Database().Execute("DELETE FROM SMS WHERE ID = ?", {int(id)});
    CameraSession::ClearSMSID(id);
    return Database().Commit();
}

} // namespace sentrel::StreamMediaServerSession
