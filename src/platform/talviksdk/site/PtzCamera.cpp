#include "platform/talviksdk/site/PtzCamera.h"

#include "platform/talviksdk/site/Abilities.h"
#include "platform/talviksdk/site/Scene.h"

#include <QDateTime>

#include <cmath>
#include <cstring>

namespace site {

static constexpr int Patterns = 4;
static constexpr double DegreesPerSpeed = 5; // each second

struct PtzCamera::Memory {
    struct Preset {
        std::int64_t isSet;
        PtzPosition position;
        char name[sizeof(TALV_PRESET_NAME::name)];
    };
    struct Pattern {
        std::int64_t count;
        Waypoint points[128];
    };

    static constexpr std::int64_t Written = 1;
    static RecordKind Kind() { return {PtzRecord, PtzRecord, sizeof(Memory), RecordKind::Channel, false, false}; }

    std::int64_t mark; // tells it from a record that nobody has written
    Preset presets[TALV_MAX_PRESETS];
    TALV_CRUISE_RET routes[TALV_MAX_ROUTES];
    Pattern patterns[Patterns];
};

static bool IsWithin(int number, int last)
{
    return number >= 1 && number <= last;
}

PtzCamera::PtzCamera(Device& device, const Camera& camera)
    : m_device(device)
    , m_camera(camera)
    , m_head(device.heads[camera.number])
    , m_now(QDateTime::currentMSecsSinceEpoch())
    , m_memory(std::make_unique<Memory>())
{
    const QByteArray record = device.Record(Memory::Kind(), camera.number);
    if (std::memcmp(record.constData(), &Memory::Written, sizeof Memory::Written) == 0)
        std::memcpy(static_cast<void*>(m_memory.get()), record.constData(), sizeof(Memory));
}

PtzCamera::~PtzCamera() = default;

int PtzCamera::Keep()
{
    m_memory->mark = Memory::Written;
    const QByteArray record(reinterpret_cast<const char*>(m_memory.get()), sizeof(Memory));
    return m_device.Store(Memory::Kind(), m_camera.number, record) ? 0 : TALV_ERROR_REFUSED;
}

int PtzCamera::Command(unsigned command, int a, int b, int c)
{
    switch (command) {
    case TALV_PTZ_SET_PRESET:
    case TALV_PTZ_CLEAR_PRESET:
    case TALV_PTZ_GOTO_PRESET:
        return Preset(command, a);
    case TALV_PTZ_RECORD_PATTERN:
    case TALV_PTZ_END_PATTERN_RECORDING:
    case TALV_PTZ_RUN_PATTERN:
    case TALV_PTZ_DELETE_PATTERN:
    case TALV_PTZ_DELETE_ALL_PATTERNS:
        return Pattern(command, a == 0 ? 1 : a);
    case TALV_PTZ_POINT_PRESET:
    case TALV_PTZ_POINT_DWELL:
    case TALV_PTZ_POINT_SPEED:
    case TALV_PTZ_DELETE_POINT:
    case TALV_PTZ_RUN_ROUTE:
    case TALV_PTZ_BEFORE_POINT:
    case TALV_PTZ_AFTER_POINT:
        return Route(command, a, b, c);
    case TALV_PTZ_STOP_PATTERN:
    case TALV_PTZ_STOP_ROUTE:
        m_head.Halt(m_now);
        return 0;
    case TALV_PTZ_LIGHT:
        m_head.SetLight(a == 0);
        return 0;
    case TALV_PTZ_WIPER:
        m_head.SetWiper(a == 0);
        return 0;
    case TALV_PTZ_FOCUS_ONE_PUSH:
        m_head.Sharpen(m_now);
        return 0;
    case TALV_PTZ_RESET_LENS:
        m_head.ResetLens(m_now);
        return 0;
    case TALV_PTZ_TRACKING:
        m_head.Track(m_now, a != 0 ? FindWalker(m_device.What(), m_camera) : nullptr);
        return 0;
    default:
        return Drive(command, a != 0, b);
    }
}

int PtzCamera::Drive(unsigned command, bool stop, int speed)
{
    constexpr int MostSpeed = 7;
    constexpr QPoint Directions[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}, {-1, -1}, {1, -1}, {-1, 1}, {1, 1}};
    struct Lens {
        void (PtzHead::*move)(PtzHead::Time, double);
        double rate; // for each step of speed
    };
    constexpr Lens Lenses[] = {{&PtzHead::Zoom, 0.4}, {&PtzHead::Zoom, -0.4}, {&PtzHead::Focus, -0.1},
        {&PtzHead::Focus, 0.1}, {&PtzHead::Iris, 0.1}, {&PtzHead::Iris, -0.1}};

    const bool ofLens = command >= TALV_PTZ_ZOOM_IN && command <= TALV_PTZ_IRIS_CLOSE;
    if (!ofLens && (command < TALV_PTZ_UP || command > TALV_PTZ_AUTO_PAN))
        return TALV_ERROR_NOT_SUPPORTED;
    if (!stop && !IsWithin(speed, MostSpeed))
        return TALV_ERROR_REFUSED;
    const double pace = stop ? 0 : speed;
    if (ofLens) {
        const Lens& lens = Lenses[command - TALV_PTZ_ZOOM_IN];
        (m_head.*lens.move)(m_now, pace * lens.rate);
    } else if (command == TALV_PTZ_AUTO_PAN) {
        m_head.AutoPan(m_now, pace * DegreesPerSpeed);
    } else {
        const QPointF rate = QPointF(Directions[command - TALV_PTZ_UP]) * pace * DegreesPerSpeed;
        m_head.Turn(m_now, rate.x(), rate.y());
    }
    return 0;
}

int PtzCamera::Preset(unsigned command, int number)
{
    if (!IsWithin(number, TALV_MAX_PRESETS))
        return TALV_ERROR_REFUSED;
    Memory::Preset& preset = m_memory->presets[number - 1];
    if (command == TALV_PTZ_GOTO_PRESET) {
        if (!preset.isSet)
            return TALV_ERROR_REFUSED;
        m_head.GlideTo(m_now, preset.position);
        return 0;
    }
    preset.isSet = command == TALV_PTZ_SET_PRESET;
    preset.position = Position();
    if (!preset.isSet)
        std::ranges::fill(preset.name, '\0');
    return Keep();
}

int PtzCamera::Pattern(unsigned command, int number)
{
    if (command == TALV_PTZ_DELETE_ALL_PATTERNS) {
        std::ranges::fill(m_memory->patterns, Memory::Pattern{});
        return Keep();
    }
    if (!IsWithin(number, Patterns))
        return TALV_ERROR_REFUSED;
    Memory::Pattern& pattern = m_memory->patterns[number - 1];
    switch (command) {
    case TALV_PTZ_RECORD_PATTERN:
        m_head.BeginRecording(m_now);
        return 0;
    case TALV_PTZ_END_PATTERN_RECORDING:
        if (const std::optional<PtzPath> path = m_head.EndRecording(m_now)) {
            pattern.count = std::min(std::ssize(*path), std::ssize(pattern.points));
            std::copy_n(path->begin(), pattern.count, pattern.points);
            return Keep();
        }
        return 0;
    case TALV_PTZ_RUN_PATTERN:
        if (pattern.count < 1 || pattern.count > std::ssize(pattern.points))
            return TALV_ERROR_REFUSED;
        m_head.RunAround(m_now, PtzPath(pattern.points, pattern.points + pattern.count));
        return 0;
    default:
        pattern = {};
        return Keep();
    }
}

int PtzCamera::Route(unsigned command, int route, int point, int value)
{
    if (!IsWithin(route, TALV_MAX_ROUTES))
        return TALV_ERROR_REFUSED;
    if (command == TALV_PTZ_RUN_ROUTE)
        return RunRoute(m_memory->routes[route - 1]);
    if (!IsWithin(point, TALV_MAX_POINTS))
        return TALV_ERROR_REFUSED;
    TALV_CRUISE_POINT& stop = m_memory->routes[route - 1].points[point - 1];
    switch (command) {
    case TALV_PTZ_POINT_PRESET:
        if (!IsWithin(value, TALV_MAX_PRESETS))
            return TALV_ERROR_REFUSED;
        stop.preset = std::uint8_t(value);
        stop.mark = value == TALV_MAX_PRESETS ? TALV_CRUISE_POINT::Preset256 : TALV_CRUISE_POINT::End;
        return Keep();
    case TALV_PTZ_POINT_DWELL:
    case TALV_PTZ_POINT_SPEED:
        if (!std::in_range<std::uint8_t>(value))
            return TALV_ERROR_REFUSED;
        (command == TALV_PTZ_POINT_DWELL ? stop.dwell : stop.speed) = std::uint8_t(value);
        return Keep();
    case TALV_PTZ_DELETE_POINT:
        stop = {};
        return Keep();
    default:
        return 0;
    }
}

// Points whose preset is not set are passed over.
int PtzCamera::RunRoute(const TALV_CRUISE_RET& route)
{
    PtzPath path;
    for (const TALV_CRUISE_POINT& point : route.points) {
        const int preset = point.Preset();
        if (preset == 0 || !m_memory->presets[preset - 1].isSet)
            continue;
        Waypoint arrival{0, m_memory->presets[preset - 1].position};
        if (!path.empty()) {
            const PtzPosition& from = path.back().position;
            arrival.position.pan = NearestPan(arrival.position.pan, from.pan);
            const double way = std::hypot(arrival.position.pan - from.pan, arrival.position.tilt - from.tilt);
            const double rate = DegreesPerSpeed * std::max<int>(point.speed, 1);
            arrival.time = path.back().time + std::max(PtzHead::Time(1000 * way / rate), PtzHead::GlideTime / 2);
        }
        path.push_back(arrival);
        path.push_back({arrival.time + 1000 * point.dwell, arrival.position});
    }
    if (path.empty())
        return TALV_ERROR_REFUSED;
    m_head.RunAround(m_now, std::move(path));
    return 0;
}

// With this point, in fractions of the picture, in the middle.
PtzPosition PtzCamera::LookingAt(double x, double y) const
{
    const PtzPosition now = Position();
    return {now.pan + (x - 0.5) * ViewWidth / now.zoom, now.tilt + (y - 0.5) * ViewHeight / now.zoom, now.zoom};
}

int PtzCamera::ZoomTo(const TALV_POINT_FRAME& box)
{
    constexpr double Scale = 255;
    if (std::min({box.x1, box.y1, box.x2, box.y2}) < 0 || std::max({box.x1, box.y1, box.x2, box.y2}) > Scale)
        return TALV_ERROR_REFUSED;
    PtzPosition position = LookingAt((box.x1 + box.x2) / Scale / 2, (box.y1 + box.y2) / Scale / 2);
    if (const double share = std::max(std::abs(box.x2 - box.x1), std::abs(box.y2 - box.y1)) / Scale; share > 0)
        position.zoom *= box.x2 < box.x1 ? share : 1 / share;
    m_head.GlideTo(m_now, position);
    return 0;
}

// Only the figure moves: anything else is followed by looking at it.
int PtzCamera::FollowPoint(double x, double y)
{
    constexpr double Near = 12; // degrees
    if (!(x >= 0 && x <= 1 && y >= 0 && y <= 1))
        return TALV_ERROR_REFUSED;
    const PtzPosition point = LookingAt(x, y);
    PtzHead::Target walker = FindWalker(m_device.What(), m_camera);
    const QPointF figure = walker(m_now);
    if (std::hypot(NearestPan(figure.x(), point.pan) - point.pan, figure.y() - point.tilt) < Near)
        m_head.Track(m_now, std::move(walker));
    else
        m_head.GlideTo(m_now, point);
    return 0;
}

TALV_PTZ_STATE PtzCamera::State() const
{
    const PtzView view = m_head.ViewAt(m_now);
    return {float(view.position.pan), float(view.position.tilt), float(view.position.zoom), view.light, view.wiper,
        m_head.IsAutoPanning(), m_head.IsTracking()};
}

int PtzCamera::ReadRoute(int route, TALV_CRUISE_RET& points) const
{
    if (!IsWithin(route, TALV_MAX_ROUTES))
        return TALV_ERROR_REFUSED;
    points = m_memory->routes[route - 1];
    bool othersFollow = false;
    for (auto point = std::rbegin(points.points); point != std::rend(points.points); ++point) {
        if (point->Preset() > 0)
            othersFollow = true;
        else
            *point = {0, 0, 0, othersFollow ? TALV_CRUISE_POINT::Deleted : TALV_CRUISE_POINT::End};
    }
    return 0;
}

// It does what its document says.
bool PtzCamera::KeepsNames() const
{
    constexpr unsigned PtzDocument = 17;
    const QByteArray request =
        "<PTZAbility><channelNO>" + QByteArray::number(m_camera.number) + "</channelNO></PTZAbility>";
    return AbilityDocument(m_device.What(), PtzDocument, request).value_or("").contains("<nameLen");
}

int PtzCamera::ReadNames(std::span<TALV_PRESET_NAME> names) const
{
    if (!KeepsNames())
        return TALV_ERROR_NOT_SUPPORTED;
    for (std::size_t i = 0; i < names.size(); ++i) {
        names[i] = {sizeof(TALV_PRESET_NAME), std::uint16_t((i + 1) % TALV_MAX_PRESETS)};
        std::ranges::copy(m_memory->presets[i].name, names[i].name);
    }
    return 0;
}

int PtzCamera::WriteNames(std::span<const TALV_PRESET_NAME> names)
{
    if (!KeepsNames())
        return TALV_ERROR_NOT_SUPPORTED;
    for (const TALV_PRESET_NAME& name : names) {
        const int number = name.number == 0 ? TALV_MAX_PRESETS : name.number;
        if (name.size != sizeof name || number > TALV_MAX_PRESETS)
            return TALV_ERROR_REFUSED;
        Memory::Preset& preset = m_memory->presets[number - 1];
        std::ranges::copy(name.name, preset.name);
        if (!std::exchange(preset.isSet, true))
            preset.position = Position();
    }
    return Keep();
}

} // namespace site
