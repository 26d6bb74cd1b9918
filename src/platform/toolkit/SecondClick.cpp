/*
 * Filters the mouse presses and releases of all widgets while its object lives, which needs the
 * application object first. A press notes its widget and time; a double click is compared with
 * them and dropped when it isn't meant for its widget.
 */
#include "platform/toolkit/SecondClick.h"

#include <QApplication>
#include <QMouseEvent>
#include <QPushButton>

namespace SentrelGUIToolkit {

CSecondClick::CSecondClick()
{
    qApp->installEventFilter(this);
}

// A press that a widget leaves to its parents comes once for each: the last one has taken it.
bool CSecondClick::eventFilter(QObject* watched, QEvent* event)
{
    const QEvent::Type type = event->type();
    const bool isPress = type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick;
    if ((!isPress && type != QEvent::MouseButtonRelease) || !watched->isWidgetType())
        return false;
    auto* widget = static_cast<QWidget*>(watched);
    const auto* mouse = static_cast<const QMouseEvent*>(event);
    if (isPress)
        m_isDropped = type == QEvent::MouseButtonDblClick && !IsMeantFor(*widget, *mouse);
    // The flag lasts until the next press, so the release of a dropped press is dropped too.
    if (m_isDropped)
        return true;
    if (isPress) {
        m_pressed = widget;
        m_pressTime = mouse->timestamp();
    }
    return false;
}

bool CSecondClick::IsMeantFor(const QWidget& widget, const QMouseEvent& second) const
{
    if (second.timestamp() - m_pressTime > quint64(QApplication::doubleClickInterval()))
        return true; // another device's, or a program's
    if (qobject_cast<const QPushButton*>(&widget) && !widget.property(QuickClicksProperty).toBool())
        return false;
    // m_pressed is null once its widget is gone, and the click is then dropped.
    return m_pressed && (widget.isAncestorOf(m_pressed) || m_pressed->isAncestorOf(&widget));
}

} // namespace SentrelGUIToolkit
