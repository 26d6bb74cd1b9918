/*
 * Plays one clip, reports where it stands and saves pictures of it. StartPlay notes the first
 * picture and the bounds in m_clip and, given a window, makes a player whose signals become states
 * for Tell. The control methods act on that player, while m_motion remembers whether pictures run,
 * pause or come singly. StopPlay clears all this, after which the time queries answer 0 or -1.
 */
#include "platform/sonvix/PlayLocalFile.h"

#include "platform/common/Refuse.h"
#include "platform/media/Modules.h"
#include "platform/media/Player.h"

namespace Sonvix {

using media::CPlayer;
using media::Second;
using media::Time;
using sentrel::Refuse;
namespace ErrorNo = sentrel::ErrorNo;

std::shared_ptr<media::IClipFile> OpenClip(const std::string& path)
{
    // Without a clip format the result is null, which StartPlay turns into false.
    const media::ClipFormat* format = media::LoadClipFormat();
    return format ? format->Open(QString::fromStdString(path)) : nullptr;
}

CPlayLocalFile::CPlayLocalFile() = default;

CPlayLocalFile::~CPlayLocalFile()
{
    // The player goes first, while the members that its signal handlers use still exist. Unlike
    // StopPlay, this tells no Stopped.
    m_player.reset();
}

bool CPlayLocalFile::StartPlay(const std::string& path, QWidget* window)
{
    return StartPlay(OpenClip(path), window);
}

bool CPlayLocalFile::StartPlay(const std::shared_ptr<media::IClipFile>& file, QWidget* window)
{
    // Comes before the test of the file, so a failed start also ends the earlier clip.
    StopPlay();
    if (!file)
        return false;
    // The file is held weakly here, so m_clip does not keep it open; ThrowBFrame has to lock it.
    m_clip = {file->GetFirstPicture(), file->GetLastPictureTime(), file->GetEnd(), file};
    // Without a window there is no player, but the clip's times and first picture can be asked
    // for.
    if (!window)
        return true;

    m_player = std::make_unique<CPlayer>(
        file, window, GetPort(), CPlayer::Start{m_clip->first.time, media::Direction::Forward});
    // The handlers capture this object. The connections end with the player, which this object
    // owns.
    QObject::connect(m_player.get(), &CPlayer::SignalShown, [this] {
        if (IsFrame())
            Tell(PlayState::SinglePicture);
    });
    QObject::connect(m_player.get(), &CPlayer::SignalEnded, [this] { Tell(PlayState::EndOfClip); });
    // A clip that cannot be read further ends there.
    QObject::connect(m_player.get(), &CPlayer::SignalFailed, [this] {
        Tell(PlayState::ReadFailed);
        Tell(PlayState::EndOfClip);
    });
    QObject::connect(m_player.get(), &CPlayer::SignalSoundFailed, [this] {
        CloseSound();
        Tell(PlayState::SoundFailed);
    });
    Tell(PlayState::Started);
    return true;
}

void CPlayLocalFile::StopPlay()
{
    m_clip.reset();
    m_motion = Motion::Running;
    // The old player is destroyed before Stopped is told, and m_player is null by then. A clip
    // without a player ends silently.
    if (std::exchange(m_player, nullptr))
        Tell(PlayState::Stopped);
}

bool CPlayLocalFile::Pause(bool pause)
{
    if (!NeedsPlayer())
        return false;
    const Motion motion = pause ? Motion::Paused : Motion::Running;
    // Only a change reaches the player and the observers, so pausing twice tells Paused once.
    if (std::exchange(m_motion, motion) != motion) {
        m_player->Pause(pause);
        Tell(pause ? PlayState::Paused : PlayState::Resumed);
    }
    return true;
}

bool CPlayLocalFile::Frame()
{
    if (!NeedsPlayer())
        return false;
    m_motion = Motion::SinglePictures;
    m_player->Step();
    // Step 0 is normal speed, from which Fast and Slow count afterwards. The state SinglePicture
    // is told by the handler of SignalShown, not here.
    m_player->SetSpeed(0);
    return true;
}

bool CPlayLocalFile::Run(int speedStep, PlayState state)
{
    if (!NeedsPlayer())
        return false;
    // Fast at the highest step asks for one more and is refused here, before speed or motion has
    // changed.
    if (std::abs(speedStep) > media::CPlayClock::LastSpeedStep)
        return Refuse(ErrorNo::NotAllowed);
    m_player->SetSpeed(speedStep);
    // A change of speed also ends a pause or single pictures.
    if (std::exchange(m_motion, Motion::Running) != Motion::Running)
        m_player->Pause(false);
    Tell(state);
    return true;
}

bool CPlayLocalFile::Normal()
{
    return Run(0, PlayState::NormalSpeed);
}

bool CPlayLocalFile::Fast()
{
    return Run(GetPlaySpeed() + 1, PlayState::Faster);
}

bool CPlayLocalFile::Slow()
{
    return Run(GetPlaySpeed() - 1, PlayState::Slower);
}

int CPlayLocalFile::GetPlaySpeed() const
{
    return m_player ? m_player->GetClock().GetSpeed() : 0;
}

bool CPlayLocalFile::ThrowBFrame(unsigned count)
{
    // The file may be gone although the clip is still described, so both cases are refused alike.
    const std::shared_ptr<media::IClipFile> file = m_clip ? m_clip->file.lock() : nullptr;
    if (!file)
        return Refuse(ErrorNo::NoPicture);
    file->SetSkipping(count == 0 ? media::Skipping::Never
            : count == 1         ? media::Skipping::WhileBehind
                                 : media::Skipping::Always);
    return true;
}

Time CPlayLocalFile::GetPlayed() const
{
    // The clock may stand outside the clip, so its position is limited to the clip's bounds and
    // the result is never negative. A player exists only together with m_clip, which therefore
    // needs no test.
    return m_player
        ? std::clamp(m_player->GetClock().GetPosition(), m_clip->first.time, m_clip->end) - m_clip->first.time
        : 0;
}

int CPlayLocalFile::GetPlayPos() const
{
    const Time span = m_clip ? m_clip->last - m_clip->first.time : 0;
    // Half the span is added to round to the nearest position. The span reaches to the last
    // picture, not to the end of the clip, so that picture already gives LastPlayPos. A clip with
    // a single picture has span 0 and stays at 0.
    return span > 0 ? int((std::min(GetPlayed(), span) * LastPlayPos + span / 2) / span) : 0;
}

bool CPlayLocalFile::SetPlayPos(int position)
{
    if (!NeedsPlayer())
        return false;
    if (position < 0 || position > LastPlayPos)
        return Refuse(ErrorNo::NotAllowed);
    const Time span = m_clip->last - m_clip->first.time;
    // Multiplies before it divides, or integer division would turn each position below LastPlayPos
    // into 0. LastPlayPos itself leads to the last picture.
    m_player->Jump(m_clip->first.time + span * position / LastPlayPos, media::Direction::Forward);
    return true;
}

static unsigned RoundedSeconds(Time time)
{
    // Rounds halves up: 2.5 seconds give 3, and 2.4 give 2.
    return unsigned((time + Second / 2) / Second);
}

unsigned CPlayLocalFile::GetPlayedTime() const
{
    // After the end this is the whole length, wherever the clock has stopped.
    return m_player && m_player->GetClock().HasEnded() ? GetRecordTime() : RoundedSeconds(GetPlayed());
}

unsigned CPlayLocalFile::GetRecordTime() const
{
    return m_clip ? RoundedSeconds(m_clip->end - m_clip->first.time) : 0;
}

std::int64_t CPlayLocalFile::GetBegTime() const
{
    return m_clip ? m_clip->first.time / Second : -1;
}

std::int64_t CPlayLocalFile::GetEndTime() const
{
    // The time at which the last picture begins, whereas GetRecordTime measures to the end of the
    // clip.
    return m_clip ? m_clip->last / Second : -1;
}

// The first, until the player has shown one.
media::Picture CPlayLocalFile::GetShownPicture() const
{
    const media::Picture shown = m_player ? m_player->GetPicture() : media::Picture();
    return shown.image.isNull() && m_clip ? m_clip->first : shown;
}

std::int64_t CPlayLocalFile::GetOSDTime() const
{
    return m_clip ? GetShownPicture().time / Second : -1;
}

static auto MakeSave(const QImage& picture, const std::string& path, SnapshotType type)
{
    // Each type other than Bmp is saved as JPEG.
    const auto format = type == Bmp ? media::PictureFormat::Bmp : media::PictureFormat::Jpeg;
    // Captures copies, so the save does not depend on the caller's path or picture still being
    // there.
    return [=] { return media::SavePicture(picture, QString::fromStdString(path), format); };
}

bool CPlayLocalFile::Snapshot(const std::string& path, SnapshotType type, const media::KeepFile& keep)
{
    return Save(path, MakeSave(GetShownPicture().image, path, type), keep);
}

bool CPlayLocalFile::SnapshotByCBFunc(const std::string& path, SnapshotType type)
{
    // Takes the first picture of the clip, not the shown one, and so needs no player. Without a
    // clip the image is null.
    return Save(path, MakeSave(m_clip ? m_clip->first.image : QImage(), path, type), nullptr);
}

bool CPlayLocalFile::SetVolume(unsigned short volume)
{
    KeepVolume(volume);
    Tell(PlayState::VolumeChanged);
    return true;
}

void CPlayLocalFile::Tell(PlayState state)
{
    m_observers.Post(&CPlayLocalFileObserver::UpdatePlayState, state);
}

} // namespace Sonvix
