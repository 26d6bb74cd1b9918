#include "platform/modexa/models/ModelUpdates.h"

#include "platform/toolkit/Singleton.h"

#include <QCoreApplication>
#include <QTimerEvent>

#include <ctime>

namespace Modexa {

static constexpr double LongestTurn = 0.02; // seconds; the last update may go beyond it

// What the GUI thread itself has worked: waiting for the processor is no reason to paint more often.
static double GetOwnTime()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) / 1e9;
}

void CModelUpdates::Post(QObject& receiver, std::function<void()> update)
{
    CModelUpdates* updates = SentrelGUIToolkit::CUiSingleton<CModelUpdates>::Instance();
    {
        const std::scoped_lock lock(updates->m_mutex);
        updates->m_waiting.push_back({&receiver, std::move(update)});
    }
    QCoreApplication::postEvent(updates, new QEvent(QEvent::User));
}

bool CModelUpdates::AreInterrupted()
{
    return SentrelGUIToolkit::CUiSingleton<CModelUpdates>::Instance()->m_resting;
}

void CModelUpdates::customEvent(QEvent*)
{
    if (!m_running && !m_resting)
        RunSome();
}

void CModelUpdates::RunSome()
{
    m_running = true;
    const double end = GetOwnTime() + LongestTurn;
    for (Update update; !m_resting && Take(update);) {
        if (update.Receiver)
            update.Run();
        m_resting = GetOwnTime() > end;
    }
    m_running = false;
    if (m_resting)
        startTimer(0); // a posted event would come before the window's
}

void CModelUpdates::timerEvent(QTimerEvent* event)
{
    killTimer(event->timerId());
    m_resting = false;
    RunSome();
}

bool CModelUpdates::Take(Update& update)
{
    const std::scoped_lock lock(m_mutex);
    if (m_waiting.empty())
        return false;
    update = std::move(m_waiting.front());
    m_waiting.pop_front();
    return true;
}

} // namespace Modexa
