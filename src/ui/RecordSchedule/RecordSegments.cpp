/*
 * Translates between a device's records, where a day is either an all-day mark or a list of
 * segments, and the schedules of the editor. Reading maps several device types to one editor type
 * and so loses detail. Writing therefore reads the stored day back first, compares it with the
 * edited one, and rewrites only what differs. Templates do this for recordings and snapshots
 * alike, and the public functions pick the fields.
 */
#include "ui/RecordSchedule/RecordSegments.h"

#include "platform/toolkit/DayPlan.h"
#include "ui/ScheduleTemplates/ScheduleDbMgr.h"
#include "ui/ScheduleTemplates/ScheduleSegments.h"

using namespace SentrelGUIToolkit;

namespace Sentrel::RecordSegments {

namespace {

enum DeviceType {
    Timed = 0,
    FirstEvent = 1,
    MotionOrAlarm = 3,
    LastEvent = 4,
    Command = 5,
    FirstSmart = 10,
    AnySmart = 13
};

constexpr ScheduleSegmentStruct WholeDay{0, 0, 24, 0};

// The mark wins: while it is set, the segments are not looked at.
template <class AllDay> ScheduleDay ReadDay(const AllDay& allDay, const RecordDay& day)
{
    if (allDay.enabled)
        return {SchedTimeToScheduleData(WholeDay, DeviceRecordTypeToWidgetType(allDay.type))};
    ScheduleDay segments;
    for (const RecordSegmentStruct& segment : day)
        segments.push_back(SchedTimeToScheduleData(segment.time, DeviceRecordTypeToWidgetType(segment.type)));
    return segments;
}

// As templates are recognised.
bool IsSameDay(const CDayPlan& a, const CDayPlan& b, int maxSegments)
{
    const auto stored = [](CDayPlan::Segment segment) {
        segment.type = CScheduleDbMgr::WidgetTypeToStoredType(segment.type);
        return segment;
    };
    // Both counts are capped before they are compared. With a limit of 8, a plan of 10 segments
    // equals one of 9 if their first 8 agree.
    const int count = std::min(a.GetCount(), maxSegments);
    if (count != std::min(b.GetCount(), maxSegments))
        return false;
    for (int i = 0; i < count; ++i) {
        if (stored(a[i]) != stored(b[i]))
            return false;
    }
    return true;
}

bool IsWholeDay(const CDayPlan& day)
{
    return day.GetCount() == 1 && day[0].start == 0 && day[0].end == CDayPlan::Minutes;
}

template <class AllDay> bool Holds(const AllDay& allDay, const RecordDay& day, const CDayPlan& plan, int maxSegments)
{
    return IsSameDay(CDayPlan(ReadDay(allDay, day)), plan, maxSegments);
}

// Only a mark that is already set can stay, with the plan's type; none is newly set. Callers pass
// keepsMark only for a plan that fills the day, so plan[0] exists. Otherwise all slots are cleared
// first, so that no old segment survives behind a shorter list.
template <class AllDay> void WriteDay(AllDay& allDay, RecordDay& day, const CDayPlan& plan, bool keepsMark)
{
    if (allDay.enabled && keepsMark) {
        allDay.type = WidgetTypeToDeviceRecordType(plan[0].type);
        return;
    }
    allDay.enabled = 0;
    day = {};
    const ScheduleDay segments = plan.ToScheduleDay();
    for (std::size_t i = 0; i < std::min(segments.size(), day.size()); ++i) {
        day[i].time = ScheduleDataToSchedTime(segments[i]);
        day[i].type = WidgetTypeToDeviceRecordType(segments[i].GetType());
    }
}

template <class AllDay> void SpellOutMark(AllDay& allDay, RecordDay& day)
{
    // The mark's type is copied as the device gave it, without a detour through the editor's
    // types: a mark of type 2 becomes a segment from 0 to 24 hours that still has type 2.
    if (std::exchange(allDay.enabled, 0))
        day = {{{WholeDay, allDay.type, {}}}};
}

template <class Record> Schedule ReadDays(const Record& record)
{
    Schedule schedule;
    for (int day = 0; day < DaysOfWeek; ++day)
        schedule[day] = ReadDay(record.allDay[day], record.schedule[day]);
    return schedule;
}

template <class Record> void WriteDays(Record& record, const Schedule& schedule, int maxSegments)
{
    std::array<CDayPlan, DaysOfWeek> plans;
    for (int day = 0; day < DaysOfWeek; ++day)
        plans[day] = CDayPlan(schedule.value(day));
    // A single gap decides for the whole week. If all days are marked and Tuesday is cut to 8 to
    // 12 hours, Tuesday is written as a segment and the other days' marks are spelled out below.
    const bool isFull = std::ranges::all_of(plans, IsWholeDay);
    bool isChanged = false;
    for (int day = 0; day < DaysOfWeek; ++day) {
        if (Holds(record.allDay[day], record.schedule[day], plans[day], maxSegments))
            continue;
        WriteDay(record.allDay[day], record.schedule[day], plans[day], isFull);
        isChanged = true;
    }
    // This needs a loop of its own, since only after the first one is it known whether any day has
    // changed.
    for (int day = 0; isChanged && !isFull && day < DaysOfWeek; ++day)
        SpellOutMark(record.allDay[day], record.schedule[day]);
}

// The holiday's mark depends on its own plan alone, not on gaps in the week.
template <class AllDay> void WriteEighthDay(AllDay& allDay, RecordDay& day, const Schedule& schedule, int maxSegments)
{
    const CDayPlan plan(schedule.value(Holiday));
    if (!Holds(allDay, day, plan, maxSegments))
        WriteDay(allDay, day, plan, IsWholeDay(plan));
}

} // namespace

// Numbers outside the named ranges, such as 0 or 6, come out as Continuous.
int DeviceRecordTypeToWidgetType(int type)
{
    if (type >= FirstEvent && type <= LastEvent)
        return ScheduleData::Event;
    if (type >= FirstSmart && type <= AnySmart)
        return ScheduleData::Smart;
    return type == Command ? ScheduleData::Command : ScheduleData::Continuous;
}

// The bare numbers are types that only templates of earlier releases have.
int WidgetTypeToDeviceRecordType(int type)
{
    switch (type) {
    case ScheduleData::Continuous:
    case 8:
    case 9:
        // The way back is not exact: a device's type 1 reads as Event, and Event is written as 3.
        // Unchanged days must therefore not pass through here.
        return Timed;
    case ScheduleData::Event:
    case 4:
    case 7:
        return MotionOrAlarm;
    case ScheduleData::Command:
        return Command;
    case ScheduleData::Smart:
        return AnySmart;
    default:
        return -1;
    }
}

Schedule ReadWeek(const RecordCfgStruct& record)
{
    return ReadDays(record);
}

Schedule ReadWeek(const SnapshotScheduleCfgStruct& record)
{
    return ReadDays(record);
}

ScheduleDay ReadHoliday(const HolidayRecordCfgStruct& record)
{
    return ReadDay(record.allDay, record.day);
}

// Snapshots keep the holiday in the same record as the week, while recordings have a record for
// it.
ScheduleDay ReadHoliday(const SnapshotScheduleCfgStruct& record)
{
    return ReadDay(record.holidayAllDay, record.holiday);
}

void WriteWeek(RecordCfgStruct& record, const Schedule& schedule, int maxSegments)
{
    WriteDays(record, schedule, maxSegments);
}

void WriteWeek(SnapshotScheduleCfgStruct& record, const Schedule& schedule, int maxSegments)
{
    WriteDays(record, schedule, maxSegments);
}

void WriteHoliday(HolidayRecordCfgStruct& record, const Schedule& schedule, int maxSegments)
{
    WriteEighthDay(record.allDay, record.day, schedule, maxSegments);
}

void WriteHoliday(SnapshotScheduleCfgStruct& record, const Schedule& schedule, int maxSegments)
{
    WriteEighthDay(record.holidayAllDay, record.holiday, schedule, maxSegments);
}

} // namespace Sentrel::RecordSegments
