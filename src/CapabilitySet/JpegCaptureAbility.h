#pragma once

#include "CapabilitySet/Codes.h"
#include "CapabilitySet/Elements.h"

namespace CapabilitySet {

struct ResolutionEntryOfJCA {
    bool valid = false;
    std::string resolutionName;
    int index = 0; // the device's code

    void Parse(Node first);
};

struct ManualCaptureOfJCA {
    bool valid = false;
    std::vector<ResolutionEntryOfJCA> ResolutionEntry;

    void Parse(Node first);
};

struct CaptureIntervalOfJCA {
    bool valid = false;
    MinMaxElement range;
    OptElement<int> opt;

    void ParseElement(Node element);
};

struct CaptureDayOfJCA {
    bool valid = false;
    std::vector<CaptureType::Type> captureType;

    void Parse(Node first);
};

struct CaptureSlotOfJCA {
    bool valid = false;
    unsigned slotNum = 0;
    std::vector<CaptureType::Type> captureType;

    void Parse(Node first);
};

struct TimingCapOfJCA {
    bool valid = false;
    bool paramSupported = false;
    bool scheduleSupported = false;
    std::vector<ResolutionEntryOfJCA> ResolutionEntry;
    std::string intervalUnit;
    CaptureIntervalOfJCA interval;
    MinMaxElement RecorderDuration;
    CaptureDayOfJCA DayCapture;
    CaptureSlotOfJCA TimeSlot;
    CaptureDayOfJCA HolidayDay;
    CaptureSlotOfJCA HolidayTimeSlot;

    void Parse(Node first);
};

struct EventCap {
    bool valid = false;
    std::vector<EventType> eventType;
    std::vector<ResolutionEntryOfJCA> ResolutionEntry;
    std::string intervalUnit;
    CaptureIntervalOfJCA interval;
    MinMaxElement capTimes;
    OptElement<int> eventCapChan, alarmInCapChan;

    void Parse(Node first);
};

struct SchedCaptureOfJCA {
    bool valid = false;
    bool paramSupported = false; // resolution and interval can be set
    bool scheduleSupported = false;
    TimingCapOfJCA TimingCap;
    CapabilitySet::EventCap EventCap;

    void Parse(Node first);
};

// How one channel takes pictures by itself.
struct JpegCaptureAbility {
    bool valid = false;
    int channelNO = -1;
    ManualCaptureOfJCA ManualCapture;
    SchedCaptureOfJCA SchedCapture;

    JpegCaptureAbility() = default;
    explicit JpegCaptureAbility(const std::string& text) { Parse(text); }
    // False when the text is no such document; the record then stays as it was.
    bool Parse(const std::string& text);

    // Asks the device, with one more empty element in the request when a name is given. Blocks; the record is empty
    // after a failure.
    static bool GetJpegCaptureAbility(
        JpegCaptureAbility& record, unsigned& error, int userId, int channel, const std::string& extraElement);
};

} // namespace CapabilitySet
