#pragma once

#include "api/records/AuxAlarms.h"
#include "CapabilitySet/DeviceConfig/ConfigCommands.h"

#include <concepts>

// Whoever uses one of these includes its header from api/records.
struct AudioExceptionParam;
struct CabacCfgStruct;
struct DefocusParam;
struct FaceDetectParam;
struct FieldDetectionParam;
struct HideAlarmStruct;
struct HolidayRecordCfgStruct;
struct MotionDetectStruct;
struct RecordCfgStruct;
struct SceneChangeParam;
struct SnapshotCfgStruct;
struct SnapshotScheduleCfgStruct;
struct TraversePlaneParam;
struct VCADetectionParam;
struct VILostStruct;

// Reads and writes what is set for single channels. The rules are those of CDeviceConfigSDK.
class CStreamConfigSDK {
public:
    std::optional<RecordCfgStruct> GetRecordCfg(int userId, int channel) const;
    int SetRecordCfg(int userId, int channel, const RecordCfgStruct& record) const;
    std::optional<HolidayRecordCfgStruct> GetHolidayRecordCfg(int userId, int channel) const;
    int SetHolidayRecordCfg(
        int userId, int channel, const HolidayRecordCfgStruct& record) const; // or the device's code
    std::optional<SnapshotScheduleCfgStruct> GetSnapshotScheduleCfg(int userId, int channel) const;
    int SetSnapshotScheduleCfg(int userId, int channel, const SnapshotScheduleCfgStruct& record) const;
    std::optional<SnapshotCfgStruct> GetSnapshotCfg(int userId, int channel) const;
    int SetSnapshotCfg(int userId, int channel, const SnapshotCfgStruct& record) const;
    std::optional<CabacCfgStruct> GetCabacCfg(int userId, int channel) const;
    int SetCabacCfg(int userId, int channel, const CabacCfgStruct& record) const;

    // The type says whose holiday it is: MotionHolidayStruct, VILostHolidayStruct or HideAlarmHolidayStruct.
    template <std::derived_from<HolidayScheduleStruct> Holiday>
    std::optional<Holiday> GetHolidayHandleCfg(int userId, int channel) const
    {
        return DeviceConfig::Read<Holiday>(userId, channel);
    }
    // When the device refuses, the result is its code.
    template <std::derived_from<HolidayScheduleStruct> Holiday>
    int SetHolidayHandleCfg(int userId, int channel, const Holiday& record) const
    {
        return DeviceConfig::Write(userId, channel, record);
    }
    // Whether any holiday is switched on.
    bool IsHolidayEnabled(int userId) const;

    // Three parts of one record; writing one leaves the others as the device has them.
    std::optional<MotionDetectStruct> GetMotionDetectCfg(int userId, int channel) const;
    int SetMotionDetectCfg(int userId, int channel, const MotionDetectStruct& part) const;
    std::optional<VILostStruct> GetVILostCfg(int userId, int channel) const;
    int SetVILostCfg(int userId, int channel, const VILostStruct& part) const;
    std::optional<HideAlarmStruct> GetHideAlarmCfg(int userId, int channel) const;
    int SetHideAlarmCfg(int userId, int channel, const HideAlarmStruct& part) const;

    // The alarms of a camera's own sensors share one record too. Nothing changes when the camera has no such sensor.
    std::optional<AuxAlarmCfgStruct> GetAuxAlarmCfg(int userId, int channel) const;
    int SetPirAlarmCfg(int userId, int channel, const PirAlarmStruct& part) const;
    int SetWirelessAlarmCfg(int userId, int channel, int id, const WirelessAlarmStruct& part) const; // id 0 to 8
    int SetAllWirelessAlarmCfg(int userId, int channel, const AuxAlarmData& parts) const;
    int SetCallHelpAlarmCfg(int userId, int channel, const CallHelpAlarmStruct& part) const;

    // Batches of one channel. For several at once there are DeviceConfig::ReadBatch and WriteBatch.
    std::optional<AudioExceptionParam> GetAudioExceptionCfg(int userId, int channel) const;
    int SetAudioExceptionCfg(int userId, int channel, const AudioExceptionParam& record) const;
    std::optional<DefocusParam> GetDefocusCfg(int userId, int channel) const;
    int SetDefocusCfg(int userId, int channel, const DefocusParam& record) const;
    std::optional<FaceDetectParam> GetFaceDetectCfg(int userId, int channel) const;
    int SetFaceDetectCfg(int userId, int channel, const FaceDetectParam& record) const;
    std::optional<TraversePlaneParam> GetTraversePlaneCfg(int userId, int channel) const;
    int SetTraversePlaneCfg(int userId, int channel, const TraversePlaneParam& record) const;
    std::optional<FieldDetectionParam> GetFieldDetectionCfg(int userId, int channel) const;
    int SetFieldDetectionCfg(int userId, int channel, const FieldDetectionParam& record) const;
    std::optional<SceneChangeParam> GetSceneChangeCfg(int userId, int channel) const;
    int SetSceneChangeCfg(int userId, int channel, const SceneChangeParam& record) const;
    std::optional<VCADetectionParam> GetVCADetectionCfg(int userId, int channel) const;
    int SetVCADetectionCfg(int userId, int channel, const VCADetectionParam& record) const;
};
