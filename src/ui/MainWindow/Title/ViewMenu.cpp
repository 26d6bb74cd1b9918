#include "ui/MainWindow/Title/ViewMenu.h"

#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewElementManager.h"
#include "ui/Base/ViewStoregeManager.h"
#include "ui/ControlPanel/ControlPanelManager.h"
#include "ui/MainWindow/Title/PageEntry.h"

using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

CViewMenu::CViewMenu(QWidget* extra, QWidget* parent)
    : CMenu(tr("&View"), parent)
    , m_extra(extra)
{
    OnControlPanelManagerChanged();
    connect(GetControlPanelManagerObject(), &CControlPanelManager::SignalControlPanelManagerChanged, this,
        &CViewMenu::OnControlPanelManagerChanged);
}

void CViewMenu::OnControlPanelManagerChanged()
{
    clear();
    if (m_extra) {
        addActions(m_extra->actions());
        addSeparator();
    }
    AddControlPanel();
    AddPageEntries(*this, CViewElementManager::Operation);
    AddPluginWindows();
}

void CViewMenu::AddControlPanel()
{
    sentrel::IAbstractWidget* page = CUiSingleton<CViewStoregeManager>::Instance()->FindView("ControlPanel", {});
    if (page && page->GetWidget())
        AddPageEntry(*this, page->GetFrameID(), {}, page->GetMenuPixmap(), page->GetMenuTitle());
}

void CViewMenu::AddPluginWindows()
{
    QVector<ViewMenuElementStruct> windows;
    CUiSingleton<CViewElementManager>::Instance()->GetMenuElements(windows);
    if (!windows.isEmpty())
        addSeparator();
    for (const ViewMenuElementStruct& window : windows) {
        QAction* entry = addAction(window.MenuPixmap, window.MenuTitle);
        entry->setProperty(PluginIdProperty, window.PluginID);
        connect(entry, &QAction::triggered, this, [entry] {
            CUiSingleton<CMainWindowManager>::Instance()->ShowPluginPageInNewWindow(
                entry->property(PluginIdProperty).toString(), true);
        });
    }
}

} // namespace Sentrel
