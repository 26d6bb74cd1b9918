/*
 * Puts the main window's title bar together: first the menus, then the widgets, each paired with a
 * number and handed to the layout manager's title API. Actions and the resolution menu that the
 * base class holds are passed into the menus here, so they must exist before this constructor runs
 * its body.
 */
#include "ui/MainWindow/Title/MainWindowTitle.h"

#include "platform/modexa/ClientConfigManager.h"
#include "platform/toolkit/Singleton.h"
#include "ui/ControlPanel/LayoutManager.h"
#include "ui/MainWindow/Title/FileMenu.h"
#include "ui/MainWindow/Title/HelpMenu.h"
#include "ui/MainWindow/Title/ResolutionMenu.h"
#include "ui/MainWindow/Title/SystemMenu.h"
#include "ui/MainWindow/Title/SystemStatusWidget.h"
#include "ui/MainWindow/Title/TimeFrame.h"
#include "ui/MainWindow/Title/ToolMenu.h"
#include "ui/MainWindow/Title/ViewMenu.h"

#include <QLabel>
#include <QMenuBar>
#include <QToolButton>

using Modexa::CClientConfigManager;
using SentrelGUIToolkit::CUiSingleton;

namespace Sentrel {

CMainWindowTitle::CMainWindowTitle(QWidget* parent)
    : CWindowTitle(parent)
{
    CreateMenus();
    CreateWidgets();
    if (const auto* menus = findChild<QMenuBar*>()) // a title bar that is lower than its menus would hide them all
        setFixedHeight(std::max(minimumHeight(), menus->sizeHint().height()));
    // Here the size button acts like a double click on the title bar, whereas the auxiliary title
    // gives it a menu.
    connect(m_sizeButton, &QToolButton::clicked, this, &CMainWindowTitle::OnImitateDoubleClick);
}

void CMainWindowTitle::CreateMenus()
{
    auto* fileMenu = new CFileMenu(this);
    fileMenu->addSeparator();
    fileMenu->addAction(m_exitAction);
    auto* toolMenu = new CToolMenu(this);
    // One signal is chained to the other, so a request to close passes straight on to the tool
    // menu's listeners.
    connect(this, &CMainWindowTitle::SignalCloseApp, toolMenu, &CToolMenu::SignalCloseApp);

    CUiSingleton<CLayoutManager>::Instance()->GetTitleAPI()->SetMenus({
        {1, fileMenu},
        {2, new CSystemMenu(m_lockAction, this)},
        {3, new CViewMenu(m_resolutionMenu, this)},
        {4, toolMenu},
        {5, new CHelpMenu(this)},
    });
}

void CMainWindowTitle::CreateWidgets()
{
    // The same class serves twice: in User mode for the signed-in user, and below in its default
    // mode for the clock.
    auto* user = new CTimeFrame(this);
    user->SetMode(CTimeFrame::User);
    const auto* style =
        CUiSingleton<CClientConfigManager>::Instance()->GetClientConfig(CClientConfigManager::PictureStyle);
    // Only the exact value "true" turns the pictures on; a missing setting counts as off.
    const bool pictures = style && style->GetValue() == "true";

    CUiSingleton<CLayoutManager>::Instance()->GetTitleAPI()->LayoutMainTitle(this,
        {
            {2, m_logo},
            {3, user},
            {4, new CSystemStatusWidget(this, pictures)},
            {5, new CTimeFrame(this)},
            {6, CreateButtonBar()},
        });
}

} // namespace Sentrel
