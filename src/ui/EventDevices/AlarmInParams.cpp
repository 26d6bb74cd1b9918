#include "ui/EventDevices/AlarmInParams.h"

#include "CapabilitySet/DeviceConfig/ConfigCommands.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "ui/EventFlow/DeviceReading.h"

#include <algorithm>

std::optional<AlarmInParams> AlarmInParams::ReadWired(const EventConfigTarget& input)
{
    const auto wired = DeviceConfig::Read<AlarmInCfgStruct>(input.userId, input.channel);
    if (!wired)
        return std::nullopt;
    const auto holiday = DeviceConfig::Read<AlarmInHolidayStruct>(input.userId, input.channel);
    if (!holiday && !WasUnsupported())
        return std::nullopt;
    return AlarmInParams{.wired = *wired, .holiday = holiday.value_or(AlarmInHolidayStruct{})};
}

std::optional<AlarmInParams> AlarmInParams::ReadWireless(const EventConfigTarget& input)
{
    const auto sensors = CStreamConfigSDK().GetAuxAlarmCfg(input.userId, input.index);
    if (!sensors)
        return std::nullopt;
    std::optional<AlarmInParams> params;
    for (const AuxAlarmEntryStruct& entry : sensors->entries) { // the last entry that has the id counts
        if (entry.type != AuxAlarmEntryStruct::Wireless)
            continue;
        const auto found = std::ranges::find(entry.wireless, input.channel, &WirelessAlarmStruct::id);
        if (found != std::end(entry.wireless))
            params = AlarmInParams{.wireless = *found};
    }
    RequireSupport(params.has_value());
    return params;
}

std::optional<AlarmInParams> AlarmInParams::ReadCallHelp(const EventConfigTarget& input)
{
    const auto sensors = CStreamConfigSDK().GetAuxAlarmCfg(input.userId, input.index);
    if (!sensors)
        return std::nullopt;
    const auto found = std::ranges::find(sensors->entries, AuxAlarmEntryStruct::CallHelp, &AuxAlarmEntryStruct::type);
    if (!RequireSupport(found != std::end(sensors->entries)))
        return std::nullopt;
    return AlarmInParams{.callHelp = found->callHelp};
}
