#include "ui/Servers/NVRManage.h"

#include "api/LocalData.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Icons.h"
#include "platform/toolkit/TemporaryDataManager.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/ToolTip.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/Servers/AddNvrServerDialog.h"
#include "ui/Servers/FinduComebackDlg.h"
#include "ui/Servers/FinduEvent.h"
#include "ui/Servers/FinduNetinfoDlg.h"
#include "ui/Servers/NVRDeviceMgrModel.h"
#include "ui/Servers/OnlineDeviceModel.h"
#include "ui/Servers/ServerList.h"
#include "ui_ServerPage.h"

using namespace sentrel;
using namespace SentrelGUIToolkit;
using Modexa::Controller;

CNVRManage::CNVRManage(QWidget* parent)
    : CServerPage(new CNVRDeviceMgrModel, Permission::StorageServerManagement, parent)
    , m_onlineModel(new COnlineDeviceModel(this))
{
    CTableViewWithStatus* servers = m_ui->m_pTableViewNVR;
    m_ui->m_pBtnRemoteCfg->setText(tr("remote config"));
    m_list->SetEmptyText(tr("No storage servers"));
    connect(servers, &CTableViewWithStatus::SignalModelIndexMouseOn, this, &CNVRManage::OnSignalMouseOn);
    connect(servers, &CTableViewWithStatus::SignalModelIndexMouseLeave, this, &CToolTipForStatus::HideText);
    connect(servers, &CTreeView::SignalClicked, this, &CNVRDeviceMgrModel::CheckLogin);
    // Queued: no dialog opens while the drag holds the mouse.
    connect(
        servers, &CTableViewWithStatus::SignalOnlineDeviceDrop, this, &CNVRManage::OnAddToClient, Qt::QueuedConnection);
    connect(m_model, &QAbstractItemModel::dataChanged, m_onlineModel, &COnlineDeviceModel::UpdateAddedState);
    connect(m_model, &QAbstractItemModel::rowsInserted, m_onlineModel, &COnlineDeviceModel::UpdateAddedState);
    connect(m_model, &QAbstractItemModel::rowsRemoved, m_onlineModel, &COnlineDeviceModel::UpdateAddedState);
    InitOnlineView();
    CNVRManage::UpdateButtonState();
}

CNVRManage::~CNVRManage()
{
    FINDU_Stop(this);
}

void CNVRManage::InitOnlineView()
{
    m_onlineList = new CServerList({.View = m_ui->m_pTableViewFindu,
                                       .Search = m_ui->m_pLineEditSearch_2,
                                       .Title = m_ui->label_2,
                                       .TitleText = tr("Online device (%1)"),
                                       .Widths = {120, 110, 60, 220, 150, 40},
                                       .KeyColumns = {COnlineDeviceModel::IP}},
        *m_onlineModel, this);
    ShowOnlineList(true);
    connect(m_onlineList, &CServerList::SignalSelectionChanged, this, &CNVRManage::UpdateButtonState);
    connect(m_ui->m_pTableViewFindu, &QAbstractItemView::doubleClicked, this, &CNVRManage::OnModifyNetInfo);
    connect(m_ui->m_pBtnAddToClient, &QPushButton::clicked, this, &CNVRManage::OnAddToClient);
    connect(m_ui->m_pBtnAddAll, &QPushButton::clicked, this, &CNVRManage::OnAddToClientAll);
    connect(m_ui->m_pBtnModifyNet, &QPushButton::clicked, this, &CNVRManage::OnModifyNetInfo);
    connect(m_ui->m_pBtnComeback, &QPushButton::clicked, this, &CNVRManage::OnComeback);
    connect(m_ui->m_pBtnRefreshFINDU, &QPushButton::clicked, this, &FINDU_SendInquiry);
    connect(m_ui->m_pBtnShowHideContent, &QPushButton::clicked, this,
        [this] { ShowOnlineList(m_ui->frame_2->isHidden()); });
}

void CNVRManage::LoadDevices()
{
    static_cast<CNVRDeviceMgrModel*>(m_model)->LoadDevices();
}

void CNVRManage::UpdateButtonState()
{
    CServerPage::UpdateButtonState();
    LDEVICE_LOGIN_INFO info;
    m_ui->m_pBtnRemoteCfg->setEnabled(MayConfigure(&info, Modexa::Silent));

    const qsizetype selected = m_onlineList->GetSelected().size();
    const bool manages = HasRight();
    m_ui->m_pBtnAddAll->setEnabled(manages);
    m_ui->m_pBtnAddToClient->setEnabled(manages && selected > 0);
    m_ui->m_pBtnModifyNet->setEnabled(manages && selected == 1);
    m_ui->m_pBtnComeback->setEnabled(manages && selected == 1);
}

std::unique_ptr<CAddServerDialog> CNVRManage::MakeDialog(bool modify, LDEVICE_LOGIN_INFO* info)
{
    return std::make_unique<CAddNvrServerDialog>(this, modify, CAddNvrServerDialog::AllModes, info);
}

void CNVRManage::WriteLog(Change change, const std::string& name)
{
    static constexpr int types[] = {OperationLogStruct::AddStorageServer, OperationLogStruct::ModifyStorageServer,
        OperationLogStruct::RemoveStorageServer};
    Controller().WriteStorageServerManageLog(types[int(change)], name);
}

// Of the one selected server, whose data it reads.
bool CNVRManage::MayConfigure(LDEVICE_LOGIN_INFO* info, Modexa::ShowNoPrivilegeWay way)
{
    return m_list->GetSelected().size() == 1 && m_model->GetDeviceInfo(m_list->GetChosen(), info)
        && Controller().CheckServerOperRight(Permission::DeviceParameterConfiguration, {}, info->serverId,
            Device::StorageServer, ConvertFromUnicode(info->nickName), this, way);
}

void CNVRManage::OnConfigBtn()
{
    LDEVICE_LOGIN_INFO info;
    if (MayConfigure(&info, Modexa::ShowNotice))
        Controller().ShowRemoteConfig(info.serverId, Device::StorageServer, this);
}

void CNVRManage::OnSignalMouseOn(const QModelIndex& index)
{
    if (!index.isValid() || (index == m_hovered && CToolTipForStatus::IsVisible()))
        return;
    CToolTipForStatus::HideText();
    m_hovered = index;
    if (int userID = -1; !CNVRDeviceMgrModel::GetUserID(index, userID))
        CToolTipForStatus::ShowText(QCursor::pos(), tr("Device is offline"), this);
}

void CNVRManage::ShowOnlineList(bool shown)
{
    m_ui->frame_2->setVisible(shown);
    m_ui->m_pTableViewFindu->setVisible(shown);
    m_ui->verticalLayout_3->setStretch(0, shown ? 2 : 1);
    m_ui->verticalLayout_3->setStretch(1, shown ? 1 : 0);
    m_ui->m_pBtnShowHideContent->setIcon(
        GetIcon(shown ? ":/Sentrel/Alarm/Images/Alarm/Hide.png" : ":/Sentrel/Alarm/Images/Alarm/Show.png"));
    m_ui->m_pBtnShowHideContent->setToolTip(shown ? tr("Hide") : tr("Show"));
}

void CNVRManage::showEvent(QShowEvent* event)
{
    CServerPage::showEvent(event);
    FINDU_Start_V30(&CNVRManage::OnlineDeviceCallBack, 0, this);
}

void CNVRManage::hideEvent(QHideEvent* event)
{
    CServerPage::hideEvent(event);
    FINDU_Stop(this);
    // A late report would leave a row that nobody removes when its device goes.
    QCoreApplication::removePostedEvents(this, CFinduEvent::EventType);
    m_onlineModel->Clear();
}

void CNVRManage::OnlineDeviceCallBack(const FoundDeviceStruct* device, void* user)
{
    if (auto event = device ? CFinduEvent::FromReport(*device) : nullptr)
        QCoreApplication::postEvent(static_cast<CNVRManage*>(user), event.release());
}

void CNVRManage::customEvent(QEvent* event)
{
    if (const auto* report = dynamic_cast<const CFinduEvent*>(event))
        m_onlineModel->Follow(*report);
}

// A copy: a report may remove the original at any time.
std::optional<OnlineDeviceInfo> CNVRManage::GetDeviceToChange()
{
    const QModelIndexList selected = m_onlineList->GetSelected();
    if (selected.size() != 1 || !RequireRight())
        return std::nullopt;
    return m_onlineModel->GetDevice(selected.first().row());
}

void CNVRManage::OnModifyNetInfo()
{
    const std::optional<OnlineDeviceInfo> device = GetDeviceToChange();
    if (!device)
        return;
    CFinduNetinfoDlg dialog(this, *device);
    dialog.exec();
    if (dialog.GetChangedDevice())
        m_onlineModel->UpdateOnlineDevice(*dialog.GetChangedDevice());
}

void CNVRManage::OnComeback()
{
    if (const std::optional<OnlineDeviceInfo> device = GetDeviceToChange())
        CFinduComebackDlg(this, *device).exec();
}

void CNVRManage::OnAddToClient()
{
    if (!RequireRight())
        return;
    QList<LDEVICE_LOGIN_INFO> devices;
    for (const QModelIndex& row : m_onlineList->GetSelected())
        devices.append(m_onlineModel->GetLoginInfo(row.row()));
    AddOnlineDevices(devices);
}

void CNVRManage::OnAddToClientAll()
{
    if (m_onlineModel->rowCount() == 0
        || !CWarningDlg::CheckMessageInfo(
            tr("Information"), tr("Are you sure you want to add all online devices?"), this, CWarningDlg::OpensOnYes))
        return;
    QList<LDEVICE_LOGIN_INFO> devices;
    for (int row = 0; row < m_onlineModel->rowCount(); ++row)
        devices.append(m_onlineModel->GetLoginInfo(row));
    AddOnlineDevices(devices);
}

void CNVRManage::AddOnlineDevices(const QList<LDEVICE_LOGIN_INFO>& devices)
{
    if (devices.isEmpty() || !RequireRoom())
        return;
    if (devices.size() == 1)
        return AddSingleServer(devices.first().address, QString::number(devices.first().port));
    AddWithOnePassword(devices);
}

void CNVRManage::AddSingleServer(const QString& address, const QString& port)
{
    LDEVICE_LOGIN_INFO info;
    CAddNvrServerDialog dialog(this, false, CAddNvrServerDialog::AddressOnly, &info);
    dialog.SetAddressAndPort(address, port);
    if (RunAddDialog(dialog))
        AddOne(info);
}

// Asks the operator for a user name and password for all these devices, unless a plug-in has left some for that.
void CNVRManage::AddWithOnePassword(QList<LDEVICE_LOGIN_INFO> devices)
{
    const CTemporaryDataManager& remembered = *CUiSingleton<CTemporaryDataManager>::Instance();
    LDEVICE_LOGIN_INFO account;
    account.userName = remembered.GetValue("Device/UserName").toString();
    account.password = remembered.GetValue("Device/Password").toString();
    if (account.userName.isEmpty() || account.password.isEmpty()) {
        CAddNvrServerDialog dialog(this, false, CAddNvrServerDialog::AddressOnly, &account);
        dialog.SetBatchMode();
        if (!RunAddDialog(dialog) || !RequireRoom())
            return;
    }
    for (LDEVICE_LOGIN_INFO& device : devices) {
        device.userName = account.userName;
        device.password = account.password;
    }
    AddMany(devices);
}
