#pragma once

#include "platform/media/SpeakerProcess.h"

#include <vector>

namespace media {

// Plays the sound of one player. GUI thread; nothing here waits for the sound system.
class CSoundStream {
public:
    CSoundStream();

    // Dropped while the speaker takes nothing.
    void Play(std::vector<std::int16_t> samples, std::uint16_t volume);

private:
    CSpeakerProcess m_speaker;
};

} // namespace media
