#include "ui/Servers/SMSMDeviceMgrModel.h"

#include "logical/Entity/GroupManager.h"
#include "logical/Entity/SMSManager.h"
#include "platform/common/Refuse.h"
#include "platform/toolkit/Text.h"

namespace sentrel {

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;

static CSMSManager& Manager()
{
    return *Rivet::CSingleton<CSMSManager>::Instance();
}

CSMSMDeviceMgrModel::CSMSMDeviceMgrModel(QObject* parent)
    : CServerListModel({tr("Nick Name"), tr("IP")}, parent)
{
    Manager().AddObserver(this);
    for (const auto& server : Manager().GetStreamMediaServers())
        OnServerAdded(server->GetID());
}

CSMSMDeviceMgrModel::~CSMSMDeviceMgrModel()
{
    for (const auto& server : m_servers)
        server->RemoveObserver(this);
    Manager().RemoveObserver(this);
}

ID CSMSMDeviceMgrModel::AddDevice(const LDEVICE_LOGIN_INFO& info, bool)
{
    const auto server =
        Manager().AddStreamMediaServer(ConvertFromUnicode(info.nickName), ConvertFromUnicode(info.address), info.port);
    return server ? server->GetID() : ID();
}

bool CSMSMDeviceMgrModel::ModifyDevice(const LDEVICE_LOGIN_INFO& info, const QModelIndex& index)
{
    const auto server = Manager().FindStreamMediaServer(GetID(index));
    if (!server)
        return Refuse(ErrorNo::NoSuchStreamMediaServer);
    return server->Modify(ConvertFromUnicode(info.nickName), ConvertFromUnicode(info.address), info.port);
}

bool CSMSMDeviceMgrModel::DeleteDevice(unsigned id)
{
    if (!Manager().DeleteStreamMediaServer(id))
        return false;
    Rivet::CSingleton<CGroupManager>::Instance()->ClearSMSID(id);
    return true;
}

bool CSMSMDeviceMgrModel::GetDeviceInfoByID(unsigned id, LDEVICE_LOGIN_INFO* info) const
{
    const auto server = Manager().FindStreamMediaServer(id);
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
        QMetaObject::invokeMethod(
            this, [this, param] { RefreshServer(param.ServerID); }, Qt::QueuedConnection);
}

void CSMSMDeviceMgrModel::OnServerAdded(ID id)
{
    const auto server = Manager().FindStreamMediaServer(id);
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
