#pragma once

#include "api/DeviceRecords.h"

// Reads and writes what is set for single channels. The rules are those of CDeviceConfigSDK.
class CStreamConfigSDK {
public:
    int GetRecordCfg(int userId, int channel, void* out) const; // 508 bytes
    int SetRecordCfg(int userId, int channel, const void* record) const;
    int GetHolidayRecordCfg(int userId, int channel, void* out) const; // 92 bytes
    int SetHolidayRecordCfg(int userId, int channel, const void* record) const; // a failure is the device's code
    int GetSnapshotScheduleCfg(int userId, int channel, void* out) const; // 596 bytes
    int SetSnapshotScheduleCfg(int userId, int channel, const void* record) const;
    int GetSnapshotCfg(int userId, int channel, void* out) const; // 1840 bytes
    int SetSnapshotCfg(int userId, int channel, const void* record) const;
    int GetCabacCfg(int userId, int channel, void* out) const; // 36 bytes
    int SetCabacCfg(int userId, int channel, const void* record) const;
    // 276 bytes: motion 1242 and 1243, video loss 1244 and 1245, tampering 1246 and 1247.
    int GetHolidayHandleCfg(int userId, int channel, unsigned command, void* out) const;
    int SetHolidayHandleCfg(
        int userId, int channel, unsigned command, const void* record) const; // a failure is the device's code
    // Whether any holiday is switched on.
    bool IsHolidayEnabled(int userId) const;

    // Three parts of one record; writing one leaves the others alone. The parts carry no size word: a caller whose read
    // has failed must not write.
    int GetMotionDetectCfg(int userId, int channel, void* out) const; // 26404 bytes
    int SetMotionDetectCfg(int userId, int channel, const void* part) const;
    int GetVILostCfg(int userId, int channel, void* out) const; // 16812 bytes
    int SetVILostCfg(int userId, int channel, const void* part) const;
    int GetHideAlarmCfg(int userId, int channel, void* out) const; // 16820 bytes
    int SetHideAlarmCfg(int userId, int channel, const void* part) const;

    // The alarms of a camera's own sensors share one record too. Nothing changes when the camera has no such sensor.
    int GetAuxAlarmCfg(int userId, int channel, AuxAlarmCfgStruct* out) const;
    int SetPirAlarmCfg(int userId, int channel, const PirAlarmStruct* part) const;
    int SetWirelessAlarmCfg(int userId, int channel, int id, const WirelessAlarmStruct* part) const; // id 0 to 8
    int SetAllWirelessAlarmCfg(int userId, int channel, const void* parts) const; // 1888 bytes
    int SetCallHelpAlarmCfg(int userId, int channel, const CallHelpAlarmStruct* part) const;

    // Several channels at once: one condition and one record for each. -1 also when a single one was refused.
    int GetAudioExceptionCfg(int userId, const EventChannelCondition* conditions, void* out, int count) const;
    int SetAudioExceptionCfg(int userId, const EventChannelCondition* conditions, const void* records, int count) const;
    int GetDefocusCfg(int userId, const EventChannelCondition* conditions, void* out, int count) const;
    int SetDefocusCfg(int userId, const EventChannelCondition* conditions, const void* records, int count) const;
    int GetFaceDetectCfg(int userId, const EventChannelCondition* conditions, void* out, int count) const;
    int SetFaceDetectCfg(int userId, const EventChannelCondition* conditions, const void* records, int count) const;
    int GetTraversePlaneCfg(int userId, const EventChannelCondition* conditions, void* out, int count) const;
    int SetTraversePlaneCfg(int userId, const EventChannelCondition* conditions, const void* records, int count) const;
    int GetFieldDetectionCfg(int userId, const EventChannelCondition* conditions, void* out, int count) const;
    int SetFieldDetectionCfg(int userId, const EventChannelCondition* conditions, const void* records, int count) const;
    int GetSceneChangeCfg(int userId, const EventChannelCondition* conditions, void* out, int count) const;
    int SetSceneChangeCfg(int userId, const EventChannelCondition* conditions, const void* records, int count) const;
    int GetVCADetectionCfg(int userId, const EventChannelCondition* conditions, void* out, int count) const;
    int SetVCADetectionCfg(int userId, const EventChannelCondition* conditions, const void* records, int count) const;
};
