#include "platform/toolkit/WidgetSizeFactory.h"
#include "platform/toolkit/NormalGeometry.h"
#include "platform/toolkit/Windows.h"

#include <QLayout>
#include <QScreen>
#include <QWidget>

namespace SentrelGUIToolkit {

// A part that was hidden just now must not hold the window at its old minimum. The innermost layouts come first.
static void ActivateLayouts(QWidget& window)
{
    QWidgetList widgets = window.findChildren<QWidget*>();
    widgets.prepend(&window);
    for (auto widget = widgets.crbegin(); widget != widgets.crend(); ++widget) {
        if ((*widget)->layout())
            (*widget)->layout()->activate();
    }
}

void CWidgetSizeFactory::ShowNormal(QWidget* window, const QSize& size)
{
    if (!window)
        return;
    // The desktop knows no place to go back to when the window has begun as a full screen.
    const bool wasLarge = window->isFullScreen() || window->isMaximized();
    const QPoint place = wasLarge ? CNormalGeometry::Of(*window).topLeft() : window->pos();
    window->setWindowState(window->windowState() & ~(Qt::WindowMinimized | Qt::WindowMaximized | Qt::WindowFullScreen));
    ActivateLayouts(*window);
    window->resize(size.boundedTo(window->screen()->availableSize()));
    if (wasLarge)
        window->move(place);
    if (window->isVisible() || window->testAttribute(Qt::WA_Moved))
        FitToScreen(*window);
}

void CWidgetSizeFactory::ShowFullScreen(QWidget* window)
{
    if (window)
        window->setWindowState((window->windowState() & ~Qt::WindowMinimized) | Qt::WindowFullScreen);
}

bool CWidgetSizeFactory::IsFullScreen(const QWidget* window) const
{
    return window && window->isFullScreen();
}

} // namespace SentrelGUIToolkit
