#include "ui/RecordSchedule/CameraAccess.h"

#include "logical/Entity/Camera.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/DeviceLoginWaitManager.h"
#include "platform/modexa/models/SMSManagerModel.h"
#include "platform/modexa/models/StorageServerManagerModel.h"

namespace Sentrel {

PendingLogin StartLogin(sentrel::ID deviceID, int category)
{
    const auto login = std::make_shared<Modexa::CDeviceLoginWaitManager>();
    login->NoWaitLogin(deviceID, sentrel::Device::DeviceCategory(category));
    return [login] { return login->EmptyWaiteFunction(); };
}

CameraSource DescribeCamera(const sentrel::CCamera& camera)
{
    CameraSource source{camera.GetCameraStruct(), camera.GetLoginParam(), {}};
    if (const auto* server =
            Modexa::Controller().GetStreamMediaServerMgrModel()->GetStreamMediaServer(camera.GetSMSID()))
        source.MediaServer = server->GetInfo();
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
