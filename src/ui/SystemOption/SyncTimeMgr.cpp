/*
 * Looks at the clock every second and starts a round when the daily time has come. OnTick asks
 * CDailyTime, then leaves the work to CDeviceManager and keeps its future, by which StopSyncTime
 * cancels the round and waits for it.
 */
#include "ui/SystemOption/SyncTimeMgr.h"

#include "logical/System/SystemManager.h"
#include "platform/toolkit/WaitWatcher.h"
#include "ui/SharedLists/DeviceManager.h"

using namespace std::chrono_literals;

CSyncTimeMgr::CSyncTimeMgr()
{
    connect(&m_timer, &QTimer::timeout, this, &CSyncTimeMgr::OnTick);
}

bool CSyncTimeMgr::StartSyncTime()
{
    sentrel::AssertGuiThread();
    if (m_timer.isActive())
        return false;
    // Begins from now, so a time that passed while the timer stood still starts no round.
    m_dailyTime = CDailyTime();
    m_timer.start(1s);
    return true;
}

void CSyncTimeMgr::StopSyncTime(QWidget* window)
{
    sentrel::AssertGuiThread();
    m_timer.stop();
    // Also true when there was no round yet, since an empty QFuture counts as finished.
    if (m_round.isFinished())
        return;
    m_round.cancel();
    auto wait = [round = m_round]() mutable { round.waitForFinished(); };
    if (window)
        SentrelGUIToolkit::CWaitWatcher::RunAndWait(wait, window, tr("Stopping the time synchronization..."));
    else
        wait();
}

void CSyncTimeMgr::OnTick()
{
    const std::string time = Rivet::The<sentrel::CSystemManager>().GetSystemConfig()->GetSyncTime();
    if (!m_dailyTime.HasCome(QTime::fromString(QString::fromStdString(time)), QDateTime::currentDateTime()))
        return;
    CDeviceManager* devices = SentrelGUIToolkit::CUiSingleton<CDeviceManager>::Instance();
    // Made on each round; without UniqueConnection the second round would be reported twice.
    connect(
        devices, &CDeviceManager::SignalTimeSynchronized, this, &CSyncTimeMgr::SignalCheckOver, Qt::UniqueConnection);
    m_round = devices->SyncTimeToAllDevices(m_succeeded, m_failed);
}
