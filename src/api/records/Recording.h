#pragma once

#include "api/records/Arming.h"

// When a channel records or takes pictures, and onto which disk.

struct RecordSegmentStruct {
    ScheduleSegmentStruct time;
    std::uint8_t type;
    std::uint8_t reserved[3];
};
using RecordDay = std::array<RecordSegmentStruct, 8>;
using RecordWeek = std::array<RecordDay, 7>;
static_assert(sizeof(RecordWeek) == 448);

struct RecordAllDayStruct {
    std::uint16_t enabled; // the segments of this day don't count
    std::uint8_t type;
    std::uint8_t reserved;
};

// Also of a storage server's channel.
struct RecordCfgStruct {
    static constexpr RecordCommands Commands{.get = 1004, .set = 1005, .scope = RecordScope::Channel};

    std::uint32_t size;
    std::uint32_t enabled;
    std::array<RecordAllDayStruct, 7> allDay;
    RecordWeek schedule;
    std::uint32_t postRecord; // codes of times
    std::uint32_t preRecord;
    std::uint32_t keepDays;
    std::uint8_t redundant;
    std::uint8_t withAudio;
    std::uint8_t other[10];

    static auto GetFields(auto& r)
    {
        return FieldList(
            r.enabled, std::tie(r.allDay, r.schedule), r.postRecord, r.preRecord, r.keepDays, r.redundant, r.withAudio);
    }
};
static_assert(sizeof(RecordCfgStruct) == 508 && offsetof(RecordCfgStruct, schedule) == 36
    && offsetof(RecordCfgStruct, postRecord) == 484 && offsetof(RecordCfgStruct, redundant) == 496);

struct HolidayRecordCfgStruct {
    static constexpr RecordCommands Commands{
        .get = 1252, .set = 1253, .scope = RecordScope::Channel, .setTellsCode = true};

    std::uint32_t size;
    RecordAllDayStruct allDay;
    RecordDay day;
    std::uint8_t other[20];

    static auto GetFields(auto& r) { return FieldList(std::tie(r.allDay, r.day)); }
};
static_assert(sizeof(HolidayRecordCfgStruct) == 92 && offsetof(HolidayRecordCfgStruct, day) == 8);

struct CabacCfgStruct {
    static constexpr RecordCommands Commands{.get = 6118, .set = 6119, .scope = RecordScope::Channel};

    std::uint32_t size;
    std::uint8_t enabled;
    std::uint8_t other[31];

    static auto GetFields(auto& r) { return FieldList(r.enabled); }
};
static_assert(sizeof(CabacCfgStruct) == 36);

struct SnapshotAllDayStruct {
    std::uint8_t enabled;
    std::uint8_t type;
    std::uint8_t reserved[2];
};

struct SnapshotScheduleCfgStruct {
    static constexpr RecordCommands Commands{.get = 1282, .set = 1283, .scope = RecordScope::Channel};

    std::uint32_t size;
    std::uint8_t enabled;
    std::uint8_t other1[3];
    std::array<SnapshotAllDayStruct, 7> allDay;
    RecordWeek schedule;
    SnapshotAllDayStruct holidayAllDay;
    RecordDay holiday;
    std::uint8_t other2[44];

    static auto GetFields(auto& r)
    {
        return FieldList(r.enabled, std::tie(r.allDay, r.schedule), std::tie(r.holidayAllDay, r.holiday));
    }
};
static_assert(sizeof(SnapshotScheduleCfgStruct) == 596 && offsetof(SnapshotScheduleCfgStruct, schedule) == 36
    && offsetof(SnapshotScheduleCfgStruct, holiday) == 488);

struct CaptureStruct {
    std::uint16_t resolution; // a code
    std::uint16_t quality; // 0, the best, to 2
    std::uint32_t interval; // 0: off
    std::uint8_t other[12];

    static auto GetFields(auto& r) { return FieldList(r.resolution, r.quality, r.interval); }
};

struct SnapshotCfgStruct {
    static constexpr RecordCommands Commands{.get = 1280, .set = 1281, .scope = RecordScope::Channel};

    std::uint32_t size;
    CaptureStruct continuous;
    CaptureStruct event;
    std::uint8_t other1[1716];
    std::uint8_t picturesPerEvent;
    std::uint8_t other2[79];

    static auto GetFields(auto& r) { return FieldList(r.continuous, r.event, r.picturesPerEvent); }
};
static_assert(sizeof(SnapshotCfgStruct) == 1840 && offsetof(SnapshotCfgStruct, event) == 24
    && offsetof(SnapshotCfgStruct, picturesPerEvent) == 1760);

struct HardDiskStruct {
    std::uint32_t number;
    std::uint8_t other[140];
};

struct HardDiskCfgStruct {
    static constexpr RecordCommands Commands{.get = 1054, .set = 1055};

    std::uint32_t size;
    std::uint32_t count;
    HardDiskStruct disks[33];
};
static_assert(sizeof(HardDiskCfgStruct) == 4760);

struct CVRRecordChannelStruct {
    std::uint8_t valid;
    std::uint8_t other1;
    std::uint16_t channel;
    std::uint32_t disk;
    std::uint8_t other2[8];
};

// Of storage servers that have a disk for each channel.
struct CVRRecordChannelInfoStruct {
    static constexpr RecordCommands Commands{.get = 6013, .set = 6014, .scope = RecordScope::Group};

    std::uint32_t size;
    CVRRecordChannelStruct channels[64];

    static auto GetFields(auto& r) { return FieldList(r.channels); }
};
static_assert(sizeof(CVRRecordChannelInfoStruct) == 1028);
