#include "platform/linvara/LinvaraSvr.h"

#include "api/GuiThread.h"
#include "platform/linvara/Answer.h"
#include "platform/localhttp/Server.h"

#include <memory>
#include <mutex>

namespace linvara {

namespace {

// No challenge goes out with 401: a browser would keep the password and use it for the pages of others.
void Handle(const httplib::Request& request, const std::string& body, httplib::Response& response)
{
    const PeerAnswer answer = Answer({request.method, request.path, request.get_header_value("Authorization"), body});
    response.status = answer.Status;
    if (!answer.Body.empty())
        response.set_content(answer.Body, "application/xml; charset=utf-8");
}

std::mutex s_mutex;
std::unique_ptr<LocalHttp::CServer> s_server;
int s_port = 0;

} // namespace

int LinvaraSvr::Start(const std::string& address)
{
    sentrel::AssertGuiThread();
    const std::scoped_lock lock(s_mutex);
    if (s_port == 0) {
        s_server = std::make_unique<LocalHttp::CServer>(Handle);
        s_port = s_server->Start(address);
    }
    return s_port;
}

void LinvaraSvr::Stop()
{
    const std::scoped_lock lock(s_mutex);
    s_server.reset();
    s_port = 0;
}

} // namespace linvara
