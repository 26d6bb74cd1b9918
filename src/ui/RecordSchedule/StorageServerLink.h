#pragma once

#include "api/records/Recording.h"
#include "platform/toolkit/ScheduleData.h"
#include "ui/RecordSchedule/Failures.h"
#include "ui/RecordSchedule/ServerChannels.h"

#include <QCoreApplication>

#include <functional>
#include <map>
#include <span>

namespace Sentrel {

inline constexpr int NoDisk = -1;

// What a storage server holds about a camera. What it has not given is empty.
struct ServerRecords {
    sentrel::ID ServerID;
    int UserID = -1; // of the login with which it was asked
    std::optional<CServerChannels> Channels;
    std::optional<int> ChannelNo; // the camera's
    std::optional<RecordCfgStruct> Record;
    std::optional<RecordCfgStruct> FreeRecord; // where the camera has no channel: of a free one
    std::optional<int> Disk;
    std::vector<int> Disks; // the numbers of all that it has; none where channels have no disk

    bool LacksCamera() const { return Channels && !ChannelNo; }
};

// How cameras are to be recorded. The channel from which it was read gets only what was edited, so that the rest stays
// as others have set it since. Any other channel gets all of it.
struct ServerPlan {
    struct Times {
        std::uint32_t PreRecord;
        std::uint32_t PostRecord;
        std::uint32_t KeepDays;
    };

    void ApplyTo(RecordCfgStruct& record) const;

    sentrel::ID ServerID; // of the channel from which it was read
    std::optional<int> ChannelNo;
    std::optional<RecordCfgStruct> Record; // none: as the channel has it, or for a new one as a free one does
    bool Enabled = false;
    std::optional<SentrelGUIToolkit::Schedule> Week; // counts when enabled; none: as it is
    int MaxSegments = SentrelGUIToolkit::MaxSegmentsPerDay;
    std::optional<Times> NewTimes;
    std::optional<int> Disk; // none: as it is
    bool IsDiskEdited = false;
};

// A camera that is saved.
struct SavedCamera {
    CameraSource Source;
    CFailures Failures;
    bool IsPlaced = false; // the chosen server, or none, has taken over
    bool IsOnDevice = false; // its own device has, for a copy
    bool IsLeftToServer = false; // its own device is to stop
    bool RecordsItself = false; // its own device does, before a copy that may end that
    ServerRecords Server; // what that one holds about it by now

    bool IsLost() const { return !Failures.isEmpty() && !IsPlaced && !IsOnDevice; } // what records it must go on
};

using SavedCameras = std::vector<SavedCamera*>;

// A storage server that is logged in, for one load or save. Every call waits for it, and writes only what differs
// from what it has just read. Many cameras are saved together, since it keeps 64 of them in one list.
class CStorageServerLink {
    Q_DECLARE_TR_FUNCTIONS(CStorageServerLink)

public:
    CStorageServerLink(sentrel::ID serverID, int userID, int serverType);

    // All blocks or none: the camera, or a slot that shares its IP device, may stand in the one that is missing.
    bool ReadChannels();
    ServerRecords Load(const CameraSource& source, CFailures& failures);
    bool MayRecord(const CameraSource& source); // also where the server doesn't tell

    // Gives each camera a channel, or corrects the login data of the one that it has, and carries out the plan. A
    // camera for which any of it fails is no longer placed. So it is with Remove.
    void Put(const SavedCameras& cameras, const std::optional<ServerPlan>& plan);
    void Remove(const SavedCameras& cameras);
    const std::optional<CServerChannels>& GetChannels() const { return m_channels; }
    bool NeedsRestart() const { return m_needsRestart; } // login data were corrected

private:
    struct Place {
        SavedCamera* Camera;
        int Slot;
        int ChannelNo;
        int ModelNo = 0; // whose record tells what the plan doesn't: a new channel's own may be another camera's
        bool IsNew = false;
        bool IsCorrected = false; // its login data
    };
    // Changes the channels for one camera. Answers nothing when they stay as they are, since it has none or can't be
    // held.
    using Change = std::function<std::optional<Place>(CServerChannels& channels, SavedCamera& camera)>;

    std::optional<int> Find(const CServerChannels& channels, const CameraSource& source) const;
    std::optional<int> FindToChange(const CServerChannels& channels, const CameraSource& source) const;
    std::vector<int> ReadDisks() const; // none after a failure
    bool WriteChannels(const CServerChannels& changed, int slot);
    std::vector<Place> ChangeChannels(std::span<SavedCamera* const> cameras, const Change& change);
    std::vector<Place> ChangeNextBlock(std::span<SavedCamera* const>& cameras, const Change& change);
    std::optional<Place> Settle(CServerChannels& channels, SavedCamera& camera);
    bool NeedsLogin(const SavedCamera& camera) const;
    bool AskDevices(const SavedCameras& cameras);
    bool IsRefused(const CameraSource& source);
    bool IsReadFrom(const Place& place, const ServerPlan& plan) const;
    void WriteDisks(const std::vector<Place>& places, const ServerPlan& plan);
    bool WriteDisksOfGroup(int group, const std::vector<Place>& places, int disk);
    std::optional<RecordCfgStruct> WriteRecord(const Place& place, ServerPlan plan);

    const sentrel::ID m_serverID;
    const int m_userID;
    const int m_type;
    std::optional<CServerChannels> m_channels; // as the server has them, or none when that is not known
    std::map<std::tuple<std::string, int, int>, bool> m_refusals; // by device
    bool m_needsRestart = false;
};

} // namespace Sentrel
