/*
 * Keeps the selected and hovered states, repaints when either is set, and draws the border from
 * them and the focus.
 */
#include "ui/Widgets/PicLabel.h"

#include <qdrawutil.h>
#include <QKeyEvent>
#include <QPainter>

CPicLabel::CPicLabel(QWidget* parent)
    : CLabel(parent)
{
    // Focus comes by the Tab key; a click doesn't take it.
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
    // Space raises SignalMouseClicked, so receivers needn't handle keys themselves; other keys go
    // on to CLabel.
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
    // Unlike drawRect it loses no side at a scale of 1.5.
    qDrawPlainRect(&painter, rect(), palette().color(isLit ? QPalette::Link : QPalette::Midlight), hasFocus() ? 2 : 1);
}
