#pragma once

#include <string>

namespace linvara {

// The synchronisation server: peers read and change the client's data over HTTP, through the registered interfaces.
class LinvaraSvr {
public:
    // The port, a free one, or 0 when it does not start. One that runs goes on.
    static int Start(const std::string& address = "127.0.0.1");
    // Takes no more requests and returns when the running ones have ended. A change among them may wait for the
    // GUI thread.
    static void Stop();
};

} // namespace linvara
