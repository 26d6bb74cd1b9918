#pragma once

#include <chrono>
#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <thread>
#include <vector>

namespace sentrel {

// The four threads on which all device sessions log in and out, and the clock by which they try again.
class CSessionThreads {
public:
    using Clock = std::chrono::steady_clock;

    static constexpr Clock::time_point first = Clock::time_point::min(); // ahead of all that waits

    static CSessionThreads& Instance();

    void Post(std::function<void()> work, Clock::time_point due = Clock::now());

private:
    CSessionThreads();
    void Run();
    void Stop();

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::multimap<Clock::time_point, std::function<void()>> m_work;
    std::vector<std::thread> m_threads;
    bool m_stopped = false;
};

} // namespace sentrel
