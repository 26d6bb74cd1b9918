#pragma once

#include <QRect>

#include <algorithm>

class QPainter;

// Holds one kind of area, draws it over the video and edits it with the mouse. Points are pixels of the video; while
// the button is down they may lie outside.
class IAreaHandler {
public:
    virtual ~IAreaHandler() = default;

    virtual void OnMousePress(const QPoint& point) = 0;
    virtual void OnMouseMove(const QPoint& point) = 0;
    virtual void OnMouseRelease(const QPoint& point) = 0;
    virtual Qt::CursorShape GetCursor() const { return Qt::ArrowCursor; }
    virtual void Draw(QPainter& painter) const = 0;

    // Both corners belong to it, whichever they are.
    static QRect MakeRect(const QPoint& a, const QPoint& b)
    {
        return {QPoint(std::min(a.x(), b.x()), std::min(a.y(), b.y())),
            QPoint(std::max(a.x(), b.x()), std::max(a.y(), b.y()))};
    }

    // Neither a point nor a line.
    static bool IsValidArea(const QRect& area) { return area.left() < area.right() && area.top() < area.bottom(); }

    static QPoint ClampTo(const QRect& bounds, const QPoint& point)
    {
        return {std::max(bounds.left(), std::min(point.x(), bounds.right())),
            std::max(bounds.top(), std::min(point.y(), bounds.bottom()))};
    }

    // Nothing was drawn, though a hand moves a little while it clicks.
    static bool IsClick(const QPointF& dragged)
    {
        constexpr int LeastPixels = 4;
        return dragged.manhattanLength() < LeastPixels;
    }

    // A device may send anything, also what is no number.
    static float BoundFraction(float fraction) { return fraction > 0 ? std::min(fraction, 1.0f) : 0; }
};
