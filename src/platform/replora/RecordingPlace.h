#pragma once

#include "api/Device.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace sentrel {
class ICamera;
}

namespace Replora {

// A storage server that may record a camera.
struct CameraServer {
    static constexpr int NoChannel = -1;

    const sentrel::IStorageServer* server; // stays usable when it is deleted
    // The channel under which this log-in has the camera now, or NoChannel. Waits for the server, on any thread. None
    // leaves the reason as the thread's last error.
    std::function<std::optional<int>(int userId)> findChannel;
    bool isKnown = true; // this client has given it the camera; else another client may have done so
};

// Where recordings of a camera lie: on its own device, or on a storage server that records it. What is asked about
// recordings later, such as their tags or what moves in them, is asked there.
struct RecordingPlace {
    std::shared_ptr<const CameraServer> server; // null: the camera's own device
    int userId = -1; // the log-in by which the recordings were found
    int channel = -1;

    bool IsOnServer() const { return server != nullptr; }
    bool IsSameAs(const RecordingPlace& other) const
    {
        return (server ? server->server : nullptr) == (other.server ? other.server->server : nullptr);
    }
    // The log-in that holds now; -1 while there is none, and for a camera or server that was deleted. Any thread.
    int GetUserID(const sentrel::ICamera& camera) const;
    // Goes over to that log-in. The server is asked for the channel again: the former number may be another camera's by
    // now. Waits; false leaves the reason as the thread's last error, and the place as it was.
    bool Renew(const sentrel::ICamera& camera);
};

inline bool IsAmong(const std::vector<RecordingPlace>& places, const RecordingPlace& wanted)
{
    return std::ranges::any_of(places, [&](const RecordingPlace& place) { return place.IsSameAs(wanted); });
}

} // namespace Replora
