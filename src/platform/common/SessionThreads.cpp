#include "platform/common/SessionThreads.h"

#include <cstdlib>
#include <system_error>

namespace sentrel {

// Never deleted, since sessions may be closed by the last destructors; only the threads end at exit.
CSessionThreads& CSessionThreads::Instance()
{
    static CSessionThreads* const threads = [] {
        std::atexit([] { Instance().Stop(); });
        return new CSessionThreads;
    }();
    return *threads;
}

CSessionThreads::CSessionThreads()
{
    m_threads.emplace_back(&CSessionThreads::Run, this);
}

void CSessionThreads::Post(std::function<void()> work, Clock::time_point due)
{
    {
        const std::scoped_lock lock(m_mutex);
        m_work.emplace(due, std::move(work));
    }
    m_changed.notify_one();
}

void CSessionThreads::Run()
{
    std::unique_lock lock(m_mutex);
    while (WaitForWork(lock)) {
        auto next = m_work.extract(m_work.begin());
        LeaveAnother();
        lock.unlock();
        next.mapped()();
        next = {};
        lock.lock();
    }
}

// False at the end. One thread alone looks at the clock: a thousand that all did would keep a processor busy.
bool CSessionThreads::WaitForWork(std::unique_lock<std::mutex>& lock)
{
    ++m_idle;
    m_isFree.wait(lock, [this] { return m_stopped || !m_isWatched; });
    --m_idle;
    m_isWatched = true;
    while (!m_stopped) {
        if (m_work.empty())
            m_changed.wait(lock);
        else if (const Clock::time_point due = m_work.begin()->first; due > Clock::now())
            m_changed.wait_until(lock, due);
        else
            break;
    }
    m_isWatched = false;
    return !m_stopped;
}

void CSessionThreads::LeaveAnother()
{
    m_isFree.notify_one();
    if (m_idle > 0 || m_threads.size() == Most)
        return;
    try {
        m_threads.emplace_back(&CSessionThreads::Run, this);
    } catch (const std::system_error&) {
        // The system gives no more. Those that there are go on.
    }
}

void CSessionThreads::Stop()
{
    {
        const std::scoped_lock lock(m_mutex);
        m_stopped = true;
    }
    m_changed.notify_all();
    m_isFree.notify_all();
    for (std::thread& thread : m_threads)
        thread.join();
}

} // namespace sentrel
