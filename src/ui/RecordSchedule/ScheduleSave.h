#pragma once

#include "ui/RecordSchedule/CameraAccess.h"
#include "ui/RecordSchedule/EncoderRecords.h"
#include "ui/RecordSchedule/StorageServerLink.h"

#include <map>

namespace Sentrel {

// What a save is to do on storage servers.
struct ServerChoice {
    sentrel::ID ServerID;
    bool IsMissing = false; // the operator has ticked the box and chosen no server
    bool IsModified = false; // for the camera that is shown
    bool LacksCamera = false; // the server no longer has its channel, and the operator asks for no new one
    std::optional<ServerPlan> Plan; // none: the server has not told how it records the camera
    bool MayRecord = false; // from now on, the camera that is shown
    bool CanBeCopied = false; // all of the plan is known
};

struct CopyItems {
    bool Recording = false;
    bool Snapshots = false;
    bool Server = false;
};

// One save of a camera's schedules, with the copy to others. It is made on the GUI thread, where it takes all that it
// needs and starts the logins; Run then works on those copies alone.
class CScheduleSave {
    Q_DECLARE_TR_FUNCTIONS(CScheduleSave)

public:
    CScheduleSave(const sentrel::CCamera& camera, EncoderRecords records, ServerChoice choice);
    void AddTarget(const sentrel::CCamera& camera);
    void SetCopyItems(CopyItems items) { m_items = items; }

    void Run();

    const std::vector<SavedCamera>& GetCameras() const { return m_cameras; } // the shown one first
    const EncoderRecords& GetEncoderRecords() const { return m_records; }
    bool NeedsRestart() const;

private:
    CStorageServerLink* Link(sentrel::ID serverID);
    void KeepOnlyRecordings();
    void AskServers(const SavedCameras& cameras);
    void SaveOnDevices(int userID);
    void CopyToDevices(std::span<SavedCamera> targets) const;
    void CopyToDevice(SavedCamera& target, DeviceFacts& facts) const;
    void SaveOnServers();
    bool LeavesToServer() const;
    SavedCameras ListForServer();
    void Move(SavedCameras cameras);
    void LeaveOldServers(const SavedCameras& cameras);
    void StoreServers();

    EncoderRecords m_records;
    const ServerChoice m_choice;
    CopyItems m_items;
    std::vector<SavedCamera> m_cameras;
    PendingLogin m_deviceLogin;
    std::map<int, PendingLogin> m_serverLogins;
    std::map<int, CStorageServerLink> m_links;
};

} // namespace Sentrel
