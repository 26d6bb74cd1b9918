#pragma once

#include "logical/Alarm/BaseAlarm.h"
#include "platform/rivet/Singleton.h"

#include <chrono>
#include <condition_variable>
#include <list>
#include <map>
#include <mutex>
#include <thread>

struct TALV_ALARMER;

namespace sentrel {

class CBaseAlarmFactory;

// Where the alarms of all devices meet, through Rivet::The<CAlarmCenter>(). Devices repeat an alarm as
// long as its cause lasts; the listeners hear one start, and one stop when it has not come for a while.
// Listeners are called on the centre's thread, and by ClearAlarms on the caller's.
class CAlarmCenter : public IAlarmCenter {
public:
    // The lifetime counts from an alarm's last repetition.
    explicit CAlarmCenter(std::chrono::milliseconds lifetime = std::chrono::seconds(10));
    ~CAlarmCenter() override;

    // After the device SDK was started. Both do nothing when called again.
    void InitCenter();
    // What has arrived is still announced. Active alarms are then forgotten without a stop.
    void UninitCenter();

    // A new listener first hears the starts of the alarms that are active.
    bool RegisterListener(IAlarmListener* listener) override;
    bool UnregisterListener(IAlarmListener* listener) override;

    void ClearAlarms(); // ends every active alarm now
    void PushAlarm(std::unique_ptr<CBaseAlarm> alarm);

    static void MessageCallBack(int command, TALV_ALARMER* alarmer, char* buffer, unsigned length, void* center);
    void OnMessage(int command, const TALV_ALARMER* alarmer, const char* buffer, unsigned length) const;

private:
    using Clock = std::chrono::steady_clock; // setting the computer's clock neither ends nor prolongs an alarm
    using Listeners = std::vector<IAlarmListener*>;
    // Equal for the repetitions of an alarm. The second is the disk that it names.
    using Identity = std::pair<std::tuple<int, int, int, int, std::string>, std::string>;

    struct ActiveAlarm {
        std::unique_ptr<CBaseAlarm> Alarm;
        Clock::time_point LastSeen;
    };

    static std::vector<Identity> Identify(const IAlarm& alarm); // one for each disk, or a single one
    static void Notify(const Listeners& listeners, void (IAlarmListener::*notice)(IAlarm*), IAlarm& alarm);

    void Run(const std::stop_token& stop);
    AlarmList WaitForPending(const std::stop_token& stop);
    void WelcomeNewListeners();
    void Merge(std::unique_ptr<CBaseAlarm> alarm);
    bool Repeat(const Identity& identity);
    bool EndOldest(Clock::time_point seenUntil);

    const std::chrono::milliseconds m_lifetime;
    std::map<int, std::unique_ptr<const CBaseAlarmFactory>> m_factories; // by command; never changed
    std::jthread m_thread;

    std::mutex m_pendingMutex;
    std::condition_variable_any m_pendingChanged;
    AlarmList m_pending;

    std::mutex m_mutex; // for all that follows; held during every call of a listener
    std::list<ActiveAlarm> m_active; // the one not seen for longest first
    std::map<Identity, std::list<ActiveAlarm>::iterator> m_activeByIdentity;
    Listeners m_newListeners;
    Listeners m_listeners;
    int m_lastAlarmID = 0;
};

} // namespace sentrel
