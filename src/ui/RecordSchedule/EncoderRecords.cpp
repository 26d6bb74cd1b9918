#include "ui/RecordSchedule/EncoderRecords.h"

#include "api/ErrorCode.h"
#include "api/records/Device.h"
#include "CapabilitySet/BasicCapability.h"
#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "CapabilitySet/RecordAbility.h"
#include "platform/common/DeviceWork.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "platform/toolkit/DayPlan.h"
#include "ui/RecordSchedule/RecordSegments.h"

using namespace CapabilitySet;
using SentrelGUIToolkit::CDayPlan;
using SentrelGUIToolkit::Holiday;
using SentrelGUIToolkit::Schedule;

namespace Sentrel {

namespace {

int BoundSegments(unsigned limit)
{
    constexpr unsigned Most = SentrelGUIToolkit::MaxSegmentsPerDay;
    return int(limit == 0 ? Most : std::min(limit, Most));
}

// A device that doesn't give its configuration is asked again for the next camera.
DeviceFacts ReadDeviceFacts(int userID)
{
    const auto configuration = CDeviceConfigSDK().GetDeviceCfgEx(userID);
    unsigned error = 0;
    BasicCapability basic;
    BasicCapability::GetBasicCapability(basic, error, userID);
    RecordAbility recording;
    RecordAbility::GetRecordAbility(recording, error, userID);
    return {.UserID = configuration ? userID : -1,
        .TypeCode = configuration ? configuration->typeCode : 0,
        .HasRedundancy = !basic.valid || !basic.SoftwareCapability.valid || basic.SoftwareCapability.RedundancyRecord,
        .MaxSegments = BoundSegments(recording.RecordScheduleNum)};
}

// False when the device has the record and has not given it.
template <class Record> bool ReadIfThere(DeviceConfig::CEditedRecord<Record>& record, int userID, int channel)
{
    record = DeviceConfig::Read<Record>(userID, channel);
    const Rivet::Error::ErrorCode unsupported{sentrel::ErrorModule::DeviceSDK, TALV_ERROR_NOT_SUPPORTED};
    return record || Rivet::Error::GetLastError() == unsupported;
}

// A device that knows no holidays has not failed.
template <class Record> int Write(int userID, int channel, const Record& record)
{
    const int result = DeviceConfig::Write(userID, channel, record);
    return std::is_same_v<Record, HolidayRecordCfgStruct> && result == int(TALV_ERROR_NOT_SUPPORTED) ? 0 : result;
}

// Both or none: the first is taken back when the second is refused.
template <class First, class Second>
bool SaveBoth(const EncoderRecords& of, DeviceConfig::CEditedRecord<First>& first, Second& second)
{
    const auto write = [&](const auto& record) { return Write(of.UserID, of.Channel, record); };
    const DeviceConfig::CEditedRecord<First> before = first;
    if (first.SaveJustRead(write) != 0)
        return false;
    if (second.SaveJustRead(write) == 0)
        return true;
    const Rivet::Error::ErrorCode reason = Rivet::Error::GetLastError();
    const sentrel::CDeviceWork asksAgain; // also a device that has just been silent
    if (before.IsModified())
        write(before.GetLoaded());
    Rivet::Error::SetLastError(reason);
    return false;
}

Schedule ReadDays(const RecordCfgStruct& record)
{
    return RecordSegments::ReadWeek(record);
}

Schedule ReadDays(const HolidayRecordCfgStruct& record)
{
    return {{Holiday, RecordSegments::ReadHoliday(record)}};
}

Schedule ReadDays(const SnapshotScheduleCfgStruct& record)
{
    Schedule schedule = RecordSegments::ReadWeek(record);
    schedule[Holiday] = RecordSegments::ReadHoliday(record);
    return schedule;
}

// A day that the device has already fits, however many segments it has.
template <class Record> bool Fits(const DeviceConfig::CEditedRecord<Record>& record, int maxSegments)
{
    if (!record)
        return true;
    const Schedule loaded = ReadDays(record.GetLoaded());
    const Schedule edited = ReadDays(*record);
    return std::ranges::all_of(edited.keys(), [&](int day) {
        const CDayPlan plan(edited[day]);
        return plan.GetCount() <= maxSegments || plan == CDayPlan(loaded[day]);
    });
}

QString TooManySegments()
{
    return EncoderRecords::tr("The camera cannot hold so many segments a day.");
}

// Its values are codes from a list, or a number within a range.
bool Offers(const CaptureIntervalOfJCA& intervals, unsigned value)
{
    const std::vector<int>& codes = intervals.opt.options;
    const bool isRange = intervals.range.min != intervals.range.max;
    return (isRange ? value >= intervals.range.min && value <= intervals.range.max : codes.empty())
        || std::ranges::count(codes, int(value)) > 0;
}

// The camera can take what it has already. Where it lists no resolutions, it may take any.
template <class Pictures> bool CanTake(const Pictures& offer, const CaptureStruct& now, const CaptureStruct& wanted)
{
    const std::vector<ResolutionEntryOfJCA>& resolutions = offer.ResolutionEntry;
    return (wanted.resolution == now.resolution || resolutions.empty()
               || std::ranges::count(resolutions, int(wanted.resolution), &ResolutionEntryOfJCA::index) > 0)
        && (wanted.interval == now.interval || Offers(offer.interval, wanted.interval));
}

void TakeCapture(const CaptureStruct& source, CaptureStruct& target)
{
    target.resolution = source.resolution;
    target.quality = source.quality;
    target.interval = source.interval;
}

} // namespace

EncoderRecords EncoderRecords::Load(int userID, int channel, const DeviceFacts& lastDevice, CFailures& failures)
{
    EncoderRecords loaded;
    if (userID == -1)
        return loaded;
    loaded.UserID = userID;
    loaded.Channel = channel;
    loaded.Device = lastDevice.UserID == userID ? lastDevice : ReadDeviceFacts(userID);
    loaded.HasHolidays = CStreamConfigSDK().IsHolidayEnabled(userID);
    ReadIfThere(loaded.Cabac, userID, channel);
    loaded.ReadRecording();
    if (!loaded.IsRecordingRead)
        failures.AddLastError(tr("Get DVR record parameters failed!"));
    loaded.ReadSnapshots();
    if (!loaded.AreSnapshotsRead)
        failures.AddLastError(tr("Get DVR snapshot parameters failed!"));
    return loaded;
}

void EncoderRecords::ReadRecording()
{
    IsRecordingRead = ReadIfThere(Recording, UserID, Channel) && ReadIfThere(HolidayRecording, UserID, Channel);
}

void EncoderRecords::ReadSnapshots()
{
    unsigned error = 0;
    JpegCaptureAbility::GetJpegCaptureAbility(Capture, error, UserID, Channel, {});
    const SchedCaptureOfJCA& capture = Capture.SchedCapture;
    AreSnapshotsRead = (!capture.scheduleSupported || ReadIfThere(SnapshotSchedule, UserID, Channel))
        && (!capture.paramSupported || ReadIfThere(Snapshot, UserID, Channel));
}

bool EncoderRecords::HasHolidaySnapshots() const
{
    const TimingCapOfJCA& timing = Capture.SchedCapture.TimingCap;
    return HasHolidays && (timing.HolidayDay.valid || timing.HolidayTimeSlot.valid);
}

int EncoderRecords::GetMaxSnapshotSegments() const
{
    return BoundSegments(Capture.SchedCapture.TimingCap.TimeSlot.slotNum);
}

// The operator can't change the CABAC setting, so it never asks for a save.
bool EncoderRecords::IsModified() const
{
    return Recording.IsModified() || HolidayRecording.IsModified() || Snapshot.IsModified()
        || SnapshotSchedule.IsModified();
}

void EncoderRecords::Restore()
{
    Recording.Restore();
    HolidayRecording.Restore();
    Cabac.Restore();
    Snapshot.Restore();
    SnapshotSchedule.Restore();
}

void EncoderRecords::Save(int userID, CFailures& failures)
{
    const auto save = [&](auto& edited) {
        using Record = std::remove_cvref_t<decltype(*edited)>;
        return edited.Save([&] { return DeviceConfig::Read<Record>(userID, Channel); },
                   [&](const Record& record) { return Write(userID, Channel, record); })
            == 0;
    };
    if (userID == -1)
        failures << tr("Login failed!");
    else if (!Fits(Recording, Device.MaxSegments) || !Fits(HolidayRecording, Device.MaxSegments))
        failures.Add(tr("Save DVR record parameters failed!"), TooManySegments());
    else if (!save(Recording) || !save(Cabac) || !save(HolidayRecording))
        failures.AddLastError(tr("Save DVR record parameters failed!"));
    else if (!Fits(SnapshotSchedule, GetMaxSnapshotSegments()))
        failures.Add(tr("Save DVR snapshot parameters failed!"), TooManySegments());
    else if (!save(Snapshot) || !save(SnapshotSchedule))
        failures.AddLastError(tr("Save DVR snapshot parameters failed!"));
}

bool EncoderRecords::CopyRecordingTo(int userID, int channel, DeviceFacts& facts, CFailures& failures) const
{
    const QString operation = tr("Save DVR record parameters failed!");
    if (!IsRecordingRead || !Recording)
        return failures.Add(operation, tr("The settings to be copied could not be read."));
    EncoderRecords target{.UserID = userID, .Channel = channel};
    target.ReadRecording();
    if (!target.IsRecordingRead || !target.Recording)
        return failures.AddLastError(operation);
    if (facts.UserID != userID)
        facts = ReadDeviceFacts(userID);

    RecordCfgStruct& record = *target.Recording;
    record.enabled = Recording->enabled;
    record.allDay = Recording->allDay;
    record.schedule = Recording->schedule;
    record.postRecord = Recording->postRecord;
    record.preRecord = Recording->preRecord;
    record.keepDays = Recording->keepDays;
    record.withAudio = Recording->withAudio;
    if (Device.HasRedundancy && facts.HasRedundancy)
        record.redundant = Recording->redundant;
    if (HasHolidayRecording() && target.HolidayRecording) {
        target.HolidayRecording->allDay = HolidayRecording->allDay;
        target.HolidayRecording->day = HolidayRecording->day;
    }
    if (!Fits(target.Recording, facts.MaxSegments) || !Fits(target.HolidayRecording, facts.MaxSegments))
        return failures.Add(operation, TooManySegments());
    return SaveBoth(target, target.HolidayRecording, target.Recording) || failures.AddLastError(operation);
}

bool EncoderRecords::CopySnapshotsTo(int userID, int channel, CFailures& failures) const
{
    const QString operation = tr("Save DVR snapshot parameters failed!");
    if (!AreSnapshotsRead)
        return failures.Add(operation, tr("The settings to be copied could not be read."));
    EncoderRecords target{.UserID = userID, .Channel = channel};
    target.ReadSnapshots();
    if (!target.AreSnapshotsRead)
        return failures.AddLastError(operation);
    if ((Snapshot && !target.Snapshot) || (SnapshotSchedule && !target.SnapshotSchedule))
        return failures.Add(operation, tr("The camera takes no snapshots by a schedule."));

    const SchedCaptureOfJCA& offer = target.Capture.SchedCapture;
    if (Snapshot
        && (!CanTake(offer.TimingCap, target.Snapshot->continuous, Snapshot->continuous)
            || !CanTake(offer.EventCap, target.Snapshot->event, Snapshot->event)))
        return failures.Add(operation, tr("The camera lacks this resolution or interval."));

    if (Snapshot) {
        TakeCapture(Snapshot->continuous, target.Snapshot->continuous);
        TakeCapture(Snapshot->event, target.Snapshot->event);
        target.Snapshot->picturesPerEvent = Snapshot->picturesPerEvent;
    }
    if (SnapshotSchedule) {
        SnapshotScheduleCfgStruct& schedule = *target.SnapshotSchedule;
        schedule.enabled = SnapshotSchedule->enabled;
        schedule.allDay = SnapshotSchedule->allDay;
        schedule.schedule = SnapshotSchedule->schedule;
        if (HasHolidaySnapshots()) {
            schedule.holidayAllDay = SnapshotSchedule->holidayAllDay;
            schedule.holiday = SnapshotSchedule->holiday;
        }
    }
    if (!Fits(target.SnapshotSchedule, target.GetMaxSnapshotSegments()))
        return failures.Add(operation, TooManySegments());
    return SaveBoth(target, target.Snapshot, target.SnapshotSchedule) || failures.AddLastError(operation);
}

} // namespace Sentrel
