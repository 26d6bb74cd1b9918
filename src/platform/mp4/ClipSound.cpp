/*
 * Gives the sound of a clip as 16-bit mono samples for a stretch of time. Read copies what
 * m_samples has of the stretch and lets DecodeMore replace them with the next ones until the end
 * is reached. m_position places them on the file's scale, and what is left over serves the read
 * that follows.
 */
#include "platform/mp4/ClipSound.h"

namespace media {

CClipSound::CClipSound(std::unique_ptr<CClipTrack> track)
    : m_track(std::move(track))
{
}

// In place of the samples that there are.
bool CClipSound::DecodeMore()
{
    const ffmpeg::Owned<AVFrame> frame = m_track->Decode();
    if (!frame)
        return false;
    const ffmpeg::Owned<AVFrame> mono(av_frame_alloc());
    mono->format = AV_SAMPLE_FMT_S16;
    mono->sample_rate = SampleRate;
    av_channel_layout_default(&mono->ch_layout, 1);
    // Some files tell only the number of channels; the resampler gets the usual layout for it.
    if (frame->ch_layout.order == AV_CHANNEL_ORDER_UNSPEC)
        av_channel_layout_default(&frame->ch_layout, frame->ch_layout.nb_channels);
    if (!m_resampler)
        m_resampler.reset(swr_alloc());
    if (swr_convert_frame(m_resampler.get(), mono.get(), frame.get()) < 0) {
        m_resampler.reset(); // the kind of sound has changed
        return false;
    }
    // Times are rounded: only a real gap moves the samples, else it would click.
    constexpr std::int64_t Tolerance = SampleRate / 20;
    // The position runs on by the samples that are replaced. A stamp 30 ms away from it is
    // ignored, one 80 ms away is followed.
    const std::int64_t stamped = m_track->TimeOf(*frame) * SamplesPerMillisecond;
    m_position += std::ssize(m_samples);
    if (std::abs(stamped - m_position) > Tolerance)
        m_position = stamped;
    const auto* first = reinterpret_cast<const std::int16_t*>(mono->data[0]);
    m_samples.assign(first, first + mono->nb_samples);
    return true;
}

void CClipSound::Read(Time time, std::span<std::int16_t> samples)
{
    // A read of 20 ms at 1000 expects the next at 1020; any other time, the first read or a failed
    // track needs a jump.
    if (std::exchange(m_expected, time + std::ssize(samples) / SamplesPerMillisecond) != time || m_track->HasFailed()) {
        m_track->Seek(time);
        m_samples.clear();
        // So far off that the first stamp after the jump is taken, yet small enough for the sums
        // in 64 bits not to overflow.
        m_position = std::numeric_limits<std::int32_t>::min();
    }
    std::ranges::fill(samples, 0);
    const std::int64_t begin = time * SamplesPerMillisecond, end = begin + std::ssize(samples);
    do {
        // If 100 to 180 is wanted and 60 to 140 is there, 100 to 140 is copied, from index 40 on.
        // Where nothing overlaps, the silence stays.
        const std::int64_t from = std::max(begin, m_position), to = std::min(end, m_position + std::ssize(m_samples));
        if (from < to)
            std::copy_n(m_samples.begin() + (from - m_position), to - from, samples.begin() + (from - begin));
    } while (m_position + std::ssize(m_samples) < end && DecodeMore());
}

} // namespace media
