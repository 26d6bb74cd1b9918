#include "devices/Linkages.h"

#include "devices/Device.h"
#include "devices/DeviceManager.h"

namespace sentrel {

bool CLinkages::Get(ClientLinkageParam* param, int eventType) const
{
    if (!m_accepts(eventType))
        return Refuse(ErrorNo::NotAllowed);
    const std::shared_lock lock(m_device.GetManager().GetMutex());
    const auto found = m_params.find(eventType);
    if (found == m_params.end())
        return false;
    *param = found->second;
    return true;
}

bool CLinkages::Set(std::span<const int> eventTypes, const ClientLinkageParam& param)
{
    if (!std::all_of(eventTypes.begin(), eventTypes.end(), m_accepts))
        return Refuse(ErrorNo::NotAllowed);
    if (!m_device.IsListed())
        return Refuse(ErrorNo::Deleted);
    std::vector<LinkageRow> rows;
    for (const int eventType : eventTypes)
        rows.push_back({m_device.GetID(), m_elementID, eventType, param});
    if (!m_device.GetManager().GetStore().SaveLinkages(rows))
        return false;
    const std::unique_lock lock(m_device.GetManager().GetMutex());
    for (const int eventType : eventTypes)
        m_params[eventType] = param;
    return true;
}

} // namespace sentrel
