#include "ui/RecordSchedule/RecordingServer.h"

#include "logical/Entity/Camera.h"
#include "logical/Entity/GroupManager.h"
#include "ui/RecordSchedule/CameraAccess.h"
#include "ui/RecordSchedule/StorageServerLink.h"

namespace Sentrel {

std::shared_ptr<const Replora::CameraServer> FindRecordingServer(const sentrel::ICamera& camera)
{
    const auto node = Rivet::The<sentrel::CGroupManager>().FindCamera(camera.GetID());
    const sentrel::IStorageServer* server = node ? GetStorageServer(node->GetStorageServerID()) : nullptr;
    if (!server)
        return nullptr;
    const CameraSource source = DescribeCamera(*node);
    if (source.IsOnBoard) // no channel names a board, so another board's camera could appear
        return nullptr;
    // It may run while the client ends: what it asks of the client's objects stands in the source.
    const auto findChannel = [source, server](int userID) -> std::optional<int> {
        CStorageServerLink link(server->GetID(), userID, server->GetDeviceType());
        if (!link.ReadChannels())
            return std::nullopt;
        const std::optional<int> slot = link.GetChannels()->Find(source);
        return slot ? link.GetChannels()->ToChannelNo(*slot) : Replora::CameraServer::NoChannel;
    };
    return std::make_shared<Replora::CameraServer>(Replora::CameraServer{server, findChannel});
}

} // namespace Sentrel
