#pragma once

#include <httplib.h>

#include <thread>

// Serves the page, and passes every other request on to the client's synchronisation server with the visitor's own name
// and password, which that server checks. Nothing is kept here.
class WebServer {
public:
    explicit WebServer(int syncPort);
    ~WebServer();

    bool Start(int port);

private:
    void ServePage(const std::string& path, const std::string& file, const std::string& type);
    void PassOn(const httplib::Request& request, const std::string& body, httplib::Response& response) const;

    const int m_syncPort;
    httplib::Server m_server;
    std::thread m_thread;
};
