#pragma once

#include "api/records/Record.h"

// What the records of all events are made of: when a device watches, and what it does then.

// Bits of a field "handling". Others are carried.
namespace Handling {
enum : std::uint32_t { Monitor = 1, Center = 4, AlarmOut = 8, Picture = 16 };
}

struct ScheduleSegmentStruct {
    std::uint8_t startHour;
    std::uint8_t startMinute;
    std::uint8_t stopHour; // 24: the end of the day
    std::uint8_t stopMinute;
};
using ArmDay = std::array<ScheduleSegmentStruct, 8>;
using ArmWeek = std::array<ArmDay, 7>;
static_assert(sizeof(ArmWeek) == 224);

// The eighth day of an event's schedule.
struct HolidayScheduleStruct {
    std::uint32_t size;
    ArmDay day;
    std::uint8_t other[240];

    static auto GetFields(auto& r) { return FieldList(r.day); }
};
static_assert(sizeof(HolidayScheduleStruct) == 276);

// Local alarm inputs and outputs count from 0, those of IP devices from here.
constexpr int FirstIpAlarmPort = 32;
constexpr int MaxAlarmInputs = 160;
constexpr int MaxAlarmOutputs = 96;

using OutputFlags = std::array<std::uint8_t, MaxAlarmOutputs>; // not 0: linked
using ChannelFlags = std::array<std::uint8_t, 64>; // at the channel's number minus 1

// Packed from the start; the rest is EndOfList.
template <std::size_t Count> using NumberList = std::array<std::int32_t, Count>;
constexpr std::int32_t EndOfList = -1;
