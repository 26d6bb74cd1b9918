/*
 * Sends log lines to a rolling log4cxx file while one is open, and to stderr otherwise. Start
 * prepares an appender and puts it into m_file under the lock; the methods for the levels all go
 * through Write, which takes the same lock and so meets a complete appender or none. Stop closes
 * and drops it.
 */
#include "platform/rivet/Log.h"

#include <log4cxx/helpers/pool.h>
#include <log4cxx/level.h>
#include <log4cxx/patternlayout.h>
#include <log4cxx/rolling/rollingfileappender.h>
#include <log4cxx/spi/loggingevent.h>

#include <langinfo.h>

#include <clocale>
#include <cstdarg>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <filesystem>
#include <fstream>

namespace Rivet {

namespace details {

// Finds out by opening the file, which creates it when missing and keeps what it holds. An error
// from making the folders is dropped, because the open gives the answer.
static bool CanWrite(const std::string& file)
{
    std::error_code ignored;
    std::filesystem::create_directories(std::filesystem::path(file).parent_path(), ignored);
    return std::ofstream(file, std::ios::app).is_open();
}

// log4cxx writes paths in the code of the locale: under a plain one "Käse" would become another folder, "K??se".
static void UseUtf8ForPaths()
{
    // Only the character type is changed, so numbers and dates keep the format of the locale.
    if (std::strcmp(nl_langinfo(CODESET), "UTF-8") != 0)
        std::setlocale(LC_CTYPE, "C.UTF-8");
}

// May be called again for another file: the static in the body registers the exit handler only
// once.
bool CLog::Start(const std::string& file)
{
    // Comes before the check, so after a failed start no earlier file is open and lines go to
    // stderr.
    Stop();
    UseUtf8ForPaths();
    if (!CanWrite(file))
        return false;

    const auto layout = std::make_shared<log4cxx::PatternLayout>("%d{yyyy-MM-dd HH:mm:ss.SSS} %-5p %c %m (%f:%L)%n");
    const auto appender = std::make_shared<log4cxx::rolling::RollingFileAppender>();
    appender->setLayout(layout);
    appender->setFile(file);
    appender->setEncoding("UTF-8"); // else other letters than ASCII are lost under a plain locale
    appender->setMaxFileSize("10MB");
    appender->setMaxBackupIndex(3);
    log4cxx::helpers::Pool pool;
    // Opens the file with the options set above, which therefore must come first.
    appender->activateOptions(pool);

    // Taken only now, because Stop locks the same mutex, which is not recursive.
    const std::scoped_lock lock(m_mutex);
    m_file = appender;
    // log4cxx is gone when the last destructors run, and must not be called by them.
    [[maybe_unused]] static const int registered = std::atexit([] { Rivet::The<CLog>().Stop(); });
    return true;
}

void CLog::Stop()
{
    const std::scoped_lock lock(m_mutex);
    // Without an open file there is nothing to do, so Start and the exit handler may call this at
    // any time.
    if (m_file)
        m_file->close();
    m_file.reset();
}

void CLog::Debug(
    const std::string& logger, const std::string& message, const log4cxx::spi::LocationInfo& location) noexcept
{
    Write(&log4cxx::Level::getDebug, "DEBUG", logger, message, location);
}

void CLog::Info(
    const std::string& logger, const std::string& message, const log4cxx::spi::LocationInfo& location) noexcept
{
    Write(&log4cxx::Level::getInfo, "INFO", logger, message, location);
}

void CLog::Error(
    const std::string& logger, const std::string& message, const log4cxx::spi::LocationInfo& location) noexcept
{
    Write(&log4cxx::Level::getError, "ERROR", logger, message, location);
}

void CLog::Fatal(
    const std::string& logger, const std::string& message, const log4cxx::spi::LocationInfo& location) noexcept
{
    Write(&log4cxx::Level::getFatal, "FATAL", logger, message, location);
}

// The level comes as a function, because log4cxx may not even be asked for one outside Start and Stop.
void CLog::Write(LevelFunction level, const char* levelName, const std::string& logger, const std::string& message,
    const log4cxx::spi::LocationInfo& location) noexcept
{
    // An exception that left this noexcept method would end the program. After the catch the line
    // still goes to stderr.
    try {
        const std::scoped_lock lock(m_mutex);
        if (m_file) {
            log4cxx::helpers::Pool pool;
            m_file->doAppend(std::make_shared<log4cxx::spi::LoggingEvent>(logger, level(), message, location), pool);
            return;
        }
    } catch (const std::exception& error) {
        std::fprintf(stderr, "The log cannot be written: %s\n", error.what());
    }
    std::fprintf(stderr, "%-5s %s %s (%s:%d)\n", levelName, logger.c_str(), message.c_str(),
        location.getShortFileName(), location.getLineNumber());
}

std::string FormatLogText(const char* format, ...)
{
    char text[1024];
    std::va_list arguments;
    va_start(arguments, format);
    // A negative length means that formatting failed; the bare format is then better than no text.
    const int length = std::vsnprintf(text, sizeof text, format, arguments);
    va_end(arguments);
    return length < 0 ? format : text;
}

} // namespace details

template <> details::CLog* CSingleton<details::CLog>::Instance()
{
    // The static is initialized once, even when several threads log their first line together.
    static auto* const log = new details::CLog;
    return log;
}

} // namespace Rivet
