#pragma once

#include <memory>

namespace sentrel {

// While it lives, a device that has left one question of this thread unanswered is not asked again: the others fail at
// once, where each would wait as long. RunSideBySide takes it along to its threads. An inner one asks anew.
class CDeviceWork {
public:
    struct SilentLogins;

    CDeviceWork();
    explicit CDeviceWork(std::shared_ptr<SilentLogins> shared);
    ~CDeviceWork();
    CDeviceWork(const CDeviceWork&) = delete;
    CDeviceWork& operator=(const CDeviceWork&) = delete;

    // The thread's own; null outside of any.
    static std::shared_ptr<SilentLogins> GetCurrent();

    static bool IsSilent(int userID);
    static void TellSilent(int userID);

private:
    std::shared_ptr<SilentLogins> m_outer;
};

} // namespace sentrel
