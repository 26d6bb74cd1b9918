#pragma once

#include "platform/talviksdk/site/Device.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace site {

// What a device tells about itself after the log-in, with the names that its records hold now.
TALV_DEVICE_INFO MakeDeviceInfo(const Device& device);

} // namespace site
