#include "ui/SentrelApplication/InitLogicalObject.h"

#include "controller/plugin/PluginManager.h"

namespace Sentrel {

bool CInitLogicalObject::InitAlarmListener(const sentrel::PluginServices& services)
{
    if (!m_isStarted)
        m_isStarted = Rivet::CSingleton<sentrel::CPluginManager>::Instance()->LoadPlugins(services);
    return m_isStarted;
}

void CInitLogicalObject::UninitAlarmListener()
{
    if (std::exchange(m_isStarted, false))
        Rivet::CSingleton<sentrel::CPluginManager>::Instance()->ReleasePlugins();
}

} // namespace Sentrel
