/*
 * Declares a stream-media server whose data is read as a whole copy under a mutex, so a reader on
 * another thread never sees half of a change.
 */
#pragma once

#include "api/Servers.h"
#include "logical/Entity/Entity.h"
#include "platform/common/ObserverList.h"

#include <mutex>

namespace sentrel {

class CStreamMediaServer : public CEntity, public IStreamMediaServer {
public:
    explicit CStreamMediaServer(const StreamMediaServerStruct& info);

    StreamMediaServerStruct GetInfo() const override;
    // Each of these three takes its own copy. Call GetInfo once when name, address and port must
    // belong together.
    std::string GetName() const { return GetInfo().Name; }
    std::string GetAddress() const { return GetInfo().Address; }
    std::uint16_t GetPort() const { return static_cast<std::uint16_t>(GetInfo().Port); }
    bool Modify(const std::string& name, const std::string& address, std::uint16_t port);

    bool AddObserver(IStreamMediaServerObserver* observer) override { return m_observers.AddObserver(observer); }
    bool RemoveObserver(IStreamMediaServerObserver* observer) override { return m_observers.RemoveObserver(observer); }

private:
    mutable std::mutex m_mutex;
    StreamMediaServerStruct m_info;
    CObserverList<IStreamMediaServerObserver> m_observers;
};

} // namespace sentrel
