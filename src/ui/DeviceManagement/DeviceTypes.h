#pragma once

#include "api/Plugins.h"

// The kinds of items in the tree of device types.
enum class DeviceResourceType : int {
    None = -1,
    EncodingDevices = 0,
    DecodingDevices = 1,
    CascadingServers = 2,
    VideoPlatform = 3, // 3 to 5 have only their icons
    EncodeSubsystems = 4,
    DecodeSubsystems = 5,
    StorageServers = 6,
    StreamMediaServers = 7,
    AddDeviceType = 8,
};

struct PluginFrame {
    DeviceResourceType Type; // None: the tree has no item for this plug-in
    sentrel::IDeviceFrame* Frame;
};

std::vector<PluginFrame> GetPluginFrames(); // of the loaded manager plug-ins, in their order

// Whether the operator has switched the kind on. Encoding devices always are.
bool IsDeviceTypeEnabled(DeviceResourceType type);
