#include "platform/toolkit/FancyTitle.h"
#include "platform/toolkit/NormalGeometry.h"

#include <QGuiApplication>
#include <QMouseEvent>
#include <QStyleHints>
#include <QWindow>

namespace SentrelGUIToolkit {

static void Restore(CFancyTitle& title)
{
    QWidget* window = title.window();
    const QSize lastNormal = CNormalGeometry::Of(*window).size();
    title.ShowNormal(window, lastNormal.isEmpty() ? window->sizeHint() : lastNormal);
}

// The maximised window gets its normal size back, and hangs where the cursor has taken hold of its title.
static void PullDown(CFancyTitle& title, const QPoint& cursor)
{
    QWidget& window = *title.window();
    const QRect large = window.geometry();
    const int normalWidth = CNormalGeometry::Of(window).width(); // read before the desktop restores the window
    Restore(title);
    const int held = (cursor.x() - large.left()) * normalWidth / std::max(large.width(), 1);
    window.move(cursor.x() - held, large.top());
}

CFancyTitle::CFancyTitle(QWidget* parent)
    : QFrame(parent)
{
    WatchWindow();
}

void CFancyTitle::SetOpenDoubleClickEnable(bool on)
{
    m_doubleClickEnabled = on;
}

void CFancyTitle::OnImitateDoubleClick()
{
    if (!IsFullScreen(window())) {
        ShowFullScreen(window());
        return;
    }
    Restore(*this);
}

// The bar may come into its window later, with a whole page.
void CFancyTitle::WatchWindow()
{
    if (m_window == window())
        return;
    if (m_window)
        m_window->removeEventFilter(this);
    m_window = window();
    m_window->installEventFilter(this);
}

bool CFancyTitle::event(QEvent* event)
{
    if (event->type() == QEvent::Show || event->type() == QEvent::ParentChange)
        WatchWindow();
    return QFrame::event(event);
}

bool CFancyTitle::eventFilter(QObject* watched, QEvent* event)
{
    const QEvent::Type type = event->type();
    if (watched == m_window
        && (type == QEvent::Resize || type == QEvent::WindowStateChange || type == QEvent::ScreenChangeInternal))
        emit SignalUpdateStyle();
    return QFrame::eventFilter(watched, event);
}

void CFancyTitle::mousePressEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton)
        return QFrame::mousePressEvent(event);
    m_isPressed = true;
    m_pressed = event->globalPosition().toPoint();
    m_windowAtPress = window()->pos();
}

void CFancyTitle::mouseMoveEvent(QMouseEvent* event)
{
    const QPoint way = event->globalPosition().toPoint() - m_pressed;
    if (!m_isPressed || window()->isFullScreen())
        return;
    if (!m_isDragged && way.manhattanLength() < QGuiApplication::styleHints()->startDragDistance())
        return;
    if (window()->isMaximized()) {
        PullDown(*this, m_pressed);
        m_windowAtPress = window()->pos();
    }
    // The desktop knows its edges and its other windows better; where it cannot move the window, we do.
    if (!m_isDragged && window()->windowHandle() && window()->windowHandle()->startSystemMove()) {
        m_isPressed = false;
        return;
    }
    m_isDragged = true;
    window()->move(m_windowAtPress + way);
}

void CFancyTitle::mouseReleaseEvent(QMouseEvent* event)
{
    m_isPressed = false;
    m_isDragged = false;
    QFrame::mouseReleaseEvent(event);
}

void CFancyTitle::mouseDoubleClickEvent(QMouseEvent* event)
{
    if (event->button() != Qt::LeftButton || !m_doubleClickEnabled)
        return;
    if (window()->isMaximized())
        Restore(*this);
    else
        OnImitateDoubleClick();
}

} // namespace SentrelGUIToolkit
