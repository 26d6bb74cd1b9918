/*
 * Fills the fields that alarms share; the alarm number, related channels and disk names are no
 * constructor arguments and stay default-constructed until their setters replace them.
 */
#include "logical/Alarm/BaseAlarm.h"

namespace sentrel {

CBaseAlarm::CBaseAlarm(Alarm::AlarmType type, ID deviceID, std::string deviceName, Device::DeviceCategory category,
    std::string pluginID, std::int64_t time)
    : m_type(type)
    , m_deviceID(deviceID)
    , m_deviceName(std::move(deviceName))
    , m_category(category)
    , m_pluginID(std::move(pluginID))
    , m_time(time)
{
}

void CBaseAlarm::SetRelatedChannels(std::vector<ID> ids, std::string names)
{
    m_relatedChannelIDs = std::move(ids);
    m_relatedChannelNames = std::move(names);
}

} // namespace sentrel
