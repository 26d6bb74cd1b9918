#include "ui/Widgets/PicLabel.h"

#include <QKeyEvent>
#include <QPainter>

CPicLabel::CPicLabel(QWidget* parent)
    : CLabel(parent)
{
    setFocusPolicy(Qt::TabFocus);
}

void CPicLabel::SetSelected(bool selected)
{
    m_selected = selected;
    update();
}

void CPicLabel::SetHovered(bool hovered)
{
    m_hovered = hovered;
    setCursor(hovered ? Qt::PointingHandCursor : Qt::ArrowCursor);
    update();
}

void CPicLabel::enterEvent(QEnterEvent*)
{
    SetHovered(true);
}

void CPicLabel::leaveEvent(QEvent*)
{
    SetHovered(false);
}

void CPicLabel::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Space)
        emit SignalMouseClicked();
    else
        CLabel::keyPressEvent(event);
}

// The border comes last: the picture fills the label.
void CPicLabel::paintEvent(QPaintEvent* event)
{
    CLabel::paintEvent(event);
    QPainter painter(this);
    const bool isLit = m_selected || m_hovered || hasFocus();
    painter.setPen(palette().color(isLit ? QPalette::Link : QPalette::Midlight));
    painter.drawRect(rect().adjusted(0, 0, -1, -1));
    if (hasFocus())
        painter.drawRect(rect().adjusted(1, 1, -2, -2));
}
