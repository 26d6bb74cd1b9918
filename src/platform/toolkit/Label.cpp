/*
 * Turns mouse events on a label into signals; m_isPressed links a left press to its release.
 */
#include "platform/toolkit/Label.h"

#include <QMouseEvent>

namespace SentrelGUIToolkit {

void CLabel::mousePressEvent(QMouseEvent* event)
{
    QLabel::mousePressEvent(event);
    m_isPressed = event->button() == Qt::LeftButton;
    // An accepted press does not travel on to the parent widget.
    event->setAccepted(event->isAccepted() || m_isPressed);
}

void CLabel::mouseReleaseEvent(QMouseEvent* event)
{
    QLabel::mouseReleaseEvent(event);
    const bool isClick =
        event->button() == Qt::LeftButton && m_isPressed && rect().contains(event->position().toPoint());
    m_isPressed = false;
    if (isClick)
        emit SignalMouseClicked();
}

void CLabel::mouseDoubleClickEvent(QMouseEvent* event)
{
    // The base class passes this on to mousePressEvent, so the release that follows emits
    // SignalMouseClicked again.
    QLabel::mouseDoubleClickEvent(event);
    if (event->button() == Qt::LeftButton)
        emit SignalDoubleClicked();
}

} // namespace SentrelGUIToolkit
