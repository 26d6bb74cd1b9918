#pragma once

#include "platform/talviksdk/site/Description.h"
#include "platform/talviksdk/TalvikRecordings.h"

namespace site {

// As TALV_FindMovement: what moves is what the recorded pictures show.
std::vector<TALV_RECORDING> FindMovement(const Description& device, const Camera& camera,
    const std::vector<TALV_RECORDING>& files, std::int64_t begin, std::int64_t end, const TALV_MOVEMENT_AREA& area);

} // namespace site
