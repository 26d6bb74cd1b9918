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
    std::optional<RecordCfgStruct> Recording;
    std::optional<RecordCfgStruct> FreeRecording; // that of a free channel, where the camera has none
    std::optional<int> Disk;
    std::vector<int> Disks; // the numbers of all that it has; none where channels have no disk

    bool LacksCamera() const { return Channels && !ChannelNo; }
};

// How a storage server is to record cameras. The channel that the page has read gets only what the operator has edited,
// so that the rest stays as other clients have set it since. Any other channel gets the whole plan.
struct ServerPlan {
    struct Times {
        std::uint32_t PreRecord;
        std::uint32_t PostRecord;
        std::uint32_t KeepDays;
    };

    void ApplyTo(RecordCfgStruct& record) const;

    sentrel::ID ServerID; // of the channel from which it was read
    std::optional<int> ChannelNo;
    // None: a channel keeps its own, and a new one gets that of a free channel.
    std::optional<RecordCfgStruct> Recording;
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
    bool IsPlaced = false; // the chosen storage server has it, or none where none was chosen
    bool IsOnDevice = false; // its own device has taken the copied schedule
    bool IsLeftToServer = false; // its own device is to stop recording it
    // Whether its own device and a storage server record it, before a copy that could end that. None: unknown.
    std::optional<bool> RecordsItself;
    std::optional<bool> IsOnServer = false;
    ServerRecords Server; // what the chosen storage server holds about it by now

    // Notes a failure that keeps the camera from its place. Without a reason it is the thread's last error.
    void Fail(const QString& operation, const QString& reason = {});
};

using SavedCameras = std::vector<SavedCamera*>;

// A storage server that is logged in, for one load or save. Every call waits for it, and writes only what differs
// from what it has just read. Many cameras are saved together, since it keeps 64 of them in one list.
class CStorageServerLink {
    Q_DECLARE_TR_FUNCTIONS(CStorageServerLink)

public:
    CStorageServerLink(sentrel::ID serverID, int userID, int serverType);

    // Reads all blocks or none: a missing one may hold the camera, or another slot with the same IP device.
    bool ReadChannels();
    ServerRecords Load(const CameraSource& source, CFailures& failures);
    // None where the server doesn't tell, or may fail to reach the camera.
    std::optional<bool> IsRecording(const CameraSource& source);

    // Put gives each camera a channel, or corrects the login data of the one that it has, and carries out the plan.
    // Remove frees the cameras' channels. Both call Fail for each camera for which they don't succeed. But a server
    // that is silent keeps no camera from its place: Remove answers those that it may still have.
    void Put(const SavedCameras& cameras, const std::optional<ServerPlan>& plan);
    SavedCameras Remove(const SavedCameras& cameras);
    const std::optional<CServerChannels>& GetChannels() const { return m_channels; }
    bool NeedsRestart() const { return m_needsRestart; } // login data were corrected

private:
    struct Place {
        SavedCamera* Camera;
        int Slot;
        int ChannelNo;
        // The channel that tells what the plan leaves open. A new one may itself have another camera's settings.
        int ModelNo = 0;
        bool IsNew = false;
        bool IsCorrected = false; // its login data
    };
    // Changes the list of channels for one camera. Answers nothing where that leaves the list as it is: the camera has
    // no channel, or the server can't take it.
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
    bool WriteDisksOfBlock(int block, const std::vector<Place>& places, int disk);
    std::optional<RecordCfgStruct> WriteRecording(const Place& place, ServerPlan plan);

    const sentrel::ID m_serverID;
    const int m_userID;
    const int m_type;
    std::optional<CServerChannels> m_channels; // as the server has them, or none when that is not known
    std::map<std::tuple<std::string, int, int>, bool> m_refusals; // by device
    bool m_needsRestart = false;
};

} // namespace Sentrel
