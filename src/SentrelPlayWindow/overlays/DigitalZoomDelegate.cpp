/*
 * Watches the attached widget's mouse events and turns a drag into a region of the picture. The
 * drag is kept in pixels, which the drawing callback uses for the rubber band; on release EndDrag
 * converts it to fractions of the whole picture and signals them. The current region is
 * remembered, so that a drag in a zoomed picture zooms further.
 */
#include "SentrelPlayWindow/overlays/DigitalZoomDelegate.h"

#include <QMouseEvent>
#include <QPainter>

#include <algorithm>

namespace SentrelPlayWindow {

constexpr QRectF AllOfIt(0, 0, 1, 1);

void CDigitalZoomDelegate::Attach(QWidget* widget)
{
    if (!widget)
        return;
    m_widget = widget;
    widget->installEventFilter(this);
    if (widget->underMouse())
        ShowZoomCursor();
    emit SignalDigitalZoomChanged(true);
}

void CDigitalZoomDelegate::Detach()
{
    if (!IsAttached())
        return;
    m_widget->setCursor(Qt::ArrowCursor);
    m_widget->removeEventFilter(this);
    // Cleared before the signals go out, so a slot that asks IsAttached gets false.
    m_widget = nullptr;
    ShowWholePicture();
    emit SignalDigitalZoomChanged(false);
}

void CDigitalZoomDelegate::Reset()
{
    m_region = AllOfIt;
    m_drag.reset();
}

void CDigitalZoomDelegate::ShowWholePicture()
{
    Reset();
    emit SignalDigitalZoomRegion(WholePicture, WholePicture, WholePicture, WholePicture);
}

void CDigitalZoomDelegate::ShowZoomCursor()
{
    m_widget->setCursor(QCursor(QPixmap(":/Sentrel/PTZ/Images/Public/Component/PTZ/EZoom.png"), 11, 11));
}

bool CDigitalZoomDelegate::eventFilter(QObject* watched, QEvent* event)
{
    if (watched != m_widget)
        return false;
    const auto mouse = [event] { return static_cast<QMouseEvent*>(event); };
    if (event->type() == QEvent::MouseButtonPress && mouse()->buttons() == Qt::LeftButton)
        m_drag = QLineF(mouse()->position(), mouse()->position());
    else if (event->type() == QEvent::MouseMove && m_drag)
        m_drag->setP2(mouse()->position());
    else if (event->type() == QEvent::MouseButtonRelease && m_drag)
        EndDrag(mouse()->position());
    else if (event->type() == QEvent::Enter)
        ShowZoomCursor();
    else if (event->type() == QEvent::Leave)
        m_widget->setCursor(Qt::ArrowCursor);
    // Events are only observed, so the widget still handles them itself.
    return false;
}

QPointF CDigitalZoomDelegate::ToPicture(const QPointF& position) const
{
    // With a region from 0.5 to 1 on a widget 400 wide, x = 100 becomes 0.5 + 0.5 * 100 / 400 =
    // 0.625.
    return m_region.topLeft()
        + QPointF(
            m_region.width() * position.x() / m_widget->width(), m_region.height() * position.y() / m_widget->height());
}

void CDigitalZoomDelegate::EndDrag(const QPointF& position)
{
    const QPointF press = std::exchange(m_drag, std::nullopt)->p1();
    // A plain click has equal x and so resets the zoom. A level drag to the right passes here, but
    // its height of 0 fails the size test and the zoom stays as it was.
    if (position.x() <= press.x() || position.y() < press.y())
        return ShowWholePicture();
    const QRectF region(ToPicture(press), ToPicture(position));
    const float x1 = region.left(), y1 = region.top(), x2 = region.right(), y2 = region.bottom();
    if (!IsRegionLargeEnough(x1, y1, x2, y2))
        return;
    // A release outside the widget can give 1.2, which is signalled as it is, while the stored
    // region ends at 1.
    m_region = region & AllOfIt; // as the player cuts it
    emit SignalDigitalZoomRegion(x1, y1, x2, y2);
}

bool CDigitalZoomDelegate::IsRegionLargeEnough(float x1, float y1, float x2, float y2) const
{
    constexpr double MorePixelsThan = 4.001; // four, whatever the fractions have lost
    // The size counts in pixels of the unzoomed picture. At a width of 400, a drag of 8 pixels
    // over half the picture spans 0.01, or 4, and is refused; this limits how deep the zoom goes.
    return m_widget && m_widget->width() * double(x2 - x1) > MorePixelsThan
        && m_widget->height() * double(y2 - y1) > MorePixelsThan;
}

void CDigitalZoomDelegate::DrawCallback(long, QPainter* painter, void* delegate)
{
    if (delegate)
        static_cast<CDigitalZoomDelegate*>(delegate)->DrawZoomRect(painter);
}

void CDigitalZoomDelegate::DrawZoomRect(QPainter* painter) const
{
    if (!m_widget || !m_drag || m_drag->isNull())
        return;
    const QRect widget = m_widget->rect();
    // The moving corner is held inside the widget: at a width of 400, x = 450 is drawn at 399.
    const int x1 = int(m_drag->x1()), x2 = std::max(0, std::min(int(m_drag->x2()), widget.right()));
    const int y1 = int(m_drag->y1()), y2 = std::max(0, std::min(int(m_drag->y2()), widget.bottom()));
    const QLine sides[] = {{x1, y1, x1, y2}, {x1, y1, x2, y1}, {x2, y2, x2, y1}, {x2, y2, x1, y2}};
    painter->save();
    painter->setPen(QColor(172, 168, 168));
    painter->drawLines(sides, std::size(sides));
    painter->restore();
}

} // namespace SentrelPlayWindow
