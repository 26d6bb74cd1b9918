/*
 * Finds the window that an object belongs to and keeps windows within the free area of their
 * screen. The lookups climb from window to parent window until one is neither a pop-up, a tool tip
 * nor of the class to be passed over. FitToScreen first shrinks a window and then uses the
 * geometry functions to move it, so that the place is computed for the final size.
 */
#include "platform/toolkit/Windows.h"

#include <QEventLoop>
#include <QScreen>
#include <QTimer>
#include <QWidget>

#include <algorithm>

namespace SentrelGUIToolkit {

namespace {

bool IsPassedOver(const QWidget* window, const QString& className)
{
    return window->windowType() == Qt::Popup || window->windowType() == Qt::ToolTip
        || (!className.isEmpty() && window->inherits(className.toLatin1()));
}

QWidget* FindWindow(const QWidget* widget, const QString& className)
{
    QWidget* window = widget ? widget->window() : nullptr;
    // A pop-up without a parent ends the search with null.
    while (window && IsPassedOver(window, className))
        window = window->parentWidget() ? window->parentWidget()->window() : nullptr;
    return window;
}

} // namespace

QWidget* GetParentWindow(const QObject* object)
{
    while (object && !object->isWidgetType())
        object = object->parent();
    return FindWindow(static_cast<const QWidget*>(object), {});
}

QWidget* GetIndependentWindow(const QWidget* widget, const QString& className)
{
    return FindWindow(widget, className);
}

QRect GetAvailableGeometry(const QRect& rect, const QScreen& screen)
{
    const QRect free = screen.availableGeometry();
    QRect moved = rect;
    // With a free area from 0 to 1919, a rectangle 400 wide at 1800 moves to 1520. One wider than
    // the area starts at its left border, because the outer max wins.
    moved.moveLeft(std::max(free.left(), std::min(rect.left(), free.right() + 1 - rect.width())));
    moved.moveTop(std::max(free.top(), std::min(rect.top(), free.bottom() + 1 - rect.height())));
    return moved;
}

QRect GetAvailableGeometry(const QRect& rect, const QWidget* widget)
{
    const QScreen* screen = widget ? widget->screen() : QGuiApplication::primaryScreen();
    return screen ? GetAvailableGeometry(rect, *screen) : rect;
}

void FitToScreen(QWidget& window)
{
    if (window.isFullScreen() || window.isMaximized())
        return;
    const QSize free = window.screen()->availableSize();
    const QSize size = window.size().boundedTo(free);
    if (size != window.size()) {
        // The limits must give way before resize(), which keeps to the minimum size. A fixed size
        // stays fixed, at the smaller value.
        const bool isFixed = window.minimumSize() == window.maximumSize();
        if (isFixed)
            window.setFixedSize(size);
        else if (window.minimumSize().boundedTo(free) != window.minimumSize())
            window.setMinimumSize(window.minimumSize().boundedTo(free));
        window.resize(size);
    }
    const QPoint place = GetAvailableGeometry(window.geometry(), &window).topLeft();
    if (place != window.geometry().topLeft())
        window.move(place);
}

void BringToFront(QWidget& window)
{
    window.setWindowState(window.windowState() & ~Qt::WindowMinimized);
    if (!window.isVisible()) // Qt might show a dialog once more
        window.show();
    window.raise();
    window.activateWindow();
}

void qWait(int milliseconds)
{
    // Whatever the nested loop handles may change or delete objects that the caller uses, so check
    // them after the wait.
    QEventLoop loop;
    QTimer::singleShot(milliseconds, &loop, &QEventLoop::quit);
    loop.exec();
}

} // namespace SentrelGUIToolkit
