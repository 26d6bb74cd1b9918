#pragma once

#include "api/Alarm.h"

namespace sentrel {

// Writes a row into the alarm log for every alarm that starts. Channels and inputs count only when a group holds them.
class CAlarmLogsSave final : public IAlarmListener {
public:
    // The LogElement under which the log keeps alarms of such an object.
    static int GetElementType(int objectType);

    bool IsAlarmTypeFiltered(int) override { return false; }
    bool IsDeviceFiltered(ID, const std::string&) override { return false; }
    bool IsCameraFiltered(ID) override { return false; }
    bool IsAlarmInputFiltered(ID) override { return false; }
    void OnAlarmStart(IAlarm* alarm) override;
    void OnAlarmStop(IAlarm*) override { }
};

} // namespace sentrel
