#include "ui/LocalPlayer/PlayWndFrame.h"

#include <QMouseEvent>
#include <QPainter>

static constexpr int LeastZoomSide = 4;
static constexpr QPoint CursorHotSpot(11, 11);
static constexpr QColor BandColour(172, 168, 168);

void CPlayWndFrame::EnableZoom(bool on)
{
    m_canZoom = on;
    m_dragLine.reset();
    ResetZoomRect();
    const QPixmap lens(":/Sentrel/PTZ/Images/Public/Component/PTZ/EZoom.png");
    setCursor(on ? QCursor(lens, CursorHotSpot.x(), CursorHotSpot.y()) : QCursor(Qt::ArrowCursor));
}

void CPlayWndFrame::ResetZoomRect()
{
    m_zoomRect.reset();
}

void CPlayWndFrame::DrawZoomRect(QPainter& painter) const
{
    if (!m_dragLine)
        return;
    painter.setPen(BandColour);
    painter.drawRect(QRectF(m_dragLine->p1(), m_dragLine->p2()).normalized());
}

QRect CPlayWndFrame::ZoomRectFromDrag(const QRect& drag) const
{
    const QRect shown = m_zoomRect.value_or(rect());
    const auto across = [&](int pixels) { return shown.width() * pixels / width(); };
    const auto down = [&](int pixels) { return shown.height() * pixels / height(); };
    return {std::min(shown.x() + across(drag.x()), width() - LeastZoomSide),
        std::min(shown.y() + down(drag.y()), height() - LeastZoomSide), std::max(across(drag.width()), LeastZoomSide),
        std::max(down(drag.height()), LeastZoomSide)};
}

void CPlayWndFrame::mousePressEvent(QMouseEvent* event)
{
    if (!m_canZoom || event->buttons() != Qt::LeftButton)
        return QFrame::mousePressEvent(event);
    m_dragLine = QLine(event->pos(), event->pos());
}

void CPlayWndFrame::mouseMoveEvent(QMouseEvent* event)
{
    if (!m_dragLine)
        return QFrame::mouseMoveEvent(event);
    m_dragLine->setP2({std::clamp(event->pos().x(), 0, width() - 1), std::clamp(event->pos().y(), 0, height() - 1)});
    update();
}

void CPlayWndFrame::mouseReleaseEvent(QMouseEvent* event)
{
    if (!m_dragLine)
        return QFrame::mouseReleaseEvent(event);
    mouseMoveEvent(event);
    const QLine drag = *std::exchange(m_dragLine, std::nullopt);
    if (drag.dx() <= 0 || drag.dy() <= 0) {
        ResetZoomRect();
        emit SignalEZoomCtrl(1, 1, 0, 0);
        return;
    }
    m_zoomRect = ZoomRectFromDrag({drag.p1(), QSize(drag.dx(), drag.dy())});
    const QRectF part = *m_zoomRect;
    emit SignalEZoomCtrl(float(part.left() / width()), float(part.top() / height()), float(part.right() / width()),
        float(part.bottom() / height()));
}
