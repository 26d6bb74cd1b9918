#pragma once

#include "api/records/Record.h"

// What a device tells about itself as a whole.

struct DeviceCfgStruct {
    static constexpr RecordCommands Commands{.get = 100, .set = 101};

    std::uint32_t size;
    char name[32];
    std::uint8_t other1[80];
    std::uint8_t alarmInputs; // local ones
    std::uint8_t alarmOutputs;
    std::uint8_t other2[13];
    std::uint8_t ipChannels;
};
static_assert(sizeof(DeviceCfgStruct) == 132 && offsetof(DeviceCfgStruct, alarmInputs) == 116
    && offsetof(DeviceCfgStruct, alarmOutputs) == 117 && offsetof(DeviceCfgStruct, ipChannels) == 131);

struct DeviceCfgExStruct {
    static constexpr RecordCommands Commands{.get = 1100, .set = 1101};

    std::uint32_t size;
    char name[32];
    std::uint8_t other1[80];
    std::uint8_t alarmInputs; // local ones
    std::uint8_t alarmOutputs;
    std::uint8_t other2[6];
    std::uint8_t analogChannels;
    std::uint8_t firstChannel; // number of the first analog channel
    std::uint8_t other3[5];
    std::uint8_t ipChannels;
    std::uint8_t other4[6];
    std::uint16_t typeCode;
    std::uint8_t other5[40];
};
static_assert(sizeof(DeviceCfgExStruct) == 180 && offsetof(DeviceCfgExStruct, name) == 4
    && offsetof(DeviceCfgExStruct, alarmOutputs) == 117 && offsetof(DeviceCfgExStruct, analogChannels) == 124
    && offsetof(DeviceCfgExStruct, firstChannel) == 125 && offsetof(DeviceCfgExStruct, ipChannels) == 131
    && offsetof(DeviceCfgExStruct, typeCode) == 138);

constexpr unsigned TALV_GET_VIDEOOUTCFG_V30 = 1028;

struct VideoOutCfgStruct {
    static constexpr RecordCommands Commands{.get = TALV_GET_VIDEOOUTCFG_V30};

    std::uint32_t size;
    std::uint8_t other1[10];
    std::uint8_t ntsc; // 0: PAL
    std::uint8_t other2[1357];
};
static_assert(sizeof(VideoOutCfgStruct) == 1372 && offsetof(VideoOutCfgStruct, ntsc) == 14);

struct HolidayEntryStruct {
    std::uint8_t enabled;
    std::uint8_t other[67];
};

struct HolidayTableStruct {
    static constexpr RecordCommands Commands{.get = 1240};

    std::uint32_t size;
    HolidayEntryStruct holidays[32];
    std::uint8_t other[160];
};
static_assert(sizeof(HolidayTableStruct) == 2340 && sizeof(HolidayEntryStruct) == 68);
