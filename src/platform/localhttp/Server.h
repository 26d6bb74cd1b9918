#pragma once

#include "platform/localhttp/SlowPeers.h"

#include <httplib.h>

#include <thread>

namespace LocalHttp {

// An HTTP server that anybody on the machine can reach: no request takes more than its share of memory and time.
// It serves GET, HEAD, PUT, POST and DELETE, one request for each connection, and only under the names 127.0.0.1 and
// localhost.
class CServer : private httplib::Server {
public:
    // Called on several threads at a time, when the body is whole.
    using Answer =
        std::function<void(const httplib::Request& request, const std::string& body, httplib::Response& response)>;

    explicit CServer(const Answer& answer, const httplib::Headers& headersOfEachAnswer = {});
    ~CServer() override; // waits for the answers that are being worked out, but for no peer

    // Port 0 is any free one. Gives the port, or 0 when it is taken.
    int Start(const std::string& address, int port = 0);

private:
    bool process_and_close_socket(socket_t socket) override;

    CSlowPeers m_slowPeers;
    std::thread m_thread;
};

} // namespace LocalHttp
