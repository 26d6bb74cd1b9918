#pragma once

#include "api/AbstractEntity.h"
#include "platform/common/ObserverList.h"

#include <future>
#include <map>

namespace sentrel {

struct BroadcastStateParam {
    enum StateType : int {
        None = 0,
        Started = 1,
        Stopped = 2,
        DeviceAdded = 3,
        AddFailed = 4,
        DeviceRemoved = 5,
        RemoveFailed = 6, // the link stays
    };

    int State = None;
    int UserID = -1; // with the voice channel: of a device that was to be added
    int VoiceChannel = -1;
    int Handle = -1; // of the device's link
    int ErrorModule = 0;
    int ErrorCode = 0;
};

class CBroadcastObserver : public IBaseObserver {
public:
    virtual void UpdateBroadcastState(const BroadcastStateParam& param) = 0; // on the Notify loop
};

// Sends the microphone to several devices at once, through Rivet::The<CBroadcastCtrl>(). Which devices
// take part is the caller's to remember. GUI thread.
class CBroadcastCtrl {
public:
    // They switch the microphone; the links to the devices stay as they are.
    bool StartBroadcast();
    void StopBroadcast();
    // At the client's exit: waits for the calls that devices are answering, and drops those that have not begun.
    void End();
    bool IsBroadcasting() const { return m_isBroadcasting; }

    // Both return at once, and report the device's answer to the observers. False only for a device that is not logged
    // in. Calls of one log-in follow one another; different devices are called side by side.
    bool AddDevice(int userID, int voiceChannel);
    bool DelDevice(int handle, int userID);

    bool AddObserver(CBroadcastObserver* observer) { return m_observers.AddObserver(observer); }
    bool RemoveObserver(CBroadcastObserver* observer) { return m_observers.RemoveObserver(observer); }

private:
    void AskDevice(int userID, std::function<void()> call);
    void NotifyState(const BroadcastStateParam& param);

    bool m_isBroadcasting = false;
    CObserverList<CBroadcastObserver> m_observers;
    std::atomic<bool> m_isEnding = false;
    std::map<int, std::future<void>> m_lastCalls; // by the user id of the log-in
};

} // namespace sentrel
