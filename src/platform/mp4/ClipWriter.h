#pragma once

#include "platform/media/ClipFormat.h"
#include "platform/mp4/Ffmpeg.h"

#include <QFile>

#include <atomic>
#include <thread>
#include <vector>

namespace media {

// Writes one .mp4 file with H.264 and AAC. It grows by a fragment each second, and can be played up to its last whole
// one whatever happens then.
class CClipWriter : public IClipWriter {
public:
    static std::unique_ptr<IClipWriter> Create(const QString& path);

    bool Begin(QSize size, Time time, bool withSound) override;
    bool AddPicture(const Picture& picture) override;
    bool AddSound(Time time, std::span<const std::int16_t> samples) override;
    std::optional<Time> Close() override;
    int GetRefusal() const override { return m_refusal; }
    QString GetPath() const override { return m_file.fileName(); }

private:
    struct Track {
        ffmpeg::Owned<AVCodecContext> codec;
        ffmpeg::Owned<AVFrame> frame;
        AVStream* stream = nullptr;
    };

    template <class Byte> static int WriteToFile(void* writer, Byte* bytes, int size); // const since FFmpeg 7
    bool OpenVideo(QSize size);
    bool OpenSound();
    bool OpenTrack(Track& track);
    bool WriteHeader();
    bool EncodeWholeSoundFrames();
    void PadSoundFrame();
    bool Encode(Track& track, const AVFrame* frame);
    void KeepOnDisk();
    void Sync();

    QFile m_file;
    std::atomic<int> m_refusal = 0;
    std::jthread m_syncThread;
    ffmpeg::Owned<AVIOContext> m_io;
    ffmpeg::Owned<AVFormatContext> m_format;
    ffmpeg::Owned<SwsContext> m_converter;
    ffmpeg::Owned<AVPacket> m_packet;
    Track m_video;
    Track m_sound;
    Time m_begin = 0;
    Time m_nextKeyPicture = 0;
    std::vector<std::int16_t> m_samples; // wait for a whole frame
    std::int64_t m_samplesEncoded = 0;
    bool m_healthy = false;

    std::optional<Time> m_lastMuxed; // pictures: given to the muxer, and safely in the file
    std::optional<Time> m_lastWhole;
    qint64 m_wholeBytes = 0;
};

} // namespace media
