/*
 * Runs the live view of one window: a single preview or a cycle through cameras, with recording,
 * snapshots, sound, talk and the menu that shows their state. Actions check the operator's right
 * and then drive m_preview or m_cycle. Results come back through UpdatePreviewState(), which
 * queues them for this object; HandleNotice() then adjusts menu, log and messages before the
 * signal goes out. Many calls wait with a running event loop, so the camera or this object may be
 * gone afterwards and is checked again.
 */
#include "SentrelPlayWindow/controller/LiveView/LiveViewController.h"

#include "api/ErrorCode.h"
#include "platform/common/Refuse.h"
#include "platform/common/SessionWorker.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/DeviceCall.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/toolkit/NoticeStack.h"
#include "platform/toolkit/Singleton.h"
#include "SentrelPlayWindow/common/ClipKeeper.h"
#include "SentrelPlayWindow/common/SnapshotKeeper.h"
#include "SentrelPlayWindow/common/SnapshotSharing.h"
#include "SentrelPlayWindow/controller/LiveView/LiveViewMenuMgr.h"
#include "SentrelPlayWindow/controller/LiveView/PreviewAbility.h"

#include <QCoreApplication>
#include <QPointer>

using namespace sentrel;
using namespace SentrelPlayWindow;
using Modexa::Controller;
using Modexa::Notices;
using Menu = CLiveViewMenuMgr;

static QString GetName(const ICamera& camera)
{
    return QString::fromStdString(camera.GetName());
}

template <class Work> static auto WaitForCamera(Work work)
{
    // A free function has no tr(), so the context is named by hand.
    const QString text = QCoreApplication::translate("CLiveViewController", "Waiting for the camera...");
    return Modexa::WaitForDevice(work, text);
}

CLiveViewController::CLiveViewController(
    QObject* owner, QWidget* video, CLiveViewMenuMgr* menu, CLiveViewControllerPlugin* strategy)
    : QObject(owner)
    , m_owner(qobject_cast<QWidget*>(owner))
    , m_video(video)
    , m_menu(menu)
    , m_strategy(strategy)
{
    // The destructor has to undo this registration.
    m_preview.RegisterObserver(this);
    // Two signals feed one handler; its flag tells a talk through the device (true) from one with
    // the IP camera itself (false).
    connect(&Controller(), &CPublicClientController::SignalCameraVoiceTalkStateChanged, this,
        [this](ID cameraId, bool talking) { OnTalkChanged(cameraId, true, talking); });
    connect(&Controller(), &CPublicClientController::SignalIPCameraVoiceTalkStateChanged, this,
        [this](ID cameraId, bool talking) { OnTalkChanged(cameraId, false, talking); });
    if (m_menu) {
        // The entries stay disabled until a Started event enables them.
        EnableEntries(false);
        connect(m_menu, &Menu::SignalMenuShow, this, &CLiveViewController::OnMenuShow);
    }
}

CLiveViewController::~CLiveViewController()
{
    // They are half gone.
    blockSignals(true);
    // With these null, StopPreview() still ends recording, sound and talk but no longer reaches
    // the window, the menu or the strategy.
    m_owner = nullptr;
    m_menu = nullptr;
    m_strategy = nullptr;
    StopPreview();
    // Comes after StopPreview(). What that call reported is queued for this object, and Qt
    // discards it together with the object.
    m_preview.SyncUnregisterObserver(this);
}

// Preview

// One that is only away is waited for.
static bool IsLoginRefused(const ICamera& camera)
{
    if (camera.GetDeviceID() == -1) // it was deleted, and its cameras stay in their groups
        return !Refuse(ErrorNo::Deleted);
    CSessionWorker::Failure failure;
    if (const auto* device = Controller().GetIDeviceByID(camera.GetDeviceID(), camera.GetDeviceCategory()))
        device->GetLoginFailure(failure.kind, failure.code);
    // Leaves the reason as the last error, from which Fail() makes its text in StartPreview().
    if (failure.IsRefusal())
        Rivet::Error::SetLastError({failure.kind, failure.code});
    return failure.IsRefusal();
}

bool CLiveViewController::StartPreview(int cameraId, int streamType)
{
    ICamera* camera = FindCamera(cameraId);
    if (!camera)
        return false;
    // The old preview ends only once the new camera is known to exist, so an unknown ID leaves the
    // picture alone. It ends before the right is checked, so a forbidden camera leaves the window
    // empty.
    StopPreview();
    if (!MayPreview(*camera))
        return false;
    m_preview.SetParam(camera);
    // A zero channel is shown with its main stream, whatever type was asked for.
    const auto type =
        Controller().IsZeroChannel(camera) ? Livora::StreamType::MainStream : Livora::StreamType(streamType);
    // A refused login is reported without trying the stream. The camera stays set in m_preview
    // after a failure, because Fail() takes its name from there.
    if (IsLoginRefused(*camera) || !m_preview.StartPreview(m_video, type))
        return Fail(tr("starts preview failed."));
    // Else there may be nothing to see, and the first picture writes it.
    if (!m_preview.IsPatient() && camera->GetUserID() != -1 && camera->IsChannelOnline())
        WriteStartLog(*camera);
    return true;
}

void CLiveViewController::StopPreview()
{
    if (!IsPreview() && !IsCycle())
        return;
    // Fetched first, because SetParam(nullptr) makes m_preview forget it, and the talk and the
    // stop entry still need it.
    ICamera* camera = GetPreviewCamera();
    StopRecord();
    CloseSound();
    EndTalk(camera);
    // A cycle logs its group in TellCycleState(), so no stop entry for a single camera is written
    // on this way.
    if (IsCycle())
        return StopCycle();
    m_preview.StopPreview();
    m_preview.SetParam(nullptr);
    if (camera)
        WriteStopLog(*camera);
}

void CLiveViewController::WriteStartLog(const ICamera& camera)
{
    // The copy marks that a start entry is open, and it keeps the camera's details for the stop
    // entry in case the camera is deleted meanwhile.
    m_started = camera.GetCameraStruct();
    Controller().WriteLiveViewLog(OperationLogStruct::StartPreview, m_started);
}

// One that is being deleted no longer knows its device and group.
void CLiveViewController::WriteStopLog(const ICamera& camera)
{
    if (m_started.CameraID != camera.GetID()) // it was never seen
        return;
    // Emptying m_started closes the pair: a second call for the same camera, say after a refusal
    // and then a stop, no longer finds its ID and writes nothing.
    const CameraStruct started = std::exchange(m_started, {}), now = camera.GetCameraStruct();
    // An empty device name is the sign of deletion; the details stored at the start are then
    // logged instead.
    const bool isDeleted = now.DeviceName.empty();
    Controller().WriteLiveViewLog(OperationLogStruct::StopPreview, isDeleted ? started : now);
}

void CLiveViewController::SetStreamType(int streamType)
{
    if (IsCycle())
        m_cycle.SetStreamTypes({Livora::StreamType(streamType)});
    else
        m_preview.SetStreamType(Livora::StreamType(streamType));
}

bool CLiveViewController::SetDisplayRegion(float left, float top, float right, float bottom)
{
    return m_preview.SetDisplayRegion(left, top, right, bottom);
}

ICamera* CLiveViewController::FindCamera(int cameraId) const
{
    // Null as well while the destructor runs, since it has cleared the strategy.
    return m_strategy ? m_strategy->GetCamera(cameraId) : nullptr;
}

// Shows the last error; always false.
bool CLiveViewController::Fail(const QString& headline) const
{
    // The reason is fetched first, before another call can replace the last error.
    const QString reason = Controller().GetErrorInfo();
    const ICamera* camera = m_preview.GetPreviewCamera(); // null if it ended during a snapshot
    Notices().ShowLastErrorInfo(reason, camera ? GetName(*camera) : QString(), headline, m_owner);
    return false;
}

// Rights

bool CLiveViewController::HasRight(Permission::Type right, Modexa::ShowNoPrivilegeWay way) const
{
    // False without a camera. Callers rely on this: after a true answer they use
    // GetPreviewCamera() without a null check.
    const ICamera* camera = GetPreviewCamera();
    return camera && Controller().CheckCameraOperRight(right, camera->GetID(), camera->GetName(), m_owner, way);
}

bool CLiveViewController::MayPreview(const ICamera& camera) const
{
    // Asked silently, because the refusal gets its own notice below.
    if (Controller().CheckCameraOperRight(
            Permission::Preview, camera.GetID(), camera.GetName(), m_owner, Modexa::Silent))
        return true;
    Notices().ShowInfoAtRightBottomANDAddEvent(
        GetName(camera) + ' ' + tr("No preview privilege."), m_owner, SentrelGUIToolkit::NoticeKind::Refusal);
    return false;
}

ICamera* CLiveViewController::FindAllowedCamera(int cameraId) const
{
    ICamera* camera = FindCamera(cameraId);
    // An ID of -1 belongs to a deleted camera and gives null without a notice; a missing right
    // gives null after the notice from MayPreview().
    return camera && camera->GetID() != -1 && MayPreview(*camera) ? camera : nullptr;
}

void CLiveViewController::StopWhatIsForbidden()
{
    // Recording and talk are checked separately, so losing one right does not end the other
    // action.
    if (IsRecord() && !HasRight(Permission::Record))
        StopRecord();
    ICamera* camera = GetPreviewCamera();
    const bool talks = Controller().IsCameraVoiceTalk(camera, true) || Controller().IsCameraVoiceTalk(camera, false);
    if (talks && !HasRight(Permission::VoiceTalk))
        Controller().StopVoiceTalk(camera);
}

// Actions

bool CLiveViewController::Snapshot()
{
    if (!HasRight(Permission::Snapshot))
        return false;
    if (!Modexa::StatusMonitor().IsSnapshotSpaceEnough()) {
        Notices().ShowInfoAtRightBottomANDAddEvent(tr("The disk free space is not enough."), m_owner);
        return false;
    }
    // Saving may wait with a running event loop, in which this object can be deleted. The guard
    // keeps Fail() from touching it then.
    const QPointer alive(this);
    const auto keep =
        CSnapshotKeeper::Keep(GetPreviewCamera()->GetCameraStruct(), OperationLogStruct::PreviewSnapshot, m_owner);
    return m_preview.Snapshot(keep) || (alive && Fail(tr("Snapshot failed.")));
}

bool CLiveViewController::TakeSnapshot()
{
    const ICamera* camera = GetPreviewCamera();
    const QPointer alive(this);
    // The same camera must still be shown. Otherwise printing and mailing would join the picture
    // of one camera with the name of another. As Snapshot() needs a camera, true also means that
    // GetPreviewCamera() is not null.
    return Snapshot() && alive && GetPreviewCamera() == camera;
}

bool CLiveViewController::PrintSnapshot()
{
    if (!TakeSnapshot())
        return false;
    CSnapshotSharing::Print(GetPreviewCamera()->GetCameraStruct(), m_preview.GetLastSnapshotPath(), m_owner);
    return true;
}

bool CLiveViewController::EmailSnapshot()
{
    // The snapshot comes first, so it stays saved when the right to send is then refused. Email()
    // expects this check from its caller.
    return TakeSnapshot() && Controller().CheckOtherOperRight(Permission::SendEmail, m_owner, Modexa::ShowNotice)
        && CSnapshotSharing::Email(GetPreviewCamera()->GetName(), m_preview.GetLastSnapshotPath(),
            CSnapshotSharing::FirstLine::CameraName, m_owner);
}

bool CLiveViewController::StartRecord()
{
    if (!HasRight(Permission::Record))
        return false;
    if (IsRecord())
        return true;
    // Shared with the callback below, so it lives on after this function for as long as the
    // callback is kept.
    const auto clips = std::make_shared<CClipKeeper>(GetPreviewCamera()->GetCameraStruct(),
        OperationLogStruct::StartPreviewRecord, OperationLogStruct::StopPreviewRecord, m_owner);
    return m_preview.StartRecord([clips](media::ClipEvent& event) { clips->Follow(event); })
        || Fail(tr("start recording failed."));
}

void CLiveViewController::StopRecord()
{
    if (IsRecord())
        m_preview.StopRecord();
}

bool CLiveViewController::OpenSound()
{
    // Without a preview the answer is false and no message is shown.
    return IsPreview() && (m_preview.OpenSound() || Fail(tr("Open sound failed.")));
}

bool CLiveViewController::VoiceTalk(bool throughDevice)
{
    ICamera* camera = GetPreviewCamera();
    // Read before the stop, which would change the answer. The call works as a switch: a running
    // talk of this kind is ended and gives true; otherwise any other talk is ended and a new one
    // is tried. A missing right gives false.
    const bool runs = Controller().IsCameraVoiceTalk(camera, throughDevice);
    Controller().StopVoiceTalk(camera);
    if (runs || !HasRight(Permission::VoiceTalk))
        return runs;
    const QPointer alive(this);
    if (!Controller().StartVoiceTalk(camera, m_owner, throughDevice))
        return false;
    if (alive && GetPreviewCamera() == camera)
        return m_isTalking = true;
    Controller().StopVoiceTalk(camera); // its picture has gone during the wait, and with it the entry that ends it
    return false;
}

void CLiveViewController::EndTalk(ICamera* camera)
{
    // Only a talk that this window started is ended, not one begun elsewhere with the same camera.
    if (m_isTalking)
        Controller().StopVoiceTalk(camera);
}

Modexa::TrackState CLiveViewController::ToggleTrack()
{
    ICamera* camera = GetPreviewCamera();
    const QPointer alive(this);
    const Modexa::TrackState state = Controller().TrackEnable(camera, m_owner);
    // The call may have taken a while. The menu is updated only if it still belongs to this
    // camera, but the caller gets the state either way.
    if (alive && GetPreviewCamera() == camera)
        ShowTrackState(state);
    return state;
}

Modexa::TrackState CLiveViewController::GetTrackState() const
{
    ICamera* camera = GetPreviewCamera();
    return camera ? WaitForCamera([camera] { return Controller().GetTrackEnable(camera); }) : Modexa::TrackUnknown;
}

// Notices

void CLiveViewController::UpdatePreviewState(const Livora::PreviewState& state)
{
    // The state is copied into an event, as the reference need not outlive this call. Handling is
    // always queued, so by then the window may already show another camera.
    QMetaObject::invokeMethod(
        this, [this, event = CLiveViewEvent(state)] { OnUpdateLiveViewState(event); }, Qt::QueuedConnection);
}

void CLiveViewController::OnUpdateLiveViewState(const CLiveViewEvent& event)
{
    // A loss is told once. The tile also shows a reason that comes later.
    const bool isLoss =
        event.GetType() == CLiveViewEvent::StreamLost || event.GetType() == CLiveViewEvent::SessionEnded;
    // When StreamLost is followed by SessionEnded, the first sets m_isReconnecting and is told;
    // the second skips HandleNotice() and only goes out as the signal.
    if (!isLoss || !m_isReconnecting)
        HandleNotice(event, FindCamera(event.GetCameraID()));
    emit SignalUpdateLiveViewState(event);
}

void CLiveViewController::HandleNotice(const CLiveViewEvent& event, ICamera* camera)
{
    switch (event.GetType()) {
    case CLiveViewEvent::Started:
        return OnPreviewStarted(camera);
    case CLiveViewEvent::Stopped:
        return OnPreviewStopped(camera);
    case CLiveViewEvent::RecordStarted:
    case CLiveViewEvent::RecordStopped:
        // Taken from the recorder and not from the event, which was queued and may be out of date.
        if (m_menu)
            m_menu->SetRecordState(IsRecord());
        return;
    case CLiveViewEvent::DiskFull:
        return Notices().ShowFailure(tr("The disk free space is not enough for recording."), m_owner);
    case CLiveViewEvent::Refused:
        TellFailure(event, camera, tr("starts preview failed."));
        if (camera && !IsCycle()) // the library has ended the preview
            WriteStopLog(*camera);
        return;
    case CLiveViewEvent::StreamBack:
        if (m_menu && camera) // a device that was away from the start could not tell them
            OfferAbilities(*camera);
        return OnReconnected(camera);
    case CLiveViewEvent::StreamLost:
    case CLiveViewEvent::SessionEnded:
        // Holds until a picture, a returning stream or the end of the preview clears it.
        m_isReconnecting = true;
        return TellFailure(event, camera, tr("Get stream failed, begin reconnect."));
    case CLiveViewEvent::SoundFailed:
        return Notices().ShowLastErrorInfo(
            tr("No speaker was found."), camera ? GetName(*camera) : QString(), tr("Open sound failed."), m_owner);
    case CLiveViewEvent::SoundOpened:
    case CLiveViewEvent::SoundClosed:
        if (m_menu)
            m_menu->SetSoundState(event.GetType() == CLiveViewEvent::SoundOpened);
        return;
    case CLiveViewEvent::FirstPicture:
    case CLiveViewEvent::Encrypted: // the stream is there, and only its key is missing
        m_isReconnecting = false;
        // Writes the start entry that StartPreview() left out. Camera 7 is offline at the start,
        // so m_started.CameraID stays -1; its first picture logs the start and stores 7, and a
        // first picture after a reconnect finds 7 and writes nothing.
        if (camera && camera == GetPreviewCamera() && !IsCycle() && m_started.CameraID == -1)
            WriteStartLog(*camera);
        return;
    }
}

void CLiveViewController::OnPreviewStarted(ICamera* camera)
{
    if (!m_menu)
        return;
    // Enables the whole range first; the zero channel's exceptions below must come afterwards or
    // they would be undone.
    EnableEntries(true);
    if (camera)
        OfferAbilities(*camera);
    if (Controller().IsZeroChannel(camera)) {
        for (const int type : {Menu::WindowPtz, Menu::Track, Menu::Playback, Menu::Sound, Menu::CameraState})
            m_menu->SetActionEnabled(type, false);
    }
    m_menu->SetSoundState(IsOpenSound());
    m_menu->SetRecordState(IsRecord());
}

void CLiveViewController::OfferAbilities(ICamera& camera)
{
    m_menu->SetActionVisible(Menu::Talk, CPreviewAbility::CanTalk(camera));
    m_menu->SetActionVisible(Menu::IPTalk, CPreviewAbility::CanIPTalk(camera));
    m_menu->SetTalkState(Controller().IsCameraVoiceTalk(&camera, true));
    m_menu->SetIPTalkState(Controller().IsCameraVoiceTalk(&camera, false));
    // Both are hidden until the device has answered, so that an earlier camera's abilities do not
    // stay in the menu.
    m_menu->SetActionVisible(Menu::Track, false);
    m_menu->SetActionVisible(Menu::FishEye, false);
    // A menu with neither entry spares the device the question.
    if (!m_menu->GetAction(Menu::Track) && !m_menu->GetAction(Menu::FishEye))
        return;
    // Uses no member of this object. The camera is held by reference and must live until the
    // question has been answered.
    const auto question = [&camera, &controller = Controller()] {
        CPreviewAbility ability;
        ability.QueryAbility(camera);
        const bool canTrack = CPreviewAbility::CanTrack(camera);
        // The tracking state is asked only of a camera that can track; TrackUnknown makes
        // ShowTrackState() leave the entry alone.
        return std::tuple(ability, canTrack, canTrack ? controller.GetTrackEnable(&camera) : Modexa::TrackUnknown);
    };
    m_question.Ask(question, [this, &camera](const auto& answer) {
        const auto& [ability, canTrack, trackState] = answer;
        m_menu->SetActionVisible(Menu::Track, canTrack);
        ShowTrackState(trackState);
        m_menu->SetActionVisible(Menu::FishEye, ability.IsFishEyeSupported());
        if (ability.GetError() != 0) {
            const QString reason = Controller().GetErrorInfoByCode(ErrorModule::DeviceSDK, int(ability.GetError()));
            Notices().ShowLastErrorInfo(reason, GetName(camera), {}, m_owner);
        }
    });
}

void CLiveViewController::OnPreviewStopped(ICamera* camera)
{
    m_isReconnecting = false;
    // A late answer would otherwise make entries visible again for a preview that is over.
    m_question.Drop();
    if (m_menu) {
        EnableEntries(false);
        // These setters share one signature, so a list of member pointers can switch them off in
        // turn.
        for (const auto reset : {&Menu::SetRecordState, &Menu::SetTalkState, &Menu::SetWindowPtzState,
                 &Menu::SetZoomState, &Menu::SetSoundState})
            (m_menu->*reset)(false);
    }
    EndTalk(camera);
}

void CLiveViewController::EnableEntries(bool isEnabled)
{
    // Relies on the order of the enum: an entry placed outside StopPreview to SynchronizeTime is
    // not reached. The menu must not be null; callers check it.
    for (int type = Menu::StopPreview; type <= Menu::SynchronizeTime; ++type)
        m_menu->SetActionEnabled(type, isEnabled);
}

void CLiveViewController::TellFailure(const CLiveViewEvent& event, const ICamera* camera, const QString& headline)
{
    if (!camera)
        return;
    const QString reason = Controller().GetErrorInfoByCode(event.GetErrorModule(), event.GetErrorCode());
    // The full text is kept because OnReconnected() withdraws the notice by exactly this string.
    m_failure = GetName(*camera) + '\n' + headline + '\n' + reason;
    Notices().ShowFailure(m_failure, m_owner);
}

void CLiveViewController::OnReconnected(const ICamera* camera)
{
    // The flag is cleared even without a camera. Success is told only after a loss, so a stream
    // that returns unannounced stays silent.
    if (std::exchange(m_isReconnecting, false) && camera) {
        // Not as this window's success: that would also end what was told of the other cameras that it has shown.
        SentrelGUIToolkit::CUiSingleton<SentrelGUIToolkit::CNoticeStack>::Instance()->Withdraw(m_failure);
        Notices().ShowInfoAtRightBottomANDAddEvent(
            GetName(*camera) + ' ' + tr("Reconnect successful."), nullptr, SentrelGUIToolkit::NoticeKind::Success);
    }
}

void CLiveViewController::OnTalkChanged(ID cameraId, bool throughDevice, bool talking)
{
    m_isTalking = false; // only one talk can run; VoiceTalk() says so afterwards when it is this one's
    const ICamera* camera = GetPreviewCamera();
    // A deleted camera has the ID -1, so without this test two deleted ones would be taken for the
    // same.
    if (!camera || cameraId == -1 || camera->GetID() != cameraId)
        return;
    if (m_menu) {
        // At most one of the two entries is on: talking through the device gives true and false,
        // talking with the IP camera false and true, and the end of a talk clears both.
        m_menu->SetTalkState(talking && throughDevice);
        m_menu->SetIPTalkState(talking && !throughDevice);
    }
    emit SignalUpdateVoiceTalkState(talking);
}

void CLiveViewController::OnMenuShow()
{
    // Asked anew each time the menu opens, since OfferAbilities() reads the state only when a
    // preview starts or its stream returns.
    m_question.Ask(
        [camera = GetPreviewCamera(), &controller = Controller()] { return controller.GetTrackEnable(camera); },
        [this](Modexa::TrackState state) { ShowTrackState(state); });
}

void CLiveViewController::ShowTrackState(Modexa::TrackState state)
{
    // Note the direction: TrackOff passes true, another known state false. An unknown state keeps
    // what the entry showed before.
    if (m_menu && state != Modexa::TrackUnknown)
        m_menu->SetTrackState(state == Modexa::TrackOff);
}

// Cycle

bool CLiveViewController::StartCycle(const CycleParam& param)
{
    if (!m_strategy)
        return false;
    StopPreview();
    // Each forbidden camera brings its own notice. It enters the list as null, and so does an
    // unknown one.
    std::vector<ICamera*> cameras;
    for (const int cameraId : param.CameraIDs)
        cameras.push_back(FindAllowedCamera(cameraId));
    // The lists for window, stream type and preview have one element each, as this controller has
    // a single window. The cycle works with the same m_preview as a single preview.
    if (!m_cycle.SetParams({m_video}, {Livora::StreamType(param.StreamType)}, {&m_preview}, cameras, param.Seconds)
        || !m_cycle.StartCycle())
        return false;
    // The group is found through the cycle's queue, so it can be asked for only after the cameras
    // have been set.
    TellCycleState(Cycling, OperationLogStruct::StartGroupCycling, GetCycleGroup());
    return true;
}

void CLiveViewController::StopCycle()
{
    if (!IsCycle())
        return;
    // Fetched before Clear() empties the queue from which it is read.
    const ICamera* group = GetCycleGroup();
    m_cycle.StopCycle();
    m_cycle.Clear();
    TellCycleState(CycleStopped, OperationLogStruct::StopGroupCycling, group);
}

bool CLiveViewController::PauseOrResumeCycle()
{
    if (!m_cycle.SetPause(!IsCyclePaused()))
        return false;
    // Asked again after the switch, so that log and signal tell the state reached and not the one
    // requested.
    if (IsCyclePaused())
        TellCycleState(CyclePaused, OperationLogStruct::PauseGroupCycling, GetCycleGroup());
    else
        TellCycleState(Cycling, OperationLogStruct::RecoveryGroupCycling, GetCycleGroup());
    return true;
}

void CLiveViewController::TellCycleState(CycleState state, int logType, const ICamera* group)
{
    // Cameras without a group leave no log entry, but the signal goes out all the same.
    if (group)
        Controller().WriteGroupCycleLog(logType, group->GetGroupName(), group->GetGroupID());
    emit SignalUpdateCycleState(state);
}

std::vector<ICamera*> CLiveViewController::GetCycleCameras() const
{
    std::vector<ICamera*> cameras;
    m_cycle.GetICameraQue(cameras);
    return cameras;
}

ICamera* CLiveViewController::GetCycleGroup() const
{
    for (ICamera* camera : GetCycleCameras()) {
        // The first camera that has a group stands for the whole cycle in the log.
        if (camera->GetGroupID() != -1)
            return camera;
    }
    return nullptr;
}

bool CLiveViewController::InsertCycleCamera(int cameraId, unsigned index)
{
    ICamera* camera = IsCycle() ? FindAllowedCamera(cameraId) : nullptr;
    return camera && m_cycle.InsertCamera(camera, index);
}

void CLiveViewController::RemoveCycleCamera(int cameraId)
{
    // If the camera to be removed is on screen, its picture ends before it leaves the queue.
    if (const ICamera* shown = GetPreviewCamera(); shown && shown->GetID() == cameraId) {
        m_preview.StopPreview();
        m_preview.SetParam(nullptr);
    }
    // By the queue's own cameras: the strategy no longer knows one that has been deleted.
    for (const ICamera* camera : GetCycleCameras()) {
        // The loop runs over a copy of the queue, so removing from the cycle does not disturb it.
        if (camera->GetID() == cameraId)
            m_cycle.RemoveCamera(camera);
    }
    // A cycle without cameras has nothing to show and is ended.
    if (GetCycleCameras().empty())
        StopCycle();
}

bool CLiveViewController::TemporaryPreview(int cameraId, int streamType)
{
    // Outside a cycle nothing is looked up, so no notice about a missing right appears.
    ICamera* camera = IsCycle() ? FindAllowedCamera(cameraId) : nullptr;
    return camera && m_cycle.TemporaryPreview(camera, m_video, Livora::StreamType(streamType));
}

bool CLiveViewController::IsInCycle(int cameraId) const
{
    return IsCycle() && m_cycle.IsInICameraQue(FindCamera(cameraId));
}

// Zero channel

std::optional<CZeroChannelConfig> CLiveViewController::FindZeroChannel() const
{
    ICamera* camera = GetPreviewCamera();
    if (!Controller().IsZeroChannel(camera) || camera->GetID() == -1)
        return std::nullopt;
    // Holds only the user ID and the channel number, so the work that waits for the device needs
    // no camera pointer.
    return CZeroChannelConfig(camera->GetUserID(), camera->GetChannelNo());
}

CZeroChannelConfig::Values CLiveViewController::ReadZeroChannel() const
{
    const std::optional<CZeroChannelConfig> config = FindZeroChannel();
    // Two cases end in default values: the window shows no zero channel, or the device gave no
    // answer to read.
    return (config ? WaitForCamera([config] { return config->Get(); }) : std::nullopt)
        .value_or(CZeroChannelConfig::Values());
}

bool CLiveViewController::SetZeroChannelParam(float a, float b, bool flag)
{
    const std::optional<CZeroChannelConfig> config = FindZeroChannel();
    // Captured by copy, so the work depends on neither this object nor the arguments. Without a
    // zero channel the result is false and nothing is sent.
    return config && WaitForCamera([=] { return config->Set(a, b, flag); });
}
