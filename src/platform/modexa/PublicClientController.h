#pragma once

#include "api/Plugins.h"
#include "platform/toolkit/Singleton.h"

#include <QObject>

#include <list>
#include <memory>

class QAbstractItemModel;

namespace Modexa {

enum ShowNoPrivilegeWay : int { Silent = 0, ShowNotice = 1 };
enum TrackState : int { TrackUnknown = 0, TrackOff = 1, TrackOn = 2 };

class CIEncodeDeviceMgrModel;
class CIDecodeDeviceMgrModel;
class CICascadeServerManagerModel;
class CIMatrixSubSystemListModel;
class CIStorageServerManagerModel;
class CISMSManagerModel;
class CIGroupManagerModel;
class CClientAlarmListener;
class CVoiceTalk;

} // namespace Modexa

// What pages, play windows and plug-ins ask: rights, log rows, error texts, devices and the models that they share.
// The shell makes it (SentrelGUIToolkit::CObjectSingleton). Rights, log rows, texts and look-ups answer on any thread.
class CPublicClientController : public QObject {
    Q_OBJECT

public:
    // The services outlive the controller.
    explicit CPublicClientController(const sentrel::PluginServices& services);
    ~CPublicClientController() override;

    // Once, when the plug-ins are loaded and before the pages are made. Builds and fills the shared models.
    void SetDeviceManagers(sentrel::IAbstractEncodeDeviceManager* encode, sentrel::IAbstractDecodeDeviceManager* decode,
        sentrel::IAbstractCascadingServerManager* cascade);
    void StartAlarmListening();
    void StopAlarmListening();

    // Whether the signed-in user holds the right. The way tells whether a refusal is shown.
    bool CheckOtherOperRight(sentrel::Permission::Type kind, QWidget* widget, Modexa::ShowNoPrivilegeWay way);
    bool CheckServerOperRight(sentrel::Permission::Type kind, const std::string& pluginId, sentrel::ID deviceId,
        sentrel::Device::DeviceCategory category, const std::string& deviceName, QWidget* widget,
        Modexa::ShowNoPrivilegeWay way);
    bool CheckCameraOperRight(sentrel::Permission::Type kind, sentrel::ID cameraId, const std::string& cameraName,
        QWidget* widget, Modexa::ShowNoPrivilegeWay way);

    // One row each, with the present time and the user now signed in. The type is a LogType of the row's record.
    void WriteSystemLog(int type);
    void WriteUserManageLog(int type, const std::string& userName);
    void WriteServerOperLog(int type, const std::string& deviceName, sentrel::Device::DeviceCategory category);
    void WriteGroupManageLog(int type, const std::string& groupName);
    void WriteEncodeCameraManageLog(int type, const sentrel::CameraStruct& camera);
    void WriteAlarmInputManageLog(int type, const sentrel::AlarmInputStruct& alarmInput);
    void WriteDecodeOutputManageLog(int type, const sentrel::DecodeOutputStruct& decodeOutput);
    void WriteStorageServerManageLog(int type, const std::string& name);
    void WriteStreamMediaServerManageLog(int type, const std::string& name);
    void WriteCameraEventConfigLog(const sentrel::CameraStruct& camera);
    void WriteAlarmInputEventConfigLog(const sentrel::AlarmInputStruct& alarmInput);
    void WriteServerExceptionEventConfigLog(const std::string& deviceName, sentrel::Device::DeviceCategory category);
    void WriteLiveViewLog(int type, const sentrel::CameraStruct& camera);
    void WriteGroupCycleLog(int type, const std::string& groupName, sentrel::ID groupId);
    void WritePlaybackLog(int type, const sentrel::CameraStruct& camera);
    void WriteRecordConfigLog(const sentrel::CameraStruct& camera);
    void WriteOtherLog(int type);
    // These two also enter the file into the index, at once; a path has one row there, however often it is logged.
    void WriteSnapshotLog(int type, const sentrel::CameraStruct& camera, const std::string& picturePath);
    void WriteVideoLog(int type, std::int64_t time, const sentrel::CameraStruct& camera, const std::string& clipPath,
        const std::string& picturePath, std::int64_t begin, std::int64_t end);
    bool FindPictureFileByPath(const std::string& path, sentrel::PictureFileStruct& out) const;

    QString GetErrorInfo() const; // of the calling thread's last error, right after the failing call
    QString GetErrorInfoByCode(int module, int code) const;
    // Why a login failed: kind 0, the address was not resolved; kind 1, a code of the device SDK.
    QString GetErrorInfoForOffLineByCode(int kind, int code) const;

    // Null for an unknown id. While a row is announced as about to go, its object is still found.
    sentrel::ICamera* GetICameraByID(sentrel::ID cameraId) const;
    sentrel::IAlarmInput* GetIAlarmInputByID(sentrel::ID nodeId) const;
    sentrel::IAbstractDevice* GetIDeviceByID(sentrel::ID deviceId, sentrel::Device::DeviceCategory category) const;

    bool IsSupportEncodeDevice() const;
    bool IsSupportDecodeDevice() const;
    bool IsSupportCascadeDevice() const;
    bool IsSupportStorageServer() const;
    bool IsSupportStreamMediaServer() const;
    void GetSupportDeviceTypeList(std::list<sentrel::Device::DeviceCategory>& out) const;
    void SetEnableDeviceMgr(sentrel::Device::DeviceCategory category, bool enable);

    // Shared by all callers. The first four are null without their plug-in.
    Modexa::CIEncodeDeviceMgrModel* GetEncoderMgrModel() const;
    Modexa::CIDecodeDeviceMgrModel* GetDecoderMgrModel() const;
    Modexa::CICascadeServerManagerModel* GetMatrixMgrModel() const;
    Modexa::CIMatrixSubSystemListModel* GetMatrixSubSystemModel() const;
    Modexa::CIStorageServerManagerModel* GetStorageServerMgrModel() const;
    Modexa::CISMSManagerModel* GetStreamMediaServerMgrModel() const;
    Modexa::CIGroupManagerModel* GetEncodeGroupMgrModel() const;

    // One talk runs at a time, through the device or with the IP camera itself. The caller has checked the right.
    bool IsVoiceTalk() const;
    bool StartVoiceTalk(sentrel::ICamera* camera, QWidget* widget, bool throughDevice); // a failure is shown
    void StopVoiceTalk(sentrel::ICamera* camera); // of either kind
    void StopVoiceTalk(); // with whichever camera
    bool IsCameraVoiceTalk(sentrel::ICamera* camera, bool throughDevice) const;

    // These wait for the device. The last two check the right and show a failure.
    Modexa::TrackState GetTrackEnable(sentrel::ICamera* camera) const;
    Modexa::TrackState TrackEnable(sentrel::ICamera* camera, QWidget* widget); // switches over; the new state
    bool CheckCameraTime(sentrel::ICamera* camera, QWidget* widget); // sets the device's clock from this computer's

    bool IsShowPlayWindowToolbar() const;
    bool IsZeroChannel(sentrel::ICamera* camera) const; // the combined picture of a device: main stream only, no PTZ
    bool CheckEmailConfigEmpty() const; // server, sender or all receivers are missing
    void ShowEMailConfigWindow(); // returns when the dialog is closed
    // The caller has checked the right to configure the device.
    void ShowRemoteConfig(sentrel::ID deviceId, sentrel::Device::DeviceCategory category, QWidget* widget);
    void StartWorkAfterGuide();

    const sentrel::PluginServices& GetServices() const { return m_services; }

signals:
    void SignalSupportDeviceTypeUpdated();
    // For the start and the end of every alarm: a Modexa::CClientAlarmEventPool that lives during the emission.
    void SignalClientAlarmEvent(QObject* event);
    void SignalShowAlarmVideoOnTvWall(sentrel::ID cameraId, sentrel::Alarm::AlarmType type);
    // At every start and end, also when the device goes away.
    void SignalCameraVoiceTalkStateChanged(sentrel::ID cameraId, bool talking);
    void SignalIPCameraVoiceTalkStateChanged(sentrel::ID cameraId, bool talking);
    void SignalShowEmailConfig();
    void SignalStartWorkAfterGuide();

private:
    struct Models;

    bool CheckRight(const sentrel::UserPermissionStruct& right, const std::string& objectName, QWidget* widget,
        Modexa::ShowNoPrivilegeWay way);
    void OnVoiceTalkChanged(const sentrel::CameraStruct& camera, bool throughDevice, bool talking);

    sentrel::PluginServices m_services;
    std::unique_ptr<Models> m_models;
    std::unique_ptr<Modexa::CClientAlarmListener> m_alarmListener;
    const std::unique_ptr<Modexa::CVoiceTalk> m_voiceTalk;
};

namespace Modexa {
using ::CPublicClientController;
}
