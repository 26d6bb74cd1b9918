#pragma once

#include "platform/localhttp/SlowPeers.h"

#include <httplib.h>

#include <optional>

namespace LocalHttp {

// The socket of one request, with a bound on its bytes and on the peer's time. Closes it at the end.
class CConnection : public httplib::Stream {
public:
    CConnection(socket_t socket, CSlowPeers& slowPeers);
    ~CConnection() override;
    CConnection(const CConnection&) = delete;
    CConnection& operator=(const CConnection&) = delete;

    // Reading fails after so many further bytes.
    void Allow(std::size_t bytes) { m_allowed = bytes; }

    // Each release of the library asks for others of these. read and write do their own waiting.
    bool is_readable() const { return true; }
    bool is_writable() const { return true; }
    bool wait_readable() const { return true; }
    bool wait_writable() const { return true; }
    time_t duration() const { return 0; }

    ssize_t read(char* data, std::size_t size) override;
    ssize_t write(const char* data, std::size_t size) override;
    void get_remote_ip_and_port(std::string&, int&) const override { }
    void get_local_ip_and_port(std::string&, int&) const override { }
    socket_t socket() const override { return m_socket; }

private:
    bool Receive();

    const socket_t m_socket;
    CSlowPeers& m_slowPeers;
    const CSlowPeers::Clock::time_point m_requestDeadline;
    std::optional<CSlowPeers::Clock::time_point> m_answerDeadline; // counts from its first byte
    std::size_t m_allowed = 0;
    std::array<char, 4096> m_buffer{};
    std::string_view m_unread;
};

} // namespace LocalHttp
