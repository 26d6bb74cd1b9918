#pragma once

#include "api/records/Arming.h"
#include "platform/toolkit/ScheduleData.h"
#include "ui/EventFlow/DeviceReading.h"

#include <algorithm>

// What a copy's target can take. Each answers false when it can't, with "not supported" as the last error.

// The limit is the target's count of segments for a day; one that is out of range counts as the most.
inline bool CopyDay(const ArmDay& source, ArmDay& target, unsigned limit)
{
    constexpr unsigned Most = SentrelGUIToolkit::MaxSegmentsPerDay;
    const unsigned count = limit >= 1 && limit <= Most ? limit : Most;
    const auto isUsed = [](const ScheduleSegmentStruct& segment) {
        return std::pair(segment.startHour, segment.startMinute) < std::pair(segment.stopHour, segment.stopMinute);
    };
    if (std::any_of(source.begin() + count, source.end(), isUsed))
        return RequireSupport(false);
    target = source;
    return true;
}

inline bool CopyWeek(const ArmWeek& source, ArmWeek& target, unsigned limit)
{
    bool fits = true;
    for (std::size_t day = 0; day < source.size(); ++day)
        fits = fits && CopyDay(source[day], target[day], limit);
    return fits;
}

// Rules are lines or regions. The camera offers only the first "count" of them; the rest is hidden.
template <class Rule, std::size_t Capacity, class IsSet>
bool HasRule(const Rule (&rules)[Capacity], unsigned count, IsSet isSet)
{
    return std::any_of(rules, rules + std::min<std::size_t>(count, Capacity), isSet);
}

// The counts say how many rules each of the two cameras offers. Hidden ones are not copied.
template <class Rule, std::size_t Capacity, class IsSet>
bool CopyRules(
    const Rule (&source)[Capacity], unsigned sourceCount, Rule (&target)[Capacity], unsigned targetCount, IsSet isSet)
{
    for (unsigned index = 0; index < Capacity; ++index) {
        const Rule rule = index < sourceCount ? source[index] : Rule();
        if (index < targetCount)
            target[index] = rule;
        else if (isSet(rule))
            return RequireSupport(false);
    }
    return true;
}
