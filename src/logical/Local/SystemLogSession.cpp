/*
 * Adds rows to the table SystemLog and reads them back by way of the shared QueryLogTable, with
 * times as text in the table and as numbers in the structs.
 */
#include "logical/Local/SystemLogSession.h"

#include "platform/rivet/LocalTimeTexts.h"
#include "platform/rivet/Text.h"
#include "platform/rivet/TimeUtil.h"

namespace sentrel::SystemLogSession {

using Rivet::TimeUtil::TimeT2StrDatetime;

bool Query(std::vector<SystemLogStruct>& rows, const LogQuery& query)
{
    Sqlite3DO::CSQLite3Recordset row;
    // Nothing has been appended yet when this fails, so the caller's rows are unchanged.
    if (!QueryLogTable("SystemLog", query, row))
        return false;
    for (Rivet::TimeUtil::CLocalTimeTexts times; !row.IsEOF(); row.MoveNext())
        rows.push_back({.ID = row.GetInt(0),
            .LogType = row.GetInt(1),
            .OccurTime = times.Read(row.GetString(2)),
            .UserName = row.GetString(3),
            .UserID = row.GetInt(4)});
    return true;
}

void Insert(const SystemLogStruct& row)
{
    // The struct's ID is not written, and the user name is cut by the same limit as in the
    // operation log.
    LocalDatabase().Execute("INSERT INTO SystemLog (LogType, OccurTime, UserName, UserID) VALUES (?, ?, ?, ?)",
        {row.LogType, TimeT2StrDatetime(row.OccurTime), Rivet::StringUtil::Left(row.UserName, 64), row.UserID});
}

} // namespace sentrel::SystemLogSession
