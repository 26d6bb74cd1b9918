#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace Rivet::TimeUtil {

// StrDatetime2TimeT and TimeT2StrDatetime for many times that lie close together. The time zone is asked once for each
// quarter of an hour, since clocks are changed at no other moment.
class CLocalTimeTexts {
public:
    std::int64_t Read(const std::string& text);
    std::string_view Write(std::int64_t time); // good until the next call

private:
    std::string m_readQuarter;
    std::int64_t m_readQuarterTime = 0;
    std::string m_written;
    std::optional<std::int64_t> m_writtenQuarterTime;
    int m_writtenQuarterMinute = 0;
};

} // namespace Rivet::TimeUtil
