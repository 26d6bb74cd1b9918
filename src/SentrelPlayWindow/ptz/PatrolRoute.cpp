#include "SentrelPlayWindow/ptz/PatrolRoute.h"

#include "SentrelPlayWindow/ptz/PTZErrand.h"

CPatrolRoute::CPatrolRoute(int route)
    : m_route(route)
{
}

std::optional<CPatrolRoute> CPatrolRoute::Read(CPTZErrand& errand, int route, bool fishEye)
{
    CPatrolRoute result(route);
    if (fishEye ? result.ReadFishEyePoints(errand) : result.ReadPoints(errand))
        return result;
    return std::nullopt;
}

bool CPatrolRoute::ReadPoints(CPTZErrand& errand)
{
    TALV_CRUISE_RET record{};
    if (!errand.GetCruise(m_route, &record))
        return false;
    for (int place = 0; place < TALV_MAX_POINTS && !record.points[place].IsEnd(); ++place) {
        const TALV_CRUISE_POINT& point = record.points[place];
        if (point.Preset() > 0)
            m_points.push_back({point.Preset(), point.dwell, point.speed, place + 1});
    }
    return true;
}

// Paths and presets count from 0 there.
bool CPatrolRoute::ReadFishEyePoints(CPTZErrand& errand)
{
    std::vector<Livora::FishEyeCruisePathInfo> paths;
    if (!errand.GetAllCruisePaths(paths))
        return false;
    const auto path = std::ranges::find(paths, m_route - 1, &Livora::FishEyeCruisePathInfo::path);
    if (path == paths.end())
        return true;
    for (const Livora::FishEyeCruisePoint& point : path->points) {
        if (IsFull() || (point.dwell == 0 && point.speed == 0))
            break;
        m_points.push_back({point.preset + 1, point.dwell, point.speed, int(m_points.size()) + 1});
    }
    return true;
}

bool CPatrolRoute::IsFull() const
{
    return std::ssize(m_points) >= TALV_MAX_POINTS;
}

bool CPatrolRoute::Append(CPTZErrand& errand, PatrolPoint point) const
{
    point.number = m_points.empty() ? 1 : m_points.back().number + 1;
    if (point.number > TALV_MAX_POINTS) { // the free numbers lie in gaps
        std::size_t place = 0;
        while (place < m_points.size() && m_points[place].number == int(place) + 1)
            ++place;
        point.number = MoveUp(errand, place, int(place) + 1);
    }
    return point.number <= TALV_MAX_POINTS && Insert(errand, point);
}

bool CPatrolRoute::Modify(CPTZErrand& errand, std::size_t place, PatrolPoint point) const
{
    point.number = m_points[place].number;
    return SetPatrolPoint(errand, point);
}

bool CPatrolRoute::Delete(CPTZErrand& errand, std::size_t place) const
{
    if (!Erase(errand, m_points[place]))
        return false;
    MoveUp(errand, place + 1, m_points[place].number);
    return true;
}

// Gives the points from this place on the numbers from this one on, and answers the first free one behind them.
// A point that can't be deleted stays where it is, with all behind it; one that can't be written costs only itself.
int CPatrolRoute::MoveUp(CPTZErrand& errand, std::size_t place, int number) const
{
    std::size_t end = place;
    while (end < m_points.size() && Erase(errand, m_points[end]))
        ++end;
    for (; place < end; ++place) {
        PatrolPoint point = m_points[place];
        point.number = number;
        if (Insert(errand, point))
            ++number;
    }
    return end == m_points.size() ? number : m_points.back().number + 1;
}

bool CPatrolRoute::SetPatrolPoint(CPTZErrand& errand, const PatrolPoint& point) const
{
    return errand.Cruise(TALV_PTZ_POINT_PRESET, m_route, point.number, point.preset)
        && errand.Cruise(TALV_PTZ_POINT_DWELL, m_route, point.number, point.dwell)
        && errand.Cruise(TALV_PTZ_POINT_SPEED, m_route, point.number, point.speed);
}

bool CPatrolRoute::Insert(CPTZErrand& errand, const PatrolPoint& point) const
{
    if (!errand.Cruise(TALV_PTZ_BEFORE_POINT, m_route, point.number, point.preset) || !SetPatrolPoint(errand, point))
        return false;
    errand.Cruise(TALV_PTZ_AFTER_POINT, m_route, point.number, point.preset); // the point stands without it
    return true;
}

bool CPatrolRoute::Erase(CPTZErrand& errand, const PatrolPoint& point) const
{
    return errand.Cruise(TALV_PTZ_DELETE_POINT, m_route, point.number, 1);
}
