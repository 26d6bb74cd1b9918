/*
 * Declares the owner of all storage servers. Callers inside the logical layer get counted
 * references, while the interface hands out plain pointers. Those stay valid after a deletion
 * because the server only moves from m_servers to m_deleted, and both lists are emptied by Unload.
 */
#pragma once

#include "api/Arming.h"
#include "logical/Entity/StorageServer.h"
#include "platform/rivet/Ref.h"
#include "platform/rivet/Singleton.h"

#include <shared_mutex>

namespace sentrel {

class CStorageServerManager : public IStorageServerManager {
public:
    void Load(); // logs every server in
    void Unload();

    Rivet::CScopedRefptr<CStorageServer> AddStorageServer(const std::string& name, const LoginParamStruct& login);
    bool DeleteStorageServer(ID id);

    void SetGuards(const GuardChanges& changes); // of storage servers, in one commit; marks what is done

    Rivet::CScopedRefptr<CStorageServer> FindStorageServer(ID id) const;
    std::vector<Rivet::CScopedRefptr<CStorageServer>> GetStorageServers() const; // id order
    IStorageServer* FindServerByUserID(int userID) const;
    bool IsAddressTaken(const LoginParamStruct& login, ID except) const;

    std::vector<IStorageServer*> GetIStorageServers() const override;
    IStorageServer* GetIStorageServer(ID id) const override { return FindStorageServer(id).get(); }
    bool AddObserver(IStorageServerManagerObserver* observer) override { return m_observers.AddObserver(observer); }
    bool RemoveObserver(IStorageServerManagerObserver* observer) override
    {
        return m_observers.RemoveObserver(observer);
    }
    bool AddServerObserver(IStorageServerObserver* observer) override
    {
        return m_serverObservers.AddObserver(observer);
    }
    bool RemoveServerObserver(IStorageServerObserver* observer) override
    {
        return m_serverObservers.RemoveObserver(observer);
    }

private:
    CObserverList<IStorageServerManagerObserver> m_observers;
    // Each server keeps a reference to this list, so it is declared before m_servers and
    // m_deleted: members are destroyed in reverse order, and the servers go first.
    CObserverList<IStorageServerObserver> m_serverObservers;

    // Guards the two lists below, not the data inside the servers. Readers share it; Load, Unload,
    // adding and deleting take it alone.
    mutable std::shared_mutex m_mutex;
    std::vector<Rivet::CScopedRefptr<CStorageServer>> m_servers;
    std::vector<Rivet::CScopedRefptr<CStorageServer>> m_deleted; // somebody may still hold a pointer
};

} // namespace sentrel
