#pragma once

#include "api/LayoutPlugin.h"
#include "platform/toolkit/Singleton.h"
#include "ui/ControlPanel/DefaultControlPanel.h"
#include "ui/ControlPanel/DefaultTitle.h"

#include <QPluginLoader>

namespace Sentrel {

// Who arranges title bars and control panel: the plug-in that the settings name, or the built-in layout.
class CLayoutManager : public SentrelGUIToolkit::CUiSingleton<CLayoutManager> {
public:
    void Load();
    void Unload();

    // Never null.
    IClientTitleAPI* GetTitleAPI() { return m_title; }
    IClientControlPanelAPI* GetControlPanelAPI() { return m_controlPanel; }

private:
    CDefaultTitle m_defaultTitle;
    CDefaultControlPanel m_defaultControlPanel;
    QPluginLoader m_loader;
    IClientTitleAPI* m_title = &m_defaultTitle;
    IClientControlPanelAPI* m_controlPanel = &m_defaultControlPanel;
};

} // namespace Sentrel
