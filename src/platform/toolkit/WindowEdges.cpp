/*
 * Lets the mouse resize a window by a thin strip along its inner border. An event filter on the
 * widget waits for it to be shown and then watches its native window too, whose mouse events do
 * the rest. A press in the strip first offers the resize to the window system. If that declines,
 * the filter keeps the gripped edges, the mouse position and the geometry of that moment, and
 * computes each new geometry from them until a button is released. Moves without a button change
 * the cursor.
 */
#include "platform/toolkit/WindowEdges.h"

#include <QMouseEvent>
#include <QWidget>
#include <QWindow>

namespace SentrelGUIToolkit {

namespace {

constexpr int GripWidth = 4;

Qt::CursorShape ShapeOf(Qt::Edges edges)
{
    if (edges == (Qt::LeftEdge | Qt::TopEdge) || edges == (Qt::RightEdge | Qt::BottomEdge))
        return Qt::SizeFDiagCursor;
    if (edges == (Qt::RightEdge | Qt::TopEdge) || edges == (Qt::LeftEdge | Qt::BottomEdge))
        return Qt::SizeBDiagCursor;
    return edges & (Qt::LeftEdge | Qt::RightEdge) ? Qt::SizeHorCursor : Qt::SizeVerCursor;
}

} // namespace

CWindowEdges::CWindowEdges(QWidget* window)
    : QObject(window)
    , m_window(window)
{
    window->installEventFilter(this);
}

bool CWindowEdges::eventFilter(QObject* watched, QEvent* event)
{
    // The native window sees the mouse before the widgets that cover the edges do. Flags may have renewed it.
    if (watched == m_window) {
        // m_handle empties itself when the old native window is destroyed, so the next Show takes
        // up the new one. A Show with the same native window installs nothing.
        if (event->type() == QEvent::Show && m_handle != m_window->windowHandle()) {
            m_handle = m_window->windowHandle();
            m_handle->installEventFilter(this);
        }
        return false;
    }
    switch (event->type()) {
    case QEvent::MouseButtonPress:
        return Press(static_cast<const QMouseEvent&>(*event));
    case QEvent::MouseMove:
        return Move(static_cast<const QMouseEvent&>(*event));
    case QEvent::MouseButtonRelease:
        return std::exchange(m_gripped, {}) != Qt::Edges();
    default:
        return false;
    }
}

bool CWindowEdges::Press(const QMouseEvent& event)
{
    const Qt::Edges edges = EdgesAt(event.position().toPoint());
    if (event.button() != Qt::LeftButton || !edges)
        return false;
    if (!m_handle->startSystemResize(edges)) {
        m_gripped = edges;
        m_pressed = event.globalPosition().toPoint();
        m_geometryAtPress = m_window->geometry();
    }
    return true;
}

bool CWindowEdges::Move(const QMouseEvent& event)
{
    if (m_gripped) {
        Resize(event.globalPosition().toPoint() - m_pressed);
        return true;
    }
    // With a button held no edge counts, so a drag that has begun inside the window passes the
    // border without changing the cursor.
    const Qt::Edges edges = event.buttons() ? Qt::Edges() : EdgesAt(event.position().toPoint());
    ShowCursor(edges);
    return edges != Qt::Edges();
}

Qt::Edges CWindowEdges::EdgesAt(const QPoint& position) const
{
    Qt::Edges edges;
    if (m_window->windowState() & (Qt::WindowFullScreen | Qt::WindowMaximized))
        return edges;
    // A direction whose minimum equals its maximum has no edges to grip. The other direction may
    // still have them.
    if (m_window->minimumWidth() < m_window->maximumWidth()) {
        edges.setFlag(Qt::LeftEdge, position.x() < GripWidth);
        // In a window 800 wide the right strip is x = 796 to 799, the left one x = 0 to 3.
        edges.setFlag(Qt::RightEdge, position.x() >= m_window->width() - GripWidth);
    }
    if (m_window->minimumHeight() < m_window->maximumHeight()) {
        edges.setFlag(Qt::TopEdge, position.y() < GripWidth);
        edges.setFlag(Qt::BottomEdge, position.y() >= m_window->height() - GripWidth);
    }
    return edges;
}

void CWindowEdges::ShowCursor(Qt::Edges edges)
{
    if (edges)
        m_handle->setCursor(ShapeOf(edges));
    else if (m_hasCursor)
        m_handle->unsetCursor();
    m_hasCursor = edges != Qt::Edges();
}

void CWindowEdges::Resize(const QPoint& way)
{
    QSize size = m_geometryAtPress.size();
    // Left and top edges grow the window against the direction of the mouse: way.x() = -10 at the
    // left edge turns a width of 300 into 310.
    size.rwidth() += m_gripped & Qt::LeftEdge ? -way.x() : m_gripped & Qt::RightEdge ? way.x() : 0;
    size.rheight() += m_gripped & Qt::TopEdge ? -way.y() : m_gripped & Qt::BottomEdge ? way.y() : 0;
    size = size.expandedTo(m_window->minimumSize()).expandedTo(m_window->minimumSizeHint());
    size = size.boundedTo(m_window->maximumSize());
    QRect geometry(m_geometryAtPress.topLeft(), size);
    // The opposite edge stays where it was. With left 100 and width 300, right is 399; at width
    // 310 the left edge lands on 90. Once the minimum size is reached, the window therefore stops
    // instead of being pushed along.
    if (m_gripped & Qt::LeftEdge)
        geometry.moveRight(m_geometryAtPress.right());
    if (m_gripped & Qt::TopEdge)
        geometry.moveBottom(m_geometryAtPress.bottom());
    m_window->setGeometry(geometry);
}

} // namespace SentrelGUIToolkit
