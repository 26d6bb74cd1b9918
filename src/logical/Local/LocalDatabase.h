#pragma once

#include "api/Id.h"
#include "platform/common/LocalDBConn.h"

// What the table functions of the database "Local" share.
namespace sentrel {

CLocalDBConn& LocalDatabase();

// The new row's id, -1 when nothing was written.
int InsertIntoLocalTable(const std::string& sql, const CBaseDBConn::Values& values);

// The rows of one table whose column (a user's or camera's id) is in the list and that occurred from begin to end.
Sqlite3DO::CSQLite3Recordset QueryLocalTable(const std::string& table, const std::string& idColumn,
    const std::vector<ID>& ids, std::int64_t begin, std::int64_t end);

// The rows of these users from begin to end, by time, and within a second as they were written.
struct LogQuery {
    std::int64_t Begin;
    std::int64_t End;
    const std::vector<ID>& UserIDs;
    unsigned MaxRows;
    int AfterID; // of the second Begin only the rows after this one
};
bool QueryLogTable(const std::string& table, const LogQuery& query, Sqlite3DO::CSQLite3Recordset& rows);

// Deletes some rows from before that time, the oldest first. False: there are none left.
bool DeleteOldLogRows(const std::string& table, std::int64_t time);

} // namespace sentrel
