#pragma once

#include "CapabilitySet/Codes.h"
#include "CapabilitySet/Elements.h"

namespace CapabilitySet {

constexpr unsigned NotGiven = -1; // of "alarmTime" and "channelNO" where the record says so

struct ExceptionAlarm {
    bool valid = false;
    std::vector<ExceptionType> exceptionType;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;

    void Parse(Node first);
};

struct AlarmIn {
    bool valid = false;
    unsigned alarmTime = NotGiven; // segments of a day's schedule
    std::vector<AlarmHandleType::HandleType> alarmHandleType;

    void Parse(Node first);
};

struct AlarmOut {
    bool valid = false;
    unsigned alarmTime = NotGiven;
    std::vector<PulseDuration> pulseDuration;

    void Parse(Node first);
};

struct FaceDetection {
    bool valid = false;
    bool detectFaceEnable = false;
    MinMaxElement detectFaceSensitive;
    unsigned alarmTime = 0;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;
    bool triggerRecord = false;

    void Parse(Node first);
};

struct ManualTrace {
    bool valid = false;
    bool enabled = false;
    std::vector<TrackType> trackType;

    void Parse(Node first);
};

struct Track {
    bool valid = false;
    bool trackEnable = false;
    bool stopTrackWhenFindFace = false;
    MinMaxElement stopTrackThreshold;
    CapabilitySet::ManualTrace ManualTrace;

    void Parse(Node first);
};

struct Abnormal {
    bool valid = false;
    MinMaxElement sensitivityLevel;
    std::vector<AudioMode> audioMode;
    bool enable = false;
    MinMaxElement threshold;

    void Parse(Node first);
};

struct VoiceDetection {
    bool valid = false;
    bool enable = false;
    CapabilitySet::Abnormal Abnormal;
    unsigned alarmTime = 0;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;

    void Parse(Node first);
};

struct AlertLine {
    bool valid = false;
    int id = 0;
    std::vector<CrossDirection> crossDirection;
    MinMaxElement sensitivityLevel;

    void Parse(Node first);
};

struct TraversingVirtualPlane {
    bool valid = false;
    bool enable = false;
    OptElement<std::string> enableOpt; // of the element "enable"
    OptElement<std::string> enableDualVca;
    unsigned alertlineNum = 0;
    std::vector<AlertLine> alertLines;
    unsigned alarmTime = 0;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;

    void Parse(Node first);
};

struct IntrusionRegion {
    bool valid = false;
    int id = 0;
    MinMaxElement regionNum, duration, sensitivityLevel, rate;

    void Parse(Node first);
};

struct FieldDetection {
    bool valid = false;
    bool enable = false;
    OptElement<std::string> enableOpt; // of the element "enable"
    OptElement<std::string> enableDualVca;
    unsigned intrusiongionNum = 0;
    std::vector<IntrusionRegion> regions;
    unsigned alarmTime = 0;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;

    void Parse(Node first);
};

struct DefousDetection {
    bool valid = false;
    bool enable = false;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;
    MinMaxElement sensitivityLevel;

    void Parse(Node first);
};

struct SceneChangeDetection {
    bool valid = false;
    bool enable = false;
    MinMaxElement sensitiveLevel;
    unsigned alarmTime = 0;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;
    bool sceneChangeDetectionRecord = false;

    void Parse(Node first);
};

struct VCADetection {
    bool valid = false;
    bool enable = false;
    unsigned alarmTime = NotGiven;
    std::vector<AlarmHandleType::HandleType> alarmHandleType;
    bool preset = false, cruise = false, ptzTrack = false;

    void Parse(Node first);
};

// What one channel offers for the detection of events and for what follows on them.
struct EventAbility {
    bool valid = false;
    unsigned channelNO = NotGiven;
    CapabilitySet::ExceptionAlarm ExceptionAlarm;
    CapabilitySet::AlarmIn AlarmIn;
    CapabilitySet::AlarmOut AlarmOut;
    CapabilitySet::FaceDetection FaceDetection;
    CapabilitySet::Track Track;
    CapabilitySet::VoiceDetection VoiceDetection;
    CapabilitySet::TraversingVirtualPlane TraversingVirtualPlane;
    CapabilitySet::FieldDetection FieldDetection;
    CapabilitySet::DefousDetection DefousDetection;
    CapabilitySet::SceneChangeDetection SceneChangeDetection;
    CapabilitySet::VCADetection VCADetection;

    EventAbility() = default;
    explicit EventAbility(const std::string& text) { Parse(text); }
    // False when the text is no such document; the record then stays as it was.
    bool Parse(const std::string& text);

    // Asks the device. Blocks; the record is empty after a failure.
    static bool GetEventAbility(EventAbility& record, unsigned& error, int userId, unsigned channel);
};

} // namespace CapabilitySet
