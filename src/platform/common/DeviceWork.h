#pragma once

#include <memory>

namespace sentrel {

// While it lives, this thread asks no device again that has left a question unanswered: further questions fail at once,
// and don't wait. The threads of RunSideBySide take part. Within an inner object the device is asked again.
// A look also doesn't wait long for the login of a silent device: its page reads again by itself when that is back.
class CDeviceWork {
public:
    struct SilentLogins;

    enum Purpose { Deed, Look };

    explicit CDeviceWork(Purpose purpose = Deed);
    explicit CDeviceWork(std::shared_ptr<SilentLogins> shared);
    ~CDeviceWork();
    CDeviceWork(const CDeviceWork&) = delete;
    CDeviceWork& operator=(const CDeviceWork&) = delete;

    // Those of this thread's innermost object; null without one.
    static std::shared_ptr<SilentLogins> GetCurrent();

    static bool IsLook();
    static bool IsSilent(int userID);
    static void TellSilent(int userID);

private:
    std::shared_ptr<SilentLogins> m_outer;
};

} // namespace sentrel
