/*
 * Writes rows of the table OperationLog from OperationLogStruct and reads them back. Query leaves
 * the selection to the shared QueryLogTable and only turns the result into structs, while Insert
 * and IsThere run their own statements with bound values. Times are numbers in the structs and
 * text in the table, so each function converts them at the border.
 */
#include "logical/Local/OperationLogSession.h"

#include "platform/rivet/LocalTimeTexts.h"
#include "platform/rivet/Text.h"
#include "platform/rivet/TimeUtil.h"

namespace sentrel::OperationLogSession {

using Rivet::StringUtil::Left;
using Rivet::TimeUtil::TimeT2StrDatetime;

bool Query(std::vector<OperationLogStruct>& rows, const LogQuery& query)
{
    Sqlite3DO::CSQLite3Recordset row;
    if (!QueryLogTable("OperationLog", query, row))
        return false;
    // Columns are read by position, so a change to the table's column order must be followed here.
    // One converter object serves the whole loop.
    for (Rivet::TimeUtil::CLocalTimeTexts times; !row.IsEOF(); row.MoveNext())
        rows.push_back({.ID = row.GetInt(0),
            .LogType = row.GetInt(1),
            .OccurTime = times.Read(row.GetString(2)),
            .DeviceName = row.GetString(3),
            .DeviceCategory = row.GetInt(4),
            .GroupName = row.GetString(5),
            .ElementName = row.GetString(6),
            .ElementType = row.GetInt(7),
            .ElementID = row.GetInt(8),
            .UserName = row.GetString(9),
            .UserID = row.GetInt(10),
            .VideoFileID = row.GetInt(11),
            .PictureFileID = row.GetInt(12)});
    return true;
}

void Insert(const OperationLogStruct& row)
{
    // The ID is not among the columns, so the one in the struct is ignored. The values must keep
    // the order of the column list.
    LocalDatabase().Execute("INSERT INTO OperationLog (LogType, OccurTime, DeviceName, DeviceCategory, GroupName,"
                            " ElementName, ElementType, ElementID, UserName, UserID, VideoFileID, PictureFileID)"
                            " VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        {row.LogType, TimeT2StrDatetime(row.OccurTime), Left(row.DeviceName, 64), row.DeviceCategory,
            Left(row.GroupName, 64), Left(row.ElementName, 64), row.ElementType, row.ElementID, Left(row.UserName, 64),
            row.UserID, row.VideoFileID, row.PictureFileID});
}

bool IsThere(const OperationLogStruct& row)
{
    Sqlite3DO::CSQLite3Recordset found;
    // The time is compared as text, so it must be formatted just as Insert does it. Device, group,
    // element and user are not compared: two rows that differ only there count as the same.
    LocalDatabase().Execute(
        "SELECT ID FROM OperationLog WHERE OccurTime = ? AND LogType = ? AND VideoFileID = ? AND PictureFileID = ?",
        found, {TimeT2StrDatetime(row.OccurTime), row.LogType, row.VideoFileID, row.PictureFileID});
    return !found.IsEOF();
}

} // namespace sentrel::OperationLogSession
