#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

// Finds devices on the LAN and changes them without a log-in. Any thread, but not from inside the callback.

struct FoundDeviceStruct {
    enum Kind : std::int32_t {
        CameOnLine = 1,
        Changed = 2,
        WentOffLine = 3, // only the serial number holds
        Answer = 4, // to an inquiry
    };

    char other1[12];
    char serialNo[48];
    char mac[20];
    char address[16];
    char mask[16];
    std::uint32_t typeCode;
    std::uint32_t port;
    char other2[8];
    char softwareVersion[48];
    char secondVersion[48];
    char startTime[48];
    std::int32_t kind;
    char typeText[48];
    char gateway[16];
    char other3[95];
    std::uint8_t hasGateway;
};
static_assert(sizeof(FoundDeviceStruct) == 436 && offsetof(FoundDeviceStruct, typeCode) == 112
    && offsetof(FoundDeviceStruct, softwareVersion) == 128 && offsetof(FoundDeviceStruct, kind) == 272
    && offsetof(FoundDeviceStruct, gateway) == 324);

struct OnlineDeviceInfo {
    char serialNo[64] = {};
    char mac[20] = {};
    char address[20] = {};
    char mask[20] = {};
    char gateway[16] = {};
    char other1[92] = {};
    char softwareVersion[20] = {};
    char secondVersion[20] = {};
    char startTime[24] = {};
    char typeText[24] = {};
    std::uint32_t typeCode = 0;
    std::uint32_t port = 0;
    std::uint32_t other2[2] = {};
    std::uint8_t onLine = 1;
    std::uint8_t other3[2] = {};
    std::uint8_t hasGateway = 0; // the gateway may be shown and changed
};
static_assert(sizeof(OnlineDeviceInfo) == 340 && offsetof(OnlineDeviceInfo, gateway) == 124
    && offsetof(OnlineDeviceInfo, softwareVersion) == 232 && offsetof(OnlineDeviceInfo, port) == 324
    && offsetof(OnlineDeviceInfo, onLine) == 336);

struct OnlineDeviceNetParam {
    char address[16] = {};
    char mask[16] = {};
    char gateway[16] = {};
    char other1[256] = {};
    std::uint16_t port = 0;
    char other2[130] = {};
};
static_assert(sizeof(OnlineDeviceNetParam) == 436 && offsetof(OnlineDeviceNetParam, port) == 304);

namespace Findu {

// Up to the terminator or the width: a text from the network may lack the first.
template <std::size_t Width> std::string TextOf(const char (&field)[Width])
{
    return {field, std::find(field, field + Width, '\0')};
}

// False: the text was cut to leave room for its terminator.
template <std::size_t Width> bool SetText(char (&field)[Width], std::string_view text)
{
    std::fill(field + text.copy(field, Width - 1), field + Width, '\0');
    return text.size() < Width;
}

} // namespace Findu

// Called on the library's thread. The record lives during the call.
using FINDU_CALLBACK = void (*)(const FoundDeviceStruct* device, void* user);

inline constexpr int FINDU_SUCCESS = 1; // every other answer is a failure

// The user is told of devices from now on, once however often it has started. It begins with an inquiry.
int FINDU_Start_V30(FINDU_CALLBACK callback, int, void* user);
// No callback to this user runs or follows when it returns. Null stops all.
int FINDU_Stop(void* user = nullptr);
// Reports every device on line to all who listen, as the library does every 15 s.
int FINDU_SendInquiry();

// With its reset code, the device of this serial number gets its first password back.
int FINDU_ResetDefaultPasswd(OnlineDeviceInfo* device, const char* password);
// An empty text keeps the present value. The change is reported within a second.
int FINDU_ModifyDeviceNetParam(const char* mac, const char* password, OnlineDeviceNetParam* values);
