#include "platform/talviksdk/site/MovementSearch.h"

#include "platform/talviksdk/site/Scene.h"

#include <QPolygonF>

namespace site {

namespace {

constexpr std::int64_t Second = 1000, PictureInterval = 40;

class Watch {
public:
    Watch(const RecordedWalker& walker, const TALV_MOVEMENT_AREA& area)
        : m_walker(walker)
        , m_area(area)
    {
        for (const TALV_POINT& corner : area.region)
            m_region << QPointF(corner.x, corner.y);
    }

    bool SeesAnything(std::int64_t second) const
    {
        for (std::int64_t time = second * Second; time < (second + 1) * Second; time += PictureInterval) {
            if (SeesAt(time))
                return true;
        }
        return false;
    }

private:
    bool SeesAt(std::int64_t time) const
    {
        if (m_area.line.empty() && m_area.region.empty())
            return IsInCells(time);
        return (!m_area.line.empty() && CrossesLine(time)) || IsInRegion(time);
    }

    bool IsInCells(std::int64_t time) const
    {
        const QRectF body = m_walker.Body(time);
        const double width = 1.0 / m_area.Columns, height = 1.0 / m_area.Rows;
        const int left = std::max(int(body.left() / width), 0),
                  right = std::min(int(body.right() / width), m_area.Columns - 1);
        for (int row = int(body.top() / height); row <= int(body.bottom() / height); ++row) {
            for (int column = left; column <= right; ++column) {
                if (m_area.cells[row][column]
                    && m_walker.Shows(body & QRectF(column * width, row * height, width, height)))
                    return true;
            }
        }
        return false;
    }

    bool CrossesLine(std::int64_t time) const
    {
        const auto [from, to] = std::pair(m_area.line.front(), m_area.line.back());
        const QPointF now = m_walker.Body(time).center(), next = m_walker.Body(time + PictureInterval).center();
        return QLineF(from.x, from.y, to.x, to.y).intersects({now, next}) == QLineF::BoundedIntersection
            && m_walker.Shows({now, now});
    }

    bool IsInRegion(std::int64_t time) const
    {
        const QPointF middle = m_walker.Body(time).center();
        return m_region.containsPoint(middle, Qt::OddEvenFill) && m_walker.Shows({middle, middle});
    }

    const RecordedWalker& m_walker;
    const TALV_MOVEMENT_AREA& m_area;
    QPolygonF m_region;
};

} // namespace

std::vector<TALV_RECORDING> FindMovement(const Description& device, const Camera& camera,
    const std::vector<TALV_RECORDING>& files, std::int64_t begin, std::int64_t end, const TALV_MOVEMENT_AREA& area)
{
    const RecordedWalker walker(device, camera);
    const Watch watch(walker, area);
    std::vector<TALV_RECORDING> parts;
    for (const TALV_RECORDING& file : files) {
        const std::uint64_t bytesASecond = file.bytes / std::uint64_t(file.end - file.begin);
        bool hasMoved = false;
        for (std::int64_t second = std::max(file.begin, begin); second < std::min(file.end, end); ++second) {
            const bool moves = watch.SeesAnything(second);
            if (moves && !hasMoved)
                parts.push_back({file.name, second, second, file.kind, file.locked, 0});
            if (moves) {
                ++parts.back().end;
                parts.back().bytes += bytesASecond;
            }
            hasMoved = moves;
        }
    }
    return parts;
}

} // namespace site
