#include "ui/Servers/NVRDeviceMgrModel.h"

#include "api/ItemRole.h"
#include "logical/Entity/StorageServerManager.h"
#include "platform/common/Refuse.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/Text.h"

namespace sentrel {

using SentrelGUIToolkit::ConvertFromUnicode;
using SentrelGUIToolkit::ConvertToUnicode;

static LoginParamStruct ToLoginParam(const LDEVICE_LOGIN_INFO& info)
{
    return {.LoginMode = info.addMode == LDEVICE_LOGIN_INFO::AddressServer ? LoginBy::AddressServer : LoginBy::Address,
        .LoginAddress = ConvertFromUnicode(info.address),
        .LoginPort = info.port,
        .UserName = ConvertFromUnicode(info.userName),
        .UserPwd = ConvertFromUnicode(info.password),
        .LoginServerID = ConvertFromUnicode(info.serial)};
}

static void ShowStatus(QStandardItem& cell, const CStorageServer& server)
{
    const bool loggedIn = server.IsLogin();
    int kind = 0, code = 0;
    server.GetLoginFailure(kind, code);
    // The first picture shows a connection that stands, whatever its name says.
    cell.setIcon(SentrelGUIToolkit::GetIcon(loggedIn ? ":/Sentrel/Icon/Images/Public/Icon/NetworkAbnormal.png"
                                                     : ":/Sentrel/Icon/Images/Public/Icon/NetworkOffline.png"));
    cell.setData(loggedIn ? "2" : "1", ItemRole::SortKey);
    cell.setToolTip(loggedIn || code == 0 ? QString() : Modexa::Controller().GetErrorInfoForOffLineByCode(kind, code));
}

CNVRDeviceMgrModel::CNVRDeviceMgrModel(QObject* parent)
    : CServerListModel({tr("Nick Name"), tr("IP"), tr("Serial No."), tr("Net Status")}, parent)
{
    Rivet::The<CStorageServerManager>().AddObserver(this);
    Rivet::The<CStorageServerManager>().AddServerObserver(this);
    for (const auto& server : Rivet::The<CStorageServerManager>().GetStorageServers())
        AppendServer(server->GetID());
}

CNVRDeviceMgrModel::~CNVRDeviceMgrModel()
{
    Rivet::The<CStorageServerManager>().RemoveServerObserver(this);
    Rivet::The<CStorageServerManager>().RemoveObserver(this);
}

ID CNVRDeviceMgrModel::AddDevice(const LDEVICE_LOGIN_INFO& info, bool priority)
{
    const auto server =
        Rivet::The<CStorageServerManager>().AddStorageServer(ConvertFromUnicode(info.nickName), ToLoginParam(info));
    if (!server)
        return {};
    server->Login(priority); // it is there also when this is refused
    return server->GetID();
}

bool CNVRDeviceMgrModel::ModifyDevice(const LDEVICE_LOGIN_INFO& info, const QModelIndex& index)
{
    const auto server = Rivet::The<CStorageServerManager>().FindStorageServer(GetID(index));
    if (!server)
        return Refuse(ErrorNo::NoSuchStorageServer);
    LoginParamStruct before = server->GetLoginParam();
    const LoginParamStruct login = ToLoginParam(info);
    if (!server->Modify(ConvertFromUnicode(info.nickName), login))
        return false;
    before.LoginMode = login.LoginMode; // another mode alone ends no session
    if (login != before)
        server->Logout(true);
    if (!server->IsLogin())
        server->Login(true);
    return true;
}

bool CNVRDeviceMgrModel::DeleteDevice(unsigned id)
{
    return Rivet::The<CStorageServerManager>().DeleteStorageServer(id);
}

bool CNVRDeviceMgrModel::GetDeviceInfoByID(unsigned id, LDEVICE_LOGIN_INFO* info) const
{
    const auto server = Rivet::The<CStorageServerManager>().FindStorageServer(id);
    if (!server)
        return false;
    const LoginParamStruct login = server->GetLoginParam();
    info->addMode =
        login.LoginMode == LoginBy::AddressServer ? LDEVICE_LOGIN_INFO::AddressServer : LDEVICE_LOGIN_INFO::Address;
    info->nickName = ConvertToUnicode(server->GetName());
    info->address = ConvertToUnicode(login.LoginAddress);
    info->userName = ConvertToUnicode(login.UserName);
    info->password = ConvertToUnicode(login.UserPwd);
    info->serial = ConvertToUnicode(login.LoginServerID);
    info->port = login.LoginPort;
    info->serverId = id;
    return true;
}

QList<LDEVICE_LOGIN_INFO> CNVRDeviceMgrModel::GetDeviceList()
{
    QList<LDEVICE_LOGIN_INFO> list;
    for (const auto& server : Rivet::The<CStorageServerManager>().GetStorageServers()) {
        LDEVICE_LOGIN_INFO& info = list.emplace_back();
        info.extraText = ConvertToUnicode(server->GetSN());
        info.address = ConvertToUnicode(server->GetLoginIP());
        info.port = server->GetLoginParam().LoginPort;
    }
    return list;
}

bool CNVRDeviceMgrModel::GetUserID(const QModelIndex& index, int& userID)
{
    const auto server = Rivet::The<CStorageServerManager>().FindStorageServer(GetID(index));
    userID = server ? server->GetUserID() : -1;
    return userID != -1;
}

void CNVRDeviceMgrModel::CheckLogin(const QModelIndex& index)
{
    if (const auto server = Rivet::The<CStorageServerManager>().FindStorageServer(GetID(index)))
        server->CheckLogin();
}

void CNVRDeviceMgrModel::LoadDevices()
{
    for (const auto& server : Rivet::The<CStorageServerManager>().GetStorageServers())
        RefreshServer(server->GetID());
}

void CNVRDeviceMgrModel::UpdateStorageServerManagerState(const IStorageServerManagerObserver::Param& param)
{
    QMetaObject::invokeMethod(
        this,
        [this, param] {
            if (param.Type == ServerAdded)
                OnServerAdded(param.ServerID);
            else if (param.Type == ServerDeleted)
                RemoveServer(param.ServerID);
        },
        Qt::QueuedConnection);
}

void CNVRDeviceMgrModel::UpdateStorageServerState(const IStorageServerObserver::Param& param)
{
    QMetaObject::invokeMethod(this, [this, param] { RefreshServer(param.ServerID); }, Qt::QueuedConnection);
}

void CNVRDeviceMgrModel::OnServerAdded(ID id)
{
    const auto server = Rivet::The<CStorageServerManager>().FindStorageServer(id);
    if (!server || FindRow(id) != -1)
        return;
    server->Login();
    AppendServer(id);
}

// From the server's state, not from its notices: a login may have ended before there was a row.
void CNVRDeviceMgrModel::Fill(const Row& row, ID id) const
{
    const auto server = Rivet::The<CStorageServerManager>().FindStorageServer(id);
    if (!server)
        return;
    const LoginParamStruct login = server->GetLoginParam();
    row[NickName]->setText(ConvertToUnicode(server->GetName()));
    SetAddress(
        *row[IP], ConvertToUnicode(login.LoginMode == LoginBy::Address ? login.LoginAddress : server->GetLoginIP()));
    row[SerialNo]->setText(ConvertToUnicode(server->GetSN()));
    ShowStatus(*row[NetStatus], *server);
}

} // namespace sentrel
