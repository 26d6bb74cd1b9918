#pragma once

#include "api/Alarm.h"

#include <span>

// Alarms of one group share a check box in the panel and a sound.
enum class AlarmGroup { Motion, VideoAbnormal, AlarmInput, DeviceAbnormal, None };

struct AlarmTypeInfo {
    sentrel::Alarm::AlarmType Type;
    AlarmGroup Group;
    int LinkageEvent; // the sentrel::ClientEvent under which its source keeps the client's reaction
    const char* Text; // translated in the context CAlarmModel
};

std::span<const AlarmTypeInfo> GetAlarmTypes();

// For an unknown type: no group, event 0 and an empty text.
const AlarmTypeInfo& GetAlarmTypeInfo(int type);
