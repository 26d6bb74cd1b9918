/*
 * Lets the mouse draw, move and resize one rectangle over the video. A press picks the gesture and
 * stores the point and the cover as they were; each move computes the cover anew from that stored
 * state, and the release ends the gesture. UpdateCursor also finds the handle under the pointer,
 * so it has to run before a press can choose its gesture.
 */
#include "ui/EventAreas/CoverAreaHandler.h"

#include "ui/EventAreas/RectHandles.h"

#include <QPainter>

namespace {

constexpr int MeshSize = 16;

// HandleAt takes the first match, so where the squares of a small cover overlap, the earlier one
// in this order wins.
constexpr Qt::Edges Handles[] = {Qt::TopEdge | Qt::LeftEdge, Qt::TopEdge, Qt::TopEdge | Qt::RightEdge, Qt::RightEdge,
    Qt::BottomEdge | Qt::RightEdge, Qt::BottomEdge, Qt::BottomEdge | Qt::LeftEdge, Qt::LeftEdge};

// The last mesh is at least half as large as the others.
int CountMeshLines(int length)
{
    // A length of 40 gives (40 - 8) / 16 = 2 lines, at 16 and 32, with 8 left over; 39 gives one
    // line and leaves 23. Lengths below 24 give none.
    return (length - MeshSize / 2) / MeshSize;
}

} // namespace

void CCoverAreaHandler::SetCoverRect(const QRect& cover)
{
    m_cover = cover;
    // Otherwise the next mouse move would overwrite the new cover with one computed from the old.
    m_gesture = Gesture::None;
}

// At the video's edge it lies inside the cover.
QRect CCoverAreaHandler::GetHandleRect(Qt::Edges handle) const
{
    const QPoint middle = m_cover.topLeft() + QPoint(m_cover.width() / 2, m_cover.height() / 2);
    // These are the places allowed for the square's top left corner. If the video ends at 99, the
    // corner is at most at 99 - HandleSize, and a square HandleSize + 1 wide then ends exactly on
    // 99.
    const QRect places = m_video.adjusted(0, 0, -HandleSize, -HandleSize);
    return {ClampTo(places, GetHandleCorner(m_cover, handle, middle)), QSize(HandleSize + 1, HandleSize + 1)};
}

Qt::Edges CCoverAreaHandler::HandleAt(const QPoint& point) const
{
    for (const Qt::Edges handle : Handles) {
        if (IsValidArea(m_cover) && GetHandleRect(handle).contains(point))
            return handle;
    }
    return {};
}

Qt::CursorShape CCoverAreaHandler::HandleCursor(Qt::Edges handle)
{
    if (!(handle & (Qt::LeftEdge | Qt::RightEdge)))
        return Qt::SizeVerCursor;
    if (!(handle & (Qt::TopEdge | Qt::BottomEdge)))
        return Qt::SizeHorCursor;
    // Top left and bottom right have both flags equal and share one diagonal; at top right and
    // bottom left they differ.
    return handle.testFlag(Qt::TopEdge) == handle.testFlag(Qt::LeftEdge) ? Qt::SizeFDiagCursor : Qt::SizeBDiagCursor;
}

void CCoverAreaHandler::UpdateCursor(const QPoint& point, Qt::CursorShape overCover)
{
    // During a gesture the handle is kept, so a resize goes on with the same edges even when the
    // pointer leaves the square.
    if (m_gesture == Gesture::None)
        m_handle = HandleAt(point);
    if (m_handle)
        m_cursor = HandleCursor(m_handle);
    else
        m_cursor = IsValidArea(m_cover) && m_cover.contains(point) ? overCover : Qt::ArrowCursor;
}

QRect CCoverAreaHandler::ClampRectToVideo(const QRect& rect) const
{
    // MakeRect also puts the corners in order again when an edge was dragged past the opposite
    // one.
    return MakeRect(ClampTo(m_video, rect.topLeft()), ClampTo(m_video, rect.bottomRight()));
}

QRect CCoverAreaHandler::GetDragged(const QPoint& point) const
{
    if (m_gesture == Gesture::Drawing)
        return ClampRectToVideo({m_pressPoint, point});
    const QPoint by = point - m_pressPoint;
    // A press without movement must return the cover unchanged; clamping would cut off one that
    // reaches beyond the video.
    if (by.isNull())
        return m_pressedCover;
    if (m_gesture == Gesture::Resizing)
        return ClampRectToVideo(MoveEdges(m_pressedCover, m_handle, by));
    const QRect room = m_video.united(m_pressedCover); // one that sticks out gets no further out
    // The smallest and largest shift allowed on each axis. A cover from 10 to 29 in a video from 0
    // to 99 may move by -10 to 70; one from 80 to 120 by -80 to 0.
    const QRect steps(room.topLeft() - m_pressedCover.topLeft(), room.bottomRight() - m_pressedCover.bottomRight());
    return m_pressedCover.translated(ClampTo(steps, by));
}

void CCoverAreaHandler::OnMousePress(const QPoint& point)
{
    m_gesture = Gesture::None;
    if (!m_video.contains(point))
        return;
    UpdateCursor(point, Qt::ClosedHandCursor);
    if (!IsValidArea(m_cover.intersected(m_video))) // none, or one that nobody sees
        m_gesture = Gesture::Drawing;
    else if (m_handle)
        m_gesture = Gesture::Resizing;
    else if (m_cover.contains(point))
        m_gesture = Gesture::Moving;
    m_pressPoint = point;
    m_pressedCover = m_cover;
}

void CCoverAreaHandler::OnMouseMove(const QPoint& point)
{
    if (m_gesture != Gesture::None)
        m_cover = GetDragged(point);
    UpdateCursor(point, m_gesture == Gesture::None ? Qt::OpenHandCursor : Qt::ClosedHandCursor);
}

void CCoverAreaHandler::OnMouseRelease(const QPoint& point)
{
    OnMouseMove(point);
    // A click would leave a tiny rectangle, so the cover from before the press returns.
    if (m_gesture == Gesture::Drawing && IsClick(point - m_pressPoint))
        m_cover = m_pressedCover;
    m_gesture = Gesture::None;
    // Needed again after the gesture has ended, because only then is the handle under the pointer
    // looked up anew.
    UpdateCursor(point, Qt::ClosedHandCursor);
}

void CCoverAreaHandler::Draw(QPainter& painter) const
{
    if (!IsValidArea(m_cover))
        return;
    painter.setPen(QPen(Qt::red, 2));
    // drawRect puts the right and bottom lines one pixel beyond the QRect, hence the smaller size.
    painter.drawRect(m_cover.adjusted(0, 0, -1, -1));
    const QRect shown = m_cover.intersected(m_video);
    for (int line = 1; line <= CountMeshLines(shown.height()); ++line)
        painter.drawLine(shown.left(), shown.top() + line * MeshSize, shown.right(), shown.top() + line * MeshSize);
    for (int line = 1; line <= CountMeshLines(shown.width()); ++line)
        painter.drawLine(shown.left() + line * MeshSize, shown.top(), shown.left() + line * MeshSize, shown.bottom());
    if (m_gesture == Gesture::Drawing)
        return;
    for (const Qt::Edges handle : Handles)
        painter.fillRect(GetHandleRect(handle).adjusted(1, 1, -1, -1), Qt::blue);
}
