#pragma once

#include <optional>
#include <vector>

class CPTZErrand;

struct PatrolPoint {
    int preset = 0;
    int dwell = 0; // seconds
    int speed = 0;
    int number = 0; // on the camera, from 1; there may be gaps
};

// One patrol route of a camera, as it was when it was read. After a change, also one that failed, it is read again.
// What takes an errand waits for the device.
class CPatrolRoute {
public:
    // Routes count from 1. Nothing when the camera doesn't answer.
    static std::optional<CPatrolRoute> Read(CPTZErrand& errand, int route, bool fishEye);

    const std::vector<PatrolPoint>& GetPoints() const { return m_points; }
    bool IsFull() const;

    // True when the camera has taken the change. Places count from 0.
    bool Append(CPTZErrand& errand, PatrolPoint point) const;
    bool Modify(CPTZErrand& errand, std::size_t place, PatrolPoint point) const;
    // The points behind it move up.
    bool Delete(CPTZErrand& errand, std::size_t place) const;

private:
    explicit CPatrolRoute(int route);

    bool ReadPoints(CPTZErrand& errand);
    bool ReadFishEyePoints(CPTZErrand& errand);
    bool SetPatrolPoint(CPTZErrand& errand, const PatrolPoint& point) const;
    bool Insert(CPTZErrand& errand, const PatrolPoint& point) const;
    bool Erase(CPTZErrand& errand, const PatrolPoint& point) const;
    int MoveUp(CPTZErrand& errand, std::size_t place, int number) const;

    int m_route;
    std::vector<PatrolPoint> m_points;
};
