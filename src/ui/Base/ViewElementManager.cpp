#include "ui/Base/ViewElementManager.h"

#include "controller/plugin/PluginManager.h"
#include "platform/modexa/Client.h"
#include "ui/Base/ViewStoregeManager.h"

namespace Sentrel {

namespace {

const QStringList MaintenancePages = {
    "ResourceManagement", "EventManagement", "RecordSchedule", "AccountManagement", "LocalLog", "SystemOption"};

bool IsBuiltIn(const QString& frameId)
{
    return MaintenancePages.contains(frameId) || frameId == "AlarmEvent" || frameId == "ControlPanel";
}

// A wall of screens needs somebody who decodes.
bool IsOffered(const ViewElementStruct& element)
{
    const auto* controller = Modexa::FindController();
    return element.PluginID != "TVWall" || !controller || controller->IsSupportDecodeDevice()
        || controller->IsSupportCascadeDevice();
}

ViewElementStruct Describe(const ViewEntryStruct& entry)
{
    sentrel::IAbstractWidget& page = *entry.Page;
    return {page.GetFrameID(), entry.PluginID, page.GetTitle(), page.GetDescription(), page.GetControlPanelPixmap(),
        page.GetNavigationTitle(), page.GetNavigationPixmap(), page.GetMenuTitle(), page.GetMenuPixmap()};
}

} // namespace

void CViewElementManager::Init()
{
    Uninit();
    QVector<ViewEntryStruct> entries;
    CUiSingleton<CViewStoregeManager>::Instance()->GetViewEntries(entries);
    for (const ViewEntryStruct& entry : entries)
        m_elements.append(Describe(entry));

    std::vector<sentrel::IClientAppPluginAPI*> plugins;
    std::vector<bool> drag;
    Rivet::The<sentrel::CPluginManager>().GetAppPlugins(plugins, drag);
    for (sentrel::IClientAppPluginAPI* plugin : plugins) {
        sentrel::IClientAppWidgetAPI* pages = plugin->GetWidgetProvider();
        if (pages && !pages->GetMenuTitle().isEmpty()) {
            m_menuElements.append(
                {QString::fromStdString(plugin->GetPluginName()), pages->GetMenuTitle(), pages->GetMenuPixmap()});
        }
    }
}

void CViewElementManager::Uninit()
{
    m_elements.clear();
    m_menuElements.clear();
}

bool CViewElementManager::GetControlPanelElements(int group, QVector<ViewElementStruct>& elements) const
{
    elements.clear();
    if (group == Maintenance) {
        for (const QString& frameId : MaintenancePages) {
            if (const ViewElementStruct* element = FindViewElement(frameId, {}))
                elements.append(*element);
        }
    } else if (group == Operation) {
        std::copy_if(m_elements.begin(), m_elements.end(), std::back_inserter(elements),
            [](const ViewElementStruct& element) { return !IsBuiltIn(element.FrameID) && IsOffered(element); });
    } else {
        return false;
    }
    return true;
}

const ViewElementStruct* CViewElementManager::FindViewElement(const QString& frameId, const QString& pluginId) const
{
    const auto found = std::find_if(m_elements.begin(), m_elements.end(),
        [&](const ViewElementStruct& element) { return element.FrameID == frameId && element.PluginID == pluginId; });
    return found == m_elements.end() ? nullptr : &*found;
}

} // namespace Sentrel
