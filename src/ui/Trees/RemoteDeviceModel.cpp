/*
 * Builds the tree of servers from one model for each kind that the controller reports as
 * supported. Each of these gets its header row from CServerRowSet and then adds its servers in its
 * own constructor. Support is asked only during construction, so a later change needs a new model.
 */
#include "ui/Trees/RemoteDeviceModel.h"

#include "platform/modexa/Client.h"
#include "ui/Trees/GroupIcon.h"

using Modexa::Controller;

CRemoteDeviceModel::CRemoteDeviceModel(QObject* parent)
    : CCombinationModel(parent)
{
    if (Controller().IsSupportEncodeDevice())
        AddModel(new CEncodeServerModel(this));
    if (Controller().IsSupportDecodeDevice())
        AddModel(new CDecodeServerModel(this));
    if (Controller().IsSupportCascadeDevice())
        AddModel(new CCascadeServerModel(this));
    if (Controller().IsSupportStorageServer())
        AddModel(new CStorageServerModel(this));
}

CServerRowSet::CServerRowSet(const QString& header, QObject* parent)
    : CBaseDeviceCombinationModel(parent)
{
    auto* row = new QStandardItem(CGroupIcon::GetRowIcon("Group"), header);
    // Standard items are editable by default.
    row->setEditable(false);
    row->setData(CRemoteDeviceModel::HeaderMark, ItemRole::HeaderRow);
    appendRow(row);
    // The index is valid only after the append. The base constructor runs first, so the root is
    // set before a derived class adds its servers.
    SetRootIndex(row->index());
}

CEncodeServerModel::CEncodeServerModel(QObject* parent)
    : CServerRowSet(tr("EncodeServers"), parent)
{
    AddEncodeDevices({.Devices = true});
}

CDecodeServerModel::CDecodeServerModel(QObject* parent)
    : CServerRowSet(tr("DecodeServers"), parent)
{
    AddDecodeDevices({.Devices = true});
}

CCascadeServerModel::CCascadeServerModel(QObject* parent)
    : CServerRowSet(tr("CascadeServers"), parent)
{
    // Asks for the encode and decode subsystems besides the servers themselves.
    AddCascadeServers({.Servers = true, .EncodeSubsystems = true, .DecodeSubsystems = true});
}

CStorageServerModel::CStorageServerModel(QObject* parent)
    : CServerRowSet(tr("StorageServers"), parent)
{
    AddModel(new Modexa::CIStorageServerManagerModel(
        {.Servers = true}, Controller().GetServices().StorageServerManager, this));
}
