#pragma once

#include <QMap>
#include <QTime>

#include <vector>

namespace SentrelGUIToolkit {

// One stretch of a day. The day ends at 23:59:59.
class ScheduleData {
public:
    // Types of record and snapshot schedules. Each kind of event has one type of its own.
    enum Type { Continuous = 1, Event = 2, Command = 3, Smart = 10 };

    ScheduleData(const QTime& start, const QTime& end, int type)
        : m_start(start)
        , m_end(end)
        , m_type(type)
    {
    }

    static QTime EndOfDay() { return QTime(23, 59, 59); }

    QTime GetStartTime() const { return m_start; }
    QTime GetEndTime() const { return m_end; }
    int GetType() const { return m_type; }

    bool operator==(const ScheduleData&) const = default;

private:
    QTime m_start;
    QTime m_end;
    int m_type;
};

using ScheduleDay = std::vector<ScheduleData>;
using Schedule = QMap<int, ScheduleDay>; // Monday is 0

inline constexpr int DaysOfWeek = 7;
inline constexpr int Holiday = 7; // the eighth day of a schedule
inline constexpr int MaxSegmentsPerDay = 8;

} // namespace SentrelGUIToolkit
