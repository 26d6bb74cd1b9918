/*
 * Reads and writes one channel's record on the device, keeping no copy between calls; Set writes
 * nothing when its read fails.
 */
#include "SentrelPlayWindow/controller/LiveView/ZeroChannelConfig.h"

#include "api/records/Channels.h"
#include "CapabilitySet/DeviceConfig/ConfigCommands.h"

CZeroChannelConfig::CZeroChannelConfig(int userId, int channel)
    : m_userId(userId)
    , m_channel(channel)
{
}

std::optional<CZeroChannelConfig::Values> CZeroChannelConfig::Get() const
{
    const auto record = DeviceConfig::Read<ZeroChannelCfgStruct>(m_userId, m_channel);
    if (!record)
        return std::nullopt;
    // FlagB implies FlagA: flag1 = 0 with flag2 = 0 gives true for both, flag1 = 1 with flag2 = 1
    // only FlagA.
    return Values{record->a, record->b, record->flag1 == 1 || record->flag2 == 0, record->flag2 == 0};
}

bool CZeroChannelConfig::Set(float a, float b, bool flag) const
{
    auto record = DeviceConfig::Read<ZeroChannelCfgStruct>(m_userId, m_channel);
    if (!record)
        return false;
    record->a = a;
    record->b = b;
    record->flag1 = flag;
    return DeviceConfig::Write(m_userId, m_channel, *record) == 0;
}
