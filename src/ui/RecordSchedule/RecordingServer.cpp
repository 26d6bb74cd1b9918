/*
 * Lists the storage servers that may hold a camera's recordings, each with a function that finds
 * the camera's channel there. Building the list asks no server for its channels; that happens when
 * the function is called with a login.
 */
#include "ui/RecordSchedule/RecordingServer.h"

#include "logical/Entity/Camera.h"
#include "logical/Entity/GroupManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "ui/RecordSchedule/CameraAccess.h"
#include "ui/RecordSchedule/StorageServerLink.h"

namespace Sentrel {

using Replora::CameraServer;

static std::shared_ptr<const CameraServer> Describe(
    const sentrel::IStorageServer* server, const std::shared_ptr<const CameraSource>& source, bool isKnown)
{
    // It may run while the client ends: what it asks of the client's objects stands in the source.
    const auto findChannel = [source, server](int userID) -> std::optional<int> {
        CStorageServerLink link(server->GetID(), userID, server->GetDeviceType());
        // No value means that the server's channels could not be read, while NoChannel means that
        // they were read and the camera is not among them.
        if (!link.ReadChannels())
            return std::nullopt;
        const std::optional<int> slot = link.GetChannels()->Find(*source);
        return slot ? link.GetChannels()->ToChannelNo(*slot) : CameraServer::NoChannel;
    };
    return std::make_shared<CameraServer>(CameraServer{server, findChannel, isKnown});
}

std::vector<std::shared_ptr<const CameraServer>> ListRecordingServers(const sentrel::ICamera& camera)
{
    std::vector<std::shared_ptr<const CameraServer>> servers;
    const auto node = Rivet::The<sentrel::CGroupManager>().FindCamera(camera.GetID());
    // A camera that is no longer in the groups gives an empty list.
    if (!node)
        return servers;
    const auto source = std::make_shared<const CameraSource>(DescribeCamera(*node));
    if (source->IsOnBoard) // no channel names a board, so another board's camera could appear
        return servers;
    const auto atPresent = std::make_shared<const CameraSource>(source->AtPresentAddress());
    for (const sentrel::IStorageServer* server : Rivet::The<sentrel::CStorageServerManager>().GetIStorageServers()) {
        // The server noted for the camera is asked with the source as it stands, the others with
        // the camera's present address.
        const bool isKnown = server->GetID() == source->ServerID;
        servers.push_back(Describe(server, isKnown ? source : atPresent, isKnown));
    }
    return servers;
}

} // namespace Sentrel
