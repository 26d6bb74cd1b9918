#pragma once

#include <QRect>

// A handle of a rectangle is named by the edges that it drags.
inline QRect MoveEdges(const QRect& rect, Qt::Edges edges, const QPoint& by)
{
    return rect.adjusted(edges & Qt::LeftEdge ? by.x() : 0, edges & Qt::TopEdge ? by.y() : 0,
        edges & Qt::RightEdge ? by.x() : 0, edges & Qt::BottomEdge ? by.y() : 0);
}

constexpr int HandleSize = 4;

// The top left corner of a handle. It lies outside the rectangle, at a corner or in the middle of an edge.
inline QPoint GetHandleCorner(const QRect& rect, Qt::Edges edges, const QPoint& middle)
{
    QPoint corner = middle - QPoint(HandleSize / 2, HandleSize / 2);
    if (edges & (Qt::LeftEdge | Qt::RightEdge))
        corner.setX(edges & Qt::LeftEdge ? rect.left() - HandleSize : rect.right());
    if (edges & (Qt::TopEdge | Qt::BottomEdge))
        corner.setY(edges & Qt::TopEdge ? rect.top() - HandleSize : rect.bottom());
    return corner;
}
