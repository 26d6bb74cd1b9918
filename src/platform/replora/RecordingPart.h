#pragma once

#include "platform/replora/PlaybackFile.h"
#include "platform/talviksdk/TalvikRecordings.h"

#include <memory>

namespace Replora {

// The part of a found file that lies inside the range; it must reach into it.
inline std::unique_ptr<CPlaybackFile> PartInside(
    const TALV_RECORDING& file, std::int64_t begin, std::int64_t end, const RecordingPlace& place, sentrel::ID camera)
{
    const std::uint64_t bytes = CPlaybackFile({}, file.begin, file.end, file.kind, file.bytes).GetSize(begin, end);
    return std::make_unique<CPlaybackFile>(
        file.name, std::max(file.begin, begin), std::min(file.end, end), file.kind, bytes, place, camera);
}

inline bool ReachesInto(const TALV_RECORDING& file, std::int64_t begin, std::int64_t end)
{
    return std::max(file.begin, begin) < std::min(file.end, end);
}

} // namespace Replora
