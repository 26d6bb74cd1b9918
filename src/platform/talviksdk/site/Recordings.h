#pragma once

#include "platform/talviksdk/site/Description.h"
#include "platform/talviksdk/TalvikSDK.h"

// What a device has recorded of a camera: the last seven days, one file for each hour. Times are seconds since 1970.
namespace site {

bool IsRecorded(const Camera& camera, std::int64_t time, std::int64_t now);
// The whole files that reach into the range.
std::vector<TALV_RECORDING> FindRecordings(
    const Camera& camera, std::int64_t begin, std::int64_t end, std::int64_t now);

} // namespace site
