#include "ui/RecordSchedule/StorageServerLink.h"

#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"
#include "CapabilitySet/DeviceConfig/EditedRecord.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "platform/rivet/Log.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "ui/RecordSchedule/RecordSegments.h"

namespace Sentrel {

namespace {

constexpr auto Logger = "[RecordSchedule]";
constexpr int GroupSize = CServerChannels::GroupSize;

} // namespace

void ServerPlan::ApplyTo(RecordCfgStruct& record) const
{
    if (Record) {
        const RecordCfgStruct before = record;
        DeviceConfig::CFieldChanges::Take(before, *Record, record);
    }
    if (Enabled != bool(record.enabled))
        record.enabled = Enabled;
    if (Enabled && Week)
        RecordSegments::WriteWeek(record, *Week, MaxSegments);
    if (NewTimes) {
        record.preRecord = NewTimes->PreRecord;
        record.postRecord = NewTimes->PostRecord;
        record.keepDays = NewTimes->KeepDays;
    }
}

CStorageServerLink::CStorageServerLink(sentrel::ID serverID, int userID, int serverType)
    : m_serverID(serverID)
    , m_userID(userID)
    , m_type(serverType)
{
}

std::vector<int> CStorageServerLink::ReadDisks() const
{
    std::vector<int> numbers;
    if (const auto list = CDeviceConfigSDK().GetHardDiskCfg(m_userID)) {
        for (const HardDiskStruct& disk :
            std::span(list->disks).first(std::min<std::size_t>(list->count, std::size(list->disks))))
            numbers.push_back(int(disk.number));
    }
    return numbers;
}

// All blocks or none: the camera, or a slot that shares its IP device, may stand in the one that is missing.
bool CStorageServerLink::ReadChannels()
{
    if (m_channels)
        return true;
    std::vector<IPChannelCfgStruct> groups;
    do {
        const auto block = CDeviceConfigSDK().GetIPChannelCfgByGroup(m_userID, int(groups.size()));
        if (!block)
            return false;
        groups.push_back(*block);
    } while (int(groups.size()) < CServerChannels::CountGroups(groups.front()));
    m_channels.emplace(m_type, std::move(groups));
    return true;
}

// The slot's own group goes first, so that no slot is ever left without its IP device.
bool CStorageServerLink::WriteChannels(const CServerChannels& changed, int slot)
{
    const int count = int(changed.GetGroups().size());
    for (int step = 0; step < count; ++step) {
        const int group = (slot / GroupSize + step) % count;
        const IPChannelCfgStruct& block = changed.GetGroups()[group];
        if (std::memcmp(&block, &m_channels->GetGroups()[group], sizeof(block)) != 0
            && CDeviceConfigSDK().SetIPChannelCfgByGroup(m_userID, group, block) != 0) {
            m_channels.reset();
            return false;
        }
    }
    m_channels = changed;
    return true;
}

ServerRecords CStorageServerLink::Load(const CameraSource& source, CFailures& failures)
{
    if (!ReadChannels())
        failures.AddLastError(tr("Get storage server channel failed!"));
    ServerRecords records{.ServerID = m_serverID, .UserID = m_userID, .Channels = m_channels};
    if (m_type == StorageServerType::DiskPerChannel)
        records.Disks = ReadDisks();
    RIVET_LOG(Info, Logger, "MatchNVRChannel Begin...");
    const std::optional<int> slot = m_channels ? m_channels->Find(source) : std::nullopt;
    if (!slot) {
        RIVET_LOG(Error, Logger, "MatchNVRChannel failed.");
        records.LacksCamera = m_channels.has_value();
        if (const std::optional<int> free = m_channels ? m_channels->FindFreeSlot(source) : std::nullopt)
            records.FreeRecord = CStreamConfigSDK().GetRecordCfg(m_userID, m_channels->ToChannelNo(*free));
        return records;
    }
    const int channelNo = m_channels->ToChannelNo(*slot);
    RIVET_LOG(Info, Logger, "MatchNVRChannel success, Channel NO:%d", channelNo);
    if (m_type == StorageServerType::DiskPerChannel) {
        if (const auto info = CDeviceConfigSDK().GetCVRRecordChannelInfo(m_userID, *slot / GroupSize)) {
            const CVRRecordChannelStruct& entry = info->channels[*slot % GroupSize];
            records.Disk = entry.valid ? int(entry.disk) : NoDisk;
        } else {
            failures.AddLastError(tr("Get storage server record channel information failed!"));
        }
    }
    records.Record = CStreamConfigSDK().GetRecordCfg(m_userID, channelNo);
    if (!records.Record)
        failures.AddLastError(tr("Get storage server record parameters failed!"));
    return records;
}

std::optional<int> CStorageServerLink::Place(const CameraSource& source, CFailures& failures)
{
    const QString operation = tr("Set storage server channel failed!");
    RIVET_LOG(Info, Logger, "Set New Storage Server...");
    if (!ReadChannels()) {
        failures.AddLastError(operation);
        return std::nullopt;
    }
    if (!StreamEntries::CanHold(source)) {
        failures.Add(operation, tr("The storage server cannot store this camera's address or login."));
        return std::nullopt;
    }
    CServerChannels changed = *m_channels;
    std::optional<int> slot = changed.Find(source);
    const bool isNew = !slot;
    const bool isCorrected = slot && changed.Correct(*slot, source);
    if (isNew) {
        RIVET_LOG(Info, Logger, "Add Channel To New Storage Server...");
        slot = changed.Add(source);
    } else {
        RIVET_LOG(
            Info, Logger, "Channel already existed in New Storage Server, Channel No:%d", changed.ToChannelNo(*slot));
    }
    if (!slot) {
        RIVET_LOG(Error, Logger, "Add Channel To New Storage Server failed.");
        failures.Add(operation,
            changed.FindFreeSlot(source) ? tr("The storage server cannot store this camera's address or login.")
                                         : tr("Channels reach max."));
        return std::nullopt;
    }
    if (!WriteChannels(changed, *slot)) {
        failures.AddLastError(operation);
        return std::nullopt;
    }
    m_needsRestart |= isCorrected;
    if (isNew)
        RIVET_LOG(Info, Logger, "Add Channel To New Storage Server success, NVRUserID:%d, Channel NO:%d.", m_userID,
            changed.ToChannelNo(*slot));
    return slot;
}

bool CStorageServerLink::WriteDisk(int slot, int channelNo, int disk)
{
    const int group = slot / GroupSize;
    DeviceConfig::CEditedRecord info = CDeviceConfigSDK().GetCVRRecordChannelInfo(m_userID, group);
    if (!info) {
        RIVET_LOG(Error, Logger, "Get CVR Record Channel Info failed. Error Code:%d", int(TALV_GetLastError()));
        return false;
    }
    RIVET_LOG(Info, Logger, "Set CVR Record Channel Info...");
    CVRRecordChannelStruct& entry = info->channels[slot % GroupSize];
    entry.valid = 1;
    entry.channel = channelNo;
    entry.disk = disk;
    RIVET_LOG(Info, Logger, "CVR Record Channel Info: struChanStatus[%d].wChannelNO=%d", slot % GroupSize, channelNo);
    if (info.SaveJustRead(
            [&](const auto& record) { return CDeviceConfigSDK().SetCVRRecordChannelInfo(m_userID, group, record); })
        != 0) {
        RIVET_LOG(Error, Logger, "Set CVR Record Channel Info failed, Error Code:%d", int(TALV_GetLastError()));
        return false;
    }
    RIVET_LOG(Info, Logger, "Set CVR Record Channel Info sucess.");
    return true;
}

std::optional<RecordCfgStruct> CStorageServerLink::WriteRecord(int channelNo, const ServerPlan& plan)
{
    RIVET_LOG(Info, Logger, "Set Record Parameters...");
    const auto read = [&] { return CStreamConfigSDK().GetRecordCfg(m_userID, channelNo); };
    const auto write = [&](const auto& record) { return CStreamConfigSDK().SetRecordCfg(m_userID, channelNo, record); };
    DeviceConfig::CEditedRecord edited = plan.OnlyChanges ? plan.Record : read();
    if (edited)
        plan.ApplyTo(*edited);
    if (!edited || (plan.OnlyChanges ? edited.Save(read, write) : edited.SaveJustRead(write)) != 0) {
        RIVET_LOG(Error, Logger, "Set Record Parameters failed, Error Code:%d", int(TALV_GetLastError()));
        return std::nullopt;
    }
    RIVET_LOG(Info, Logger, "Set Record Parameters success, Channel NO:%d", channelNo);
    return *edited;
}

std::optional<ServerRecords> CStorageServerLink::Put(
    const CameraSource& source, const std::optional<ServerPlan>& plan, CFailures& failures)
{
    const std::optional<int> slot = Place(source, failures);
    if (!slot)
        return std::nullopt;
    ServerRecords records{.ServerID = m_serverID, .Channels = m_channels};
    if (!plan)
        return records;
    const int channelNo = m_channels->ToChannelNo(*slot);
    if (m_type == StorageServerType::DiskPerChannel)
        records.Disk = plan->Disk;
    const bool hasDisk = !records.Disk || WriteDisk(*slot, channelNo, *records.Disk)
        || failures.AddLastError(tr("Set storage server record channel information failed!"));
    records.Record = WriteRecord(channelNo, *plan);
    if (!records.Record)
        failures.AddLastError(tr("Set storage server record parameters failed!"));
    return hasDisk && records.Record ? std::optional(std::move(records)) : std::nullopt;
}

bool CStorageServerLink::Remove(const CameraSource& source, CFailures& failures)
{
    if (ReadChannels()) {
        const std::optional<int> slot = m_channels->Find(source);
        if (!slot)
            return true;
        RIVET_LOG(Info, Logger, "Remove StorageServer Channel, Channel NO:%d", m_channels->ToChannelNo(*slot));
        CServerChannels changed = *m_channels;
        changed.Remove(*slot);
        if (WriteChannels(changed, *slot)) {
            RIVET_LOG(Info, Logger, "Remove StorageServer Channel success, NVRUserID:%d", m_userID);
            return true;
        }
    }
    RIVET_LOG(Error, Logger, "Remove StorageServer Channel failed.");
    return failures.AddLastError(tr("Set storage server channel failed!"));
}

} // namespace Sentrel
