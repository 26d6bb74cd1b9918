#include "platform/localhttp/Connection.h"

#include <poll.h>

namespace LocalHttp {

// For sending the whole request, and again for taking the whole answer.
static constexpr auto PeersTime = std::chrono::seconds(10);

CConnection::CConnection(socket_t socket, CSlowPeers& slowPeers)
    : m_socket(socket)
    , m_slowPeers(slowPeers)
    , m_requestDeadline(CSlowPeers::Clock::now() + PeersTime)
{
}

// Closing over unread bytes would reset the connection, and the peer would never see why it was refused.
CConnection::~CConnection()
{
    constexpr int MostDiscardedBuffers = 1024;
    shutdown(m_socket, SHUT_WR);
    for (int buffer = 0; buffer < MostDiscardedBuffers && Receive(); ++buffer) { }
    close(m_socket);
}

bool CConnection::Receive()
{
    if (!m_slowPeers.Wait(m_socket, POLLIN, m_requestDeadline))
        return false;
    const ssize_t size = recv(m_socket, m_buffer.data(), m_buffer.size(), MSG_DONTWAIT);
    m_unread = {m_buffer.data(), std::size_t(std::max<ssize_t>(size, 0))};
    return size > 0;
}

ssize_t CConnection::read(char* data, std::size_t size)
{
    if (m_allowed == 0 || (m_unread.empty() && !Receive()))
        return -1;
    const std::size_t count = m_unread.copy(data, std::min(size, m_allowed));
    m_unread.remove_prefix(count);
    m_allowed -= count;
    return ssize_t(count);
}

ssize_t CConnection::write(const char* data, std::size_t size)
{
    if (!m_answerDeadline)
        m_answerDeadline = CSlowPeers::Clock::now() + PeersTime;
    std::size_t sent = 0;
    while (sent < size) {
        const ssize_t count = m_slowPeers.Wait(m_socket, POLLOUT, *m_answerDeadline)
            ? send(m_socket, data + sent, size - sent, MSG_DONTWAIT | MSG_NOSIGNAL)
            : -1;
        if (count < 0)
            return -1;
        sent += std::size_t(count);
    }
    return ssize_t(sent);
}

} // namespace LocalHttp
