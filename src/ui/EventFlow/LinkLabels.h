#pragma once

#include "api/records/AlarmPorts.h"
#include "api/records/Channels.h"

#include <QString>

#include <string>

// What alarm outputs and inputs are called in linkage tables.

std::string FormatAlarmOutLinkLabel(int number); // "A->1": a local output, from 1

// Older recorders have a table of 32 channels.
struct IPChannelCfg32Struct {
    struct Entry {
        std::uint8_t other1;
        std::uint8_t deviceId;
        std::uint8_t other2[34];
    };

    std::uint8_t other[9508];
    Entry channels[32];
};
static_assert(sizeof(IPChannelCfg32Struct::Entry) == 36);

// "D5->2": output 2 of the IP device behind IP channel 5; "D5<-2" for an input. Empty when no channel has the device.
std::string FormatIPChannelLinkLabel(const IPChannelCfgStruct& channels, const IPAlarmEntryStruct& entry);
std::string FormatIPChannelLinkLabelIn(const IPChannelCfgStruct& channels, const IPAlarmEntryStruct& entry);
std::string FormatIPChannelLinkLabel32(const IPChannelCfg32Struct& channels, const IPAlarmEntryStruct& entry);
std::string FormatIPChannelLinkLabelIn32(const IPChannelCfg32Struct& channels, const IPAlarmEntryStruct& entry);
// For recorders on which the id of an IP device, 1 to 63, is the number of its channel.
std::string FormatIPChannelLinkLabelDirect(const IPAlarmEntryStruct& entry);
std::string FormatIPChannelLinkLabelInDirect(const IPAlarmEntryStruct& entry);

// A name that fills its field has no end mark.
QString ConvertSdkNameToUnicode(const char (&name)[32], const char* codec);
