#pragma once

#include "fixtures/client/Client.h"
#include "logical/Local/LocalDatabase.h"
#include "platform/rivet/TimeUtil.h"
#include "ui/LogSearch/LocalLogWidget.h"
#include "ui/LogSearch/LogDisplayCtrl.h"

#include <QDateTimeEdit>

namespace fixtures {

// Two days ago: the rows of the start-up are out of the way, and nothing has expired.
inline std::int64_t Day()
{
    return Rivet::TimeUtil::GotoDay(-2);
}

inline void SetRange(QWidget& form, std::int64_t start, std::int64_t stop)
{
    Find<QDateTimeEdit>(form, "pStartTime").setDateTime(QDateTime::fromSecsSinceEpoch(start));
    Find<QDateTimeEdit>(form, "pEndTime").setDateTime(QDateTime::fromSecsSinceEpoch(stop));
}

inline CLocalLogWidget& OpenLogPage()
{
    auto& page = ShowPage<CLocalLogWidget>("LocalLog");
    SetRange(page, Day(), Day() + 86399);
    return page;
}

// So many alarms of root, so many of them in each second from the beginning of the day on.
inline void AddAlarms(int count, int perSecond)
{
    sentrel::LocalDatabase().Execute(
        "WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i + 1 < ?)"
        " INSERT INTO AlarmLog (LogType, OccurTime, DeviceName, DeviceCategory, GroupName, ElementName, ElementType,"
        " UserName, UserID, Comment) SELECT i % 11, datetime(? + i / ?, 'unixepoch', 'localtime'),"
        " 'Recorder ' || (i * 7 % 16), 0, 'Building ' || (i % 5), 'Camera ' || (i * 31 % 256), 0, 'root', ?,"
        " iif(i % 100 = 0, 'Looked at alarm ' || i, '') FROM n",
        {count, Day(), perSecond, User("root").GetID()});
}

inline CLogDisplayCtrl& ShownTable(const QWidget& host)
{
    for (CLogDisplayCtrl* table : host.findChildren<CLogDisplayCtrl*>()) {
        if (table->isVisibleTo(&host))
            return *table;
    }
    FailAtOnce("No table is in view.", std::source_location::current());
}

inline const QAbstractItemModel& ShownRows(const QWidget& host)
{
    return *ShownTable(host).GetTreeView()->GetModelNoPageInfo();
}

} // namespace fixtures
