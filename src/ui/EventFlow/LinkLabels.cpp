/*
 * Builds the short labels of alarm outputs and inputs for linkage tables. The public functions
 * differ only in the arrow and in how the channel is found: by the place of the device's id in one
 * of two channel tables, or by taking the id itself as the channel. They share two helpers, which
 * return an empty string when there is no channel to name.
 */
#include "ui/EventFlow/LinkLabels.h"

#include "platform/toolkit/Text.h"

#include <cstring>

namespace {

constexpr char Out[] = "->";
constexpr char In[] = "<-";
constexpr int HighestDirectId = 63;

std::string Label(int channel, const char* arrow, const IPAlarmEntryStruct& entry)
{
    return "D" + std::to_string(channel) + arrow + std::to_string(entry.number);
}

// The channel is the place of the first entry with the device's id, counted from 1: a device found
// at index 4 with entry number 2 gives "D5->2".
std::string LabelByTable(const auto& table, auto deviceId, const char* arrow, const IPAlarmEntryStruct& entry)
{
    const auto found = std::ranges::find(table, entry.ipDeviceId, deviceId);
    // Id 0 stands for no device. Without this test it would match the first table entry whose own
    // id is 0.
    if (entry.ipDeviceId == 0 || found == std::end(table))
        return {};
    return Label(int(found - std::begin(table)) + 1, arrow, entry);
}

std::string LabelById(const char* arrow, const IPAlarmEntryStruct& entry)
{
    return entry.ipDeviceId == 0 || entry.ipDeviceId > HighestDirectId ? "" : Label(entry.ipDeviceId, arrow, entry);
}

} // namespace

std::string FormatAlarmOutLinkLabel(int number)
{
    return "A->" + std::to_string(number);
}

std::string FormatIPChannelLinkLabel(const IPChannelCfgStruct& channels, const IPAlarmEntryStruct& entry)
{
    return LabelByTable(channels.streams, &IPStreamEntryStruct::deviceIdLow, Out, entry);
}

std::string FormatIPChannelLinkLabelIn(const IPChannelCfgStruct& channels, const IPAlarmEntryStruct& entry)
{
    return LabelByTable(channels.streams, &IPStreamEntryStruct::deviceIdLow, In, entry);
}

std::string FormatIPChannelLinkLabel32(const IPChannelCfg32Struct& channels, const IPAlarmEntryStruct& entry)
{
    return LabelByTable(channels.channels, &IPChannelCfg32Struct::Entry::deviceId, Out, entry);
}

std::string FormatIPChannelLinkLabelIn32(const IPChannelCfg32Struct& channels, const IPAlarmEntryStruct& entry)
{
    return LabelByTable(channels.channels, &IPChannelCfg32Struct::Entry::deviceId, In, entry);
}

std::string FormatIPChannelLinkLabelDirect(const IPAlarmEntryStruct& entry)
{
    return LabelById(Out, entry);
}

std::string FormatIPChannelLinkLabelInDirect(const IPAlarmEntryStruct& entry)
{
    return LabelById(In, entry);
}

QString ConvertSdkNameToUnicode(const char (&name)[32], const char* codec)
{
    // The length is capped at the field's 32 bytes, so reading stops there even when no zero byte
    // follows.
    return SentrelGUIToolkit::ConvertToUnicode(std::string(name, strnlen(name, sizeof name)), codec);
}
