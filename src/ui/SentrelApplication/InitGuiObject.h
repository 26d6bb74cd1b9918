#pragma once

#include "ui/ControlPanel/ControlPanelManager.h"

#include <memory>

namespace Sentrel {

// Makes all pages and what offers them. The controller with its models and the plug-ins must stand.
class CInitGuiObject {
public:
    bool Init();
    void Uninit();

private:
    std::unique_ptr<CControlPanelManager> m_controlPanelManager;
};

} // namespace Sentrel
