#pragma once

#include "platform/media/PictureSource.h"
#include "platform/mp4/Ffmpeg.h"

#include <QFile>

namespace media {

// Reads and decodes the pictures, or the sound, of an .mp4 file. Times are milliseconds on the file's own scale.
class CClipTrack {
public:
    // Null when the file is no .mp4, has no such track, or lacks data that its own table names.
    static std::unique_ptr<CClipTrack> Open(const QString& path, AVMediaType type);

    // Null at the end, and after a failed read. Damaged data are passed over.
    ffmpeg::Owned<AVFrame> Decode();
    // The file could not be read on. The next seek tries again.
    bool HasFailed() const { return m_failed; }
    // To the key frame at or before this time.
    void Seek(Time time);
    // Of the last key frame that is not later.
    std::optional<Time> FindKeyFrame(Time time) const;
    // Frames that no other needs are not decoded when they end before this time.
    void SkipSpareFrames(std::optional<Time> before) { m_skipBefore = before; }

    Time TimeOf(const AVFrame& frame) const { return ToTime(frame.best_effort_timestamp); }
    // From the first frame to the last, and how long that one lasts.
    Time GetSpan() const { return m_span; }
    Time GetLastDuration() const { return m_lastDuration; }
    // These two tell of the whole file.
    std::optional<Time> GetCreationTime() const;
    bool HasSound() const;

private:
    static int ReadFromFile(void* opaque, std::uint8_t* bytes, int size);
    static std::int64_t SeekInFile(void* opaque, std::int64_t offset, int whence);

    bool OpenFile(const QString& path);
    bool OpenDecoder(AVMediaType type);
    bool Measure();
    void Feed();
    Time ToTime(std::int64_t stamp) const { return av_rescale_q(stamp, m_stream->time_base, ffmpeg::Milliseconds); }
    std::int64_t ToStamp(Time time) const { return av_rescale_q(time, ffmpeg::Milliseconds, m_stream->time_base); }

    QFile m_file;
    qint64 m_bytes = 0; // that count
    ffmpeg::Owned<AVIOContext> m_io;
    ffmpeg::Owned<AVFormatContext> m_format;
    ffmpeg::Owned<AVCodecContext> m_codec;
    ffmpeg::Owned<AVPacket> m_packet;
    AVStream* m_stream = nullptr;
    std::optional<Time> m_skipBefore;
    Time m_newest = std::numeric_limits<Time>::min(); // that the decoder was offered since the last seek
    bool m_drained = false; // the decoder has had the last packet
    bool m_failed = false;
    Time m_span = 0;
    Time m_lastDuration = PictureInterval;
};

} // namespace media
