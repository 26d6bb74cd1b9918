#include "platform/modexa/models/SnapshotTaker.h"

#include "api/GuiThread.h"
#include "platform/rivet/MessageLoop.h"
#include "platform/toolkit/Singleton.h"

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

// They end with the application: by then the device SDK is closed, and no slow device holds them up.
struct ThreadsOfDevices {
    std::map<std::pair<std::string, int>, Rivet::CMessageLoopWorkThread> Threads; // by plug-in and device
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
    Rivet::CMessageLoopWorkThread& thread = threads[{channel.GetPID(), channel.GetDeviceID()}];
    thread.Start();
    thread.PostTask([receiver = m_receiver, &channel] {
        if (!receiver->IsWaiting())
            return;
        const bool taken = channel.CanSnapshot() && channel.TakeSnapshot();
        receiver->Tell(channel.GetChannelID(), taken ? QString::fromStdString(channel.GetSnapshotPath()) : QString(""));
    });
}

} // namespace Modexa
