#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <stop_token>

namespace media {

// A thread whose owner never waits for a slow device or disk. The work holds all that it needs by value.
class CWorkThread {
public:
    using Work = std::function<void(std::stop_token)>;

    explicit CWorkThread(Work work, std::chrono::milliseconds patience = std::chrono::milliseconds(250));
    // Asks the work to stop. When that takes longer than the patience, the thread is left to end by itself.
    ~CWorkThread();
    CWorkThread(const CWorkThread&) = delete;
    CWorkThread& operator=(const CWorkThread&) = delete;

    void SetPatience(std::chrono::milliseconds patience) { m_patience = patience; }

    // Stops all, also those that were left, and waits for them.
    static void EndAll();
    static int CountRunning();

private:
    struct Entry;
    struct Registry;

    const std::shared_ptr<Entry> m_entry;
    std::chrono::milliseconds m_patience;
};

} // namespace media
