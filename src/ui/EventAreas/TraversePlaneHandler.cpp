#include "ui/EventAreas/TraversePlaneHandler.h"

#include "SentrelPlayWindow/overlays/VCADrawHelper.h"

#include <cmath>
#include <optional>

namespace {

constexpr float LeastRise = 0.007f; // of a drawn line: none is level

// Nothing for a line that is not set.
std::optional<VCALine> ToSetLine(const QList<PicturePointStruct>& ends)
{
    if (std::ranges::any_of(ends, [](const PicturePointStruct& end) { return end.x == 0 || end.y == 0; }))
        return std::nullopt;
    return VCALine{ends[0].x, ends[0].y, ends[1].x, ends[1].y};
}

} // namespace

void CTraversePlaneHandler::SetLines(const EventAreaLines& lines)
{
    m_lines = lines;
    EndGesture();
}

void CTraversePlaneHandler::SetLineDirection(int direction)
{
    if (HasCurrent())
        m_lines[GetCurrent()].direction = direction;
}

CRuleHandler::Points CTraversePlaneHandler::GetPoints(int index) const
{
    return {Bound(m_lines[index].start), Bound(m_lines[index].end)};
}

void CTraversePlaneHandler::SetPoints(int index, const Points& points)
{
    m_lines[index].start = points.value(0, {});
    m_lines[index].end = points.value(1, {});
}

bool CTraversePlaneHandler::IsHit(int index, const QPoint& point) const
{
    const std::optional<VCALine> line = ToSetLine(GetPoints(index));
    return line && CVCADrawHelper::IsPointOnLine(point, *line, GetSize().width(), GetSize().height());
}

QList<int> CTraversePlaneHandler::Select(const QPoint& point)
{
    CRuleHandler::Select(point);
    return {GetCurrent()};
}

bool CTraversePlaneHandler::IsDrawnTo(const PicturePointStruct& point) const
{
    return !IsClick(
        {(point.x - m_drawStart.x) * float(GetSize().width()), (point.y - m_drawStart.y) * float(GetSize().height())});
}

void CTraversePlaneHandler::OnDrawPress(const PicturePointStruct& point)
{
    m_drawStart = point;
    m_replaced = m_lines[GetCurrent()];
}

void CTraversePlaneHandler::OnDrawMove(const PicturePointStruct& point, bool isPressed)
{
    if (!isPressed)
        return;
    m_lines[GetCurrent()] = m_replaced;
    if (IsDrawnTo(point))
        SetPoints(GetCurrent(), {m_drawStart, point});
}

bool CTraversePlaneHandler::OnDrawRelease(const PicturePointStruct& point)
{
    if (!IsDrawnTo(point))
        return false;
    EventAreaLine& line = m_lines[GetCurrent()];
    if (const float rise = point.y - line.start.y; std::abs(rise) < LeastRise) {
        const bool goesDown =
            rise > 0 ? line.start.y + LeastRise <= 1 : line.start.y <= LeastRise; // inside the picture
        line.end.y = line.start.y + (goesDown ? LeastRise : -LeastRise);
    }
    return true;
}

void CTraversePlaneHandler::Draw(QPainter& painter) const
{
    for (int index = 0; index < EventAreaCount; ++index) {
        const std::optional<VCALine> line = ToSetLine(GetPoints(index));
        if (!line)
            continue;
        UsePenOf(painter, index);
        CVCADrawHelper().DrawTraversePlane(
            &painter, *line, GetSize().width(), GetSize().height(), m_lines[index].direction, Qt::red);
        DrawLabel(painter, index, {line->x1, line->y1});
    }
}
