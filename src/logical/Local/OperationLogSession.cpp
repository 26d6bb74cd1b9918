#include "logical/Local/OperationLogSession.h"

#include "logical/Local/LocalDatabase.h"
#include "platform/rivet/Text.h"
#include "platform/rivet/TimeUtil.h"

namespace sentrel::OperationLogSession {

using Rivet::StringUtil::Left;
using Rivet::TimeUtil::TimeT2StrDatetime;

void Query(std::vector<OperationLogStruct>& rows, std::int64_t begin, std::int64_t end, const std::vector<ID>& userIDs,
    unsigned maxRows)
{
    for (auto row = QueryLocalTable("OperationLog", "UserID", userIDs, begin, end, maxRows); !row.IsEOF();
         row.MoveNext())
        rows.push_back({.ID = row.GetInt(0),
            .LogType = row.GetInt(1),
            .OccurTime = row.GetDateTime(2),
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
}

void Insert(const OperationLogStruct& row)
{
    LocalDatabase().Execute("INSERT INTO OperationLog (LogType, OccurTime, DeviceName, DeviceCategory, GroupName,"
                            " ElementName, ElementType, ElementID, UserName, UserID, VideoFileID, PictureFileID)"
                            " VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
        {row.LogType, TimeT2StrDatetime(row.OccurTime), Left(row.DeviceName, 64), row.DeviceCategory,
            Left(row.GroupName, 64), Left(row.ElementName, 64), row.ElementType, row.ElementID, Left(row.UserName, 64),
            row.UserID, row.VideoFileID, row.PictureFileID});
}

void DeleteBefore(std::int64_t time)
{
    LocalDatabase().Execute("DELETE FROM OperationLog WHERE OccurTime < ?", {TimeT2StrDatetime(time)});
}

} // namespace sentrel::OperationLogSession
