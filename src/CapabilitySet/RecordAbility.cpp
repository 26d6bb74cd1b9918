#include "CapabilitySet/RecordAbility.h"

#include "CapabilitySet/private/AbilityRequest.h"
#include "CapabilitySet/private/Document.h"
#include "CapabilitySet/private/ElementReader.h"

namespace CapabilitySet {

void VideoResolutionEntryOfRA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(Index, Name, Resolution, VideoFrameRate, VideoFrameRateN, VideoBitrate));
}

void PlayConvertOfRA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(VideoEncodeType, VideoEncodeEfficiency, VideoCabac));
    if (const Node list = in.Take("VideoResolutionList")) {
        CElementReader entries(CElementReader::GetFirstChild(list), valid);
        while (const Node entry = entries.Take("VideoResolutionEntry")) {
            VideoResolutionList.emplace_back().Parse(CElementReader::GetFirstChild(entry));
            entries.SetValid(true); // an empty entry counts too
        }
    }
    in.Read(FIELDS(IntervalBPFrame, EFrame));
}

void AlertLineOfRA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(id, crossDirection, sensitivityLevel));
}

void TraversingVirtualPlaneOfRA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(alertlineNum));
    in.ReadAll("AlertLine", alertLines);
    in.Read(FIELDS(alarmHandleType));
}

void IntrusionRegionOfRA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(id, regionNum, duration, sensitivityLevel, rate));
}

void FieldDetectionOfRA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(intrusiongionNum));
    in.ReadAll("Intrusiongion", regions);
    in.Read(FIELDS(alarmHandleType));
}

void PlayBackOfRA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(controlSpeed));
    in.Read("playBackReverseByName", TextFlag{playBackReverseByName});
    in.Read("playBackReverseByTime", TextFlag{playBackReverseByTime});
    in.Read("playbackBackupRecordAbility", TextFlag{playbackBackupRecordAbility});
    in.Read("supportInvalidChannelPlaybackByName", TextFlag{supportInvalidChannelPlaybackByName});
    in.Read("supportInvalidChannelPlaybackByTime", TextFlag{supportInvalidChannelPlaybackByTime});
    in.Read(FIELDS(PlayConvert, TraversingVirtualPlane, FieldDetection));
}

bool RecordAbility::Parse(const std::string& text)
{
    const CDocument document(text, "RecordAbility");
    CElementReader in(document.GetFirst(), valid);
    in.Read("Label", TextFlag{Label});
    in.Read("CmdTriggerRecord", TextFlag{CmdTriggerRecord});
    in.Read("PackRecord", TextFlag{PackRecord});
    in.Read(FIELDS(RecordScheduleNum));
    in.Read("MonthlyDistribution", TextFlag{MonthlyDistribution});
    in.Read("monthlyDistributionAndRecodeType", TextFlag{monthlyDistributionAndRecodeType});
    in.Read("DailyDistribution", TextFlag{DailyDistribution});
    in.Read("findWithATMCond", TextFlag{findWithATMCond});
    in.Read(FIELDS(PlayBack));
    return document.IsUsable();
}

bool RecordAbility::GetRecordAbility(RecordAbility& record, unsigned& error, int userId)
{
    error = 0;
    return Fetch({.record = "RecordAbility", .type = 17, .maximum = 8192000}, userId,
        "<RecordAbility version=\"2.0\"></RecordAbility>", record, error);
}

} // namespace CapabilitySet
