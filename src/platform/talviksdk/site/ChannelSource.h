#pragma once

#include "platform/talviksdk/site/Site.h"

namespace site {

// All under the site's lock.

// One of the device's own cameras, or the one to which a storage server's entry points.
ChannelSource FindSource(const Site& site, const std::shared_ptr<Device>& device, int channel);
bool IsRecordingOn(const Device& device, int channel);

} // namespace site
