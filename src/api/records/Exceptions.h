#pragma once

#include "api/records/Arming.h"

// What a device does about its own troubles: a full disk, a lost network, heat.

struct ExceptionHandleStruct {
    std::uint32_t handling;
    OutputFlags outputs;

    static auto GetFields(auto& r) { return FieldList(FieldBits{r.handling}, r.outputs); }
};
static_assert(sizeof(ExceptionHandleStruct) == 100);

struct ExceptionCfgStruct {
    static constexpr RecordCommands Commands{.get = 1034, .set = 1035};

    std::uint32_t size;
    ExceptionHandleStruct exceptions[32]; // by their codes

    static auto GetFields(auto& r) { return FieldList(r.exceptions); }
};
static_assert(sizeof(ExceptionCfgStruct) == 3204);

// Of a cascading server.
struct ExceptionCfgExStruct {
    static constexpr RecordCommands Commands{.get = 1130, .set = 1131, .scope = RecordScope::Wide};

    std::uint32_t size;
    std::uint8_t temperatureEnabled;
    std::uint8_t other1[3];
    std::int32_t maxTemperature; // degrees times 100
    std::int32_t minTemperature;
    ExceptionHandleStruct temperature;
    ArmWeek temperatureSchedule;
    std::uint8_t other2[32];
    std::uint8_t hotPlugEnabled;
    std::uint8_t other3[3];
    ExceptionHandleStruct hotPlug;
    ArmWeek hotPlugSchedule;
    std::uint8_t other4[32];
    ExceptionHandleStruct exceptions[16]; // by their codes
    std::uint8_t other5[32];

    static auto GetFields(auto& r)
    {
        return FieldList(r.temperatureEnabled, r.maxTemperature, r.minTemperature, r.temperature, r.temperatureSchedule,
            r.hotPlugEnabled, r.hotPlug, r.hotPlugSchedule, r.exceptions);
    }
};
static_assert(sizeof(ExceptionCfgExStruct) == 2364 && offsetof(ExceptionCfgExStruct, maxTemperature) == 8
    && offsetof(ExceptionCfgExStruct, temperatureSchedule) == 116
    && offsetof(ExceptionCfgExStruct, hotPlugEnabled) == 372 && offsetof(ExceptionCfgExStruct, hotPlugSchedule) == 476
    && offsetof(ExceptionCfgExStruct, exceptions) == 732);
