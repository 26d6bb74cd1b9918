#pragma once

#include "api/DeviceStructs.h"

#include <vector>

namespace sentrel {

// A device manager that assigns many cameras to a storage server together. Others are asked for each channel.
// Any thread.
class IStorageAssignment {
public:
    virtual ~IStorageAssignment() = default;

    // For all these channels in one commit. Channels that are deleted are left out; false: nothing has changed.
    virtual bool SetStorageServer(const std::vector<ID>& channelIDs, ID serverID) = 0;
    // The login data that the device had before its present ones, without user and password. A storage server may still
    // fetch the device's cameras by them.
    virtual std::vector<LoginParamStruct> GetFormerLogins(ID deviceID) const = 0;
};

} // namespace sentrel
