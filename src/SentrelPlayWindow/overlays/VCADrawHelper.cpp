/*
 * Paints rule shapes given in fractions of the window and answers geometric questions about them.
 * ToPixels makes the conversion for drawing, and the shapes end up as closed outlines in
 * DrawClosed. DrawTraversePlane is the largest path: it draws the line, then arrows through
 * DrawArrow and side labels through GetLabelRect and DrawLabel. The sole state is m_outline, which
 * it stores for GetLineOutline; the other methods are static and depend on their arguments alone.
 */
#include "SentrelPlayWindow/overlays/VCADrawHelper.h"

#include <QPainter>

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

namespace {

constexpr int ArrowLength = 30; // pixels, as are the next four
// Measured back from the tip. The half widths reach to either side of the arrow's axis, so the
// head is about 24 pixels across and the shaft about 8.
constexpr int HeadLength = 18;
constexpr int HalfHeadWidth = 12;
constexpr int HalfShaftWidth = 4;
constexpr int HitMargin = 4;
// Counted in characters; DrawLabel cuts off the rest.
constexpr int LongestLabel = 9;

QPoint ToPixels(const VCAPoint& point, int width, int height)
{
    // The cast cuts towards zero, also for the negative differences that IsRegionConvex passes in.
    return {int(double(width) * point.x), int(double(height) * point.y)};
}

// A polygon would be filled with the painter's brush.
void DrawClosed(QPainter* painter, std::span<const QPoint> corners)
{
    // Starting at the last corner draws the closing edge first. The span must not be empty, since
    // back() has no meaning then.
    QPoint from = corners.back();
    for (const QPoint& to : corners)
        painter->drawLine(std::exchange(from, to), to);
}

void DrawClosed(QPainter* painter, std::span<const VCAPoint> corners, int width, int height)
{
    // Room for four corners, so callers must not pass more; DrawRegion checks its count for this
    // reason.
    std::array<QPoint, VCARegion::Capacity> pixels;
    std::ranges::transform(corners, pixels.begin(), [=](const auto& point) { return ToPixels(point, width, height); });
    DrawClosed(painter, std::span(pixels).first(corners.size()));
}

float Distance(float x1, float y1, float x2, float y2)
{
    return std::sqrt((x1 - x2) * (x1 - x2) + (y1 - y2) * (y1 - y2));
}

} // namespace

void CVCADrawHelper::DrawTraversePlane(
    QPainter* painter, const VCALine& line, int width, int height, int direction, const QColor& labels)
{
    // Sizes are divisors below. The outline of the previous line stays in place on this return.
    if (width == 0 || height == 0)
        return;
    VCAPoint left{line.x1, line.y1}, right{line.x2, line.y2};
    // Ordering the ends by x makes the sides independent of the direction in which the line was
    // drawn.
    if (right.x < left.x)
        std::swap(left, right);
    const float pixel = 1.0f / float(height);
    // A band reaching one pixel above and one below the line, still in fractions.
    m_outline = {
        {{left.x, left.y - pixel}, {right.x, right.y - pixel}, {right.x, right.y + pixel}, {left.x, left.y + pixel}}};
    DrawClosed(painter, m_outline, width, height);
    if (direction < BothWays || direction > TowardsA)
        return;

    // Zero for a level line and a quarter turn for an upright one. Level gives towardsB (0, -1),
    // which is up on the screen; upright gives (1, 0), to the right; a line falling equally in x
    // and y gives about (0.71, -0.71).
    const double slope = std::atan2(double(right.x - left.x), -double(std::abs(left.y - right.y))) - 1.570796327;
    const QPointF towardsB(std::sin(slope), right.y >= left.y ? -std::cos(slope) : std::cos(slope));
    const VCAPoint middle{(left.x + right.x) / 2, (left.y + right.y) / 2};
    // Takes a distance in pixels and returns fractions, so arrows keep their length at every
    // window size: 30 pixels up in a height of 300 is 0.1.
    const auto besideMiddle = [&](double pixels) {
        return VCAPoint{
            float(middle.x + pixels * towardsB.x() / width), float(middle.y + pixels * towardsB.y() / height)};
    };
    // Moves the arrows' starts off the line by 0, 0.5 or 1 pixel, the full pixel being for an
    // upright line.
    const double gap = int(2 * towardsB.x()) / 2.0;
    if (direction != TowardsA)
        DrawArrow(painter, besideMiddle(gap), besideMiddle(ArrowLength), width, height);
    if (direction != TowardsB)
        DrawArrow(painter, besideMiddle(-gap), besideMiddle(-ArrowLength), width, height);

    // Both sides are labelled even when one arrow is drawn. The pen is put back because a label
    // colour replaces it.
    const QPen pen = painter->pen();
    if (labels.isValid())
        painter->setPen(labels);
    VCALabelRect box;
    GetLabelRect(besideMiddle(ArrowLength), box);
    DrawLabel(painter, QStringLiteral("B"), box, width, height);
    GetLabelRect(besideMiddle(-ArrowLength), box);
    DrawLabel(painter, QStringLiteral("A"), box, width, height);
    painter->setPen(pen);
}

void CVCADrawHelper::DrawArrow(QPainter* painter, const VCAPoint& from, const VCAPoint& to, int width, int height)
{
    // Equal pixels leave the arrow without a direction.
    const QPoint start = ToPixels(from, width, height), tip = ToPixels(to, width, height);
    if (start == tip)
        return;
    // A quarter turn from the arrow's own direction, so c and s give the offsets to its sides.
    const double across = std::atan2(tip.y() - start.y(), tip.x() - start.x()) + 3.1415926 / 2;
    const double c = std::cos(across), s = std::sin(across);
    const QPoint shaft(int(HalfShaftWidth * c), int(HalfShaftWidth * s));
    const QPoint wing(int(HalfHeadWidth * c), int(HalfHeadWidth * s));
    // Steps back from the tip towards the start; along the arrow, s and c swap roles. From (200,
    // 150) up to (200, 120) the head's base lies at (200, 138).
    const QPoint head(int(tip.x() + std::abs(HeadLength * s) * (start.x() >= tip.x() ? 1 : -1)),
        int(tip.y() + std::abs(HeadLength * c) * (start.y() > tip.y() ? 1 : -1)));
    const QPoint corners[] = {
        start, start + shaft, head + shaft, head + wing, tip, head - wing, head - shaft, start - shaft};
    DrawClosed(painter, corners);
}

void CVCADrawHelper::GetLineOutline(QList<VCAPoint>& corners) const
{
    // Appends to what the list holds. Before the first line is drawn the four corners are all
    // zero.
    std::ranges::copy(m_outline, std::back_inserter(corners));
}

void CVCADrawHelper::DrawRegion(QPainter* painter, const VCARegion& region, int width, int height)
{
    if (region.count >= 2 && region.count <= VCARegion::Capacity)
        DrawClosed(painter, std::span(region.points).first(region.count), width, height);
}

void CVCADrawHelper::DrawLabel(QPainter* painter, const QString& text, const VCALabelRect& box, int width, int height)
{
    const QPoint corner = ToPixels({box.x, box.y}, width, height);
    // The far edges are summed before cutting, so the box does not lose a pixel twice: in a width
    // of 120, 58.8 + 9.6 ends at 68, which makes it 10 wide instead of 9.
    const int right = int(double(width) * box.x + double(width) * box.width);
    const int bottom = int(double(height) * box.y + double(height) * box.height);
    // In a small window the box is lower than a line of text.
    painter->drawText(QRect(corner, QSize(right - corner.x(), bottom - corner.y())),
        Qt::AlignHCenter | Qt::AlignTop | Qt::TextDontClip, text.left(LongestLabel));
}

void CVCADrawHelper::GetLabelRect(const VCAPoint& anchor, VCALabelRect& box)
{
    constexpr double NearEdge = 0.9;
    box = {anchor.x, anchor.y, 0.08f, 0.06f};
    // Near the right edge the box goes to the left of its anchor: 0.95 gives 0.87 to 0.95. Near
    // the bottom it only moves up by 0.04, and in the corner between them the right edge decides.
    if (anchor.x >= NearEdge)
        box.x -= box.width;
    else if (anchor.y >= NearEdge)
        box.y -= 0.04f;
}

bool CVCADrawHelper::IsPointOnLine(const QPoint& point, const VCALine& line, int width, int height)
{
    const QPoint a = ToPixels({line.x1, line.y1}, width, height), b = ToPixels({line.x2, line.y2}, width, height);
    if (point.x() < std::min(a.x(), b.x() - HitMargin) || point.x() >= std::max(a.x(), b.x() + HitMargin)
        || point.y() < std::min(a.y(), b.y() - HitMargin) || point.y() >= std::max(a.y(), b.y() + HitMargin))
        return false;
    const float w = float(width), h = float(height), x = float(point.x()), y = float(point.y());
    // How much longer the way between the ends becomes by passing through the point. For a line
    // from (0, 0) to (60, 80), the point (34, 37), 5 pixels off the middle, adds about 0.5 and
    // hits; (38, 34), 10 pixels off, adds about 2 and misses.
    const float detour = Distance(x, y, w * line.x1, h * line.y1) + Distance(x, y, w * line.x2, h * line.y2)
        - Distance(w * line.x1, h * line.y1, w * line.x2, h * line.y2);
    return std::abs(detour) <= 1;
}

bool CVCADrawHelper::IsPointInWindow(const QPoint& point, int width, int height)
{
    // Both far edges count as inside, matching the range that ClampPointToWindow produces.
    return point.x() >= 0 && point.x() <= width && point.y() >= 0 && point.y() <= height;
}

void CVCADrawHelper::ClampPointToWindow(QPoint& point, int width, int height)
{
    point = {std::max(0, std::min(point.x(), width)), std::max(0, std::min(point.y(), height))};
}

bool CVCADrawHelper::IsPointZero(const VCAPoint& point)
{
    return point.x == 0 && point.y == 0;
}

bool CVCADrawHelper::IsLineEmpty(const VCALine& line)
{
    // Zero stands for unset here; the (-1, -1) ends that CSmartDelegate uses for no line are not
    // empty by this test.
    return IsPointZero({line.x1, line.y1}) && IsPointZero({line.x2, line.y2});
}

bool CVCADrawHelper::IsRegionEmpty(const VCARegion& region)
{
    // Looks at all four slots, whatever count says.
    return std::ranges::all_of(region.points, IsPointZero);
}

bool CVCADrawHelper::IsRegionConvex(const VCARegion& region, int width, int height)
{
    if (region.count > VCARegion::Capacity || IsRegionEmpty(region))
        return false;
    const auto edge = [&](std::uint32_t number) {
        const VCAPoint &from = region.points[number % region.count], &to = region.points[(number + 1) % region.count];
        return ToPixels({to.x - from.x, to.y - from.y}, width, height);
    };
    for (std::uint32_t number = 0; number < region.count; ++number) {
        const QPoint in = edge(number), out = edge(number + 1);
        // With y pointing down, a clockwise turn is positive: edges (50, 0) and (0, 50) give 2500,
        // and the reverse order gives -2500. Zero passes, so corners on a straight line are
        // accepted.
        if (CrossProduct(in.x(), in.y(), out.x(), out.y()) < 0)
            return false;
    }
    return true;
}
