/*
 * Keeps one stream-media server's data and changes it in step with its database row. Modify works
 * on a copy, which becomes m_info only once the row is written, so a refused or failed change
 * leaves the old data in place.
 */
#include "logical/Entity/StreamMediaServer.h"

#include "api/GuiThread.h"
#include "logical/Entity/DatabaseSession/StreamMediaServerSession.h"
#include "logical/Entity/SMSManager.h"
#include "platform/common/Refuse.h"

namespace sentrel {

CStreamMediaServer::CStreamMediaServer(const StreamMediaServerStruct& info)
    : CEntity(info.ID)
    , m_info(info)
{
}

StreamMediaServerStruct CStreamMediaServer::GetInfo() const
{
    const std::scoped_lock lock(m_mutex);
    return m_info;
}

bool CStreamMediaServer::Modify(const std::string& name, const std::string& address, std::uint16_t port)
{
    AssertGuiThread();
    if (!IsValid())
        return Refuse(ErrorNo::Deleted);
    StreamMediaServerStruct info = GetInfo();
    if (info.Name == name && info.Address == address && info.Port == port)
        return true;
    // Its own ID is excepted, so the server doesn't stand in its own way.
    if (const int error = Rivet::The<CSMSManager>().FindObstacle(name, address, port, GetID()))
        return Refuse(error);
    info.Name = name;
    info.Address = address;
    info.Port = port;
    if (!StreamMediaServerSession::Update(info))
        return false;
    {
        const std::scoped_lock lock(m_mutex);
        m_info = info;
    }
    // Also posted when only the name has changed, and after m_info is replaced, so observers read
    // the new data.
    m_observers.Post(&IStreamMediaServerObserver::UpdateStreamMediaServerState,
        {GetID(), IStreamMediaServerObserver::AddressChanged});
    return true;
}

} // namespace sentrel
