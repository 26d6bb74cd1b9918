#include "ui/Servers/SMSMDeviceMgrModel.h"

#include "logical/Entity/GroupManager.h"
#include "logical/Entity/SMSManager.h"
#include "platform/common/Refuse.h"
#include "platform/toolkit/Text.h"

namespace sentrel {

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;

CSMSMDeviceMgrModel::CSMSMDeviceMgrModel(QObject* parent)
    : CServerListModel({tr("Nick Name"), tr("IP")}, parent)
{
    Rivet::The<CSMSManager>().AddObserver(this);
    for (const auto& server : Rivet::The<CSMSManager>().GetStreamMediaServers())
        OnServerAdded(server->GetID());
}

CSMSMDeviceMgrModel::~CSMSMDeviceMgrModel()
{
    for (const auto& server : m_servers)
        server->RemoveObserver(this);
    Rivet::The<CSMSManager>().RemoveObserver(this);
}

ID CSMSMDeviceMgrModel::AddDevice(const LDEVICE_LOGIN_INFO& info, bool)
{
    const auto server = Rivet::The<CSMSManager>().AddStreamMediaServer(
        ConvertFromUnicode(info.nickName), ConvertFromUnicode(info.address), info.port);
    return server ? server->GetID() : ID();
}

bool CSMSMDeviceMgrModel::ModifyDevice(const LDEVICE_LOGIN_INFO& info, const QModelIndex& index)
{
    const auto server = Rivet::The<CSMSManager>().FindStreamMediaServer(GetID(index));
    if (!server)
        return Refuse(ErrorNo::NoSuchStreamMediaServer);
    return server->Modify(ConvertFromUnicode(info.nickName), ConvertFromUnicode(info.address), info.port);
}

bool CSMSMDeviceMgrModel::DeleteDevice(unsigned id)
{
    if (!Rivet::The<CSMSManager>().DeleteStreamMediaServer(id))
        return false;
    Rivet::The<CGroupManager>().ClearSMSID(id);
    return true;
}

bool CSMSMDeviceMgrModel::GetDeviceInfoByID(unsigned id, LDEVICE_LOGIN_INFO* info) const
{
    const auto server = Rivet::The<CSMSManager>().FindStreamMediaServer(id);
    if (!server)
        return false;
    info->nickName = ConvertToUnicode(server->GetName());
    info->address = ConvertToUnicode(server->GetAddress());
    info->port = server->GetPort();
    info->serverId = id;
    return true;
}

void CSMSMDeviceMgrModel::UpdateSMSManagerState(const ISMSManagerObserver::Param& param)
{
    QMetaObject::invokeMethod(
        this,
        [this, param] {
            if (param.Kind == ServerAdded)
                OnServerAdded(param.ServerID);
            else if (param.Kind == ServerDeleted)
                OnServerDeleted(param.ServerID);
        },
        Qt::QueuedConnection);
}

void CSMSMDeviceMgrModel::UpdateStreamMediaServerState(const IStreamMediaServerObserver::Param& param)
{
    if (param.Kind == AddressChanged)
        QMetaObject::invokeMethod(this, [this, param] { RefreshServer(param.ServerID); }, Qt::QueuedConnection);
}

void CSMSMDeviceMgrModel::OnServerAdded(ID id)
{
    const auto server = Rivet::The<CSMSManager>().FindStreamMediaServer(id);
    if (!server || FindRow(id) != -1)
        return;
    server->AddObserver(this);
    m_servers.push_back(server);
    AppendServer(id);
}

void CSMSMDeviceMgrModel::OnServerDeleted(ID id)
{
    const int row = FindRow(id);
    if (row == -1)
        return;
    m_servers[row]->RemoveObserver(this);
    m_servers.erase(m_servers.begin() + row);
    RemoveServer(id);
}

void CSMSMDeviceMgrModel::Fill(const Row& row, ID id) const
{
    LDEVICE_LOGIN_INFO info;
    if (!GetDeviceInfoByID(id.AsUnsigned(), &info))
        return;
    row[NickName]->setText(info.nickName);
    SetAddress(*row[IP], info.address);
}

} // namespace sentrel
