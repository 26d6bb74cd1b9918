#include "logical/Local/SystemLogSession.h"

#include "logical/Local/LocalDatabase.h"
#include "platform/rivet/Text.h"
#include "platform/rivet/TimeUtil.h"

namespace sentrel::SystemLogSession {

using Rivet::TimeUtil::TimeT2StrDatetime;

void Query(std::vector<SystemLogStruct>& rows, std::int64_t begin, std::int64_t end, const std::vector<ID>& userIDs,
    unsigned maxRows)
{
    for (auto row = QueryLocalTable("SystemLog", "UserID", userIDs, begin, end, maxRows); !row.IsEOF(); row.MoveNext())
        rows.push_back({.ID = row.GetInt(0),
            .LogType = row.GetInt(1),
            .OccurTime = row.GetDateTime(2),
            .UserName = row.GetString(3),
            .UserID = row.GetInt(4)});
}

void Insert(const SystemLogStruct& row)
{
    LocalDatabase().Execute("INSERT INTO SystemLog (LogType, OccurTime, UserName, UserID) VALUES (?, ?, ?, ?)",
        {row.LogType, TimeT2StrDatetime(row.OccurTime), Rivet::StringUtil::Left(row.UserName, 64), row.UserID});
}

void DeleteBefore(std::int64_t time)
{
    LocalDatabase().Execute("DELETE FROM SystemLog WHERE OccurTime < ?", {TimeT2StrDatetime(time)});
}

} // namespace sentrel::SystemLogSession
