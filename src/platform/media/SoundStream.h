#pragma once

#include "platform/media/SpeakerProcess.h"

#include <QDeadlineTimer>

#include <optional>
#include <vector>

namespace media {

// Plays the sound of one player. GUI thread; nothing here waits for the sound system.
class CSoundStream {
public:
    CSoundStream();

    // Another one after each loss.
    const CSpeakerProcess& GetSpeaker() const { return *m_speaker; }

    // Dropped while the speaker takes nothing. One that is lost is looked for again every few seconds.
    void Play(std::vector<std::int16_t> samples, std::uint16_t volume);

private:
    void Start();

    std::optional<CSpeakerProcess> m_speaker;
    QDeadlineTimer m_nextStart;
};

} // namespace media
