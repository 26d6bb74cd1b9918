#pragma once

#include <cstddef>
#include <cstdint>

// Records that cross to devices byte for byte. Numbers are little-endian, texts are GBK, padded with zeros, and may
// fill their field without a terminator. Fields called "other" are carried unread. Make a record with {}: it is then
// all zero, and its size word of 0 tells that no device has filled it.

// Device clock and log times: local time, no size word.
struct TALV_TIME {
    std::int32_t year; // in full
    std::int32_t month; // 1 to 12
    std::int32_t day;
    std::int32_t hour;
    std::int32_t minute;
    std::int32_t second;
};
static_assert(sizeof(TALV_TIME) == 24);

// The sender of an alarm message.
struct TALV_ALARMER {
    std::uint8_t other1[8];
    std::int32_t userId; // the key for every look-up
    std::uint8_t other2[360];
};
static_assert(sizeof(TALV_ALARMER) == 372 && offsetof(TALV_ALARMER, userId) == 8);

// Configuration records

// Command 100
struct DeviceCfgStruct {
    std::uint32_t size;
    std::uint8_t other1[112];
    std::uint8_t alarmInputs; // local ones
    std::uint8_t alarmOutputs;
    std::uint8_t other2[13];
    std::uint8_t ipChannels;
};
static_assert(sizeof(DeviceCfgStruct) == 132 && offsetof(DeviceCfgStruct, alarmInputs) == 116
    && offsetof(DeviceCfgStruct, alarmOutputs) == 117 && offsetof(DeviceCfgStruct, ipChannels) == 131);

// Commands 1100 and 1101
struct DeviceCfgExStruct {
    std::uint32_t size;
    char name[32];
    std::uint8_t other1[80];
    std::uint8_t alarmInputs; // local ones
    std::uint8_t alarmOutputs;
    std::uint8_t other2[6];
    std::uint8_t analogChannels;
    std::uint8_t firstChannel; // number of the first analog channel
    std::uint8_t other3[5];
    std::uint8_t ipChannels;
    std::uint8_t other4[6];
    std::uint16_t typeCode;
    std::uint8_t other5[40];
};
static_assert(sizeof(DeviceCfgExStruct) == 180 && offsetof(DeviceCfgExStruct, name) == 4
    && offsetof(DeviceCfgExStruct, alarmOutputs) == 117 && offsetof(DeviceCfgExStruct, analogChannels) == 124
    && offsetof(DeviceCfgExStruct, firstChannel) == 125 && offsetof(DeviceCfgExStruct, ipChannels) == 131
    && offsetof(DeviceCfgExStruct, typeCode) == 138);

// An IP device that a recorder or storage server takes channels from.
struct IPDeviceEntryStruct {
    std::uint8_t enabled;
    std::uint8_t other1[3];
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

// Commands 1062 and 1063: one group of 64 IP channels
struct IPChannelCfgStruct {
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

// An alarm input or output of an IP device.
struct IPAlarmEntryStruct {
    std::uint8_t ipDeviceId; // 0: empty
    std::uint8_t number; // on the IP device
    std::uint8_t other[18];
};
static_assert(sizeof(IPAlarmEntryStruct) == 20);

// Command 1050
struct IPAlarmInCfgStruct {
    std::uint32_t size;
    IPAlarmEntryStruct inputs[128]; // entry k is input 32 + k
};
static_assert(sizeof(IPAlarmInCfgStruct) == 2564);

// Command 1052
struct IPAlarmOutCfgStruct {
    std::uint32_t size;
    IPAlarmEntryStruct outputs[64]; // entry k is output 32 + k
};
static_assert(sizeof(IPAlarmOutCfgStruct) == 1284);

// Commands 1026 and 1027
struct AlarmOutCfgStruct {
    std::uint32_t size;
    std::uint8_t other[276];
};
static_assert(sizeof(AlarmOutCfgStruct) == 280);

// Alarms that come from a camera's own sensors. A flag stands for each alarm output and for each channel.
struct PirAlarmStruct {
    char name[32];
    std::uint8_t enabled;
    std::uint8_t other1[3];
    std::uint32_t handling;
    std::uint8_t outputs[96];
    std::uint8_t channels[64];
    std::uint8_t schedule[7][8][4]; // start hour and minute, stop hour and minute
    std::uint8_t other2[1464];
};
static_assert(sizeof(PirAlarmStruct) == 1888 && offsetof(PirAlarmStruct, handling) == 36
    && offsetof(PirAlarmStruct, schedule) == 200);

struct WirelessAlarmStruct {
    char name[32];
    std::uint8_t enabled;
    std::uint8_t id;
    std::uint8_t other1[2];
    std::uint32_t handling;
    std::uint8_t outputs[96];
    std::uint8_t channels[64];
    std::uint8_t other2[32];
};
static_assert(sizeof(WirelessAlarmStruct) == 232 && offsetof(WirelessAlarmStruct, id) == 33
    && offsetof(WirelessAlarmStruct, handling) == 36 && offsetof(WirelessAlarmStruct, channels) == 136);

struct CallHelpAlarmStruct {
    std::uint8_t enabled;
    std::uint8_t other1[3];
    std::uint32_t handling;
    std::uint8_t outputs[96];
    std::uint8_t channels[64];
    std::uint8_t other2[64];
};
static_assert(sizeof(CallHelpAlarmStruct) == 232 && offsetof(CallHelpAlarmStruct, outputs) == 8
    && offsetof(CallHelpAlarmStruct, channels) == 104);

struct AuxAlarmEntryStruct {
    std::uint8_t type; // 1 PIR, 2 wireless, 3 call for help
    std::uint8_t other1[3];
    union {
        PirAlarmStruct pir;
        WirelessAlarmStruct wireless[8];
        CallHelpAlarmStruct callHelp;
    };
    std::uint8_t other2[16];
};
static_assert(sizeof(AuxAlarmEntryStruct) == 1908 && offsetof(AuxAlarmEntryStruct, pir) == 4);

// Commands 3209 and 3210
struct AuxAlarmCfgStruct {
    std::uint32_t size;
    AuxAlarmEntryStruct entries[8];
    std::uint8_t other[64];
};
static_assert(sizeof(AuxAlarmCfgStruct) == 15332);

// Says which item a batch call means.
struct EventChannelCondition {
    std::uint32_t size;
    std::int32_t channel;
    std::uint32_t one; // 1; 0 for commands 5041 and 5040
    std::uint8_t other[64];
};
static_assert(sizeof(EventChannelCondition) == 76);

// Alarm messages. A flag is 1 when set; the flag of a channel stands at its number minus the device's first one.

// Message 0x1100
struct AlarmMessageStruct {
    std::int32_t type;
    std::uint32_t input;
    std::uint8_t other[16];
    std::uint32_t relatedChannels[16];
    std::uint32_t channels[16];
    std::uint32_t disks[16];
};
static_assert(sizeof(AlarmMessageStruct) == 216 && offsetof(AlarmMessageStruct, relatedChannels) == 24
    && offsetof(AlarmMessageStruct, channels) == 88 && offsetof(AlarmMessageStruct, disks) == 152);

// Message 0x4000
struct AlarmMessageV30Struct {
    std::int32_t type;
    std::uint32_t input;
    std::uint8_t other1[96];
    std::uint8_t relatedChannels[64];
    std::uint8_t channels[64];
    std::uint8_t disks[33];
    std::uint8_t other2[3];
};
static_assert(sizeof(AlarmMessageV30Struct) == 268 && offsetof(AlarmMessageV30Struct, relatedChannels) == 104
    && offsetof(AlarmMessageV30Struct, channels) == 168 && offsetof(AlarmMessageV30Struct, disks) == 232);

// Message 0x2820
struct AuxAlarmMessageStruct {
    std::uint32_t size;
    std::int32_t channel; // of a PIR alarm
    std::uint8_t kind; // 1 PIR, 2 wireless, 3 call for help
    std::uint8_t other1[36];
    std::uint8_t wirelessNumber;
    std::uint8_t other2[294];
};
static_assert(sizeof(AuxAlarmMessageStruct) == 340 && offsetof(AuxAlarmMessageStruct, wirelessNumber) == 45);

// Message 0x1104
struct MatrixAlarmMessageStruct {
    std::uint32_t size;
    std::uint8_t kind; // 0 to 8
    std::uint8_t board;
    std::uint8_t other1[2];
    std::uint8_t subsystems[8]; // 0: no entry
    std::int32_t temperature; // degrees times 100
    std::uint8_t mainBoard;
    std::uint8_t other2[3];
    std::uint8_t fans[32];
    std::uint8_t other3[100];
};
static_assert(sizeof(MatrixAlarmMessageStruct) == 156 && offsetof(MatrixAlarmMessageStruct, subsystems) == 8
    && offsetof(MatrixAlarmMessageStruct, temperature) == 16 && offsetof(MatrixAlarmMessageStruct, mainBoard) == 20
    && offsetof(MatrixAlarmMessageStruct, fans) == 24);

// Message 0x1102
struct VcaAlarmMessageStruct {
    std::uint32_t size;
    std::uint8_t other1[44];
    std::int32_t event; // 1 line crossed, 2 area entered, 4 area left, 8 intrusion
    std::uint8_t other2[262];
    std::uint8_t channel;
    std::uint8_t other3[25];
};
static_assert(sizeof(VcaAlarmMessageStruct) == 340 && offsetof(VcaAlarmMessageStruct, event) == 48
    && offsetof(VcaAlarmMessageStruct, channel) == 314);

// Message 0x1112
struct FaceAlarmMessageStruct {
    std::uint32_t size;
    std::uint8_t other1[203];
    std::uint8_t channel;
    std::uint8_t other2[76];
};
static_assert(sizeof(FaceAlarmMessageStruct) == 284 && offsetof(FaceAlarmMessageStruct, channel) == 207);

// Message 0x1130
struct SceneChangeAlarmMessageStruct {
    std::uint32_t size;
    std::uint8_t other1[147];
    std::uint8_t channel;
    std::uint8_t other2[128];
};
static_assert(sizeof(SceneChangeAlarmMessageStruct) == 280 && offsetof(SceneChangeAlarmMessageStruct, channel) == 151);

// Message 0x1150
struct AudioAlarmMessageStruct {
    std::uint32_t size;
    std::uint8_t kind; // 1 input lost, 2 sudden change
    std::uint8_t other1[150];
    std::uint8_t channel;
    std::uint8_t other2[64];
};
static_assert(sizeof(AudioAlarmMessageStruct) == 220 && offsetof(AudioAlarmMessageStruct, channel) == 155);

// Message 0x1151
struct DefocusAlarmMessageStruct {
    std::uint32_t size;
    std::uint8_t other1[147];
    std::uint8_t channel;
    std::uint8_t other2[64];
};
static_assert(sizeof(DefocusAlarmMessageStruct) == 216 && offsetof(DefocusAlarmMessageStruct, channel) == 151);

// Message 0x6000
struct QualityAlarmMessageStruct {
    std::uint32_t size;
    std::int32_t channel;
    std::uint8_t other[56];
};
static_assert(sizeof(QualityAlarmMessageStruct) == 64);
