// What the controller does for play windows: their log rows and files, voice talk, tracking and the device's clock.

#include "platform/common/SyncDeviceTime.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/DeviceCall.h"
#include "platform/modexa/OperationLog.h"
#include "platform/modexa/VoiceTalk.h"

#include <QFileInfo>

#include <ctime>

using namespace sentrel;
using namespace Modexa;

static std::string GetFileName(const std::string& path)
{
    return QFileInfo(QString::fromStdString(path)).fileName().toStdString();
}

static int GetKilobytes(const std::string& path)
{
    return int((QFileInfo(QString::fromStdString(path)).size() + 1023) / 1024);
}

static QString GetName(const ICamera& camera)
{
    return QString::fromStdString(camera.GetName());
}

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

void CPublicClientController::WriteSnapshotLog(int type, const CameraStruct& camera, const std::string& picturePath)
{
    OperationLogStruct row = OperationLog::About(camera);
    if (PictureFileStruct known; FindPictureFileByPath(picturePath, known)) {
        row.PictureFileID = known.ID;
    } else if (ILocalFile* files = m_services.LocalDataManager->GetLocalFile()) {
        row.PictureFileID = files->AddPictureFile(
            camera.CameraID, GetFileName(picturePath), picturePath, std::time(nullptr), GetKilobytes(picturePath));
    }
    OperationLog::WriteRow(m_services, type, row);
}

void CPublicClientController::WriteVideoLog(int type, std::int64_t time, const CameraStruct& camera,
    const std::string& clipPath, const std::string& picturePath, std::int64_t begin, std::int64_t end)
{
    OperationLogStruct row = OperationLog::About(camera);
    row.OccurTime = time;
    ILocalFile* files = m_services.LocalDataManager->GetLocalFile();
    if (files && !clipPath.empty()) {
        const std::string name = GetFileName(clipPath);
        const int size = GetKilobytes(clipPath);
        if (VideoFileStruct known; files->GetVideoFileByPath(known, clipPath)) {
            files->UpdateVideoFile(name, clipPath, picturePath, known.OccurTime, begin, end, size, known.ID);
            row.VideoFileID = known.ID;
        } else {
            row.VideoFileID = files->AddVideoFile(camera.CameraID, name, clipPath, picturePath, time, begin, end, size);
        }
    }
    OperationLog::WriteRow(m_services, type, row);
}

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

bool CPublicClientController::StartVoiceTalk(ICamera* camera, QWidget* widget, bool throughDevice)
{
    if (!camera)
        return false;
    if (m_voiceTalk->Start(*camera, throughDevice))
        return true;
    ShowLastFailure(GetName(*camera), tr("Starting the voice talk failed."), widget);
    return false;
}

void CPublicClientController::StopVoiceTalk(ICamera* camera)
{
    if (m_voiceTalk->IsWith(camera))
        StopVoiceTalk();
}

void CPublicClientController::StopVoiceTalk()
{
    m_voiceTalk->Stop();
}

bool CPublicClientController::IsCameraVoiceTalk(ICamera* camera, bool throughDevice) const
{
    return m_voiceTalk->IsWith(camera) && m_voiceTalk->IsThroughDevice() == throughDevice;
}

void CPublicClientController::OnVoiceTalkChanged(const CameraStruct& camera, bool throughDevice, bool talking)
{
    WriteLiveViewLog(talking ? OperationLogStruct::StartVoiceTalk : OperationLogStruct::StopVoiceTalk, camera);
    if (throughDevice)
        emit SignalCameraVoiceTalkStateChanged(camera.CameraID, talking);
    else
        emit SignalIPCameraVoiceTalkStateChanged(camera.CameraID, talking);
}

TrackState CPublicClientController::GetTrackEnable(ICamera* camera) const
{
    TALV_PTZ_STATE state{};
    if (!camera || !KeepDeviceError(TALV_GetPtzState(camera->GetUserID(), camera->GetChannelNo(), &state)))
        return TrackUnknown;
    return state.tracking ? TrackOn : TrackOff;
}

TrackState CPublicClientController::TrackEnable(ICamera* camera, QWidget* widget)
{
    if (!camera
        || !CheckCameraOperRight(Permission::PtzControl, camera->GetID(), camera->GetName(), widget, ShowNotice))
        return TrackUnknown;
    const TrackState before = GetTrackEnable(camera);
    const bool on = before == TrackOff;
    if (before != TrackUnknown
        && KeepDeviceError(TALV_Ptz(camera->GetUserID(), camera->GetChannelNo(), TALV_PTZ_TRACKING, on)))
        return on ? TrackOn : TrackOff;
    ShowLastFailure(GetName(*camera), tr("Switching the tracking failed."), widget);
    return TrackUnknown;
}

bool CPublicClientController::CheckCameraTime(ICamera* camera, QWidget* widget)
{
    if (!camera
        || !CheckCameraOperRight(Permission::SynchronizeTime, camera->GetID(), camera->GetName(), widget, ShowNotice))
        return false;
    if (!SyncDeviceTime(camera->GetUserID())) {
        ShowLastFailure(GetName(*camera), tr("Synchronizing the time failed."), widget);
        return false;
    }
    Notices().ShowSuccess(GetName(*camera) + '\n' + tr("The time has been synchronized."), widget);
    return true;
}

bool CPublicClientController::IsShowPlayWindowToolbar() const
{
    return m_services.SystemManager->GetSystemConfig()->GetEnableToolBar();
}

bool CPublicClientController::IsZeroChannel(ICamera* camera) const
{
    return camera && camera->GetChannelType() == ChannelKind::Zero;
}
