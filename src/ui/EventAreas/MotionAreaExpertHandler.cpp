/*
 * Lets the mouse draw, move and resize rectangles over the video. A press chooses the gesture
 * once, in BeginGesture; the moves compute the area anew from its state at the press, so clamping
 * does not add up on the way. The release takes in the last point, drops an area that came to
 * nothing and ends the gesture. The page sets m_current, while gestures work on m_selected, which
 * a press may change.
 */
#include "ui/EventAreas/MotionAreaExpertHandler.h"

#include "ui/EventAreas/RectHandles.h"

#include <QPainter>

namespace {

// The first hit wins, so corners stand before edges: on a small area, where handles overlap, the
// corner can still be caught.
constexpr Qt::Edges Handles[] = {Qt::TopEdge | Qt::LeftEdge, Qt::BottomEdge | Qt::LeftEdge, Qt::TopEdge | Qt::RightEdge,
    Qt::BottomEdge | Qt::RightEdge, Qt::LeftEdge, Qt::TopEdge, Qt::RightEdge, Qt::BottomEdge};

QRect GetHandleRect(const QRect& area, Qt::Edges handle)
{
    return {GetHandleCorner(area, handle, area.center()), QSize(HandleSize, HandleSize)};
}

} // namespace

void CMotionAreaExpertHandler::SetVideoRect(const QRect& video)
{
    // One more than the size, because a QRect of width 353 that starts at 0 has its right edge at
    // 352, which is the video's width.
    m_bounds = QRect(0, 0, video.width() + 1, video.height() + 1);
}

void CMotionAreaExpertHandler::SetCurrentIndex(int slot)
{
    m_current = m_selected = slot;
    m_gesture = Gesture::None;
}

void CMotionAreaExpertHandler::ClearArea(int slot)
{
    if (IsSlot(slot))
        Areas[slot] = {};
    // If the gesture went on, the next move would write the cleared area back.
    m_gesture = Gesture::None;
}

void CMotionAreaExpertHandler::ClearAll()
{
    Areas = {};
    m_gesture = Gesture::None;
}

void CMotionAreaExpertHandler::MoveAreaWithin(QRect& area, const QPoint& by, const QRect& bounds)
{
    // These are the places allowed for the top left corner. With bounds 353 wide and an area 100
    // wide, x may run from 0 to 253, and 253 puts the right edge at 352.
    const QRect places = bounds.adjusted(0, 0, 1 - area.width(), 1 - area.height());
    area.moveTopLeft(ClampTo(places, area.topLeft() + by));
}

void CMotionAreaExpertHandler::UpdateHoverHandle(const QPoint& point)
{
    m_handle = {};
    if (!IsAreaSet(m_selected))
        return;
    const auto hit = std::ranges::find_if(
        Handles, [&](Qt::Edges handle) { return GetHandleRect(Areas[m_selected], handle).contains(point); });
    if (hit != std::end(Handles))
        m_handle = *hit;
}

CMotionAreaExpertHandler::Gesture CMotionAreaExpertHandler::BeginGesture(const QPoint& point)
{
    // Must come before the search below, which overwrites m_selected, the area whose handles are
    // tested. Handles lie outside their area, so the search would not find them.
    UpdateHoverHandle(point);
    if (m_handle)
        return Gesture::Resizing;
    for (m_selected = 0; m_selected < SlotCount; ++m_selected) {
        // Where areas overlap, the lowest slot wins. An area other than the current one is
        // selected but not moved.
        if (IsAreaSet(m_selected) && Areas[m_selected].contains(point))
            return m_selected == m_current ? Gesture::Moving : Gesture::None;
    }
    // The limit counts the areas in all 24 slots: once eight are set, a press beside them draws
    // nothing.
    const bool mayDraw = IsSlot(m_current) && !IsAreaSet(m_current) && AreaCount() < MostDrawn;
    m_selected = mayDraw ? m_current : -1;
    return mayDraw ? Gesture::Drawing : Gesture::None;
}

void CMotionAreaExpertHandler::OnMousePress(const QPoint& point)
{
    m_gesture = BeginGesture(point);
    m_pressPoint = point;
    // Without a gesture m_selected may be -1, which is no index.
    if (m_gesture != Gesture::None)
        m_pressedArea = Areas[m_selected];
}

void CMotionAreaExpertHandler::OnMouseMove(const QPoint& point)
{
    if (m_gesture == Gesture::None)
        return;
    QRect area = m_pressedArea;
    if (m_gesture == Gesture::Drawing)
        area = QRect(m_pressPoint, point);
    else if (m_gesture == Gesture::Resizing)
        area = MoveEdges(area, m_handle, point - m_pressPoint);
    else
        MoveAreaWithin(area, point - m_pressPoint, m_bounds);
    // Each corner is clamped by itself, so drawing and resizing are cut off at the edge. A moved
    // area is already inside and keeps its size.
    Areas[m_selected] = MakeRect(ClampTo(m_bounds, area.topLeft()), ClampTo(m_bounds, area.bottomRight()));
}

void CMotionAreaExpertHandler::OnMouseRelease(const QPoint& point)
{
    OnMouseMove(point);
    const bool drawsNothing = m_gesture == Gesture::Drawing && IsClick(point - m_pressPoint);
    // Resizing can also leave nothing of an area, and then its slot becomes free.
    if (drawsNothing || (m_gesture != Gesture::None && !IsAreaSet(m_selected)))
        ClearArea(m_selected);
    m_gesture = Gesture::None;
}

void CMotionAreaExpertHandler::Draw(QPainter& painter) const
{
    painter.setPen(Qt::blue);
    for (int slot = 0; slot < SlotCount; ++slot) {
        if (!IsAreaSet(slot))
            continue;
        const QRect outline = Areas[slot].adjusted(0, 0, -2, -2); // up to the pixel before its right and bottom edge
        painter.drawRect(outline);
        if (slot != m_current)
            continue;
        painter.drawRect(outline.adjusted(-1, -1, 1, 1));
        for (const Qt::Edges handle : Handles)
            painter.fillRect(GetHandleRect(Areas[slot], handle), Qt::blue);
    }
}
