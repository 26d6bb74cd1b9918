#pragma once

#include <cstdint>
#include <string>

struct TALV_TIME;

// Times are seconds since 1970, texts are local time. When clocks are put back, the hour that occurs twice
// is read as the second one, so a time plus a second never lies earlier.
namespace Rivet::TimeUtil {

std::string TimeT2StrDatetime(std::int64_t time); // "YYYY-MM-DD hh:mm:ss"
std::int64_t StrDatetime2TimeT(const std::string& text); // 0 for another length, -1 when it does not parse
std::string TimeT2StrTime(std::int64_t time); // "hh:mm:ss"
std::string TimeT2StrShortDatetime(std::int64_t time); // "YYYYMMDDhhmmss"

// The midnight with which the day begins that lies so many days from today.
std::int64_t GotoDay(int days);

std::int64_t DVRTime2TimeT(const TALV_TIME& time);
TALV_TIME TimeT2DVRTime(std::int64_t time);

} // namespace Rivet::TimeUtil
