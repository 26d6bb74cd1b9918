/*
 * Switches the microphone on the calling thread and runs the slow device calls on threads of their
 * own. AddDevice and DelDevice pass a call to AskDevice, which chains it behind the previous call
 * of the same log-in; the outcome reaches observers through NotifyState. m_lastCalls holds the
 * newest future of each log-in.
 */
#include "logical/Alarm/BroadcastCtrl.h"

#include "platform/common/Refuse.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace sentrel {

using namespace std::chrono_literals;
using Param = BroadcastStateParam;

bool CBroadcastCtrl::StartBroadcast()
{
    // A repeated start succeeds without a second SDK call or notification.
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
    // Destroying a future of std::async waits for its task. The flag must be set before, or
    // waiting calls would still reach their devices.
    m_lastCalls.clear();
    m_isEnding = false;
}

void CBroadcastCtrl::AskDevice(int userID, std::function<void()> call)
{
    // Drops finished chains, whose futures no longer block when destroyed.
    std::erase_if(m_lastCalls, [](const auto& last) { return last.second.wait_for(0s) == std::future_status::ready; });
    std::future<void>& last = m_lastCalls[userID];
    // The old future moves into the new task, so the assignment finds last empty and does not
    // block. Calls A, B and C thus run in turn.
    last = std::async(std::launch::async, [this, call = std::move(call), before = std::move(last)] {
        if (before.valid())
            before.wait();
        // Tested after the wait, so that End also stops calls that were queued long before.
        if (!m_isEnding)
            call();
    });
}

bool CBroadcastCtrl::AddDevice(int userID, int voiceChannel)
{
    if (userID == -1)
        return Refuse(ErrorNo::NotLoggedIn);
    AskDevice(userID, [this, userID, voiceChannel] {
        if (const int handle = TALV_AddDVR_V30(userID, voiceChannel); handle != -1)
            NotifyState({Param::DeviceAdded, userID, voiceChannel, handle});
        else
            NotifyState({Param::AddFailed, userID, voiceChannel, -1, ErrorModule::DeviceSDK, int(TALV_GetLastError())});
    });
    return true;
}

bool CBroadcastCtrl::DelDevice(int handle, int userID)
{
    AskDevice(userID, [this, handle] {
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
