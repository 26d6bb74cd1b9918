#pragma once

#include "api/records/Detections.h"
#include "ui/EventAreas/AreaHandler.h"

#include <QList>

constexpr int EventAreaCount = 4; // of regions, and of lines

// Coordinates are fractions of the picture, as in a device's record.
struct EventAreaRegion {
    std::uint32_t pointCount = 0;
    std::array<PicturePointStruct, 4> points{};
};

struct EventAreaLine {
    PicturePointStruct start{}, end{};
    std::int32_t direction = 0;
};

using EventAreaRegions = std::array<EventAreaRegion, EventAreaCount>;
using EventAreaLines = std::array<EventAreaLine, EventAreaCount>;

enum class AreaDrawState { Finished = -1, Draw = 0, Select = 1 };

// What regions and lines share: four numbered shapes, of which the current one is drawn or dragged. A shape keeps the
// very numbers that it was given until the operator changes it.
class CRuleHandler : public IAreaHandler {
public:
    void SetVideoSize(const QSize& size) { m_size = size; }
    void SetDrawState(AreaDrawState state);
    AreaDrawState GetDrawState() const { return m_state; }
    void SetCurrentIndex(int index); // with -1 the previous one stays green
    void ClearCurrentArea();
    void ClearAllAreas();

    // For a press while selecting: the last shape under the point becomes the current one.
    // Answers the indexes that the page is told of.
    virtual QList<int> Select(const QPoint& point);

    void OnMousePress(const QPoint& point) final;
    void OnMouseMove(const QPoint& point) final;
    void OnMouseRelease(const QPoint& point) final;

protected:
    using Points = QList<PicturePointStruct>;

    bool HasCurrent() const { return m_current >= 0 && m_current < EventAreaCount; }
    int GetCurrent() const { return m_current; }
    QSize GetSize() const { return m_size; }
    void EndGesture() { m_gesture = Gesture::None; }
    void UsePenOf(QPainter& painter, int index) const;
    void DrawLabel(QPainter& painter, int index, const PicturePointStruct& anchor) const;
    static PicturePointStruct Bound(const PicturePointStruct& point);

private:
    enum class Gesture { None, Drawing, Dragging };

    virtual Points GetPoints(int index) const = 0; // inside the picture
    virtual void SetPoints(int index, const Points& points) = 0; // none clears it
    virtual bool IsHit(int index, const QPoint& point) const = 0;
    // While the current one is being drawn.
    virtual void OnDrawPress(const PicturePointStruct&) { }
    virtual void OnDrawMove(const PicturePointStruct& point, bool isPressed) = 0;
    virtual bool OnDrawRelease(const PicturePointStruct& point) = 0; // whether it is finished

    PicturePointStruct ToFractions(const QPoint& point) const;
    void Drag(const QPoint& by);

    QSize m_size;
    AreaDrawState m_state = AreaDrawState::Finished;
    int m_current = 0;
    int m_highlighted = -1;
    Gesture m_gesture = Gesture::None;
    QPoint m_pressPoint;
    Points m_pressedPoints;
    bool m_hasMoved = false;
};
