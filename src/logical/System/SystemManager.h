/*
 * Owns the six settings stores of the client by value and hands out pointers to them, which stay
 * good as long as the manager lives. LoadAll reads the accounts first and stops if that fails, so
 * the other stores then keep what they had. UnloadAll unloads just the accounts and the plan
 * templates.
 */
#pragma once

#include "logical/System/EmailConfig.h"
#include "logical/System/JoystickConfig.h"
#include "logical/System/KeyboardConfig.h"
#include "logical/System/PlanTemplateConfig.h"
#include "logical/System/SystemConfig.h"
#include "logical/System/UserConfig.h"
#include "platform/rivet/Singleton.h"

namespace sentrel {

// All settings of the client, through Rivet::The<CSystemManager>().
class CSystemManager : public ISystemManager {
public:
    bool LoadAll(); // false when not everything could be read
    void UnloadAll();

    CUserConfig* GetUserConfig() override { return &m_userConfig; }
    CSystemConfig* GetSystemConfig() override { return &m_systemConfig; }
    CEmailConfig* GetEmailConfig() override { return &m_emailConfig; }
    CJoystickConfig* GetJoystickConfig() override { return &m_joystickConfig; }
    CKeyboardConfig* GetKeyboardConfig() override { return &m_keyboardConfig; }
    CPlanTemplateConfig* GetPlanTemplateConfig() { return &m_planTemplateConfig; }

private:
    CUserConfig m_userConfig;
    CSystemConfig m_systemConfig;
    CEmailConfig m_emailConfig;
    CJoystickConfig m_joystickConfig;
    CKeyboardConfig m_keyboardConfig;
    CPlanTemplateConfig m_planTemplateConfig;
};

} // namespace sentrel
