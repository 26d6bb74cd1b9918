#pragma once

#include "CapabilitySet/Codes.h"
#include "CapabilitySet/Elements.h"

namespace CapabilitySet {

struct VideoResolutionEntryOfRA {
    bool valid = false;
    unsigned Index = -1;
    std::string Name, Resolution;
    std::vector<int> VideoFrameRate, VideoFrameRateN;
    RangeOrListElement VideoBitrate;

    void Parse(Node first);
};

struct PlayConvertOfRA {
    bool valid = false;
    RangeListElement VideoEncodeType, VideoEncodeEfficiency;
    bool VideoCabac = false;
    std::vector<VideoResolutionEntryOfRA> VideoResolutionList;
    RangeListElement IntervalBPFrame;
    unsigned EFrame = 0;

    void Parse(Node first);
};

struct AlertLineOfRA {
    bool valid = false;
    int id = 0;
    std::vector<CrossDirection> crossDirection;
    MinMaxElement sensitivityLevel;

    void Parse(Node first);
};

struct TraversingVirtualPlaneOfRA {
    bool valid = false;
    unsigned alertlineNum = 0;
    std::vector<AlertLineOfRA> alertLines;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;

    void Parse(Node first);
};

struct IntrusionRegionOfRA {
    bool valid = false;
    int id = 0;
    MinMaxElement regionNum, duration, sensitivityLevel, rate;

    void Parse(Node first);
};

struct FieldDetectionOfRA {
    bool valid = false;
    unsigned intrusiongionNum = 0;
    std::vector<IntrusionRegionOfRA> regions;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;

    void Parse(Node first);
};

struct PlayBackOfRA {
    bool valid = false;
    MinMaxElement controlSpeed;
    bool playBackReverseByName = false, playBackReverseByTime = false, playbackBackupRecordAbility = false;
    bool supportInvalidChannelPlaybackByName = false, supportInvalidChannelPlaybackByTime = false;
    PlayConvertOfRA PlayConvert;
    TraversingVirtualPlaneOfRA TraversingVirtualPlane;
    FieldDetectionOfRA FieldDetection;

    void Parse(Node first);
};

// How a device records and plays back.
struct RecordAbility {
    bool valid = false;
    bool Label = false, CmdTriggerRecord = false, PackRecord = false;
    unsigned RecordScheduleNum = 0; // segments of a day's schedule
    bool MonthlyDistribution = false, monthlyDistributionAndRecodeType = false, DailyDistribution = false;
    bool findWithATMCond = false;
    PlayBackOfRA PlayBack;

    RecordAbility() = default;
    explicit RecordAbility(const std::string& text) { Parse(text); }
    // False when the text is no such document; the record then stays as it was.
    bool Parse(const std::string& text);

    // Asks the device. Blocks; the record is empty after a failure.
    static bool GetRecordAbility(RecordAbility& record, unsigned& error, int userId);
};

} // namespace CapabilitySet
