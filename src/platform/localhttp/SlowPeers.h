#pragma once

#include <chrono>
#include <map>
#include <mutex>

namespace LocalHttp {

// The connections of one server that wait for their peer. Each holds a thread, so only a few may: the oldest is cut
// off.
class CSlowPeers {
public:
    using Clock = std::chrono::steady_clock;
    static constexpr std::size_t Most = 16;

    // For the events of poll(). False when the deadline comes first, or after CutOffAll.
    bool Wait(int socket, short events, Clock::time_point deadline);
    void CutOffAll();

private:
    std::mutex m_mutex;
    std::multimap<Clock::time_point, int> m_sockets; // by deadline
    bool m_isEnding = false;
};

} // namespace LocalHttp
