#pragma once

#include "CapabilitySet/Codes.h"
#include "CapabilitySet/Elements.h"

namespace CapabilitySet {

// The device's user id goes along: it is asked for more when the document leaves out what happens by FTP; -1 asks
// nobody.

struct PIRAlarmOfAA {
    bool valid = false;
    bool enabled = false;
    bool hasAlarmTime = false;
    unsigned alarmTime = 0; // segments of a day's schedule
    std::vector<AlarmHandleType::HandleType> alarmHandleType;

    void Parse(Node first, int userId);
};

struct WirelessAlarmOfAA {
    bool valid = false;
    bool enabled = false;
    MinMaxElement wirelessAlarmID;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;

    void Parse(Node first, int userId);
};

struct CallHelpAlarmOfAA {
    bool valid = false;
    bool enabled = false;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;

    void Parse(Node first, int userId);
};

struct ChannelEntryOfAA {
    bool valid = false;
    unsigned channelID = 0;
    PIRAlarmOfAA PIRAlarm;
    WirelessAlarmOfAA wirelessAlarm;
    CallHelpAlarmOfAA CallHelpAlarm;

    void Parse(Node first, int userId);
};

// What one channel offers for the alarms of its camera's sensors.
struct AlarmAbility {
    bool valid = false;
    ChannelEntryOfAA channelEntry;

    AlarmAbility() = default;
    explicit AlarmAbility(const std::string& text) { Parse(text); }
    // False when the text is no such document; the record then stays as it was.
    bool Parse(const std::string& text, int userId = -1);

    // Asks the device. Blocks; the record is empty after a failure. A device that describes no such alarm counts as one
    // that does not support them.
    static bool GetAlarmAbility(AlarmAbility& record, unsigned& error, int userId, unsigned channel);
};

} // namespace CapabilitySet
