/*
 * Holds the list of storage servers and keeps it in step with the database. A change writes the
 * row first, then alters the list under an exclusive lock, then tells the observers. Slow work,
 * such as logging in or closing, is done on a copy or after the lock is released, so readers on
 * other threads aren't held up by it.
 */
#include "logical/Entity/StorageServerManager.h"

#include "api/Groups.h"
#include "api/GuiThread.h"
#include "platform/common/EntityDBConn.h"
#include "platform/common/Refuse.h"

#include <algorithm>

namespace sentrel {

void CStorageServerManager::Load()
{
    {
        const std::unique_lock lock(m_mutex);
        for (const StorageServerSession::Row& row : StorageServerSession::Query())
            m_servers.push_back(std::make_shared<CStorageServer>(row, m_serverObservers));
    }
    for (const auto& server : GetStorageServers())
        server->LoginAtStart();
}

// Empties both lists under the lock and closes the servers outside it. Servers deleted earlier are
// closed once more, and pointers to servers that nobody else holds a reference to end here.
void CStorageServerManager::Unload()
{
    std::vector<Rivet::CScopedRefptr<CStorageServer>> servers;
    {
        const std::unique_lock lock(m_mutex);
        servers.swap(m_servers);
        std::move(m_deleted.begin(), m_deleted.end(), std::back_inserter(servers));
        m_deleted.clear();
    }
    for (const auto& server : servers)
        server->Close();
}

Rivet::CScopedRefptr<CStorageServer> CStorageServerManager::AddStorageServer(
    const std::string& name, const LoginParamStruct& login)
{
    AssertGuiThread();
    if (GetStorageServers().size() >= Limits::Servers)
        return Refuse(ErrorNo::ServersFull), nullptr;
    // No server is meant to be excepted here, unlike in CStorageServer::Modify.
    if (IsAddressTaken(login, ID()))
        return Refuse(ErrorNo::AddressTaken), nullptr;
    // Fields not set below keep the defaults of Row. The serial number arrives with the first
    // login, which the caller has to start.
    StorageServerSession::Row row;
    row.ID = StorageServerSession::Insert(name, login);
    if (row.ID == -1)
        return nullptr;
    row.Name = name;
    row.LoginParam = login;
    const auto server = std::make_shared<CStorageServer>(row, m_serverObservers);
    {
        const std::unique_lock lock(m_mutex);
        m_servers.push_back(server);
    }
    m_observers.Post(&IStorageServerManagerObserver::UpdateStorageServerManagerState,
        {IStorageServerManagerObserver::ServerAdded, row.ID});
    return server;
}

bool CStorageServerManager::DeleteStorageServer(ID id)
{
    AssertGuiThread();
    const auto server = FindStorageServer(id);
    if (!server)
        return Refuse(ErrorNo::NoSuchStorageServer);
    if (!StorageServerSession::Delete(id))
        return false;
    {
        // The server changes lists and is marked deleted in one locked step, so a reader never
        // finds it half removed. Whoever still holds it gets ErrorNo::Deleted from Modify or
        // SetGuard.
        const std::unique_lock lock(m_mutex);
        std::erase(m_servers, server);
        m_deleted.push_back(server);
        server->SetDeleted();
    }
    server->Close();
    m_observers.Post(&IStorageServerManagerObserver::UpdateStorageServerManagerState,
        {IStorageServerManagerObserver::ServerDeleted, id});
    return true;
}

// Stores all changes in one transaction and tells the sessions only after the commit. With three
// changes and a failed commit, no session is touched and no IsDone is set.
void CStorageServerManager::SetGuards(const GuardChanges& changes)
{
    AssertGuiThread();
    if (changes.empty())
        return;
    Rivet::The<CEntityDBConn>().BeginTransaction();
    for (const GuardChange* change : changes)
        StorageServerSession::UpdateGuard(change->Device->GetID(), change->Arm);
    if (!Rivet::The<CEntityDBConn>().Commit())
        return;
    for (GuardChange* change : changes) {
        // The cast isn't checked: each Device in the list must be a CStorageServer.
        static_cast<CStorageServer*>(change->Device)->FollowGuard(change->Arm);
        change->IsDone = true;
    }
}

Rivet::CScopedRefptr<CStorageServer> CStorageServerManager::FindStorageServer(ID id) const
{
    const std::shared_lock lock(m_mutex);
    const auto found =
        std::find_if(m_servers.begin(), m_servers.end(), [id](const auto& server) { return server->GetID() == id; });
    return found == m_servers.end() ? nullptr : *found;
}

std::vector<Rivet::CScopedRefptr<CStorageServer>> CStorageServerManager::GetStorageServers() const
{
    const std::shared_lock lock(m_mutex);
    return m_servers;
}

// The pointer outlives the copied list, because m_servers or m_deleted keeps the server until
// Unload.
IStorageServer* CStorageServerManager::FindServerByUserID(int userID) const
{
    for (const auto& server : GetStorageServers()) {
        if (server->IsSender(userID))
            return server.get();
    }
    return nullptr;
}

// An address is taken only if mode, address, port and server ID all match: the same address and
// port with another LoginServerID is free. Works on a copy of the list, so m_mutex isn't held
// while each server's own mutex is taken.
bool CStorageServerManager::IsAddressTaken(const LoginParamStruct& login, ID except) const
{
    const auto servers = GetStorageServers();
    return std::any_of(servers.begin(), servers.end(), [&](const auto& server) {
        const LoginParamStruct other = server->GetLoginParam();
        return server->GetID() != except && other.LoginMode == login.LoginMode
            && other.LoginAddress == login.LoginAddress && other.LoginPort == login.LoginPort
            && other.LoginServerID == login.LoginServerID;
    });
}

std::vector<IStorageServer*> CStorageServerManager::GetIStorageServers() const
{
    std::vector<IStorageServer*> servers;
    for (const auto& server : GetStorageServers())
        servers.push_back(server.get());
    return servers;
}

} // namespace sentrel
