#pragma once

#include <QPointF>

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace site {

// In degrees. The last two are what a camera sees without zoom.
constexpr double FullCircle = 360, ViewWidth = 120, ViewHeight = 90;

struct PtzPosition { // at first that of home
    double pan = FullCircle / 2; // to the right
    double tilt = ViewHeight / 2; // downwards
    double zoom = 1;

    bool operator==(const PtzPosition&) const = default;
};

struct PtzView {
    PtzPosition position;
    double focus = 0; // these two from -1 to 1; 0 is right
    double iris = 0;
    bool light = false;
    bool wiper = false;
};

struct Waypoint {
    std::int64_t time = 0; // since the beginning of its path
    PtzPosition position; // the pan may lie beyond a circle: it tells which way round the head goes
};
using PtzPath = std::vector<Waypoint>;

// Where a camera looks, as a function of the time and the last command: nothing ticks. Times are in milliseconds.
class PtzHead {
public:
    using Time = std::int64_t;
    using Target = std::function<QPointF(Time)>; // pan and tilt

    static constexpr Time GlideTime = 800;

    PtzView ViewAt(Time now) const;
    bool IsAutoPanning() const { return m_autoPan; }
    bool IsTracking() const { return m_target != nullptr; }
    // As in "pan 180.0 tilt 45.0 zoom 1.0 moving light".
    std::string Describe(Time now) const;

    // Rates are per second, 0 stops. What moves the head takes it from a path, a target or auto pan.
    void Turn(Time now, double panRate, double tiltRate);
    void AutoPan(Time now, double panRate);
    void Zoom(Time now, double rate);
    void Focus(Time now, double rate);
    void Iris(Time now, double rate);
    void GlideTo(Time now, const PtzPosition& position);
    void RunAround(Time now, PtzPath path); // glides to its beginning and follows it again and again
    void Track(Time now, Target target);
    void Halt(Time now);

    void SetLight(bool on) { m_view.light = on; }
    void SetWiper(bool on) { m_view.wiper = on; }
    void Sharpen(Time now);
    void ResetLens(Time now);

    void BeginRecording(Time now);
    std::optional<PtzPath> EndRecording(Time now);

private:
    PtzPosition PositionAt(Time now) const; // with its pan not brought into the circle
    PtzPosition PositionOnPath(Time elapsed) const;
    void Settle(Time now);
    void Follow(Time now, PtzPath path, bool again);

    PtzView m_view;
    Time m_since = 0; // of the view
    double m_panRate = 0, m_tiltRate = 0, m_zoomRate = 0, m_focusRate = 0, m_irisRate = 0;
    bool m_autoPan = false;
    Target m_target;

    PtzPath m_path; // its first leg is the glide
    Time m_pathBegin = 0;
    bool m_again = false;

    std::optional<PtzPath> m_recording;
    Time m_recordingBegin = 0;
};

// The same direction, the shorter way round from there.
double NearestPan(double pan, double from);

} // namespace site
