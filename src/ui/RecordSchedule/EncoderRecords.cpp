#include "ui/RecordSchedule/EncoderRecords.h"

#include "api/ErrorCode.h"
#include "api/records/Device.h"
#include "CapabilitySet/BasicCapability.h"
#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "CapabilitySet/RecordAbility.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "platform/toolkit/ScheduleData.h"

using namespace CapabilitySet;

namespace Sentrel {

namespace {

int BoundSegments(unsigned limit)
{
    constexpr unsigned Most = SentrelGUIToolkit::MaxSegmentsPerDay;
    return int(limit == 0 ? Most : std::min(limit, Most));
}

// Without its configuration the device is asked again the next time.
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
    unsigned error = 0;
    JpegCaptureAbility::GetJpegCaptureAbility(loaded.Capture, error, userID, channel, {});
    const SchedCaptureOfJCA& capture = loaded.Capture.SchedCapture;

    const auto read = [&](auto& record) { return ReadIfThere(record, userID, channel); };
    read(loaded.Cabac);
    loaded.IsRecordingRead = read(loaded.Record) && read(loaded.HolidayRecord);
    if (!loaded.IsRecordingRead)
        failures.AddLastError(tr("Get DVR record parameters failed!"));
    loaded.AreSnapshotsRead = (!capture.scheduleSupported || read(loaded.SnapshotSchedule))
        && (!capture.paramSupported || read(loaded.Snapshot));
    if (!loaded.AreSnapshotsRead)
        failures.AddLastError(tr("Get DVR snapshot parameters failed!"));
    return loaded;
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
    return Record.IsModified() || HolidayRecord.IsModified() || Snapshot.IsModified() || SnapshotSchedule.IsModified();
}

void EncoderRecords::Restore()
{
    Record.Restore();
    HolidayRecord.Restore();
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
    else if (!save(Record) || !save(Cabac) || !save(HolidayRecord))
        failures.AddLastError(tr("Save DVR record parameters failed!"));
    else if (!save(Snapshot) || !save(SnapshotSchedule))
        failures.AddLastError(tr("Save DVR snapshot parameters failed!"));
}

bool EncoderRecords::CopyRecordingTo(int userID, int channel, CFailures& failures) const
{
    const QString operation = tr("Save DVR record parameters failed!");
    if (!IsRecordingRead || !Record) {
        failures << operation + ' ' + tr("The settings to be copied could not be read.");
        return false;
    }
    RecordCfgStruct record = *Record;
    record.keepDays = std::min(record.keepDays, MaxKeepDays);
    return (Write(userID, channel, record) == 0 && (!HolidayRecord || Write(userID, channel, *HolidayRecord) == 0))
        || failures.AddLastError(operation);
}

bool EncoderRecords::CopySnapshotsTo(int userID, int channel, CFailures& failures) const
{
    const QString operation = tr("Save DVR snapshot parameters failed!");
    if (!AreSnapshotsRead) {
        failures << operation + ' ' + tr("The settings to be copied could not be read.");
        return false;
    }
    const auto copy = [&](const auto& record) { return !record || Write(userID, channel, *record) == 0; };
    return (copy(Snapshot) && copy(SnapshotSchedule)) || failures.AddLastError(operation);
}

} // namespace Sentrel
