#pragma once

#include "ui/RecordSchedule/StreamEntries.h"

#include <vector>

namespace Sentrel {

// The channel blocks of a storage server, all of them, as a value. Slots and IP device entries count from 0 across
// the blocks.
class CServerChannels {
public:
    static constexpr int BlockSize = 64;
    static constexpr int MaxBlocks = 16;

    static int CountBlocks(const IPChannelCfgStruct& first);

    CServerChannels(int serverType, std::vector<IPChannelCfgStruct> blocks);

    int GetServerType() const { return m_type; }
    const std::vector<IPChannelCfgStruct>& GetBlocks() const { return m_blocks; }
    int ToChannelNo(int slot) const;
    int CountChangedBlocks(const CServerChannels& before) const;
    bool IsSameAt(int slot, const CServerChannels& before) const; // with the IP device behind it

    // The first slot that fetches this camera, in its present way or else in a former one.
    std::optional<int> Find(const CameraSource& source) const;
    std::optional<int> FindWay(const CameraSource& source) const; // in its present way alone
    std::optional<int> FindFreeSlot(const CameraSource& source) const; // that the camera would get
    std::optional<int> FindLastFree() const;
    bool Fetches(int slot, const CameraSource& source) const; // in its present way
    // Nothing changes when there is no room, or when no slot can hold the way to this camera. An IP device that is
    // there already keeps its login data.
    std::optional<int> Add(const CameraSource& source);
    // Gives the camera's slot the present way to it, with user name and password. False: nothing changed, since it had
    // them or can't hold them.
    bool Correct(int slot, const CameraSource& source);
    // The server reaches the camera in a former way or by former login data, or not at all.
    bool IsOutdated(int slot, const CameraSource& source) const;
    void Remove(int slot);

private:
    struct Room {
        int slot;
        int device; // only for a direct camera
    };

    int CountSlots() const { return int(m_blocks.size()) * BlockSize; }
    int CountUsableSlots() const { return CountsAcrossBlocks() ? CountSlots() : BlockSize; }
    const IPStreamEntryStruct& Stream(int slot) const { return m_blocks[slot / BlockSize].streams[slot % BlockSize]; }
    IPStreamEntryStruct& Stream(int slot) { return m_blocks[slot / BlockSize].streams[slot % BlockSize]; }
    const IPDeviceEntryStruct& Device(int i) const { return m_blocks[i / BlockSize].devices[i % BlockSize]; }
    IPDeviceEntryStruct& Device(int i) { return m_blocks[i / BlockSize].devices[i % BlockSize]; }

    bool CountsAcrossBlocks() const;
    int GetDeviceNumber(int slot) const;
    bool IsFree(int slot) const { return Stream(slot).kind == 0 && GetDeviceNumber(slot) == 0; }
    std::optional<int> GetNumberedDevice(int slot) const;
    std::optional<int> GetDevice(int slot) const;
    bool IsReferredTo(int device) const;
    bool IsFull() const;
    std::optional<int> FindDeviceFor(int slot, const CameraSource& source) const;
    std::optional<Room> FindRoom(const CameraSource& source) const;
    void Fill(const Room& room, const CameraSource& source);

    int m_type;
    std::vector<IPChannelCfgStruct> m_blocks;
};

} // namespace Sentrel
