#pragma once

#include <QString>

namespace Sentrel {

// Starts the synchronisation server and the web server, a process of its own that passes requests on to it; and ends
// them. Only when the client's settings ask for it.
class CInitWebServerObject {
public:
    // The stream server's port is 0 when that doesn't run.
    bool Init(int streamServerPort = 0);
    // Requests still get their answers. From now on the network data hub takes no change from other threads.
    void Uninit();

    static QString GetPort(); // as it is set

private:
    bool m_isStarted = false;
};

} // namespace Sentrel
