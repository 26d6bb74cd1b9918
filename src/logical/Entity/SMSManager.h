#pragma once

#include "logical/Entity/StreamMediaServer.h"
#include "platform/rivet/Ref.h"
#include "platform/rivet/Singleton.h"

#include <shared_mutex>

namespace sentrel {

// The stream-media servers. Reads answer on any thread; changes run on the GUI thread.
class CSMSManager : public ISMSManager {
public:
    void Load();
    void Unload();

    Rivet::CScopedRefptr<CStreamMediaServer> AddStreamMediaServer(
        const std::string& name, const std::string& address, std::uint16_t port);
    bool DeleteStreamMediaServer(ID id);
    Rivet::CScopedRefptr<CStreamMediaServer> FindStreamMediaServer(ID id) const;
    std::vector<Rivet::CScopedRefptr<CStreamMediaServer>> GetStreamMediaServers() const; // id order

    // The error that stands in the way of a server with this data, 0 for none.
    int FindObstacle(const std::string& name, const std::string& address, std::uint16_t port, ID except) const;

    std::vector<IStreamMediaServer*> GetIStreamMediaServers() const override;
    IStreamMediaServer* GetIStreamMediaServer(ID id) const override { return FindStreamMediaServer(id).get(); }
    bool AddObserver(ISMSManagerObserver* observer) override { return m_observers.AddObserver(observer); }
    bool RemoveObserver(ISMSManagerObserver* observer) override { return m_observers.RemoveObserver(observer); }

private:
    mutable std::shared_mutex m_mutex;
    std::vector<Rivet::CScopedRefptr<CStreamMediaServer>> m_servers;
    std::vector<Rivet::CScopedRefptr<CStreamMediaServer>> m_deleted; // somebody may still hold a pointer
    CObserverList<ISMSManagerObserver> m_observers;
};

} // namespace sentrel
