/*
 * Turns a camera's recorded files into one playback that can be started, moved, paused, recorded
 * and stopped. Prepare sets camera and files; a start then picks a recorded time and either opens
 * a player on a new source or moves the running one there. The player reports back through
 * signals, which become notices to the observers, marked with the request and camera from Prepare.
 * A stop, the end of the recordings and a failure all meet in End, which closes clip and sound
 * before the player goes.
 */
#include "platform/replora/BasePlayback.h"

#include "platform/common/Refuse.h"
#include "platform/media/DeviceAnswer.h"
#include "platform/media/MediaFiles.h"
#include "platform/media/Player.h"
#include "platform/rivet/Log.h"

namespace Replora {

using media::CPlayer;
using media::Direction;
using media::Second;
using media::Time;
using sentrel::Refuse;
namespace ErrorNo = sentrel::ErrorNo;

CBasePlayback::~CBasePlayback()
{
    // The player belongs to the base class, which is destroyed after the members here. Its signals
    // use those members, so it has to go first. No Stopped notice is sent.
    m_player.reset();
}

void CBasePlayback::Prepare(QWidget* window, const sentrel::ICamera* camera, std::vector<CPlaybackFile> files)
{
    // Has to come first: the last notices still carry the old request and camera, and m_shownFile
    // points into the old list.
    StopPlayback();
    m_window = window;
    // Only the pointer is kept, so the camera has to live until the next Prepare.
    m_camera = camera;
    m_files = std::move(files);
    // FileAt needs this order, and SetPlaybackByFile counts in it. Files with the same start stay
    // as they came.
    std::ranges::stable_sort(m_files, {}, &CPlaybackFile::GetStartTime);
    if (camera) {
        m_cameraStruct = camera->GetCameraStruct();
        ++m_request;
    }
}

Direction CBasePlayback::DirectionOf(Mode mode)
{
    return mode == Mode::Reverse ? Direction::Backward : Direction::Forward;
}

std::optional<Time> CBasePlayback::FindTime(std::int64_t time, Mode mode) const
{
    // The limit comes before the multiplication, which would overflow for the largest value,
    // passed to mean the end. Negative times become 0.
    const Time wanted = std::clamp<std::int64_t>(time, 0, std::numeric_limits<Time>::max() / Second) * Second;
    const std::optional<Time> found = FindRecordedTime(m_files, wanted, DirectionOf(mode));
    if (!found)
        media::RefuseAsDevice(TALV_ERROR_NO_RECORDING);
    return found;
}

const CPlaybackFile* CBasePlayback::FileAt(Time time) const
{
    // Finds the first file that starts later and takes the one before it. With files from 100 and
    // 200, second 150 gives the first, 200 the second, and 50 the first again. A time in a gap
    // gives the file before the gap. The list must not be empty.
    const auto after = std::ranges::upper_bound(m_files, time / Second, {}, &CPlaybackFile::GetStartTime);
    return after == m_files.begin() ? &m_files.front() : &*std::prev(after);
}

bool CBasePlayback::StartSequencePlayback(std::int64_t time, bool)
{
    return Start(Mode::Sequence, time);
}

bool CBasePlayback::StartReversePlayback(std::int64_t time)
{
    return Start(Mode::Reverse, time);
}

bool CBasePlayback::StartConvertPlayback(std::int64_t time)
{
    return Start(Mode::Convert, time);
}

bool CBasePlayback::Start(Mode mode, std::int64_t time)
{
    if (!IsEnable())
        return Refuse(ErrorNo::NoSuchCamera);
    // Looked up before anything changes: when nothing is recorded there, a running playback goes
    // on undisturbed.
    const std::optional<Time> begin = FindTime(time, mode);
    if (!begin)
        return false;
    if (const std::shared_ptr<CRecordingSource> source = m_player ? m_source.lock() : nullptr) {
        if (mode == Mode::Reverse)
            StopClips();
        SetUpSource(*source, mode);
        m_player->Jump(*begin, DirectionOf(mode));
    } else if (!OpenPlayer(mode, *begin)) {
        return false;
    }
    m_mode = mode;
    // Set before the first picture comes, so that OnShown doesn't take the file of the start for a
    // next one.
    m_shownFile = FileAt(*begin);
    SetMotion(Motion::Running);
    Tell(mode == Mode::Reverse ? PlaybackState::ReverseStarted : PlaybackState::Started);
    if (GetPlaybackSpeed() != 0)
        SetSpeedTo(0);
    return true;
}

void CBasePlayback::SetUpSource(CRecordingSource& source, Mode mode) const
{
    // The other modes set an empty conversion, which takes back that of an earlier convert
    // playback when the source is used again.
    source.SetConversion(mode == Mode::Convert ? m_conversion : CRecordingSource::Conversion());
}

bool CBasePlayback::OpenPlayer(Mode mode, Time time)
{
    // The login is that of the place where the file lies, which may be a server instead of the
    // camera's device.
    if (FileAt(time)->GetPlace().GetUserID(*m_camera) == -1)
        return media::RefuseAsDevice(TALV_ERROR_NOT_LOGGED_IN);
    auto source = std::make_shared<CRecordingSource>(*m_camera, m_files);
    SetUpSource(*source, mode);
    m_source = source;
    m_lastSpeedChange = -1;
    m_player = std::make_unique<CPlayer>(source, m_window, GetPort(), CPlayer::Start{time, DirectionOf(mode)});
    CPlayer* player = m_player.get();
    QObject::connect(player, &CPlayer::SignalShown, [this](Time shown, bool announced) { OnShown(shown, announced); });
    QObject::connect(player, &CPlayer::SignalPassedOver, [this](auto error) {
        Tell(PlaybackState::PartRefused, {.errorModule = error.Module, .errorCode = error.Code});
    });
    QObject::connect(player, &CPlayer::SignalFailed, [this](auto error) { OnFailed(error); });
    QObject::connect(player, &CPlayer::SignalEnded, [this] { End(PlaybackState::Completed); });
    QObject::connect(player, &CPlayer::SignalSoundFailed, [this] {
        CloseSound();
        Tell(PlaybackState::SoundFailed);
    });
    return true;
}

void CBasePlayback::StopPlayback(bool)
{
    if (IsPlayback())
        End(PlaybackState::Stopped);
}

void CBasePlayback::End(PlaybackState::Type type, Rivet::Error::ErrorCode error)
{
    // Clip and sound are closed while the player still exists. The final notice comes last, when
    // IsPlayback is already false.
    StopClips();
    CloseSound();
    m_player.reset();
    Tell(type, {.ended = true, .errorModule = error.Module, .errorCode = error.Code});
}

void CBasePlayback::SetMotion(Motion motion)
{
    m_motion = motion;
    m_player->Pause(motion != Motion::Running);
}

bool CBasePlayback::Pause(bool pause)
{
    if (!NeedsPlayer())
        return false;
    const Motion motion = pause ? Motion::Paused : Motion::Running;
    // A repeated call succeeds without a notice. From single pictures both values are a change:
    // true pauses, false lets it run.
    if (m_motion != motion) {
        SetMotion(motion);
        Tell(pause ? PlaybackState::Paused : PlaybackState::Resumed);
    }
    return true;
}

bool CBasePlayback::Frame()
{
    if (!NeedsPlayer())
        return false;
    m_player->Step();
    if (std::exchange(m_motion, Motion::SinglePictures) != Motion::SinglePictures)
        Tell(PlaybackState::SinglePictures);
    return true;
}

bool CBasePlayback::Normal()
{
    // A pause isn't lifted here, only the speed goes back to normal.
    if (!IsFrame())
        return SetSpeedTo(0);
    SetMotion(Motion::Running);
    Tell(PlaybackState::PlayingAgain);
    return GetPlaybackSpeed() == 0 || SetSpeedTo(0);
}

bool CBasePlayback::SetSpeedTo(int step, bool)
{
    if (!NeedsPlayer())
        return false;
    // Fast and Slow meet this limit too: at the last step they return false and the speed stays.
    // Step 2 is four times normal speed, -1 is half.
    if (step < -media::CPlayClock::LastSpeedStep || step > media::CPlayClock::LastSpeedStep)
        return Refuse(ErrorNo::NotAllowed);
    m_player->SetSpeed(step);
    m_lastSpeedChange = GetOSDTime();
    Tell(PlaybackState::SpeedChanged);
    return true;
}

int CBasePlayback::GetPlaybackSpeed() const
{
    return m_player ? m_player->GetClock().GetSpeed() : 0;
}

bool CBasePlayback::SetPlaybackTime(std::int64_t time, bool)
{
    const std::optional<Time> found = NeedsPlayer() ? FindTime(time, m_mode) : std::nullopt;
    if (found)
        m_player->Jump(*found, DirectionOf(m_mode));
    return found.has_value();
}

bool CBasePlayback::SetPlaybackByFile(unsigned index, bool)
{
    if (index >= m_files.size())
        return media::RefuseAsDevice(TALV_ERROR_NO_RECORDING);
    const CPlaybackFile& file = m_files[index];
    // The end second is left out: of two files from 100 to 200 and from 200 on, the first is
    // entered at 199 in reverse, since 200 would already pick the second.
    return SetPlaybackTime(m_mode == Mode::Reverse ? file.GetEndTime() - 1 : file.GetStartTime());
}

std::int64_t CBasePlayback::GetOSDTime() const
{
    const media::Picture picture = m_player ? m_player->GetPicture() : media::Picture();
    return picture.image.isNull() ? -1 : picture.time / Second;
}

const CPlaybackFile* CBasePlayback::GetCurPlayFile() const
{
    // Goes by the clock, not by the picture on screen as GetOSDTime does. The pointer holds until
    // the next Prepare.
    return m_player ? FileAt(m_player->GetClock().GetPosition()) : nullptr;
}

bool CBasePlayback::IsGetStreamFromNAS() const
{
    return !m_files.empty() && (m_player ? *GetCurPlayFile() : m_files.front()).GetPlace().IsOnServer();
}

bool CBasePlayback::Snapshot(const media::KeepFile& keep)
{
    return NeedsPlayer() && TakeSnapshot(m_camera->GetName(), keep, true);
}

// Type 0: the observers aren't told.
static PlaybackState DescribeClip(const media::ClipEvent& event, PlaybackState clip)
{
    const QString picturePath = event.path.left(event.path.lastIndexOf('.')) + ".jpg";
    clip.path = event.path.toStdString();
    clip.picturePath = picturePath.toStdString();
    clip.beginTime = event.first.time / Second;
    switch (event.kind) {
    // These leave the type as StartClips passed it, so only "follow" hears of them.
    case media::ClipEvent::Started:
    case media::ClipEvent::Stopping:
    case media::ClipEvent::FileRemoved:
    case media::ClipEvent::HeldUp:
        break;
    case media::ClipEvent::FileBegun:
        clip.type = PlaybackState::ClipStarted;
        // Saved before the notice is posted, so that a receiver can already look for the picture.
        // A failure is only logged; the clip still counts as started.
        if (!media::SavePicture(event.first.image, picturePath, media::PictureFormat::Jpeg))
            RIVET_LOG(Error, "[Replora]", "The first picture of a clip is not saved: %s", clip.picturePath.c_str());
        break;
    case media::ClipEvent::DiskFull:
        clip.type = PlaybackState::ClipFailed;
        break;
    case media::ClipEvent::Stopped:
        clip.type = PlaybackState::ClipStopped;
        break;
    case media::ClipEvent::FileClosed:
        clip.type = PlaybackState::ClipClosed;
        clip.endTime = event.end / Second;
    }
    return clip;
}

bool CBasePlayback::StartClips(const media::FollowClip& follow)
{
    if (IsReversePlayback())
        return Refuse(ErrorNo::NotAllowed);
    const PlaybackState state{.request = m_request, .camera = m_cameraStruct};
    // Holds copies and a weak pointer instead of "this", since events may still come when this
    // object is gone. The copied state keeps the request of its own playback even after another
    // Prepare.
    const auto tell = [follow, observers = std::weak_ptr(m_observers), state](media::ClipEvent& event) {
        if (follow)
            follow(event);
        PlaybackState clip = DescribeClip(event, state);
        if (const auto list = observers.lock(); list && clip.type != 0)
            list->Post(&CPlaybackObserver::UpdatePlaybackState, std::move(clip));
    };
    return NeedsPlayer() && m_player->StartRecording(m_camera->GetName(), tell);
}

void CBasePlayback::StopClips()
{
    if (m_player)
        m_player->StopRecording();
}

bool CBasePlayback::IsClips() const
{
    return m_player && m_player->IsRecording();
}

bool CBasePlayback::OpenSound()
{
    if (IsOpenSound())
        return true;
    if (!SwitchSoundOn())
        return false;
    Tell(PlaybackState::SoundOpened);
    return true;
}

void CBasePlayback::CloseSound()
{
    if (SwitchSoundOff())
        Tell(PlaybackState::SoundClosed);
}

bool CBasePlayback::SetVolume(unsigned short volume)
{
    KeepVolume(volume);
    Tell(PlaybackState::VolumeChanged);
    return true;
}

bool CBasePlayback::DisplayOnAnotherWindow(unsigned index, QWidget* window, bool on)
{
    if (!NeedsPlayer())
        return false;
    if (on)
        m_player->AddMirror(index, window);
    else
        m_player->RemoveMirror(index);
    return true;
}

void CBasePlayback::OnFailed(Rivet::Error::ErrorCode error)
{
    const auto source = m_source.lock();
    const bool isRefused = error == media::DeviceError(TALV_ERROR_STREAM_KEY)
        || error == media::DeviceError(TALV_ERROR_NOT_SUPPORTED); // to convert
    const bool hasPlayed = source && source->WasOpened() && !isRefused;
    // There are three outcomes. Data had come: DeviceAway with the error, and nothing more.
    // Opened, but nothing sent: PartRefused. Never opened, or one of the two errors above:
    // Refused. The last two are followed by a Stopped without error.
    if (hasPlayed && source->HasSent()) {
        RIVET_LOG(Error, "[Replora]", "The playback of %s is lost, error: %d, %d", m_cameraStruct.CameraName.c_str(),
            error.Module, error.Code);
        return End(PlaybackState::DeviceAway, error);
    }
    Tell(hasPlayed ? PlaybackState::PartRefused : PlaybackState::Refused,
        {.errorModule = error.Module, .errorCode = error.Code});
    End(PlaybackState::Stopped);
}

void CBasePlayback::OnShown(Time time, bool announced)
{
    if (announced)
        Tell(PlaybackState::FirstPicture);
    // Receivers take this notice for "it runs": in a pause it waits.
    const CPlaybackFile* file = FileAt(time);
    // In a pause the exchange isn't reached, so m_shownFile keeps the old file and the first
    // picture after the pause brings the notice. Comparing pointers is enough, as the list doesn't
    // change during a playback.
    if (m_motion == Motion::Running && std::exchange(m_shownFile, file) != file)
        Tell(PlaybackState::NextFile);
}

void CBasePlayback::Tell(PlaybackState::Type type, PlaybackState state)
{
    state.type = type;
    state.request = m_request;
    state.camera = m_cameraStruct;
    m_observers->Post(&CPlaybackObserver::UpdatePlaybackState, std::move(state));
}

} // namespace Replora
