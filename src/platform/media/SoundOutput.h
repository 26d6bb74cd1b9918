#pragma once

#include <cstdint>
#include <memory>
#include <span>

class QAudioSink;
class QIODevice;

namespace media {

// The computer's speaker. Without one nothing is heard, and nothing fails. GUI thread.
class CSoundOutput {
public:
    CSoundOutput();
    ~CSoundOutput();

    // What the speaker cannot take now is dropped: sound never falls behind its picture.
    void Play(std::span<const std::int16_t> samples, std::uint16_t volume);

private:
    std::unique_ptr<QAudioSink> m_sink;
    QIODevice* m_input = nullptr; // the sink's
};

} // namespace media
