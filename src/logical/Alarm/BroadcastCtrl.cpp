#include "logical/Alarm/BroadcastCtrl.h"

#include "platform/common/Refuse.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace sentrel {

using Param = BroadcastStateParam;

bool CBroadcastCtrl::StartBroadcast()
{
    if (m_isBroadcasting)
        return true;
    if (!TALV_ClientAudioStart_V30(nullptr, nullptr)) {
        Rivet::Error::SetLastError({ErrorModule::DeviceSDK, int(TALV_GetLastError())});
        return false;
    }
    m_isBroadcasting = true;
    NotifyState({.State = Param::Started});
    return true;
}

void CBroadcastCtrl::StopBroadcast()
{
    if (!m_isBroadcasting)
        return;
    TALV_ClientAudioStop();
    m_isBroadcasting = false;
    NotifyState({.State = Param::Stopped});
}

void CBroadcastCtrl::End()
{
    StopBroadcast();
    m_isEnding = true;
    m_deviceCalls.Stop();
    m_isEnding = false;
}

void CBroadcastCtrl::AskDevice(std::function<void()> call)
{
    m_deviceCalls.Start();
    m_deviceCalls.PostTask([this, call = std::move(call)] {
        if (!m_isEnding)
            call();
    });
}

bool CBroadcastCtrl::AddDevice(int userID, int voiceChannel)
{
    if (userID == -1)
        return Refuse(ErrorNo::NotLoggedIn);
    AskDevice([this, userID, voiceChannel] {
        if (const int handle = TALV_AddDVR_V30(userID, voiceChannel); handle != -1)
            NotifyState({Param::DeviceAdded, userID, voiceChannel, handle});
        else
            NotifyState({Param::AddFailed, userID, voiceChannel, -1, ErrorModule::DeviceSDK, int(TALV_GetLastError())});
    });
    return true;
}

bool CBroadcastCtrl::DelDevice(int handle)
{
    AskDevice([this, handle] {
        if (TALV_DelDVR_V30(handle))
            NotifyState({.State = Param::DeviceRemoved, .Handle = handle});
        else
            NotifyState({Param::RemoveFailed, -1, -1, handle, ErrorModule::DeviceSDK, int(TALV_GetLastError())});
    });
    return true;
}

void CBroadcastCtrl::NotifyState(const BroadcastStateParam& param)
{
    m_observers.Post(&CBroadcastObserver::UpdateBroadcastState, param);
}

} // namespace sentrel
