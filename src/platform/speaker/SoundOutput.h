/*
 * Sends samples to the default speaker through a sink that lives as long as the object.
 */
#pragma once

#include "platform/media/Speaker.h"

class QAudioSink;
class QIODevice;

namespace media {

class CSoundOutput : public ISoundOutput {
public:
    CSoundOutput();
    ~CSoundOutput() override;

    void Play(std::span<const std::int16_t> samples, std::uint16_t volume) override;

private:
    std::unique_ptr<QAudioSink> m_sink;
    // Null without a speaker.
    QIODevice* m_input = nullptr; // the sink's
};

} // namespace media
