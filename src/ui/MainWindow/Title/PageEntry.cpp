#include "ui/MainWindow/Title/PageEntry.h"

#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewElementManager.h"

using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

void AddPageEntry(
    QMenu& menu, const QString& frameId, const QString& pluginId, const QPixmap& picture, const QString& text)
{
    menu.addAction(picture, text, [=] { CUiSingleton<CMainWindowManager>::Instance()->ShowPage(frameId, pluginId); });
}

void AddPageEntries(QMenu& menu, int controlPanelGroup)
{
    QVector<ViewElementStruct> pages;
    CUiSingleton<CViewElementManager>::Instance()->GetControlPanelElements(controlPanelGroup, pages);
    for (const ViewElementStruct& page : pages)
        AddPageEntry(menu, page.FrameID, page.PluginID, page.MenuPixmap, page.NavigationTitle);
}

} // namespace Sentrel
