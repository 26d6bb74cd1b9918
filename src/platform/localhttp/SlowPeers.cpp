/*
 * Lets a thread wait for a socket and keeps a list, ordered by deadline, of those that have to
 * wait. Wait lists a socket only when it is not ready at once, and takes it out afterwards. A
 * shutdown wakes the thread that polls the socket; it then finds its entry gone and gives false,
 * however ready the socket looks.
 */
#include "platform/localhttp/SlowPeers.h"

#include <poll.h>
#include <sys/socket.h>

#include <cerrno>

namespace LocalHttp {

static bool Poll(int socket, short events, CSlowPeers::Clock::time_point deadline)
{
    pollfd request{socket, events, 0};
    int result = 0;
    do {
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(deadline - CSlowPeers::Clock::now());
        result = poll(&request, 1, left.count() > 0 ? int(left.count()) : 0);
    } while (result < 0 && errno == EINTR);
    return result > 0;
}

bool CSlowPeers::Wait(int socket, short events, Clock::time_point deadline)
{
    if (Clock::now() > deadline)
        return false;
    if (Poll(socket, events, {}))
        return true;
    {
        const std::scoped_lock lock(m_mutex);
        if (m_isEnding)
            return false;
        m_sockets.emplace(deadline, socket);
        // The new socket is itself cut off when its deadline is the earliest of the 17.
        if (m_sockets.size() > Most) {
            shutdown(m_sockets.begin()->second, SHUT_RDWR);
            m_sockets.erase(m_sockets.begin());
        }
    }
    const bool isReady = Poll(socket, events, deadline);
    const std::scoped_lock lock(m_mutex);
    const bool isListed = std::erase_if(m_sockets, [socket](const auto& entry) { return entry.second == socket; }) > 0;
    return isReady && isListed;
}

void CSlowPeers::CutOffAll()
{
    const std::scoped_lock lock(m_mutex);
    m_isEnding = true;
    for (const auto& [deadline, socket] : m_sockets)
        shutdown(socket, SHUT_RDWR);
    m_sockets.clear();
}

} // namespace LocalHttp
