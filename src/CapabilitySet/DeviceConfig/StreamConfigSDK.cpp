#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"

#include "api/records/Detections.h"
#include "api/records/Device.h"
#include "api/records/PictureAlarms.h"
#include "api/records/Recording.h"
#include "CapabilitySet/private/Failure.h"

#include <algorithm>

using namespace DeviceConfig;

namespace {

constexpr int MaxWirelessId = 8;

template <class Part> std::optional<Part> GetPicturePart(int userId, int channel, Part PictureAlarmCfgStruct::* place)
{
    const auto record = Read<PictureAlarmCfgStruct>(userId, channel);
    if (!record)
        return std::nullopt;
    return (*record).*place;
}

template <class Part> int SetPicturePart(int userId, int channel, Part PictureAlarmCfgStruct::* place, const Part& part)
{
    auto record = Read<PictureAlarmCfgStruct>(userId, channel);
    if (!record)
        return -1;
    (*record).*place = part;
    return Write(userId, channel, *record);
}

// Reads the camera's sensor alarms, lets "change" see each entry until it answers true, and writes them back.
template <class Change> int ChangeAuxAlarms(int userId, int channel, AuxAlarmEntryStruct::Type type, Change change)
{
    auto record = IsNumber(channel) ? Read<AuxAlarmCfgStruct>(userId, channel) : std::nullopt;
    if (!record)
        return -1;
    for (AuxAlarmEntryStruct& entry : record->entries) {
        if (entry.type == type && change(entry))
            break;
    }
    return Write(userId, channel, *record);
}

} // namespace

std::optional<RecordCfgStruct> CStreamConfigSDK::GetRecordCfg(int userId, int channel) const
{
    return Read<RecordCfgStruct>(userId, channel);
}

int CStreamConfigSDK::SetRecordCfg(int userId, int channel, const RecordCfgStruct& record) const
{
    return Write(userId, channel, record);
}

std::optional<HolidayRecordCfgStruct> CStreamConfigSDK::GetHolidayRecordCfg(int userId, int channel) const
{
    return Read<HolidayRecordCfgStruct>(userId, channel);
}

int CStreamConfigSDK::SetHolidayRecordCfg(int userId, int channel, const HolidayRecordCfgStruct& record) const
{
    return Write(userId, channel, record);
}

std::optional<SnapshotScheduleCfgStruct> CStreamConfigSDK::GetSnapshotScheduleCfg(int userId, int channel) const
{
    return Read<SnapshotScheduleCfgStruct>(userId, channel);
}

int CStreamConfigSDK::SetSnapshotScheduleCfg(int userId, int channel, const SnapshotScheduleCfgStruct& record) const
{
    return Write(userId, channel, record);
}

std::optional<SnapshotCfgStruct> CStreamConfigSDK::GetSnapshotCfg(int userId, int channel) const
{
    return Read<SnapshotCfgStruct>(userId, channel);
}

int CStreamConfigSDK::SetSnapshotCfg(int userId, int channel, const SnapshotCfgStruct& record) const
{
    return Write(userId, channel, record);
}

std::optional<CabacCfgStruct> CStreamConfigSDK::GetCabacCfg(int userId, int channel) const
{
    return Read<CabacCfgStruct>(userId, channel);
}

int CStreamConfigSDK::SetCabacCfg(int userId, int channel, const CabacCfgStruct& record) const
{
    return Write(userId, channel, record);
}

bool CStreamConfigSDK::IsHolidayEnabled(int userId) const
{
    const auto table = Read<HolidayTableStruct>(userId);
    return table && std::ranges::any_of(table->holidays, &HolidayEntryStruct::enabled);
}

std::optional<MotionDetectStruct> CStreamConfigSDK::GetMotionDetectCfg(int userId, int channel) const
{
    return GetPicturePart(userId, channel, &PictureAlarmCfgStruct::motion);
}

int CStreamConfigSDK::SetMotionDetectCfg(int userId, int channel, const MotionDetectStruct& part) const
{
    return SetPicturePart(userId, channel, &PictureAlarmCfgStruct::motion, part);
}

std::optional<VILostStruct> CStreamConfigSDK::GetVILostCfg(int userId, int channel) const
{
    return GetPicturePart(userId, channel, &PictureAlarmCfgStruct::videoLoss);
}

int CStreamConfigSDK::SetVILostCfg(int userId, int channel, const VILostStruct& part) const
{
    return SetPicturePart(userId, channel, &PictureAlarmCfgStruct::videoLoss, part);
}

std::optional<HideAlarmStruct> CStreamConfigSDK::GetHideAlarmCfg(int userId, int channel) const
{
    return GetPicturePart(userId, channel, &PictureAlarmCfgStruct::tampering);
}

int CStreamConfigSDK::SetHideAlarmCfg(int userId, int channel, const HideAlarmStruct& part) const
{
    return SetPicturePart(userId, channel, &PictureAlarmCfgStruct::tampering, part);
}

std::optional<AuxAlarmCfgStruct> CStreamConfigSDK::GetAuxAlarmCfg(int userId, int channel) const
{
    return Read<AuxAlarmCfgStruct>(userId, channel);
}

int CStreamConfigSDK::SetPirAlarmCfg(int userId, int channel, const PirAlarmStruct& part) const
{
    return ChangeAuxAlarms(userId, channel, AuxAlarmEntryStruct::Pir, [&](AuxAlarmEntryStruct& entry) {
        entry.pir = part;
        return true;
    });
}

int CStreamConfigSDK::SetWirelessAlarmCfg(int userId, int channel, int id, const WirelessAlarmStruct& part) const
{
    if (!IsAllowed(id >= 0 && id <= MaxWirelessId))
        return -1;
    return ChangeAuxAlarms(userId, channel, AuxAlarmEntryStruct::Wireless, [&](AuxAlarmEntryStruct& entry) {
        const auto alarm = std::ranges::find(entry.wireless, id, &WirelessAlarmStruct::id);
        if (alarm != std::end(entry.wireless))
            *alarm = part;
        return false; // an id may stand in several entries
    });
}

int CStreamConfigSDK::SetAllWirelessAlarmCfg(int userId, int channel, const AuxAlarmData& parts) const
{
    return ChangeAuxAlarms(userId, channel, AuxAlarmEntryStruct::Wireless, [&](AuxAlarmEntryStruct& entry) {
        entry.data = parts;
        return true;
    });
}

int CStreamConfigSDK::SetCallHelpAlarmCfg(int userId, int channel, const CallHelpAlarmStruct& part) const
{
    return ChangeAuxAlarms(userId, channel, AuxAlarmEntryStruct::CallHelp, [&](AuxAlarmEntryStruct& entry) {
        entry.callHelp = part;
        return true;
    });
}

std::optional<AudioExceptionParam> CStreamConfigSDK::GetAudioExceptionCfg(int userId, int channel) const
{
    return Read<AudioExceptionParam>(userId, channel);
}

int CStreamConfigSDK::SetAudioExceptionCfg(int userId, int channel, const AudioExceptionParam& record) const
{
    return Write(userId, channel, record);
}

std::optional<DefocusParam> CStreamConfigSDK::GetDefocusCfg(int userId, int channel) const
{
    return Read<DefocusParam>(userId, channel);
}

int CStreamConfigSDK::SetDefocusCfg(int userId, int channel, const DefocusParam& record) const
{
    return Write(userId, channel, record);
}

std::optional<FaceDetectParam> CStreamConfigSDK::GetFaceDetectCfg(int userId, int channel) const
{
    return Read<FaceDetectParam>(userId, channel);
}

int CStreamConfigSDK::SetFaceDetectCfg(int userId, int channel, const FaceDetectParam& record) const
{
    return Write(userId, channel, record);
}

std::optional<TraversePlaneParam> CStreamConfigSDK::GetTraversePlaneCfg(int userId, int channel) const
{
    return Read<TraversePlaneParam>(userId, channel);
}

int CStreamConfigSDK::SetTraversePlaneCfg(int userId, int channel, const TraversePlaneParam& record) const
{
    return Write(userId, channel, record);
}

std::optional<FieldDetectionParam> CStreamConfigSDK::GetFieldDetectionCfg(int userId, int channel) const
{
    return Read<FieldDetectionParam>(userId, channel);
}

int CStreamConfigSDK::SetFieldDetectionCfg(int userId, int channel, const FieldDetectionParam& record) const
{
    return Write(userId, channel, record);
}

std::optional<SceneChangeParam> CStreamConfigSDK::GetSceneChangeCfg(int userId, int channel) const
{
    return Read<SceneChangeParam>(userId, channel);
}

int CStreamConfigSDK::SetSceneChangeCfg(int userId, int channel, const SceneChangeParam& record) const
{
    return Write(userId, channel, record);
}

std::optional<VCADetectionParam> CStreamConfigSDK::GetVCADetectionCfg(int userId, int channel) const
{
    return Read<VCADetectionParam>(userId, channel);
}

int CStreamConfigSDK::SetVCADetectionCfg(int userId, int channel, const VCADetectionParam& record) const
{
    return Write(userId, channel, record);
}
