#include "logical/Entity/DatabaseSession/GroupingSession.h"

#include "platform/common/EntityDBConn.h"

namespace sentrel::GroupingSession {

static CEntityDBConn& Database()
{
    return *Rivet::CSingleton<CEntityDBConn>::Instance();
}

std::vector<Row> Query()
{
    std::vector<Row> rows;
    Sqlite3DO::CSQLite3Recordset records;
    Database().Execute("SELECT * FROM Grouping ORDER BY Sequence, ID", records);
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
    Database().BeginTransaction();
    Database().Execute("UPDATE Grouping SET Sequence = Sequence + 1 WHERE Sequence >= ?", {index});
    Database().Execute("INSERT INTO Grouping (GroupName, Sequence) VALUES (?, ?)", {name, index});
    const ID id = static_cast<int>(Database().GetLastInsertID());
    return Database().Commit() ? id : ID();
}

bool Delete(ID id, int index)
{
    Database().BeginTransaction();
    Database().Execute("DELETE FROM Grouping WHERE ID = ?", {int(id)});
    Database().Execute("UPDATE Grouping SET Sequence = Sequence - 1 WHERE Sequence > ?", {index});
    return Database().Commit();
}

bool UpdateName(ID id, const std::string& name)
{
    return Database().Execute("UPDATE Grouping SET GroupName = ? WHERE ID = ?", {name, int(id)});
}

bool Reorder(const std::vector<ID>& groups)
{
    Database().BeginTransaction();
    for (int index = 0; index < static_cast<int>(groups.size()); ++index)
        Database().Execute(
            "UPDATE Grouping SET Sequence = ? WHERE ID = ? AND Sequence <> ?", {index, int(groups[index]), index});
    return Database().Commit();
}

} // namespace sentrel::GroupingSession
