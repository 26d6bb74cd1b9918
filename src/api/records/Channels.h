#pragma once

#include "api/records/Record.h"

// Where the channels of a device come from, and of what kind they are.

// An IP device that a recorder or storage server takes channels from.
struct IPDeviceEntryStruct {
    std::uint8_t enabled;
    std::uint8_t cleared[2]; // 0 in an entry that is filled
    std::uint8_t other1;
    char userName[32];
    char password[16];
    char domain[64];
    char address[16];
    char addressV6[128];
    std::uint16_t port;
    std::uint8_t other2[34];
};
static_assert(sizeof(IPDeviceEntryStruct) == 296 && offsetof(IPDeviceEntryStruct, address) == 116
    && offsetof(IPDeviceEntryStruct, port) == 260);

// Where one IP channel has its stream from. The fields hold for kind 0, straight from the IP device.
struct IPStreamEntryStruct {
    std::uint8_t kind;
    std::uint8_t other1[3];
    std::uint8_t enabled;
    std::uint8_t deviceIdLow; // 0: no such channel
    std::uint8_t channel; // on the IP device
    std::uint8_t deviceIdHigh;
    std::uint8_t other2[488];
};
static_assert(sizeof(IPStreamEntryStruct) == 496);

// One group of 64 IP channels.
struct IPChannelCfgStruct {
    static constexpr RecordCommands Commands{.get = 1062, .set = 1063, .scope = RecordScope::Group};

    std::uint32_t size;
    std::uint32_t groups;
    std::uint8_t other1[8];
    std::uint32_t firstIpChannel; // number of the first IP channel
    std::uint8_t other2[64];
    IPDeviceEntryStruct devices[64];
    IPStreamEntryStruct streams[64];
    std::uint8_t other3[20];
};
static_assert(sizeof(IPChannelCfgStruct) == 50792 && offsetof(IPChannelCfgStruct, firstIpChannel) == 16
    && offsetof(IPChannelCfgStruct, devices) == 84 && offsetof(IPChannelCfgStruct, streams) == 19028);

// Only fisheye cameras have it.
struct FisheyeCfgStruct {
    static constexpr RecordCommands Commands{.get = 3211, .scope = RecordScope::Channel};

    std::uint32_t size;
    std::uint8_t other1;
    std::uint8_t mount;
    std::uint8_t other2[62];
};
static_assert(sizeof(FisheyeCfgStruct) == 68 && offsetof(FisheyeCfgStruct, mount) == 5);

// Only the channel that shows all others has it.
struct ZeroChannelCfgStruct {
    static constexpr RecordCommands Commands{.get = 1107, .set = 1106, .scope = RecordScope::Channel};

    std::uint32_t size;
    float a;
    float b;
    std::uint8_t flag1;
    std::uint8_t flag2;
    std::uint8_t other[62];
};
static_assert(sizeof(ZeroChannelCfgStruct) == 76 && offsetof(ZeroChannelCfgStruct, flag1) == 12);
