#include "logical/Alarm/AlarmBuilders.h"

#include "logical/Entity/DeviceManagerRegistry.h"
#include "logical/System/FloatToString.h"

#include <ctime>

namespace sentrel {

std::string g_strMainBoard;
std::string g_strBoard;
std::string g_strSubSystem;
std::string g_strFan;

static const CDeviceManagerRegistry& Registry()
{
    return Rivet::The<CDeviceManagerRegistry>();
}

// The sender is the record of a device or of one of its elements.
template <class Record, class Sender, class... Object>
static CBaseAlarm& Append(AlarmList& alarms, Alarm::AlarmType type, const Sender& sender, const Object&... object)
{
    return *alarms.emplace_back(std::make_unique<Record>(type, sender.DeviceID, sender.DeviceName,
        Device::DeviceCategory(sender.DeviceCategory), sender.PID, std::time(nullptr), object...));
}

// Null when nobody knows the user id.
template <class Record, class... Object>
static CBaseAlarm* AppendForDevice(AlarmList& alarms, int userID, Alarm::AlarmType type, const Object&... object)
{
    AbstractDeviceStruct device;
    return Registry().FindDeviceStruct(device, userID) ? &Append<Record>(alarms, type, device, object...) : nullptr;
}

static void AppendName(std::string& names, const std::string& name)
{
    names += names.empty() ? name : ' ' + name;
}

// The walk ends at the zero channel and at the first channel for which the message has no flag.
static std::vector<const AbstractChannelStruct*> SelectFlagged(
    const std::vector<AbstractChannelStruct>& channels, const AlarmFlags& flags)
{
    std::vector<const AbstractChannelStruct*> flagged;
    for (const AbstractChannelStruct& channel : channels) {
        const std::int64_t index = std::int64_t(channel.ChannelNo) - channel.FirstChannelNo;
        if (channel.ChannelType == ChannelKind::Zero || index < 0 || index >= std::ssize(flags))
            break;
        if (flags[std::size_t(index)])
            flagged.push_back(&channel);
    }
    return flagged;
}

static std::string MakeHDDNames(const AlarmFlags& disks)
{
    std::string names;
    for (std::size_t disk = 0; disk < disks.size(); ++disk) {
        if (disks[disk])
            AppendName(names, "HDD" + std::to_string(disk + 1));
    }
    return names;
}

void BuildChannelAlarm(AlarmList& alarms, const AbstractChannelStruct& channel, Alarm::AlarmType type)
{
    Append<CChannelAlarm>(alarms, type, channel, channel.ChannelID, channel.ChannelName);
}

void BuildAlarmInputAlarm(AlarmList& alarms, const AbstractAlarmInputStruct& input, Alarm::AlarmType type)
{
    Append<CAlarmInputAlarm>(alarms, type, input, input.AlarmInputID, input.AlarmInputName);
}

void BuildSensorAlarm(AlarmList& alarms, int inputNo, const AlarmFlags& relatedChannels, int userID)
{
    AbstractAlarmInputStruct input;
    if (!Registry().FindElementStruct(input, inputNo, userID))
        return;
    // A decoder has inputs too, but no channels to ask for.
    const bool isDecoder =
        input.DeviceCategory == Device::DecodingDevice || input.DeviceCategory == Device::DecodeSubsystem;
    std::vector<AbstractChannelStruct> channels;
    if (!isDecoder && !Registry().GetChannelListByDevice(channels, input.DeviceID, input.PID))
        return;

    std::vector<ID> ids;
    std::string names;
    for (const AbstractChannelStruct* channel : SelectFlagged(channels, relatedChannels)) {
        ids.push_back(channel->ChannelID);
        AppendName(names, channel->ChannelName);
    }
    BuildAlarmInputAlarm(alarms, input, Alarm::Sensor);
    alarms.back()->SetRelatedChannels(std::move(ids), std::move(names));
}

void BuildChannelAlarms(AlarmList& alarms, const AlarmFlags& flags, int userID, Alarm::AlarmType type)
{
    std::vector<AbstractChannelStruct> channels;
    Registry().GetChannelListByUserID(channels, userID);
    for (const AbstractChannelStruct* channel : SelectFlagged(channels, flags))
        BuildChannelAlarm(alarms, *channel, type);
}

void BuildHDDAlarm(AlarmList& alarms, const AlarmFlags& disks, int userID, Alarm::AlarmType type)
{
    if (CBaseAlarm* alarm = AppendForDevice<CNoneObjectAlarm>(alarms, userID, type))
        alarm->SetRelatedHDDNames(MakeHDDNames(disks));
}

void BuildNoneObjectAlarm(AlarmList& alarms, int userID, Alarm::AlarmType type)
{
    AppendForDevice<CNoneObjectAlarm>(alarms, userID, type);
}

void BuildSubBoardAlarm(AlarmList& alarms, int userID, Alarm::AlarmType type, int board)
{
    AppendForDevice<CSubBoardAlarm>(alarms, userID, type, board, g_strBoard + std::to_string(board));
}

void BuildBoardTemperatureAlarm(
    AlarmList& alarms, int userID, Alarm::AlarmType type, bool isMainBoard, int board, float degrees)
{
    const std::string name = isMainBoard ? g_strMainBoard : g_strBoard + std::to_string(board);
    AppendForDevice<CSubBoardAlarm>(alarms, userID, type, board, name + '(' + FloatToString(degrees) + ')');
}

void BuildFanAlarm(AlarmList& alarms, int userID, Alarm::AlarmType type, int fan)
{
    AppendForDevice<CFanAlarm>(alarms, userID, type, fan, g_strFan + std::to_string(fan));
}

void BuildSubSystemAlarm(AlarmList& alarms, int userID, Alarm::AlarmType type, int subSystem)
{
    AppendForDevice<CSubSystemAlarm>(alarms, userID, type, subSystem, g_strSubSystem + std::to_string(subSystem));
}

} // namespace sentrel
