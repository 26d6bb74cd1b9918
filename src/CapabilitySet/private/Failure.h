#pragma once

#include "api/ErrorCode.h"
#include "platform/common/DeviceWork.h"
#include "platform/rivet/Ending.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"

// Each of these leaves the reason as the thread's last error when it answers false.
namespace DeviceConfig {

inline bool Require(bool condition, int module, int code)
{
    if (!condition)
        Rivet::Error::SetLastError({module, code});
    return condition;
}

// Nothing is asked any more once the program ends.
inline bool IsUser(int userId)
{
    userId = Rivet::IsEnding() ? -1 : userId;
    return Require(userId >= 0, sentrel::ErrorModule::Client, sentrel::ErrorNo::NotLoggedIn)
        && Require(!sentrel::CDeviceWork::IsSilent(userId), sentrel::ErrorModule::DeviceSDK, TALV_ERROR_UNREACHABLE);
}

inline bool IsNumber(int number)
{
    return Require(number >= 0, sentrel::ErrorModule::Client, sentrel::ErrorNo::NoSuchChannel);
}

inline bool IsAllowed(bool condition)
{
    return Require(condition, sentrel::ErrorModule::Client, sentrel::ErrorNo::NotAllowed);
}

// Takes the result of a function of the SDK.
inline bool Succeeded(int userId, bool result)
{
    const int code = result ? 0 : static_cast<int>(TALV_GetLastError());
    if (code == TALV_ERROR_UNREACHABLE)
        sentrel::CDeviceWork::TellSilent(userId);
    return Require(result, sentrel::ErrorModule::DeviceSDK, code);
}

} // namespace DeviceConfig
