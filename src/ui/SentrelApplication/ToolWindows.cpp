#include "ui/SentrelApplication/ToolWindows.h"

#include "platform/modexa/EmailMgrDialog.h"
#include "platform/toolkit/Windows.h"

#include <QMenu>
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

// A modal dialog, made anew for each use.
template <class Dialog> void RunDialog(QMenu& menu)
{
    Dialog(SentrelGUIToolkit::GetParentWindow(&menu)).exec();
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

} // namespace Sentrel
