#pragma once

#include "api/ErrorCode.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "platform/toolkit/WaitWatcher.h"

namespace Modexa {

// Hands the result of an SDK function on, with its reason as the thread's last error.
inline bool KeepDeviceError(bool success)
{
    if (!success)
        Rivet::Error::SetLastError({sentrel::ErrorModule::DeviceSDK, int(TALV_GetLastError())});
    return success;
}

// The wait dialog has no parent, since a play window may be closed meanwhile.
template <class Work> auto WaitForDevice(Work work, const QString& text)
{
    return SentrelGUIToolkit::CWaitWatcher::RunAndWait(std::move(work), nullptr, text);
}

} // namespace Modexa
