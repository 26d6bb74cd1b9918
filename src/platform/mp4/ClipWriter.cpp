/*
 * Encodes pictures and sound with FFmpeg into a fragmented .mp4, written through a callback into
 * our own file. Create opens the file and starts a thread that syncs it to disk, Begin opens the
 * encoders and writes the header, AddPicture and AddSound feed Encode, and Close finishes the file
 * or cuts it. The first failure in Encode clears m_healthy, after which nothing more is encoded.
 * The sync thread shares the file and the atomic m_refusal with the rest.
 */
#include "platform/mp4/ClipWriter.h"

#include "platform/common/Refuse.h"
#include "platform/rivet/WholeFile.h"

#include <QDateTime>

extern "C" {
#include <libavutil/opt.h>
}

#include <condition_variable>

namespace media {

// A partial write counts as failed. FFmpeg gets the same code whatever the cause, but m_refusal
// stays as it was when the disk is merely full.
template <class Byte> int CClipWriter::WriteToFile(void* writer, Byte* bytes, int size)
{
    CClipWriter& self = *static_cast<CClipWriter*>(writer);
    if (self.m_file.write(reinterpret_cast<const char*>(bytes), size) == size)
        return size;
    if (!Rivet::LacksRoom(self.m_file))
        self.m_refusal = sentrel::ErrorNo::DiskFails;
    return AVERROR(ENOSPC);
}

std::unique_ptr<IClipWriter> CClipWriter::Create(const QString& path)
{
    auto writer = std::make_unique<CClipWriter>();
    writer->m_file.setFileName(path);
    // NewOnly refuses a path that exists already. Unbuffered lets m_file.pos() and the sync speak
    // of bytes that have left the process.
    if (!writer->m_file.open(QIODevice::WriteOnly | QIODevice::NewOnly | QIODevice::Unbuffered)) {
        sentrel::Refuse(sentrel::ErrorNo::FileNotWritten);
        return nullptr;
    }
    writer->KeepOnDisk();
    return writer;
}

// Against a power cut. On a thread of its own, since a busy disk would cost pictures.
void CClipWriter::KeepOnDisk()
{
    m_syncThread = std::jthread([this](const std::stop_token& stop) {
        constexpr std::chrono::milliseconds Interval(250);
        std::mutex mutex;
        std::condition_variable_any sleep;
        std::unique_lock lock(mutex);
        // Nobody notifies this condition: the wait ends with false after 250 ms, and Sync runs, or
        // with true as soon as a stop is requested.
        while (m_refusal == 0 && !sleep.wait_for(lock, stop, Interval, [&] { return stop.stop_requested(); }))
            Sync();
    });
}

void CClipWriter::Sync()
{
    if (!Rivet::SyncToDisk(m_file.handle()))
        m_refusal = Rivet::Error::GetLastError().Code;
}

// Until every step has succeeded m_healthy stays false, so that Close, after a failed Begin,
// writes no trailer and removes the file.
bool CClipWriter::Begin(QSize size, Time time, bool withSound)
{
    m_begin = m_nextKeyPicture = time;
    m_packet.reset(av_packet_alloc());
    m_io = ffmpeg::MakeIo(this, nullptr, WriteToFile, nullptr);
    AVFormatContext* format = nullptr;
    if (avformat_alloc_output_context2(&format, nullptr, "mp4", nullptr) < 0)
        return false;
    m_format.reset(format);
    m_format->pb = m_io.get();
    return m_healthy = OpenVideo(size) && (!withSound || OpenSound()) && WriteHeader();
}

static ffmpeg::Owned<AVCodecContext> MakeEncoder(AVCodecID id)
{
    const AVCodec* codec = avcodec_find_encoder(id);
    return ffmpeg::Owned<AVCodecContext>(codec ? avcodec_alloc_context3(codec) : nullptr);
}

bool CClipWriter::OpenVideo(QSize size)
{
    m_video.codec = MakeEncoder(AV_CODEC_ID_H264);
    AVCodecContext* codec = m_video.codec.get();
    if (!codec)
        return false;
    m_video.frame.reset(av_frame_alloc());
    // 4:2:0 shares one colour sample among two by two pixels, so both sides must be even: 1367
    // becomes 1366, and the last column is left out.
    m_video.frame->width = codec->width = size.width() / 2 * 2;
    m_video.frame->height = codec->height = size.height() / 2 * 2;
    m_video.frame->format = codec->pix_fmt = AV_PIX_FMT_YUV420P;
    codec->colorspace = AVCOL_SPC_SMPTE170M;
    codec->time_base = ffmpeg::Milliseconds;
    codec->framerate = {int(Second / PictureInterval), 1};
    codec->thread_count = 1;
    // The fastest search, with the two tools that keep the file small and the picture smooth.
    av_opt_set(codec->priv_data, "preset", "ultrafast", 0);
    av_opt_set(codec->priv_data, "x264-params", "cabac=1:deblock=1", 0);
    // Every picture comes out as it goes in, and none waits for a later one: a crash takes nothing with it.
    av_opt_set(codec->priv_data, "tune", "zerolatency", 0);
    av_opt_set(codec->priv_data, "forced-idr", "1", 0);
    m_converter.reset(sws_getContext(codec->width, codec->height, AV_PIX_FMT_RGB32, codec->width, codec->height,
        codec->pix_fmt, SWS_POINT, nullptr, nullptr, nullptr));
    return m_converter && OpenTrack(m_video);
}

bool CClipWriter::OpenSound()
{
    constexpr int BitRate = 24000, AacFrameSamples = 1024;
    m_sound.codec = MakeEncoder(AV_CODEC_ID_AAC);
    AVCodecContext* codec = m_sound.codec.get();
    if (!codec)
        return false;
    m_sound.frame.reset(av_frame_alloc());
    m_sound.frame->format = codec->sample_fmt = AV_SAMPLE_FMT_FLTP;
    m_sound.frame->sample_rate = codec->sample_rate = SampleRate;
    m_sound.frame->nb_samples = AacFrameSamples;
    av_channel_layout_default(&codec->ch_layout, 1);
    av_channel_layout_default(&m_sound.frame->ch_layout, 1);
    codec->time_base = {1, SampleRate};
    codec->bit_rate = BitRate;
    av_opt_set(codec->priv_data, "aac_coder", "fast", 0);
    return OpenTrack(m_sound);
}

bool CClipWriter::OpenTrack(Track& track)
{
    // Must be set before the codec is opened: its parameter sets then go to the extradata, which
    // is copied to the stream below and so reaches the file's header.
    track.codec->flags |= AV_CODEC_FLAG_GLOBAL_HEADER;
    track.stream = avformat_new_stream(m_format.get(), nullptr);
    if (!track.stream || avcodec_open2(track.codec.get(), nullptr, nullptr) < 0)
        return false;
    // Only a wish: the muxer may choose another time base when it writes the header, hence the
    // rescaling in Encode.
    track.stream->time_base = track.codec->time_base;
    return avcodec_parameters_from_context(track.stream->codecpar, track.codec.get()) >= 0
        && av_frame_get_buffer(track.frame.get(), 0) >= 0;
}

bool CClipWriter::WriteHeader()
{
    const QString created = QDateTime::fromSecsSinceEpoch(m_begin / Second).toUTC().toString(Qt::ISODate);
    av_dict_set(&m_format->metadata, "creation_time", qPrintable(created), 0);
    av_dict_set(&m_format->metadata, "date", qPrintable(created), 0); // the header's own time ends in 2040
    av_opt_set(m_format->priv_data, "movflags", "frag_keyframe+empty_moov+default_base_moof", 0);
    // Without this, the rest of a fragment could stay in the I/O buffer, and m_wholeBytes would
    // end inside that fragment.
    m_format->flush_packets = 1;
    if (avformat_write_header(m_format.get(), nullptr) < 0)
        return false;
    avio_flush(m_io.get());
    m_wholeBytes = m_file.pos();
    return m_io->error == 0;
}

bool CClipWriter::AddPicture(const Picture& picture)
{
    AVFrame* frame = m_video.frame.get();
    if (!m_healthy || m_refusal != 0 || av_frame_make_writable(frame) < 0)
        return false;
    const QImage image = picture.image.convertToFormat(QImage::Format_RGB32);
    const std::uint8_t* const planes[4] = {image.constBits()};
    const int strides[4] = {int(image.bytesPerLine())};
    sws_scale(m_converter.get(), planes, strides, 0, frame->height, frame->data, frame->linesize);

    // With pictures at 0, 400 and 1100 after a begin at 0, the first is a key picture and sets the
    // next for 1000. The one at 1100 is then the second, and the next is due at 2100.
    const bool key = picture.time >= m_nextKeyPicture; // and with it a new fragment
    if (key)
        m_nextKeyPicture = picture.time + Second;
    frame->pict_type = key ? AV_PICTURE_TYPE_I : AV_PICTURE_TYPE_NONE;
    frame->pts = picture.time - m_begin;
    return Encode(m_video, frame);
}

bool CClipWriter::AddSound(Time time, std::span<const std::int16_t> samples)
{
    if (!m_sound.stream)
        return true;
    const std::int64_t position = (time - m_begin) * SamplesPerMillisecond;
    // After a jump of more than two seconds, what waits is padded to one frame and encoded, and
    // the next timestamp starts at the new position.
    if (position - m_samplesEncoded > 2 * SampleRate) { // the stream was away: no hours of silence are encoded
        PadSoundFrame();
        if (!EncodeWholeSoundFrames())
            return false;
        m_samplesEncoded = position;
    }
    // With 4096 samples encoded and 500 waiting, the track reaches 4596. Sound at 5000 leaves a
    // gap of 404, filled with zeros; at 4500 the gap is -96, and the first 96 samples are skipped
    // as known.
    const std::int64_t gap = position - m_samplesEncoded - std::ssize(m_samples);
    if (gap > 0)
        m_samples.insert(m_samples.end(), std::size_t(gap), 0);
    const std::int64_t known = std::clamp<std::int64_t>(-gap, 0, std::ssize(samples));
    m_samples.insert(m_samples.end(), samples.begin() + known, samples.end());
    return EncodeWholeSoundFrames();
}

// Less than a frame waits between calls, so this only adds zeros. An empty buffer stays empty, or
// a frame of mere silence would be encoded.
void CClipWriter::PadSoundFrame()
{
    if (!m_samples.empty())
        m_samples.resize(std::size_t(m_sound.frame->nb_samples));
}

bool CClipWriter::EncodeWholeSoundFrames()
{
    AVFrame* frame = m_sound.frame.get();
    while (std::ssize(m_samples) >= frame->nb_samples) {
        if (av_frame_make_writable(frame) < 0)
            return false;
        const auto end = m_samples.begin() + frame->nb_samples;
        std::transform(m_samples.begin(), end, reinterpret_cast<float*>(frame->data[0]),
            [](std::int16_t sample) { return float(sample) / 32768; });
        m_samples.erase(m_samples.begin(), end);
        frame->pts = m_samplesEncoded;
        m_samplesEncoded += frame->nb_samples;
        if (!Encode(m_sound, frame))
            return false;
    }
    return true;
}

// A null frame empties the encoder.
bool CClipWriter::Encode(Track& track, const AVFrame* frame)
{
    m_healthy = m_healthy && avcodec_send_frame(track.codec.get(), frame) >= 0;
    while (m_healthy && avcodec_receive_packet(track.codec.get(), m_packet.get()) >= 0) {
        if (m_packet->pts < 0) // the sound encoder's run-up would shift the pictures
            continue;
        const bool isPicture = &track == &m_video;
        const Time time = m_begin + m_packet->pts;
        if (isPicture)
            m_packet->duration = PictureInterval;
        m_packet->stream_index = track.stream->index;
        av_packet_rescale_ts(m_packet.get(), track.codec->time_base, track.stream->time_base);
        // Unlike the interleaving variant, this call queues nothing, so growth of the file right
        // after it is due to this very packet.
        m_healthy = av_write_frame(m_format.get(), m_packet.get()) >= 0 && m_io->error == 0;
        // Pictures at 0 and 500 wait in the muxer until the key picture at 1000 makes it write
        // them. m_lastWhole then becomes 500, since m_lastMuxed turns to 1000 only afterwards.
        if (m_healthy && m_file.pos() > m_wholeBytes) { // this packet has ended a fragment and begun the next
            m_wholeBytes = m_file.pos();
            m_lastWhole = m_lastMuxed;
        }
        if (isPicture)
            m_lastMuxed = time;
    }
    return m_healthy;
}

// Gives the time of the last picture that the file holds. None means that there was none and the
// file was removed; 0 means that a broken end could not be cut off.
std::optional<Time> CClipWriter::Close()
{
    if (m_healthy && m_sound.stream) {
        if (!m_samples.empty())
            m_sound.frame->nb_samples = int(m_samples.size()); // the last frame may be short
        if (EncodeWholeSoundFrames())
            Encode(m_sound, nullptr);
    }
    // The trailer writes the last fragment, so both encoders must be emptied before it. After an
    // earlier failure Encode returns false, and the trailer is skipped.
    const bool whole = Encode(m_video, nullptr) && av_write_trailer(m_format.get()) >= 0 && m_io->error == 0;
    std::optional<Time> last = whole ? m_lastMuxed : m_lastWhole;
    m_healthy = false;
    // Assigning an empty thread stops and joins the old one, so that no sync runs while the file
    // is cut, removed or closed.
    m_syncThread = {};
    if (!last)
        m_file.remove();
    else if (!whole && !m_file.resize(m_wholeBytes))
        last = 0;
    else
        Sync();
    m_file.close();
    return last;
}

} // namespace media
