#include "ui/ControlPanel/LayoutManager.h"

#include "platform/modexa/ClientConfigManager.h"
#include "platform/rivet/Log.h"

#include <QCoreApplication>

using Modexa::CClientConfigManager;

namespace Sentrel {

static constexpr const char* LogName = "[Layout]";

void CLayoutManager::Load()
{
    Unload();
    const auto* setting = SentrelGUIToolkit::CUiSingleton<CClientConfigManager>::Instance()->GetClientConfig(
        CClientConfigManager::Layout);
    const QString name = setting ? setting->GetValue() : QString();
    if (name.isEmpty())
        return;
    if (name.contains(u'/') || name.contains(u'\\')) {
        RIVET_LOG(Error, LogName, "\"%s\" is no name of a layout", qPrintable(name));
        return;
    }
    m_loader.setFileName(QCoreApplication::applicationDirPath() + "/plugins/layouts/" + name);
    auto* plugin = qobject_cast<ILayoutPlugin*>(m_loader.instance());
    if (!plugin) {
        RIVET_LOG(Error, LogName, "%s does not load: %s", qPrintable(name), qPrintable(m_loader.errorString()));
        return;
    }
    if (IClientTitleAPI* title = plugin->GetTitleAPI())
        m_title = title;
    if (IClientControlPanelAPI* controlPanel = plugin->GetControlPanelAPI())
        m_controlPanel = controlPanel;
}

void CLayoutManager::Unload()
{
    m_title = &m_defaultTitle;
    m_controlPanel = &m_defaultControlPanel;
    m_loader.unload();
}

} // namespace Sentrel
