#pragma once

#include "api/Id.h"
#include "ui/Servers/LoginInfo.h"
#include "ui/Servers/ServerTableModel.h"

// The servers of one manager. Rows follow the manager's notices, so a moment after a change. A change that answers
// false leaves its reason as the last error.
class CServerListModel : public CServerTableModel {
    Q_OBJECT

public:
    enum Column : int { NickName = 0, IP = 1 };

    // The new server's id, or none. One that has a login gets it ahead of all others with "priority".
    virtual sentrel::ID AddDevice(const LDEVICE_LOGIN_INFO& info, bool priority) = 0;
    virtual bool ModifyDevice(const LDEVICE_LOGIN_INFO& info, const QModelIndex& index) = 0;
    virtual bool DeleteDevice(unsigned id) = 0;

    // False, and the record untouched, when there is no such server.
    virtual bool GetDeviceInfoByID(unsigned id, LDEVICE_LOGIN_INFO* info) const = 0;
    bool GetDeviceInfo(const QModelIndex& index, LDEVICE_LOGIN_INFO* info) const;

protected:
    using CServerTableModel::CServerTableModel;

    static sentrel::ID GetID(const QModelIndex& index);
    int FindRow(sentrel::ID id) const; // -1: none

    // Writes what the server is now.
    virtual void Fill(const Row& row, sentrel::ID id) const = 0;
    void AppendServer(sentrel::ID id);
    void RefreshServer(sentrel::ID id);
    void RemoveServer(sentrel::ID id);
};
