#pragma once

#include "api/Servers.h"
#include "ui/Servers/ServerListModel.h"

namespace sentrel {

// The storage servers, with name, address, serial number and whether they are logged in. Nothing here waits for one.
class CNVRDeviceMgrModel final : public CServerListModel,
                                 private IStorageServerObserver,
                                 private IStorageServerManagerObserver {
    Q_OBJECT

public:
    enum Column : int { SerialNo = 2, NetStatus = 3 };

    explicit CNVRDeviceMgrModel(QObject* parent = nullptr);
    ~CNVRDeviceMgrModel() override;

    ID AddDevice(const LDEVICE_LOGIN_INFO& info, bool priority) override;
    bool ModifyDevice(const LDEVICE_LOGIN_INFO& info, const QModelIndex& index) override;
    bool DeleteDevice(unsigned id) override;
    bool GetDeviceInfoByID(unsigned id, LDEVICE_LOGIN_INFO* info) const override;

    // Of each server only what tells it on the LAN: extraText, the address that its last login used, and its port.
    static QList<LDEVICE_LOGIN_INFO> GetDeviceList();
    static bool GetUserID(const QModelIndex& index, int& userID); // false: not logged in
    static void CheckLogin(const QModelIndex& index);
    void LoadDevices(); // writes all rows again

private:
    void UpdateStorageServerManagerState(const IStorageServerManagerObserver::Param& param) override;
    void UpdateStorageServerState(const IStorageServerObserver::Param& param) override;
    void OnServerAdded(ID id);
    void Fill(const Row& row, ID id) const override;
};

} // namespace sentrel
