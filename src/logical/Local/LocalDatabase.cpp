/*
 * Runs the statements that the tables of logs and files have in common, on one shared connection.
 * Both range queries build on SelectRange, and the values must follow the order of the question
 * marks: begin, end, the ids, then what the caller appends. Table and column names go into the
 * text unbound, so they have to be names from the code.
 */
#include "logical/Local/LocalDatabase.h"

#include "platform/rivet/TimeUtil.h"

namespace sentrel {

using Rivet::TimeUtil::TimeT2StrDatetime;

CLocalDBConn& LocalDatabase()
{
    return Rivet::The<CLocalDBConn>();
}

int InsertIntoLocalTable(const std::string& sql, const CBaseDBConn::Values& values)
{
    LocalDatabase().BeginTransaction();
    LocalDatabase().Execute(sql, values);
    const int id = int(LocalDatabase().GetLastInsertID());
    // The id counts only once the commit has succeeded.
    return LocalDatabase().Commit() ? id : -1;
}

// Its values join the others.
static std::string SelectRange(const std::string& table, const std::string& idColumn, const std::vector<ID>& ids,
    std::int64_t begin, std::int64_t end, CBaseDBConn::Values& values)
{
    values.emplace_back(TimeT2StrDatetime(begin));
    values.emplace_back(TimeT2StrDatetime(end));
    std::string places;
    for (const ID id : ids) {
        // Three ids give "?, ?, ?". No ids give "IN ()", which SQLite accepts and which matches no
        // row.
        places += places.empty() ? "?" : ", ?";
        values.emplace_back(id.value);
    }
    return "SELECT * FROM " + table + " WHERE OccurTime >= ? AND OccurTime <= ? AND " + idColumn + " IN (" + places
        + ")";
}

Sqlite3DO::CSQLite3Recordset QueryLocalTable(const std::string& table, const std::string& idColumn,
    const std::vector<ID>& ids, std::int64_t begin, std::int64_t end)
{
    CBaseDBConn::Values values;
    const std::string sql = SelectRange(table, idColumn, ids, begin, end, values);
    Sqlite3DO::CSQLite3Recordset rows;
    LocalDatabase().Execute(sql, rows, values);
    return rows;
}

bool QueryLogTable(const std::string& table, const LogQuery& query, Sqlite3DO::CSQLite3Recordset& rows)
{
    CBaseDBConn::Values values;
    // To go on after row 7 of second S, Begin is S and AfterID is 7: row 7 is left out, row 8 of
    // the same second comes, and later seconds pass whatever their rowid. An AfterID of -1 holds
    // back nothing.
    const std::string sql = SelectRange(table, "UserID", query.UserIDs, query.Begin, query.End, values)
        + " AND (rowid > ? OR OccurTime > ?) ORDER BY OccurTime, rowid LIMIT ?";
    values.insert(values.end(), {query.AfterID, TimeT2StrDatetime(query.Begin), query.MaxRows});
    return LocalDatabase().Execute(sql, rows, values);
}

bool DeleteOldLogRows(const std::string& table, std::int64_t time)
{
    constexpr int Some = 100;
    Sqlite3DO::CSQLite3Recordset deleted;
    // Exactly 100 deleted rows mean that more may be left; 99, or a failed statement, end the
    // caller's loop.
    return LocalDatabase().Execute("DELETE FROM " + table + " WHERE ID IN (SELECT ID FROM " + table
                   + " WHERE OccurTime < ? ORDER BY OccurTime LIMIT ?)",
               {TimeT2StrDatetime(time), Some})
        && LocalDatabase().Execute("SELECT changes()", deleted) && deleted.GetInt(0) == Some;
}

} // namespace sentrel
