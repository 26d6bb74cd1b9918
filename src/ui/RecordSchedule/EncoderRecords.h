#pragma once

#include "api/records/Recording.h"
#include "CapabilitySet/DeviceConfig/EditedRecord.h"
#include "CapabilitySet/JpegCaptureAbility.h"
#include "ui/RecordSchedule/Failures.h"

#include <QCoreApplication>

namespace Sentrel {

// What holds for all channels of a device, as long as it keeps its login.
struct DeviceFacts {
    int UserID = -1;
    int TypeCode = 0;
    bool HasRedundancy = true;
    int MaxSegments = 8;
};

// When a camera records and takes pictures on its own device. A record that the device lacks or has not given is
// empty. Load, Save and the copies wait for the device. A copy carries what is shown; a camera that can't take it is
// left as it was.
struct EncoderRecords {
    Q_DECLARE_TR_FUNCTIONS(EncoderRecords)

public:
    static EncoderRecords Load(int userID, int channel, const DeviceFacts& lastDevice, CFailures& failures);

    bool HasSnapshots() const { return Snapshot || SnapshotSchedule || !AreSnapshotsRead; }
    bool HasHolidayRecording() const { return HasHolidays && HolidayRecording; }
    bool HasHolidaySnapshots() const;
    int GetMaxSnapshotSegments() const;

    bool IsModified() const;
    void Restore();
    void Save(int userID, CFailures& failures);
    // The facts are kept for the next camera of the same device.
    bool CopyRecordingTo(int userID, int channel, DeviceFacts& facts, CFailures& failures) const;
    bool CopySnapshotsTo(int userID, int channel, CFailures& failures) const;

    int UserID = -1;
    int Channel = -1;
    DeviceFacts Device;
    CapabilitySet::JpegCaptureAbility Capture;
    bool HasHolidays = false;
    bool IsRecordingRead = false; // all of it that the device has
    bool AreSnapshotsRead = false;

    DeviceConfig::CEditedRecord<RecordCfgStruct> Recording;
    DeviceConfig::CEditedRecord<HolidayRecordCfgStruct> HolidayRecording;
    DeviceConfig::CEditedRecord<CabacCfgStruct> Cabac;
    DeviceConfig::CEditedRecord<SnapshotCfgStruct> Snapshot;
    DeviceConfig::CEditedRecord<SnapshotScheduleCfgStruct> SnapshotSchedule;

private:
    void ReadRecording();
    void ReadSnapshots();
};

inline constexpr std::uint32_t MaxKeepDays = 60;

} // namespace Sentrel
