#pragma once

#include "CapabilitySet/Elements.h"

namespace CapabilitySet {

struct PTZControl {
    bool valid = false;
    OptElement<std::string> controlType;

    void Parse(Node first);
};

struct Patrol {
    bool valid = false;
    MinMaxElement patrolNum, presetNum, dwellTime, speed;

    void Parse(Node first);
};

struct Preset {
    bool valid = false;
    MinMaxElement presetNum, nameLen;
    OptElement<int> specialNo; // presets with a meaning of their own

    void Parse(Node first);
};

struct PTZZoomIn {
    bool valid = false;
    bool enabled = false;

    void Parse(Node first);
};

struct Pattern {
    bool valid = false;
    OptElement<std::string> operateType;
    MinMaxElement patternID;

    void Parse(Node first);
};

struct ParkAction {
    bool valid = false;
    MinMaxElement parkTime;
    OptElement<std::string> actionType;
    MinMaxElement patrolID, presetID, patternID;

    void Parse(Node first);
};

struct SchduleTask {
    bool valid = false;
    OptElement<std::string> enable;
    unsigned maxTimeNum = 0;
    MinMaxElement parkTime;
    OptElement<std::string> actionType;
    MinMaxElement patrolID, presetID, patternID, auxoutput;

    void Parse(Node first);
};

struct WiperContinueWorkParam {
    bool valid = false;
    OptElement<std::string> workTimeIntervalUnit;
    MinMaxElement workTimeInterval;
    OptElement<std::string> continueWorkTimeUnit;
    MinMaxElement continueWorkTime;

    void Parse(Node first);
};

struct WiperCfg {
    bool valid = false;
    OptElement<std::string> wiperWorkMode;
    CapabilitySet::WiperContinueWorkParam WiperContinueWorkParam;

    void Parse(Node first);
};

// What one channel can do with pan, tilt and zoom.
struct PTZAbility {
    bool valid = false;
    unsigned channelNO = 0;
    CapabilitySet::PTZControl PTZControl;
    CapabilitySet::Patrol Patrol;
    CapabilitySet::Preset Preset;
    CapabilitySet::PTZZoomIn PTZZoomIn;
    CapabilitySet::Pattern Pattern;
    CapabilitySet::ParkAction ParkAction;
    CapabilitySet::SchduleTask SchduleTask;
    CapabilitySet::WiperCfg WiperCfg;
    OptElement<std::string> WiperStatus;

    PTZAbility() = default;
    explicit PTZAbility(const std::string& text) { Parse(text); }
    // False when the text is no such document; the record then stays as it was.
    bool Parse(const std::string& text);

    // Asks the device; a negative channel asks for the device itself. Blocks; the record is empty after a failure. The
    // error is written on a failure only.
    static bool GetPTZAbility(PTZAbility& record, unsigned& error, int userId, int channel);
};

} // namespace CapabilitySet
