#include "platform/toolkit/DayPlan.h"

#include <algorithm>

namespace SentrelGUIToolkit {

static int ToMinute(const QTime& time)
{
    return time == ScheduleData::EndOfDay() ? CDayPlan::Minutes : time.hour() * 60 + time.minute();
}

static QTime ToTime(int minute)
{
    return minute == CDayPlan::Minutes ? ScheduleData::EndOfDay() : QTime(minute / 60, minute % 60);
}

CDayPlan::CDayPlan(const ScheduleDay& day)
{
    ScheduleDay sorted = day;
    std::ranges::stable_sort(sorted, {}, &ScheduleData::GetStartTime);
    for (const ScheduleData& given : sorted) {
        const int earliest = m_segments.empty() ? 0 : m_segments.back().end;
        const Segment segment{
            std::max(earliest, ToMinute(given.GetStartTime())), ToMinute(given.GetEndTime()), given.GetType()};
        if (segment.start < segment.end)
            m_segments.push_back(segment);
    }
}

ScheduleDay CDayPlan::ToScheduleDay() const
{
    ScheduleDay day;
    for (const Segment& segment : m_segments)
        day.emplace_back(ToTime(segment.start), ToTime(segment.end), segment.type);
    return day;
}

int CDayPlan::FindAt(int minute) const
{
    const auto found = std::ranges::find_if(
        m_segments, [minute](const Segment& segment) { return segment.start <= minute && minute < segment.end; });
    return found == m_segments.end() ? -1 : int(found - m_segments.begin());
}

CDayPlan::Segment CDayPlan::GetRoom(int index) const
{
    return {index > 0 ? m_segments[index - 1].end : 0, index + 1 < GetCount() ? m_segments[index + 1].start : Minutes};
}

CDayPlan::Segment CDayPlan::GetGapAt(int minute) const
{
    Segment gap{0, Minutes};
    for (const Segment& segment : m_segments) {
        if (segment.end > minute)
            return segment.start > minute ? Segment{gap.start, segment.start} : Segment{minute, minute};
        gap.start = segment.end;
    }
    return gap;
}

CDayPlan::Segment CDayPlan::GetLongestGap() const
{
    Segment longest = GetGapAt(0);
    for (const Segment& segment : m_segments) {
        const Segment gap = GetGapAt(segment.end);
        if (gap.end - gap.start > longest.end - longest.start)
            longest = gap;
    }
    return longest;
}

int CDayPlan::Insert(Segment segment)
{
    segment.end = std::min(segment.end, GetGapAt(segment.start).end);
    if (segment.start < 0 || segment.start >= segment.end)
        return -1;
    const auto place = std::ranges::upper_bound(m_segments, segment.start, {}, &Segment::start);
    const int index = int(place - m_segments.begin());
    m_segments.insert(place, segment);
    return index;
}

void CDayPlan::Change(int index, Segment segment)
{
    const Segment room = GetRoom(index);
    segment.start = std::max(segment.start, room.start);
    segment.end = std::min(segment.end, room.end);
    if (segment.start < segment.end)
        m_segments[index] = segment;
}

void CDayPlan::Remove(int index)
{
    m_segments.erase(m_segments.begin() + index);
}

} // namespace SentrelGUIToolkit
