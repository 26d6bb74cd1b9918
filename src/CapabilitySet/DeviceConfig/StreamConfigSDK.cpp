#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"

#include "CapabilitySet/DeviceConfig/ConfigCommands.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <algorithm>
#include <cstring>
#include <memory>
#include <vector>

using DeviceConfig::Read;
using DeviceConfig::ReadBatch;
using DeviceConfig::Write;
using DeviceConfig::WriteBatch;

namespace {

struct HolidayTable {
    std::uint32_t size;
    struct {
        std::uint8_t enabled;
        std::uint8_t other[67];
    } holidays[32];
    std::uint8_t other[160];
};
static_assert(sizeof(HolidayTable) == 2340);

// Where the picture alarms stand in their common record.
constexpr std::size_t PictureAlarmBytes = 77140;
struct PicturePart {
    std::size_t offset, bytes;
};
constexpr PicturePart VideoLoss{164, 16812};
constexpr PicturePart Motion{33788, 26404};
constexpr PicturePart Tampering{60192, 16820};

int GetPicturePart(int userId, int channel, PicturePart part, void* out)
{
    std::vector<char> record(PictureAlarmBytes);
    if (!out || Read(userId, 6179, record.data(), channel) != 0)
        return -1;
    std::memcpy(out, record.data() + part.offset, part.bytes);
    return 0;
}

int SetPicturePart(int userId, int channel, PicturePart part, const void* bytes)
{
    std::vector<char> record(PictureAlarmBytes);
    if (!bytes || Read(userId, 6179, record.data(), channel) != 0)
        return -1;
    std::memcpy(record.data() + part.offset, bytes, part.bytes);
    return Write(userId, 6180, record.data(), channel);
}

enum AuxType : std::uint8_t { Pir = 1, Wireless = 2, CallHelp = 3 };

// Reads the camera's sensor alarms, lets "change" see each entry until it answers true, and writes them back.
template <class Change> int ChangeAuxAlarms(int userId, int channel, AuxType type, Change change)
{
    const auto record = std::make_unique<AuxAlarmCfgStruct>();
    if (Read(userId, TALV_IPC_GET_AUX_ALARMCFG, record.get(), channel) != 0)
        return -1;
    for (AuxAlarmEntryStruct& entry : record->entries) {
        if (entry.type == type && change(entry))
            break;
    }
    return Write(userId, TALV_IPC_SET_AUX_ALARMCFG, record.get(), channel);
}

} // namespace

int CStreamConfigSDK::GetRecordCfg(int userId, int channel, void* out) const
{
    return Read(userId, 1004, out, channel);
}

int CStreamConfigSDK::SetRecordCfg(int userId, int channel, const void* record) const
{
    return Write(userId, 1005, record, channel);
}

int CStreamConfigSDK::GetHolidayRecordCfg(int userId, int channel, void* out) const
{
    return Read(userId, 1252, out, channel);
}

int CStreamConfigSDK::SetHolidayRecordCfg(int userId, int channel, const void* record) const
{
    return Write(userId, 1253, record, channel);
}

int CStreamConfigSDK::GetSnapshotScheduleCfg(int userId, int channel, void* out) const
{
    return Read(userId, 1282, out, channel);
}

int CStreamConfigSDK::SetSnapshotScheduleCfg(int userId, int channel, const void* record) const
{
    return Write(userId, 1283, record, channel);
}

int CStreamConfigSDK::GetSnapshotCfg(int userId, int channel, void* out) const
{
    return Read(userId, 1280, out, channel);
}

int CStreamConfigSDK::SetSnapshotCfg(int userId, int channel, const void* record) const
{
    return Write(userId, 1281, record, channel);
}

int CStreamConfigSDK::GetCabacCfg(int userId, int channel, void* out) const
{
    return Read(userId, 6118, out, channel);
}

int CStreamConfigSDK::SetCabacCfg(int userId, int channel, const void* record) const
{
    return Write(userId, 6119, record, channel);
}

int CStreamConfigSDK::GetHolidayHandleCfg(int userId, int channel, unsigned command, void* out) const
{
    return Read(userId, command, out, channel);
}

int CStreamConfigSDK::SetHolidayHandleCfg(int userId, int channel, unsigned command, const void* record) const
{
    return Write(userId, command, record, channel);
}

bool CStreamConfigSDK::IsHolidayEnabled(int userId) const
{
    HolidayTable table{};
    return Read(userId, 1240, &table) == 0
        && std::ranges::any_of(table.holidays, [](const auto& holiday) { return holiday.enabled != 0; });
}

int CStreamConfigSDK::GetMotionDetectCfg(int userId, int channel, void* out) const
{
    return GetPicturePart(userId, channel, Motion, out);
}

int CStreamConfigSDK::SetMotionDetectCfg(int userId, int channel, const void* part) const
{
    return SetPicturePart(userId, channel, Motion, part);
}

int CStreamConfigSDK::GetVILostCfg(int userId, int channel, void* out) const
{
    return GetPicturePart(userId, channel, VideoLoss, out);
}

int CStreamConfigSDK::SetVILostCfg(int userId, int channel, const void* part) const
{
    return SetPicturePart(userId, channel, VideoLoss, part);
}

int CStreamConfigSDK::GetHideAlarmCfg(int userId, int channel, void* out) const
{
    return GetPicturePart(userId, channel, Tampering, out);
}

int CStreamConfigSDK::SetHideAlarmCfg(int userId, int channel, const void* part) const
{
    return SetPicturePart(userId, channel, Tampering, part);
}

int CStreamConfigSDK::GetAuxAlarmCfg(int userId, int channel, AuxAlarmCfgStruct* out) const
{
    return Read(userId, TALV_IPC_GET_AUX_ALARMCFG, out, channel);
}

int CStreamConfigSDK::SetPirAlarmCfg(int userId, int channel, const PirAlarmStruct* part) const
{
    if (!part)
        return -1;
    return ChangeAuxAlarms(userId, channel, Pir, [&](AuxAlarmEntryStruct& entry) {
        entry.pir = *part;
        return true;
    });
}

int CStreamConfigSDK::SetWirelessAlarmCfg(int userId, int channel, int id, const WirelessAlarmStruct* part) const
{
    if (!part || id < 0 || id > 8)
        return -1;
    return ChangeAuxAlarms(userId, channel, Wireless, [&](AuxAlarmEntryStruct& entry) {
        const auto alarm = std::ranges::find(entry.wireless, id, &WirelessAlarmStruct::id);
        if (alarm != std::end(entry.wireless))
            *alarm = *part;
        return false; // an id may stand in several entries
    });
}

int CStreamConfigSDK::SetAllWirelessAlarmCfg(int userId, int channel, const void* parts) const
{
    if (!parts)
        return -1;
    return ChangeAuxAlarms(userId, channel, Wireless, [&](AuxAlarmEntryStruct& entry) {
        std::memcpy(&entry.pir, parts, sizeof entry.pir); // the longest of the three fills the entry
        return true;
    });
}

int CStreamConfigSDK::SetCallHelpAlarmCfg(int userId, int channel, const CallHelpAlarmStruct* part) const
{
    if (!part)
        return -1;
    return ChangeAuxAlarms(userId, channel, CallHelp, [&](AuxAlarmEntryStruct& entry) {
        entry.callHelp = *part;
        return true;
    });
}

int CStreamConfigSDK::GetAudioExceptionCfg(
    int userId, const EventChannelCondition* conditions, void* out, int count) const
{
    return ReadBatch(userId, 3366, conditions, out, count);
}

int CStreamConfigSDK::SetAudioExceptionCfg(
    int userId, const EventChannelCondition* conditions, const void* records, int count) const
{
    return WriteBatch(userId, 3367, conditions, records, count);
}

int CStreamConfigSDK::GetDefocusCfg(int userId, const EventChannelCondition* conditions, void* out, int count) const
{
    return ReadBatch(userId, 3364, conditions, out, count);
}

int CStreamConfigSDK::SetDefocusCfg(
    int userId, const EventChannelCondition* conditions, const void* records, int count) const
{
    return WriteBatch(userId, 3365, conditions, records, count);
}

int CStreamConfigSDK::GetFaceDetectCfg(int userId, const EventChannelCondition* conditions, void* out, int count) const
{
    return ReadBatch(userId, 3352, conditions, out, count);
}

int CStreamConfigSDK::SetFaceDetectCfg(
    int userId, const EventChannelCondition* conditions, const void* records, int count) const
{
    return WriteBatch(userId, 3353, conditions, records, count);
}

int CStreamConfigSDK::GetTraversePlaneCfg(
    int userId, const EventChannelCondition* conditions, void* out, int count) const
{
    return ReadBatch(userId, 3360, conditions, out, count);
}

int CStreamConfigSDK::SetTraversePlaneCfg(
    int userId, const EventChannelCondition* conditions, const void* records, int count) const
{
    return WriteBatch(userId, 3361, conditions, records, count);
}

int CStreamConfigSDK::GetFieldDetectionCfg(
    int userId, const EventChannelCondition* conditions, void* out, int count) const
{
    return ReadBatch(userId, 3362, conditions, out, count);
}

int CStreamConfigSDK::SetFieldDetectionCfg(
    int userId, const EventChannelCondition* conditions, const void* records, int count) const
{
    return WriteBatch(userId, 3363, conditions, records, count);
}

int CStreamConfigSDK::GetSceneChangeCfg(int userId, const EventChannelCondition* conditions, void* out, int count) const
{
    return ReadBatch(userId, 3356, conditions, out, count);
}

int CStreamConfigSDK::SetSceneChangeCfg(
    int userId, const EventChannelCondition* conditions, const void* records, int count) const
{
    return WriteBatch(userId, 3357, conditions, records, count);
}

int CStreamConfigSDK::GetVCADetectionCfg(
    int userId, const EventChannelCondition* conditions, void* out, int count) const
{
    return ReadBatch(userId, 5041, conditions, out, count);
}

int CStreamConfigSDK::SetVCADetectionCfg(
    int userId, const EventChannelCondition* conditions, const void* records, int count) const
{
    return WriteBatch(userId, 5040, conditions, records, count);
}
