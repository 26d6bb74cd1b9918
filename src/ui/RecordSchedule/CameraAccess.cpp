#include "ui/RecordSchedule/CameraAccess.h"

#include "api/StorageAssignment.h"
#include "logical/Entity/Camera.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/Entity/SMSManager.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/DeviceLoginWaitManager.h"
#include "platform/modexa/models/StorageServerManagerModel.h"

namespace Sentrel {

PendingLogin StartLogin(sentrel::ID deviceID, int category)
{
    const auto login = std::make_shared<Modexa::CDeviceLoginWaitManager>();
    login->NoWaitLogin(deviceID, sentrel::Device::DeviceCategory(category));
    return [login] { return login->EmptyWaiteFunction(); };
}

static CameraSource RelayedBy(const sentrel::StreamMediaServerStruct& server, CameraSource source)
{
    source.MediaServer = server;
    return source;
}

// Each address that the client has used, alone and through each stream media server that it has or had.
static std::vector<CameraSource> ListWays(const sentrel::CCamera& camera, const CameraSource& direct)
{
    std::vector<CameraSource> ways{direct};
    const auto* devices = Rivet::The<sentrel::CDeviceManagerRegistry>().FindStorageAssignment(camera.GetPID());
    if (devices) {
        for (const sentrel::LoginParamStruct& login : devices->GetFormerLogins(camera.GetDeviceID()))
            ways.emplace_back(direct).Login = login;
    }
    std::vector<sentrel::StreamMediaServerStruct> relays = Rivet::The<sentrel::CSMSManager>().GetFormerServers();
    for (const auto& server : Rivet::The<sentrel::CSMSManager>().GetStreamMediaServers())
        relays.push_back(server->GetInfo());
    const std::size_t directWays = ways.size();
    for (const sentrel::StreamMediaServerStruct& relay : relays) {
        for (std::size_t way = 0; way < directWays; ++way)
            ways.push_back(RelayedBy(relay, ways[way]));
    }
    return ways;
}

CameraSource DescribeCamera(const sentrel::CCamera& camera)
{
    const CameraSource direct{.Camera = camera.GetCameraStruct(),
        .Login = camera.GetLoginParam(),
        .IsOnBoard = camera.GetDeviceCategory() == sentrel::Device::EncodeSubsystem};
    const auto server = Rivet::The<sentrel::CSMSManager>().FindStreamMediaServer(camera.GetSMSID());
    CameraSource source = server ? RelayedBy(server->GetInfo(), direct) : direct;
    source.FormerWays = ListWays(camera, direct);
    return source;
}

sentrel::IStorageServer* GetStorageServer(sentrel::ID serverID)
{
    return Modexa::Controller().GetStorageServerMgrModel()->GetStorageServer(serverID);
}

sentrel::ID GetExistingServerID(sentrel::ID serverID)
{
    return GetStorageServer(serverID) ? serverID : sentrel::ID();
}

} // namespace Sentrel
