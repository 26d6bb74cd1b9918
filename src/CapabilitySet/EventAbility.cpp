#include "CapabilitySet/EventAbility.h"

#include "CapabilitySet/private/AbilityRequest.h"
#include "CapabilitySet/private/Document.h"
#include "CapabilitySet/private/ElementReader.h"

namespace CapabilitySet {

void ExceptionAlarm::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(exceptionType, alarmHandleType));
}

void AlarmIn::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("alarmTime", Given{alarmTime});
    in.Read(FIELDS(alarmHandleType));
}

void AlarmOut::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("alarmTime", Given{alarmTime});
    in.Read(FIELDS(pulseDuration));
}

void FaceDetection::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("detectFaceEnable", FirstWord{detectFaceEnable});
    in.Read("detectFaceSensitive", detectFaceSensitive);
    in.Read("alarmTime", Given{alarmTime});
    in.Read(FIELDS(alarmHandleType));
    in.Read("triggerRecord", TextFlag{triggerRecord});
}

void ManualTrace::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("enabled", TextFlag{enabled});
    in.Read(FIELDS(trackType));
}

void Track::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("trackEnable", FirstWord{trackEnable});
    in.Read("stopTrackWhenFindFace", FirstWord{stopTrackWhenFindFace});
    in.Read(FIELDS(stopTrackThreshold, ManualTrace));
}

void Abnormal::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(sensitivityLevel, audioMode));
    in.Read("enable", FirstWord{enable});
    in.Read(FIELDS(threshold));
}

void VoiceDetection::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("enable", FirstWord{enable});
    in.Read(FIELDS(Abnormal, alarmTime, alarmHandleType));
}

void AlertLine::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(id, crossDirection, sensitivityLevel));
}

void TraversingVirtualPlane::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("enable", enableOpt);
    enable = enableOpt.supported && enableOpt.options.front() == "true";
    in.Read(FIELDS(enableDualVca, alertlineNum));
    in.ReadAll("AlertLine", alertLines);
    in.Read(FIELDS(alarmTime, alarmHandleType));
}

void IntrusionRegion::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(id, regionNum, duration, sensitivityLevel, rate));
}

void FieldDetection::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("enable", enableOpt);
    enable = enableOpt.supported && enableOpt.options.front() == "true";
    in.Read(FIELDS(enableDualVca, intrusiongionNum));
    in.ReadAll("Intrusiongion", regions);
    in.Read(FIELDS(alarmTime, alarmHandleType));
}

void DefousDetection::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("enable", FirstWord{enable});
    in.Read(FIELDS(alarmHandleType, sensitivityLevel));
}

void SceneChangeDetection::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("enable", FirstWord{enable});
    in.Read(FIELDS(sensitiveLevel, alarmTime, alarmHandleType));
    in.Read("sceneChangeDetectionRecord", TextFlag{sceneChangeDetectionRecord});
}

void VCADetection::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read("enable", FirstWord{enable});
    in.Read("alarmTime", Given{alarmTime});
    in.Read(FIELDS(alarmHandleType));
    in.Read("preset", TextFlag{preset});
    in.Read("cruise", TextFlag{cruise});
    in.Read("ptzTrack", TextFlag{ptzTrack});
}

bool EventAbility::Parse(const std::string& text)
{
    const CDocument document(text, "EventAbility");
    CElementReader in(document.GetFirst(), valid);
    in.Read("channelNO", Given{channelNO});
    in.Read(FIELDS(ExceptionAlarm, AlarmIn, AlarmOut, FaceDetection, Track, VoiceDetection, TraversingVirtualPlane,
        FieldDetection, DefousDetection, SceneChangeDetection, VCADetection));
    return document.IsUsable();
}

bool EventAbility::GetEventAbility(EventAbility& record, unsigned& error, int userId, unsigned channel)
{
    error = 0;
    return Fetch({.record = "EventAbility", .type = 17}, userId,
        MakeRequest("EventAbility", "channelNO", std::to_string(channel)), record, error);
}

} // namespace CapabilitySet
