/*
 * Finds the log-in and channel by which a place can be asked now, from the camera itself or from
 * its server.
 */
#include "platform/replora/RecordingPlace.h"

#include "api/Groups.h"
#include "platform/media/DeviceAnswer.h"

namespace Replora {

int RecordingPlace::GetUserID(const sentrel::ICamera& camera) const
{
    if (!server)
        return camera.GetUserID();
    // The server's log-in outlasts the camera, so the camera's missing channel has to rule it out.
    const bool isDeleted = camera.GetChannelNo() == -1;
    return isDeleted ? -1 : server->server->GetUserID();
}

bool RecordingPlace::Renew(const sentrel::ICamera& camera)
{
    const int user = GetUserID(camera);
    if (user == -1)
        return media::RefuseAsDevice(TALV_ERROR_NOT_LOGGED_IN);
    if (!server) {
        channel = camera.GetChannelNo();
    } else {
        const std::optional<int> found = server->findChannel(user);
        if (!found)
            return false;
        if (*found == CameraServer::NoChannel)
            return media::RefuseAsDevice(TALV_ERROR_NO_RECORDING);
        channel = *found;
    }
    // Set last, after every refusal, so a failed renewal changes neither log-in nor channel.
    userId = user;
    return true;
}

} // namespace Replora
