#include "WebServer.h"

#include <QFile>

using httplib::Request;
using httplib::Response;

namespace {

constexpr std::size_t LongestBody = 1024 * 1024;
constexpr int LongestAnswer = 60; // seconds; a change waits for the client's window

const httplib::Headers SafeHeaders = {
    {"Content-Security-Policy",
        "default-src 'none'; script-src 'self'; style-src 'self'; connect-src 'self'; img-src data:; base-uri 'none'; "
        "form-action 'none'; frame-ancestors 'none'"},
    {"X-Content-Type-Options", "nosniff"},
    {"Referrer-Policy", "no-referrer"},
    {"Cache-Control", "no-store"},
};

bool HasOnly(const std::string& text, bool (*isAllowed)(char))
{
    return std::all_of(text.begin(), text.end(), isAllowed);
}

// What a visitor sends becomes part of a new request: no line may end in it.
bool IsPlainTarget(const std::string& target)
{
    return target.starts_with('/') && HasOnly(target, [](char c) { return c > ' ' && c < 0x7f; });
}

bool IsBasicAuthorization(const std::string& header)
{
    return HasOnly(header, [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || strchr(" +/=", c); });
}

} // namespace

WebServer::WebServer(int syncPort)
    : m_syncPort(syncPort)
{
    ServePage("/", "index.html", "text/html; charset=utf-8");
    ServePage("/page.css", "page.css", "text/css; charset=utf-8");
    ServePage("/page.js", "page.js", "text/javascript; charset=utf-8");

    const auto passOn = [this](const Request& request, Response& response) { PassOn(request, {}, response); };
    const auto passOnWithBody = [this](
                                    const Request& request, Response& response, const httplib::ContentReader& reader) {
        std::string body;
        const bool isWhole = reader([&body](const char* data, std::size_t size) {
            body.append(data, size);
            return body.size() <= LongestBody;
        });
        if (isWhole)
            PassOn(request, body, response);
        else if (body.size() > LongestBody)
            response.status = 413;
    };
    m_server.Get(".*", passOn);
    m_server.Delete(".*", passOn);
    m_server.Put(".*", passOnWithBody);
    m_server.Post(".*", passOnWithBody);
    m_server.Delete(".*", passOnWithBody);
    m_server.set_exception_handler(
        [](const Request&, Response& response, std::exception_ptr) { response.status = 500; });
    m_server.set_default_headers(SafeHeaders);
    m_server.set_payload_max_length(LongestBody);
    m_server.set_keep_alive_max_count(1); // what is left of a refused request is never read as the next
    m_server.set_keep_alive_timeout(2);
}

WebServer::~WebServer()
{
    m_server.stop();
    if (m_thread.joinable())
        m_thread.join();
}

bool WebServer::Start(int port)
{
    if (!m_server.bind_to_port("127.0.0.1", port))
        return false;
    m_thread = std::thread([this] { m_server.listen_after_bind(); });
    while (!m_server.is_running()) // until then it could not be stopped
        std::this_thread::yield();
    return true;
}

void WebServer::ServePage(const std::string& path, const std::string& file, const std::string& type)
{
    QFile source(":/page/" + QString::fromStdString(file));
    if (!source.open(QIODevice::ReadOnly))
        qFatal("The page is missing.");
    m_server.Get(path, [text = source.readAll().toStdString(), type](const Request&, Response& response) {
        response.set_content(text, type);
    });
}

void WebServer::PassOn(const Request& request, const std::string& body, Response& response) const
{
    const std::string authorization = request.get_header_value("Authorization");
    if (!IsPlainTarget(request.target) || !IsBasicAuthorization(authorization)) {
        response.status = 400;
        return;
    }
    Request passed;
    passed.method = request.method;
    passed.path = request.target;
    passed.body = body;
    passed.set_header("Authorization", authorization);
    passed.set_header("Content-Type", "application/xml");

    httplib::Client client("127.0.0.1", m_syncPort);
    client.set_url_encode(false); // the visitor has done it
    client.set_read_timeout(LongestAnswer);
    const httplib::Result answer = client.send(passed);
    response.status = answer ? answer->status : 502;
    if (answer && !answer->body.empty())
        response.set_content(answer->body, "application/xml; charset=utf-8");
}
