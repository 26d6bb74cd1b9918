#include "platform/linvara/LinvaraSvr.h"

#include "platform/linvara/Answer.h"

#include <httplib.h>

#include <memory>
#include <mutex>
#include <thread>

namespace linvara {

namespace {

constexpr std::size_t LongestBody = 1024 * 1024;

class CListener {
public:
    CListener()
    {
        using httplib::ContentReader;
        using httplib::Request;
        using httplib::Response;
        const auto answer = [](const Request& request, Response& response) { Handle(request, response, {}); };
        const auto answerWithBody = [](const Request& request, Response& response, const ContentReader& reader) {
            HandleWithBody(request, response, reader);
        };
        m_server.Get(".*", answer);
        m_server.Delete(".*", answer);
        m_server.Put(".*", answerWithBody);
        m_server.Post(".*", answerWithBody);
        m_server.Delete(".*", answerWithBody);
        m_server.set_exception_handler(
            [](const Request&, Response& response, std::exception_ptr) { response.status = 500; });
        m_server.set_payload_max_length(LongestBody);
        // One request for each connection: what is left of a refused one is never read as the next.
        m_server.set_keep_alive_max_count(1);
        m_server.set_keep_alive_timeout(2); // for the first byte; a silent peer holds up Stop as long
    }

    ~CListener()
    {
        m_server.stop();
        if (m_thread.joinable())
            m_thread.join();
    }

    int Start(const std::string& address)
    {
        m_port = m_server.bind_to_any_port(address);
        if (m_port <= 0)
            return 0;
        m_thread = std::thread([this] { m_server.listen_after_bind(); });
        while (!m_server.is_running()) // until then it could not be stopped
            std::this_thread::yield();
        return m_port;
    }

    int GetPort() const { return m_port; }

private:
    static void HandleWithBody(
        const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& reader)
    {
        std::string body;
        const bool isWhole = reader([&body](const char* data, std::size_t size) {
            body.append(data, size);
            return body.size() <= LongestBody; // also when it comes in pieces or packed
        });
        if (isWhole)
            Handle(request, response, body);
        else if (body.size() > LongestBody)
            response.status = 413;
    }

    // No challenge goes out with 401: a browser would keep the password and use it for the pages of others.
    static void Handle(const httplib::Request& request, httplib::Response& response, const std::string& body)
    {
        const PeerAnswer answer =
            Answer({request.method, request.path, request.get_header_value("Authorization"), body});
        response.status = answer.Status;
        if (!answer.Body.empty())
            response.set_content(answer.Body, "application/xml; charset=utf-8");
    }

    httplib::Server m_server;
    std::thread m_thread;
    int m_port = 0;
};

std::mutex s_mutex;
std::unique_ptr<CListener> s_listener;

} // namespace

int LinvaraSvr::Start(const std::string& address)
{
    const std::scoped_lock lock(s_mutex);
    if (s_listener)
        return s_listener->GetPort();
    auto listener = std::make_unique<CListener>();
    if (listener->Start(address) == 0)
        return 0;
    s_listener = std::move(listener);
    return s_listener->GetPort();
}

void LinvaraSvr::Stop()
{
    const std::scoped_lock lock(s_mutex);
    s_listener.reset();
}

} // namespace linvara
