#include "platform/mp4/ClipTrack.h"

#include <QDateTime>
#include <QFileInfo>
#include <QtEndian>

namespace media {

// Times beyond this come from a damaged file, and sums of them would overflow.
static constexpr Time LongestClip = Time(366) * 24 * 3600 * Second;

static bool IsPlausible(Time time)
{
    return time > -LongestClip && time < LongestClip;
}

// The file's size, without the table of a last fragment that was cut off: FFmpeg would give up the whole file for it.
static qint64 UsableBytes(QFile& file)
{
    constexpr qint64 HeaderBytes = 8;
    const qint64 bytes = file.size();
    for (qint64 position = 0; position < bytes && file.seek(position);) {
        const QByteArray header = file.read(HeaderBytes);
        if (header.size() < HeaderBytes)
            return position;
        const qint64 boxBytes = qFromBigEndian<quint32>(header.constData());
        if (header.endsWith("moof") && position + boxBytes > bytes)
            return position;
        if (boxBytes < HeaderBytes) // a box of more than 4 GB, or up to the end
            break;
        position += boxBytes;
    }
    return bytes;
}

int CClipTrack::ReadFromFile(void* opaque, std::uint8_t* bytes, int size)
{
    auto* track = static_cast<CClipTrack*>(opaque);
    const qint64 wanted = std::clamp<qint64>(track->m_bytes - track->m_file.pos(), 0, size);
    const qint64 read = track->m_file.read(reinterpret_cast<char*>(bytes), wanted);
    if (read > 0)
        return int(read);
    if (wanted > 0)
        track->m_failed = true;
    return AVERROR_EOF;
}

// The size is not told: FFmpeg would read only the first fragment and trust the file's own index for the others.
std::int64_t CClipTrack::SeekInFile(void* opaque, std::int64_t offset, int whence)
{
    auto* track = static_cast<CClipTrack*>(opaque);
    return (whence & ~AVSEEK_FORCE) == SEEK_SET && offset >= 0 && track->m_file.seek(offset) ? offset : AVERROR(EINVAL);
}

std::unique_ptr<CClipTrack> CClipTrack::Open(const QString& path, AVMediaType type)
{
    auto track = std::make_unique<CClipTrack>();
    return track->OpenFile(path) && track->OpenDecoder(type) && track->Measure() ? std::move(track) : nullptr;
}

// The format is never guessed, and nothing that the file names is opened: it cannot make us fetch anything else.
bool CClipTrack::OpenFile(const QString& path)
{
    m_file.setFileName(path);
    if (!QFileInfo(path).isFile() || !m_file.open(QIODevice::ReadOnly | QIODevice::Unbuffered))
        return false;
    m_bytes = UsableBytes(m_file);
    m_file.seek(0);
    m_io = ffmpeg::MakeIo(this, ReadFromFile, nullptr, SeekInFile);
    AVFormatContext* format = avformat_alloc_context();
    format->pb = m_io.get();
    format->io_open = [](AVFormatContext*, AVIOContext**, const char*, int, AVDictionary**) { return AVERROR(EPERM); };
    const AVInputFormat* mp4 = av_find_input_format("mp4");
    if (!mp4) {
        avformat_free_context(format);
        return false;
    }
    if (avformat_open_input(&format, "", mp4, nullptr) < 0)
        return false;
    m_format.reset(format);
    return true;
}

bool CClipTrack::OpenDecoder(AVMediaType type)
{
    constexpr std::int64_t MostPixels = 8192 * 8192, PixelsForOneThread = 1024 * 768;
    for (AVStream* stream : std::span(m_format->streams, m_format->nb_streams)) {
        const bool isCover = stream->disposition & AV_DISPOSITION_ATTACHED_PIC;
        if (!m_stream && stream->codecpar->codec_type == type && !isCover)
            m_stream = stream;
        else
            stream->discard = AVDISCARD_ALL;
    }
    const AVCodec* decoder = m_stream ? avcodec_find_decoder(m_stream->codecpar->codec_id) : nullptr;
    if (!decoder)
        return false;
    m_packet.reset(av_packet_alloc());
    m_codec.reset(avcodec_alloc_context3(decoder));
    if (avcodec_parameters_to_context(m_codec.get(), m_stream->codecpar) < 0)
        return false;
    m_codec->pkt_timebase = m_stream->time_base;
    m_codec->max_pixels = MostPixels;
    m_codec->thread_count = std::int64_t(m_codec->width) * m_codec->height > PixelsForOneThread ? 4 : 1;
    return avcodec_open2(m_codec.get(), nullptr, nullptr) >= 0;
}

// A file in fragments that was cut off ends with its last whole frame. Any other is not the file that it claims to be.
bool CClipTrack::Measure()
{
    const bool inFragments = m_stream->nb_frames == 0;
    std::optional<Time> first;
    for (int i = 0; i < avformat_index_get_entries_count(m_stream); ++i) {
        const AVIndexEntry& entry = *avformat_index_get_entry(m_stream, i);
        if (entry.pos > m_bytes - entry.size)
            return inFragments && first;
        const Time time = ToTime(entry.timestamp);
        if (!IsPlausible(time))
            return false;
        if (entry.flags & AVINDEX_DISCARD_FRAME)
            continue;
        if (!first)
            first = time;
        if (const Time span = time - *first; span > m_span) {
            // A long step before the last frame is a gap in the recording.
            m_lastDuration = span - m_span <= Second ? span - m_span : PictureInterval;
            m_span = span;
        }
    }
    return first.has_value();
}

std::optional<Time> CClipTrack::GetCreationTime() const
{
    const auto read = [this](const char* key) {
        const AVDictionaryEntry* entry = av_dict_get(m_format->metadata, key, nullptr, 0);
        const QDateTime time = entry ? QDateTime::fromString(entry->value, Qt::ISODateWithMs) : QDateTime();
        return time.isValid() ? time.toMSecsSinceEpoch() : 0;
    };
    // The header counts seconds from 1904 in 32 bits, and begins anew in February 2040.
    constexpr Time HeaderEnd = ((Time(1) << 32) - 2'082'844'800) * Second;
    const Time date = read("date");
    const Time created = date >= HeaderEnd ? date : read("creation_time");
    return created > 0 ? std::optional(created) : std::nullopt;
}

bool CClipTrack::HasSound() const
{
    return std::ranges::any_of(std::span(m_format->streams, m_format->nb_streams), [](const AVStream* stream) {
        return stream->codecpar->codec_type == AVMEDIA_TYPE_AUDIO && avcodec_find_decoder(stream->codecpar->codec_id);
    });
}

void CClipTrack::Feed()
{
    av_packet_unref(m_packet.get());
    if (av_read_frame(m_format.get(), m_packet.get()) < 0 || (m_packet->flags & AV_PKT_FLAG_CORRUPT)) {
        avcodec_send_packet(m_codec.get(), nullptr);
        m_drained = true;
        return;
    }
    // A picture that is decoded after a later one lasts up to that at most, however long its own duration is.
    const Time time = ToTime(m_packet->pts), duration = ToTime(m_packet->duration);
    const bool past = m_skipBefore && IsPlausible(time) && IsPlausible(duration)
        && (time < m_newest ? m_newest : time + 2 * duration) <= *m_skipBefore;
    m_newest = std::max(m_newest, time);
    m_codec->skip_frame = past ? AVDISCARD_NONREF : AVDISCARD_DEFAULT;
    if (m_packet->stream_index == m_stream->index)
        avcodec_send_packet(m_codec.get(), m_packet.get());
}

ffmpeg::Owned<AVFrame> CClipTrack::Decode()
{
    ffmpeg::Owned<AVFrame> frame(av_frame_alloc());
    for (;;) {
        const int result = avcodec_receive_frame(m_codec.get(), frame.get());
        if (result >= 0 && IsPlausible(TimeOf(*frame)))
            return frame;
        if (result < 0 && m_drained)
            return nullptr;
        if (result < 0)
            Feed();
    }
}

void CClipTrack::Seek(Time time)
{
    m_io->eof_reached = 0; // by a read that failed: FFmpeg would go on to take it for the file's end
    if (av_seek_frame(m_format.get(), m_stream->index, ToStamp(time), AVSEEK_FLAG_BACKWARD) < 0)
        av_seek_frame(m_format.get(), m_stream->index, ToStamp(time), 0);
    avcodec_flush_buffers(m_codec.get());
    m_drained = m_failed = false;
    m_newest = std::numeric_limits<Time>::min();
}

std::optional<Time> CClipTrack::FindKeyFrame(Time time) const
{
    const AVIndexEntry* entry = avformat_index_get_entry_from_timestamp(m_stream, ToStamp(time), AVSEEK_FLAG_BACKWARD);
    return entry ? std::optional(ToTime(entry->timestamp)) : std::nullopt;
}

} // namespace media
