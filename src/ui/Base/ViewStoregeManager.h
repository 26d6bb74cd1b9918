#pragma once

#include "api/AbstractWidget.h"
#include "platform/toolkit/Singleton.h"

#include <QVector>

#include <span>

namespace Sentrel {

struct ViewEntryStruct {
    sentrel::IAbstractWidget* Page = nullptr;
    QString PluginID; // empty for a built-in page
};

// The registry of all pages. It owns the built-in ones; the others belong to their plug-ins. GUI thread.
class CViewStoregeManager : public SentrelGUIToolkit::CUiSingleton<CViewStoregeManager> {
public:
    using PageMaker = sentrel::IAbstractWidget* (*)();

    void InitViews(std::span<const PageMaker> builtIn);
    void UninitViews();
    void InitAllViews();
    void UninitAllViews();

    void NotifyPluginsMainWindowCreated();
    void NotifyPluginsMainWindowClosing();

    void AddView(sentrel::IAbstractWidget* page, const QString& pluginId);
    bool HasView(const sentrel::IAbstractWidget* page, const QString& pluginId) const;

    // Asks the plug-in for a page that is not registered yet. Null when nobody has it.
    sentrel::IAbstractWidget* FindView(const QString& frameId, const QString& pluginId);
    void GetViews(QVector<sentrel::IAbstractWidget*>& pages) const;
    void GetViewEntries(QVector<ViewEntryStruct>& entries) const;

private:
    QVector<ViewEntryStruct> m_entries;
};

} // namespace Sentrel
