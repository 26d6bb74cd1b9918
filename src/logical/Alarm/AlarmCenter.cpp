#include "logical/Alarm/AlarmCenter.h"

#include "logical/Alarm/DeviceAlarmFactories.h"
#include "logical/Alarm/SmartAlarmFactories.h"
#include "platform/rivet/Log.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <algorithm>
#include <sstream>
#include <utility>

namespace sentrel {

// How often the centre looks for expired alarms and new listeners while any is active. A new alarm wakes it at once.
static constexpr std::chrono::milliseconds Period(500);

CAlarmCenter::CAlarmCenter(std::chrono::milliseconds lifetime)
    : m_lifetime(lifetime)
{
    m_factories[TALV_MESSAGE_ALARM] = std::make_unique<CAlarmFactory>();
    m_factories[TALV_MESSAGE_ALARM_V30] = std::make_unique<CAlarmV30Factory>();
    m_factories[TALV_MESSAGE_AUX] = std::make_unique<CAUXAlarmResultFactory>();
    m_factories[TALV_MESSAGE_MATRIX] = std::make_unique<CMatrixAlarmResultFactory>();
    m_factories[TALV_MESSAGE_VCA] = std::make_unique<CVCAAlarmFactory>();
    m_factories[TALV_MESSAGE_FACE] = std::make_unique<CFaceSnapAlarmResultFactory>();
    m_factories[TALV_MESSAGE_DEFOCUS] = std::make_unique<CDefocusAlarmFactory>();
    m_factories[TALV_MESSAGE_SCENE_CHANGE] = std::make_unique<CSceneChangeAlarmFactory>();
    m_factories[TALV_MESSAGE_AUDIO] = std::make_unique<CAudioExceptionAlarmFactory>();
    m_factories[TALV_MESSAGE_QUALITY] = std::make_unique<CVQDAlarmFactory>();
}

CAlarmCenter::~CAlarmCenter()
{
    m_thread = {}; // ends before the lists that it reads
}

void CAlarmCenter::InitCenter()
{
    if (m_thread.joinable())
        return;
    Rivet::The<CAlarmWorkThread>().Start();
    m_thread = std::jthread([this](const std::stop_token& stop) { Run(stop); });
    if (!TALV_SetDVRMessageCallBack_V30(&MessageCallBack, this))
        RIVET_LOG(
            Debug, "[Alarm]", "Failed to TALV_SetDVRMessageCallBack_V30, error code: %d", int(TALV_GetLastError()));
}

// In the order of an alarm's way, so that none is left behind.
void CAlarmCenter::UninitCenter()
{
    if (!m_thread.joinable())
        return;
    TALV_SetDVRMessageCallBack_V30(nullptr, nullptr);
    Rivet::The<CAlarmWorkThread>().Stop();
    m_thread = {};

    const std::scoped_lock lock(m_mutex);
    m_activeByIdentity.clear();
    m_active.clear();
}

bool CAlarmCenter::RegisterListener(IAlarmListener* listener)
{
    if (!listener)
        return false;
    const std::scoped_lock lock(m_mutex);
    m_newListeners.push_back(listener);
    return true;
}

bool CAlarmCenter::UnregisterListener(IAlarmListener* listener)
{
    const std::scoped_lock lock(m_mutex);
    for (Listeners* listeners : {&m_listeners, &m_newListeners}) {
        if (const auto found = std::find(listeners->begin(), listeners->end(), listener); found != listeners->end()) {
            listeners->erase(found);
            return true;
        }
    }
    return false;
}

void CAlarmCenter::ClearAlarms()
{
    const Clock::time_point now = Clock::now();
    while (EndOldest(now)) { }
}

void CAlarmCenter::PushAlarm(std::unique_ptr<CBaseAlarm> alarm)
{
    const std::scoped_lock lock(m_pendingMutex);
    m_pending.push_back(std::move(alarm));
    m_pendingChanged.notify_one();
}

void CAlarmCenter::MessageCallBack(int command, TALV_ALARMER* alarmer, char* buffer, unsigned length, void* center)
{
    static_cast<const CAlarmCenter*>(center)->OnMessage(command, alarmer, buffer, length);
}

void CAlarmCenter::OnMessage(int command, const TALV_ALARMER* alarmer, const char* buffer, unsigned length) const
{
    if (const auto factory = m_factories.find(command); factory != m_factories.end())
        factory->second->OnAlarmMessage(command, alarmer, buffer, length);
}

std::vector<CAlarmCenter::Identity> CAlarmCenter::Identify(const IAlarm& alarm)
{
    Identity identity;
    identity.first = {alarm.GetObjectID(), alarm.GetAlarmType(), alarm.GetAbstractDeviceID(), alarm.GetObjectType(),
        alarm.GetPluginID()};
    std::vector<Identity> identities;
    std::istringstream disks(alarm.GetRelatedHDDNames());
    while (disks >> identity.second)
        identities.push_back(identity);
    return identities.empty() ? std::vector{identity} : identities;
}

static bool IsFiltered(IAlarmListener& listener, const IAlarm& alarm)
{
    return listener.IsAlarmTypeFiltered(alarm.GetAlarmType())
        || listener.IsDeviceFiltered(alarm.GetAbstractDeviceID(), alarm.GetPluginID())
        || (alarm.GetObjectType() == IAlarm::Channel && listener.IsCameraFiltered(alarm.GetObjectID()))
        || (alarm.GetObjectType() == IAlarm::AlarmInput && listener.IsAlarmInputFiltered(alarm.GetObjectID()));
}

void CAlarmCenter::Notify(const Listeners& listeners, void (IAlarmListener::*notice)(IAlarm*), IAlarm& alarm)
{
    for (IAlarmListener* listener : listeners) {
        if (!IsFiltered(*listener, alarm))
            (listener->*notice)(&alarm);
    }
}

void CAlarmCenter::Run(const std::stop_token& stop)
{
    for (bool isLastCycle = false; !isLastCycle;) {
        isLastCycle = stop.stop_requested();
        AlarmList pending = WaitForPending(stop);
        WelcomeNewListeners();
        for (auto& alarm : pending)
            Merge(std::move(alarm));
        const Clock::time_point expired = Clock::now() - m_lifetime;
        while (EndOldest(expired)) { }
    }
}

AlarmList CAlarmCenter::WaitForPending(const std::stop_token& stop)
{
    const bool isIdle = [this] {
        const std::scoped_lock lock(m_mutex);
        return m_active.empty();
    }();
    const auto hasPending = [this] { return !m_pending.empty(); };
    std::unique_lock lock(m_pendingMutex);
    if (isIdle)
        m_pendingChanged.wait(lock, stop, hasPending);
    else
        m_pendingChanged.wait_for(lock, stop, Period, hasPending);
    return std::exchange(m_pending, {});
}

void CAlarmCenter::WelcomeNewListeners()
{
    const std::scoped_lock lock(m_mutex);
    if (m_newListeners.empty())
        return;
    for (const ActiveAlarm& active : m_active)
        Notify(m_newListeners, &IAlarmListener::OnAlarmStart, *active.Alarm);
    m_listeners.insert(m_listeners.end(), m_newListeners.begin(), m_newListeners.end());
    m_newListeners.clear();
}

// A disk that fails while the alarm of another one is repeated gets an alarm of its own.
void CAlarmCenter::Merge(std::unique_ptr<CBaseAlarm> alarm)
{
    const std::scoped_lock lock(m_mutex);
    std::vector<Identity> news = Identify(*alarm);
    std::erase_if(news, [this](const Identity& identity) { return Repeat(identity); });
    if (news.empty())
        return;
    std::string disks;
    for (const Identity& identity : news)
        disks += (disks.empty() ? "" : " ") + identity.second;
    alarm->SetRelatedHDDNames(disks);
    alarm->SetAlarmID(++m_lastAlarmID);
    RIVET_LOG(Info, "[Alarm]", "Alarm %d of type %d from %s %s", m_lastAlarmID, int(alarm->GetAlarmType()),
        alarm->GetDeviceName().c_str(), alarm->GetObjectName().c_str());
    const auto active = m_active.insert(m_active.end(), {std::move(alarm), Clock::now()});
    for (Identity& identity : news)
        m_activeByIdentity.emplace(std::move(identity), active);
    Notify(m_listeners, &IAlarmListener::OnAlarmStart, *active->Alarm);
}

// False when no such alarm is active.
bool CAlarmCenter::Repeat(const Identity& identity)
{
    const auto found = m_activeByIdentity.find(identity);
    if (found == m_activeByIdentity.end())
        return false;
    found->second->LastSeen = Clock::now();
    m_active.splice(m_active.end(), m_active, found->second);
    return true;
}

// False when every alarm was seen later.
bool CAlarmCenter::EndOldest(Clock::time_point seenUntil)
{
    const std::scoped_lock lock(m_mutex);
    if (m_active.empty() || m_active.front().LastSeen > seenUntil)
        return false;
    IAlarm& alarm = *m_active.front().Alarm;
    Notify(m_listeners, &IAlarmListener::OnAlarmStop, alarm);
    for (const Identity& identity : Identify(alarm))
        m_activeByIdentity.erase(identity);
    m_active.pop_front();
    return true;
}

} // namespace sentrel
