#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"

#include "CapabilitySet/DeviceConfig/ConfigCommands.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <QDebug>

#include <cstdio>
#include <cstring>
#include <vector>

using DeviceConfig::Read;
using DeviceConfig::Write;

namespace {

constexpr int FirstIpPort = 32;
constexpr int Inputs = 160;
constexpr int Outputs = 96;
constexpr std::size_t InputBytes = 1020;
constexpr std::size_t HolidayBytes = 276;
constexpr int ChannelRecords = 16;
constexpr std::size_t ChannelRecordBytes = 812;

// Local ones are numbered from 0, those of IP devices stand in a table.
template <std::size_t Count> bool HasPort(int number, int localCount, const IPAlarmEntryStruct (&ipPorts)[Count])
{
    const int entry = number - FirstIpPort;
    return number < localCount || (entry >= 0 && entry < int(Count) && ipPorts[entry].ipDeviceId != 0);
}

// Reads one input's record when the device has that input.
class CAlarmInputs {
public:
    explicit CAlarmInputs(int userId)
        : m_userId(userId)
    {
        m_isRead = Read(userId, 100, &m_device) == 0;
        if (m_isRead && m_device.ipChannels > 0)
            Read(userId, 1050, &m_ipInputs);
    }

    bool IsRead() const { return m_isRead; }
    const IPAlarmInCfgStruct& GetIpInputs() const { return m_ipInputs; }

    void ReadRecord(unsigned command, int input, void* out, std::size_t bytes) const
    {
        std::memset(out, 0, bytes);
        if (HasPort(input, m_device.alarmInputs, m_ipInputs.inputs))
            Read(m_userId, command, out, input);
    }

private:
    int m_userId;
    bool m_isRead;
    DeviceCfgStruct m_device{};
    IPAlarmInCfgStruct m_ipInputs{};
};

// A record that was never read has no size, and nothing to write.
int WriteWhenRead(int userId, unsigned command, const void* record, int port)
{
    if (userId < 0 || port < 0 || !record)
        return -1;
    std::uint32_t size = 0;
    std::memcpy(&size, record, sizeof size);
    return size == 0 ? 0 : Write(userId, command, record, port);
}

// Reads through a function of its own. Some of them want the size word preset.
template <class Call> int ReadWith(int userId, void* out, std::uint32_t bytes, bool presetSize, Call call)
{
    if (userId < 0 || !out)
        return -1;
    std::vector<char> record(bytes);
    if (presetSize)
        std::memcpy(record.data(), &bytes, sizeof bytes);
    if (!call(record.data()))
        return -1;
    std::memcpy(out, record.data(), bytes);
    return 0;
}

} // namespace

int CDeviceConfigSDK::GetDeviceCfgEx(int userId, DeviceCfgExStruct* out) const
{
    return Read(userId, 1100, out);
}

int CDeviceConfigSDK::GetIPChannelCfg(int userId, IPChannelCfgStruct* out) const
{
    return Read(userId, 1062, out, 0);
}

int CDeviceConfigSDK::GetIPChannelCfgByGroup(int userId, int group, IPChannelCfgStruct* out) const
{
    return Read(userId, 1062, out, group);
}

int CDeviceConfigSDK::SetIPChannelCfgByGroup(int userId, int group, const IPChannelCfgStruct* record) const
{
    return Write(userId, 1063, record, group);
}

int CDeviceConfigSDK::GetCVRRecordChannelInfo(int userId, int group, void* out) const
{
    return Read(userId, 6013, out, group);
}

int CDeviceConfigSDK::SetCVRRecordChannelInfo(int userId, int group, const void* record) const
{
    return Write(userId, 6014, record, group);
}

int CDeviceConfigSDK::GetHardDiskCfg(int userId, void* out) const
{
    return Read(userId, 1054, out);
}

int CDeviceConfigSDK::GetExceptionCfg(int userId, void* out) const
{
    return Read(userId, 1034, out);
}

int CDeviceConfigSDK::SetExceptionCfg(int userId, const void* record) const
{
    return Write(userId, 1035, record);
}

int CDeviceConfigSDK::GetExceptionCfgEx(int userId, void* out) const
{
    return Read(userId, 1130, out);
}

int CDeviceConfigSDK::SetExceptionCfgEx(int userId, const void* record) const
{
    return Write(userId, 1131, record);
}

int CDeviceConfigSDK::GetVideoOutCfg(int userId, void* out) const
{
    const int result = Read(userId, TALV_GET_VIDEOOUTCFG_V30, out);
    if (result != 0)
        qDebug("TALV_GET_VIDEOOUTCFG_V30 failed");
    return result;
}

int CDeviceConfigSDK::GetAlarmInCfg(int userId, int input, void* out, IPAlarmInCfgStruct* ipInputs) const
{
    if (userId < 0 || input < 0 || !out || !ipInputs)
        return -1;
    const CAlarmInputs inputs(userId);
    if (!inputs.IsRead())
        return -1;
    inputs.ReadRecord(TALV_GET_ALARMINCFG_V30, input, out, InputBytes);
    *ipInputs = inputs.GetIpInputs();
    return 0;
}

int CDeviceConfigSDK::GetAlarmInHolidayCfg(int userId, int input, void* out) const
{
    if (userId < 0 || input < 0 || !out)
        return -1;
    const CAlarmInputs inputs(userId);
    if (!inputs.IsRead())
        return -1;
    inputs.ReadRecord(1248, input, out, HolidayBytes);
    return 0;
}

int CDeviceConfigSDK::SetAlarmInCfg(int userId, int input, const void* record) const
{
    return WriteWhenRead(userId, TALV_SET_ALARMINCFG_V30, record, input);
}

int CDeviceConfigSDK::SetAlarmInHolidayCfg(int userId, int input, const void* record) const
{
    return WriteWhenRead(userId, 1249, record, input);
}

int CDeviceConfigSDK::GetAllAlarmInCfg(int userId, void* records, IPAlarmInCfgStruct* ipInputs, void* holidays) const
{
    if (userId < 0 || !records || !ipInputs || !holidays)
        return -1;
    const CAlarmInputs inputs(userId);
    if (!inputs.IsRead())
        return -1;
    for (int i = 0; i < Inputs; ++i) {
        inputs.ReadRecord(TALV_GET_ALARMINCFG_V30, i, static_cast<char*>(records) + i * InputBytes, InputBytes);
        inputs.ReadRecord(1248, i, static_cast<char*>(holidays) + i * HolidayBytes, HolidayBytes);
    }
    *ipInputs = inputs.GetIpInputs();
    return 0;
}

int CDeviceConfigSDK::GetAllAlarmOutCfg(
    int userId, AlarmOutCfgStruct* outputs, IPAlarmOutCfgStruct* ipOutputs, void* holidays) const
{
    DeviceCfgStruct device{};
    if (!outputs || !ipOutputs || Read(userId, 100, &device) != 0)
        return -1;
    *ipOutputs = {};
    if (device.ipChannels > 0)
        Read(userId, 1052, ipOutputs);
    std::memset(outputs, 0, Outputs * sizeof(AlarmOutCfgStruct));
    if (holidays)
        std::memset(holidays, 0, Outputs * HolidayBytes);
    for (int i = 0; i < Outputs; ++i) {
        if (!HasPort(i, device.alarmOutputs, ipOutputs->outputs))
            continue;
        Read(userId, 1026, outputs + i, i);
        if (holidays)
            Read(userId, 1250, static_cast<char*>(holidays) + i * HolidayBytes, i);
    }
    return 0;
}

int CDeviceConfigSDK::SetAlarmOutCfg(int userId, int output, const AlarmOutCfgStruct* record) const
{
    return WriteWhenRead(userId, 1027, record, output);
}

int CDeviceConfigSDK::SetAlarmOutHolidayCfg(int userId, int output, const void* record) const
{
    return WriteWhenRead(userId, 1251, record, output);
}

int CDeviceConfigSDK::RebootDevice(int userId) const
{
    return userId < 0 ? -1 : TALV_RebootDVR(userId);
}

int CDeviceConfigSDK::RestoreDevice(int userId) const
{
    return userId < 0 ? -1 : TALV_RestoreConfig(userId);
}

int CDeviceConfigSDK::GetRecord(int userId, unsigned command, void* out, int channel) const
{
    return Read(userId, command, out, channel);
}

int CDeviceConfigSDK::SetRecord(int userId, unsigned command, const void* record, int channel) const
{
    return Write(userId, command, record, channel);
}

int CDeviceConfigSDK::GetChannelRecords(int userId, void* out) const
{
    if (userId < 0 || !out)
        return -1;
    std::memset(out, 0, ChannelRecords * ChannelRecordBytes);
    for (int i = 0; i < ChannelRecords; ++i)
        Read(userId, 6116, static_cast<char*>(out) + i * ChannelRecordBytes, i + 1);
    return 0;
}

int CDeviceConfigSDK::SetChannelRecords(int userId, const void* records) const
{
    if (userId < 0 || !records)
        return -1;
    for (int i = 0; i < ChannelRecords; ++i) {
        if (WriteWhenRead(userId, 6117, static_cast<const char*>(records) + i * ChannelRecordBytes, i + 1) != 0)
            return -1;
    }
    return 0;
}

int CDeviceConfigSDK::GetRtsp(int userId, void* out) const
{
    if (userId < 0 || !out)
        return -1;
    const int result =
        ReadWith(userId, out, 60, false, [&](void* record) { return TALV_GetRtspConfig(userId, 0, record, 60); });
    return result == 0 ? 0 : static_cast<int>(TALV_GetLastError());
}

int CDeviceConfigSDK::SetRtsp(int userId, const void* record) const
{
    return userId >= 0 && record && TALV_SetRtspConfig(userId, 0, record, 60) ? 0 : -1;
}

int CDeviceConfigSDK::GetScale(int userId, void* out) const
{
    return ReadWith(userId, out, 20, false, [&](void* record) { return TALV_GetScaleCFG_V30(userId, record); });
}

int CDeviceConfigSDK::SetScale(int userId, const void* record) const
{
    if (userId < 0 || !record)
        return -1;
    return TALV_SetScaleCFG_V30(userId, record) ? 0 : static_cast<int>(TALV_GetLastError());
}

int CDeviceConfigSDK::GetAtmFrameFormat(int userId, void* out) const
{
    return ReadWith(
        userId, out, 2084, false, [&](void* record) { return TALV_GetAtmFrameFormat_V30(userId, 0, record); });
}

int CDeviceConfigSDK::SetAtmFrameFormat(int userId, const void* record) const
{
    return userId >= 0 && record && TALV_SetAtmFrameFormat_V30(userId, 0, record) ? 0 : -1;
}

int CDeviceConfigSDK::GetAtmProtocol(int userId, void* out) const
{
    return ReadWith(userId, out, 36920, false, [&](void* record) { return TALV_GetAtmProtocol(userId, record); });
}

int CDeviceConfigSDK::GetWorkState(int userId, void* out) const
{
    return ReadWith(userId, out, 57760, false, [&](void* record) { return TALV_GetDVRWorkState_V30(userId, record); });
}

int CDeviceConfigSDK::GetIpcProtocols(int userId, void* out) const
{
    return ReadWith(userId, out, 1016, false, [&](void* record) { return TALV_GetIPCProtoList(userId, record); });
}

int CDeviceConfigSDK::GetDiskList(int userId, void* out) const
{
    return ReadWith(userId, out, 2760, true, [&](void* record) { return TALV_GetPDList(userId, record); });
}

int CDeviceConfigSDK::GetArrayList(int userId, void* out) const
{
    return ReadWith(userId, out, 1544, true, [&](void* record) { return TALV_GetArrayList(userId, record); });
}

int CDeviceConfigSDK::GetVirtualDiskList(int userId, void* out) const
{
    return ReadWith(userId, out, 33800, true, [&](void* record) { return TALV_GetVDList(userId, record); });
}

int CDeviceConfigSDK::GetArraySpace(int userId, int slot, void* out) const
{
    return ReadWith(
        userId, out, 2052, false, [&](void* record) { return TALV_GetArraySpaceAlloc(userId, slot, record); });
}

int CDeviceConfigSDK::RemoteControl(int userId, unsigned command, void* record, std::uint32_t bytes) const
{
    constexpr unsigned WithoutSizeWord = 3220;
    if (userId < 0)
        return -1;
    if (record && command != WithoutSizeWord)
        std::memcpy(record, &bytes, sizeof bytes);
    return TALV_RemoteControl(userId, command, record, bytes) ? 0 : -1;
}

std::string CDeviceConfigSDK::FormatVersion(std::uint32_t version, std::uint32_t date, bool threeParts)
{
    char text[64];
    const unsigned year = date >> 16, month = date >> 8 & 0xff, day = date & 0xff;
    if (threeParts && version >> 24 != 0)
        std::snprintf(text, sizeof text, "V%u.%u.%u build %02u%02u%02u", version >> 24, version >> 16 & 0xff,
            version & 0xffff, year, month, day);
    else
        std::snprintf(
            text, sizeof text, "V%u.%u build %02u%02u%02u", version >> 16, version & 0xffff, year, month, day);
    return text;
}
