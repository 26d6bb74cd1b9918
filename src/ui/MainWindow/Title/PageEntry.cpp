/*
 * Turns pages into menu entries. AddPageEntries() fetches the pages of a control panel group and
 * passes each to AddPageEntry(), which stores the page's ids on the action.
 */
#include "ui/MainWindow/Title/PageEntry.h"

#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewElementManager.h"

using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

void AddPageEntry(
    QMenu& menu, const QString& frameId, const QString& pluginId, const QPixmap& picture, const QString& text)
{
    QAction* entry = menu.addAction(picture, text);
    entry->setProperty(FrameIdProperty, frameId);
    entry->setProperty(PluginIdProperty, pluginId);
    // The ids are read back at the click, so the properties decide which page opens. The menu owns
    // the entry, which keeps the captured pointer valid as long as the connection exists.
    QObject::connect(entry, &QAction::triggered, &menu, [entry] {
        CUiSingleton<CMainWindowManager>::Instance()->ShowPage(
            entry->property(FrameIdProperty).toString(), entry->property(PluginIdProperty).toString());
    });
}

void AddPageEntries(QMenu& menu, int controlPanelGroup)
{
    QVector<ViewElementStruct> pages;
    CUiSingleton<CViewElementManager>::Instance()->GetControlPanelElements(controlPanelGroup, pages);
    for (const ViewElementStruct& page : pages)
        AddPageEntry(menu, page.FrameID, page.PluginID, page.MenuPixmap, page.NavigationTitle);
}

} // namespace Sentrel
