#pragma once

#include "ui/EventAreas/AreaHandler.h"

// The one rectangle that is watched for tampering. While there is none, a drag draws it.
class CCoverAreaHandler : public IAreaHandler {
public:
    void SetVideoRect(const QRect& video) { m_video = video; }
    void SetCoverRect(const QRect& cover); // as it is
    QRect GetCoverRect() const { return m_cover; }
    void SetWholeArea(bool isOn) { SetCoverRect(isOn ? m_video : QRect()); }
    void ClearCoverRect() { SetCoverRect({}); }

    void OnMousePress(const QPoint& point) override;
    void OnMouseMove(const QPoint& point) override;
    void OnMouseRelease(const QPoint& point) override;
    Qt::CursorShape GetCursor() const override { return m_cursor; }
    void Draw(QPainter& painter) const override;

private:
    enum class Gesture { None, Drawing, Moving, Resizing };

    static Qt::CursorShape HandleCursor(Qt::Edges handle);
    QRect GetHandleRect(Qt::Edges handle) const;
    Qt::Edges HandleAt(const QPoint& point) const;
    QRect ClampRectToVideo(const QRect& rect) const;
    QRect GetDragged(const QPoint& point) const;
    void UpdateCursor(const QPoint& point, Qt::CursorShape overCover);

    QRect m_video;
    QRect m_cover;
    Gesture m_gesture = Gesture::None;
    Qt::Edges m_handle; // under the pointer, or being dragged
    QPoint m_pressPoint;
    QRect m_pressedCover;
    Qt::CursorShape m_cursor = Qt::ArrowCursor;
};
