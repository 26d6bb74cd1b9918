/*
 * Turns analysis messages into at most one channel alarm each. The message gives a channel number,
 * which the registry resolves for the log-in, and either its record type or a code inside it
 * decides the alarm type. ProduceForChannel does this for the ProduceEIT overloads, while
 * ProduceVCAAlarm goes its own way and stays silent about unknown channels.
 */
#include "logical/Alarm/SmartAlarmFactories.h"

#include "logical/Alarm/AlarmBuilders.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "platform/rivet/Log.h"

#include <map>
#include <optional>

namespace sentrel {

// An unknown code gives nullopt, which callers take as no alarm.
static std::optional<Alarm::AlarmType> FindType(const std::map<int, Alarm::AlarmType>& types, int code)
{
    const auto found = types.find(code);
    return found == types.end() ? std::nullopt : std::optional(found->second);
}

static bool FindChannel(AbstractChannelStruct& channel, int channelNo, int userID)
{
    return Rivet::The<CDeviceManagerRegistry>().GetAbstractChannelStruct(channel, channelNo, userID);
}

// Looks for the channel before the type, so an unknown channel is logged even when the type is
// empty. A known channel with an empty type gives an empty list without a log line.
static AlarmList ProduceForChannel(int channelNo, int userID, std::optional<Alarm::AlarmType> type)
{
    AlarmList alarms;
    AbstractChannelStruct channel;
    if (!FindChannel(channel, channelNo, userID))
        RIVET_LOG(Error, "[Alarm]", "Faile to GetAbstractChannelStrcut , ChannelNo : %d", channelNo);
    else if (type)
        BuildChannelAlarm(alarms, channel, *type);
    return alarms;
}

AlarmList ProduceVCAAlarm(const VcaAlarmMessageStruct& message, int userID)
{
    // The codes are compared whole, not bit by bit: 4 is VcaExitArea, but 3 matches nothing.
    static const std::map<int, Alarm::AlarmType> types{
        {1, Alarm::VcaTraversePlane}, {2, Alarm::VcaEnterArea}, {4, Alarm::VcaExitArea}, {8, Alarm::VcaIntrusion}};
    AlarmList alarms;
    const auto type = FindType(types, message.event);
    // The type is tested first, so an unknown event never asks the registry.
    if (AbstractChannelStruct channel; type && FindChannel(channel, message.channel, userID))
        BuildChannelAlarm(alarms, channel, *type);
    return alarms;
}

AlarmList ProduceEIT(const FaceAlarmMessageStruct& message, int userID)
{
    return ProduceForChannel(message.channel, userID, Alarm::FaceDetection);
}

AlarmList ProduceEIT(const DefocusAlarmMessageStruct& message, int userID)
{
    return ProduceForChannel(message.channel, userID, Alarm::Defocus);
}

AlarmList ProduceEIT(const SceneChangeAlarmMessageStruct& message, int userID)
{
    return ProduceForChannel(message.channel, userID, Alarm::SceneChange);
}

AlarmList ProduceEIT(const AudioAlarmMessageStruct& message, int userID)
{
    static const std::map<int, Alarm::AlarmType> types{{1, Alarm::AudioException}, {2, Alarm::AudioMutation}};
    // A kind other than 1 or 2 passes an empty type on, and no alarm is built.
    return ProduceForChannel(message.channel, userID, FindType(types, message.kind));
}

AlarmList ProduceEIT(const QualityAlarmMessageStruct& message, int userID)
{
    return ProduceForChannel(message.channel, userID, Alarm::VideoQuality);
}

} // namespace sentrel
