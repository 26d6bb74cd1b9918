#pragma once

#include "platform/mp4/ClipTrack.h"

#include <vector>

namespace media {

// The sound of a clip as the players take it, whatever its rate and channels. Times are on the file's own scale.
class CClipSound {
public:
    explicit CClipSound(std::unique_ptr<CClipTrack> track);

    // Silence where the clip has none.
    void Read(Time time, std::span<std::int16_t> samples);

private:
    bool DecodeMore();

    const std::unique_ptr<CClipTrack> m_track;
    ffmpeg::Owned<SwrContext> m_resampler;
    std::vector<std::int16_t> m_samples; // decoded ahead
    std::int64_t m_position = 0; // of the first of them, in samples
    std::optional<Time> m_expected; // where a read goes on without a jump
};

} // namespace media
