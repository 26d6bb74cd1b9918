#include "ui/Base/ViewStoregeManager.h"

#include "api/GuiThread.h"
#include "controller/plugin/PluginManager.h"

using sentrel::IAbstractWidget;

namespace Sentrel {

namespace {

std::vector<sentrel::IClientAppPluginAPI*> GetAppPlugins()
{
    std::vector<sentrel::IClientAppPluginAPI*> plugins;
    std::vector<bool> drag;
    Rivet::The<sentrel::CPluginManager>().GetAppPlugins(plugins, drag);
    return plugins;
}

} // namespace

void CViewStoregeManager::InitViews(std::span<const PageMaker> builtIn)
{
    for (const PageMaker make : builtIn)
        AddView(make(), {});
    for (sentrel::IClientAppPluginAPI* plugin : GetAppPlugins()) {
        if (sentrel::IClientAppWidgetAPI* pages = plugin->GetWidgetProvider())
            AddView(pages->GetDefaultWidget(), QString::fromStdString(plugin->GetPluginName()));
    }
}

void CViewStoregeManager::UninitViews()
{
    const QVector<ViewEntryStruct> entries = std::exchange(m_entries, {});
    for (const ViewEntryStruct& entry : entries) {
        if (!entry.PluginID.isEmpty())
            continue;
        if (auto* widget = dynamic_cast<QWidget*>(entry.Page))
            widget->hide(); // some pages end their work when they are hidden
        delete entry.Page;
    }
}

void CViewStoregeManager::InitAllViews()
{
    for (const ViewEntryStruct& entry : QVector(m_entries))
        entry.Page->Init();
}

void CViewStoregeManager::UninitAllViews()
{
    for (const ViewEntryStruct& entry : QVector(m_entries))
        entry.Page->Uninit();
}

void CViewStoregeManager::NotifyPluginsMainWindowCreated()
{
    for (sentrel::IClientAppPluginAPI* plugin : GetAppPlugins()) {
        if (sentrel::IClientAppWidgetAPI* pages = plugin->GetWidgetProvider())
            pages->OnMainWindowCreated();
    }
}

void CViewStoregeManager::NotifyPluginsMainWindowClosing()
{
    for (sentrel::IClientAppPluginAPI* plugin : GetAppPlugins()) {
        if (sentrel::IClientAppWidgetAPI* pages = plugin->GetWidgetProvider())
            pages->OnMainWindowClosing();
    }
}

void CViewStoregeManager::AddView(IAbstractWidget* page, const QString& pluginId)
{
    sentrel::AssertGuiThread();
    if (page && !HasView(page, pluginId))
        m_entries.append({page, pluginId});
}

bool CViewStoregeManager::HasView(const IAbstractWidget* page, const QString& pluginId) const
{
    return std::any_of(m_entries.begin(), m_entries.end(),
        [&](const ViewEntryStruct& entry) { return entry.Page == page && entry.PluginID == pluginId; });
}

IAbstractWidget* CViewStoregeManager::FindView(const QString& frameId, const QString& pluginId)
{
    sentrel::AssertGuiThread();
    for (const ViewEntryStruct& entry : m_entries) {
        if (entry.PluginID == pluginId && entry.Page->GetFrameID() == frameId)
            return entry.Page;
    }
    if (pluginId.isEmpty())
        return nullptr;
    for (sentrel::IClientAppPluginAPI* plugin : GetAppPlugins()) {
        sentrel::IClientAppWidgetAPI* pages = plugin->GetWidgetProvider();
        if (!pages || QString::fromStdString(plugin->GetPluginName()) != pluginId)
            continue;
        IAbstractWidget* page = pages->GetDefaultWidget();
        if (!page || page->GetFrameID() != frameId)
            page = pages->GetWidget(frameId.toStdString());
        if (page) {
            page->Init();
            AddView(page, pluginId);
            return page;
        }
    }
    return nullptr;
}

void CViewStoregeManager::GetViews(QVector<IAbstractWidget*>& pages) const
{
    pages.clear();
    for (const ViewEntryStruct& entry : m_entries)
        pages.append(entry.Page);
}

void CViewStoregeManager::GetViewEntries(QVector<ViewEntryStruct>& entries) const
{
    entries = m_entries;
}

} // namespace Sentrel
