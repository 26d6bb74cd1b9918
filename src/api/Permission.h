#pragma once

#include <string>

namespace sentrel {

// A lower number is a higher rank. The super user holds every right without rows.
namespace UserRole {
enum Type : int { SuperUser = 0, Administrator = 1, Operator = 2 };
}

// 1 to 99 are rights on a camera, 100 and 101 on a device, the others on the client itself.
namespace Permission {

enum Type : int {
    NoPermission = 0,

    Preview = 1,
    PtzControl = 2,
    Snapshot = 3,
    Record = 4,
    CameraConfiguration = 5,
    PlaybackRemoteFile = 7,
    DownloadRemoteFile = 8,
    RemoteRecord = 9,
    VoiceTalk = 10,
    SynchronizeTime = 12,
    BackupLocalSnapshot = 13,
    BackupLocalRecord = 14,

    DeviceParameterConfiguration = 100,
    Broadcast = 101,

    SendEmail = 200,
    OperateTvWall = 201,
    DeviceManagement = 300,
    GroupManagement = 301,
    StreamMediaServerManagement = 302,
    StorageServerManagement = 303,
    DecoderManagement = 304,
    CascadingServerManagement = 305,
    AlarmHostManagement = 306,
    CloseSoftware = 400,
    LocalParametersSettings = 401,
    EmapParameterConfiguration = 402,
    TvWallParameterConfiguration = 403,
    ImportExportConfiguration = 404,
    SetRecordSchedule = 405,
    UserManagement = 406,
    EventConfiguration = 407,
};

}

// One right that a user holds. Cameras: their id. Devices: id, category and plug-in id. Others: -1, -1 and no text.
struct UserPermissionStruct {
    int PermissionType = 0;
    int IParam = -1;
    int IParam2 = -1;
    std::string SParam;

    bool operator==(const UserPermissionStruct&) const = default;
};

} // namespace sentrel
