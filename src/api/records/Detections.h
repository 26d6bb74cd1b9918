#pragma once

#include "api/records/Arming.h"

// What a camera finds by analysing picture and sound.

struct DetectionHandleStruct {
    std::uint32_t handling;
    std::uint8_t other1[4];
    std::uint32_t outputCount;
    NumberList<64> outputs; // numbered from 1, but from 0 in VCADetectionParam
    std::uint8_t other2[64];

    static auto GetFields(auto& r) { return FieldList(FieldBits{r.handling}, std::tie(r.outputCount, r.outputs)); }
};
static_assert(sizeof(DetectionHandleStruct) == 332 && offsetof(DetectionHandleStruct, outputs) == 12);

// Channels that record.
struct LinkedChannelsStruct {
    std::uint32_t count;
    NumberList<64> numbers;
};

// Fractions of the picture, from its top left corner.
struct PicturePointStruct {
    float x, y;
};

struct AudioExceptionParam {
    static constexpr RecordCommands Commands{
        .get = 3366, .set = 3367, .scope = RecordScope::Channel, .batchName = "AUDIOEXCEPTIONPARAM"};

    std::uint32_t size;
    std::uint8_t enabled; // for a lost input
    std::uint8_t other1[5];
    std::uint8_t sensitivity; // to a sudden change
    std::uint8_t other2;
    std::uint8_t suddenChangeEnabled;
    std::uint8_t threshold;
    std::uint8_t other3[54];
    ArmWeek schedule;
    DetectionHandleStruct handle;
    std::uint8_t other4[8];
    NumberList<64> channels; // that record
    std::uint8_t other5[32];

    static auto GetFields(auto& r)
    {
        return FieldList(
            r.enabled, r.sensitivity, r.suddenChangeEnabled, r.threshold, r.schedule, r.handle, r.channels);
    }
};
static_assert(sizeof(AudioExceptionParam) == 920 && offsetof(AudioExceptionParam, sensitivity) == 10
    && offsetof(AudioExceptionParam, threshold) == 13 && offsetof(AudioExceptionParam, schedule) == 68
    && offsetof(AudioExceptionParam, handle) == 292 && offsetof(AudioExceptionParam, channels) == 632);

struct DefocusParam {
    static constexpr RecordCommands Commands{
        .get = 3364, .set = 3365, .scope = RecordScope::Channel, .batchName = "DEFOCUSPARAM"};

    std::uint32_t size;
    std::uint8_t enabled;
    std::uint8_t sensitivity;
    std::uint8_t other1[2];
    DetectionHandleStruct handle;
    std::uint8_t other2[24];

    static auto GetFields(auto& r) { return FieldList(r.enabled, r.sensitivity, r.handle); }
};
static_assert(sizeof(DefocusParam) == 364 && offsetof(DefocusParam, handle) == 8);

struct FaceDetectParam {
    static constexpr RecordCommands Commands{
        .get = 3352, .set = 3353, .scope = RecordScope::Channel, .batchName = "FACE_DETECT"};

    std::uint32_t size;
    std::uint8_t enabled;
    std::uint8_t sensitivity;
    std::uint8_t showsAnalysis;
    std::uint8_t other1;
    DetectionHandleStruct handle;
    ArmWeek schedule;
    std::uint8_t other2[4];
    LinkedChannelsStruct channels;
    std::uint8_t other3[64];

    static auto GetFields(auto& r)
    {
        return FieldList(r.enabled, r.sensitivity, r.showsAnalysis, r.handle, r.schedule, r.channels);
    }
};
static_assert(sizeof(FaceDetectParam) == 892 && offsetof(FaceDetectParam, handle) == 8
    && offsetof(FaceDetectParam, schedule) == 340 && offsetof(FaceDetectParam, channels) == 568);

struct CrossingLineStruct {
    enum Direction : std::uint32_t { BothWays = 0, AToB = 1, BToA = 2 };

    PicturePointStruct start, end;
    std::uint32_t direction;
    std::uint8_t sensitivity;
    std::uint8_t other[39];

    static auto GetFields(auto& r) { return FieldList(std::tie(r.start, r.end, r.direction), r.sensitivity); }
};
static_assert(sizeof(CrossingLineStruct) == 60 && offsetof(CrossingLineStruct, sensitivity) == 20);

// Line crossing
struct TraversePlaneParam {
    static constexpr RecordCommands Commands{
        .get = 3360, .set = 3361, .scope = RecordScope::Channel, .batchName = "TRAVERSE_PLANE_DETECTION"};

    std::uint32_t size;
    std::uint8_t enabled;
    std::uint8_t dualVca;
    std::uint8_t other1[2];
    CrossingLineStruct lines[8];
    ArmWeek schedule;
    DetectionHandleStruct handle;
    std::uint8_t other2[4];
    LinkedChannelsStruct channels;
    std::uint8_t other3[132];

    static auto GetFields(auto& r)
    {
        return FieldList(r.enabled, r.dualVca, r.lines, r.schedule, r.handle, r.channels);
    }
};
static_assert(sizeof(TraversePlaneParam) == 1440 && offsetof(TraversePlaneParam, schedule) == 488
    && offsetof(TraversePlaneParam, handle) == 712 && offsetof(TraversePlaneParam, channels) == 1048);

struct IntrusionRegionStruct {
    std::uint32_t pointCount;
    std::array<PicturePointStruct, 10> points;
    std::uint16_t duration; // seconds
    std::uint8_t sensitivity;
    std::uint8_t rate; // percent
    std::uint8_t other[4];

    static auto GetFields(auto& r)
    {
        return FieldList(std::tie(r.pointCount, r.points), r.duration, r.sensitivity, r.rate);
    }
};
static_assert(sizeof(IntrusionRegionStruct) == 92 && offsetof(IntrusionRegionStruct, duration) == 84);

// Intrusion
struct FieldDetectionParam {
    static constexpr RecordCommands Commands{
        .get = 3362, .set = 3363, .scope = RecordScope::Channel, .batchName = "FIELD_DETECTION"};

    std::uint32_t size;
    std::uint8_t enabled;
    std::uint8_t dualVca;
    std::uint8_t other1[2];
    IntrusionRegionStruct regions[8];
    ArmWeek schedule;
    DetectionHandleStruct handle;
    std::uint8_t other2[4];
    LinkedChannelsStruct channels;
    std::uint8_t other3[132];

    static auto GetFields(auto& r)
    {
        return FieldList(r.enabled, r.dualVca, r.regions, r.schedule, r.handle, r.channels);
    }
};
static_assert(sizeof(FieldDetectionParam) == 1696 && offsetof(FieldDetectionParam, schedule) == 744
    && offsetof(FieldDetectionParam, handle) == 968 && offsetof(FieldDetectionParam, channels) == 1304);

struct SceneChangeParam {
    static constexpr RecordCommands Commands{
        .get = 3356, .set = 3357, .scope = RecordScope::Channel, .batchName = "SceneChange"};

    std::uint32_t size;
    std::uint8_t enabled;
    std::uint8_t sensitivity;
    std::uint8_t other1[2];
    ArmWeek schedule;
    DetectionHandleStruct handle;
    std::uint8_t other2[4];
    LinkedChannelsStruct channels;
    std::uint8_t other3[128];

    static auto GetFields(auto& r) { return FieldList(r.enabled, r.sensitivity, r.schedule, r.handle, r.channels); }
};
static_assert(sizeof(SceneChangeParam) == 956 && offsetof(SceneChangeParam, handle) == 232
    && offsetof(SceneChangeParam, channels) == 568);

struct VCADetectionParam {
    static constexpr RecordCommands Commands{.get = 5041,
        .set = 5040,
        .scope = RecordScope::Channel,
        .batchName = "VCA_DETION_PARAM",
        .conditionWord = 0,
        .setLogsItem = true};

    std::uint32_t size;
    std::uint8_t enabled;
    std::uint8_t other1[3];
    ArmWeek schedule;
    DetectionHandleStruct handle;
    std::uint8_t other2[4];
    LinkedChannelsStruct channels;
    std::uint8_t other3[640];

    static auto GetFields(auto& r) { return FieldList(r.enabled, r.schedule, r.handle, r.channels); }
};
static_assert(sizeof(VCADetectionParam) == 1468 && offsetof(VCADetectionParam, handle) == 232
    && offsetof(VCADetectionParam, channels) == 568);
