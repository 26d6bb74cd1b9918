#pragma once

#include "api/Permission.h"

#include <array>
#include <string>
#include <vector>

// What peers and client tell each other. Id texts are those of PsiaID.
namespace linvara {

template <class Record> class XmlList {
public:
    void Add(const Record& record) { m_records.push_back(record); }
    const std::vector<Record>& Get() const { return m_records; }

private:
    std::vector<Record> m_records;
};

namespace groups {

struct XmlCamera {
    std::string ID;
    int DeviceCategory = -1;
    std::string DeviceID;
    std::string Name;
    std::string ChannelID;
    int StreamType = 0;
    int ProtocolType = 0;
    std::string SMSID;
    int Index = -1; // the last place
};
using XmlCameraList = XmlList<XmlCamera>;

struct XmlGroup {
    std::string ID;
    std::string Name;
    int Index = -1; // the last place
    XmlCameraList Cameras;
};
using XmlGroupList = XmlList<XmlGroup>;

} // namespace groups

namespace userpermission {

struct Right {
    int Type; // sentrel::Permission::Type
    const char* Name;
};

inline constexpr std::array<Right, 19> FlagRights = {{
    {sentrel::Permission::SendEmail, "SendEmail"},
    {sentrel::Permission::OperateTvWall, "OperateTvWall"},
    {sentrel::Permission::DeviceManagement, "DeviceManagement"},
    {sentrel::Permission::GroupManagement, "GroupManagement"},
    {sentrel::Permission::StreamMediaServerManagement, "StreamMediaServerManagement"},
    {sentrel::Permission::StorageServerManagement, "StorageServerManagement"},
    {sentrel::Permission::DecoderManagement, "DecoderManagement"},
    {sentrel::Permission::CascadingServerManagement, "CascadingServerManagement"},
    {sentrel::Permission::AlarmHostManagement, "AlarmHostManagement"},
    {sentrel::Permission::CloseSoftware, "CloseSoftware"},
    {sentrel::Permission::LocalParametersSettings, "LocalParametersSettings"},
    {sentrel::Permission::EmapParameterConfiguration, "EmapParameterConfiguration"},
    {sentrel::Permission::TvWallParameterConfiguration, "TvWallParameterConfiguration"},
    {sentrel::Permission::ImportExportConfiguration, "ImportExportConfiguration"},
    {sentrel::Permission::SetRecordSchedule, "SetRecordSchedule"},
    {sentrel::Permission::UserManagement, "UserManagement"},
    {sentrel::Permission::EventConfiguration, "EventConfiguration"},
    {500, "Right500"},
    {501, "Right501"},
}};

inline constexpr std::array<Right, 12> CameraRights = {{
    {sentrel::Permission::Preview, "Preview"},
    {sentrel::Permission::PtzControl, "PtzControl"},
    {sentrel::Permission::Snapshot, "Snapshot"},
    {sentrel::Permission::Record, "Record"},
    {sentrel::Permission::CameraConfiguration, "CameraConfiguration"},
    {sentrel::Permission::PlaybackRemoteFile, "PlaybackRemoteFile"},
    {sentrel::Permission::DownloadRemoteFile, "DownloadRemoteFile"},
    {sentrel::Permission::RemoteRecord, "RemoteRecord"},
    {sentrel::Permission::VoiceTalk, "VoiceTalk"},
    {sentrel::Permission::SynchronizeTime, "SynchronizeTime"},
    {sentrel::Permission::BackupLocalSnapshot, "BackupLocalSnapshot"},
    {sentrel::Permission::BackupLocalRecord, "BackupLocalRecord"},
}};

struct XmlDevice {
    int Category = -1;
    std::string ID;

    bool operator==(const XmlDevice&) const = default;
};

class XmlDeviceList {
public:
    void Add(int category, const std::string& id) { m_devices.push_back({category, id}); }
    const std::vector<XmlDevice>& Get() const { return m_devices; }

private:
    std::vector<XmlDevice> m_devices;
};
using XmlDeviceParamCfg = XmlDeviceList; // right 100
using XmlBroadcast = XmlDeviceList; // right 101
using XmlCameraIdList = XmlList<std::string>;

struct XmlUserPermission {
    std::array<int, FlagRights.size()> Flags{}; // in the order of FlagRights; not 0: the user holds it
    XmlDeviceParamCfg DeviceParamCfg;
    XmlBroadcast Broadcast;
    std::array<XmlCameraIdList, CameraRights.size()> Cameras; // in the order of CameraRights
};

} // namespace userpermission

namespace security {

struct XmlUser {
    std::string ID;
    std::string Name;
    std::string Password; // comes in, never goes out
    int Role = sentrel::UserRole::Operator;
    userpermission::XmlUserPermission Permission;
    userpermission::XmlUserPermission FormerPermission; // when it was read; neither comes in nor goes out
};
using XmlUserList = XmlList<XmlUser>;

struct XmlAuthentication {
    int Status = 0;
    std::string Text;
    int UserID = -1;
};

} // namespace security

namespace devices::storage {

struct XmlStorage {
    std::string ID;
    int LoginMode = 0;
    std::string Name;
    std::string LoginServerID;
    std::string LoginAddress;
    int LoginPort = 0;
    std::string UserName;
    std::string UserPwd; // comes in, never goes out
    std::string SerialNo;
};
using XmlStorageList = XmlList<XmlStorage>;

} // namespace devices::storage

namespace devices::streammedia {

struct XmlStreamMedia {
    std::string ID;
    std::string Name;
    std::string Address;
    int Port = 0;
};
using XmlStreamMediaList = XmlList<XmlStreamMedia>;

} // namespace devices::streammedia

} // namespace linvara
