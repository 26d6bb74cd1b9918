#pragma once

#include "platform/localhttp/Server.h"

#include <map>

// Serves the page, and passes every other request on to the client's synchronisation server with the visitor's own name
// and password, which that server checks. Nothing is kept here.
class WebServer {
public:
    explicit WebServer(int syncPort);

    bool Start(int port);

private:
    struct Page {
        std::string Text;
        std::string Type;
    };

    void AddPage(const std::string& path, const std::string& file, const std::string& type);
    void Answer(const httplib::Request& request, const std::string& body, httplib::Response& response) const;
    void PassOn(const httplib::Request& request, const std::string& body, httplib::Response& response) const;

    const int m_syncPort;
    std::map<std::string, Page> m_pages;
    LocalHttp::CServer m_server; // its threads use the members above
};
