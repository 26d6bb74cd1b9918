#include "platform/localhttp/Server.h"

#include "platform/localhttp/Connection.h"

using httplib::ContentReader;
using httplib::Request;
using httplib::Response;

namespace LocalHttp {

namespace {

constexpr std::size_t LongestHead = 32 * 1024;
constexpr std::size_t LongestBody = 1024 * 1024;
constexpr std::size_t Threads = CSlowPeers::Most + 8;

// The library reads a body without any bound when no handler matches, and "." matches no line end.
constexpr const char* AnyPath = "[\\s\\S]*";

// A web page may give its own name this machine's address, and the browser then lets it talk to us and read the
// answers.
bool IsForThisMachine(const Request& request)
{
    const std::string host = request.get_header_value("Host");
    const std::string name = host.substr(0, host.find(':'));
    return host.empty() || name == "127.0.0.1" || name == "localhost"; // browsers never leave it out
}

httplib::Server::HandlerResponse RefuseWhatNobodyServes(const Request& request, Response& response)
{
    if (!IsForThisMachine(request)) {
        response.status = 403;
        return httplib::Server::HandlerResponse::Handled;
    }
    for (const char* method : {"GET", "HEAD", "PUT", "POST", "DELETE"}) {
        if (request.method == method)
            return httplib::Server::HandlerResponse::Unhandled;
    }
    response.status = 405;
    return httplib::Server::HandlerResponse::Handled;
}

// The library's own choice would let a second server listen on the same port.
void KeepPortAlone(socket_t socket)
{
    const int on = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &on, sizeof on);
}

bool ReadBody(const ContentReader& reader, std::string& body, Response& response)
{
    const bool isWhole = reader([&body](const char* data, std::size_t size) {
        body.append(data, size);
        return body.size() <= LongestBody; // also when it comes in pieces or packed
    });
    if (body.size() > LongestBody)
        response.status = 413;
    return isWhole;
}

} // namespace

CServer::CServer(const Answer& answer, const httplib::Headers& headersOfEachAnswer)
{
    const auto withoutBody = [answer](const Request& request, Response& response) { answer(request, {}, response); };
    const auto withBody = [answer](const Request& request, Response& response, const ContentReader& reader) {
        if (std::string body; ReadBody(reader, body, response))
            answer(request, body, response);
    };
    Get(AnyPath, withoutBody);
    Put(AnyPath, withBody);
    Post(AnyPath, withBody);
    Delete(AnyPath, withBody);
    set_pre_routing_handler(RefuseWhatNobodyServes);
    set_exception_handler([](const Request&, Response& response, std::exception_ptr) { response.status = 500; });
    set_default_headers(headersOfEachAnswer);
    set_socket_options(KeepPortAlone);
    new_task_queue = [] { return new httplib::ThreadPool(Threads); };
}

CServer::~CServer()
{
    stop();
    m_slowPeers.CutOffAll();
    if (m_thread.joinable())
        m_thread.join();
}

int CServer::Start(const std::string& address, int port)
{
    if (port == 0)
        port = bind_to_any_port(address);
    else if (!bind_to_port(address, port))
        return 0;
    if (port <= 0)
        return 0;
    ::listen(svr_sock_, SOMAXCONN); // the library lets only five connections wait
    m_thread = std::thread([this] { listen_after_bind(); });
    while (!is_running()) // until then it could not be stopped
        std::this_thread::yield();
    return port;
}

bool CServer::process_and_close_socket(socket_t socket)
{
    CConnection connection(socket, m_slowPeers);
    connection.Allow(LongestHead);
    bool isClosed = false;
    const auto prepare = [&connection](auto& request) {
        connection.Allow(2 * LongestBody); // with room for the sizes of its pieces
        request.headers.erase("Content-Type"); // the parts of a form would be gathered without a bound
        request.ranges.clear(); // each would repeat the answer
        if constexpr (requires { request.body_consumed_; })
            request.body_consumed_ = true; // else the library waits for one after its answer, also where none comes
    };
    const auto process = [&](auto& server) {
        if constexpr (requires { server.process_request(connection, true, isClosed, prepare); })
            return server.process_request(connection, true, isClosed, prepare);
        else // newer releases take both sides' addresses, which nobody asks for
            return server.process_request(connection, {}, 0, {}, 0, true, isClosed, prepare);
    };
    return process(*this);
}

} // namespace LocalHttp
