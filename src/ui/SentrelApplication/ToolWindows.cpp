/*
 * Lists the windows that the file and tool menus can open, each with its menu, text, icon and a
 * function to open it. The functions are template instances that take the menu and find the parent
 * window through it. ShowWindow keeps one window and raises it again, while RunDialog makes a
 * modal dialog for each use.
 */
#include "ui/SentrelApplication/ToolWindows.h"

#include "platform/modexa/EmailMgrDialog.h"
#include "platform/toolkit/Windows.h"
#include "ui/AlarmTools/AlarmIOControlDialog.h"
#include "ui/AlarmTools/BroadcastDlg.h"
#include "ui/AlarmTools/DeviceSetalarm.h"
#include "ui/FileExplorers/Explorer.h"
#include "ui/LocalPlayer/BasePlayWnd.h"
#include "ui/LogSearch/LoadLogFile.h"
#include "ui/MainWindow/Title/ToolMenu.h"

#include <QMenu>
#include <QPointer>

namespace Sentrel {

namespace {

// One window for the whole run. It may go with the window from which it was opened; then the next use makes another.
template <class Window> Window& GetWindow(QMenu& menu)
{
    // Each window type has its own pointer here. It turns null by itself when the parent deletes
    // the window, so no dangling one is used.
    static QPointer<Window> window;
    if (!window)
        window = new Window(SentrelGUIToolkit::GetParentWindow(&menu));
    return *window;
}

template <class Window> void ShowWindow(QMenu& menu)
{
    SentrelGUIToolkit::BringToFront(GetWindow<Window>(menu));
}

// A modal dialog, made anew for each use.
template <class Dialog> void RunDialog(QMenu& menu)
{
    // A temporary, destroyed as soon as the dialog is closed, so no input is carried over to the
    // next use.
    Dialog(SentrelGUIToolkit::GetParentWindow(&menu)).exec();
}

void RunBroadcast(QMenu& menu)
{
    auto& dialog = GetWindow<CBroadcastDlg>(menu);
    // The dialog outlives a single use, and without UniqueConnection each further use would add
    // one more call of OnCloseApp. The cast needs a CToolMenu, so this function belongs in Tools
    // rows.
    QObject::connect(qobject_cast<CToolMenu*>(&menu), &CToolMenu::SignalCloseApp, &dialog, &CBroadcastDlg::OnCloseApp,
        Qt::UniqueConnection);
    dialog.exec();
}

// The texts are only marked here, under the context of the menu they belong to, so a translation
// has to be looked up under that same context.
constexpr ToolWindow Windows[] = {
    {ToolWindow::File, 1, QT_TRANSLATE_NOOP("Sentrel::CFileMenu", "Open Snapshot File"),
        ":/Sentrel/Menu/Images/System/Menu/SnapShot.png", ShowWindow<CSnapShotExplorer>},
    {ToolWindow::File, 1, QT_TRANSLATE_NOOP("Sentrel::CFileMenu", "Open Video File"),
        ":/Sentrel/Menu/Images/System/Menu/Video.png", ShowWindow<CVedioExplorer>},
    {ToolWindow::File, 1, QT_TRANSLATE_NOOP("Sentrel::CFileMenu", "Open Log File"),
        ":/Sentrel/Menu/Images/System/Menu/Log.png", ShowWindow<LoadLogFile>},
    {ToolWindow::Tools, 1, QT_TRANSLATE_NOOP("Sentrel::CToolMenu", "Broadcast"),
        ":/Sentrel/Menu/Images/System/Menu/BroadCast.png", RunBroadcast},
    {ToolWindow::Tools, 1, QT_TRANSLATE_NOOP("Sentrel::CToolMenu", "Device Setalarm"),
        ":/Sentrel/Menu/Images/System/Menu/DeviceSetAlarm.png", RunDialog<CDeviceSetalarm>},
    {ToolWindow::Tools, 1, QT_TRANSLATE_NOOP("Sentrel::CToolMenu", "I/O Control"),
        ":/Sentrel/Menu/Images/System/Menu/IOControl.png", RunDialog<CAlarmIOControlDialog>},
    {ToolWindow::Tools, 2, QT_TRANSLATE_NOOP("Sentrel::CToolMenu", "Player"),
        ":/Sentrel/Menu/Images/System/Menu/Video.png", ShowWindow<CBasePlayWnd>},
    {ToolWindow::Tools, 3, QT_TRANSLATE_NOOP("Sentrel::CToolMenu", "Message Queue"),
        ":/Sentrel/Menu/Images/System/Menu/MailWait.png", ShowWindow<CEmailMgrDialog>},
};

} // namespace

std::span<const ToolWindow> GetToolWindows()
{
    return Windows;
}

} // namespace Sentrel
