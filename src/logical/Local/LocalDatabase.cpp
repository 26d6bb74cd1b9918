#include "logical/Local/LocalDatabase.h"

#include "platform/rivet/TimeUtil.h"

namespace sentrel {

CLocalDBConn& LocalDatabase()
{
    return *Rivet::CSingleton<CLocalDBConn>::Instance();
}

int InsertIntoLocalTable(const std::string& sql, const CBaseDBConn::Values& values)
{
    LocalDatabase().BeginTransaction();
    LocalDatabase().Execute(sql, values);
    const int id = int(LocalDatabase().GetLastInsertID());
    return LocalDatabase().Commit() ? id : -1;
}

Sqlite3DO::CSQLite3Recordset QueryLocalTable(const std::string& table, const std::string& idColumn,
    const std::vector<ID>& ids, std::int64_t begin, std::int64_t end, unsigned maxRows)
{
    using Rivet::TimeUtil::TimeT2StrDatetime;
    CBaseDBConn::Values values = {TimeT2StrDatetime(begin), TimeT2StrDatetime(end)};
    std::string places;
    for (const ID id : ids) {
        places += places.empty() ? "?" : ", ?";
        values.emplace_back(id.value);
    }
    values.emplace_back(maxRows);

    Sqlite3DO::CSQLite3Recordset rows;
    LocalDatabase().Execute("SELECT * FROM " + table + " WHERE OccurTime >= ? AND OccurTime <= ? AND " + idColumn
            + " IN (" + places + ") LIMIT ?",
        rows, values);
    return rows;
}

} // namespace sentrel
