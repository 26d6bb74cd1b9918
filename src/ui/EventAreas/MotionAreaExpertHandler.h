#pragma once

#include "ui/EventAreas/AreaHandler.h"

#include <array>

// The free rectangles in which motion counts. The page chooses the current one; only that is drawn or moved.
class CMotionAreaExpertHandler : public IAreaHandler {
public:
    static constexpr int SlotCount = 24;
    static constexpr int MostDrawn = 8;

    // Their edges run from 0 to the video's width and height, both included.
    std::array<QRect, SlotCount> Areas;

    void SetVideoRect(const QRect& video);
    void SetCurrentIndex(int slot); // -1: none
    int GetCurrentIndex() const { return m_current; }
    void ClearArea(int slot);
    void ClearAll();
    bool IsAreaSet(int slot) const { return IsSlot(slot) && IsValidArea(Areas[slot]); }
    int AreaCount() const { return int(std::ranges::count_if(Areas, IsValidArea)); }

    void OnMousePress(const QPoint& point) override;
    void OnMouseMove(const QPoint& point) override;
    void OnMouseRelease(const QPoint& point) override;
    void Draw(QPainter& painter) const override;

private:
    enum class Gesture { None, Drawing, Moving, Resizing };

    static bool IsSlot(int slot) { return slot >= 0 && slot < SlotCount; }
    static void MoveAreaWithin(QRect& area, const QPoint& by, const QRect& bounds);
    void UpdateHoverHandle(const QPoint& point);
    Gesture BeginGesture(const QPoint& point);

    QRect m_bounds{0, 0, 353, 289};
    int m_current = 0;
    int m_selected = -1; // the one that was pressed last, and that a gesture changes
    Qt::Edges m_handle;
    Gesture m_gesture = Gesture::None;
    QPoint m_pressPoint;
    QRect m_pressedArea;
};
