#pragma once

#include "api/records/Arming.h"

// Alarms that come from a camera's own sensors.

struct PirAlarmStruct {
    char name[32];
    std::uint8_t enabled;
    std::uint8_t other1[3];
    std::uint32_t handling;
    OutputFlags outputs;
    ChannelFlags channels;
    ArmWeek schedule;
    std::uint8_t other2[1464];

    static auto GetFields(auto& r)
    {
        return FieldList(r.name, r.enabled, FieldBits{r.handling}, r.outputs, r.channels, r.schedule);
    }
};
static_assert(sizeof(PirAlarmStruct) == 1888 && offsetof(PirAlarmStruct, handling) == 36
    && offsetof(PirAlarmStruct, schedule) == 200);

struct WirelessAlarmStruct {
    char name[32];
    std::uint8_t enabled;
    std::uint8_t id;
    std::uint8_t other1[2];
    std::uint32_t handling;
    OutputFlags outputs;
    ChannelFlags channels;
    std::uint8_t other2[32];

    static auto GetFields(auto& r)
    {
        return FieldList(r.name, r.enabled, FieldBits{r.handling}, r.outputs, r.channels);
    }
};
static_assert(sizeof(WirelessAlarmStruct) == 232 && offsetof(WirelessAlarmStruct, id) == 33
    && offsetof(WirelessAlarmStruct, handling) == 36 && offsetof(WirelessAlarmStruct, channels) == 136);

struct CallHelpAlarmStruct {
    std::uint8_t enabled;
    std::uint8_t other1[3];
    std::uint32_t handling;
    OutputFlags outputs;
    ChannelFlags channels;
    std::uint8_t other2[64];

    static auto GetFields(auto& r) { return FieldList(r.enabled, FieldBits{r.handling}, r.outputs, r.channels); }
};
static_assert(sizeof(CallHelpAlarmStruct) == 232 && offsetof(CallHelpAlarmStruct, outputs) == 8
    && offsetof(CallHelpAlarmStruct, channels) == 104);

// Of any kind.
using AuxAlarmData = std::array<std::uint8_t, 1888>;

struct AuxAlarmEntryStruct {
    enum Type : std::uint8_t { Unused = 0, Pir = 1, Wireless = 2, CallHelp = 3 };

    std::uint8_t type;
    std::uint8_t other1[3];
    union {
        PirAlarmStruct pir;
        WirelessAlarmStruct wireless[8];
        CallHelpAlarmStruct callHelp;
        AuxAlarmData data;
    };
    std::uint8_t other2[16];
};
static_assert(sizeof(AuxAlarmEntryStruct) == 1908 && offsetof(AuxAlarmEntryStruct, pir) == 4);

constexpr unsigned TALV_IPC_GET_AUX_ALARMCFG = 3209;
constexpr unsigned TALV_IPC_SET_AUX_ALARMCFG = 3210;

struct AuxAlarmCfgStruct {
    static constexpr RecordCommands Commands{.get = TALV_IPC_GET_AUX_ALARMCFG,
        .set = TALV_IPC_SET_AUX_ALARMCFG,
        .scope = RecordScope::Channel,
        .anyNumber = true};

    std::uint32_t size;
    AuxAlarmEntryStruct entries[8];
    std::uint8_t other[64];
};
static_assert(sizeof(AuxAlarmCfgStruct) == 15332);
