/*
 * Keeps the log of a device as a text file that is only appended to, and answers searches from a
 * copy in memory. New entries pass through Add, which gathers their lines in m_unsaved so that a
 * burst is written about once a second. The first Find loads the file, after saving what still
 * waits, and Add also appends to that copy until no search has come for more than five seconds.
 * Entries carry the time of the device's clock, while the pauses are measured on the host's.
 */
#include "platform/talviksdk/site/DeviceLog.h"

#include "platform/talviksdk/site/Device.h"

#include <QDateTime>
#include <QDir>
#include <QFile>

#include <algorithm>

namespace site {

namespace {

constexpr std::size_t EntriesOfAFind = 4000;
constexpr char ClientAddress[] = "127.0.0.1";

struct Everyday {
    LogType type;
    bool isOfChannel;
    bool isOfUser;
    const char* description;
};

// The order counts: MakeEverydayEntry goes through the rows in turn, so motion ends after it has
// begun.
constexpr Everyday everyday[] = {
    {{TALV_LOG_OPERATION, 0x50}, false, true, "Signed in at the front panel"},
    {{TALV_LOG_INFORMATION, 0xA3}, true, false, "Recording started by schedule"},
    {{TALV_LOG_ALARM, 0x03}, true, false, "Motion began"},
    {{TALV_LOG_ALARM, 0x04}, true, false, "Motion ended"},
    {{TALV_LOG_INFORMATION, 0xA2}, false, false, "Disk 1\nSelf-test passed"},
    {{TALV_LOG_EXCEPTION, 0x27}, false, false, "No link for 4 seconds"},
    {{TALV_LOG_OPERATION, 0x51}, false, true, "Signed out at the front panel"},
};

QByteArray ToLine(const LogEntry& entry)
{
    // Tabs and line breaks in a text are escaped, since they part the fields and entries: a line
    // break is stored as "%0A". Spaces stay readable.
    const auto word = [](const std::string& text) { return QByteArray::fromStdString(text).toPercentEncoding(" "); };
    return QByteArrayList{QByteArray::number(qlonglong(entry.time)), QByteArray::number(entry.type.major),
               QByteArray::number(entry.type.minor), QByteArray::number(entry.channel), word(entry.user),
               word(entry.host), word(entry.description)}
               .join('\t')
        + '\n';
}

std::optional<LogEntry> FromLine(const QByteArray& line)
{
    const QByteArrayList words = line.split('\t');
    if (words.size() != 7)
        return std::nullopt;
    const auto text = [&](int index) { return QByteArray::fromPercentEncoding(words[index]).toStdString(); };
    return LogEntry{
        words[0].toLongLong(), {words[1].toUInt(), words[2].toUInt()}, words[3].toInt(), text(4), text(5), text(6)};
}

} // namespace

DeviceLog::DeviceLog(const Device& device, const QString& path)
    : m_device(device)
    , m_path(path)
{
}

DeviceLog::~DeviceLog()
{
    Save();
}

void DeviceLog::AddByClient(LogType type, int channel, const std::string& description)
{
    Add({m_device.Now(), type, channel, m_device.What().user, ClientAddress, description});
}

void DeviceLog::AddByDevice(LogType type, int channel, const std::string& description)
{
    Add({m_device.Now(), type, channel, {}, {}, description});
}

void DeviceLog::AddMany(int count, std::optional<LogType> type)
{
    // Three entries at time 100 get 98, 99 and 100.
    const std::int64_t first = m_device.Now() - count + 1;
    for (int i = 0; i < count; ++i) {
        Add(type ? LogEntry{.time = first + i, .type = *type, .description = "Entry " + std::to_string(i + 1)}
                 : MakeEverydayEntry(first + i, std::size_t(i)));
    }
    Save();
}

LogEntry DeviceLog::MakeEverydayEntry(std::int64_t time, std::size_t number) const
{
    const Description& what = m_device.What();
    const Everyday& kind = everyday[number % std::size(everyday)];
    // Without cameras there is no channel to pick, and the remainder below would divide by zero.
    if (kind.isOfChannel && what.cameras.empty())
        return {.time = time, .type = {TALV_LOG_INFORMATION, 0xAA}, .description = "Running normally"};
    // A whole round of seven rows stays with one camera: with two cameras, numbers 0 to 6 take the
    // first, 7 to 13 the second and 14 the first again.
    const int channel = kind.isOfChannel ? what.cameras[number / std::size(everyday) % what.cameras.size()].number : 0;
    return {time, kind.type, channel, kind.isOfUser ? what.user : "", {}, kind.description};
}

void DeviceLog::Add(const LogEntry& entry)
{
    // Looks for the file only at the first entry of a run. A new log gets 99 entries, one every
    // 6133 seconds over the 604800 of a week.
    if (!std::exchange(m_isBegun, true) && !QFile::exists(m_path)) {
        constexpr std::int64_t Week = 7 * 24 * 3600;
        constexpr std::int64_t Interval = 6133; // no round number: the entries wander over the day
        const std::int64_t now = m_device.Now();
        for (std::int64_t time = now - Week, number = 0; time < now; time += Interval)
            m_unsaved += ToLine(MakeEverydayEntry(time, std::size_t(number++)));
    }
    m_unsaved += ToLine(entry);
    constexpr std::int64_t PauseInASearch = 5; // seconds
    if (QDateTime::currentSecsSinceEpoch() > m_foundAt + PauseInASearch)
        m_entries.reset(); // or they would grow with every alarm for the rest of the run
    if (m_entries)
        m_entries->push_back(entry);
    // The first entry in a second is written at once; later ones wait for an entry in another
    // second, a search or the destructor.
    if (QDateTime::currentSecsSinceEpoch() != m_savedAt)
        Save();
}

void DeviceLog::Save()
{
    if (m_unsaved.isEmpty())
        return;
    m_savedAt = QDateTime::currentSecsSinceEpoch();
    QFile file(m_path);
    if (!file.exists())
        QDir().mkpath(QFileInfo(m_path).path());
    if (file.open(QIODevice::Append, QFile::ReadOwner | QFile::WriteOwner))
        file.write(m_unsaved);
    m_unsaved.clear();
}

void DeviceLog::Load()
{
    Save();
    m_entries.emplace();
    QFile file(m_path);
    if (!file.open(QIODevice::ReadOnly))
        return;
    for (const QByteArray& line : file.readAll().split('\n')) {
        if (std::optional<LogEntry> entry = FromLine(line))
            m_entries->push_back(std::move(*entry));
    }
}

std::vector<LogEntry> DeviceLog::Find(LogType type, std::int64_t begin, std::int64_t end)
{
    if (!m_entries)
        Load();
    m_foundAt = QDateTime::currentSecsSinceEpoch();
    // AddMany dates entries back and a client can set the clock back, so file order need not be
    // time order. The sort is stable, so that entries of one second keep their order.
    if (!std::ranges::is_sorted(*m_entries, {}, &LogEntry::time))
        std::ranges::stable_sort(*m_entries, {}, &LogEntry::time);

    const auto fits = [](unsigned wanted, unsigned code) { return wanted == TALV_LOG_ALL || wanted == code; };
    std::vector<LogEntry> found;
    for (auto entry = std::ranges::lower_bound(*m_entries, begin, {}, &LogEntry::time);
        entry != m_entries->end() && entry->time <= end; ++entry) {
        // Past the limit, entries of the last second found still go in, so a client can continue
        // from the next second without a gap or a repeat.
        if (found.size() >= EntriesOfAFind && entry->time != found.back().time)
            break;
        if (fits(type.major, entry->type.major) && fits(type.minor, entry->type.minor))
            found.push_back(*entry);
    }
    return found;
}

} // namespace site
