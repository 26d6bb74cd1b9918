#include "platform/modexa/models/SnapshotTaker.h"

#include "api/GuiThread.h"
#include "platform/toolkit/Singleton.h"

#include <QThreadPool>

#include <deque>
#include <functional>
#include <map>
#include <mutex>

namespace Modexa {

// What the tasks know of their taker, which they may outlive.
class CSnapshotTaker::CReceiver {
public:
    explicit CReceiver(CSnapshotTaker& taker)
        : m_taker(&taker)
    {
    }

    void Leave()
    {
        const std::scoped_lock lock(m_mutex);
        m_taker = nullptr;
    }

    bool IsWaiting()
    {
        const std::scoped_lock lock(m_mutex);
        return m_taker;
    }

    void Tell(sentrel::ID channelID, const QString& path)
    {
        const std::scoped_lock lock(m_mutex);
        if (m_taker)
            emit m_taker->SignalTaken(channelID, path);
    }

private:
    std::mutex m_mutex;
    CSnapshotTaker* m_taker;
};

namespace {

// Many devices are asked side by side, each for one picture at a time, and in turn: a slow one holds up only itself.
// The threads end with the application: by then the device SDK is closed, and no device holds them up.
class CSnapshotThreads : public QThreadPool {
public:
    using Device = std::pair<std::string, int>; // plug-in and id

    CSnapshotThreads() { setMaxThreadCount(SideBySide); }
    ~CSnapshotThreads() override
    {
        std::unique_lock lock(m_mutex);
        m_isEnding = true;
        lock.unlock();
        clear();
        waitForDone();
        lock.lock(); // the thread sanitizer does not see that Qt has waited
        m_waiting.clear();
    }

    void Add(const Device& device, std::function<void()> task)
    {
        const std::scoped_lock lock(m_mutex);
        auto& waiting = m_waiting[device];
        waiting.push_back(std::move(task));
        if (waiting.size() == 1)
            start([this, device] { RunNext(device); });
    }

private:
    static constexpr int SideBySide = 64;

    void RunNext(const Device& device)
    {
        std::unique_lock lock(m_mutex);
        const std::function<void()>& task = m_waiting.at(device).front(); // stays there, so that the device is busy
        lock.unlock();
        task();
        lock.lock();
        m_waiting.at(device).pop_front();
        if (m_waiting.at(device).empty())
            m_waiting.erase(device);
        else if (!m_isEnding)
            start([this, device] { RunNext(device); });
    }

    std::mutex m_mutex; // all below
    bool m_isEnding = false;
    std::map<Device, std::deque<std::function<void()>>> m_waiting;
};

} // namespace

CSnapshotTaker::CSnapshotTaker()
    : m_receiver(std::make_shared<CReceiver>(*this))
{
}

CSnapshotTaker::~CSnapshotTaker()
{
    m_receiver->Leave();
}

void CSnapshotTaker::Take(sentrel::IAbstractChannel& channel)
{
    sentrel::AssertGuiThread();
    const auto take = [receiver = m_receiver, &channel] {
        if (!receiver->IsWaiting())
            return;
        const bool taken = channel.CanSnapshot() && channel.TakeSnapshot();
        receiver->Tell(channel.GetChannelID(), taken ? QString::fromStdString(channel.GetSnapshotPath()) : QString(""));
    };
    SentrelGUIToolkit::CUiSingleton<CSnapshotThreads>::Instance()->Add({channel.GetPID(), channel.GetDeviceID()}, take);
}

} // namespace Modexa
