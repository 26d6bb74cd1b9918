#pragma once

#include "CapabilitySet/Elements.h"

namespace CapabilitySet {

struct GranularityOfVPA {
    bool valid = false;
    unsigned rowGranularity = 0, columnGranularity = 0;

    void Parse(Node first);
};

// The grid of the normal mode, for PAL and for NTSC.
struct GridOfVPA {
    bool valid = false;
    GranularityOfVPA VideoFormatP, VideoFormatN;

    void Parse(Node first);
};

struct AreaOffOfVPA {
    bool valid = false;
    MinMaxElement objectAreaProportion, sensitivityLevel;

    void Parse(Node first);
};

struct AutoSwitchOfVPA {
    bool valid = false;
    OptElement<std::string> supportType;
    MinMaxElement dayObjectAreaProportion, daySensitivityLevel;
    MinMaxElement nightObjectAreaProportion, nightSensitivityLevel;

    void Parse(Node first);
};

struct TimeScheduleOfVPA {
    bool valid = false;
    OptElement<std::string> beginTime, endTime;

    void Parse(Node first);
};

struct ScheduleSwitchOfVPA {
    bool valid = false;
    OptElement<std::string> supportType;
    MinMaxElement dayObjectAreaProportion, daySensitivityLevel;
    MinMaxElement nightObjectAreaProportion, nightSensitivityLevel;
    TimeScheduleOfVPA TimeSchedule;

    void Parse(Node first);
};

// The expert mode: areas, each with its own values for day and night.
struct MotionAreaOfVPA {
    bool valid = false;
    MinMaxElement areaNo;
    OptElement<std::string> switchDayNightSet;
    AreaOffOfVPA Off; // day and night alike
    AutoSwitchOfVPA AutoSwitch;
    ScheduleSwitchOfVPA ScheduleSwitch;

    void Parse(Node first);
};

struct NormalSensitivityOfVPA {
    bool valid = false;
    MinMaxElement level;
    unsigned step = 0;
    bool offStatus = false;

    void Parse(Node first);
};

struct MotionDetectionOfVPA {
    bool valid = false;
    OptElement<std::string> regionType; // "grid", "area"
    GridOfVPA Grid;
    MotionAreaOfVPA Area;
    MinMaxElement sensitivityLevel;
    NormalSensitivityOfVPA NormalSensitivity;
    unsigned alarmTime = 0; // segments of a day's schedule
    OptElement<std::string> alarmHandleType;
    OptElement<int> trigAlarmOut, trigRecordChan;
    OptElement<std::string> displayMotion;

    void Parse(Node first);
};

} // namespace CapabilitySet
