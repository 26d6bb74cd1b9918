#pragma once

#include "CapabilitySet/EventAbility.h"

#include <QString>

#include <optional>
#include <vector>

// What workers read for all events alike. After a failure the thread's last error tells why.

// The last error is the device's "not supported": it has no such record, rather than failing to hand it over.
bool WasUnsupported();
// Answers the flag. When that is false, the last error is "not supported".
bool RequireSupport(bool isSupported);
// For the error code of a capability document: makes it the last error, and answers false.
bool FailWithDeviceCode(unsigned code);

bool ReadEventAbility(CapabilitySet::EventAbility& ability, int userId, int channel);

// What the events of a device can be linked to.
struct DeviceLinks {
    struct Row {
        int number;
        QString label;
    };

    std::vector<Row> outputs; // local ones from 0, those of IP devices from FirstIpAlarmPort
    std::vector<Row> channels;

    // A device that has no records of that sort has no rows.
    static std::optional<DeviceLinks> Read(int userId, bool countsAnalogFromOne = false);
};
