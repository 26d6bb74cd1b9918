#pragma once

#include "platform/replora/PlaybackFile.h"
#include "platform/talviksdk/TalvikRecordings.h"

#include <memory>

namespace Replora {

constexpr std::int64_t Seam = 5; // as many seconds may lie between two files, or have still to be written

// The part of a found file that lies inside the range; it must reach into it.
inline TALV_RECORDING PartInside(TALV_RECORDING file, std::int64_t begin, std::int64_t end)
{
    file.bytes = CPlaybackFile({}, file.begin, file.end, file.kind, file.bytes).GetSize(begin, end);
    file.begin = std::max(file.begin, begin);
    file.end = std::min(file.end, end);
    return file;
}

inline std::unique_ptr<CPlaybackFile> PartInside(
    const TALV_RECORDING& file, std::int64_t begin, std::int64_t end, const RecordingPlace& place, sentrel::ID camera)
{
    const TALV_RECORDING part = PartInside(file, begin, end);
    return std::make_unique<CPlaybackFile>(part.name, part.begin, part.end, part.kind, part.bytes, place, camera);
}

inline bool ReachesInto(const TALV_RECORDING& file, std::int64_t begin, std::int64_t end)
{
    return std::max(file.begin, begin) < std::min(file.end, end);
}

} // namespace Replora
