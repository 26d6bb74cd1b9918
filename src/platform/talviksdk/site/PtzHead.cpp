#include "platform/talviksdk/site/PtzHead.h"

#include <QString>

#include <algorithm>
#include <cmath>

namespace site {

static constexpr double MostZoom = 8;

double NearestPan(double pan, double from)
{
    return from + std::remainder(pan - from, FullCircle);
}

static PtzPosition WithinLimits(const PtzPosition& position)
{
    return {position.pan, std::clamp(position.tilt, 0.0, ViewHeight), std::clamp(position.zoom, 1.0, MostZoom)};
}

static double Seconds(PtzHead::Time from, PtzHead::Time to)
{
    return double(std::max<PtzHead::Time>(to - from, 0)) / 1000;
}

PtzPosition PtzHead::PositionOnPath(Time elapsed) const
{
    const Time round = m_path.back().time - GlideTime;
    if (m_again && elapsed > GlideTime && round > 0)
        elapsed = GlideTime + (elapsed - GlideTime) % round;
    const auto to = std::ranges::upper_bound(m_path, elapsed, {}, &Waypoint::time);
    if (to == m_path.end())
        return m_path.back().position;
    const Waypoint& from = *std::prev(to);
    const double share = double(elapsed - from.time) / double(to->time - from.time);
    return {std::lerp(from.position.pan, to->position.pan, share),
        std::lerp(from.position.tilt, to->position.tilt, share),
        std::lerp(from.position.zoom, to->position.zoom, share)};
}

PtzPosition PtzHead::PositionAt(Time now) const
{
    if (!m_path.empty())
        return PositionOnPath(std::max<Time>(now - m_pathBegin, 0));
    const double seconds = Seconds(m_since, now);
    const PtzPosition& from = m_view.position;
    PtzPosition position{
        from.pan + m_panRate * seconds, from.tilt + m_tiltRate * seconds, from.zoom + m_zoomRate * seconds};
    if (m_target) {
        const QPointF target = m_target(now);
        const double share = std::min(seconds * 1000 / GlideTime, 1.0);
        position.pan = std::lerp(from.pan, NearestPan(target.x(), from.pan), share);
        position.tilt = std::lerp(from.tilt, target.y(), share);
    }
    return WithinLimits(position);
}

PtzView PtzHead::ViewAt(Time now) const
{
    PtzView view = m_view;
    view.position = PositionAt(now);
    view.position.pan -= std::floor(view.position.pan / FullCircle) * FullCircle;
    view.focus = std::clamp(view.focus + m_focusRate * Seconds(m_since, now), -1.0, 1.0);
    view.iris = std::clamp(view.iris + m_irisRate * Seconds(m_since, now), -1.0, 1.0);
    return view;
}

std::string PtzHead::Describe(Time now) const
{
    const PtzView view = ViewAt(now);
    const bool onPath = !m_path.empty() && (m_again || now - m_pathBegin < m_path.back().time);
    const bool driven = m_panRate != 0 || m_tiltRate != 0 || m_zoomRate != 0 || m_focusRate != 0 || m_irisRate != 0;
    const PtzPosition& at = view.position;
    return QString::asprintf("pan %.1f tilt %.1f zoom %.1f", at.pan, at.tilt, at.zoom).toStdString()
        + (onPath || driven || m_target ? " moving" : " still") + (view.light ? " light" : "")
        + (view.wiper ? " wiper" : "") + (m_autoPan ? " auto-pan" : "") + (m_target ? " tracking" : "");
}

// Makes the present the point from which all is reckoned.
void PtzHead::Settle(Time now)
{
    const PtzPosition position = PositionAt(now);
    m_view = ViewAt(now);
    m_view.position = position;
    m_since = now;
    if (m_recording)
        m_recording->push_back({std::max(now - m_recordingBegin, m_recording->back().time), position});
}

void PtzHead::Halt(Time now)
{
    Settle(now);
    m_panRate = m_tiltRate = 0;
    m_autoPan = false;
    m_target = nullptr;
    m_path.clear();
}

void PtzHead::Turn(Time now, double panRate, double tiltRate)
{
    Halt(now);
    m_panRate = panRate;
    m_tiltRate = tiltRate;
}

void PtzHead::AutoPan(Time now, double panRate)
{
    Turn(now, panRate, 0);
    m_autoPan = panRate != 0;
}

void PtzHead::Zoom(Time now, double rate)
{
    if (rate != 0 && (m_autoPan || !m_path.empty()))
        Halt(now);
    Settle(now);
    m_zoomRate = rate;
}

void PtzHead::Focus(Time now, double rate)
{
    Settle(now);
    m_focusRate = rate;
}

void PtzHead::Iris(Time now, double rate)
{
    Settle(now);
    m_irisRate = rate;
}

void PtzHead::Follow(Time now, PtzPath path, bool again)
{
    Halt(now);
    m_zoomRate = 0;
    const double firstPan = path.front().position.pan, turns = NearestPan(firstPan, m_view.position.pan) - firstPan;
    for (Waypoint& point : path) {
        point.time += GlideTime;
        point.position.pan += turns;
    }
    path.insert(path.begin(), {0, m_view.position});
    m_path = std::move(path);
    m_pathBegin = now;
    m_again = again;
}

void PtzHead::GlideTo(Time now, const PtzPosition& position)
{
    Follow(now, {{0, WithinLimits(position)}}, false);
}

void PtzHead::RunAround(Time now, PtzPath path)
{
    Waypoint home{path.back().time, path.front().position};
    home.position.pan = NearestPan(home.position.pan, path.back().position.pan);
    if (home.position != path.back().position) {
        home.time += GlideTime;
        path.push_back(home);
    }
    Follow(now, std::move(path), true);
}

void PtzHead::Track(Time now, Target target)
{
    Halt(now);
    m_target = std::move(target);
}

void PtzHead::Sharpen(Time now)
{
    Focus(now, 0);
    m_view.focus = 0;
}

void PtzHead::ResetLens(Time now)
{
    Halt(now);
    m_zoomRate = m_focusRate = m_irisRate = m_view.focus = m_view.iris = 0;
    m_view.position.zoom = 1;
}

void PtzHead::BeginRecording(Time now)
{
    m_recording.reset();
    Halt(now);
    m_recording = PtzPath{{0, m_view.position}};
    m_recordingBegin = now;
}

std::optional<PtzPath> PtzHead::EndRecording(Time now)
{
    Settle(now);
    return std::exchange(m_recording, std::nullopt);
}

} // namespace site
