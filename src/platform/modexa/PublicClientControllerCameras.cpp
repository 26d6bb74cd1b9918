// What the controller does for play windows: their log rows and files, voice talk, tracking and the device's clock.

#include "platform/common/SyncDeviceTime.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/DeviceCall.h"
#include "platform/modexa/OperationLog.h"
#include "platform/modexa/VoiceTalk.h"

#include <QFileInfo>
#include <QPointer>
#include <QWidget>

using namespace sentrel;
using namespace Modexa;

static std::string GetFileName(const std::string& path)
{
    return QFileInfo(QString::fromStdString(path)).fileName().toStdString();
}

// Rounds up, so that a small file does not count as nothing: 1 byte gives 1, 1024 give 1 and 1025
// give 2. A missing file has size 0 and gives 0, so the file must be fully written before it is
// logged.
static int GetKilobytes(const std::string& path)
{
    return int((QFileInfo(QString::fromStdString(path)).size() + 1023) / 1024);
}

static QString GetName(const ICamera& camera)
{
    return QString::fromStdString(camera.GetName());
}

// The group's name goes into the row twice, as the element that the row is about and as its
// GroupName.
void CPublicClientController::WriteGroupCycleLog(int type, const std::string& groupName, ID groupId)
{
    OperationLogStruct row = OperationLog::AboutElement(LogElement::Group, groupName, groupId);
    row.GroupName = groupName;
    OperationLog::WriteRow(m_services, type, row);
}

void CPublicClientController::WritePlaybackLog(int type, const CameraStruct& camera)
{
    WriteLiveViewLog(type, camera);
}

// Goes to AddFile with each snapshot and clip, and accepts whatever entry it is asked about.
static bool IsMade(const FileLogStruct&)
{
    return true;
}

void CPublicClientController::WriteSnapshotLog(int type, const CameraStruct& camera, const std::string& picturePath)
{
    // Made before the file entry, which takes its OccurTime from this row, so that the log and the
    // index agree on the moment.
    const OperationLogStruct row = OperationLog::MakeRow(m_services, type, OperationLog::About(camera));
    OperationLog::GetFileLog(m_services)
        .AddFile({.File = {.CameraID = camera.CameraID,
                      .FileName = GetFileName(picturePath),
                      .FilePath = picturePath,
                      .OccurTime = row.OccurTime,
                      .FileSize = GetKilobytes(picturePath)},
                     .Rows = {row}},
            IsMade);
}

void CPublicClientController::WriteVideoLog(int type, std::int64_t time, const CameraStruct& camera,
    const std::string& clipPath, const std::string& picturePath, std::int64_t begin, std::int64_t end)
{
    OperationLogStruct row = OperationLog::About(camera);
    // The caller's time, not the present one, is set before MakeRow gets the row. The file entry
    // below carries the same value.
    row.OccurTime = time;
    OperationLog::GetFileLog(m_services)
        .AddFile({.IsClip = true,
                     .File = {.CameraID = camera.CameraID,
                         .FileName = GetFileName(clipPath),
                         .FilePath = clipPath,
                         .PicturePath = picturePath,
                         .OccurTime = time,
                         .BeginTime = begin,
                         .EndTime = end,
                         .FileSize = GetKilobytes(clipPath)},
                     .Rows = {OperationLog::MakeRow(m_services, type, row)}},
            IsMade);
}

// Reads into a local first, so that the caller's struct stays untouched when there is no file
// table or no row for the path.
bool CPublicClientController::FindPictureFileByPath(const std::string& path, PictureFileStruct& out) const
{
    ILocalFile* files = m_services.LocalDataManager->GetLocalFile();
    PictureFileStruct found;
    if (!files || !files->GetPictureFileByPath(found, path))
        return false;
    out = found;
    return true;
}

bool CPublicClientController::IsVoiceTalk() const
{
    return m_voiceTalk->IsRunning();
}

// A null camera is refused without a notice. Otherwise false means that this talk did not start,
// whether or not a failure was shown.
bool CPublicClientController::StartVoiceTalk(ICamera* camera, QWidget* widget, bool throughDevice)
{
    if (!camera)
        return false;
    // The widget may be deleted while the talk starts; this pointer then turns null instead of
    // dangling. TrackEnable and CheckCameraTime guard their waits in the same way.
    const QPointer window(widget);
    if (m_voiceTalk->Start(*camera, throughDevice))
        return true;
    if (Rivet::Error::GetLastError() != Rivet::Error::ErrorCode()) // else another one has taken its place
        ShowLastFailure(GetName(*camera), tr("Starting the voice talk failed."), window);
    return false;
}

// Does nothing if the running talk is with another camera, so a window that closes late cannot end
// somebody else's talk.
void CPublicClientController::StopVoiceTalk(ICamera* camera)
{
    if (m_voiceTalk->IsWith(camera))
        StopVoiceTalk();
}

void CPublicClientController::StopVoiceTalk()
{
    m_voiceTalk->Stop();
}

// Both the camera and the way must match: a talk with the IP camera itself answers false when
// asked with throughDevice set.
bool CPublicClientController::IsCameraVoiceTalk(ICamera* camera, bool throughDevice) const
{
    return m_voiceTalk->IsWith(camera) && m_voiceTalk->IsThroughDevice() == throughDevice;
}

// One log row and one signal for each change. The row is written first, so it exists by the time
// that directly connected slots run. The two kinds of talk have separate signals, and a listener
// interested in both must connect to both.
void CPublicClientController::OnVoiceTalkChanged(const CameraStruct& camera, bool throughDevice, bool talking)
{
    WriteLiveViewLog(talking ? OperationLogStruct::StartVoiceTalk : OperationLogStruct::StopVoiceTalk, camera);
    if (throughDevice)
        emit SignalCameraVoiceTalkStateChanged(camera.CameraID, talking);
    else
        emit SignalIPCameraVoiceTalkStateChanged(camera.CameraID, talking);
}

// A failed call gives TrackUnknown and not TrackOff, so that TrackEnable does not take a silent
// device for one whose tracking is off.
static TrackState ReadTrackState(int userId, int channel)
{
    TALV_PTZ_STATE state{};
    if (!KeepDeviceError(TALV_GetPtzState(userId, channel, &state)))
        return TrackUnknown;
    return state.tracking ? TrackOn : TrackOff;
}

TrackState CPublicClientController::GetTrackEnable(ICamera* camera) const
{
    return camera ? ReadTrackState(camera->GetUserID(), camera->GetChannelNo()) : TrackUnknown;
}

// Toggles, so it needs the present state first. TrackUnknown covers a null camera, a refused right
// and a failed call alike; a failed call is shown here, a null camera is not.
TrackState CPublicClientController::TrackEnable(ICamera* camera, QWidget* widget)
{
    if (!camera
        || !CheckCameraOperRight(Permission::PtzControl, camera->GetID(), camera->GetName(), widget, ShowNotice))
        return TrackUnknown;
    // Takes the two numbers by value, so the work does not touch the camera object. If the state
    // was TrackOff, on is true and success gives TrackOn; from TrackOn it is the reverse. With an
    // unknown state no command is sent. The result follows from the accepted command and is not
    // read back.
    const auto toggle = [userId = camera->GetUserID(), channel = camera->GetChannelNo()] {
        const TrackState before = ReadTrackState(userId, channel);
        const bool on = before == TrackOff;
        if (before == TrackUnknown || !KeepDeviceError(TALV_Ptz(userId, channel, TALV_PTZ_TRACKING, on)))
            return TrackUnknown;
        return on ? TrackOn : TrackOff;
    };
    const QPointer window(widget);
    const TrackState state = WaitForDevice(toggle, tr("Switching the tracking..."));
    if (state == TrackUnknown)
        ShowLastFailure(GetName(*camera), tr("Switching the tracking failed."), window);
    return state;
}

bool CPublicClientController::CheckCameraTime(ICamera* camera, QWidget* widget)
{
    if (!camera
        || !CheckCameraOperRight(Permission::SynchronizeTime, camera->GetID(), camera->GetName(), widget, ShowNotice))
        return false;
    const QPointer window(widget);
    // The clock belongs to the device, so the login is enough here and no channel number is
    // passed.
    const auto synchronize = [userId = camera->GetUserID()] { return SyncDeviceTime(userId); };
    if (!WaitForDevice(synchronize, tr("Synchronizing the time..."))) {
        ShowLastFailure(GetName(*camera), tr("Synchronizing the time failed."), window);
        return false;
    }
    Notices().ShowSuccess(GetName(*camera) + '\n' + tr("The time has been synchronized."), window);
    return true;
}

bool CPublicClientController::IsShowPlayWindowToolbar() const
{
    return m_services.SystemManager->GetSystemConfig()->GetEnableToolBar();
}

// A null camera counts as an ordinary one.
bool CPublicClientController::IsZeroChannel(ICamera* camera) const
{
    return camera && camera->GetChannelType() == ChannelKind::Zero;
}
