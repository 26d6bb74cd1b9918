#include "platform/talviksdk/site/Recordings.h"

#include <QDateTime>

#include <algorithm>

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
    const int second = SecondOfDay(time);
    return std::ranges::any_of(
        camera.gaps, [second](const auto& gap) { return second >= gap.first && second < gap.second; });
}

bool IsRecorded(const Camera& camera, std::int64_t time, std::int64_t now)
{
    return Records(camera) && time >= Oldest(now) && time <= now && !IsInGap(camera, time);
}

// The next full hour, or the edge of a gap before it.
static std::int64_t NextCut(const Camera& camera, std::int64_t time)
{
    std::int64_t cut = (time / Hour + 1) * Hour;
    const int second = SecondOfDay(time);
    for (const auto& [begin, end] : camera.gaps) {
        for (const int edge : {begin, end})
            cut = std::min(cut, time + 1 + (edge - second - 1 + Day) % Day);
    }
    return cut;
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
