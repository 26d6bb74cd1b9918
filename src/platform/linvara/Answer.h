#pragma once

#include <string>

namespace linvara {

// One request of a peer and its answer, whatever brought them.
struct PeerRequest {
    std::string Method;
    std::string Path;
    std::string Authorization; // the header
    std::string Body;
};

struct PeerAnswer {
    int Status = 200;
    std::string Body;
};

// Any thread. Nothing is read or changed before name, password and rights are checked.
PeerAnswer Answer(const PeerRequest& request);

} // namespace linvara
