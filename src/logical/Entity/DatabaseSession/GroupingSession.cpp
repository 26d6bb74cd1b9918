#include "logical/Entity/DatabaseSession/GroupingSession.h"

#include "platform/common/EntityDBConn.h"

namespace sentrel::GroupingSession {

std::vector<Row> Query()
{
    std::vector<Row> rows;
    Sqlite3DO::CSQLite3Recordset records;
    Rivet::The<CEntityDBConn>().Execute("SELECT * FROM Grouping ORDER BY Sequence, ID", records);
    std::vector<ID> order;
    bool hasGaps = false;
    for (; !records.IsEOF(); records.MoveNext()) {
        hasGaps |= records.GetInt(2) != static_cast<int>(rows.size());
        rows.push_back({records.GetInt(0), records.GetString(1)});
        order.push_back(rows.back().ID);
    }
    if (hasGaps) // as data of an earlier release may have; changes count on none
        Reorder(order);
    return rows;
}

ID Insert(const std::string& name, int index)
{
    Rivet::The<CEntityDBConn>().BeginTransaction();
    Rivet::The<CEntityDBConn>().Execute("UPDATE Grouping SET Sequence = Sequence + 1 WHERE Sequence >= ?", {index});
    Rivet::The<CEntityDBConn>().Execute("INSERT INTO Grouping (GroupName, Sequence) VALUES (?, ?)", {name, index});
    const ID id = Rivet::The<CEntityDBConn>().GetLastInsertID();
    return Rivet::The<CEntityDBConn>().Commit() ? id : ID();
}

bool Delete(ID id, int index)
{
    Rivet::The<CEntityDBConn>().BeginTransaction();
    Rivet::The<CEntityDBConn>().Execute("DELETE FROM Grouping WHERE ID = ?", {int(id)});
    Rivet::The<CEntityDBConn>().Execute("UPDATE Grouping SET Sequence = Sequence - 1 WHERE Sequence > ?", {index});
    return Rivet::The<CEntityDBConn>().Commit();
}

bool UpdateName(ID id, const std::string& name)
{
    return Rivet::The<CEntityDBConn>().Execute("UPDATE Grouping SET GroupName = ? WHERE ID = ?", {name, int(id)});
}

bool Reorder(const std::vector<ID>& groups)
{
    Rivet::The<CEntityDBConn>().BeginTransaction();
    for (int index = 0; index < static_cast<int>(groups.size()); ++index)
        Rivet::The<CEntityDBConn>().Execute(
            "UPDATE Grouping SET Sequence = ? WHERE ID = ? AND Sequence <> ?", {index, int(groups[index]), index});
    return Rivet::The<CEntityDBConn>().Commit();
}

} // namespace sentrel::GroupingSession
