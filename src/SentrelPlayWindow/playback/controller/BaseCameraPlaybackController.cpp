#include "SentrelPlayWindow/playback/controller/BaseCameraPlaybackController.h"

#include "api/LocalData.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/modexa/UserChanges.h"
#include "platform/rivet/MessageLoop.h"
#include "platform/toolkit/Windows.h"
#include "SentrelPlayWindow/common/ClipKeeper.h"
#include "SentrelPlayWindow/common/SnapshotKeeper.h"
#include "SentrelPlayWindow/playback/controller/PlaybackAbilityManager.h"

#include <QCoreApplication>

#include <future>

namespace SentrelPlayWindow {

using Event = CPlaybackRemoteEvent;
using Log = sentrel::OperationLogStruct;
using Self = CBaseCameraPlaybackController;

static CPlaybackAbilityManager& ReversePlaybacks()
{
    return *CPlaybackAbilityManager::Instance();
}

// They decide nothing but these entries, so the device is not asked without one.
static bool NeedsAbilities(CPlaybackMenuManager* menu)
{
    using namespace PlaybackMenu;
    constexpr int Entries[] = {ReversePlay, TagControl, ConvertPlay, SmartSearch, VirtualPlane, Intrusion, FishEye};
    return !menu || std::ranges::any_of(Entries, [menu](int id) { return menu->FindAction(id) != nullptr; });
}

CBaseCameraPlaybackController::CBaseCameraPlaybackController(QObject* parent)
    : CBasePlaybackController(parent)
{
    qRegisterMetaType<CPlaybackRemoteEvent>();
    m_timer.setInterval(300);
    connect(&m_timer, &QTimer::timeout, this, &Self::OnTimerout);
    connect(this, &Self::SignalPlaybackEvent, this, &Self::OnPlaybackEvent);
    connect(&Modexa::UserChanges(), &Modexa::CUserChanges::SignalUserChanged, this, &Self::OnUserChanged);
    connect(&m_menuState, &CPlaybackMenuState::SignalSoundEnabled, this, [this](bool enabled) {
        Event event(Event::SoundEnabled);
        event.SetHandled(enabled);
        emit SignalPlaybackEvent(event);
    });
    m_playback.RegisterObserver(&m_observer);
}

CBaseCameraPlaybackController::~CBaseCameraPlaybackController()
{
    m_isEnding = true;
    Self::DisableParams();
    TakeLastNotices();
    ReversePlaybacks().RemoveReversePlayback(&m_playback);
}

// The stop is still on its way, and its row would be lost.
void CBaseCameraPlaybackController::TakeLastNotices()
{
    const auto told = std::make_shared<std::promise<void>>();
    if (Rivet::The<Rivet::CMessageLoopForNotify>().PostTask([told] { told->set_value(); }))
        told->get_future().wait();
    m_playback.SyncUnregisterObserver(&m_observer);
    if (Modexa::FindController())
        QCoreApplication::sendPostedEvents(this, QEvent::MetaCall);
}

QWidget* CBaseCameraPlaybackController::Window() const
{
    return SentrelGUIToolkit::GetParentWindow(this);
}

// Tells the library's reason for a failure.
bool CBaseCameraPlaybackController::Done(bool success, const QString& headline) const
{
    if (!success)
        Modexa::ShowLastFailure(QString::fromStdString(m_cameraStruct.CameraName), headline, Window());
    return success;
}

bool CBaseCameraPlaybackController::Played(bool success) const
{
    return Done(success, tr("Playback failed!"));
}

bool CBaseCameraPlaybackController::HasRoom(bool enough) const
{
    if (!enough)
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(tr("The disk free space is not enough."), Window());
    return enough;
}

void CBaseCameraPlaybackController::SetPlaybackMenu(CPlaybackMenuManager* menu)
{
    m_menuState.SetMenu(menu);
    ApplyInitState();
}

bool CBaseCameraPlaybackController::SetParams(
    const sentrel::ICamera* camera, const std::vector<Replora::CPlaybackFile*>& files)
{
    if (!m_displayWnd || !camera)
        return false;
    StopPlayback();
    AbandonPlayback();
    ApplyInitState();
    m_camera = nullptr;
    m_cameraStruct = {};
    if (!Done(m_playback.SetParams(m_displayWnd, camera, files)))
        return false;
    CPlaybackAbility::Clear(); // those of the camera before
    const auto own = std::ranges::find_if(files, [camera](const auto* file) { return file && file->IsOf(*camera); });
    if (own != files.end() && NeedsAbilities(GetPlaybackMenu()))
        ReadAbility(*camera, (*own)->GetPlace(), Window(), [this] { OfferAbilities(); });
    m_camera = camera;
    m_cameraStruct = camera->GetCameraStruct();
    emit SignalPlayNameChanged(m_cameraStruct.CameraName);
    if (own == files.end())
        return false;
    ApplyReadyState();
    return true;
}

// The playback has not waited for them, and may be in any state by now.
void CBaseCameraPlaybackController::OfferAbilities()
{
    m_menuState.ShowReady();
    if (IsPlaying())
        m_menuState.ShowPlaying();
    ApplyPausedState();
    ApplyFrameState();
}

void CBaseCameraPlaybackController::DisableParams()
{
    m_playback.DisableParams();
    m_camera = nullptr;
    m_cameraStruct = {};
    ApplyInitState();
    CPlaybackAbility::Clear();
}

bool CBaseCameraPlaybackController::StartSequencePlayback(std::int64_t time)
{
    if (!MayPlay() || IsSequencePlayback() || !Played(m_playback.StartSequencePlayback(time)))
        return false;
    ApplyPlayingState();
    return true;
}

bool CBaseCameraPlaybackController::StartReversePlayback(std::int64_t time)
{
    if (!MayPlay() || IsReversePlayback())
        return false;
    if (ReversePlaybacks().HasReversePlayback()) {
        Modexa::Notices().ShowFailure(tr("No more reverse play allowed."), Window());
        return false;
    }
    if (!Played(m_playback.StartReversePlayback(time)))
        return false;
    ReversePlaybacks().AddReversePlayback(&m_playback);
    return true;
}

bool CBaseCameraPlaybackController::StartConvertPlayback(int resolution, int bitRate, int frameRate, std::int64_t time)
{
    if (!MayPlay() || IsConvertPlayback())
        return false;
    m_playback.SetConvertParams(resolution, bitRate, frameRate);
    return Played(m_playback.StartConvertPlayback(time));
}

bool CBaseCameraPlaybackController::SetPlaybackTime(std::int64_t time)
{
    return MayPlay() && Played(m_playback.SetPlaybackTime(time));
}

bool CBaseCameraPlaybackController::SetPlaybackByFile(unsigned index)
{
    return MayPlay() && Played(m_playback.SetPlaybackByFile(index));
}

bool CBaseCameraPlaybackController::SetSpeedTo(int step, bool flag)
{
    if (IsPlaying())
        m_playback.SetSpeedTo(step, flag);
    return true;
}

bool CBaseCameraPlaybackController::Snapshot()
{
    if (!CheckRight(sentrel::Permission::Snapshot, m_cameraStruct, Window(), true)
        || !HasRoom(Modexa::StatusMonitor().IsSnapshotSpaceEnough()))
        return false;
    const QPointer alive(this);
    const bool isSaved = m_playback.Snapshot(CSnapshotKeeper::Keep(m_cameraStruct, Log::PlaybackSnapshot, Window()));
    return alive && Done(isSaved, tr("Snapshot failed!"));
}

bool CBaseCameraPlaybackController::StartClips()
{
    if (!IsPlaying() || IsClips() || !MayRecord() || !HasRoom(Modexa::StatusMonitor().IsRecordSapceEnough()))
        return false;
    const auto clips =
        std::make_shared<CClipKeeper>(m_cameraStruct, Log::StartPlaybackClip, Log::StopPlaybackClip, Window());
    const bool isBegun = m_playback.StartClips([clips](media::ClipEvent& event) { clips->Follow(event); });
    return Done(isBegun, tr("start recording failed."));
}

bool CBaseCameraPlaybackController::OpenSound()
{
    return IsPlaying() && Done(m_playback.OpenSound(), tr("open sound failed."));
}

bool CBaseCameraPlaybackController::SetVolume(unsigned short volume)
{
    return IsPlaying() && Done(m_playback.SetVolume(volume), tr("set volume failed."));
}

void CBaseCameraPlaybackController::RegisterDrawFun(media::DrawFun fun, void* user, unsigned extra)
{
    m_playback.RegisterDrawFun(fun, user, extra);
}

bool CBaseCameraPlaybackController::SetDisplayRegion(float x1, float y1, float x2, float y2)
{
    return IsPlaying() && Done(m_playback.SetDisplayRegion(x1, y1, x2, y2));
}

// It is asked at the start too, and a picture that has not come yet is no failure.
bool CBaseCameraPlaybackController::GetPictureSize(unsigned& width, unsigned& height)
{
    return GetOSDTime() != -1 && Done(m_playback.GetPictureSize(width, height));
}

bool CBaseCameraPlaybackController::DisplayOnAnotherWindow(std::pair<unsigned, QWidget*> display)
{
    const auto [index, window] = display;
    if (!window)
        return false;
    if (!IsPlaying()) {
        qWarning("CBaseCameraPlaybackController::DisplayOnAnotherWindow: !IsPlayback()");
        return false;
    }
    const bool isNew = m_otherWindows.emplace(index, window).second;
    return !isNew || Done(m_playback.DisplayOnAnotherWindow(index, window, true));
}

void CBaseCameraPlaybackController::RestoreOtherWindows()
{
    for (const auto& [index, window] : std::exchange(m_otherWindows, {})) {
        if (window && IsPlaying())
            Done(m_playback.DisplayOnAnotherWindow(index, window, false));
    }
}

void CBaseCameraPlaybackController::OnTimerout()
{
    if (IsClips() && !HasRoom(Modexa::StatusMonitor().IsRecordSapceEnough()))
        StopClips();
    else if (const std::int64_t time = GetOSDTime(); time != -1)
        emit SignalUpdateOSDTime(time);
}

void CBaseCameraPlaybackController::OnUserChanged()
{
    if (IsPlaying() && !MayPlay())
        StopPlayback();
    else if (IsClips() && !MayRecord())
        StopClips();
}

void CBaseCameraPlaybackController::ApplyInitState()
{
    ApplyStoppedState();
    m_menuState.ShowInit();
    emit SignalInitPlayState();
    emit SignalPlayNameChanged(m_cameraStruct.CameraName);
}

void CBaseCameraPlaybackController::ApplyReadyState()
{
    m_menuState.ShowReady();
    emit SignalReadyPlayState();
}

void CBaseCameraPlaybackController::ApplyPlayingState()
{
    if (!IsPlaying())
        return;
    m_timer.start();
    m_menuState.ShowPlaying();
    emit SignalPlaySpeedChanged(GetPlaybackSpeed());
}

void CBaseCameraPlaybackController::ApplyPausedState()
{
    if (IsPause())
        m_menuState.ShowStill();
}

void CBaseCameraPlaybackController::ApplyFrameState()
{
    if (IsFrame())
        m_menuState.ShowStill();
}

void CBaseCameraPlaybackController::ApplyStoppedState()
{
    if (IsPlaying())
        return;
    RestoreOtherWindows();
    m_menuState.ShowStopped();
    m_timer.stop();
}

void CBaseCameraPlaybackController::ApplySyncPausedState()
{
    if (!IsSynchronize())
        return;
    m_menuState.ShowSyncPaused();
    emit SignalSyncPause();
}

void CBaseCameraPlaybackController::RefreshPlayState()
{
    if (IsFrame() || IsPause())
        m_menuState.ShowStill();
    else if (IsPlaying())
        ApplyPlayingState();
    else if (IsEnable())
        ApplyReadyState();
    else
        ApplyInitState();
}

void CBaseCameraPlaybackController::CObserver::UpdatePlaybackState(const Replora::PlaybackState& state)
{
    emit m_owner.SignalPlaybackEvent(CPlaybackRemoteEvent(state));
}

// Of the notice's own camera: the controller may have another by now, or none.
static void WriteLogRow(const Event& event)
{
    switch (event.GetType()) {
    case Event::Started:
    case Event::ReverseStarted:
        return Modexa::Controller().WritePlaybackLog(Log::StartPlayback, event.GetCameraStruct());
    case Event::Stopped:
    case Event::Completed:
    case Event::DeviceAway:
        return Modexa::Controller().WritePlaybackLog(Log::StopPlayback, event.GetCameraStruct());
    case Event::Snapshot:
        return Modexa::Controller().WriteSnapshotLog(Log::PlaybackSnapshot, event.GetCameraStruct(), event.GetText());
    }
}

void CBaseCameraPlaybackController::OnPlaybackEvent(const Event& event)
{
    WriteLogRow(event);
    if (m_isEnding)
        return;
    // By what plays now, not by the notice, which may be late.
    if (IsReversePlayback())
        ReversePlaybacks().AddReversePlayback(&m_playback);
    else
        ReversePlaybacks().RemoveReversePlayback(&m_playback);
    FollowClipAndSound(event);
    if (event.GetParam1() > m_abandonedRequest)
        FollowPlayback(event);
}

void CBaseCameraPlaybackController::FollowPlayback(const Event& event)
{
    switch (event.GetType()) {
    case Event::Started:
    case Event::ReverseStarted:
        ApplyPlayingState();
        emit SignalPictureSizeChanged();
        emit SignalPlaybackStarted();
        return;
    case Event::NextFile:
        ApplyPlayingState();
        emit SignalPictureSizeChanged();
        emit SignalSwitchFile();
        return;
    case Event::ParamsDropped:
        return ApplyInitState();
    case Event::StateChanged:
        return RefreshPlayState();
    case Event::Stopped:
    case Event::Completed:
    case Event::DeviceAway:
        return OnEnded(event);
    case Event::Paused:
        return ApplyPausedState();
    case Event::SyncPaused:
        return ApplySyncPausedState();
    case Event::Resumed:
        ApplyPlayingState();
        emit SignalCancelPause();
        return;
    case Event::SpeedChanged:
        emit SignalPlaySpeedChanged(GetPlaybackSpeed());
        return m_menuState.UpdateSpeedActions();
    case Event::SinglePictures:
        return ApplyFrameState();
    case Event::PlayingAgain:
        return ApplyPlayingState();
    case Event::TrickPlayOff:
        return m_menuState.HideTrickPlayActions();
    case Event::TrickPlayOn:
        RefreshPlayState();
        return m_menuState.RestoreTrickPlayActions();
    case Event::FirstPicture:
        emit SignalPictureSizeChanged();
        return;
    }
}

void CBaseCameraPlaybackController::OnEnded(const Event& event)
{
    const QString camera = QString::fromStdString(event.GetCameraStruct().CameraName) + ' ';
    if (event.GetType() == Event::Completed) {
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
            camera + tr("Playback complete."), Window(), SentrelGUIToolkit::NoticeKind::Success);
    } else if (event.GetType() == Event::DeviceAway) {
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
            camera + tr("Network exception occurs during VOD, VOD is terminated."), Window());
    }
    if (IsPlaying()) // started again meanwhile
        return;
    ApplyStoppedState();
    emit SignalPlaybackStopped();
}

void CBaseCameraPlaybackController::FollowClipAndSound(const Event& event)
{
    const int type = event.GetType();
    CPlaybackMenuManager* menu = GetPlaybackMenu();
    switch (type) {
    case Event::ClipStarted:
    case Event::ClipStopped:
        if (menu)
            menu->SetRecordState(type == Event::ClipStarted);
        emit SignalRecordChanged(type == Event::ClipStarted);
        return;
    case Event::ClipFailed:
        return Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(tr("Clipping failed."), Window());
    case Event::Failed:
    case Event::PartFailed:
        return Modexa::Notices().ShowLastErrorInfo(
            Modexa::Controller().GetErrorInfoByCode(event.GetErrorModule(), event.GetErrorCode()),
            QString::fromStdString(event.GetCameraStruct().CameraName),
            type == Event::PartFailed ? tr("Some recordings cannot be played.") : QString(), Window());
    case Event::SoundFailed:
        return Modexa::Notices().ShowLastErrorInfo(tr("No speaker was found."),
            QString::fromStdString(event.GetCameraStruct().CameraName), tr("open sound failed."), Window());
    case Event::SoundOpened:
    case Event::SoundClosed:
        if (menu)
            menu->SetSoundState(type == Event::SoundOpened);
        emit SignalSoundChanged(type == Event::SoundOpened);
        return;
    case Event::VolumeChanged:
        emit SignalSoundValueChanged(GetVolume());
        return;
    }
}

} // namespace SentrelPlayWindow
