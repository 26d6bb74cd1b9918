/*
 * Gives each thread a current record of the user ids that left a question unanswered. Constructing
 * an object swaps its record in, and destroying it puts the outer one back. Threads that are given
 * the same record share its set, which its mutex guards.
 */
#include "platform/common/DeviceWork.h"

#include <mutex>
#include <set>
#include <utility>

namespace sentrel {

struct CDeviceWork::SilentLogins {
    const Purpose WorkPurpose;
    std::mutex Mutex;
    std::set<int> UserIDs;
};

static std::shared_ptr<CDeviceWork::SilentLogins>& Current()
{
    static thread_local std::shared_ptr<CDeviceWork::SilentLogins> current;
    return current;
}

CDeviceWork::CDeviceWork(Purpose purpose)
    : CDeviceWork(std::make_shared<SilentLogins>(purpose))
{
}

// The previous record moves to m_outer, so nested objects must end in reverse order, on the thread
// that made them.
CDeviceWork::CDeviceWork(std::shared_ptr<SilentLogins> shared)
    : m_outer(std::exchange(Current(), std::move(shared)))
{
}

CDeviceWork::~CDeviceWork()
{
    Current() = std::move(m_outer);
}

std::shared_ptr<CDeviceWork::SilentLogins> CDeviceWork::GetCurrent()
{
    return Current();
}

bool CDeviceWork::IsLook()
{
    return Current() && Current()->WorkPurpose == Look;
}

bool CDeviceWork::IsSilent(int userID)
{
    const auto& work = Current();
    if (!work)
        return false;
    const std::scoped_lock lock(work->Mutex);
    return work->UserIDs.contains(userID);
}

void CDeviceWork::TellSilent(int userID)
{
    const auto& work = Current();
    if (!work)
        return;
    const std::scoped_lock lock(work->Mutex);
    work->UserIDs.insert(userID);
}

} // namespace sentrel
