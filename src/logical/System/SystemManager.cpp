#include "logical/System/SystemManager.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"

namespace sentrel {

bool CSystemManager::LoadAll()
{
    SystemDatabase().TakeFailedQuery();
    if (!m_userConfig.Load())
        return false; // each query would wait for a database that another program holds
    m_systemConfig.Load();
    m_emailConfig.Load();
    m_joystickConfig.Load();
    m_keyboardConfig.Load();
    m_planTemplateConfig.Load();
    return !SystemDatabase().TakeFailedQuery();
}

// The other stores keep their values: somebody may still read them.
void CSystemManager::UnloadAll()
{
    m_planTemplateConfig.Unload();
    m_userConfig.Unload();
}

} // namespace sentrel
