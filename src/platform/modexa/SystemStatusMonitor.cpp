/*
 * Watches disk room and free memory on a timer and signals when one of them runs short. Each look
 * compares the new finding with the remembered one, so a lasting shortage is signalled once.
 * Callers can also ask about a given folder, which uses the same minimum sizes.
 */
#include "platform/modexa/SystemStatusMonitor.h"

#include "platform/rivet/AskAside.h"

#include <QFile>

#include <filesystem>
#include <map>

using namespace std::chrono_literals;

static constexpr auto LookInterval = 5s;
static constexpr int LeastMemoryPercent = 5;

static bool ReadRoom(const std::string& folder, qint64 bytes)
{
    std::error_code error;
    // An empty folder means the current directory. The folder may not exist yet, so the nearest
    // existing parent is asked: for /data/a/b with only /data present, that is /data.
    std::filesystem::path path = std::filesystem::absolute(folder.empty() ? "." : folder, error);
    while (!std::filesystem::exists(path, error) && path.has_relative_path())
        path = path.parent_path();
    const std::filesystem::space_info space = std::filesystem::space(path, error);
    return !error && space.available >= std::uintmax_t(bytes);
}

// A folder on a share may hang. Until it answers, this says that it has room.
static bool HasRoom(const std::string& folder, qint64 bytes)
{
    static std::map<std::string, std::future<bool>> answers;
    std::future<bool>& answer = answers[folder];
    // A future is not valid before its first question or after get(), and must not be waited on
    // then. While a check is pending, no second one is started for that folder.
    if (answer.valid() && answer.wait_for(0ms) == std::future_status::timeout)
        return true;
    answer = Rivet::AskAside([=] { return ReadRoom(folder, bytes); });
    return answer.wait_for(50ms) == std::future_status::timeout || answer.get();
}

// False also where the system does not tell.
static bool IsMemoryShort()
{
    QFile file("/proc/meminfo");
    if (!file.open(QIODevice::ReadOnly))
        return false;
    const QList<QByteArray> words = file.readAll().simplified().split(' ');
    const auto kilobytes = [&words](const char* name) {
        const qsizetype place = words.indexOf(name);
        return place < 0 ? -1 : words.value(place + 1).toLongLong();
    };
    const qint64 available = kilobytes("MemAvailable:");
    // With a total of 8000000, 390000 available is short (39000000 < 40000000), while 400000 is
    // just enough. A missing entry reads as -1 and never counts as short.
    return available >= 0 && available * 100 < kilobytes("MemTotal:") * LeastMemoryPercent;
}

CSystemStatusMonitor::CSystemStatusMonitor(const std::string& snapshotFolder, const std::string& recordFolder)
    : m_snapshotFolder(snapshotFolder)
    , m_recordFolder(recordFolder)
{
    connect(&m_timer, &QTimer::timeout, this, &CSystemStatusMonitor::Look);
    m_timer.start(LookInterval);
}

bool CSystemStatusMonitor::IsSnapshotSpaceEnoughForPath(const std::string& folder) const
{
    return HasRoom(folder, m_snapshotBytes);
}

bool CSystemStatusMonitor::IsRecordSpaceEnoughForPath(const std::string& folder) const
{
    return HasRoom(folder, m_recordBytes);
}

void CSystemStatusMonitor::SetMinimumSpace(qint64 snapshotBytes, qint64 recordBytes)
{
    m_snapshotBytes = snapshotBytes;
    m_recordBytes = recordBytes;
    // Applies the new limits at once instead of at the next tick.
    Look();
}

void CSystemStatusMonitor::Look()
{
    // exchange returns the old state and stores the new one, which the right side then reads. Only
    // a change from enough to short signals; recovery is silent and allows the next signal.
    if (!std::exchange(m_isDiskShort, !IsRecordSapceEnough()) && m_isDiskShort)
        emit SignalRecordSpaceNotEnough();
    if (!std::exchange(m_isMemoryShort, IsMemoryShort()) && m_isMemoryShort)
        emit SignalMemoryNotEnough();
}
