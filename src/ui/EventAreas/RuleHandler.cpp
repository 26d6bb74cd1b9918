/*
 * Runs the mouse gestures that regions and lines share, and leaves the points, the hit test and
 * the steps of drawing to virtual methods. A press starts drawing or dragging as m_state says, and
 * a release applies the last point before it ends the gesture. Shapes are kept in fractions and
 * the mouse comes in pixels, so the video's size must be set before the mouse is used.
 */
#include "ui/EventAreas/RuleHandler.h"

#include "SentrelPlayWindow/overlays/VCADrawHelper.h"

#include <QPainter>

void CRuleHandler::SetDrawState(AreaDrawState state)
{
    m_state = state;
    EndGesture();
}

void CRuleHandler::SetCurrentIndex(int index)
{
    m_current = index;
    if (index != -1)
        m_highlighted = index;
    EndGesture();
}

void CRuleHandler::ClearCurrentArea()
{
    if (HasCurrent())
        SetPoints(m_current, {});
    EndGesture();
}

void CRuleHandler::ClearAllAreas()
{
    for (int index = 0; index < EventAreaCount; ++index)
        SetPoints(index, {});
    EndGesture();
}

QList<int> CRuleHandler::Select(const QPoint& point)
{
    QList<int> hits;
    for (int index = 0; index < EventAreaCount; ++index) {
        if (IsHit(index, point))
            hits.append(index);
    }
    if (!hits.isEmpty())
        SetCurrentIndex(hits.last());
    return hits;
}

// The mouse

// Never 0, which would mark a line as not set.
PicturePointStruct CRuleHandler::ToFractions(const QPoint& point) const
{
    // At a width of 352 the pixel is held between 1 and 351, so x stays between 1/352 and 351/352.
    const QPoint inside = ClampTo(QRect(QPoint(1, 1), m_size - QSize(1, 1)), point);
    return {float(inside.x()) / float(m_size.width()), float(inside.y()) / float(m_size.height())};
}

void CRuleHandler::OnMousePress(const QPoint& point)
{
    EndGesture();
    if (!HasCurrent())
        return;
    if (m_state == AreaDrawState::Draw) {
        m_gesture = Gesture::Drawing;
        m_highlighted = m_current;
        OnDrawPress(ToFractions(point));
    } else if (m_state == AreaDrawState::Select && IsHit(m_current, point)) {
        m_gesture = Gesture::Dragging;
        m_pressPoint = point;
        m_pressedPoints = GetPoints(m_current);
        m_hasMoved = false;
    }
}

void CRuleHandler::OnMouseMove(const QPoint& point)
{
    if (m_gesture == Gesture::Dragging)
        Drag(point - m_pressPoint);
    else if (m_state == AreaDrawState::Draw && HasCurrent())
        OnDrawMove(ToFractions(point), m_gesture == Gesture::Drawing);
}

void CRuleHandler::OnMouseRelease(const QPoint& point)
{
    OnMouseMove(point);
    // Once the shape is finished, presses neither draw nor drag until SetDrawState is called
    // again.
    if (m_gesture == Gesture::Drawing && OnDrawRelease(ToFractions(point)))
        m_state = AreaDrawState::Finished;
    EndGesture();
}

// The shape stops at the picture's edge, and keeps its form.
void CRuleHandler::Drag(const QPoint& by)
{
    // Stays set for the rest of the drag, so the shape can be brought back to where it began.
    // Until then nothing is written, and a mere click leaves the numbers untouched.
    m_hasMoved = m_hasMoved || !IsClick(by);
    if (!m_hasMoved)
        return;
    Points points = m_pressedPoints;
    const auto shift = [&](float PicturePointStruct::* axis, int pixels, int length) {
        // This needs at least one point, so IsHit must not accept a shape that has none.
        const auto [lowest, highest] = std::ranges::minmax(points, {}, axis);
        const float pixel = 1.0f / float(length);
        // A shape from 0.25 to 0.75 that is dragged by 0.5 moves only 0.25 and ends at 1. To the
        // left it stops one pixel before 0; the inner minimum keeps a shape that already lies
        // nearer from being pushed right.
        const float step = std::clamp(float(pixels) * pixel, std::min(0.0f, pixel - lowest.*axis), 1 - highest.*axis);
        for (PicturePointStruct& point : points)
            point.*axis = BoundFraction(point.*axis + step);
    };
    shift(&PicturePointStruct::x, by.x(), m_size.width());
    shift(&PicturePointStruct::y, by.y(), m_size.height());
    SetPoints(m_current, points);
}

// Drawing

PicturePointStruct CRuleHandler::Bound(const PicturePointStruct& point)
{
    return {BoundFraction(point.x), BoundFraction(point.y)};
}

void CRuleHandler::UsePenOf(QPainter& painter, int index) const
{
    painter.setPen(QPen(index == m_highlighted ? Qt::green : Qt::blue, 2));
}

void CRuleHandler::DrawLabel(QPainter& painter, int index, const PicturePointStruct& anchor) const
{
    // A coordinate of 0 marks a shape that is not set, which gets no label.
    if (anchor.x == 0 || anchor.y == 0)
        return;
    VCALabelRect box;
    CVCADrawHelper::GetLabelRect({anchor.x, anchor.y}, box);
    painter.setPen(Qt::red);
    CVCADrawHelper::DrawLabel(&painter, QStringLiteral("#%1#").arg(index + 1), box, m_size.width(), m_size.height());
}
