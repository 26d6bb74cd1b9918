#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <thread>
#include <vector>

namespace sentrel {

// The threads on which all device sessions log in and out, and the clock by which they try again. As many as are busy
// at once, and one more: a device that doesn't answer holds up no other.
class CSessionThreads {
public:
    using Clock = std::chrono::steady_clock;

    static constexpr Clock::time_point first = Clock::time_point::min(); // ahead of all that waits
    // They wait for the network, not for the processor. A failed switch may take hundreds of devices along.
    static constexpr std::size_t Most = 1024;

    static CSessionThreads& Instance();

    void Post(std::function<void()> work, Clock::time_point due = Clock::now());

private:
    CSessionThreads();
    void Run();
    bool WaitForWork(std::unique_lock<std::mutex>& lock);
    void LeaveAnother();
    void Stop();

    std::mutex m_mutex;
    std::condition_variable m_changed; // for the one that looks at the clock
    std::condition_variable m_isFree; // for the others: nobody does
    std::multimap<Clock::time_point, std::function<void()>> m_work;
    std::vector<std::thread> m_threads;
    std::size_t m_idle = 0; // those that wait besides that one
    bool m_isWatched = false;
    bool m_stopped = false;
};

} // namespace sentrel
