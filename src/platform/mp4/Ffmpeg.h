#pragma once

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
#include <libswresample/swresample.h>
#include <libswscale/swscale.h>
}

#include <memory>

// Owners of FFmpeg's objects. For the sources of this folder only.
namespace media::ffmpeg {

struct Free {
    void operator()(AVCodecContext* codec) const { avcodec_free_context(&codec); }
    void operator()(AVFormatContext* format) const
    {
        if (format->iformat)
            avformat_close_input(&format);
        else
            avformat_free_context(format);
    }
    void operator()(AVFrame* frame) const { av_frame_free(&frame); }
    void operator()(AVIOContext* io) const
    {
        av_freep(&io->buffer);
        avio_context_free(&io);
    }
    void operator()(AVPacket* packet) const { av_packet_free(&packet); }
    void operator()(SwrContext* resampler) const { swr_free(&resampler); }
    void operator()(SwsContext* converter) const { sws_freeContext(converter); }
};

template <class T> using Owned = std::unique_ptr<T, Free>;

constexpr AVRational Milliseconds{1, 1000};

// Files are opened by us and reached through these functions, so that FFmpeg never interprets a path.
inline Owned<AVIOContext> MakeIo(void* file, int (*read)(void*, std::uint8_t*, int),
    decltype(AVIOContext::write_packet) write, std::int64_t (*seek)(void*, std::int64_t, int))
{
    // Opening a clip reads the table of each fragment, and should read little else.
    const int bufferBytes = (write ? 64 : 4) * 1024;
    av_log_set_level(AV_LOG_QUIET); // failures are told to the operator, not to the terminal
    auto* buffer = static_cast<unsigned char*>(av_malloc(bufferBytes));
    return Owned<AVIOContext>(avio_alloc_context(buffer, bufferBytes, write != nullptr, file, read, write, seek));
}

} // namespace media::ffmpeg
