/*
 * Feeds 16-bit samples to a speaker process, and replaces that process once it has ended. No timer
 * drives this: Play itself notices the loss, and starts at most one process in five seconds.
 */
#include "platform/media/SoundStream.h"

#include "platform/media/PictureSource.h"

namespace media {

CSoundStream::CSoundStream()
{
    Start();
}

void CSoundStream::Start()
{
    constexpr std::chrono::seconds PauseBetweenStarts(5);
    m_speaker.emplace(QStringList{"stream", QString::number(SampleRate)});
    m_nextStart.setRemainingTime(PauseBetweenStarts);
}

void CSoundStream::Play(std::vector<std::int16_t> samples, std::uint16_t volume)
{
    constexpr qint64 MostWaitingBytes = SampleRate * sizeof(std::int16_t);
    if (m_speaker->state() == QProcess::NotRunning && m_nextStart.hasExpired())
        Start();
    if (samples.empty() || m_speaker->state() != QProcess::Running || m_speaker->bytesToWrite() > MostWaitingBytes)
        return;
    // The product fits an int even at the extremes: -32768 * 65535 is -2147450880. Volume 65535
    // leaves a sample as it is.
    for (std::int16_t& sample : samples)
        sample = std::int16_t(sample * volume / std::numeric_limits<std::uint16_t>::max());
    m_speaker->write(reinterpret_cast<const char*>(samples.data()), qint64(samples.size() * sizeof(std::int16_t)));
}

} // namespace media
