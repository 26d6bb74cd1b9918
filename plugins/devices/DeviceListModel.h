#pragma once

#include "devices/DeviceManager.h"
#include "platform/modexa/models/QueuedUpdate.h"
#include "platform/toolkit/StandardItemModel.h"

#include <map>
#include <set>

namespace sentrel {

// The table of the device page: one row for each device, or for each subsystem of one server. It follows the manager.
// Role 33 of every cell holds the device's id, role 172 what the column is sorted by.
class CDeviceListModel : public SentrelGUIToolkit::CStandardItemModel, private IDeviceManagerObserver {
    Q_OBJECT

public:
    enum Column : int { NickName, Address, SerialNo, NetStatus, ColumnCount };

    explicit CDeviceListModel(CDeviceManager& manager, QObject* parent = nullptr);
    ~CDeviceListModel() override;

    // -1: the devices that the operator added.
    void ShowSubsystemsOf(ID serverID);

    std::vector<IAbstractDevice*> GetDevices(const QModelIndexList& rows) const; // without those that are gone
    // Says so in the row until the login has ended.
    void StartLogin(IAbstractDevice& device);
    QString GetOfflineReason(const IAbstractDevice& device) const;

signals:
    void SignalUpdated();
    // When the last of the started logins has ended.
    void SignalLoginsFailed(const std::vector<const IAbstractDevice*>& devices);

private:
    void UpdateDeviceManagerState(const Param& param) override;
    void OnLoginEnded(ID deviceID, bool failed);
    void UpdateRows();
    std::vector<IAbstractDevice*> ReadDevices() const;
    void WriteRow(int row, const IAbstractDevice& device);
    void WriteStatus(int row, const IAbstractDevice& device);
    void Write(int row, int column, const QVariant& value, int role);

    CDeviceManager& m_manager;
    ID m_serverID;
    std::map<int, const IAbstractDevice*> m_loggingIn; // at the operator's wish
    std::vector<const IAbstractDevice*> m_failedLogins; // of those
    QHash<QString, QIcon> m_icons; // made once: each icon leaves its pictures in Qt's cache
    Modexa::CQueuedUpdate m_update;
};

} // namespace sentrel
