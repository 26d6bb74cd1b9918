#include "platform/findu/Findu.h"

#include "platform/talviksdk/site/Lan.h"

#include <chrono>
#include <condition_variable>
#include <map>
#include <mutex>
#include <thread>

using Findu::SetText;
using Findu::TextOf;

namespace {

using Clock = std::chrono::steady_clock;
using Devices = std::vector<site::LanDevice>;

constexpr auto LookInterval = std::chrono::milliseconds(250);
constexpr auto InquiryInterval = std::chrono::seconds(15);

FoundDeviceStruct MakeReport(const site::LanDevice& device, FoundDeviceStruct::Kind kind)
{
    FoundDeviceStruct report{};
    report.kind = kind;
    device.serial.copy(report.serialNo, sizeof(report.serialNo)); // the key is never cut, so it may fill its field
    SetText(report.mac, device.mac);
    SetText(report.address, device.address);
    SetText(report.mask, device.mask);
    SetText(report.gateway, device.gateway);
    SetText(report.softwareVersion, device.version);
    SetText(report.startTime, device.startTime);
    SetText(report.typeText, device.typeText);
    report.typeCode = std::uint32_t(device.typeCode);
    report.port = device.port;
    report.hasGateway = !device.gateway.empty();
    return report;
}

// Looks at the LAN on a thread of its own while somebody listens.
class CWatcher {
public:
    static CWatcher& Instance()
    {
        static CWatcher watcher;
        return watcher;
    }

    ~CWatcher() { Stop(nullptr); }

    void Start(FINDU_CALLBACK callback, void* user)
    {
        const std::scoped_lock control(m_control);
        {
            const std::scoped_lock lock(m_mutex);
            m_listeners[user] = callback;
        }
        Inquire();
        if (!m_thread.joinable())
            m_thread = std::thread(&CWatcher::Run, this);
    }

    void Stop(void* user)
    {
        const std::scoped_lock control(m_control);
        {
            const std::scoped_lock lock(m_mutex);
            std::erase_if(m_listeners, [user](const auto& listener) { return !user || listener.first == user; });
            if (!m_listeners.empty())
                return;
        }
        m_wake.notify_all();
        if (m_thread.joinable())
            m_thread.join();
    }

    void Inquire()
    {
        const std::scoped_lock lock(m_mutex);
        m_nextInquiry = {};
        m_wake.notify_all();
    }

private:
    void Run()
    {
        Devices known = site::LanDevices();
        std::unique_lock lock(m_mutex);
        while (!m_listeners.empty()) {
            Devices present = site::LanDevices();
            ReportChanges(known, present);
            known = std::move(present);
            if (Clock::now() >= m_nextInquiry) {
                m_nextInquiry = Clock::now() + InquiryInterval;
                for (const site::LanDevice& device : known)
                    Report(device, FoundDeviceStruct::Answer);
            }
            m_wake.wait_for(lock, LookInterval);
        }
    }

    void ReportChanges(const Devices& before, const Devices& now) const
    {
        for (const site::LanDevice& device : before) {
            if (std::ranges::find(now, device.serial, &site::LanDevice::serial) == now.end())
                Report(device, FoundDeviceStruct::WentOffLine);
        }
        for (const site::LanDevice& device : now) {
            const auto earlier = std::ranges::find(before, device.serial, &site::LanDevice::serial);
            if (earlier == before.end())
                Report(device, FoundDeviceStruct::CameOnLine);
            else if (*earlier != device)
                Report(device, FoundDeviceStruct::Changed);
        }
    }

    void Report(const site::LanDevice& device, FoundDeviceStruct::Kind kind) const
    {
        const FoundDeviceStruct report = MakeReport(device, kind);
        for (const auto& [user, callback] : m_listeners)
            callback(&report, user);
    }

    std::mutex m_control; // one start or stop at a time, and with it the thread
    std::thread m_thread;
    std::mutex m_mutex; // what follows; held during the callbacks, so a stop waits for them
    std::condition_variable m_wake;
    std::map<void*, FINDU_CALLBACK> m_listeners;
    Clock::time_point m_nextInquiry;
};

} // namespace

int FINDU_Start_V30(FINDU_CALLBACK callback, int, void* user)
{
    if (callback)
        CWatcher::Instance().Start(callback, user);
    return callback != nullptr;
}

int FINDU_Stop(void* user)
{
    CWatcher::Instance().Stop(user);
    return FINDU_SUCCESS;
}

int FINDU_SendInquiry()
{
    CWatcher::Instance().Inquire();
    return FINDU_SUCCESS;
}

int FINDU_ResetDefaultPasswd(OnlineDeviceInfo* device, const char* password)
{
    return device && password && site::ResetPassword(TextOf(device->serialNo), password);
}

int FINDU_ModifyDeviceNetParam(const char* mac, const char* password, OnlineDeviceNetParam* values)
{
    if (!mac || !password || !values)
        return 0;
    site::LanDevice wanted;
    wanted.address = TextOf(values->address);
    wanted.mask = TextOf(values->mask);
    wanted.gateway = TextOf(values->gateway);
    wanted.port = values->port;
    return site::ChangeNetwork(mac, password, wanted);
}
