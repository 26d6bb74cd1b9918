#pragma once

#include "api/Plugins.h"
#include "logical/Alarm/AlarmLogsSave.h"

namespace Sentrel {

// Starts what stands on the logical layer and is no page: the plug-ins and the alarm log.
class CInitLogicalObject {
public:
    bool InitAlarmListener(const sentrel::PluginServices& services);
    void UninitAlarmListener();

private:
    bool m_isStarted = false;
    sentrel::CAlarmLogsSave m_alarmLog;
};

} // namespace Sentrel
