/*
 * Reads the pictures and the sound of one clip by time. Open decodes the first picture and works
 * out the offset between the file's scale and ours: callers use ours, Pictures and the tracks use
 * the file's. Pictures keeps the current frame and the next, and reaches a time by decoding on or
 * by a jump; ReadPicture then converts the current frame. Sound has a track of its own, so that
 * reading it does not move the pictures.
 */
#include "platform/mp4/ClipFile.h"

#include "platform/common/Refuse.h"
#include "platform/mp4/ClipSound.h"

#include <QDateTime>
#include <QFileInfo>

#include <thread>

namespace media {

// The picture that is shown and the one after it, by which it is known how long the first lasts. Times are on the
// file's scale.
struct CClipFile::Pictures {
    void TakeNext()
    {
        // At the end of the clip Decode gives nothing: the last picture becomes the current one
        // and next stays empty. The image belonged to the picture before and goes with it.
        current = std::exchange(next, track->Decode());
        image = {};
    }

    // Without a next picture the clip has either ended or failed; the track tells which.
    bool IsBrokenOff() const { return !next && track->HasFailed(); }

    // A key picture is found by the time at which it is decoded, and may be shown later than that.
    void JumpBefore(Time time)
    {
        // Goes back by 0, 0.25, 0.75, 1.75, 3.75 seconds and so on, until the picture found begins
        // no later than the time, reading fails, or the search has gone past the first picture.
        for (Time back = 0;; back = 2 * back + Second / 4) {
            track->Seek(time - back);
            next = track->Decode();
            TakeNext();
            if (IsBrokenOff() || (current && track->TimeOf(*current) <= time) || time - back < first)
                return;
        }
    }

    void TryToMoveTo(Time time, const std::atomic<bool>& abandoned)
    {
        constexpr Time WorthAJump = Second / 2;
        // Decoding on can only go forward. A jump is needed to go back or after a failure, and is
        // worth it when the key picture lies over half a second past the next one: with the next
        // at 10.0 s, a key at 10.4 s is reached by decoding, one at 10.6 s by a jump.
        const std::optional<Time> key = track->FindKeyFrame(time);
        if (!current || IsBrokenOff() || time < track->TimeOf(*current)
            || (next && key && *key > track->TimeOf(*next) + WorthAJump))
            JumpBefore(time);
        // Leaves the last picture that begins at or before the time: of pictures at 0, 40 and 80,
        // time 79 gives the one at 40.
        while (next && track->TimeOf(*next) <= time && !abandoned)
            TakeNext();
    }

    void SetSkipping(Skipping skipping, Time time)
    {
        const bool skipsAll = skipping == Skipping::Always;
        // Without a current picture TryToMoveTo has to jump.
        if (std::exchange(isThinned, skipsAll) && !skipsAll)
            current.reset(); // so that those around it are decoded anew
        track->SkipSpareFrames(skipping == Skipping::Never ? std::nullopt
                : skipsAll                                 ? std::optional(std::numeric_limits<Time>::max())
                                                           : std::optional(time));
    }

    // A disk or a share may refuse for a moment.
    bool MoveTo(Time time, Skipping skipping, const std::atomic<bool>& abandoned)
    {
        constexpr int MostAttempts = 3;
        constexpr std::chrono::milliseconds Pause(300);
        SetSkipping(skipping, time);
        TryToMoveTo(time, abandoned);
        // Three attempts with two pauses at most. TryToMoveTo jumps on each of them, as the track
        // is still broken off.
        for (int attempt = 1; IsBrokenOff() && attempt < MostAttempts && !abandoned; ++attempt) {
            std::this_thread::sleep_for(Pause);
            TryToMoveTo(time, abandoned);
        }
        return current && !IsBrokenOff();
    }

    QImage Convert()
    {
        const AVFrame& frame = *current;
        // The call either gives the old context back or frees it and makes another, so the owner
        // must let go of it first.
        converter.reset(
            sws_getCachedContext(converter.release(), frame.width, frame.height, AVPixelFormat(frame.format),
                frame.width, frame.height, AV_PIX_FMT_RGB32, SWS_FAST_BILINEAR, nullptr, nullptr, nullptr));
        // The converter writes whole blocks, also beyond the end of a line.
        constexpr int Block = 64, Unchanged = 1 << 16;
        // A width of 1900 is rounded up to 1920 pixels, or 7680 bytes a line; the extra line below
        // takes what is written past the last one.
        const int strides[4] = {FFALIGN(frame.width, Block) * 4};
        std::uint8_t* const planes[4] = {
            converter ? static_cast<std::uint8_t*>(av_malloc(std::size_t(strides[0]) * (frame.height + 1))) : nullptr};
        if (!planes[0])
            return {};
        // The source range follows the frame, the result has the full range; brightness, contrast
        // and saturation stay as they are.
        const int* colours = sws_getCoefficients(frame.colorspace);
        sws_setColorspaceDetails(
            converter.get(), colours, frame.color_range == AVCOL_RANGE_JPEG, colours, 1, 0, Unchanged, Unchanged);
        sws_scale(converter.get(), frame.data, frame.linesize, 0, frame.height, planes, strides);
        // The image takes over the buffer and frees it with its last copy, so pictures handed out
        // outlive the next conversion.
        return QImage(planes[0], frame.width, frame.height, strides[0], QImage::Format_RGB32, av_free, planes[0]);
    }

    std::unique_ptr<CClipTrack> track;
    ffmpeg::Owned<SwsContext> converter;
    ffmpeg::Owned<AVFrame> current, next;
    QImage image; // of the current one, once it was asked for
    Time first = 0;
    bool isThinned = false; // pictures may be missing around the current one
};

CClipFile::CClipFile()
    : m_pictures(std::make_unique<Pictures>())
{
}

CClipFile::~CClipFile() = default;

std::shared_ptr<IClipFile> CClipFile::Open(const QString& path)
{
    auto clip = std::make_shared<CClipFile>();
    Pictures& pictures = *clip->m_pictures;
    pictures.track = CClipTrack::Open(path, AVMEDIA_TYPE_VIDEO);
    pictures.next = pictures.track ? pictures.track->Decode() : nullptr;
    if (!pictures.next) {
        sentrel::Refuse(sentrel::ErrorNo::FileNotRead);
        return nullptr;
    }
    pictures.TakeNext();
    const CClipTrack& track = *pictures.track;
    // Without a creation time, the last change of the file counts as the time of the last picture.
    const Time begin =
        track.GetCreationTime().value_or(QFileInfo(path).lastModified().toMSecsSinceEpoch() - track.GetSpan());
    pictures.first = track.TimeOf(*pictures.current);
    clip->m_offset = begin - pictures.first;
    clip->m_last = begin + track.GetSpan();
    clip->m_end = clip->m_last + track.GetLastDuration();
    clip->m_path = path;
    clip->m_hasSound = track.HasSound();
    return clip->ReadPicture(begin, &clip->m_first) ? clip : nullptr;
}

std::optional<Time> CClipFile::FindTime(Time time, Direction direction)
{
    // Only the end that lies ahead is a limit; from the other side the time is moved into the
    // clip. In a clip from 1000 to 5000, forward from 200 gives 1000, backward from 9000 gives
    // 4999, and forward from 5000 gives nothing.
    const bool beyond = direction == Direction::Forward ? time >= m_end : time < m_first.time;
    return beyond ? std::nullopt : std::optional(std::clamp(time, m_first.time, m_end - 1));
}

Time CClipFile::StepFrom(Time picture, Direction direction)
{
    Pictures& pictures = *m_pictures;
    if (!pictures.MoveTo(picture - m_offset, Skipping::Never, m_abandoned))
        return picture; // reading it tells why
    // A step back leads to just before the current picture: from one at 1080 to 1079, where the
    // one before it is shown. ReadPicture knows this time by m_step and skips nothing for it.
    if (direction == Direction::Backward)
        m_step = pictures.track->TimeOf(*pictures.current) + m_offset - 1;
    else
        m_step = pictures.next ? pictures.track->TimeOf(*pictures.next) + m_offset : m_end;
    return *m_step;
}

bool CClipFile::ReadPicture(Time time, Picture* picture)
{
    Pictures& pictures = *m_pictures;
    const Skipping skipping = time == m_step ? Skipping::Never : m_skipping.load();
    // The image is still there if the picture has not changed, and is not converted again.
    if (pictures.MoveTo(time - m_offset, skipping, m_abandoned) && pictures.image.isNull())
        pictures.image = pictures.Convert();
    if (pictures.image.isNull())
        return sentrel::Refuse(sentrel::ErrorNo::FileNotRead);
    *picture = {pictures.image, pictures.track->TimeOf(*pictures.current) + m_offset};
    return true;
}

bool CClipFile::ReadSound(Time time, std::span<std::int16_t> samples)
{
    if (!m_sound && m_hasSound) {
        if (auto track = CClipTrack::Open(m_path, AVMEDIA_TYPE_AUDIO))
            m_sound = std::make_unique<CClipSound>(std::move(track));
        // A sound track that cannot be opened is not tried again, and HasSound then says no.
        m_hasSound = m_sound != nullptr;
    }
    if (!m_sound)
        return sentrel::Refuse(sentrel::ErrorNo::FileNotRead);
    m_sound->Read(time - m_offset, samples);
    return true;
}

} // namespace media
