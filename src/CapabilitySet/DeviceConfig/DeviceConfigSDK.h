#pragma once

#include "api/DeviceRecords.h"

#include <cstdint>
#include <string>

// Reads and writes what is set for a device as a whole. Answers 0, or -1 for a failure; TALV_GetLastError then tells
// why, and 23 (not supported) is worth no message. Buffers must hold the whole record; a failed read leaves them
// untouched. Blocks: pages call it on the worker behind their wait dialog.
class CDeviceConfigSDK {
public:
    int GetDeviceCfgEx(int userId, DeviceCfgExStruct* out) const;
    int GetIPChannelCfg(int userId, IPChannelCfgStruct* out) const;
    int GetIPChannelCfgByGroup(int userId, int group, IPChannelCfgStruct* out) const;
    int SetIPChannelCfgByGroup(int userId, int group, const IPChannelCfgStruct* record) const;
    int GetCVRRecordChannelInfo(int userId, int group, void* out) const; // 1028 bytes
    int SetCVRRecordChannelInfo(int userId, int group, const void* record) const;
    int GetHardDiskCfg(int userId, void* out) const; // 4760 bytes
    int GetExceptionCfg(int userId, void* out) const; // 3204 bytes
    int SetExceptionCfg(int userId, const void* record) const;
    int GetExceptionCfgEx(int userId, void* out) const; // 2364 bytes
    int SetExceptionCfgEx(int userId, const void* record) const;
    int GetVideoOutCfg(int userId, void* out) const; // 1372 bytes

    // Alarm inputs and outputs that the device does not have come back as zeros with result 0. Such a record can be
    // handed to a set method: it is not sent, and that counts as done.
    int GetAlarmInCfg(int userId, int input, void* out, IPAlarmInCfgStruct* ipInputs) const; // 1020 bytes
    int GetAlarmInHolidayCfg(int userId, int input, void* out) const; // 276 bytes
    int SetAlarmInCfg(int userId, int input, const void* record) const;
    int SetAlarmInHolidayCfg(int userId, int input, const void* record) const;
    // 160 records of each kind.
    int GetAllAlarmInCfg(int userId, void* inputs, IPAlarmInCfgStruct* ipInputs, void* holidays) const;
    // 96 records; the 96 holiday records of 276 bytes only when asked for.
    int GetAllAlarmOutCfg(
        int userId, AlarmOutCfgStruct* outputs, IPAlarmOutCfgStruct* ipOutputs, void* holidays = nullptr) const;
    int SetAlarmOutCfg(int userId, int output, const AlarmOutCfgStruct* record) const;
    int SetAlarmOutHolidayCfg(int userId, int output, const void* record) const;

    // Above 0 when the device reboots, 0 when it refuses.
    int RebootDevice(int userId) const;
    // Likewise, when it forgets its settings.
    int RestoreDevice(int userId) const;

    // Any record of ConfigCommands.h by the number of its command, with a channel when there is one for each.
    int GetRecord(int userId, unsigned command, void* out, int channel = -1) const;
    int SetRecord(int userId, unsigned command, const void* record, int channel = -1) const;
    // 16 records of 812 bytes, for channels 1 to 16. Those that the device does not have stay zero, and writing stops
    // at the first failure.
    int GetChannelRecords(int userId, void* out) const;
    int SetChannelRecords(int userId, const void* records) const;

    // Records with functions of their own; sizes stand in TalvikSDK.h.
    int GetRtsp(int userId, void* out) const; // a failure is the device's code
    int SetRtsp(int userId, const void* record) const;
    int GetScale(int userId, void* out) const;
    int SetScale(int userId, const void* record) const; // a failure is the device's code
    int GetAtmFrameFormat(int userId, void* out) const;
    int SetAtmFrameFormat(int userId, const void* record) const;
    int GetAtmProtocol(int userId, void* out) const;
    int GetWorkState(int userId, void* out) const;
    int GetIpcProtocols(int userId, void* out) const;
    int GetDiskList(int userId, void* out) const;
    int GetArrayList(int userId, void* out) const;
    int GetVirtualDiskList(int userId, void* out) const;
    int GetArraySpace(int userId, int slot, void* out) const;
    int RemoteControl(int userId, unsigned command, void* record = nullptr, unsigned bytes = 0) const;

    // "V4.2 build 240131"; with a third part, "V4.2.7 build 240131", when the version's top byte is used and wanted.
    static std::string FormatVersion(std::uint32_t version, std::uint32_t date, bool threeParts = true);
};
