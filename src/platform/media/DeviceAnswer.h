#pragma once

#include "api/ErrorCode.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace media {

constexpr Rivet::Error::ErrorCode DeviceError(int code)
{
    return {sentrel::ErrorModule::DeviceSDK, code};
}

// Whether the device was silent. Any other error is an answer.
constexpr bool IsAway(Rivet::Error::ErrorCode error)
{
    return error == DeviceError(TALV_ERROR_UNREACHABLE) || error == DeviceError(TALV_ERROR_NOT_LOGGED_IN);
}

// Leaves a code of the device SDK as the thread's last error.
inline bool RefuseAsDevice(int code)
{
    Rivet::Error::SetLastError(DeviceError(code));
    return false;
}

// Hands the result of an SDK function on, with its reason.
inline bool DeviceAnswer(bool success)
{
    return success || RefuseAsDevice(int(TALV_GetLastError()));
}

} // namespace media
