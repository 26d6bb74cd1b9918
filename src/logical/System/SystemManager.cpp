#include "logical/System/SystemManager.h"

namespace sentrel {

void CSystemManager::LoadAll()
{
    m_userConfig.Load();
    m_systemConfig.Load();
    m_emailConfig.Load();
    m_joystickConfig.Load();
    m_keyboardConfig.Load();
    m_planTemplateConfig.Load();
}

// The other stores keep their values: somebody may still read them.
void CSystemManager::UnloadAll()
{
    m_planTemplateConfig.Unload();
    m_userConfig.Unload();
}

} // namespace sentrel
