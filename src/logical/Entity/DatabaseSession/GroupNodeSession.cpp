#include "logical/Entity/DatabaseSession/GroupNodeSession.h"

#include "logical/System/SystemManager.h"
#include "platform/common/EntityDBConn.h"

#include <limits>

namespace sentrel {

static constexpr int Last = std::numeric_limits<int>::max();

// Moves the rows in these places of a group up or down by one.
static void Shift(const NodeTable& table, ID groupID, int first, int last, int by)
{
    Rivet::The<CEntityDBConn>().Execute(std::string("UPDATE ") + table.Name
            + " SET Sequence = Sequence + ? WHERE GroupID = ? AND Sequence BETWEEN ? AND ?",
        {by, int(groupID), first, last});
}

// Ids begin anew when the database is taken away or an older copy comes back, while the rights stay.
static bool EndRightsOnEarlierCamera(ID id)
{
    return Rivet::The<CSystemManager>().GetUserConfig()->RevokeCamerasFromUsers({id});
}

// Changes count on sequences without gaps. Data of an earlier release may come with others.
static void Renumber(const NodeTable& table, const std::vector<std::pair<ID, int>>& sequences)
{
    if (sequences.empty())
        return;
    Rivet::The<CEntityDBConn>().BeginTransaction();
    for (const auto& [id, sequence] : sequences)
        Rivet::The<CEntityDBConn>().Execute(
            std::string("UPDATE ") + table.Name + " SET Sequence = ? WHERE ID = ?", {sequence, int(id)});
    Rivet::The<CEntityDBConn>().Commit();
}

namespace GroupNodeSession {

std::vector<NodeRow> Query(const NodeTable& table)
{
    std::vector<NodeRow> rows;
    std::vector<std::pair<ID, int>> wrongSequences;
    int sequence = 0;
    Sqlite3DO::CSQLite3Recordset records;
    Rivet::The<CEntityDBConn>().Execute(
        std::string("SELECT * FROM ") + table.Name + " ORDER BY GroupID, Sequence, ID", records);
    const bool cameras = &table == &CameraTable;
    for (; !records.IsEOF(); records.MoveNext()) {
        NodeRow row;
        row.ID = records.GetInt(0);
        row.Name = records.GetString(1);
        row.GroupID = records.GetInt(2);
        sequence = !rows.empty() && rows.back().GroupID == row.GroupID ? sequence + 1 : 0;
        if (records.GetInt(3) != sequence)
            wrongSequences.emplace_back(row.ID, sequence);
        row.PID = records.GetString(4);
        row.ElementID = records.GetInt(5);
        if (cameras) {
            row.StreamType = records.GetInt(6);
            row.ProtocolType = records.GetInt(7);
            row.SMSID = records.GetInt(8);
            row.IsCombined = records.GetInt(9) != 0;
        }
        rows.push_back(std::move(row));
    }
    Renumber(table, wrongSequences);
    return rows;
}

ID Insert(const NodeTable& table, const NodeRow& row, int index)
{
    Rivet::The<CEntityDBConn>().BeginTransaction();
    Shift(table, row.GroupID, index, Last, 1);
    const bool isInserted = Rivet::The<CEntityDBConn>().Execute(std::string("INSERT INTO ") + table.Name + " ("
            + table.NameColumn + ", GroupID, Sequence, PID, " + table.ElementColumn + ") VALUES (?, ?, ?, ?, ?)",
        {row.Name, int(row.GroupID), index, row.PID, int(row.ElementID)});
    const ID id = Rivet::The<CEntityDBConn>().GetLastInsertID();
    if (isInserted && &table == &CameraTable && !EndRightsOnEarlierCamera(id))
        Rivet::The<CEntityDBConn>().FailTransaction();
    return Rivet::The<CEntityDBConn>().Commit() ? id : ID();
}

bool Delete(const NodeTable& table, ID id, ID groupID, int index)
{
    Rivet::The<CEntityDBConn>().BeginTransaction();
    Rivet::The<CEntityDBConn>().Execute(std::string("DELETE FROM ") + table.Name + " WHERE ID = ?", {int(id)});
    Shift(table, groupID, index + 1, Last, -1);
    return Rivet::The<CEntityDBConn>().Commit();
}

bool Move(const NodeTable& table, ID id, ID sourceGroupID, int sourceIndex, ID targetGroupID, int targetIndex)
{
    Rivet::The<CEntityDBConn>().BeginTransaction();
    if (sourceGroupID != targetGroupID) {
        Shift(table, sourceGroupID, sourceIndex + 1, Last, -1);
        Shift(table, targetGroupID, targetIndex, Last, 1);
    } else if (sourceIndex < targetIndex) {
        Shift(table, sourceGroupID, sourceIndex + 1, targetIndex, -1);
    } else {
        Shift(table, sourceGroupID, targetIndex, sourceIndex - 1, 1);
    }
    Rivet::The<CEntityDBConn>().Execute(
        std::string("UPDATE ") + table.Name + " SET GroupID = ?, Sequence = ? WHERE ID = ?",
        {int(targetGroupID), targetIndex, int(id)});
    return Rivet::The<CEntityDBConn>().Commit();
}

bool DeleteAll(const NodeTable& table, ID groupID)
{
    return Rivet::The<CEntityDBConn>().Execute(
        std::string("DELETE FROM ") + table.Name + " WHERE GroupID = ?", {int(groupID)});
}

bool UpdateName(const NodeTable& table, ID id, const std::string& name)
{
    return Rivet::The<CEntityDBConn>().Execute(
        std::string("UPDATE ") + table.Name + " SET " + table.NameColumn + " = ? WHERE ID = ?", {name, int(id)});
}

} // namespace GroupNodeSession

namespace CameraSession {

bool Update(ID id, const std::string& name, int streamType, int protocolType, ID serverID)
{
    return Rivet::The<CEntityDBConn>().Execute(
        "UPDATE Camera SET CameraName = ?, StreamType = ?, ProtocolType = ?, SMSID = ? WHERE ID = ?",
        {name, streamType, protocolType, int(serverID), int(id)});
}

bool ClearSMSID(ID serverID)
{
    return Rivet::The<CEntityDBConn>().Execute("UPDATE Camera SET SMSID = -1 WHERE SMSID = ?", {int(serverID)});
}

bool MarkCombined(ID id)
{
    return Rivet::The<CEntityDBConn>().Execute("UPDATE Camera SET IsCombined = 1 WHERE ID = ?", {int(id)});
}

} // namespace CameraSession

} // namespace sentrel
