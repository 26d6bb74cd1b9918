#include "CapabilitySet/JpegCaptureAbility.h"

#include "CapabilitySet/private/AbilityRequest.h"
#include "CapabilitySet/private/Document.h"
#include "CapabilitySet/private/ElementReader.h"

namespace CapabilitySet {

void ResolutionEntryOfJCA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(resolutionName, index));
}

void ManualCaptureOfJCA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.ReadAll("ResolutionEntry", ResolutionEntry);
}

void CaptureIntervalOfJCA::ParseElement(Node element)
{
    const bool hasRange = ReadElement(element, range);
    const bool hasOptions = ReadElement(element, opt);
    valid |= hasRange || hasOptions;
}

static bool ReadElement(Node element, CaptureIntervalOfJCA& interval)
{
    interval.ParseElement(element);
    return interval.valid;
}

void CaptureDayOfJCA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(captureType));
}

void CaptureSlotOfJCA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(slotNum, captureType));
}

void TimingCapOfJCA::Parse(Node first)
{
    CElementReader parameters(first, paramSupported);
    parameters.ReadAll("ResolutionEntry", ResolutionEntry);
    parameters.Read(FIELDS(intervalUnit, interval));
    CElementReader schedule(parameters.GetCursor(), scheduleSupported);
    schedule.Read(FIELDS(RecorderDuration, DayCapture, TimeSlot, HolidayDay, HolidayTimeSlot));
    valid |= paramSupported || scheduleSupported;
}

void EventCap::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(eventType));
    in.ReadAll("ResolutionEntry", ResolutionEntry);
    in.Read(FIELDS(intervalUnit, interval, capTimes, eventCapChan, alarmInCapChan));
}

void SchedCaptureOfJCA::Parse(Node first)
{
    CElementReader in(first, valid);
    in.Read(FIELDS(TimingCap, EventCap));
    paramSupported = TimingCap.paramSupported || EventCap.valid;
    scheduleSupported = TimingCap.scheduleSupported;
}

bool JpegCaptureAbility::Parse(const std::string& text)
{
    const CDocument document(text, "JpegCaptureAbility");
    CElementReader in(document.GetFirst(), valid);
    in.Read(FIELDS(channelNO, ManualCapture, SchedCapture));
    return document.IsUsable();
}

bool JpegCaptureAbility::GetJpegCaptureAbility(
    JpegCaptureAbility& record, unsigned& error, int userId, int channel, const std::string& extraElement)
{
    error = 0;
    return Fetch({.record = "JpegCaptureAbility", .type = 15}, userId,
        MakeRequest("JpegCaptureAbility", "channelNO", std::to_string(channel), extraElement), record, error);
}

} // namespace CapabilitySet
