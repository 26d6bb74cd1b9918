/*
 * Runs posted work one piece at a time on a thread of its own, from a map sorted by due time; Post
 * wakes the thread, which then looks at the first entry again.
 */
#include "platform/talviksdk/site/EventThread.h"

namespace site {

EventThread::EventThread()
    : m_thread([this] { Run(); })
{
}

EventThread::~EventThread()
{
    {
        const std::lock_guard lock(m_mutex);
        m_ending = true;
    }
    m_changed.notify_all();
    m_thread.join();
}

void EventThread::Post(std::function<void()> work, Clock::duration delay)
{
    const std::lock_guard lock(m_mutex);
    m_work.emplace(Clock::now() + delay, std::move(work));
    m_changed.notify_all();
}

void EventThread::Run()
{
    std::unique_lock lock(m_mutex);
    while (!m_ending) {
        if (m_work.empty()) {
            m_changed.wait(lock);
        } else if (const auto due = m_work.begin()->first; due > Clock::now()) {
            m_changed.wait_until(lock, due);
        } else {
            const std::function<void()> work = std::move(m_work.begin()->second);
            m_work.erase(m_work.begin());
            // Unlocked while the work runs, so that it can call Post itself.
            lock.unlock();
            work();
            lock.lock();
        }
    }
}

} // namespace site
