/*
 * Stores the intrusion regions and gives the rule handler base access to their corners, which are
 * fractions of the picture. The stored numbers stay as they were set; GetPoints limits only the
 * copy it returns, and SetPoints is what replaces a region. Hit test, drawing and the adding of
 * corners all read through GetPoints.
 */
#include "ui/EventAreas/EnterRegionHandler.h"

#include "SentrelPlayWindow/overlays/VCADrawHelper.h"

#include <QPolygon>

void CEnterRegionHandler::SetRegions(const EventAreaRegions& regions)
{
    m_regions = regions;
    EndGesture();
}

CRuleHandler::Points CEnterRegionHandler::GetPoints(int index) const
{
    const EventAreaRegion& region = m_regions[index];
    // The count comes from outside and may exceed the array, so it is capped before anything is
    // copied.
    Points points(std::min(region.pointCount, VCARegion::Capacity));
    std::transform(region.points.begin(), region.points.begin() + points.size(), points.begin(), Bound);
    return points;
}

void CEnterRegionHandler::SetPoints(int index, const Points& points)
{
    // Replaces the whole region, so the places after the last point are zero and no old corner
    // remains.
    m_regions[index] = {.pointCount = std::uint32_t(points.size())};
    std::ranges::copy(points, m_regions[index].points.begin());
}

bool CEnterRegionHandler::IsHit(int index, const QPoint& point) const
{
    QPolygon polygon;
    // Corners become pixels, cut to whole numbers: 0.5 of a width of 704 is 352. A region without
    // corners gives an empty polygon, which no point hits.
    for (const PicturePointStruct& corner : GetPoints(index))
        polygon.append({int(double(corner.x) * GetSize().width()), int(double(corner.y) * GetSize().height())});
    return polygon.containsPoint(point, Qt::WindingFill);
}

bool CEnterRegionHandler::OnDrawRelease(const PicturePointStruct& point)
{
    Points points = GetPoints(GetCurrent());
    // With all corners entered, this click adds none and true reports the end of the drawing.
    if (points.size() == VCARegion::Capacity)
        return true;
    points.append(point);
    SetPoints(GetCurrent(), points);
    return false;
}

void CEnterRegionHandler::Draw(QPainter& painter) const
{
    for (int index = 0; index < EventAreaCount; ++index) {
        VCARegion region;
        for (const PicturePointStruct& corner : GetPoints(index))
            region.points[region.count++] = {corner.x, corner.y};
        UsePenOf(painter, index);
        CVCADrawHelper::DrawRegion(&painter, region, GetSize().width(), GetSize().height());
        if (region.count > 0)
            DrawLabel(painter, index, {region.points[0].x, region.points[0].y});
        else if (index == GetCurrent() && GetDrawState() == AreaDrawState::Draw)
            DrawLabel(painter, index, m_pointer);
    }
}
