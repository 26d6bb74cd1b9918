#pragma once

#include "platform/findu/Findu.h"
#include "ui/Servers/LoginInfo.h"
#include "ui/Servers/ServerTableModel.h"

#include <vector>

class CFinduEvent;

// The storage servers that were found on the LAN, in the order of their arrival, one row for each serial number.
class COnlineDeviceModel : public CServerTableModel {
    Q_OBJECT

public:
    enum Column : int { IP, DeviceType, Port, SerialNo, StartTime, BeAdded };

    explicit COnlineDeviceModel(QObject* parent);

    void Follow(const CFinduEvent& report);
    // Of the device with this serial number, if it is still listed.
    void UpdateOnlineDevice(const OnlineDeviceInfo& device);
    // Marks those that the client manages.
    void UpdateAddedState();
    void Clear();

    OnlineDeviceInfo GetDevice(int row) const { return m_devices.at(row); }
    LDEVICE_LOGIN_INFO GetLoginInfo(int row) const; // named after its address

private:
    void AddOnlineDevice(const OnlineDeviceInfo& device);
    void RemoveOnlineDevice(const OnlineDeviceInfo& device);
    int FindRow(const OnlineDeviceInfo& device) const; // -1: none
    static void SetOnlineRow(const Row& row, const OnlineDeviceInfo& device);
    static void SetAddedState(const Row& row, bool added);

    std::vector<OnlineDeviceInfo> m_devices; // in the order of the rows
};
