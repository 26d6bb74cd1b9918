#pragma once

#include <cstddef>
#include <cstdint>

// Records that cross to devices byte for byte. Numbers are little-endian, texts are GBK, padded with zeros, and may
// fill their field without a terminator. Fields called "other" are carried unread. Make a record with {}: it is then
// all zero, and its size word of 0 tells that no device has filled it. The configuration records lie in api/records.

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

// Says which item a batch call means.
struct EventChannelCondition {
    std::uint32_t size;
    std::int32_t channel;
    std::uint32_t one; // RecordCommands::conditionWord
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
    std::int32_t channel; // whose sensor it is; 0: none is named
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
