#include "platform/common/SessionThreads.h"

#include <cstdlib>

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
    for (int i = 0; i < 4; ++i)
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
    while (!m_stopped) {
        if (m_work.empty()) {
            m_changed.wait(lock);
        } else if (const Clock::time_point due = m_work.begin()->first; due > Clock::now()) {
            m_changed.wait_until(lock, due);
        } else {
            auto next = m_work.extract(m_work.begin());
            lock.unlock();
            next.mapped()();
            next = {};
            lock.lock();
        }
    }
}

void CSessionThreads::Stop()
{
    {
        const std::scoped_lock lock(m_mutex);
        m_stopped = true;
    }
    m_changed.notify_all();
    for (std::thread& thread : m_threads)
        thread.join();
}

} // namespace sentrel
