#include "platform/media/SoundStream.h"

#include "platform/media/PictureSource.h"

namespace media {

CSoundStream::CSoundStream()
    : m_speaker({"stream", QString::number(SampleRate)})
{
}

void CSoundStream::Play(std::vector<std::int16_t> samples, std::uint16_t volume)
{
    constexpr qint64 MostWaitingBytes = SampleRate * sizeof(std::int16_t);
    if (samples.empty() || m_speaker.state() != QProcess::Running || m_speaker.bytesToWrite() > MostWaitingBytes)
        return;
    for (std::int16_t& sample : samples)
        sample = std::int16_t(sample * volume / std::numeric_limits<std::uint16_t>::max());
    m_speaker.write(reinterpret_cast<const char*>(samples.data()), qint64(samples.size() * sizeof(std::int16_t)));
}

} // namespace media
