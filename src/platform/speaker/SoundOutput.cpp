/*
 * Plays 16-bit mono samples on the default speaker through a QAudioSink that the constructor opens
 * and Play fills. Without a speaker there is no sink, and Play does nothing.
 */
#include "platform/speaker/SoundOutput.h"

#include "platform/media/PictureSource.h"

#include <QAudioSink>
#include <QMediaDevices>

namespace media {

CSoundOutput::CSoundOutput()
{
    constexpr qint64 BufferMicroseconds = 300'000;
    const QAudioDevice speaker = QMediaDevices::defaultAudioOutput();
    if (speaker.isNull())
        return;
    QAudioFormat format;
    format.setSampleRate(SampleRate);
    format.setChannelCount(1);
    format.setSampleFormat(QAudioFormat::Int16);
    m_sink = std::make_unique<QAudioSink>(speaker, format);
    // At two bytes a sample this is 0.6 * SampleRate bytes. The size has to be set before start().
    m_sink->setBufferSize(format.bytesForDuration(BufferMicroseconds));
    m_input = m_sink->start();
}

CSoundOutput::~CSoundOutput()
{
    if (m_sink)
        m_sink->reset();
}

void CSoundOutput::Play(std::span<const std::int16_t> samples, std::uint16_t volume)
{
    if (!m_input || samples.empty() || m_sink->state() == QAudio::StoppedState)
        return;
    m_sink->setVolume(double(volume) / std::numeric_limits<std::uint16_t>::max());
    // What the buffer has no room for is dropped.
    m_input->write(reinterpret_cast<const char*>(samples.data()), qint64(samples.size_bytes()));
}

} // namespace media
