/*
 * Reads and changes what one logged-in storage server holds about cameras: its list of channels,
 * their record settings and, on one type of server, their disks. The list is read in blocks and
 * kept in m_channels until a write fails or devices have been asked, after which it is read
 * afresh. Put asks the devices about their logins, gives the cameras their channels block by
 * block, then writes disks and record settings for those that got a place. Remove goes through the
 * same loop over the blocks. Failures are recorded in each camera, so the others in a batch can
 * still succeed.
 */
#include "ui/RecordSchedule/StorageServerLink.h"

#include "CapabilitySet/DeviceConfig/DeviceConfigSDK.h"
#include "CapabilitySet/DeviceConfig/EditedRecord.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "platform/common/DeviceWork.h"
#include "platform/common/SideBySide.h"
#include "platform/rivet/Log.h"
#include "platform/talviksdk/TalvikSDK.h"
#include "ui/RecordSchedule/CameraAccess.h"
#include "ui/RecordSchedule/RecordSegments.h"

namespace Sentrel {

namespace {

constexpr auto Logger = "[RecordSchedule]";
constexpr int BlockSize = CServerChannels::BlockSize;

} // namespace

void SavedCamera::Fail(const QString& operation, const QString& reason)
{
    // Without a reason the last error is reported, so Fail must come before another call that
    // could replace that error. Remove later reads IsPlaced to see which cameras have failed.
    IsPlaced = reason.isEmpty() ? Failures.AddLastError(operation) : Failures.Add(operation, reason);
}

void ServerPlan::ApplyTo(RecordCfgStruct& record) const
{
    if (Recording) {
        // A copy, because the record is both what the planned settings are compared with and what
        // receives the differences. The operator's own choices below come later and so take
        // precedence.
        const RecordCfgStruct before = record;
        DeviceConfig::CFieldChanges::Take(before, *Recording, record);
    }
    // Compared as truth values, so that a field holding 2 is not rewritten to 1 and does not pass
    // for a change when Enabled is true.
    if (Enabled != bool(record.enabled))
        record.enabled = Enabled;
    // While recording is off, the week in the record stays as it was, and an edited week alone
    // changes nothing.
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

// At the camera's former address there may be another device by now, which another client has recorded. So former
// addresses count only on the server to which this client has given the camera.
std::optional<int> CStorageServerLink::Find(const CServerChannels& channels, const CameraSource& source) const
{
    return IsSameServer(source.ServerID, m_serverID) ? channels.Find(source) : channels.FindWay(source);
}

// While the device doesn't answer at its new address, that may be mistyped, and the storage server may still record it
// at the former one. So the channel with the former address is neither changed nor removed.
std::optional<int> CStorageServerLink::FindToChange(const CServerChannels& channels, const CameraSource& source) const
{
    return Find(channels, IsLoggedIn(source) ? source : source.AtPresentAddress());
}

std::vector<int> CStorageServerLink::ReadDisks() const
{
    std::vector<int> numbers;
    if (const auto list = CDeviceConfigSDK().GetHardDiskCfg(m_userID)) {
        // The reported count is limited to the size of the array: if it were 40 with room for 33,
        // 33 entries would be read. A failed request gives an empty list.
        for (const HardDiskStruct& disk :
            std::span(list->disks).first(std::min<std::size_t>(list->count, std::size(list->disks))))
            numbers.push_back(int(disk.number));
    }
    return numbers;
}

bool CStorageServerLink::ReadChannels()
{
    if (m_channels)
        return true;
    std::vector<IPChannelCfgStruct> blocks;
    // At least one block has to be read, because the first one tells how many there are. With a
    // count of 3, blocks 0, 1 and 2 are requested.
    do {
        const auto block = CDeviceConfigSDK().GetIPChannelCfgByGroup(m_userID, int(blocks.size()));
        // The blocks read so far are dropped and m_channels stays empty, so the next call starts
        // from the beginning.
        if (!block)
            return false;
        blocks.push_back(*block);
    } while (int(blocks.size()) < CServerChannels::CountBlocks(blocks.front()));
    m_channels.emplace(m_type, std::move(blocks));
    return true;
}

// Writes the slot's own block first, so that no slot is ever left without its IP device.
bool CStorageServerLink::WriteChannels(const CServerChannels& changed, int slot)
{
    const int count = int(changed.GetBlocks().size());
    for (int step = 0; step < count; ++step) {
        // Starts at the slot's block and wraps round. If BlockSize were 64, slot 70 of 3 blocks
        // would give the order 1, 2, 0.
        const int number = (slot / BlockSize + step) % count;
        const IPChannelCfgStruct& block = changed.GetBlocks()[number];
        // Both lists must have the same number of blocks, and m_channels must be filled. Blocks
        // without a difference are not sent.
        if (std::memcmp(&block, &m_channels->GetBlocks()[number], sizeof(block)) != 0
            && CDeviceConfigSDK().SetIPChannelCfgByGroup(m_userID, number, block) != 0) {
            // Earlier blocks may have been written already, so the stored list no longer tells
            // what the server holds and must be read again.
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
    // The login is filled in even when the channels could not be read. By it
    // CServerPart::ReadChosen sees that this login has been tried.
    ServerRecords records{.ServerID = m_serverID, .UserID = m_userID, .Channels = m_channels};
    if (m_type == StorageServerType::DiskPerChannel)
        records.Disks = ReadDisks();
    RIVET_LOG(Info, Logger, "MatchNVRChannel Begin...");
    const std::optional<int> slot = m_channels ? Find(*m_channels, source) : std::nullopt;
    if (!slot) {
        RIVET_LOG(Error, Logger, "MatchNVRChannel failed.");
        if (m_channels) {
            // The last free slot has no settings where the list is longer than the server has channels.
            for (const std::optional<int> free : {m_channels->FindLastFree(), m_channels->FindFreeSlot(source)}) {
                // The second free slot is asked only if the first gave no settings.
                if (free && !records.FreeRecording)
                    records.FreeRecording = CStreamConfigSDK().GetRecordCfg(m_userID, m_channels->ToChannelNo(*free));
            }
        }
        return records;
    }
    const int channelNo = m_channels->ToChannelNo(*slot);
    records.ChannelNo = channelNo;
    RIVET_LOG(Info, Logger, "MatchNVRChannel success, Channel NO:%d", channelNo);
    if (m_type == StorageServerType::DiskPerChannel) {
        // Disk entries come in blocks too: with a BlockSize of 64, slot 70 would be entry 6 of
        // block 1.
        if (const auto info = CDeviceConfigSDK().GetCVRRecordChannelInfo(m_userID, *slot / BlockSize)) {
            const CVRRecordChannelStruct& entry = info->channels[*slot % BlockSize];
            // An entry that is not valid is a known answer, "no disk". After a failed read Disk
            // stays empty instead, which the page treats as unread.
            records.Disk = entry.valid ? int(entry.disk) : NoDisk;
        } else {
            failures.AddLastError(tr("Get storage server record channel information failed!"));
        }
    }
    records.Recording = CStreamConfigSDK().GetRecordCfg(m_userID, channelNo);
    if (!records.Recording)
        failures.AddLastError(tr("Get storage server record parameters failed!"));
    else if (records.Recording->enabled && m_channels->IsOutdated(*slot, source))
        failures << tr("The storage server still has the camera's former address or login, and may not record it. "
                       "Press \"Save\" to correct that.");
    return records;
}

// An empty result means that the server's answer is not known, which callers must keep apart from
// false.
std::optional<bool> CStorageServerLink::IsRecording(const CameraSource& source)
{
    if (!ReadChannels())
        return std::nullopt;
    const std::optional<int> slot = Find(*m_channels, source);
    if (!slot)
        return false;
    const auto recording = CStreamConfigSDK().GetRecordCfg(m_userID, m_channels->ToChannelNo(*slot));
    // A channel that is enabled under an outdated address or login may not reach the camera, so
    // nothing certain can be said. A disabled one is surely not recording, outdated or not.
    if (!recording || (recording->enabled && m_channels->IsOutdated(*slot, source)))
        return std::nullopt;
    return recording->enabled != 0;
}

static void FailAll(const auto& cameras)
{
    for (SavedCamera* camera : cameras)
        camera->Fail(CStorageServerLink::tr("Set storage server channel failed!"));
}

std::vector<CStorageServerLink::Place> CStorageServerLink::ChangeChannels(
    std::span<SavedCamera* const> cameras, const Change& change)
{
    std::vector<Place> places;
    // ChangeNextBlock shortens the span that it is given. It takes at least one camera each time,
    // because it stops early only after accepting one, so the loop ends.
    while (!cameras.empty())
        std::ranges::copy(ChangeNextBlock(cameras, change), std::back_inserter(places));
    return places;
}

// Changes as many of the cameras as lie in one block of channels, and writes that block. If the server refuses it, only
// the cameras whose channels it was to change have failed.
std::vector<CStorageServerLink::Place> CStorageServerLink::ChangeNextBlock(
    std::span<SavedCamera* const>& cameras, const Change& change)
{
    if (!ReadChannels()) {
        // Emptying the span fails all the remaining cameras at once and ends the caller's loop.
        FailAll(std::exchange(cameras, {}));
        return {};
    }
    CServerChannels planned = *m_channels;
    std::vector<Place> unchanged, changed;
    for (; !cameras.empty(); cameras = cameras.subspan(1)) {
        // Each camera is tried on a copy, so one that is refused or put off leaves no trace in the
        // planned list.
        CServerChannels next = planned;
        const std::optional<Place> place = change(next, *cameras.front());
        // The camera was refused, and has its failure by now, or there was nothing to do for it.
        if (!place)
            continue;
        if (next.IsSameAt(place->Slot, *m_channels)) { // nor has a camera before it changed the IP device of both
            unchanged.push_back(*place);
            continue;
        }
        // This camera stays at the front for the next call, where the change runs for it again on
        // the list as written; a change that succeeds must therefore not alter the camera. If
        // BlockSize were 64, changes in slots 3, 5 and 70 would take two calls: 3 and 5, then 70.
        // The first change is accepted even if it alone touches two blocks.
        if (!changed.empty() && next.CountChangedBlocks(*m_channels) > 1)
            break;
        changed.push_back(*place);
        planned = std::move(next);
    }
    // Cameras that needed no change keep their places even if the write fails.
    if (changed.empty() || WriteChannels(planned, changed.front().Slot))
        std::ranges::copy(changed, std::back_inserter(unchanged));
    else
        FailAll(changed | std::views::transform(&Place::Camera));
    return unchanged;
}

std::optional<CStorageServerLink::Place> CStorageServerLink::Settle(CServerChannels& channels, SavedCamera& camera)
{
    const CameraSource& source = camera.Source;
    const auto refuse = [&](const QString& reason) {
        camera.Fail(tr("Set storage server channel failed!"), reason);
        return std::nullopt;
    };
    const QString cannotHold = tr("The storage server cannot store this camera's address or login.");
    if (!StreamEntries::CanHold(source))
        return refuse(cannotHold);
    std::optional<int> slot = FindToChange(channels, source);
    const bool isNew = !slot;
    // Changes only the planned list that was passed in; ChangeNextBlock writes it later.
    if (isNew)
        slot = channels.Add(source);
    if (!slot) {
        RIVET_LOG(Error, Logger, "Add Channel To New Storage Server failed.");
        // A free slot that still could not be used means that the entry can't hold this camera.
        // Otherwise the server is full.
        return refuse(channels.FindFreeSlot(source) ? cannotHold : tr("Channels reach max."));
    }
    const bool isCorrected = channels.Correct(*slot, source);
    // Checks the planned entry before anything is written: it has to lead to this very camera
    // after the correction.
    if (!channels.Fetches(*slot, source))
        return refuse(cannotHold);
    // The login matters only if this save makes the recording depend on it. The check comes last
    // because it may have to ask the device.
    if ((isNew || isCorrected || camera.IsLeftToServer) && IsRefused(source))
        return refuse(tr("The device refuses the user name or password that this client has for it. Correct them in "
                         "\"Modify Device\"."));
    const int channelNo = channels.ToChannelNo(*slot);
    if (isNew)
        RIVET_LOG(Info, Logger, "Add Channel To New Storage Server, Channel NO:%d.", channelNo);
    else
        RIVET_LOG(Info, Logger, "Channel already existed in New Storage Server, Channel No:%d", channelNo);
    // A new channel takes its model settings from the last slot still free after the camera was
    // added, or from itself if none is left. If slots 1 to 3 were free and the camera took 1, the
    // model would be 3.
    const int model = isNew ? channels.FindLastFree().value_or(*slot) : *slot;
    return Place{&camera, *slot, channelNo, channels.ToChannelNo(model), isNew, isCorrected};
}

// Whether the recording will depend on the login that this client has for the device: this save adds the camera to the
// server, corrects its channel there, or has its own device stop.
bool CStorageServerLink::NeedsLogin(const SavedCamera& camera) const
{
    const CameraSource& source = camera.Source;
    if (!StreamEntries::CanHold(source))
        return false;
    // The list of channels must have been read before, as AskDevices does.
    const std::optional<int> slot = FindToChange(*m_channels, source);
    // Without a free slot Settle refuses the camera anyway, so its device need not be asked.
    return slot ? camera.IsLeftToServer || m_channels->IsOutdated(*slot, source)
                : m_channels->FindFreeSlot(source).has_value();
}

static auto DeviceOf(const CameraSource& source)
{
    // The key under which a refusal is remembered. Cameras of one device share it, and so share
    // one answer.
    return std::tuple(source.Camera.PID, int(source.Camera.DeviceID), source.Camera.DeviceCategory);
}

// Asks the devices whether they take the logins that the server is to use. Until all have answered, other clients may
// change the server's list of channels, so it is read again afterwards.
bool CStorageServerLink::AskDevices(const SavedCameras& cameras)
{
    if (!ReadChannels())
        return false;
    std::vector<std::function<void()>> questions;
    for (const SavedCamera* camera : cameras) {
        const CameraSource& source = camera->Source;
        // Making a question below also creates the device's entry, so a second camera of the same
        // device is skipped here.
        if (m_refusals.contains(DeviceOf(source)) || !NeedsLogin(*camera))
            continue;
        questions.push_back(
            [&source, &isRefused = m_refusals[DeviceOf(source)]] { isRefused = IsLoginRefused(source); });
    }
    if (!questions.empty()) {
        sentrel::RunSideBySide(questions);
        m_channels.reset();
    }
    return true;
}

bool CStorageServerLink::IsRefused(const CameraSource& source)
{
    // Asks only if AskDevices has not, for example because the list read afterwards shows a need
    // for the login that the earlier one did not.
    const auto [refusal, isUnasked] = m_refusals.try_emplace(DeviceOf(source));
    if (isUnasked)
        refusal->second = IsLoginRefused(source);
    return refusal->second;
}

bool CStorageServerLink::IsReadFrom(const Place& place, const ServerPlan& plan) const
{
    // A new channel may happen to have the number of the one that the plan was read from, but it
    // doesn't hold those settings.
    return !place.IsNew && plan.ServerID == m_serverID && plan.ChannelNo == place.ChannelNo;
}

void CStorageServerLink::WriteDisks(const std::vector<Place>& places, const ServerPlan& plan)
{
    // One disk record covers a whole block of channels, so the places are grouped to read and
    // write each block once.
    std::map<int, std::vector<Place>> blocks;
    for (const Place& place : places) {
        // The channel that the plan was read from already has its disk unless the operator chose
        // another. Every other channel gets the plan's disk.
        if (plan.IsDiskEdited || !IsReadFrom(place, plan))
            blocks[place.Slot / BlockSize].push_back(place);
    }
    for (const auto& [block, ofBlock] : blocks) {
        if (WriteDisksOfBlock(block, ofBlock, *plan.Disk))
            continue;
        for (const Place& place : ofBlock)
            place.Camera->Fail(tr("Set storage server record channel information failed!"));
    }
}

bool CStorageServerLink::WriteDisksOfBlock(int block, const std::vector<Place>& places, int disk)
{
    // The block is read just before it is changed, so the entries of other channels go back as
    // they are now on the server.
    DeviceConfig::CEditedRecord info = CDeviceConfigSDK().GetCVRRecordChannelInfo(m_userID, block);
    if (!info) {
        RIVET_LOG(Error, Logger, "Get CVR Record Channel Info failed. Error Code:%d", int(TALV_GetLastError()));
        return false;
    }
    RIVET_LOG(Info, Logger, "Set CVR Record Channel Info...");
    for (const Place& place : places) {
        const int index = place.Slot % BlockSize;
        CVRRecordChannelStruct& entry = info->channels[index];
        entry.valid = 1;
        entry.channel = place.ChannelNo;
        entry.disk = disk;
        RIVET_LOG(Info, Logger, "CVR Record Channel Info: struChanStatus[%d].wChannelNO=%d", index, place.ChannelNo);
    }
    if (info.SaveJustRead(
            [&](const auto& record) { return CDeviceConfigSDK().SetCVRRecordChannelInfo(m_userID, block, record); })
        != 0) {
        RIVET_LOG(Error, Logger, "Set CVR Record Channel Info failed, Error Code:%d", int(TALV_GetLastError()));
        return false;
    }
    RIVET_LOG(Info, Logger, "Set CVR Record Channel Info sucess.");
    return true;
}

// Takes the plan by value, because it may fill in settings from this place's model channel, which
// must not reach the next camera.
std::optional<RecordCfgStruct> CStorageServerLink::WriteRecording(const Place& place, ServerPlan plan)
{
    RIVET_LOG(Info, Logger, "Set Record Parameters...");
    const int channelNo = place.ChannelNo;
    const auto read = [&] { return CStreamConfigSDK().GetRecordCfg(m_userID, channelNo); };
    const auto write = [&](const auto& record) { return CStreamConfigSDK().SetRecordCfg(m_userID, channelNo, record); };
    // Decided before the plan is filled in below: settings borrowed from a model channel must not
    // count as those read from this channel.
    const bool onlyChanges = plan.Recording && IsReadFrom(place, plan);
    if (!plan.Recording)
        plan.Recording = CStreamConfigSDK().GetRecordCfg(m_userID, place.ModelNo);
    // Where the plan was read from this channel, editing starts from those settings, and Save also
    // gets the means to read the present ones. Elsewhere the channel's present settings are read
    // and the plan is applied to them.
    DeviceConfig::CEditedRecord edited = onlyChanges ? plan.Recording : read();
    if (edited)
        plan.ApplyTo(*edited);
    if (!edited || (onlyChanges ? edited.Save(read, write) : edited.SaveJustRead(write)) != 0) {
        RIVET_LOG(Error, Logger, "Set Record Parameters failed, Error Code:%d", int(TALV_GetLastError()));
        return std::nullopt;
    }
    RIVET_LOG(Info, Logger, "Set Record Parameters success, Channel NO:%d", channelNo);
    return *edited;
}

void CStorageServerLink::Put(const SavedCameras& cameras, const std::optional<ServerPlan>& plan)
{
    RIVET_LOG(Info, Logger, "Set New Storage Server...");
    if (!AskDevices(cameras))
        return FailAll(cameras);
    const std::vector<Place> places = ChangeChannels(
        cameras, [this](CServerChannels& channels, SavedCamera& camera) { return Settle(channels, camera); });
    // Accumulates over several calls, so a later call without corrections doesn't clear the mark.
    m_needsRestart |= std::ranges::any_of(places, &Place::IsCorrected);
    for (const Place& place : places)
        place.Camera->Server.ChannelNo = place.ChannelNo;
    // Without a plan only the channels are put in order; disks and record settings are left alone.
    if (!plan)
        return;
    const bool hasDisk = m_type == StorageServerType::DiskPerChannel && plan->Disk;
    if (hasDisk)
        WriteDisks(places, *plan);
    // A camera whose disk could not be written still gets its record settings here, and keeps that
    // failure.
    for (const Place& place : places) {
        SavedCamera& camera = *place.Camera;
        camera.Server.Disk = hasDisk ? plan->Disk : std::nullopt;
        camera.Server.Recording = WriteRecording(place, *plan);
        if (!camera.Server.Recording)
            camera.Fail(tr("Set storage server record parameters failed!"));
    }
}

SavedCameras CStorageServerLink::Remove(const SavedCameras& cameras)
{
    const auto remove = [this](CServerChannels& channels, SavedCamera& camera) -> std::optional<Place> {
        const std::optional<int> slot = FindToChange(channels, camera.Source);
        // A camera without a channel has nothing to remove, which is no failure.
        if (!slot)
            return std::nullopt;
        const int channelNo = channels.ToChannelNo(*slot);
        RIVET_LOG(Info, Logger, "Remove StorageServer Channel, Channel NO:%d", channelNo);
        channels.Remove(*slot);
        return Place{&camera, *slot, channelNo};
    };
    for (const Place& place : ChangeChannels(cameras, remove))
        RIVET_LOG(Info, Logger, "Remove StorageServer Channel success, NVRUserID:%d, Channel NO:%d", m_userID,
            place.ChannelNo);
    if (!std::ranges::all_of(cameras, &SavedCamera::IsPlaced))
        RIVET_LOG(Error, Logger, "Remove StorageServer Channel failed.");

    SavedCameras left;
    for (SavedCamera* camera : cameras) {
        // Where the server has fallen silent, the failed cameras are handed back to the caller as
        // still to be removed, and their failure is withdrawn.
        if (camera->IsPlaced || !sentrel::CDeviceWork::IsSilent(m_userID))
            continue;
        camera->Failures.removeLast(); // that of Fail
        camera->IsPlaced = true;
        left.push_back(camera);
    }
    return left;
}

} // namespace Sentrel
