#pragma once

#include "api/ClientLinkageParam.h"
#include "api/DeviceCategory.h"
#include "api/Id.h"

#include <string>
#include <vector>

namespace sentrel {

namespace ClientEvent {

// What the operator sets for cameras. A camera that is added to a group reacts to all of these; to a VcaException only
// once it is ticked.
inline constexpr int OfCameras[] = {
    Tamper, Motion, Pir, VideoException, LineCrossing, Intrusion, Audio, Defocus, Face, SceneChange};

} // namespace ClientEvent

// How the client is to react to one event of a device, or of one of its elements.
struct LinkageChange {
    std::string PID; // empty: a storage server
    ID DeviceID;
    ID ElementID = 0; // 0: the device itself
    int EventType = 0;
    ClientLinkageParam Param;
    bool IsSaved = false;
    Device::DeviceCategory Category = Device::NoDevice; // of the device itself; its elements need none
};
using LinkageChanges = std::vector<LinkageChange*>;

// A device manager that stores many linkages together, and whose elements answer false where nothing was ever set.
// Others are given them one by one, and may answer with an empty linkage.
class ILinkageStore {
public:
    virtual ~ILinkageStore() = default;

    // In one commit, and marks what is saved. What is deleted, or knows no such event, is left out. Any thread.
    virtual void SaveLinkages(const LinkageChanges& changes) = 0;
};

} // namespace sentrel
