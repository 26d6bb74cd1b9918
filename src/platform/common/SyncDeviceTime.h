#pragma once

namespace sentrel {

// Sets the device's clock to the PC's local time; blocks until the device has answered. False at once for user id -1.
bool SyncDeviceTime(int userID);

} // namespace sentrel
