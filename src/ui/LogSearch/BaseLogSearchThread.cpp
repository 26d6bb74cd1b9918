#include "ui/LogSearch/BaseLogSearchThread.h"

bool CBaseLogSearchThread::Start()
{
    if (isRunning())
        return false;
    m_isStopped = false;
    start();
    return isRunning() || isFinished();
}

void CBaseLogSearchThread::Stop()
{
    const std::scoped_lock lock(m_mutex);
    m_isStopped = true;
    m_answered.notify_one();
}

void CBaseLogSearchThread::NextPage()
{
    const std::scoped_lock lock(m_mutex);
    m_isPageTaken = true;
    m_answered.notify_one();
}

void CBaseLogSearchThread::StopAndWait()
{
    Stop();
    wait();
}

void CBaseLogSearchThread::HandOver(OwnedLogRows batch)
{
    constexpr std::size_t RowsOfAPage = 5000;
    for (std::size_t begin = 0; begin < batch.size() && !IsStopped(); begin += RowsOfAPage) {
        const std::size_t end = std::min(begin + RowsOfAPage, batch.size());
        m_isPageTaken = false;
        emit SignalSetInfoToView(ReleaseLogRows(batch, begin, end), int(end), int(batch.size()));
        std::unique_lock lock(m_mutex);
        m_answered.wait(lock, [this] { return m_isPageTaken || IsStopped(); });
    }
}

void CBaseLogSearchThread::run()
{
    const std::optional<ErrorMsg::Type> code = Search();
    if (code && !IsStopped())
        emit SignalSetErrorMsgToView(*code);
    emit SignalOver();
}
