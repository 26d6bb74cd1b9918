#pragma once

#include "api/records/Channels.h"

// What the bytes of an IPStreamEntryStruct mean when its kind is not 0.

struct IPAddressStruct {
    char v4[16];
    char v6[128];
};

struct StreamLoginStruct {
    char userName[32];
    char password[16];
};

struct MediaServerStreamStruct {
    static constexpr std::uint8_t Kind = 1;
    static constexpr std::size_t UsedBytes = 492; // from the fifth on

    std::uint8_t kind;
    std::uint8_t other1[7];
    std::uint8_t enabled;
    std::uint8_t other2[3];
    IPAddressStruct mediaServer;
    std::uint16_t mediaServerPort;
    std::uint8_t mediaServerProtocol;
    std::uint8_t other3[69];
    IPAddressStruct device;
    std::uint16_t devicePort;
    std::uint8_t channel;
    std::uint8_t protocolType;
    std::uint8_t streamType;
    std::uint8_t cleared;
    std::uint8_t other4[6];
    char deviceDomain[64];
    StreamLoginStruct login;
};
static_assert(sizeof(MediaServerStreamStruct) == 496 && offsetof(MediaServerStreamStruct, mediaServer) == 12
    && offsetof(MediaServerStreamStruct, device) == 228 && offsetof(MediaServerStreamStruct, deviceDomain) == 384);

struct AddressServerStreamStruct {
    static constexpr std::uint8_t Kind = 2;
    static constexpr std::size_t UsedBytes = 298;

    std::uint8_t kind;
    std::uint8_t other1[3];
    std::uint8_t enabled;
    std::uint8_t other2[3];
    IPAddressStruct server;
    std::uint16_t serverPort;
    std::uint16_t nameLength;
    char name[32];
    std::uint16_t serialLength;
    std::uint8_t other3[4];
    char serial[48];
    StreamLoginStruct login;
    std::uint8_t channel;
    std::uint8_t other4[205];
};
static_assert(sizeof(AddressServerStreamStruct) == 496 && offsetof(AddressServerStreamStruct, name) == 156
    && offsetof(AddressServerStreamStruct, serial) == 194 && offsetof(AddressServerStreamStruct, channel) == 290);

// From a stream media server, which finds the device through an address server.
struct BothServersStreamStruct {
    static constexpr std::uint8_t Kind = 3;
    static constexpr std::size_t UsedBytes = 440;

    std::uint8_t kind;
    std::uint8_t other1[3];
    std::uint8_t enabled;
    std::uint8_t other2[3];
    IPAddressStruct mediaServer;
    std::uint16_t mediaServerPort;
    std::uint8_t mediaServerProtocol;
    std::uint8_t other3;
    IPAddressStruct server;
    std::uint16_t serverPort;
    std::uint8_t other4[2];
    char name[32];
    std::uint16_t nameLength;
    std::uint16_t serialLength;
    char serial[48];
    StreamLoginStruct login;
    std::uint16_t devicePort;
    std::uint8_t other5[2];
    std::uint8_t channel;
    std::uint8_t protocolType;
    std::uint8_t streamType;
    std::uint8_t cleared;
    std::uint8_t other6[52];
};
static_assert(sizeof(BothServersStreamStruct) == 496 && offsetof(BothServersStreamStruct, server) == 156
    && offsetof(BothServersStreamStruct, name) == 304 && offsetof(BothServersStreamStruct, login) == 388
    && offsetof(BothServersStreamStruct, channel) == 440);

struct DomainServerStreamStruct {
    static constexpr std::uint8_t Kind = 5;
    static constexpr std::size_t UsedBytes = 216;

    std::uint8_t kind;
    std::uint8_t other1[3];
    std::uint8_t enabled;
    std::uint8_t other2[3];
    char server[64];
    std::uint16_t serverPort;
    std::uint16_t nameLength;
    char name[32];
    std::uint16_t serialLength;
    std::uint8_t other3[2];
    char serial[48];
    StreamLoginStruct login;
    std::uint8_t channel;
    std::uint8_t other4[287];
};
static_assert(sizeof(DomainServerStreamStruct) == 496 && offsetof(DomainServerStreamStruct, name) == 76
    && offsetof(DomainServerStreamStruct, serial) == 112 && offsetof(DomainServerStreamStruct, channel) == 208);

// The types that storage servers tell at a login.
namespace StorageServerType {
enum : int {
    Plain = 202, // 64 channels, which may share an IP device
    DiskPerChannel = 203, // each channel has a disk, and the IP device entry at its own place
    SharedNumbers = 2213, // IP devices are numbered across all groups
};
}
