#pragma once

#include "api/ErrorCode.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace Modexa {

// Hands the result of an SDK function on, with its reason as the thread's last error.
inline bool KeepDeviceError(bool success)
{
    if (!success)
        Rivet::Error::SetLastError({sentrel::ErrorModule::DeviceSDK, int(TALV_GetLastError())});
    return success;
}

} // namespace Modexa
