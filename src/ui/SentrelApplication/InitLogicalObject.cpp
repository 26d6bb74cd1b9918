#include "ui/SentrelApplication/InitLogicalObject.h"

#include "controller/plugin/PluginManager.h"
#include "logical/Alarm/AlarmCenter.h"

namespace Sentrel {

bool CInitLogicalObject::InitAlarmListener(const sentrel::PluginServices& services)
{
    if (m_isStarted)
        return true;
    m_isStarted = Rivet::The<sentrel::CPluginManager>().LoadPlugins(services);
    if (m_isStarted)
        Rivet::The<sentrel::CAlarmCenter>().RegisterListener(&m_alarmLog);
    return m_isStarted;
}

void CInitLogicalObject::UninitAlarmListener()
{
    if (!std::exchange(m_isStarted, false))
        return;
    // The centre's threads ask the plug-ins' device managers, so they end first.
    sentrel::CAlarmCenter& center = Rivet::The<sentrel::CAlarmCenter>();
    center.UninitCenter();
    center.UnregisterListener(&m_alarmLog);
    Rivet::The<sentrel::CPluginManager>().ReleasePlugins();
}

} // namespace Sentrel
