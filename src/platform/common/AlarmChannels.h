#pragma once

#include "api/DeviceStructs.h"
#include "platform/common/ObserverList.h"

#include <map>

namespace sentrel {

// The way on which a device that is logged in sends its alarms.
struct AlarmChannel {
    enum StateType {
        Unknown, // not logged in, or not answered yet
        Closed,
        Open,
        Refused, // more than once, or for good
    };

    StateType State = Unknown;
    int Error = 0; // of the device SDK

    bool operator==(const AlarmChannel&) const = default;
};

// A device refused the login that the client makes at its start or for a lost device. It isn't tried again.
struct RefusedLogin {
    LoginParamStruct Param;
    int Board = 0;
};

class IAlarmChannelObserver {
public:
    virtual ~IAlarmChannelObserver() = default;

    // On the Notify loop.
    virtual void UpdateAlarmChannel(int userID) = 0;
    virtual void OnLoginRefused(const RefusedLogin& login) = 0;
};

// What the sessions know of their alarm channels, by SDK user id. IsGuard tells only what the operator wants.
// Any thread.
class CAlarmChannels {
public:
    static CAlarmChannels& Instance();

    AlarmChannel Get(int userID) const;
    void Set(int userID, AlarmChannel channel);
    void Forget(int userID); // its log-in is over
    void Tell(const RefusedLogin& login) { m_observers.Post(&IAlarmChannelObserver::OnLoginRefused, login); }

    void AddObserver(IAlarmChannelObserver* observer) { m_observers.AddObserver(observer); }
    void RemoveObserver(IAlarmChannelObserver* observer) { m_observers.RemoveObserver(observer); }

private:
    mutable std::mutex m_mutex;
    std::map<int, AlarmChannel> m_channels;
    CObserverList<IAlarmChannelObserver> m_observers;
};

} // namespace sentrel
