/*
 * Answers a browser's requests from two sources: pages held in memory, and the synchronisation
 * server on the same machine. The constructor loads the pages from the program's resources, and
 * Start begins to listen on the loopback address. Answer then decides for each request whether a
 * page fits; if none does, PassOn checks the request, sends a new one to the other server and
 * copies back status and body.
 */
#include "WebServer.h"

#include <QFile>

using httplib::Request;
using httplib::Response;

namespace {

constexpr int LongestAnswer = 60; // seconds; a change waits for the client's window

const httplib::Headers SafeHeaders = {
    {"Content-Security-Policy",
        "default-src 'none'; script-src 'self'; style-src 'self'; connect-src 'self'; img-src data:; base-uri 'none'; "
        "form-action 'none'; frame-ancestors 'none'"},
    {"X-Content-Type-Options", "nosniff"},
    {"Referrer-Policy", "no-referrer"},
    {"Cache-Control", "no-store"},
};

// True for an empty text as well, so a request without an Authorization header passes
// IsBasicAuthorization and the synchronisation server decides about it.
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

// The pages are filled in before Start and not changed afterwards, so Answer can read them without
// a lock. The server holds a bound "this": the object must stay where it is.
WebServer::WebServer(int syncPort)
    : m_syncPort(syncPort)
    , m_server(std::bind_front(&WebServer::Answer, this), SafeHeaders)
{
    AddPage("/", "index.html", "text/html; charset=utf-8");
    AddPage("/page.css", "page.css", "text/css; charset=utf-8");
    AddPage("/page.js", "page.js", "text/javascript; charset=utf-8");
}

bool WebServer::Start(int port)
{
    return m_server.Start("127.0.0.1", port) != 0;
}

void WebServer::AddPage(const std::string& path, const std::string& file, const std::string& type)
{
    QFile source(":/page/" + QString::fromStdString(file));
    // The pages are built into the program, so a missing one is a fault of the build and ends the
    // process.
    if (!source.open(QIODevice::ReadOnly))
        qFatal("The page is missing.");
    m_pages[path] = {source.readAll().toStdString(), type};
}

void WebServer::Answer(const Request& request, const std::string& body, Response& response) const
{
    const auto page = m_pages.find(request.path);
    // Another method on a page's path, such as PROPFIND on "/", is passed on.
    if (page != m_pages.end() && (request.method == "GET" || request.method == "HEAD"))
        response.set_content(page->second.Text, page->second.Type);
    else
        PassOn(request, body, response);
}

void WebServer::PassOn(const Request& request, const std::string& body, Response& response) const
{
    const std::string authorization = request.get_header_value("Authorization");
    if (!IsPlainTarget(request.target) || !IsBasicAuthorization(authorization)) {
        response.status = 400;
        return;
    }
    // Built anew instead of copied, so of the visitor's headers only the authorization goes along.
    Request passed;
    passed.method = request.method;
    // The target, unlike the path, still has its query and its original encoding.
    passed.path = request.target;
    passed.body = body;
    passed.set_header("Authorization", authorization);
    passed.set_header("Content-Type", "application/xml");

    httplib::Client client("127.0.0.1", m_syncPort);
    client.set_url_encode(false); // the visitor has done it
    client.set_read_timeout(LongestAnswer);
    const httplib::Result answer = client.send(passed);
    // 502 means that no answer came, for instance after the timeout; an error status from the
    // server itself goes back unchanged.
    response.status = answer ? answer->status : 502;
    if (answer && !answer->body.empty())
        response.set_content(answer->body, "application/xml; charset=utf-8");
}
