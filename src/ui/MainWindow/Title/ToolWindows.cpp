#include "ui/MainWindow/Title/ToolWindows.h"

#include "platform/modexa/EmailMgrDialog.h"
#include "platform/toolkit/Windows.h"

#include <QCoreApplication>
#include <QPointer>

namespace Sentrel {

namespace {

// One window for the whole run. It may go with the window from which it was opened; then the next use makes another.
template <class Window> void ShowWindow(QMenu& menu)
{
    static QPointer<Window> window;
    if (!window)
        window = new Window(SentrelGUIToolkit::GetParentWindow(&menu));
    SentrelGUIToolkit::BringToFront(*window);
}

constexpr ToolWindow Windows[] = {
    {ToolWindow::Tools, 3, QT_TRANSLATE_NOOP("Sentrel::CToolMenu", "Message Queue"),
        ":/Sentrel/Menu/Images/System/Menu/MailWait.png", ShowWindow<CEmailMgrDialog>},
};

} // namespace

std::span<const ToolWindow> GetToolWindows()
{
    return Windows;
}

void AddToolWindows(QMenu& menu, ToolWindow::Menu place, std::span<const ToolWindow> windows)
{
    int section = -1;
    for (const ToolWindow& window : windows) {
        if (window.Place != place)
            continue;
        if (window.Section != section)
            menu.addSeparator();
        section = window.Section;
        menu.addAction(QIcon(window.Picture), QCoreApplication::translate(menu.metaObject()->className(), window.Text),
            [&menu, open = window.Open] { open(menu); });
    }
}

} // namespace Sentrel
