#pragma once

#include "api/Arming.h"
#include "api/Linkages.h"
#include "api/StorageAssignment.h"
#include "devices/Device.h"
#include "devices/DeviceKind.h"
#include "devices/SnapshotFolder.h"
#include "platform/common/ObserverList.h"
#include "platform/common/Refuse.h"

#include <shared_mutex>
#include <unordered_map>

namespace sentrel {

class CDeviceElement;

// The devices of one plug-in. Look-ups answer on any thread; the operator's changes come from the GUI thread, those
// that a device reports from the threads of its login.
class CDeviceManager : public IAbstractDeviceManager,
                       public IGuardStore,
                       public ILinkageStore,
                       public IStorageAssignment {
public:
    explicit CDeviceManager(const DeviceKind& kind);
    ~CDeviceManager() override;

    // The database is in place; logs every device in. False when it could not be read, as while another program holds
    // it: nothing may be built on the gaps.
    bool Load();
    void Unload();

    std::string GetPID() const override { return m_kind.PluginID; }
    int GetManagerKind() const override { return m_kind.ManagerKind; }
    const DeviceKind& GetKind() const { return m_kind; }

    std::vector<IAbstractDevice*> GetDevices(Device::DeviceCategory category) const override;
    IAbstractDevice* FindDevice(ID deviceID, Device::DeviceCategory category) const override;
    IAbstractDevice* FindDeviceByUserID(int userID) const override;
    IAbstractChannel* FindChannel(ID channelID) const override;
    IAbstractAlarmInput* FindAlarmInput(ID alarmInputID) const override;
    IAbstractDecodeOutput* FindDecodeOutput(ID decodeOutputID) const override;

    // Starts no login.
    IAbstractDevice* AddDevice(const std::string& name, const LoginParamStruct& login) override;
    // Changed login data log the device out and in.
    bool ModifyDevice(ID deviceID, const std::string& name, const LoginParamStruct& login) override;
    bool DeleteDevice(ID deviceID) override { return DeleteDevices({deviceID}); }
    bool DeleteDevices(const std::vector<ID>& deviceIDs); // in one commit; those that are gone already are left out
    void SetGuards(const GuardChanges& changes) override;
    void SaveLinkages(const LinkageChanges& changes) override;
    bool SetStorageServer(const std::vector<ID>& channelIDs, ID serverID) override;
    std::vector<LoginParamStruct> GetFormerLogins(ID deviceID) const override;

    bool AddObserver(IDeviceManagerObserver* observer) override { return m_observers.AddObserver(observer); }
    bool RemoveObserver(IDeviceManagerObserver* observer) override { return m_observers.RemoveObserver(observer); }

    // For the devices.
    // Guards what is remembered of devices and elements; nobody is called while it is held.
    std::shared_mutex& GetMutex() const { return m_mutex; }
    // Held from the change in the database to its notices, so that they come in the order of the changes.
    std::timed_mutex& GetChangeMutex() { return m_changeMutex; }
    CDeviceStore& GetStore() const { return *m_store; }
    CSnapshotFolder& GetSnapshotFolder() { return m_snapshotFolder; }
    CDevice& AddDeviceLocked(const DeviceRow& row, CDevice* server);
    void AddElementLocked(CDeviceElement& element);
    void Tell(const IDeviceManagerObserver::Param& param);

private:
    std::unique_lock<std::timed_mutex> LockForChange(); // for the operator's; not locked when it took too long
    CDevice* FindOwn(ID deviceID) const; // no subsystem
    bool IsTaken(const LoginParamStruct& login, ID except) const;
    int FindObstacle(const std::string& name, const LoginParamStruct& login, ID except) const;
    template <class Element> Element* FindElement(ID id) const;
    CLinkages* FindLinkages(const LinkageChange& change) const; // null for what is deleted
    std::vector<CDevice*> GetAll() const;

    const DeviceKind m_kind;
    std::unique_ptr<CDeviceStore> m_store;
    CSnapshotFolder m_snapshotFolder;
    std::timed_mutex m_changeMutex;
    mutable std::shared_mutex m_mutex;
    std::vector<std::unique_ptr<CDevice>> m_devices; // all there ever were, in id order
    std::unordered_map<int, CDeviceElement*> m_elements; // the same
    std::unordered_map<int, std::vector<LoginParamStruct>> m_formerLogins; // by device
    CObserverList<IDeviceManagerObserver> m_observers;
};

} // namespace sentrel
