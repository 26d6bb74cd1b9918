#pragma once

#include <chrono>
#include <functional>
#include <string>
#include <tuple>

namespace sentrel {
class ICamera;
}

// The jobs for one camera's head run one after the other, on a thread that lives while there are any. The jobs of all
// panels stand in one line, and stay there when their panel has gone. A value that only names its line. Any thread.
class CPTZCommandQueue {
public:
    using Clock = std::chrono::steady_clock;
    using Job = std::function<void()>;
    // No move waits for a list that a panel reads.
    enum Lane { Commands, Questions };

    explicit CPTZCommandQueue(const sentrel::ICamera& camera);

    // Others go ahead of a job during its delay.
    void Post(Lane lane, Job job, Clock::duration delay = {}) const;

    // For all cameras. False when the patience has ended first.
    static bool WaitUntilDone(Clock::duration patience);

private:
    struct Lines;
    using Key = std::tuple<std::string, int, Lane>;

    static void Serve(const Key& key);

    // A channel may be a camera in several groups, and a deleted camera forgets its own.
    std::string m_pluginId;
    int m_channelId;
};
