#pragma once

#include "platform/rivet/Singleton.h"

#include <log4cxx/spi/location/locationinfo.h>

#include <memory>
#include <mutex>
#include <string>

namespace log4cxx {
class Appender;
class Level;
} // namespace log4cxx

namespace Rivet::details {

// Every level is written, and Fatal ends nothing. Outside Start and Stop the lines go to stderr.
class CLog {
public:
    // Writes to this file from now on; false when it cannot be written. At 10 MB it is put aside, three old ones stay.
    bool Start(const std::string& file);
    void Stop();

    void Debug(
        const std::string& logger, const std::string& message, const log4cxx::spi::LocationInfo& location) noexcept;
    void Info(
        const std::string& logger, const std::string& message, const log4cxx::spi::LocationInfo& location) noexcept;
    void Error(
        const std::string& logger, const std::string& message, const log4cxx::spi::LocationInfo& location) noexcept;
    void Fatal(
        const std::string& logger, const std::string& message, const log4cxx::spi::LocationInfo& location) noexcept;

private:
    using LevelFunction = std::shared_ptr<log4cxx::Level> (*)();

    void Write(LevelFunction level, const char* levelName, const std::string& logger, const std::string& message,
        const log4cxx::spi::LocationInfo& location) noexcept;

    std::mutex m_mutex;
    std::shared_ptr<log4cxx::Appender> m_file; // null outside Start and Stop
};

// Cut at 1023 bytes.
std::string FormatLogText(const char* format, ...) __attribute__((format(printf, 1, 2)));

} // namespace Rivet::details

// Never deleted, so that destructors can log until the end.
template <> Rivet::details::CLog* Rivet::CSingleton<Rivet::details::CLog>::Instance();

// RIVET_LOG(Error, "[Guide]", "... %d", code); the levels are Debug, Info, Error and Fatal. Never log a password.
#define RIVET_LOG(Level, logger, ...)                                                                                  \
    Rivet::The<Rivet::details::CLog>().Level(logger, Rivet::details::FormatLogText(__VA_ARGS__), LOG4CXX_LOCATION)
