/*
 * Finds, adds, corrects and removes the slots by which a storage server fetches cameras, working
 * on an in-memory copy of its channel blocks. A slot's stream entry either describes the way to
 * the camera itself or names, by a number counted from 1, the IP device entry that does. The
 * server type decides how that number is read, and GetNumberedDevice and GetDevice turn it into an
 * index for the other methods. Changes that can fail are made on a copy of the object, checked
 * with Fetches and only then taken over.
 */
#include "ui/RecordSchedule/ServerChannels.h"

#include <algorithm>
#include <cstring>

namespace Sentrel {

// Compares the entry's bytes before and after, so writing login data that is already there gives
// false; Correct passes this on as "nothing changed".
template <class Entry> static bool SetLoginOf(Entry& entry, const CameraSource& source)
{
    const Entry before = entry;
    StreamEntries::SetLogin(entry, source);
    return std::memcmp(&before, &entry, sizeof(entry)) != 0;
}

int CServerChannels::CountBlocks(const IPChannelCfgStruct& first)
{
    // A count of 0 still gives one block, and 40 gives 16.
    return int(std::clamp<std::uint32_t>(first.groups, 1, MaxBlocks));
}

// There must be at least one block, since ToChannelNo reads the front one.
CServerChannels::CServerChannels(int serverType, std::vector<IPChannelCfgStruct> blocks)
    : m_type(serverType)
    , m_blocks(std::move(blocks))
{
}

// Other records hold a channel's number in 16 bits.
int CServerChannels::ToChannelNo(int slot) const
{
    // 0xffff - 16 * 64 is 64511; with the last possible slot, 1023, the result is 65534 and still
    // fits. A first channel of 33 makes slot 2 channel 35.
    constexpr std::uint32_t LastFirst = 0xffff - MaxBlocks * BlockSize;
    return int(std::clamp<std::uint32_t>(m_blocks.front().firstIpChannel, 1, LastFirst)) + slot;
}

int CServerChannels::CountChangedBlocks(const CServerChannels& before) const
{
    int changed = 0;
    // Both objects need the same number of blocks, as they are paired by index.
    for (std::size_t block = 0; block < m_blocks.size(); ++block)
        changed += std::memcmp(&m_blocks[block], &before.m_blocks[block], sizeof(IPChannelCfgStruct)) != 0;
    return changed;
}

bool CServerChannels::IsSameAt(int slot, const CServerChannels& before) const
{
    const auto isSame = [](const auto& a, const auto& b) { return std::memcmp(&a, &b, sizeof(a)) == 0; };
    const std::optional<int> device = GetDevice(slot);
    return isSame(Stream(slot), before.Stream(slot)) && (!device || isSame(Device(*device), before.Device(*device)));
}

// For these types a device number has two bytes and counts from the first block; for others it is
// the low byte, counted from the slot's own block. Number 3 in slot 70 is device 2 in the first
// case and 64 + 3 - 1 = 66 in the second.
bool CServerChannels::CountsAcrossBlocks() const
{
    return m_type == StorageServerType::DiskPerChannel || m_type == StorageServerType::SharedNumbers;
}

// 0: the slot is free, or of another kind.
int CServerChannels::GetDeviceNumber(int slot) const
{
    const IPStreamEntryStruct& stream = Stream(slot);
    if (stream.kind != 0)
        return 0;
    return CountsAcrossBlocks() ? stream.deviceIdHigh * 256 + stream.deviceIdLow : stream.deviceIdLow;
}

std::optional<int> CServerChannels::GetNumberedDevice(int slot) const
{
    const int number = GetDeviceNumber(slot);
    const int device = (CountsAcrossBlocks() ? 0 : slot / BlockSize * BlockSize) + number - 1;
    const bool exists =
        m_type == StorageServerType::SharedNumbers ? device < CountSlots() : device / BlockSize == slot / BlockSize;
    // Number 0 must be tested apart: it can give device -1, and -1 / 64 is 0, which would pass for
    // the first block.
    return number > 0 && exists ? std::optional(device) : std::nullopt;
}

std::optional<int> CServerChannels::GetDevice(int slot) const
{
    const std::optional<int> numbered = GetNumberedDevice(slot);
    // With a disk per channel the number only has to be valid; the entry used is the one at the
    // slot's own index.
    return numbered && m_type == StorageServerType::DiskPerChannel ? slot : numbered;
}

bool CServerChannels::IsReferredTo(int device) const
{
    for (int slot = 0; slot < CountSlots(); ++slot) {
        // Both readings count, so that with a disk per channel an entry that is merely named by a
        // number is not given away or cleared either.
        if (GetDevice(slot) == device || GetNumberedDevice(slot) == device)
            return true;
    }
    return false;
}

bool CServerChannels::Fetches(int slot, const CameraSource& source) const
{
    if (!source.IsDirect())
        return StreamEntries::Describes(Stream(slot), source);
    const std::optional<int> device = GetDevice(slot);
    return device && Stream(slot).channel == source.Camera.ChannelNo
        && StreamEntries::Describes(Device(*device), source);
}

std::optional<int> CServerChannels::FindWay(const CameraSource& source) const
{
    for (int slot = 0; slot < CountSlots(); ++slot) {
        if (Fetches(slot, source))
            return slot;
    }
    return std::nullopt;
}

std::optional<int> CServerChannels::Find(const CameraSource& source) const
{
    std::optional<int> slot = FindWay(source);
    for (const CameraSource& former : source.FormerWays) {
        // Former ways are tried in their order, and only while nothing has been found.
        if (!slot)
            slot = FindWay(former);
    }
    return slot;
}

bool CServerChannels::IsFull() const
{
    int used = 0;
    // Slots beyond the usable ones count as well: 60 used in the first block and 4 in the second
    // reach a limit of 64.
    for (int slot = 0; slot < CountSlots(); ++slot)
        used += StreamEntries::IsIndirect(Stream(slot)) || GetDeviceNumber(slot) != 0;
    return used >= CountUsableSlots();
}

// Always in the slot's own block, so that one write adds the camera whole or not at all.
std::optional<int> CServerChannels::FindDeviceFor(int slot, const CameraSource& source) const
{
    if (m_type == StorageServerType::DiskPerChannel)
        return IsReferredTo(slot) ? std::nullopt : std::optional(slot);
    const int first = slot / BlockSize * BlockSize;
    // Where numbers count within the block, cameras behind the same IP device share its entry. The
    // other types skip this loop and take an unused one.
    for (int device = first; !CountsAcrossBlocks() && device < first + BlockSize; ++device) {
        if (StreamEntries::Describes(Device(device), source))
            return device;
    }
    for (int device = first; device < first + BlockSize; ++device) {
        if (!Device(device).enabled && !IsReferredTo(device))
            return device;
    }
    return std::nullopt;
}

std::optional<CServerChannels::Room> CServerChannels::FindRoom(const CameraSource& source) const
{
    if (IsFull())
        return std::nullopt;
    for (int slot = 0; slot < CountUsableSlots(); ++slot) {
        if (!IsFree(slot))
            continue;
        // The 0 becomes an optional that holds 0 and so tests true: a camera that is not direct
        // needs no device. For a direct one the search goes on, since a later block may still have
        // a free entry.
        if (const std::optional<int> device = source.IsDirect() ? FindDeviceFor(slot, source) : 0)
            return Room{slot, *device};
    }
    return std::nullopt;
}

std::optional<int> CServerChannels::FindFreeSlot(const CameraSource& source) const
{
    // CanHold is not asked here, so Add may still refuse a camera for which this gives a slot.
    const std::optional<Room> room = FindRoom(source);
    return room ? std::optional(room->slot) : std::nullopt;
}

std::optional<int> CServerChannels::FindLastFree() const
{
    int slot = CountUsableSlots() - 1;
    while (slot >= 0 && !IsFree(slot))
        --slot;
    return slot >= 0 ? std::optional(slot) : std::nullopt;
}

void CServerChannels::Fill(const Room& room, const CameraSource& source)
{
    IPStreamEntryStruct& stream = Stream(room.slot);
    if (!source.IsDirect())
        return StreamEntries::Fill(stream, source);
    const int number = room.device + 1;
    stream.deviceIdLow = number % 256;
    stream.channel = source.Camera.ChannelNo;
    if (CountsAcrossBlocks()) {
        stream.enabled = 1;
        // Device 299 has number 300, stored as 1 and 44 and read back as 1 * 256 + 44.
        stream.deviceIdHigh = number / 256;
    }
    if (!StreamEntries::Describes(Device(room.device), source))
        StreamEntries::Fill(Device(room.device), source);
}

// What did not fit its field shows in that the slot does not fetch the camera afterwards.
std::optional<int> CServerChannels::Add(const CameraSource& source)
{
    const std::optional<Room> room = FindRoom(source);
    if (!room || !StreamEntries::CanHold(source))
        return std::nullopt;
    CServerChannels filled = *this;
    filled.Fill(*room, source);
    if (!filled.Fetches(room->slot, source))
        return std::nullopt;
    *this = std::move(filled);
    return room->slot;
}

bool CServerChannels::Correct(int slot, const CameraSource& source)
{
    if (!StreamEntries::CanHold(source))
        return false;
    if (Fetches(slot, source)) {
        // The way is right already, so only the login can differ; it lies in the device entry if
        // the slot has one.
        const std::optional<int> device = GetDevice(slot);
        return device ? SetLoginOf(Device(*device), source) : SetLoginOf(Stream(slot), source);
    }
    CServerChannels corrected = *this;
    // The slot must let go of its device first, or FindDeviceFor would find the entry referred to
    // and, with a disk per channel, give none.
    corrected.Remove(slot);
    const std::optional<int> device = source.IsDirect() ? corrected.FindDeviceFor(slot, source) : 0;
    if (!device)
        return false;
    corrected.Fill({slot, *device}, source);
    if (!corrected.Fetches(slot, source))
        return false;
    // Fill leaves a matching device entry alone, old login included. Fetches now holds, so this
    // call only sets the login and goes no deeper.
    corrected.Correct(slot, source); // the IP device may be one that other slots have
    *this = std::move(corrected);
    return true;
}

bool CServerChannels::IsOutdated(int slot, const CameraSource& source) const
{
    // Correct runs on a temporary copy. It also returns false when it can't make the change, hence
    // the two tests before it.
    return !StreamEntries::CanHold(source) || !Fetches(slot, source) || CServerChannels(*this).Correct(slot, source);
}

void CServerChannels::Remove(int slot)
{
    // The device is read before the stream entry is cleared, as it is derived from it. The
    // clearing in turn comes before IsReferredTo, or this slot would count as a user and the
    // device entry would never be freed.
    const std::optional<int> device = GetDevice(slot);
    StreamEntries::Clear(Stream(slot));
    if (device && !IsReferredTo(*device))
        Device(*device) = {};
}

} // namespace Sentrel
