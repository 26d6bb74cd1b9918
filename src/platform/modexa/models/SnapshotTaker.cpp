#include "platform/modexa/models/SnapshotTaker.h"

#include "api/GuiThread.h"
#include "platform/rivet/MessageLoop.h"
#include "platform/toolkit/Singleton.h"

#include <atomic>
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

struct DeviceThread {
    std::atomic<int> Unfinished = 0;
    Rivet::CMessageLoopWorkThread Thread;
};

// The last ones end with the application: by then the device SDK is closed, and no slow device holds them up.
struct ThreadsOfDevices {
    std::map<std::pair<std::string, int>, DeviceThread> Threads; // by plug-in and device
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
    auto& threads = SentrelGUIToolkit::CUiSingleton<ThreadsOfDevices>::Instance()->Threads;
    // Else every device that was ever asked, deleted ones too, would keep its thread until the exit.
    std::erase_if(threads, [](const auto& entry) { return entry.second.Unfinished == 0; });
    DeviceThread& device = threads[{channel.GetPID(), channel.GetDeviceID()}];
    ++device.Unfinished;
    device.Thread.Start();
    device.Thread.PostTask([receiver = m_receiver, &channel, &device] {
        if (receiver->IsWaiting()) {
            const bool taken = channel.CanSnapshot() && channel.TakeSnapshot();
            receiver->Tell(
                channel.GetChannelID(), taken ? QString::fromStdString(channel.GetSnapshotPath()) : QString(""));
        }
        --device.Unfinished;
    });
}

} // namespace Modexa
