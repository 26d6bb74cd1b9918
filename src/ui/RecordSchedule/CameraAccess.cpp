#include "ui/RecordSchedule/CameraAccess.h"

#include "api/ErrorCode.h"
#include "api/StorageAssignment.h"
#include "logical/Entity/Camera.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/SMSManager.h"
#include "platform/common/DeviceWork.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/DeviceLoginWaitManager.h"
#include "platform/modexa/models/StorageServerManagerModel.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace Sentrel {

PendingLogin StartLogin(sentrel::ID deviceID, int category)
{
    const auto login = std::make_shared<Modexa::CDeviceLoginWaitManager>();
    login->NoWaitLogin(deviceID, sentrel::Device::DeviceCategory(category));
    return [login] { return login->EmptyWaiteFunction(); };
}

// Each address that the client has used, alone and through any stream-media server.
static std::vector<CameraSource> ListWays(const sentrel::CCamera& camera, const CameraSource& direct)
{
    std::vector<CameraSource> ways{direct};
    const auto* devices = Rivet::The<sentrel::CDeviceManagerRegistry>().FindStorageAssignment(camera.GetPID());
    if (devices) {
        for (const sentrel::LoginParamStruct& login : devices->GetFormerLogins(camera.GetDeviceID()))
            ways.emplace_back(direct).Login = login;
    }
    const std::vector<CameraSource> directWays = ways;
    for (const CameraSource& way : directWays)
        ways.emplace_back(way).MediaServer.emplace();
    return ways;
}

CameraSource DescribeCamera(const sentrel::CCamera& camera)
{
    CameraSource source{.Camera = camera.GetCameraStruct(),
        .Login = camera.GetLoginParam(),
        .IsOnBoard = camera.GetDeviceCategory() == sentrel::Device::EncodeSubsystem,
        .ServerID = GetExistingServerID(camera.GetStorageServerID())};
    source.FormerWays = ListWays(camera, source);
    if (const auto server = Rivet::The<sentrel::CSMSManager>().FindStreamMediaServer(camera.GetSMSID()))
        source.MediaServer = server->GetInfo();
    return source;
}

static const sentrel::IAbstractDevice* FindDevice(const sentrel::CameraStruct& camera)
{
    return Rivet::The<sentrel::CDeviceManagerRegistry>().FindDevice(
        camera.DeviceID, sentrel::Device::DeviceCategory(camera.DeviceCategory), camera.PID);
}

bool IsLoggedIn(const CameraSource& source)
{
    const sentrel::IAbstractDevice* device = FindDevice(source.Camera);
    return device && device->GetUserID() != -1;
}

bool IsLoginRefused(const CameraSource& source)
{
    const sentrel::CameraStruct& camera = source.Camera;
    const sentrel::IAbstractDevice* device = FindDevice(camera);
    if (!device)
        return false;
    if (device->GetUserID() == -1 || sentrel::CDeviceWork::IsSilent(device->GetUserID())) {
        int kind = 0, code = 0;
        device->GetLoginFailure(kind, code);
        return kind == sentrel::ErrorModule::DeviceSDK && code == TALV_ERROR_PASSWORD;
    }
    const int userID = TALV_Login(device->GetLoginIP(), camera.DevicePort, source.Login.UserName, source.Login.UserPwd);
    if (userID == -1)
        return TALV_GetLastError() == TALV_ERROR_PASSWORD;
    TALV_Logout(userID);
    return false;
}

sentrel::IStorageServer* GetStorageServer(sentrel::ID serverID)
{
    return Modexa::Controller().GetStorageServerMgrModel()->GetStorageServer(serverID);
}

sentrel::ID GetExistingServerID(sentrel::ID serverID)
{
    return GetStorageServer(serverID) ? serverID : sentrel::ID();
}

bool IsSameServer(sentrel::ID a, sentrel::ID b)
{
    const sentrel::IStorageServer* first = GetStorageServer(a);
    const sentrel::IStorageServer* second = GetStorageServer(b);
    return a == b || (first && second && !first->GetSN().empty() && first->GetSN() == second->GetSN());
}

} // namespace Sentrel
