#pragma once

#include "platform/talviksdk/TalvikLogs.h"

#include <QByteArray>
#include <QString>

#include <optional>

namespace site {

class Device;

struct LogType {
    unsigned major = TALV_LOG_ALL;
    unsigned minor = TALV_LOG_ALL;
};

// What clients do to a device.
namespace Logged {

constexpr LogType Login{TALV_LOG_OPERATION, 0x70};
constexpr LogType Logout{TALV_LOG_OPERATION, 0x71};
constexpr LogType Write{TALV_LOG_OPERATION, 0x77};
constexpr LogType GuardOn{TALV_LOG_OPERATION, 0x79};
constexpr LogType GuardOff{TALV_LOG_OPERATION, 0x7A};
constexpr LogType Reboot{TALV_LOG_OPERATION, 0x7B};
constexpr LogType VoiceStart{TALV_LOG_OPERATION, 0x7C};
constexpr LogType VoiceEnd{TALV_LOG_OPERATION, 0x7D};
constexpr LogType Ptz{TALV_LOG_OPERATION, 0x81};

} // namespace Logged

struct LogEntry {
    std::int64_t time = 0; // as Device::Now
    LogType type;
    int channel = 0; // 0: none
    std::string user;
    std::string host; // empty: it happened at the device itself
    std::string description;
};

// The log of one device: a text file with one line for each entry. A new one begins with a week of entries.
// Under the site's lock.
class DeviceLog {
public:
    DeviceLog(const Device& device, const QString& path);
    ~DeviceLog();

    void AddByClient(LogType type, int channel = 0, const std::string& description = {});
    void AddByDevice(LogType type, int channel, const std::string& description);
    // A second apart, up to now; without a type, of the device's everyday ones in turn.
    void AddMany(int count, std::optional<LogType> type);

    // The earliest entries of the range, in order: about 4000, and of each second all or none.
    std::vector<LogEntry> Find(LogType type, std::int64_t begin, std::int64_t end);

private:
    LogEntry MakeEverydayEntry(std::int64_t time, std::size_t number) const;
    void Add(const LogEntry& entry);
    void Save();
    void Load();

    const Device& m_device;
    const QString m_path;
    bool m_isBegun = false;
    QByteArray m_unsaved; // a storm of alarms is written once a second
    std::int64_t m_savedAt = 0;
    std::int64_t m_foundAt = 0;
    std::optional<std::vector<LogEntry>> m_entries; // for the finds of a search
};

} // namespace site
