#include "logical/Entity/SMSManager.h"

#include "api/Groups.h"
#include "api/GuiThread.h"
#include "logical/Entity/DatabaseSession/StreamMediaServerSession.h"
#include "platform/common/Refuse.h"

#include <algorithm>

namespace sentrel {

void CSMSManager::Load()
{
    const std::unique_lock lock(m_mutex);
    for (const StreamMediaServerStruct& info : StreamMediaServerSession::Query())
        m_servers.push_back(std::make_shared<CStreamMediaServer>(info));
}

void CSMSManager::Unload()
{
    std::vector<Rivet::CScopedRefptr<CStreamMediaServer>> servers; // end without the lock: each waits for its observers
    std::vector<Rivet::CScopedRefptr<CStreamMediaServer>> deleted;
    const std::unique_lock lock(m_mutex);
    servers.swap(m_servers);
    deleted.swap(m_deleted);
}

int CSMSManager::FindObstacle(const std::string& name, const std::string& address, std::uint16_t port, ID except) const
{
    if (name.empty() || address.empty() || port == 0)
        return ErrorNo::NotAllowed;
    const auto servers = GetStreamMediaServers();
    const bool taken = std::any_of(servers.begin(), servers.end(), [&](const auto& server) {
        return server->GetID() != except && server->GetAddress() == address && server->GetPort() == port;
    });
    return taken ? ErrorNo::AddressTaken : 0;
}

Rivet::CScopedRefptr<CStreamMediaServer> CSMSManager::AddStreamMediaServer(
    const std::string& name, const std::string& address, std::uint16_t port)
{
    AssertGuiThread();
    if (GetStreamMediaServers().size() >= Limits::Servers)
        return Refuse(ErrorNo::ServersFull), nullptr;
    if (const int error = FindObstacle(name, address, port, ID()))
        return Refuse(error), nullptr;
    StreamMediaServerStruct info = {ID(), name, address, port, 0};
    info.ID = StreamMediaServerSession::Insert(info);
    if (info.ID == -1)
        return nullptr;
    const auto server = std::make_shared<CStreamMediaServer>(info);
    {
        const std::unique_lock lock(m_mutex);
        m_servers.push_back(server);
    }
    m_observers.Post(&ISMSManagerObserver::UpdateSMSManagerState, {ISMSManagerObserver::ServerAdded, info.ID});
    return server;
}

bool CSMSManager::DeleteStreamMediaServer(ID id)
{
    AssertGuiThread();
    const auto server = FindStreamMediaServer(id);
    if (!server)
        return Refuse(ErrorNo::NoSuchStreamMediaServer);
    if (!StreamMediaServerSession::Delete(id))
        return false;
    {
        const std::unique_lock lock(m_mutex);
        std::erase(m_servers, server);
        m_deleted.push_back(server);
        server->SetDeleted();
    }
    m_observers.Post(&ISMSManagerObserver::UpdateSMSManagerState, {ISMSManagerObserver::ServerDeleted, id});
    return true;
}

Rivet::CScopedRefptr<CStreamMediaServer> CSMSManager::FindStreamMediaServer(ID id) const
{
    const std::shared_lock lock(m_mutex);
    const auto found =
        std::find_if(m_servers.begin(), m_servers.end(), [id](const auto& server) { return server->GetID() == id; });
    return found == m_servers.end() ? nullptr : *found;
}

std::vector<Rivet::CScopedRefptr<CStreamMediaServer>> CSMSManager::GetStreamMediaServers() const
{
    const std::shared_lock lock(m_mutex);
    return m_servers;
}

std::vector<IStreamMediaServer*> CSMSManager::GetIStreamMediaServers() const
{
    std::vector<IStreamMediaServer*> servers;
    for (const auto& server : GetStreamMediaServers())
        servers.push_back(server.get());
    return servers;
}

} // namespace sentrel
