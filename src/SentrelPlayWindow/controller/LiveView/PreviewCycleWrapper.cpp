/*
 * Lets a timer advance the library's camera cycle, with a pause that stops the timer but not the
 * cycle.
 */
#include "SentrelPlayWindow/controller/LiveView/PreviewCycleWrapper.h"

namespace SentrelPlayWindow {

CPreviewCycleWrapper::CPreviewCycleWrapper()
{
    m_timer.callOnTimeout([this] { CPreviewStreamCycle::NextCycle(); });
}

bool CPreviewCycleWrapper::StartCycle()
{
    if (!CPreviewStreamCycle::StartCycle())
        return false;
    m_isPaused = false;
    RestartClock();
    CPreviewStreamCycle::NextCycle();
    return true;
}

void CPreviewCycleWrapper::StopCycle()
{
    CPreviewStreamCycle::StopCycle();
    m_timer.stop();
}

bool CPreviewCycleWrapper::SetPause(bool pause)
{
    // The exchange stores the new state and yields the old. Repeating the same state succeeds
    // without restarting the clock, so the running interval isn't lengthened.
    return IsCycle() && (std::exchange(m_isPaused, pause) == pause || RestartClock());
}

bool CPreviewCycleWrapper::RestartClock()
{
    if (m_isPaused)
        m_timer.stop();
    else
        m_timer.start(std::chrono::seconds(GetCycleTime()));
    return true;
}

} // namespace SentrelPlayWindow
