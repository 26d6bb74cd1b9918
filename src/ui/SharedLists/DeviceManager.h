#pragma once

#include "api/Device.h"
#include "platform/toolkit/Singleton.h"

#include <QFuture>
#include <QPointer>

#include <thread>

namespace Modexa {
class CAbstractDeviceMgrModel;
class CIEncodeDeviceMgrModel;
class CIDecodeDeviceMgrModel;
class CICascadeServerManagerModel;
class CIStorageServerManagerModel;
} // namespace Modexa

namespace sentrel {
struct DeviceKey;
}

class QModelIndex;

// All devices, as the pages list them. Users' rights follow the devices: administrators may use a new one at once, and
// nobody keeps a right on one that is gone. Made on the GUI thread when the shared models stand.
class CDeviceManager : public QObject, public SentrelGUIToolkit::CUiSingleton<CDeviceManager> {
    Q_OBJECT

public:
    CDeviceManager();
    ~CDeviceManager() override;

    // Null without their plug-in.
    Modexa::CIEncodeDeviceMgrModel* GetEncoderMgrModel() const;
    Modexa::CIDecodeDeviceMgrModel* GetDecoderMgrModel() const;
    Modexa::CICascadeServerManagerModel* GetMatrixMgrModel() const;
    Modexa::CIStorageServerManagerModel* GetStorageServerMgrModel() const;

    // Each replaces the list.
    void GetEncodeDevices(std::vector<sentrel::IAbstractEncodeDevice*>& devices) const;
    void GetDecodeDevices(std::vector<sentrel::IAbstractDecodeDevice*>& devices) const;
    void GetCascadeServers(std::vector<sentrel::IAbstractCascadingServer*>& servers) const;
    void GetStorageServers(std::vector<sentrel::IStorageServer*>& servers) const;
    void GetAllDevices(std::vector<sentrel::IAbstractDevice*>& devices) const; // in the order of the four above

    // Sets the clock of every device on a worker, which the future stands for. The two lists of names are filled
    // afterwards on the GUI thread, so they must outlive the work. Cancelling leaves out the remaining devices.
    QFuture<void> SyncTimeToAllDevices(std::vector<std::string>& succeeded, std::vector<std::string>& failed);

signals:
    void SignalInsertEncode(const sentrel::IAbstractDevice* device);
    void SignalInsertDecode(const sentrel::IAbstractDevice* device);
    void SignalInsertCascad(const sentrel::IAbstractDevice* device);
    void SignalInsertStorage(const sentrel::IAbstractDevice* device);
    void SignalRemoveEncode(const sentrel::IAbstractDevice* device);
    void SignalRemoveDecode(const sentrel::IAbstractDevice* device);
    void SignalRemoveCascad(const sentrel::IAbstractDevice* device);
    void SignalRemoveStorage(const sentrel::IAbstractDevice* device);
    void SignalEncodeChanged(const sentrel::IAbstractDevice* device);
    void SignalDecodeChanged(const sentrel::IAbstractDevice* device);
    void SignalCascadeChanged(const sentrel::IAbstractDevice* device);
    void SignalStorageChanged(const sentrel::IAbstractDevice* device);
    void SignalTimeSynchronized(); // the lists of names are filled

private:
    struct ClockTask;

    void NoteNew(const sentrel::IAbstractDevice& device);
    void NoteGone(const sentrel::IAbstractDevice& device);
    void UpdateRights();
    void FollowRights(const Modexa::CAbstractDeviceMgrModel* model);
    void FollowSubsystemRights(const Modexa::CAbstractDeviceMgrModel* model);
    template <class Signal>
    void Announce(const Modexa::CAbstractDeviceMgrModel* model, Signal inserted, Signal removed, Signal changed);

    std::vector<sentrel::DeviceKey> m_newDevices; // whose rights are not written yet
    std::vector<sentrel::DeviceKey> m_goneDevices;
    QPointer<Modexa::CIEncodeDeviceMgrModel> m_encoders;
    QPointer<Modexa::CIDecodeDeviceMgrModel> m_decoders;
    QPointer<Modexa::CICascadeServerManagerModel> m_cascadingServers;
    QPointer<Modexa::CIStorageServerManagerModel> m_storageServers;
    std::jthread m_clockWorker; // not of Qt's pool: it waits for devices, and Qt paints with that pool
};
