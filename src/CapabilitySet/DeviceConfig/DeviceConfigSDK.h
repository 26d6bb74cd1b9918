#pragma once

#include "api/records/AlarmPorts.h"
#include "api/records/Plain.h"

#include <map>
#include <optional>
#include <string>

// Whoever uses one of these includes its header from api/records.
struct AuxAlarmCfgStruct;
struct CVRRecordChannelInfoStruct;
struct DeviceCfgExStruct;
struct ExceptionCfgExStruct;
struct ExceptionCfgStruct;
struct HardDiskCfgStruct;
struct IPChannelCfgStruct;
struct VideoOutCfgStruct;

// Reads and writes what is set for a device as a whole. A failed read gives no record; a write answers 0, or -1 for a
// failure. The thread's last error then tells why, and the device's 23 (not supported) is worth no message. Blocks:
// pages call it on the worker behind their wait dialog. Any other record goes through ConfigCommands.h.
class CDeviceConfigSDK {
public:
    std::optional<DeviceCfgExStruct> GetDeviceCfgEx(int userId) const;
    std::optional<IPChannelCfgStruct> GetIPChannelCfg(int userId) const; // the first group
    std::optional<IPChannelCfgStruct> GetIPChannelCfgByGroup(int userId, int group) const;
    int SetIPChannelCfgByGroup(int userId, int group, const IPChannelCfgStruct& record) const;
    std::optional<CVRRecordChannelInfoStruct> GetCVRRecordChannelInfo(int userId, int group) const;
    int SetCVRRecordChannelInfo(int userId, int group, const CVRRecordChannelInfoStruct& record) const;
    std::optional<HardDiskCfgStruct> GetHardDiskCfg(int userId) const;
    std::optional<ExceptionCfgStruct> GetExceptionCfg(int userId) const;
    int SetExceptionCfg(int userId, const ExceptionCfgStruct& record) const;
    std::optional<ExceptionCfgExStruct> GetExceptionCfgEx(int userId) const;
    int SetExceptionCfgEx(int userId, const ExceptionCfgExStruct& record) const;
    std::optional<VideoOutCfgStruct> GetVideoOutCfg(int userId) const;

    // These fail only when the device does not tell its counts. An input or output that it does not have, or that
    // cannot be read, is left out; so are the entries of a table that cannot be read.
    struct AlarmInput {
        std::optional<AlarmInCfgStruct> record;
        IPAlarmInCfgStruct ipInputs;
    };
    struct AlarmInputs {
        std::map<int, AlarmInCfgStruct> inputs; // by their numbers
        std::map<int, AlarmInHolidayStruct> holidays;
        IPAlarmInCfgStruct ipInputs;
    };
    struct AlarmOutputs {
        std::map<int, AlarmOutCfgStruct> outputs; // by their numbers
        std::map<int, AlarmOutHolidayStruct> holidays; // only when asked for
        IPAlarmOutCfgStruct ipOutputs;
    };
    struct AlarmOutputPorts { // which outputs there are
        int localCount; // numbered from 0
        IPAlarmOutCfgStruct ipOutputs;
    };
    std::optional<AlarmInput> GetAlarmInCfg(int userId, int input) const;
    std::optional<AlarmInputs> GetAllAlarmInCfg(int userId) const;
    std::optional<AlarmOutputs> GetAllAlarmOutCfg(int userId, bool withHolidays = false) const; // a call for each
    std::optional<AlarmOutputPorts> GetAlarmOutPorts(int userId) const;
    // An input that the device does not have is "not supported".
    std::optional<AlarmInHolidayStruct> GetAlarmInHolidayCfg(int userId, int input) const;

    // A record that no device has filled is not sent, and that counts as done.
    int SetAlarmInCfg(int userId, int input, const AlarmInCfgStruct& record) const;
    int SetAlarmInHolidayCfg(int userId, int input, const AlarmInHolidayStruct& record) const;
    // Likewise, but the device judges the number. The first writes the times of its call to the debug output.
    int SetAlarmInCfg(int userId, const AlarmInCfgStruct& record, int input) const;
    int SetAlarmOutCfg(int userId, const AlarmOutCfgStruct& record, int output) const;
    int SetAlarmOutHolidayCfg(int userId, const AlarmOutHolidayStruct& record, int output) const;

    // Of a device that is one camera.
    std::optional<AuxAlarmCfgStruct> GetAuxAlarmCfg(int userId) const;
    int SetAuxAlarmCfg(int userId, const AuxAlarmCfgStruct& record) const;

    // Above 0 when the device reboots, 0 when it refuses.
    int RebootDevice(int userId) const;
    // Likewise, when it forgets its settings.
    int RestoreDevice(int userId) const;

    // Only the beginning of the record, as long as the short one.
    std::optional<PlainBlock<sizeof(Block1000)>> GetStartOfBlock1161(int userId) const;
    // Of channels 1 to 16, by their numbers. Those that cannot be read are left out; writing stops at a failure.
    using ChannelBlocks = std::map<int, Block6116>;
    std::optional<ChannelBlocks> GetChannelBlocks(int userId) const;
    int SetChannelBlocks(int userId, const ChannelBlocks& blocks) const;

    std::optional<RtspStruct> GetRtsp(int userId) const;
    int SetRtsp(int userId, const RtspStruct& record) const;
    std::optional<ScaleStruct> GetScale(int userId) const;
    int SetScale(int userId, const ScaleStruct& record) const; // a failure is the device's code
    std::optional<AtmFrameFormatStruct> GetAtmFrameFormat(int userId) const;
    int SetAtmFrameFormat(int userId, const AtmFrameFormatStruct& record) const;
    std::optional<AtmProtocolStruct> GetAtmProtocol(int userId) const;
    std::optional<WorkStateStruct> GetWorkState(int userId) const;
    std::optional<IpcProtocolListStruct> GetIpcProtocols(int userId) const;
    std::optional<DiskListStruct> GetDiskList(int userId) const;
    std::optional<ArrayListStruct> GetArrayList(int userId) const;
    std::optional<VirtualDiskListStruct> GetVirtualDiskList(int userId) const;
    std::optional<ArraySpaceStruct> GetArraySpace(int userId, int slot) const;

    // These set the size word.
    int RemoteControl(int userId, unsigned command, PlainBlock<24> record) const;
    int RemoteControl(int userId, unsigned command, PlainBlock<40> record) const;
    // These have a command of their own.
    int RemoteControl(int userId, std::array<std::uint8_t, 80> record) const;
    int RemoteControl(int userId) const;

    // "V4.2 build 240131"; with a third part, "V4.2.7 build 240131", when the version's top byte is used and wanted.
    static std::string FormatVersion(std::uint32_t version, std::uint32_t date, bool threeParts = true);
};
