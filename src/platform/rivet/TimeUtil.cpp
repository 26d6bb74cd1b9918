/*
 * Turns times into local calendar fields and back, and those fields into texts or TALV_TIME. Texts
 * and TALV_TIME are made through ToLocal and read through FromLocal, so both follow the same rule
 * in the hour that occurs twice.
 */
#include "platform/rivet/TimeUtil.h"

#include "api/DeviceRecords.h"

#include <algorithm>
#include <cstdio>
#include <ctime>

namespace Rivet::TimeUtil {

static std::tm ToLocal(std::int64_t time)
{
    // The years 1000 to 9999, so that texts keep their length.
    constexpr std::int64_t first = -30610224000 + 86400;
    // A day is left free at each end, because local time differs from UTC by some hours and could
    // slip into another year.
    constexpr std::int64_t last = 253402300799 - 86400;
    const std::time_t clamped = std::clamp(time, first, last);
    std::tm local{};
    localtime_r(&clamped, &local);
    return local;
}

static std::int64_t FromLocal(std::tm local)
{
    // With -1, mktime finds out itself whether summer time holds. It also normalizes its argument,
    // so it gets a copy.
    local.tm_isdst = -1;
    std::tm fields = local;
    const std::time_t time = std::mktime(&fields);
    // In the hour that occurs twice, the clock that holds a day later gives the second one.
    std::tm plain = local;
    // Reads the fields as UTC and takes off the later offset. When clocks go back from +2 to +1
    // hours, 02:30 gives 01:30 UTC here, an hour after the first 02:30.
    const std::time_t second = timegm(&plain) - ToLocal(time + 86400).tm_gmtoff;
    const std::tm check = ToLocal(second);
    // On the day before such a change the later offset shifts the hour, the fields differ, and the
    // time from mktime stays.
    const bool sameText = check.tm_mday == fields.tm_mday && check.tm_hour == fields.tm_hour
        && check.tm_min == fields.tm_min && check.tm_sec == fields.tm_sec;
    return sameText ? std::max(time, second) : time;
}

static std::string Format(std::int64_t time, const char* format)
{
    const std::tm local = ToLocal(time);
    char text[32];
    return std::string(text, std::strftime(text, sizeof text, format, &local));
}

std::string TimeT2StrDatetime(std::int64_t time)
{
    return Format(time, "%Y-%m-%d %H:%M:%S");
}

std::int64_t StrDatetime2TimeT(const std::string& text)
{
    if (text.size() != 19)
        return 0;
    std::tm local{};
    if (std::sscanf(text.c_str(), "%d-%d-%d %d:%d:%d", &local.tm_year, &local.tm_mon, &local.tm_mday, &local.tm_hour,
            &local.tm_min, &local.tm_sec)
        != 6)
        return -1;
    // std::tm counts years from 1900 and months from 0.
    local.tm_year -= 1900;
    local.tm_mon -= 1;
    return FromLocal(local);
}

std::string TimeT2StrTime(std::int64_t time)
{
    return Format(time, "%H:%M:%S");
}

std::string TimeT2StrShortDatetime(std::int64_t time)
{
    return Format(time, "%Y%m%d%H%M%S");
}

std::int64_t GotoDay(int days)
{
    std::tm day = ToLocal(std::time(nullptr));
    // mktime carries the overflow: January 31 and one day is day 32, which becomes February 1.
    // Adding 86400 seconds would miss midnight when a day has 23 or 25 hours.
    day.tm_mday += days;
    day.tm_hour = day.tm_min = day.tm_sec = 0;
    day.tm_isdst = -1;
    return std::mktime(&day);
}

std::int64_t DVRTime2TimeT(const TALV_TIME& time)
{
    std::tm local{};
    local.tm_year = time.year - 1900;
    local.tm_mon = time.month - 1;
    local.tm_mday = time.day;
    local.tm_hour = time.hour;
    local.tm_min = time.minute;
    local.tm_sec = time.second;
    return FromLocal(local);
}

TALV_TIME TimeT2DVRTime(std::int64_t time)
{
    const std::tm local = ToLocal(time);
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec};
}

} // namespace Rivet::TimeUtil
