#pragma once

namespace sentrel {

// Between these two calls a device session hears when its device is lost or a channel comes or goes.
void ListenToDeviceExceptions();
void IgnoreDeviceExceptions();

} // namespace sentrel
