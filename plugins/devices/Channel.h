/*
 * Presents one camera channel of a device through the IAbstractChannel interface. Simple getters
 * read the element's row, and setters change the stored data as well as that row. The channel owns
 * its linkages, its PTZ state and the path of its latest snapshot.
 */
#pragma once

#include "devices/DeviceElement.h"
#include "devices/PTZState.h"

#include <optional>

namespace sentrel {

class CChannel : public CElement<IAbstractChannel> {
public:
    CChannel(CDevice& device, const ElementRow& row);

    ID GetChannelID() const override { return Read(&ElementRow::ID); }
    int GetChannelNo() const override { return Read(&ElementRow::No); }
    int GetChannelType() const override { return Read(&ElementRow::Type); }
    std::string GetChannelName() const override { return Read(&ElementRow::Name); }
    bool IsChannelOnline() const override { return IsOnline(); }
    std::uint16_t GetDevicePort() const override { return Ask(&CDevice::GetPort, std::uint16_t(0)); }
    int GetExtraChannelValue2() const override { return TakesTalk(); }

    bool GetEventParam(ClientLinkageParam* param, int eventType) const override;
    bool SetEventParam(int eventType, const ClientLinkageParam* param) override;
    bool SetEventParams(std::span<const int> eventTypes, const ClientLinkageParam& param) override;
    std::string GetStreamKey() const override { return Read(&ElementRow::StreamKey); }
    bool SetStreamKey(const std::string& key) override;
    ID GetStorageServerID() const override { return Read(&ElementRow::StorageServerID); }
    bool SetStorageServerID(ID serverID) override;
    // Changes the row in memory only, whereas SetStorageServerID goes through the device's
    // manager.
    void TakeStorageServer(ID serverID) { Write(&ElementRow::StorageServerID, serverID); } // its row is changed
    // Points into this channel: the caller must neither delete it nor keep it longer than the
    // channel.
    CPTZState* GetPTZState() override { return &m_ptzState; }

    std::string GetSnapshotPath() const override;
    // Tells only that the device is logged in; TakeSnapshot can still fail at the stream or the
    // file.
    bool CanSnapshot() const override { return GetUserID() != -1; }
    bool TakeSnapshot() override;

    CLinkages* GetLinkages() override { return &m_linkages; }

private:
    // Its body is in Channel.cpp, so it can be used only there.
    template <class T, class Argument>
    bool Change(T ElementRow::* field, const T& value, bool (CDeviceStore::*store)(ID, Argument));

    CLinkages m_linkages;
    CPTZState m_ptzState;
    // Guards m_snapshot. Both are mutable because GetSnapshotPath is const, yet stores what it
    // finds.
    mutable std::mutex m_snapshotMutex;
    mutable std::optional<std::string> m_snapshot; // none: not looked for yet
};

} // namespace sentrel
