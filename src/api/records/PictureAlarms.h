#pragma once

#include "api/records/Arming.h"

// Video loss, motion and tampering: three parts of one record. Their outputs are numbered from 0.

struct VILostStruct {
    std::uint32_t enabled;
    std::uint32_t handling;
    std::uint8_t other1[4];
    NumberList<MaxAlarmOutputs> outputs;
    std::uint8_t other2[16128];
    ArmWeek schedule;
    std::uint8_t other3[64];

    static auto GetFields(auto& r) { return FieldList(r.enabled, FieldBits{r.handling}, r.outputs, r.schedule); }
};
static_assert(sizeof(VILostStruct) == 16812 && offsetof(VILostStruct, outputs) == 12
    && offsetof(VILostStruct, schedule) == 16524);

struct TimeOfDayStruct {
    std::uint8_t hour;
    std::uint8_t minute;
    std::uint8_t second;
};

struct MotionLimitsStruct {
    std::uint8_t proportion; // of the area that an object must cover
    std::uint8_t sensitivity;
    std::uint8_t other[6];

    static auto GetFields(auto& r) { return FieldList(r.proportion, r.sensitivity); }
};

struct MotionAreaStruct {
    std::uint8_t other1[4];
    float x, y, width, height; // fractions of the picture
    MotionLimitsStruct always; // without a switch between day and night
    MotionLimitsStruct day;
    MotionLimitsStruct night;
    std::uint8_t other2[8];

    static auto GetFields(auto& r)
    {
        return FieldList(std::tie(r.x, r.y, r.width, r.height), r.always, r.day, r.night);
    }
};
static_assert(sizeof(MotionAreaStruct) == 52 && offsetof(MotionAreaStruct, always) == 20
    && offsetof(MotionAreaStruct, night) == 36);

struct MotionDetectStruct {
    enum DayNightSwitch : std::uint8_t { NoSwitch = 0, Automatic = 1, Scheduled = 2 };

    std::array<std::array<std::uint8_t, 96>, 64> grid; // by row and column; 1 detects
    std::uint8_t sensitivity; // of the grid; 255: off
    std::uint8_t other1[3];
    std::uint8_t dayNightSwitch;
    std::uint8_t other2[3];
    TimeOfDayStruct dayStart;
    std::uint8_t other3[5];
    TimeOfDayStruct dayEnd;
    std::uint8_t other4[5];
    MotionAreaStruct areas[24];
    std::uint8_t other5[60];
    std::uint8_t enabled;
    std::uint8_t showsAnalysis;
    std::uint8_t expertMode; // the areas count, not the grid
    std::uint8_t other6;
    std::uint32_t handling;
    std::uint8_t other7[4];
    NumberList<MaxAlarmOutputs> outputs;
    std::uint8_t other8[16128];
    ArmWeek schedule;
    std::uint8_t other9[4];
    NumberList<64> channels; // that record
    std::uint8_t other10[1920];

    static auto GetFields(auto& r)
    {
        return FieldList(r.grid, r.sensitivity, r.dayNightSwitch, r.dayStart, r.dayEnd, r.areas, r.enabled,
            r.showsAnalysis, r.expertMode, FieldBits{r.handling}, r.outputs, r.schedule, r.channels);
    }
};
static_assert(sizeof(MotionDetectStruct) == 26404 && offsetof(MotionDetectStruct, sensitivity) == 6144
    && offsetof(MotionDetectStruct, dayStart) == 6152 && offsetof(MotionDetectStruct, dayEnd) == 6160
    && offsetof(MotionDetectStruct, areas) == 6168 && offsetof(MotionDetectStruct, enabled) == 7476
    && offsetof(MotionDetectStruct, outputs) == 7488 && offsetof(MotionDetectStruct, schedule) == 24000
    && offsetof(MotionDetectStruct, channels) == 24228);

struct HideAlarmStruct {
    std::uint32_t sensitivity; // 1 to 3; 0: off
    std::uint16_t x, y, width, height; // in a picture 704 wide
    std::uint32_t handling;
    std::uint8_t other1[4];
    NumberList<MaxAlarmOutputs> outputs;
    std::uint8_t other2[16128];
    ArmWeek schedule;
    std::uint8_t other3[64];

    static auto GetFields(auto& r)
    {
        return FieldList(
            r.sensitivity, std::tie(r.x, r.y, r.width, r.height), FieldBits{r.handling}, r.outputs, r.schedule);
    }
};
static_assert(sizeof(HideAlarmStruct) == 16820 && offsetof(HideAlarmStruct, handling) == 12
    && offsetof(HideAlarmStruct, outputs) == 20 && offsetof(HideAlarmStruct, schedule) == 16532);

struct PictureAlarmCfgStruct {
    static constexpr RecordCommands Commands{.get = 6179, .set = 6180, .scope = RecordScope::Channel};

    std::uint32_t size;
    char name[32]; // of the channel
    std::uint8_t other1[128];
    VILostStruct videoLoss;
    std::uint8_t other2[16812];
    MotionDetectStruct motion;
    HideAlarmStruct tampering;
    std::uint8_t other3[128];
};
static_assert(sizeof(PictureAlarmCfgStruct) == 77140 && offsetof(PictureAlarmCfgStruct, videoLoss) == 164
    && offsetof(PictureAlarmCfgStruct, motion) == 33788 && offsetof(PictureAlarmCfgStruct, tampering) == 60192);

struct MotionHolidayStruct : HolidayScheduleStruct {
    static constexpr RecordCommands Commands{
        .get = 1242, .set = 1243, .scope = RecordScope::Channel, .setTellsCode = true};
};

struct VILostHolidayStruct : HolidayScheduleStruct {
    static constexpr RecordCommands Commands{
        .get = 1244, .set = 1245, .scope = RecordScope::Channel, .setTellsCode = true};
};

struct HideAlarmHolidayStruct : HolidayScheduleStruct {
    static constexpr RecordCommands Commands{
        .get = 1246, .set = 1247, .scope = RecordScope::Channel, .setTellsCode = true};
};
