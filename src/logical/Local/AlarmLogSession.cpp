/*
 * Reads and writes the alarm log in the local database. Times are stored as text to the second, so
 * Insert and UpdateComment must format them alike for a row to be found again. Columns are read by
 * position, which ties Query to the order of the table.
 */
#include "logical/Local/AlarmLogSession.h"

#include "platform/rivet/LocalTimeTexts.h"
#include "platform/rivet/Text.h"
#include "platform/rivet/TimeUtil.h"

namespace sentrel::AlarmLogSession {

using Rivet::StringUtil::Left;
using Rivet::TimeUtil::TimeT2StrDatetime;

// Leaves rows as they were if the query fails; otherwise adds to what they hold. Column 0 is the
// LogID, and 1 to 14 follow the order of the columns in Insert.
bool Query(std::vector<AlarmLogStruct>& rows, const LogQuery& query)
{
    Sqlite3DO::CSQLite3Recordset row;
    if (!QueryLogTable("AlarmLog", query, row))
        return false;
    for (Rivet::TimeUtil::CLocalTimeTexts times; !row.IsEOF(); row.MoveNext())
        rows.push_back({.LogID = row.GetInt(0),
            .LogType = row.GetInt(1),
            .OccurTime = times.Read(row.GetString(2)),
            .DeviceName = row.GetString(3),
            .DeviceID = row.GetInt(4),
            .DeviceCategory = row.GetInt(5),
            .GroupName = row.GetString(6),
            .ElementName = row.GetString(7),
            .ElementType = row.GetInt(8),
            .ElementID = row.GetInt(9),
            .UserName = row.GetString(10),
            .UserID = row.GetInt(11),
            .RelatedChannelNames = row.GetString(12),
            .RelatedHDDNames = row.GetString(13),
            .Comment = row.GetString(14)});
    return true;
}

// The alarms of a burst share their second.
static const std::string& FormatTime(std::int64_t time)
{
    // Each thread has its own last text, so no lock is needed. The returned reference holds until
    // the thread asks for another second: times 100, 100, 101 are formatted twice.
    thread_local std::pair<std::int64_t, std::string> last{time, TimeT2StrDatetime(time)};
    if (last.first != time)
        last = {time, TimeT2StrDatetime(time)};
    return last.second;
}

void Insert(const AlarmLogStruct& row)
{
    static const std::string sql =
        "INSERT INTO AlarmLog (LogType, OccurTime, DeviceName, DeviceID, DeviceCategory, GroupName, ElementName,"
        " ElementType, ElementID, UserName, UserID, RelatedChannelNames, RelatedHDDNames, Comment)"
        " VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)";
    // The values go in by position and must keep the order of the column list. Names are cut at 64
    // and the comment at 256; the related names go in whole.
    LocalDatabase().Execute(sql,
        {row.LogType, FormatTime(row.OccurTime), Left(row.DeviceName, 64), row.DeviceID, row.DeviceCategory,
            Left(row.GroupName, 64), Left(row.ElementName, 64), row.ElementType, row.ElementID, Left(row.UserName, 64),
            row.UserID, row.RelatedChannelNames, row.RelatedHDDNames, Left(row.Comment, 256)});
}

// Finds rows by time and numbers, not by names, which may have been cut. Every row that matches
// gets the comment, so two alarms of the same type, device and element in one second share it.
void UpdateComment(const std::string& comment, int logType, std::int64_t occurTime, int deviceID, int deviceCategory,
    int elementType, int elementID)
{
    LocalDatabase().Execute("UPDATE AlarmLog SET Comment = ? WHERE LogType = ? AND OccurTime = ? AND DeviceID = ?"
                            " AND DeviceCategory = ? AND ElementType = ? AND ElementID = ?",
        {Left(comment, 256), logType, TimeT2StrDatetime(occurTime), deviceID, deviceCategory, elementType, elementID});
}

} // namespace sentrel::AlarmLogSession
