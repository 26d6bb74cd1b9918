/*
 * Keeps the users' rights on devices in step with the device lists, announces devices that come,
 * change or go, and sets the clocks of all devices. Row signals of the four device models feed two
 * paths: FollowRights notes new and gone devices for a later UpdateRights, and Announce emits this
 * class's own signals at once. Subsystems get their rights through a model of their own. The clock
 * worker runs on another thread with copied data and posts its results back to this object.
 */
#include "ui/SharedLists/DeviceManager.h"

#include "api/GuiThread.h"
#include "api/Subsystem.h"
#include "platform/common/SideBySide.h"
#include "platform/common/SyncDeviceTime.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/models/CascadeServerManagerModel.h"
#include "platform/modexa/models/DecodeDeviceMgrModel.h"
#include "platform/modexa/models/EncodeDeviceMgrModel.h"
#include "platform/modexa/models/MatrixSubSystemListModel.h"
#include "platform/modexa/models/ModelUpdates.h"
#include "platform/modexa/models/StorageServerManagerModel.h"
#include "platform/toolkit/Text.h"
#include "ui/Base/Users.h"

#include <QPromise>

using namespace sentrel;
using Modexa::CAbstractDeviceMgrModel;

namespace {

// A row may carry its id under one of three roles. The first valid one wins, and a row with none
// of them gives an empty id.
ID GetId(const QModelIndex& row)
{
    for (const int role : {ItemRole::DeviceId, ItemRole::CascadingServerId, ItemRole::StorageServerId}) {
        const QVariant id = row.data(role);
        if (id.isValid())
            return id.toUInt();
    }
    return {};
}

// Also while the row is announced as about to go.
IAbstractDevice* FindDevice(const QModelIndex& row)
{
    // Callers take null as a row without a device and skip it.
    return Modexa::Controller().GetIDeviceByID(
        GetId(row), static_cast<Device::DeviceCategory>(row.data(ItemRole::DeviceCategory).toInt()));
}

DeviceKey GetKey(const IAbstractDevice& device)
{
    return {device.GetID(), device.GetDeviceCategory(), device.GetPID()};
}

// Fills the list anew: earlier entries are dropped, rows without a device are left out, and a null
// model gives an empty list.
void ReadDevices(const CAbstractDeviceMgrModel* model, std::vector<IAbstractDevice*>& devices)
{
    devices.clear();
    for (int row = 0; model && row < model->rowCount(); ++row) {
        if (IAbstractDevice* device = FindDevice(model->index(row, 0)))
            devices.push_back(device);
    }
}

} // namespace

CDeviceManager::CDeviceManager()
    : m_encoders(Modexa::Controller().GetEncoderMgrModel())
    , m_decoders(Modexa::Controller().GetDecoderMgrModel())
    , m_cascadingServers(Modexa::Controller().GetMatrixMgrModel())
    , m_storageServers(Modexa::Controller().GetStorageServerMgrModel())
{
    AssertGuiThread();
    // Connected ahead of Announce, so a change of rights is already noted when listeners hear of
    // the device.
    for (const CAbstractDeviceMgrModel* model : std::initializer_list<const CAbstractDeviceMgrModel*>{
             m_encoders, m_decoders, m_cascadingServers, m_storageServers})
        FollowRights(model);
    FollowSubsystemRights(Modexa::Controller().GetMatrixSubSystemModel());

    using Manager = CDeviceManager;
    Announce(m_encoders, &Manager::SignalInsertEncode, &Manager::SignalRemoveEncode, &Manager::SignalEncodeChanged);
    Announce(m_decoders, &Manager::SignalInsertDecode, &Manager::SignalRemoveDecode, &Manager::SignalDecodeChanged);
    Announce(
        m_cascadingServers, &Manager::SignalInsertCascad, &Manager::SignalRemoveCascad, &Manager::SignalCascadeChanged);
    Announce(
        m_storageServers, &Manager::SignalInsertStorage, &Manager::SignalRemoveStorage, &Manager::SignalStorageChanged);
}

// Destroying m_clockWorker asks the round to stop and waits for it. A device being set is finished
// and the rest are skipped. A report that is still queued is dropped with this object, so it no
// longer touches the caller's lists.
CDeviceManager::~CDeviceManager() = default;

// Removes the key and tells whether it was there. The id and the PID decide; the category is not
// compared.
static bool Take(std::vector<DeviceKey>& devices, const DeviceKey& key)
{
    return std::erase_if(devices, [&](const DeviceKey& other) {
        return other.DeviceID == key.DeviceID && other.PID == key.PID;
    }) > 0;
}

// The update of the rights waits behind the changes of rows that are posted already. So the first one writes the rights
// on all devices that one deed has added or removed, and the others find nothing to do. When a plug-in lists its
// devices in another order, a row goes and comes back at once. Such a device is in neither list, and nobody loses a
// right on it.
void CDeviceManager::NoteNew(const IAbstractDevice& device)
{
    if (!Take(m_goneDevices, GetKey(device)))
        m_newDevices.push_back(GetKey(device));
    Modexa::CModelUpdates::Post(*this, [this] { UpdateRights(); });
}

void CDeviceManager::NoteGone(const IAbstractDevice& device)
{
    // Works in this direction too: a device that comes and goes before the update is granted to
    // nobody.
    if (!Take(m_newDevices, GetKey(device)))
        m_goneDevices.push_back(GetKey(device));
    Modexa::CModelUpdates::Post(*this, [this] { UpdateRights(); });
}

void CDeviceManager::UpdateRights()
{
    // The list is emptied before the call, so a device noted while it runs is kept for the next
    // update.
    if (const auto gone = std::exchange(m_goneDevices, {}); !gone.empty())
        Sentrel::TellIfRefused(Sentrel::Users().RevokeDevicesFromUsers(gone));
    if (const auto added = std::exchange(m_newDevices, {}); !added.empty())
        Sentrel::TellIfRefused(Sentrel::Users().GrantDevicesToAdministrators(added));
}

static std::vector<IAbstractDevice*> GetSubsystems(const IAbstractDevice& device)
{
    std::vector<IAbstractDevice*> subsystems = device.GetEncodeSubsystems();
    std::ranges::copy(device.GetDecodeSubsystems(), std::back_inserter(subsystems));
    return subsystems;
}

// The models announce their rows one by one.
void CDeviceManager::FollowRights(const CAbstractDeviceMgrModel* model)
{
    if (!model)
        return;
    connect(model, &QAbstractItemModel::rowsInserted, this, [this, model](const QModelIndex& parent, int first) {
        const IAbstractDevice* device = FindDevice(model->index(first, 0, parent));
        if (!device)
            return;
        NoteNew(*device);
        // When the server went, NoteGone listed its subsystems along with it, so its return has to
        // take them off again. They are not noted as new here, which is left to
        // FollowSubsystemRights.
        for (const IAbstractDevice* subsystem : GetSubsystems(*device))
            Take(m_goneDevices, GetKey(*subsystem));
    });
    // Handled before the removal, while the row still leads to the device and its subsystems.
    connect(
        model, &QAbstractItemModel::rowsAboutToBeRemoved, this, [this, model](const QModelIndex& parent, int first) {
            const IAbstractDevice* device = FindDevice(model->index(first, 0, parent));
            if (!device)
                return;
            NoteGone(*device);
            for (const IAbstractDevice* subsystem : GetSubsystems(*device))
                NoteGone(*subsystem);
        });
}

// Rows of subsystems also go while a board is away for a moment. The rights on it end with its server.
void CDeviceManager::FollowSubsystemRights(const CAbstractDeviceMgrModel* model)
{
    if (!model)
        return;
    const auto grantIfNew = [this, model](int row, bool isAdded) {
        const IAbstractDevice* device = FindDevice(model->index(row, 0));
        const auto* subsystem = dynamic_cast<const ISubsystem*>(device);
        // A subsystem itself says whether it is new, so the return of its row alone grants
        // nothing. For a device without ISubsystem the inserted row has to do as the sign. The
        // loop below passes false, so such a device gets no grant from being there at the start.
        if (device && (subsystem ? subsystem->IsNewSubsystem() : isAdded)) // a plug-in may lack ISubsystem
            NoteNew(*device);
    };
    for (int row = 0; row < model->rowCount(); ++row) // a server may have told of them during the start
        grantIfNew(row, false);
    connect(model, &QAbstractItemModel::rowsInserted, this,
        [grantIfNew](const QModelIndex&, int row) { grantIfNew(row, true); });
}

// One template parameter serves all three signals, so they must share a signature, and it must
// accept a pointer to a const IAbstractDevice.
template <class Signal>
void CDeviceManager::Announce(const CAbstractDeviceMgrModel* model, Signal inserted, Signal removed, Signal changed)
{
    if (!model)
        return;
    const auto announce = [this](Signal signal, const QModelIndex& row) {
        if (const IAbstractDevice* device = FindDevice(row))
            emit(this->*signal)(device);
    };
    connect(model, &QAbstractItemModel::rowsInserted, this,
        [=](const QModelIndex& parent, int first) { announce(inserted, model->index(first, 0, parent)); });
    connect(model, &QAbstractItemModel::rowsAboutToBeRemoved, this,
        [=](const QModelIndex& parent, int first) { announce(removed, model->index(first, 0, parent)); });
    connect(model, &QAbstractItemModel::dataChanged, this, [=](const QModelIndex& row) { announce(changed, row); });
}

Modexa::CIEncodeDeviceMgrModel* CDeviceManager::GetEncoderMgrModel() const
{
    return m_encoders;
}
Modexa::CIDecodeDeviceMgrModel* CDeviceManager::GetDecoderMgrModel() const
{
    return m_decoders;
}
Modexa::CICascadeServerManagerModel* CDeviceManager::GetMatrixMgrModel() const
{
    return m_cascadingServers;
}
Modexa::CIStorageServerManagerModel* CDeviceManager::GetStorageServerMgrModel() const
{
    return m_storageServers;
}

void CDeviceManager::GetEncodeDevices(std::vector<IAbstractEncodeDevice*>& devices) const
{
    ReadDevices(m_encoders, devices);
}

void CDeviceManager::GetDecodeDevices(std::vector<IAbstractDecodeDevice*>& devices) const
{
    ReadDevices(m_decoders, devices);
}

void CDeviceManager::GetCascadeServers(std::vector<IAbstractCascadingServer*>& servers) const
{
    ReadDevices(m_cascadingServers, servers);
}

void CDeviceManager::GetStorageServers(std::vector<IStorageServer*>& servers) const
{
    ReadDevices(m_storageServers, servers);
}

void CDeviceManager::GetAllDevices(std::vector<IAbstractDevice*>& devices) const
{
    AssertGuiThread();
    devices.clear();
    // ReadDevices clears its target, so each kind is read into a list of its own and then
    // appended. Reading straight into the result would leave only the last kind.
    std::vector<IAbstractDevice*> ofKind;
    for (const CAbstractDeviceMgrModel* model : std::initializer_list<const CAbstractDeviceMgrModel*>{
             m_encoders, m_decoders, m_cascadingServers, m_storageServers}) {
        ReadDevices(model, ofKind);
        devices.insert(devices.end(), ofKind.begin(), ofKind.end());
    }
}

// What the worker knows of a device; it reads no model and no device object.
struct CDeviceManager::ClockTask {
    CameraStruct Device; // as the log wants it
    int UserID = -1;
    std::size_t Line = 0; // a server and its subsystems are asked one after the other
    // Stays false for a device that was skipped after a stop or a cancel, which then counts as
    // failed.
    bool IsSet = false;
};

QFuture<void> CDeviceManager::SyncTimeToAllDevices(
    std::vector<std::string>& succeeded, std::vector<std::string>& failed)
{
    succeeded.clear();
    failed.clear();
    std::vector<ClockTask> tasks;
    std::vector<IAbstractDevice*> devices;
    GetAllDevices(devices);
    for (std::size_t line = 0; line < devices.size(); ++line) {
        const auto add = [&](const IAbstractDevice* device) {
            ClockTask& task = tasks.emplace_back();
            task.Device.PID = device->GetPID();
            task.Device.DeviceName = device->GetName();
            task.Device.DeviceCategory = device->GetDeviceCategory();
            task.UserID = device->GetUserID();
            task.Line = line;
        };
        add(devices[line]);
        std::ranges::for_each(devices[line]->GetEncodeSubsystems(), add);
        std::ranges::for_each(devices[line]->GetDecodeSubsystems(), add);
    }

    // Holds the caller's two lists by reference and fills them on the thread of this object, after
    // the worker is through. They must therefore live until SignalTimeSynchronized. A finished
    // future alone does not mean that they are filled.
    const auto report = [this, &succeeded, &failed](const std::vector<ClockTask>& done) {
        for (const ClockTask& task : done) {
            (task.IsSet ? succeeded : failed).push_back(task.Device.DeviceName);
            // A failure is only listed, while a success also gets an event message and a log
            // entry.
            if (!task.IsSet)
                continue;
            SentrelGUIToolkit::CUiSingleton<Modexa::CInformationMgr>::Instance()->ShowEventInformation(
                SentrelGUIToolkit::ConvertToUnicode(task.Device.DeviceName) + ' ' + tr("set time success."));
            Modexa::Controller().WriteLiveViewLog(OperationLogStruct::AutomaticSynchronizeTime, task.Device);
        }
        // Sent even when there was no device or every one failed, so a listener can rely on it as
        // the end of the round.
        emit SignalTimeSynchronized();
    };
    QPromise<void> promise;
    promise.start();
    // Taken before the promise moves into the worker, since the local one is empty afterwards.
    const QFuture<void> work = promise.future();
    // A round waits for the one before it; the GUI thread waits for neither.
    m_clockWorker = std::jthread([this, tasks = std::move(tasks), report, promise = std::move(promise),
                                     earlier = std::move(m_clockWorker)](std::stop_token stop) mutable {
        // The earlier worker was moved in here for this wait. Had it stayed in m_clockWorker,
        // assigning the new jthread would have stopped it and blocked the GUI thread until it
        // ended.
        if (earlier.joinable())
            earlier.join();
        ForEachDevice(tasks, &ClockTask::Line, [&](ClockTask& task) {
            // Asked again for each device, so a stop or a cancel takes effect between two of them.
            // The remaining ones are passed over without a call, and the report still follows.
            task.IsSet = !stop.stop_requested() && !promise.isCanceled() && SyncDeviceTime(task.UserID);
        });
        // Queued before the promise finishes, so on the GUI thread the lists are filled before a
        // QFutureWatcher there signals the end.
        QMetaObject::invokeMethod(this, [report, done = std::move(tasks)] { report(done); }, Qt::QueuedConnection);
        promise.finish();
    });
    return work;
}
