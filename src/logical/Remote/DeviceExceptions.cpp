#include "logical/Remote/DeviceExceptions.h"

#include "platform/common/DeviceSession.h"
#include "platform/rivet/MessageLoop.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace sentrel {

// On a thread of the device SDK, which must not wait.
static void OnDeviceException(int type, int userID, int channel, void*)
{
    Rivet::The<Rivet::CMessageLoopForNetSDK>().PostTask([=] { CDeviceSession::OnException(type, userID, channel); });
}

void ListenToDeviceExceptions()
{
    TALV_SetExceptionCallBack(&OnDeviceException, nullptr);
}

void IgnoreDeviceExceptions()
{
    TALV_SetExceptionCallBack(nullptr, nullptr);
}

} // namespace sentrel
