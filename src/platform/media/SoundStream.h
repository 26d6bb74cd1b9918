#pragma once

#include "platform/media/Speaker.h"

#include <vector>

namespace media {

// Hands the sound of one player to the sound thread. GUI thread; nothing here waits.
class CSoundStream {
public:
    explicit CSoundStream(const Speaker& speaker);
    ~CSoundStream();
    CSoundStream(const CSoundStream&) = delete;
    CSoundStream& operator=(const CSoundStream&) = delete;

    // Dropped while the thread is behind: sound never falls behind its picture.
    void Play(std::vector<std::int16_t> samples, std::uint16_t volume);

private:
    struct Line;

    const std::shared_ptr<Line> m_line;
};

} // namespace media
