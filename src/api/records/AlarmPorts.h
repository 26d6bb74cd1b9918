#pragma once

#include "api/records/Arming.h"

// Alarm inputs and outputs.

// An alarm input or output of an IP device.
struct IPAlarmEntryStruct {
    std::uint8_t ipDeviceId; // 0: empty
    std::uint8_t number; // on the IP device
    std::uint8_t other[18];
};
static_assert(sizeof(IPAlarmEntryStruct) == 20);

struct IPAlarmInCfgStruct {
    static constexpr RecordCommands Commands{.get = 1050, .scope = RecordScope::Zero};

    std::uint32_t size;
    IPAlarmEntryStruct inputs[128]; // entry k is input 32 + k
};
static_assert(sizeof(IPAlarmInCfgStruct) == 2564);

struct IPAlarmOutCfgStruct {
    static constexpr RecordCommands Commands{.get = 1052, .scope = RecordScope::Zero};

    std::uint32_t size;
    IPAlarmEntryStruct outputs[64]; // entry k is output 32 + k
};
static_assert(sizeof(IPAlarmOutCfgStruct) == 1284);

struct AlarmOutCfgStruct {
    static constexpr RecordCommands Commands{.get = 1026, .set = 1027, .scope = RecordScope::Output};

    std::uint32_t size;
    std::uint8_t other[276];
};
static_assert(sizeof(AlarmOutCfgStruct) == 280);

struct AlarmOutHolidayStruct : HolidayScheduleStruct {
    static constexpr RecordCommands Commands{.get = 1250, .set = 1251, .scope = RecordScope::Output};
};

constexpr unsigned TALV_GET_ALARMINCFG_V30 = 1024;
constexpr unsigned TALV_SET_ALARMINCFG_V30 = 1025;

struct AlarmInCfgStruct {
    static constexpr RecordCommands Commands{
        .get = TALV_GET_ALARMINCFG_V30, .set = TALV_SET_ALARMINCFG_V30, .scope = RecordScope::Input};

    std::uint32_t size;
    char name[32];
    std::uint8_t normallyClosed;
    std::uint8_t enabled;
    std::uint8_t other1[2];
    std::uint32_t handling;
    OutputFlags outputs;
    ArmWeek schedule;
    ChannelFlags channels; // that record
    std::uint8_t other2[592];

    static auto GetFields(auto& r)
    {
        return FieldList(r.name, r.normallyClosed, r.enabled, FieldBits{r.handling}, r.outputs, r.schedule, r.channels);
    }
};
static_assert(sizeof(AlarmInCfgStruct) == 1020 && offsetof(AlarmInCfgStruct, normallyClosed) == 36
    && offsetof(AlarmInCfgStruct, handling) == 40 && offsetof(AlarmInCfgStruct, schedule) == 140
    && offsetof(AlarmInCfgStruct, channels) == 364);

struct AlarmInHolidayStruct : HolidayScheduleStruct {
    static constexpr RecordCommands Commands{.get = 1248, .set = 1249, .scope = RecordScope::Input};
};
