#include "platform/talviksdk/site/Recordings.h"

#include <QDateTime>

namespace site {

static constexpr std::int64_t Hour = 3600, Day = 24 * Hour;

static bool Records(const Camera& camera)
{
    return camera.recorded && camera.kind != Camera::Zero;
}

static std::int64_t Oldest(std::int64_t now)
{
    return (now - 7 * Day) / Hour * Hour;
}

static int SecondOfDay(std::int64_t time)
{
    return QDateTime::fromSecsSinceEpoch(time).time().msecsSinceStartOfDay() / 1000;
}

static bool IsInGap(const Camera& camera, std::int64_t time)
{
    if (camera.gapEnd == 0)
        return false;
    const int second = SecondOfDay(time);
    return second >= camera.gapBegin && second < camera.gapEnd;
}

bool IsRecorded(const Camera& camera, std::int64_t time, std::int64_t now)
{
    return Records(camera) && time >= Oldest(now) && time <= now && !IsInGap(camera, time);
}

// The next full hour, or the edge of the gap before it.
static std::int64_t NextCut(const Camera& camera, std::int64_t time)
{
    const std::int64_t fullHour = (time / Hour + 1) * Hour;
    if (camera.gapEnd == 0)
        return fullHour;
    const int edge = IsInGap(camera, time) ? camera.gapEnd : camera.gapBegin;
    return std::min(fullHour, time + (edge - SecondOfDay(time) + Day) % Day);
}

std::vector<TALV_RECORDING> FindRecordings(const Camera& camera, std::int64_t begin, std::int64_t end, std::int64_t now)
{
    constexpr int Kinds = 4, BytesASecond = 64000;
    std::vector<TALV_RECORDING> files;
    if (!Records(camera))
        return files;
    for (std::int64_t from = std::max(begin / Hour * Hour, Oldest(now)); from < std::min(end, now);) {
        const std::int64_t to = std::min(NextCut(camera, from), now);
        if (to > begin && !IsInGap(camera, from)) {
            const QString time = QDateTime::fromSecsSinceEpoch(from).toString("yyyyMMddhhmmss");
            files.push_back({"ch" + std::to_string(camera.number) + "_" + time.toStdString(), from, to,
                int(from / Hour % Kinds) + 1, false, std::uint64_t(to - from) * BytesASecond});
        }
        from = to;
    }
    return files;
}

} // namespace site
