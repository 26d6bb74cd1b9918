#pragma once

#include "api/Device.h"
#include "ui/RecordSchedule/StreamEntries.h"

#include <functional>

namespace sentrel {
class CCamera;
}

namespace Sentrel {

// Waits for a login, on a worker, and answers the user id or -1.
using PendingLogin = std::function<int()>;
PendingLogin StartLogin(sentrel::ID deviceID, int category);

CameraSource DescribeCamera(const sentrel::CCamera& camera);

// Whether the device refuses the login that the client has for it. Asks it anew, since a session outlives a changed
// password: not on the GUI thread, and seldom, since a device may lock the account after a few wrong ones.
bool IsLoginRefused(const CameraSource& source);

// Any thread.
bool IsLoggedIn(const CameraSource& source); // its device, now
sentrel::IStorageServer* GetStorageServer(sentrel::ID serverID);
sentrel::ID GetExistingServerID(sentrel::ID serverID); // none for one that is deleted
bool IsSameServer(sentrel::ID a, sentrel::ID b); // the client may know one under two addresses

} // namespace Sentrel
