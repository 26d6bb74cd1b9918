/*
 * Translates hardware messages into alarms by their type or kind. Both versions of the general
 * message share one template, while auxiliary and matrix messages have their own functions. Each
 * function collects into a fresh AlarmList through the builders, asking the device manager
 * registry where a channel or sensor must be found first. A type that is not handled gives an
 * empty list, so nothing is pushed.
 */
#include "logical/Alarm/DeviceAlarmFactories.h"

#include "logical/Alarm/AlarmBuilders.h"
#include "logical/Entity/DeviceManagerRegistry.h"

#include <algorithm>

namespace sentrel {

namespace {

enum AuxKind { Pir = 1, Wireless = 2, CallForHelp = 3 };

// Turns a message's array into flags of the same length, position by position. Only the value 1
// counts as set: {1, 0, 2} becomes {true, false, false}.
template <class Word, std::size_t Count> AlarmFlags ReadFlags(const Word (&words)[Count])
{
    AlarmFlags flags(Count);
    std::transform(words, words + Count, flags.begin(), [](Word word) { return word == 1; });
    return flags;
}

// The two versions of the message differ in the width and the number of their flags.
template <class Message> AlarmList ProduceByType(const Message& message, int userID)
{
    AlarmList alarms;
    // The type decides which array of the message is read: relatedChannels for a sensor, disks for
    // storage trouble, channels for picture and recording trouble. The last group reads none of
    // them.
    switch (const auto type = Alarm::AlarmType(message.type)) {
    case Alarm::Sensor:
        BuildSensorAlarm(alarms, int(message.input), ReadFlags(message.relatedChannels), userID);
        break;
    case Alarm::HddFull:
    case Alarm::HddUnformatted:
    case Alarm::HddError:
    case Alarm::RaidException:
        BuildHDDAlarm(alarms, ReadFlags(message.disks), userID, type);
        break;
    case Alarm::VideoLost:
    case Alarm::MotionDetection:
    case Alarm::VideoTampering:
    case Alarm::VideoSignalError:
    case Alarm::RecordError:
    case Alarm::ResolutionMismatch:
    case Alarm::VcaDetection:
        BuildChannelAlarms(alarms, ReadFlags(message.channels), userID, type);
        break;
    case Alarm::VideoStandardMismatch:
    case Alarm::IllegalAccess:
    case Alarm::PoePower:
        BuildNoneObjectAlarm(alarms, userID, type);
        break;
    default:
        break;
    }
    return alarms;
}

// Of the sensors that fit, the one of the camera that the message names. If it names none of theirs, the first.
void BuildSensorOfCamera(AlarmList& alarms, const std::vector<AbstractAlarmInputStruct>& sensors,
    const AuxAlarmMessageStruct& message, Alarm::AlarmType type)
{
    // No sensor means no alarm, and front() below needs at least one entry.
    if (sensors.empty())
        return;
    // The message's channel is compared with the sensor's index, not with its AlarmInputNo. With
    // sensors of index 1 and 2, channel 2 picks the second and channel 5 falls back to the first.
    const auto named = std::ranges::find(sensors, message.channel, &AbstractAlarmInputStruct::AlarmInputIndex);
    const AbstractAlarmInputStruct& sensor = named == sensors.end() ? sensors.front() : *named;
    BuildAlarmInputAlarm(alarms, sensor, type);
    const CDeviceManagerRegistry& registry = Rivet::The<CDeviceManagerRegistry>();
    // The sensor's index serves as the channel number here. If the registry finds no such channel,
    // the alarm stays in the list without a related one.
    if (AbstractChannelStruct camera; registry.GetAbstractChannelStruct(camera, sensor.AlarmInputIndex, sensor.UserID))
        alarms.back()->SetRelatedChannels({camera.ChannelID}, {}); // not named beside its own sensor
}

} // namespace

// Types beyond RecordError give an empty list here, even those that ProduceByType would handle for
// the newer message.
AlarmList ProduceAlarm(const AlarmMessageStruct& message, int userID)
{
    // The types after this one came with the second version.
    return message.type <= Alarm::RecordError ? ProduceByType(message, userID) : AlarmList();
}

AlarmList ProduceAlarmV30(const AlarmMessageV30Struct& message, int userID)
{
    return ProduceByType(message, userID);
}

// The kind decides where the alarm is attached: Pir goes to the channel itself, the other two to a
// sensor chosen by BuildSensorOfCamera. An unknown channel or kind yields an empty list.
AlarmList ProduceAUXAlarm(const AuxAlarmMessageStruct& message, int userID)
{
    const CDeviceManagerRegistry& registry = Rivet::The<CDeviceManagerRegistry>();
    AlarmList alarms;
    if (message.kind == Pir) {
        if (AbstractChannelStruct channel; registry.GetAbstractChannelStruct(channel, message.channel, userID))
            BuildChannelAlarm(alarms, channel, Alarm::PirAux);
    } else if (message.kind == Wireless) {
        std::vector<AbstractAlarmInputStruct> sensors;
        registry.FindEncodeElement(sensors, userID);
        // Several sensors may share the number. Of the numbers 1, 2, 2 and a wirelessNumber of 2,
        // both last ones stay, and the camera then decides between them.
        std::erase_if(sensors, [&](const auto& sensor) { return sensor.AlarmInputNo != message.wirelessNumber; });
        BuildSensorOfCamera(alarms, sensors, message, Alarm::WirelessAux);
    } else if (message.kind == CallForHelp) {
        std::vector<AbstractAlarmInputStruct> sensors;
        // No filter by number follows: every sensor that the registry lists here is a candidate.
        registry.GetEncodeElementList(sensors, userID);
        BuildSensorOfCamera(alarms, sensors, message, Alarm::HelpAux);
    }
    return alarms;
}

AlarmList ProduceMatrixAlarm(const MatrixAlarmMessageStruct& message, int userID)
{
    AlarmList alarms;
    // The kind is an offset from BoardRemoved: 0 is BoardRemoved itself. The values after it in
    // Alarm::AlarmType must therefore keep the order of the device's kinds.
    switch (const auto type = Alarm::AlarmType(Alarm::BoardRemoved + message.kind)) {
    case Alarm::BoardRemoved:
    case Alarm::BoardInserted:
        BuildSubBoardAlarm(alarms, userID, type, message.board);
        break;
    case Alarm::TemperatureHigh:
    case Alarm::TemperatureLow:
        // The message carries hundredths of a degree: 4550 becomes 45.5. Dividing by 100.0 keeps
        // the fraction.
        BuildBoardTemperatureAlarm(
            alarms, userID, type, message.mainBoard != 0, message.board, float(message.temperature / 100.0));
        break;
    case Alarm::FanException:
        // A fan's number is its position counted from 1, and its entry merely says whether it
        // failed: {0, 1, 1} gives alarms for fans 2 and 3.
        for (int fan = 1; fan <= std::ssize(message.fans); ++fan) {
            if (message.fans[fan - 1] != 0)
                BuildFanAlarm(alarms, userID, type, fan);
        }
        break;
    case Alarm::SubSystemException:
        // Here the entry itself is the number and 0 an unused place: {3, 0, 7} gives alarms for
        // subsystems 3 and 7.
        for (const int subSystem : message.subsystems) {
            if (subSystem != 0)
                BuildSubSystemAlarm(alarms, userID, type, subSystem);
        }
        break;
    case Alarm::MatrixIllegalAccess:
    case Alarm::FrontPanelException:
        BuildNoneObjectAlarm(alarms, userID, type);
        break;
    default:
        break;
    }
    return alarms;
}

} // namespace sentrel
