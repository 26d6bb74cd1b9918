#pragma once

#include "platform/talviksdk/site/Site.h"

#include <QByteArray>

#include <optional>

namespace site {

struct Alarm {
    std::string word; // "motion", "disk-full", "line" ...
    std::vector<double>
        numbers; // channels, inputs, disks, degrees: what the word asks for; the first there is when empty
};

struct AlarmMessage {
    int command = 0;
    QByteArray record;
};

// The message that the device sends for this alarm. Nothing when it cannot have such an alarm, or when its records
// have it switched off; "why" then says so.
std::optional<AlarmMessage> MakeAlarmMessage(const Device& device, const Alarm& alarm, std::string* why);

// Logs it and sends it to every armed log-in. False when nobody hears of it. Under the site's lock, like the next one.
bool RaiseAlarm(Device& device, const Alarm& alarm, std::string* why);

// Raises so many alarms of the devices' cameras at once, as different as these allow, and tells how many different
// ones there were. 0 when nobody hears of any.
int RaiseBurst(const std::vector<std::shared_ptr<Device>>& devices, int count);

// Raises the alarm again and again, first after the given time; -1 times is for ever.
void RepeatAlarm(const std::shared_ptr<Device>& device, const Alarm& alarm, std::chrono::seconds every, int times);

} // namespace site
