#pragma once

#include <optional>
#include <vector>

class CPTZCommandHelper;

struct PatrolPoint {
    int preset = 0;
    int dwell = 0; // seconds
    int speed = 0;
    int number = 0; // on the camera, from 1; there may be gaps
};

// One patrol route of a camera, as it was when it was read. After a change, also one that failed, it is read again.
class CPatrolRoute {
public:
    // Routes count from 1. Nothing when the camera doesn't answer.
    static std::optional<CPatrolRoute> Read(CPTZCommandHelper& commands, int route, bool fishEye);

    const std::vector<PatrolPoint>& GetPoints() const { return m_points; }
    bool IsFull() const;

    // True when the camera has taken the change. Places count from 0.
    bool Append(PatrolPoint point) const;
    bool Modify(std::size_t place, PatrolPoint point) const;
    // The points behind it move up.
    bool Delete(std::size_t place) const;

private:
    CPatrolRoute(CPTZCommandHelper& commands, int route);

    bool ReadPoints();
    bool ReadFishEyePoints();
    bool SetPatrolPoint(const PatrolPoint& point) const;
    bool Insert(const PatrolPoint& point) const;
    bool Erase(const PatrolPoint& point) const;
    int MoveUp(std::size_t place, int number) const;

    CPTZCommandHelper* m_commands;
    int m_route;
    std::vector<PatrolPoint> m_points;
};
