#pragma once

#include "api/records/AlarmPorts.h"
#include "api/records/AuxAlarms.h"
#include "ui/EventFlow/EventItem.h"

// The settings of one alarm input. Only the parts of its family are filled; the others stay zero.
struct AlarmInParams {
    AlarmInCfgStruct wired;
    AlarmInHolidayStruct holiday; // of a wired input, where the device keeps one
    WirelessAlarmStruct wireless;
    CallHelpAlarmStruct callHelp;

    bool HasHoliday() const { return holiday.size != 0; }
    static auto GetFields(auto& r) { return FieldList(r.wired, r.holiday, r.wireless, r.callHelp); }

    // These block. A sensor that its camera does not list is "not supported".
    static std::optional<AlarmInParams> ReadWired(const EventConfigTarget& input);
    static std::optional<AlarmInParams> ReadWireless(const EventConfigTarget& input);
    static std::optional<AlarmInParams> ReadCallHelp(const EventConfigTarget& input);
};
static_assert(std::has_unique_object_representations_v<AlarmInParams>);
