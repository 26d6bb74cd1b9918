/*
 * Starts the logical layer in the order its parts need each other and ends it in roughly the
 * reverse order. The device SDK and the settings come first, then the groups, views and servers,
 * then the parts that use them. If a database can't be read, what has been started is ended again
 * and the start is refused.
 */
#include "logical/InitLogical/InitLogical.h"

#include "api/GuiThread.h"
#include "logical/Alarm/AlarmCenter.h"
#include "logical/Alarm/BroadcastCtrl.h"
#include "logical/Entity/GroupManager.h"
#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "logical/Entity/ViewManager.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/Remote/DeviceExceptions.h"
#include "logical/ServerSync/PSIAComm.h"
#include "logical/System/SystemManager.h"
#include "platform/common/EntityDBConn.h"
#include "platform/common/Refuse.h"
#include "platform/livora/Livora.h"
#include "platform/replora/Replora.h"
#include "platform/rivet/Log.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "platform/toolkit/Paths.h"

namespace sentrel {

// Uses the setting as an index: 0 gives 3000, 1 gives 15000 and 2 gives 30000 milliseconds. With
// another value the SDK keeps the time it has.
void ApplyNetworkPerformance()
{
    const int networkPerformance = Rivet::The<CSystemManager>().GetSystemConfig()->GetNetworkPerformance();
    constexpr unsigned Milliseconds[] = {3000, 15000, 30000};
    if (networkPerformance >= 0 && networkPerformance < static_cast<int>(std::size(Milliseconds)))
        TALV_SetConnectTime(Milliseconds[networkPerformance], 0);
}

// Accounts, settings and groups that another program keeps from being read are not gone: the client would let somebody
// register anew, and write its defaults over them.
static bool RefuseUnreadData()
{
    RIVET_LOG(Error, "[InitLogical]", "The databases cannot be read.");
    return Refuse(ErrorNo::DatabaseRefused);
}

bool InitLogical()
{
    AssertGuiThread();
    if (!TALV_Init(SentrelGUIToolkit::GetTargetPath().toStdString())) {
        RIVET_LOG(Error, "[InitLogical]", "The device SDK does not start, error code: %u", TALV_GetLastError());
        return false;
    }
    if (!Rivet::The<CSystemManager>().LoadAll()) {
        // Only the SDK is ended here, as the parts that UninitLogical ends haven't been started.
        TALV_Cleanup();
        return RefuseUnreadData();
    }
    // The answer is dropped here and asked for again after the loads, where it decides whether
    // they succeeded.
    Rivet::The<CEntityDBConn>().TakeFailedQuery();
    // Needs the settings loaded above, and must come before the storage servers' Load, which
    // starts their logins.
    ApplyNetworkPerformance();
    Rivet::The<CLocalDataManager>().Init();
    Rivet::The<CGroupManager>().Load();
    Rivet::The<CViewManager>().Load();
    Rivet::The<CAlarmCenter>().InitCenter();
    Rivet::The<CSMSManager>().Load();
    Rivet::The<CStorageServerManager>().Load();
    Livora::Init(&Rivet::The<CSystemManager>(), &Rivet::The<CSMSManager>(), &Rivet::The<CGroupManager>());
    Replora::Init(&Rivet::The<CSystemManager>(), &Rivet::The<CSMSManager>(), &Rivet::The<CGroupManager>());
    ListenToDeviceExceptions();
    Rivet::The<CPSIAComm>().Register();
    if (!Rivet::The<CEntityDBConn>().TakeFailedQuery())
        return true;
    // Every step of the start has run by now, so the full end applies.
    UninitLogical();
    return RefuseUnreadData();
}

void UninitLogical()
{
    AssertGuiThread();
    Rivet::The<CPSIAComm>().Unregister();
    IgnoreDeviceExceptions();
    Rivet::The<CBroadcastCtrl>().End();
    Rivet::The<CAlarmCenter>().UninitCenter(); // its last alarms still ask for their servers and groups
    // Both were given pointers to the managers, so they end before the managers unload.
    Replora::Uninit();
    Livora::Uninit();
    Rivet::The<CStorageServerManager>().Unload();
    Rivet::The<CSMSManager>().Unload();
    Rivet::The<CViewManager>().Unload();
    Rivet::The<CGroupManager>().Unload();
    Rivet::The<CLocalDataManager>().Uninit();
    Rivet::The<CSystemManager>().UnloadAll();
    // Comes last, because unloading the storage servers still logs them out.
    TALV_Cleanup();
}

} // namespace sentrel
