#include "ui/MainWindow/Title/ToolEntry.h"

#include "platform/toolkit/Icons.h"
#include "ui/Base/ViewElementManager.h"

#include <QCoreApplication>

namespace Sentrel {

void AddToolWindows(QMenu& menu, ToolWindow::Menu place)
{
    AddToolWindows(menu, place, SentrelGUIToolkit::CUiSingleton<CViewElementManager>::Instance()->GetToolWindows());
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
        menu.addAction(SentrelGUIToolkit::GetIcon(window.Picture),
            QCoreApplication::translate(menu.metaObject()->className(), window.Text),
            [&menu, open = window.Open] { open(menu); });
    }
}

} // namespace Sentrel
