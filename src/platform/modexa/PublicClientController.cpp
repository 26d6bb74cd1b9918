#include "platform/modexa/PublicClientController.h"

#include "api/ErrorCode.h"
#include "api/GuiThread.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/ClientAlarmListener.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/modexa/EmailManager.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/InformationMgr.h"
#include "platform/modexa/models/CascadeServerManagerModel.h"
#include "platform/modexa/models/DecodeDeviceMgrModel.h"
#include "platform/modexa/models/EncodeDeviceMgrModel.h"
#include "platform/modexa/models/GroupManagerModel.h"
#include "platform/modexa/models/MatrixSubSystemListModel.h"
#include "platform/modexa/models/SMSManagerModel.h"
#include "platform/modexa/models/StorageServerManagerModel.h"
#include "platform/modexa/OperationLog.h"
#include "platform/modexa/RemoteConfigDialog.h"
#include "platform/modexa/VoiceTalk.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <QCoreApplication>

#include <set>

using namespace sentrel;
using namespace Modexa;

// The signals are given up with the models: removed rows are not announced, or users would lose their rights at exit.
struct CPublicClientController::Models {
    std::unique_ptr<CIEncodeDeviceMgrModel> Encoders;
    std::unique_ptr<CIDecodeDeviceMgrModel> Decoders;
    std::unique_ptr<CICascadeServerManagerModel> CascadingServers;
    std::unique_ptr<CIMatrixSubSystemListModel> Subsystems;
    std::unique_ptr<CIStorageServerManagerModel> StorageServers;
    std::unique_ptr<CISMSManagerModel> StreamMediaServers;
    std::unique_ptr<CIGroupManagerModel> Groups;

    IAbstractDevice* FindDevice(ID id, Device::DeviceCategory category) const
    {
        const CAbstractDeviceMgrModel* model = nullptr;
        switch (category) {
        case Device::EncodingDevice:
            model = Encoders.get();
            break;
        case Device::DecodingDevice:
            model = Decoders.get();
            break;
        case Device::StorageServer:
            model = StorageServers.get();
            break;
        case Device::CascadingServer:
            model = CascadingServers.get();
            break;
        case Device::EncodeSubsystem:
        case Device::DecodeSubsystem:
            model = Subsystems.get();
            break;
        default:
            break;
        }
        return model ? model->GetDevice(id) : nullptr;
    }
};

CPublicClientController::CPublicClientController(const PluginServices& services)
    : m_services(services)
    , m_voiceTalk(std::make_unique<CVoiceTalk>())
{
    connect(m_voiceTalk.get(), &CVoiceTalk::SignalChanged, this, &CPublicClientController::OnVoiceTalkChanged);
}

CPublicClientController::~CPublicClientController() = default;

void CPublicClientController::SetDeviceManagers(IAbstractEncodeDeviceManager* encode,
    IAbstractDecodeDeviceManager* decode, IAbstractCascadingServerManager* cascade)
{
    m_services.EncodeDeviceManager = encode;
    m_services.DecodeDeviceManager = decode;
    m_services.CascadingServerManager = cascade;

    m_models = std::make_unique<Models>();
    if (encode)
        m_models->Encoders = std::make_unique<CIEncodeDeviceMgrModel>(EncodeDeviceParam{true, false, false}, encode);
    if (decode)
        m_models->Decoders = std::make_unique<CIDecodeDeviceMgrModel>(DecodeDeviceParam{true, false, false}, decode);
    if (cascade) {
        m_models->CascadingServers = std::make_unique<CICascadeServerManagerModel>(
            CascadeServerParam{true, false, false, false, false}, cascade);
        m_models->Subsystems = std::make_unique<CIMatrixSubSystemListModel>(cascade);
    }
    m_models->StorageServers =
        std::make_unique<CIStorageServerManagerModel>(StorageServerParam{true}, m_services.StorageServerManager);
    m_models->StreamMediaServers = std::make_unique<CISMSManagerModel>(m_services.SMSManager);
    m_models->Groups = std::make_unique<CIGroupManagerModel>(m_services.GroupManager);
}

void CPublicClientController::StartAlarmListening()
{
    if (m_services.AlarmCenter && !m_alarmListener)
        m_alarmListener = std::make_unique<CClientAlarmListener>(*this);
}

void CPublicClientController::StopAlarmListening()
{
    m_alarmListener.reset();
}

// Rights

bool CPublicClientController::CheckRight(
    const UserPermissionStruct& right, const std::string& objectName, QWidget* widget, ShowNoPrivilegeWay way)
{
    if (m_services.SystemManager->GetUserConfig()->HasPermission(
            right.PermissionType, right.IParam, right.IParam2, right.SParam))
        return true;
    if (way == ShowNotice) {
        SentrelGUIToolkit::CUiSingleton<CInformationMgr>::Instance()->ShowLastErrorInfo(
            tr("You do not have the right to do this."), QString::fromStdString(objectName), {}, widget);
    }
    return false;
}

bool CPublicClientController::CheckOtherOperRight(Permission::Type kind, QWidget* widget, ShowNoPrivilegeWay way)
{
    return CheckRight({kind, -1, -1, {}}, {}, widget, way);
}

bool CPublicClientController::CheckServerOperRight(Permission::Type kind, const std::string& pluginId, ID deviceId,
    Device::DeviceCategory category, const std::string& deviceName, QWidget* widget, ShowNoPrivilegeWay way)
{
    return CheckRight({kind, deviceId, category, pluginId}, deviceName, widget, way);
}

bool CPublicClientController::CheckCameraOperRight(
    Permission::Type kind, ID cameraId, const std::string& cameraName, QWidget* widget, ShowNoPrivilegeWay way)
{
    return CheckRight({kind, cameraId, -1, {}}, cameraName, widget, way);
}

// Log rows

void CPublicClientController::WriteSystemLog(int type)
{
    OperationLog::WriteSystemRow(m_services, type);
}

void CPublicClientController::WriteUserManageLog(int type, const std::string& userName)
{
    OperationLog::WriteRow(m_services, type, OperationLog::AboutElement(LogElement::User, userName));
}

void CPublicClientController::WriteServerOperLog(
    int type, const std::string& deviceName, Device::DeviceCategory category)
{
    OperationLog::WriteRow(m_services, type, OperationLog::AboutDevice(deviceName, category));
}

void CPublicClientController::WriteGroupManageLog(int type, const std::string& groupName)
{
    OperationLogStruct row = OperationLog::AboutElement(LogElement::Group, groupName);
    row.GroupName = groupName;
    OperationLog::WriteRow(m_services, type, row);
}

void CPublicClientController::WriteEncodeCameraManageLog(int type, const CameraStruct& camera)
{
    OperationLog::WriteRow(m_services, type, OperationLog::About(camera));
}

void CPublicClientController::WriteAlarmInputManageLog(int type, const AlarmInputStruct& alarmInput)
{
    OperationLog::WriteRow(m_services, type, OperationLog::About(alarmInput));
}

void CPublicClientController::WriteDecodeOutputManageLog(int type, const DecodeOutputStruct& decodeOutput)
{
    OperationLog::WriteRow(m_services, type, OperationLog::About(decodeOutput));
}

void CPublicClientController::WriteStorageServerManageLog(int type, const std::string& name)
{
    WriteServerOperLog(type, name, Device::StorageServer);
}

void CPublicClientController::WriteStreamMediaServerManageLog(int type, const std::string& name)
{
    WriteServerOperLog(type, name, Device::StreamMediaServer);
}

void CPublicClientController::WriteCameraEventConfigLog(const CameraStruct& camera)
{
    WriteEncodeCameraManageLog(OperationLogStruct::EventParamConfig, camera);
}

void CPublicClientController::WriteAlarmInputEventConfigLog(const AlarmInputStruct& alarmInput)
{
    WriteAlarmInputManageLog(OperationLogStruct::EventParamConfig, alarmInput);
}

void CPublicClientController::WriteServerExceptionEventConfigLog(
    const std::string& deviceName, Device::DeviceCategory category)
{
    WriteServerOperLog(OperationLogStruct::EventParamConfig, deviceName, category);
}

void CPublicClientController::WriteLiveViewLog(int type, const CameraStruct& camera)
{
    OperationLog::WriteRow(m_services, type, OperationLog::About(camera));
}

void CPublicClientController::WriteRecordConfigLog(const CameraStruct& camera)
{
    OperationLog::WriteRow(m_services, OperationLogStruct::RecordParamConfig, OperationLog::About(camera));
}

void CPublicClientController::WriteOtherLog(int type)
{
    OperationLog::WriteRow(m_services, type);
}

// Error texts

QString CPublicClientController::GetErrorInfo() const
{
    const Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
    return GetErrorText(error.Module, error.Code);
}

QString CPublicClientController::GetErrorInfoByCode(int module, int code) const
{
    return GetErrorText(module, code);
}

QString CPublicClientController::GetErrorInfoForOffLineByCode(int kind, int code) const
{
    if (kind == ErrorModule::DeviceSDK && code == TALV_ERROR_NOT_SUPPORTED) // so a session tells of the wrong type
        return tr("This device belongs to another device type. Delete it here and add it there.");
    return kind == ErrorModule::Client ? GetErrorText(ErrorModule::Client, ErrorNo::AddressNotResolved)
                                       : GetErrorText(ErrorModule::DeviceSDK, code);
}

// Look-ups

ICamera* CPublicClientController::GetICameraByID(ID cameraId) const
{
    ICamera* camera = m_services.GroupManager->GetICamera(cameraId);
    return !camera && IsGuiThread() && m_models ? m_models->Groups->GetCamera(cameraId) : camera;
}

IAlarmInput* CPublicClientController::GetIAlarmInputByID(ID nodeId) const
{
    return m_services.GroupManager->GetIAlarmInput(nodeId);
}

IAbstractDevice* CPublicClientController::GetIDeviceByID(ID deviceId, Device::DeviceCategory category) const
{
    IAbstractDevice* device = nullptr;
    if (category == Device::StorageServer) {
        device = m_services.StorageServerManager->GetIStorageServer(deviceId);
    } else {
        for (const IAbstractDeviceManager* manager :
            {m_services.EncodeDeviceManager, m_services.DecodeDeviceManager, m_services.CascadingServerManager}) {
            if (manager && !device)
                device = manager->FindDevice(deviceId, category);
        }
    }
    return !device && IsGuiThread() && m_models ? m_models->FindDevice(deviceId, category) : device;
}

// Device kinds

static CClientConfigManager& Settings()
{
    return *SentrelGUIToolkit::CUiSingleton<CClientConfigManager>::Instance();
}

static std::set<int> ReadEnabledKinds()
{
    std::set<int> kinds;
    const CClientConfig* setting = Settings().GetClientConfig(CClientConfigManager::DeviceTypes);
    for (const QString& kind : (setting ? setting->GetValue() : QString("0")).split(u',', Qt::SkipEmptyParts))
        kinds.insert(kind.toInt());
    kinds.insert(Device::EncodingDevice);
    return kinds;
}

static bool IsKindEnabled(Device::DeviceCategory category)
{
    return ReadEnabledKinds().contains(category);
}

bool CPublicClientController::IsSupportEncodeDevice() const
{
    return true;
}

bool CPublicClientController::IsSupportDecodeDevice() const
{
    return IsKindEnabled(Device::DecodingDevice);
}

bool CPublicClientController::IsSupportCascadeDevice() const
{
    return IsKindEnabled(Device::CascadingServer);
}

bool CPublicClientController::IsSupportStorageServer() const
{
    return IsKindEnabled(Device::StorageServer);
}

bool CPublicClientController::IsSupportStreamMediaServer() const
{
    return IsKindEnabled(Device::StreamMediaServer);
}

void CPublicClientController::GetSupportDeviceTypeList(std::list<Device::DeviceCategory>& out) const
{
    out.clear();
    for (const auto category : {Device::EncodingDevice, Device::DecodingDevice, Device::CascadingServer,
             Device::StorageServer, Device::StreamMediaServer}) {
        if (IsKindEnabled(category))
            out.push_back(category);
    }
}

void CPublicClientController::SetEnableDeviceMgr(Device::DeviceCategory category, bool enable)
{
    std::set<int> kinds = ReadEnabledKinds();
    const std::set<int> before = kinds;
    if (enable)
        kinds.insert(category);
    else if (category != Device::EncodingDevice)
        kinds.erase(category);
    if (kinds == before)
        return;
    QStringList texts;
    for (const int kind : kinds)
        texts.append(QString::number(kind));
    if (Settings().SaveConfigXml(CClientConfigManager::DeviceTypes, texts.join(u',')))
        emit SignalSupportDeviceTypeUpdated();
}

// Shared models

CIEncodeDeviceMgrModel* CPublicClientController::GetEncoderMgrModel() const
{
    return m_models->Encoders.get();
}

CIDecodeDeviceMgrModel* CPublicClientController::GetDecoderMgrModel() const
{
    return m_models->Decoders.get();
}

CICascadeServerManagerModel* CPublicClientController::GetMatrixMgrModel() const
{
    return m_models->CascadingServers.get();
}

CIMatrixSubSystemListModel* CPublicClientController::GetMatrixSubSystemModel() const
{
    return m_models->Subsystems.get();
}

CIStorageServerManagerModel* CPublicClientController::GetStorageServerMgrModel() const
{
    return m_models->StorageServers.get();
}

CISMSManagerModel* CPublicClientController::GetStreamMediaServerMgrModel() const
{
    return m_models->StreamMediaServers.get();
}

CIGroupManagerModel* CPublicClientController::GetEncodeGroupMgrModel() const
{
    return m_models->Groups.get();
}

// Others

bool CPublicClientController::CheckEmailConfigEmpty() const
{
    const IEmailConfig& config = *m_services.SystemManager->GetEmailConfig();
    return config.GetSMTPAddr().empty() || config.GetEmailFrom().empty()
        || CEmailManager::SplitReceivers(QString::fromStdString(config.GetEmailTo())).isEmpty();
}

void CPublicClientController::ShowEMailConfigWindow()
{
    emit SignalShowEmailConfig();
}

void CPublicClientController::ShowRemoteConfig(ID deviceId, Device::DeviceCategory category, QWidget* widget)
{
    if (IAbstractDevice* device = GetIDeviceByID(deviceId, category))
        CRemoteConfigDialog(*device, m_services, widget).exec();
    else
        Notices().ShowFailure(GetErrorText(ErrorModule::Client, ErrorNo::Deleted), widget);
}

void CPublicClientController::StartWorkAfterGuide()
{
    emit SignalStartWorkAfterGuide();
}
