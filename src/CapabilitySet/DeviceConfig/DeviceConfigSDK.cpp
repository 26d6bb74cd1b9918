#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"

#include "api/records/AuxAlarms.h"
#include "api/records/Channels.h"
#include "api/records/Device.h"
#include "api/records/Exceptions.h"
#include "api/records/Recording.h"
#include "CapabilitySet/DeviceConfig/ConfigCommands.h"
#include "CapabilitySet/private/Failure.h"

#include <QDebug>
#include <QTime>

#include <cstdio>
#include <cstring>

using namespace DeviceConfig;

namespace {

constexpr int OnlyChannel = 1;
constexpr int ChannelsWithBlocks = 16;
constexpr unsigned ControlWithLongRecord = 3220;
constexpr unsigned ControlWithoutRecord = 3223;

// The alarm inputs or outputs of a device: local ones are numbered from 0, those of IP devices stand in a table.
template <class Table, auto Entries, auto LocalCount> struct Ports {
    int localCount;
    Table table;

    static std::optional<Ports> Find(int userId)
    {
        const auto device = Read<DeviceCfgStruct>(userId);
        if (!device)
            return std::nullopt;
        return Ports{(*device).*LocalCount, device->ipChannels > 0 ? Read<Table>(userId).value_or(Table{}) : Table{}};
    }

    bool Has(int number) const
    {
        const int entry = number - FirstIpAlarmPort;
        return number < localCount
            || (entry >= 0 && entry < std::ssize(table.*Entries) && (table.*Entries)[entry].ipDeviceId != 0);
    }

    template <class Record> std::optional<Record> ReadOne(int userId, int number) const
    {
        if (!Require(Has(number), sentrel::ErrorModule::DeviceSDK, TALV_ERROR_NOT_SUPPORTED))
            return std::nullopt;
        return Read<Record>(userId, number);
    }
};
using InputPorts = Ports<IPAlarmInCfgStruct, &IPAlarmInCfgStruct::inputs, &DeviceCfgStruct::alarmInputs>;
using OutputPorts = Ports<IPAlarmOutCfgStruct, &IPAlarmOutCfgStruct::outputs, &DeviceCfgStruct::alarmOutputs>;

template <class Record> void ReadInto(std::map<int, Record>& records, int userId, int number)
{
    if (const auto record = Read<Record>(userId, number))
        records.emplace(number, *record);
}

// A record that was never read has no size, and nothing to write. The number is not tested.
template <class Record> int WriteWhenRead(int userId, int number, const Record& record)
{
    if (!IsUser(userId))
        return -1;
    return record.size == 0
            || Succeeded(userId, TALV_SetDVRConfig(userId, Record::Commands.set, number, &record, sizeof record))
        ? 0
        : -1;
}

enum class SizeWord { Zero, Preset };

// Reads through a function of its own.
template <class Record, class Call>
std::optional<Record> ReadWith(int userId, Call call, SizeWord size = SizeWord::Zero)
{
    std::optional<Record> record(std::in_place);
    if (size == SizeWord::Preset)
        record->size = sizeof(Record);
    if (!IsUser(userId) || !Succeeded(userId, call(&*record)))
        record.reset();
    return record;
}

int Control(int userId, unsigned command, void* record, unsigned bytes)
{
    return IsUser(userId) && Succeeded(userId, TALV_RemoteControl(userId, command, record, bytes)) ? 0 : -1;
}

} // namespace

std::optional<DeviceCfgExStruct> CDeviceConfigSDK::GetDeviceCfgEx(int userId) const
{
    return Read<DeviceCfgExStruct>(userId);
}

std::optional<IPChannelCfgStruct> CDeviceConfigSDK::GetIPChannelCfg(int userId) const
{
    return Read<IPChannelCfgStruct>(userId, 0);
}

std::optional<IPChannelCfgStruct> CDeviceConfigSDK::GetIPChannelCfgByGroup(int userId, int group) const
{
    return Read<IPChannelCfgStruct>(userId, group);
}

int CDeviceConfigSDK::SetIPChannelCfgByGroup(int userId, int group, const IPChannelCfgStruct& record) const
{
    return Write(userId, group, record);
}

std::optional<CVRRecordChannelInfoStruct> CDeviceConfigSDK::GetCVRRecordChannelInfo(int userId, int group) const
{
    return Read<CVRRecordChannelInfoStruct>(userId, group);
}

int CDeviceConfigSDK::SetCVRRecordChannelInfo(int userId, int group, const CVRRecordChannelInfoStruct& record) const
{
    return Write(userId, group, record);
}

std::optional<HardDiskCfgStruct> CDeviceConfigSDK::GetHardDiskCfg(int userId) const
{
    return Read<HardDiskCfgStruct>(userId);
}

std::optional<ExceptionCfgStruct> CDeviceConfigSDK::GetExceptionCfg(int userId) const
{
    return Read<ExceptionCfgStruct>(userId);
}

int CDeviceConfigSDK::SetExceptionCfg(int userId, const ExceptionCfgStruct& record) const
{
    return Write(userId, record);
}

std::optional<ExceptionCfgExStruct> CDeviceConfigSDK::GetExceptionCfgEx(int userId) const
{
    return Read<ExceptionCfgExStruct>(userId);
}

int CDeviceConfigSDK::SetExceptionCfgEx(int userId, const ExceptionCfgExStruct& record) const
{
    return Write(userId, record);
}

std::optional<VideoOutCfgStruct> CDeviceConfigSDK::GetVideoOutCfg(int userId) const
{
    const auto record = Read<VideoOutCfgStruct>(userId);
    if (!record)
        qDebug("TALV_GET_VIDEOOUTCFG_V30 failed");
    return record;
}

std::optional<CDeviceConfigSDK::AlarmInput> CDeviceConfigSDK::GetAlarmInCfg(int userId, int input) const
{
    const auto ports = IsNumber(input) ? InputPorts::Find(userId) : std::nullopt;
    if (!ports)
        return std::nullopt;
    return AlarmInput{ports->ReadOne<AlarmInCfgStruct>(userId, input), ports->table};
}

std::optional<AlarmInHolidayStruct> CDeviceConfigSDK::GetAlarmInHolidayCfg(int userId, int input) const
{
    const auto ports = IsNumber(input) ? InputPorts::Find(userId) : std::nullopt;
    return ports ? ports->ReadOne<AlarmInHolidayStruct>(userId, input) : std::nullopt;
}

std::optional<CDeviceConfigSDK::AlarmInputs> CDeviceConfigSDK::GetAllAlarmInCfg(int userId) const
{
    const auto ports = InputPorts::Find(userId);
    if (!ports)
        return std::nullopt;
    AlarmInputs all{.ipInputs = ports->table};
    for (int input = 0; input < MaxAlarmInputs; ++input) {
        if (!ports->Has(input))
            continue;
        ReadInto(all.inputs, userId, input);
        ReadInto(all.holidays, userId, input);
    }
    return all;
}

std::optional<CDeviceConfigSDK::AlarmOutputs> CDeviceConfigSDK::GetAllAlarmOutCfg(int userId, bool withHolidays) const
{
    const auto ports = OutputPorts::Find(userId);
    if (!ports)
        return std::nullopt;
    AlarmOutputs all{.ipOutputs = ports->table};
    for (int output = 0; output < MaxAlarmOutputs; ++output) {
        if (!ports->Has(output))
            continue;
        ReadInto(all.outputs, userId, output);
        if (withHolidays)
            ReadInto(all.holidays, userId, output);
    }
    return all;
}

std::optional<CDeviceConfigSDK::AlarmOutputPorts> CDeviceConfigSDK::GetAlarmOutPorts(int userId) const
{
    const auto ports = OutputPorts::Find(userId);
    return ports ? std::optional(AlarmOutputPorts{ports->localCount, ports->table}) : std::nullopt;
}

int CDeviceConfigSDK::SetAlarmInCfg(int userId, int input, const AlarmInCfgStruct& record) const
{
    return IsNumber(input) ? WriteWhenRead(userId, input, record) : -1;
}

int CDeviceConfigSDK::SetAlarmInHolidayCfg(int userId, int input, const AlarmInHolidayStruct& record) const
{
    return IsNumber(input) ? WriteWhenRead(userId, input, record) : -1;
}

int CDeviceConfigSDK::SetAlarmInCfg(int userId, const AlarmInCfgStruct& record, int input) const
{
    qDebug() << "TALV_SET_ALARMINCFG_V30 begins at" << QTime::currentTime();
    const int result = WriteWhenRead(userId, input, record);
    qDebug() << "TALV_SET_ALARMINCFG_V30 ends at" << QTime::currentTime();
    return result;
}

int CDeviceConfigSDK::SetAlarmOutCfg(int userId, const AlarmOutCfgStruct& record, int output) const
{
    return WriteWhenRead(userId, output, record);
}

int CDeviceConfigSDK::SetAlarmOutHolidayCfg(int userId, const AlarmOutHolidayStruct& record, int output) const
{
    return WriteWhenRead(userId, output, record);
}

std::optional<AuxAlarmCfgStruct> CDeviceConfigSDK::GetAuxAlarmCfg(int userId) const
{
    const auto record = Read<AuxAlarmCfgStruct>(userId, OnlyChannel);
    if (!record)
        qDebug("TALV_IPC_GET_AUX_ALARMCFG failed");
    return record;
}

int CDeviceConfigSDK::SetAuxAlarmCfg(int userId, const AuxAlarmCfgStruct& record) const
{
    const int result = Write(userId, OnlyChannel, record);
    if (result != 0)
        qDebug("TALV_IPC_SET_AUX_ALARMCFG failed");
    return result;
}

int CDeviceConfigSDK::RebootDevice(int userId) const
{
    return IsUser(userId) ? Succeeded(userId, TALV_RebootDVR(userId)) : -1;
}

int CDeviceConfigSDK::RestoreDevice(int userId) const
{
    return IsUser(userId) ? Succeeded(userId, TALV_RestoreConfig(userId)) : -1;
}

std::optional<PlainBlock<sizeof(Block1000)>> CDeviceConfigSDK::GetStartOfBlock1161(int userId) const
{
    const auto whole = Read<Block1161>(userId);
    if (!whole)
        return std::nullopt;
    PlainBlock<sizeof(Block1000)> start;
    std::memcpy(&start, &*whole, sizeof start);
    return start;
}

std::optional<CDeviceConfigSDK::ChannelBlocks> CDeviceConfigSDK::GetChannelBlocks(int userId) const
{
    if (!IsUser(userId))
        return std::nullopt;
    ChannelBlocks blocks;
    for (int channel = 1; channel <= ChannelsWithBlocks; ++channel)
        ReadInto(blocks, userId, channel);
    return blocks;
}

int CDeviceConfigSDK::SetChannelBlocks(int userId, const ChannelBlocks& blocks) const
{
    if (!IsUser(userId))
        return -1;
    for (const auto& [channel, block] : blocks) {
        if (Write(userId, channel, block) != 0)
            return -1;
    }
    return 0;
}

std::optional<RtspStruct> CDeviceConfigSDK::GetRtsp(int userId) const
{
    return ReadWith<RtspStruct>(
        userId, [&](void* record) { return TALV_GetRtspConfig(userId, 0, record, sizeof(RtspStruct)); });
}

int CDeviceConfigSDK::SetRtsp(int userId, const RtspStruct& record) const
{
    return IsUser(userId) && Succeeded(userId, TALV_SetRtspConfig(userId, 0, &record, sizeof record)) ? 0 : -1;
}

std::optional<ScaleStruct> CDeviceConfigSDK::GetScale(int userId) const
{
    return ReadWith<ScaleStruct>(userId, [&](void* record) { return TALV_GetScaleCFG_V30(userId, record); });
}

int CDeviceConfigSDK::SetScale(int userId, const ScaleStruct& record) const
{
    if (!IsUser(userId))
        return -1;
    return Succeeded(userId, TALV_SetScaleCFG_V30(userId, &record)) ? 0 : static_cast<int>(TALV_GetLastError());
}

std::optional<AtmFrameFormatStruct> CDeviceConfigSDK::GetAtmFrameFormat(int userId) const
{
    return ReadWith<AtmFrameFormatStruct>(
        userId, [&](void* record) { return TALV_GetAtmFrameFormat_V30(userId, 0, record); });
}

int CDeviceConfigSDK::SetAtmFrameFormat(int userId, const AtmFrameFormatStruct& record) const
{
    return IsUser(userId) && Succeeded(userId, TALV_SetAtmFrameFormat_V30(userId, 0, &record)) ? 0 : -1;
}

std::optional<AtmProtocolStruct> CDeviceConfigSDK::GetAtmProtocol(int userId) const
{
    return ReadWith<AtmProtocolStruct>(userId, [&](void* record) { return TALV_GetAtmProtocol(userId, record); });
}

std::optional<WorkStateStruct> CDeviceConfigSDK::GetWorkState(int userId) const
{
    return ReadWith<WorkStateStruct>(userId, [&](void* record) { return TALV_GetDVRWorkState_V30(userId, record); });
}

std::optional<IpcProtocolListStruct> CDeviceConfigSDK::GetIpcProtocols(int userId) const
{
    return ReadWith<IpcProtocolListStruct>(userId, [&](void* record) { return TALV_GetIPCProtoList(userId, record); });
}

std::optional<DiskListStruct> CDeviceConfigSDK::GetDiskList(int userId) const
{
    return ReadWith<DiskListStruct>(
        userId, [&](void* record) { return TALV_GetPDList(userId, record); }, SizeWord::Preset);
}

std::optional<ArrayListStruct> CDeviceConfigSDK::GetArrayList(int userId) const
{
    return ReadWith<ArrayListStruct>(
        userId, [&](void* record) { return TALV_GetArrayList(userId, record); }, SizeWord::Preset);
}

std::optional<VirtualDiskListStruct> CDeviceConfigSDK::GetVirtualDiskList(int userId) const
{
    return ReadWith<VirtualDiskListStruct>(
        userId, [&](void* record) { return TALV_GetVDList(userId, record); }, SizeWord::Preset);
}

std::optional<ArraySpaceStruct> CDeviceConfigSDK::GetArraySpace(int userId, int slot) const
{
    return ReadWith<ArraySpaceStruct>(
        userId, [&](void* record) { return TALV_GetArraySpaceAlloc(userId, slot, record); });
}

int CDeviceConfigSDK::RemoteControl(int userId, unsigned command, PlainBlock<24> record) const
{
    record.size = sizeof record;
    return Control(userId, command, &record, sizeof record);
}

int CDeviceConfigSDK::RemoteControl(int userId, unsigned command, PlainBlock<40> record) const
{
    record.size = sizeof record;
    return Control(userId, command, &record, sizeof record);
}

int CDeviceConfigSDK::RemoteControl(int userId, std::array<std::uint8_t, 80> record) const
{
    return Control(userId, ControlWithLongRecord, &record, sizeof record);
}

int CDeviceConfigSDK::RemoteControl(int userId) const
{
    return Control(userId, ControlWithoutRecord, nullptr, 0);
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
