#include "ui/RecordSchedule/ScheduleSave.h"

#include "api/StorageAssignment.h"
#include "CapabilitySet/DeviceConfig/StreamConfigSDK.h"
#include "logical/Entity/Camera.h"
#include "logical/Entity/DeviceManagerRegistry.h"
#include "platform/common/CallOnGuiThread.h"
#include "platform/common/DeviceWork.h"
#include "platform/common/Refuse.h"
#include "platform/common/SideBySide.h"
#include "platform/rivet/Log.h"

#include <set>

namespace Sentrel {

static std::tuple<std::string, int, int> DeviceOf(const SavedCamera& camera)
{
    const sentrel::CameraStruct& record = camera.Source.Camera;
    return {record.PID, int(record.DeviceID), int(record.DeviceCategory)};
}

// Whether the device or server that records the camera at present may stop. Once a step has failed for the camera, it
// must go on, unless the other side has taken over: the chosen storage server, or the camera's own device.
static bool MayStopRecording(const SavedCamera& camera)
{
    return camera.Failures.isEmpty() || camera.IsPlaced || camera.IsOnDevice;
}

CScheduleSave::CScheduleSave(const sentrel::CCamera& camera, EncoderRecords records, ServerChoice choice)
    : m_records(std::move(records))
    , m_choice(std::move(choice))
    , m_deviceLogin(StartLogin(camera.GetDeviceID(), camera.GetDeviceCategory()))
{
    AddTarget(camera);
    for (const sentrel::ID server : {m_cameras.front().Source.ServerID, m_choice.ServerID}) {
        if (server != -1 && !m_serverLogins.contains(server))
            m_serverLogins[server] = StartLogin(server, sentrel::Device::StorageServer);
    }
}

void CScheduleSave::AddTarget(const sentrel::CCamera& camera)
{
    m_cameras.push_back({DescribeCamera(camera)});
}

// The order of a save keeps each camera recorded, whatever fails:
// - The side that may begin to record comes first: the storage servers where the devices are to stop, else the devices.
// - The side that is to stop then passes over each camera that the other side has not taken over.
// - A camera that changes its storage server is added to the new one before it is removed from the old one.
void CScheduleSave::Run()
{
    const sentrel::CDeviceWork work;
    const int userID = m_deviceLogin();
    for (SavedCamera& target : std::span(m_cameras).subspan(1)) {
        if (DeviceOf(target) == DeviceOf(m_cameras.front()))
            target.Source.Camera.UserID = userID; // the save may just have logged in
    }
    KeepOnlyRecordings();
    const bool endsOnDevices = m_records.Recording && !m_records.Recording->enabled;
    if (endsOnDevices)
        SaveOnServers();
    SaveOnDevices(userID);
    if (!endsOnDevices)
        SaveOnServers();
}

bool CScheduleSave::NeedsRestart() const
{
    return std::ranges::any_of(m_links, [](const auto& link) { return link.second.NeedsRestart(); });
}

// Null while the client isn't logged in to the server. The save starts no login for the servers of copy targets, and
// waits for each of the others once.
CStorageServerLink* CScheduleSave::Link(sentrel::ID serverID)
{
    if (!m_links.contains(serverID)) {
        const sentrel::IStorageServer* server = GetStorageServer(serverID);
        if (!server)
            return nullptr;
        const auto login = m_serverLogins.extract(serverID);
        const int userID = login ? login.mapped()() : server->GetUserID();
        if (userID == -1)
            return nullptr;
        m_links.try_emplace(serverID, serverID, userID, server->GetDeviceType());
    }
    return &m_links.at(serverID);
}

// One schedule that is off may be copied without the other, which may go on recording the shown camera. Then a target
// is named and keeps its recording, unless the side that is to stop is known not to record it, or the other known to.
void CScheduleSave::KeepOnlyRecordings()
{
    const bool endsOnDevices = m_items.Recording && !m_items.Server && m_records.Recording
        && !m_records.Recording->enabled && m_choice.MayRecord;
    const bool endsOnServers = m_items.Server && !m_items.Recording && m_choice.CanBeCopied && !m_choice.Plan->Enabled
        && (m_records.Recording ? m_records.Recording->enabled : !m_records.IsRecordingRead);
    if (!endsOnDevices && !endsOnServers)
        return;
    std::span targets = std::span(m_cameras).subspan(1);
    sentrel::ForEachDevice(targets, DeviceOf, [](SavedCamera& target) {
        const sentrel::CameraStruct& camera = target.Source.Camera;
        const auto record = CStreamConfigSDK().GetRecordCfg(camera.UserID, camera.ChannelNo);
        if (record)
            target.RecordsItself = record->enabled != 0;
    });
    SavedCameras unsettled;
    for (SavedCamera& target : targets) {
        // A device without a login can't be told to stop, and the copy names it for that.
        if (target.RecordsItself != endsOnServers && !(endsOnDevices && target.Source.Camera.UserID == -1))
            unsettled.push_back(&target);
    }
    AskServers(unsettled);
    for (SavedCamera* target : unsettled) {
        if (target->IsOnServer != endsOnDevices)
            target->Failures << tr(
                "The camera's recording was not switched off, since nothing else is known to record it.");
    }
    m_links.clear(); // others may change a server's list until all devices have answered
}

// Whether they record the cameras: side by side, since some may not answer.
void CScheduleSave::AskServers(const SavedCameras& cameras)
{
    struct Question {
        SavedCamera* Camera;
        CStorageServerLink* Server;
        std::optional<bool> IsRecording;
    };
    std::vector<Question> questions;
    for (SavedCamera* camera : cameras) {
        std::set<int> serverIDs{camera->Source.ServerID};
        if (m_items.Server) // that one is to stop, and another client may have put the camera there
            serverIDs.insert(m_choice.ServerID);
        serverIDs.erase(-1);
        for (const int serverID : serverIDs)
            questions.push_back({camera, Link(serverID), std::nullopt});
    }
    sentrel::ForEachDevice(questions, &Question::Server, [](Question& question) {
        if (question.Server)
            question.IsRecording = question.Server->IsRecording(question.Camera->Source);
    });
    for (const Question& question : questions) {
        if (question.Camera->IsOnServer == false)
            question.Camera->IsOnServer = question.IsRecording;
    }
}

void CScheduleSave::SaveOnDevices(int userID)
{
    SavedCamera& shown = m_cameras.front();
    if (MayStopRecording(shown))
        m_records.Save(userID, shown.Failures);
    CopyToDevices(std::span(m_cameras).subspan(1));
}

void CScheduleSave::CopyToDevices(std::span<SavedCamera> targets) const
{
    std::map<decltype(DeviceOf(targets.front())), DeviceFacts> facts; // a place for each before they run side by side
    for (const SavedCamera& target : targets)
        facts[DeviceOf(target)];
    facts[DeviceOf(m_cameras.front())] = m_records.Device;
    sentrel::ForEachDevice(
        targets, DeviceOf, [&](SavedCamera& target) { CopyToDevice(target, facts.at(DeviceOf(target))); });
}

void CScheduleSave::CopyToDevice(SavedCamera& target, DeviceFacts& facts) const
{
    const sentrel::CameraStruct& camera = target.Source.Camera;
    if ((m_items.Recording || m_items.Snapshots) && camera.UserID == -1) {
        target.Failures << tr("Login failed!");
        return;
    }
    if (m_items.Recording && MayStopRecording(target)) {
        target.IsOnDevice = m_records.CopyRecordingTo(camera.UserID, camera.ChannelNo, facts, target.Failures);
        if (!target.IsOnDevice)
            return;
    }
    if (m_items.Snapshots)
        m_records.CopySnapshotsTo(camera.UserID, camera.ChannelNo, target.Failures);
}

void CScheduleSave::SaveOnServers()
{
    SavedCameras cameras = ListForServer();
    if (m_choice.ServerID == -1 || (m_choice.Plan && !m_choice.Plan->Enabled)) // the storage server is to stop
        std::erase_if(cameras, [](const SavedCamera* camera) { return !MayStopRecording(*camera); });
    if (!cameras.empty())
        Move(std::move(cameras));
    StoreServers();
}

// Whether only the storage server is to record from now on. It may have lost the cameras' channels since the page has
// read them, or the devices may refuse its login by now.
bool CScheduleSave::LeavesToServer() const
{
    return m_records.Recording && !m_records.Recording->enabled && m_choice.Plan && m_choice.Plan->Enabled;
}

SavedCameras CScheduleSave::ListForServer()
{
    SavedCameras cameras;
    SavedCamera& shown = m_cameras.front();
    shown.IsLeftToServer = LeavesToServer() && m_records.Recording.GetLoaded().enabled;
    if (m_choice.IsMissing)
        shown.Failures << tr("Choose the storage server that is to record the camera.");
    else if (m_choice.IsModified || shown.IsLeftToServer)
        cameras.push_back(&shown);
    else if (m_choice.LacksCamera)
        shown.Failures << tr("The storage server no longer has a channel for this camera, and does not record it.");
    else
        RIVET_LOG(Info, "[RecordSchedule]", "No Storage Server paremeter was modifed!");

    if (!m_items.Server)
        return cameras;
    for (SavedCamera& target : std::span(m_cameras).subspan(1)) {
        target.IsLeftToServer = LeavesToServer() && m_items.Recording;
        if (m_choice.ServerID != -1 && m_choice.CanBeCopied)
            cameras.push_back(&target);
        else
            target.Failures.Add(tr("Set storage server record parameters failed!"),
                m_choice.ServerID == -1 ? tr("The camera to be copied has no storage server.")
                                        : tr("The settings to be copied could not be read."));
    }
    return cameras;
}

void CScheduleSave::Move(SavedCameras cameras)
{
    const bool hasServer = m_choice.ServerID != -1;
    CStorageServerLink* link = hasServer ? Link(m_choice.ServerID) : nullptr;
    if (hasServer && !link) {
        for (SavedCamera* camera : cameras)
            camera->Failures << tr("Login failed!");
        return;
    }
    for (SavedCamera* camera : cameras) {
        camera->IsPlaced = true;
        camera->Server.ServerID = m_choice.ServerID;
    }
    if (link) {
        link->Put(cameras, m_choice.Plan); // a camera for which that fails is no longer placed
        m_cameras.front().Server.Channels = link->GetChannels();
    }
    std::erase_if(cameras, [](const SavedCamera* camera) { return !camera->IsPlaced; });
    LeaveOldServers(cameras);
}

static bool StoreServer(const sentrel::CameraStruct& camera, sentrel::ID serverID)
{
    return sentrel::CallOnGuiThread([&] {
        auto* channel = Rivet::The<sentrel::CDeviceManagerRegistry>().FindChannel(camera.ChannelID, camera.PID);
        return channel ? channel->SetStorageServerID(serverID) : sentrel::Refuse(sentrel::ErrorNo::Deleted);
    });
}

// Notes the chosen server at the cameras: in one commit for all devices of a plug-in, where the plug-in offers that.
void CScheduleSave::StoreServers()
{
    std::map<std::string, std::vector<SavedCamera*>> cameras;
    for (SavedCamera& camera : m_cameras) {
        if (camera.IsPlaced)
            cameras[camera.Source.Camera.PID].push_back(&camera);
    }
    for (const auto& [pid, placed] : cameras) {
        std::vector<sentrel::ID> channels;
        std::ranges::transform(placed, std::back_inserter(channels),
            [](const SavedCamera* camera) { return camera->Source.Camera.ChannelID; });
        auto* store = Rivet::The<sentrel::CDeviceManagerRegistry>().FindStorageAssignment(pid);
        const bool areStored = store && store->SetStorageServer(channels, m_choice.ServerID);
        for (SavedCamera* camera : placed) {
            if (!(store ? areStored : StoreServer(camera->Source.Camera, m_choice.ServerID)))
                camera->Fail(tr("Set storage server channel failed!"));
        }
    }
}

// Cameras also leave a server that doesn't answer: it may be gone for good. The operator is told that it still has
// their channels.
void CScheduleSave::LeaveOldServers(const SavedCameras& cameras)
{
    std::map<int, SavedCameras> camerasOfServer;
    for (SavedCamera* camera : cameras) {
        const sentrel::ID oldServerID = camera->Source.ServerID;
        if (oldServerID != -1 && !IsSameServer(oldServerID, m_choice.ServerID))
            camerasOfServer[oldServerID].push_back(camera);
    }
    std::vector<std::function<void()>> farewells;
    for (const auto& [serverID, leaving] : camerasOfServer) {
        farewells.push_back([link = Link(serverID), &leaving] {
            for (SavedCamera* camera : link ? link->Remove(leaving) : leaving)
                camera->Failures << tr("The previous storage server is offline and still has the camera's channel. "
                                       "Delete the channel there when the server is back.");
        });
    }
    sentrel::RunSideBySide(farewells);
}

} // namespace Sentrel
