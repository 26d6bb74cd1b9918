#pragma once

namespace sentrel::Device {

// Kind of a device or server, as log rows and rights store it.
enum DeviceCategory : int {
    NoDevice = -1,
    EncodingDevice = 0,
    DecodingDevice = 1,
    StorageServer = 2,
    StreamMediaServer = 3,
    CascadingServer = 4,
    EncodeSubsystem = 5,
    DecodeSubsystem = 6,
};

} // namespace sentrel::Device
