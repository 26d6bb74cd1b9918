#include "platform/common/SyncDeviceTime.h"

#include "api/ErrorCode.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/TimeUtil.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <ctime>

namespace sentrel {

bool SyncDeviceTime(int userID)
{
    if (userID == -1) {
        Rivet::Error::SetLastError({ErrorModule::Client, ErrorNo::NotLoggedIn});
        return false;
    }
    const TALV_TIME now = Rivet::TimeUtil::TimeT2DVRTime(std::time(nullptr));
    if (TALV_SetDVRConfig(userID, TALV_SET_TIMECFG, 0, &now, sizeof now))
        return true;
    Rivet::Error::SetLastError({ErrorModule::DeviceSDK, int(TALV_GetLastError())});
    return false;
}

} // namespace sentrel
