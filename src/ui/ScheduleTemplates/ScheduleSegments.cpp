#include "ui/ScheduleTemplates/ScheduleSegments.h"

#include "platform/toolkit/ScheduleWidget.h"

using namespace SentrelGUIToolkit;

static QTime ToTime(int hour, int minute)
{
    return hour >= 24 ? ScheduleData::EndOfDay() : QTime(hour, std::min(minute, 59));
}

ScheduleData SchedTimeToScheduleData(const ScheduleSegmentStruct& segment, int type)
{
    return {ToTime(segment.startHour, segment.startMinute), ToTime(segment.stopHour, segment.stopMinute), type};
}

ScheduleSegmentStruct ScheduleDataToSchedTime(const ScheduleData& segment)
{
    const QTime start = segment.GetStartTime();
    const QTime end = segment.GetEndTime();
    const bool endsDay = end == ScheduleData::EndOfDay();
    return {std::uint8_t(start.hour()), std::uint8_t(start.minute()), std::uint8_t(endsDay ? 24 : end.hour()),
        std::uint8_t(endsDay ? 0 : end.minute())};
}

ScheduleDay ToScheduleDay(const ArmDay& day, int kind)
{
    ScheduleDay segments;
    for (const ScheduleSegmentStruct& segment : day)
        segments.push_back(SchedTimeToScheduleData(segment, ScheduleWidget::GetSegmentType(kind)));
    return segments;
}

Schedule ToSchedule(const ArmWeek& week, int kind)
{
    Schedule schedule;
    for (int day = 0; day < DaysOfWeek; ++day)
        schedule[day] = ToScheduleDay(week[day], kind);
    return schedule;
}

ArmDay ToArmDay(const ScheduleDay& day)
{
    ArmDay segments{};
    for (std::size_t i = 0; i < std::min(day.size(), segments.size()); ++i)
        segments[i] = ScheduleDataToSchedTime(day[i]);
    return segments;
}

ArmWeek ToArmWeek(const Schedule& schedule)
{
    ArmWeek week{};
    for (int day = 0; day < DaysOfWeek; ++day)
        week[day] = ToArmDay(schedule.value(day));
    return week;
}
