#include "devices/DevicePage.h"

#include "api/ItemRole.h"
#include "devices/AddDeviceDialog.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Text.h"
#include "platform/toolkit/Validators.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui_DevicePage.h"

#include <QHeaderView>
#include <QShortcut>

namespace sentrel {

using SentrelGUIToolkit::ConvertToUnicode;

CDevicePage::CDevicePage(CDeviceManager& manager, const QString& kindName)
    : m_manager(manager)
    , m_kindName(kindName)
    , m_ui(std::make_unique<Ui::DevicePage>())
    , m_model(manager)
{
    m_ui->setupUi(this);
    SetUpTable();
    m_ui->m_pLineEditSearch->setValidator(new SentrelGUIToolkit::CRegExpValidator(32, this));
    connect(m_ui->m_pLineEditSearch, &SentrelGUIToolkit::CFilterLineEdit::SignalFilterChanged, this,
        &CDevicePage::OnSearch);
    for (const QPushButton* button : {m_ui->m_pBtnAdd, m_ui->m_pBtnAddFirst})
        connect(button, &QPushButton::clicked, this, &CDevicePage::OnAdd);
    connect(m_ui->m_pBtnModify, &QPushButton::clicked, this, &CDevicePage::OnModify);
    connect(m_ui->m_pBtnDel, &QPushButton::clicked, this, &CDevicePage::OnDelete);
    connect(m_ui->m_pBtnLogin, &QPushButton::clicked, this, &CDevicePage::OnLogin);
    connect(m_ui->m_pBtnRemoteCfg, &QPushButton::clicked, this, &CDevicePage::OnRemoteConfig);
    connect(&m_model, &CDeviceListModel::SignalUpdated, this, &CDevicePage::OnUpdated);
    connect(&m_model, &CDeviceListModel::SignalLoginsFailed, this, &CDevicePage::OnLoginsFailed);
    OnUpdated();
    m_ui->m_pTableView->setCurrentIndex(m_proxy.index(0, 0));
}

CDevicePage::~CDevicePage()
{
    // The view looks at the models when it goes, and they go first.
    m_ui->m_pTableView->setModel(nullptr);
}

void CDevicePage::SetUpTable()
{
    SentrelGUIToolkit::CTableView& table = *m_ui->m_pTableView;
    m_proxy.setSourceModel(&m_model);
    m_proxy.setSortRole(ItemRole::SortKey);
    table.setModel(&m_proxy);
    table.setSelectionMode(QAbstractItemView::ExtendedSelection);
    table.setSortingEnabled(true);
    table.sortByColumn(CDeviceListModel::NickName, Qt::AscendingOrder);
    // The status has the rest: why a device is off line takes a sentence.
    table.setColumnWidth(CDeviceListModel::NickName, 180);
    for (const int column : {CDeviceListModel::Address, CDeviceListModel::SerialNo})
        table.header()->setSectionResizeMode(column, QHeaderView::ResizeToContents);

    connect(table.selectionModel(), &QItemSelectionModel::selectionChanged, this, &CDevicePage::UpdateButtonState);
    connect(&table, &QAbstractItemView::activated, this, &CDevicePage::OnModify);
    const auto addKey = [&](QKeySequence key, void (CDevicePage::*slot)()) {
        connect(new QShortcut(key, &table, nullptr, nullptr, Qt::WidgetShortcut), &QShortcut::activated, this, slot);
    };
    addKey(Qt::Key_Delete, &CDevicePage::OnDelete);
    addKey(Qt::Key_F5, &CDevicePage::OnLogin);
}

void CDevicePage::ShowDevices()
{
    ShowSubsystemsOf(ID());
}

void CDevicePage::ShowSubsystemsOf(ID serverID)
{
    if (m_serverID == serverID)
        return;
    m_serverID = serverID;
    m_model.ShowSubsystemsOf(serverID);
    m_ui->m_pTableView->setCurrentIndex(m_proxy.index(0, 0));
}

bool CDevicePage::MayManage(int way)
{
    return Modexa::Controller().CheckOtherOperRight(
        m_manager.GetKind().ManagementRight, this, static_cast<Modexa::ShowNoPrivilegeWay>(way));
}

bool CDevicePage::CanChangeList() const
{
    return m_serverID == -1;
}

std::vector<IAbstractDevice*> CDevicePage::GetSelected() const
{
    return m_model.GetDevices(m_ui->m_pTableView->selectionModel()->selectedRows());
}

void CDevicePage::SelectDevice(ID deviceID)
{
    const QModelIndexList rows =
        m_proxy.match(m_proxy.index(0, 0), ItemRole::SecondValue, deviceID.AsUnsigned(), 1, Qt::MatchExactly);
    if (!rows.isEmpty())
        m_ui->m_pTableView->setCurrentIndex(rows.first());
}

void CDevicePage::UpdateButtonState()
{
    if (!Modexa::FindController())
        return; // the program ends
    const std::vector<IAbstractDevice*> selected = GetSelected();
    const bool manages = CanChangeList() && MayManage(Modexa::Silent);
    m_ui->m_pBtnAdd->setEnabled(manages);
    m_ui->m_pBtnAddFirst->setEnabled(manages);
    m_ui->m_pBtnModify->setEnabled(manages && selected.size() == 1);
    m_ui->m_pBtnDel->setEnabled(manages && !selected.empty());
    m_ui->m_pBtnLogin->setEnabled(std::any_of(
        selected.begin(), selected.end(), [](const IAbstractDevice* device) { return device->GetUserID() == -1; }));
    m_ui->m_pBtnRemoteCfg->setEnabled(selected.size() == 1
        && Modexa::Controller().CheckServerOperRight(Permission::DeviceParameterConfiguration, m_manager.GetPID(),
            selected.front()->GetID(), selected.front()->GetDeviceCategory(), selected.front()->GetName(), this,
            Modexa::Silent));
}

void CDevicePage::OnUpdated()
{
    const IAbstractDevice* server = m_manager.FindDevice(m_serverID, Device::CascadingServer);
    m_ui->m_pLabelTitle->setText(
        QString("%1 (%2)").arg(server ? ConvertToUnicode(server->GetName()) : m_kindName).arg(m_model.rowCount()));
    if (m_added != -1)
        SelectDevice(std::exchange(m_added, ID()));
    UpdateEmptyPage();
    UpdateButtonState();
}

// What stands in place of a table without rows.
void CDevicePage::UpdateEmptyPage()
{
    const bool empty = m_proxy.rowCount() == 0;
    m_ui->m_pStack->setCurrentWidget(empty ? m_ui->m_pPageEmpty : m_ui->m_pPageList);
    if (!empty)
        return;
    const bool searching = m_model.rowCount() > 0;
    m_ui->m_pLabelEmpty->setText(searching ? tr("Nothing found")
            : CanChangeList()              ? tr("No devices yet")
                                           : tr("No subsystems"));
    m_ui->m_pLabelHint->setText(searching ? tr("No row contains \"%1\".").arg(m_ui->m_pLineEditSearch->text().trimmed())
            : CanChangeList()             ? tr("Add the first one with its address, user name and password.")
                                          : tr("They appear when the server is logged in."));
    m_ui->m_pBtnAddFirst->setVisible(!searching && CanChangeList());
}

void CDevicePage::OnSearch(const QString& text)
{
    m_proxy.SetCoustomFilter(
        QRegularExpression(QRegularExpression::escape(text.trimmed()), QRegularExpression::CaseInsensitiveOption));
    m_ui->m_pTableView->setCurrentIndex(m_proxy.index(0, 0));
    UpdateEmptyPage();
}

// Null adds a device.
bool CDevicePage::Store(IAbstractDevice* device, const std::string& name, const LoginParamStruct& login)
{
    if (!MayManage(Modexa::ShowNotice)) // it may have ended while the dialog was open
        return false;
    const DeviceKind& kind = m_manager.GetKind();
    const bool isNew = !device;
    const bool isLoginChanged = !isNew && device->GetLoginParam() != login;
    if (isNew)
        device = m_manager.AddDevice(name, login);
    if (!device || (!isNew && !m_manager.ModifyDevice(device->GetID(), name, login))) {
        Modexa::ShowLastFailure(
            ConvertToUnicode(name), isNew ? tr("The device was not added.") : tr("The device was not changed."), this);
        return false;
    }
    Modexa::Controller().WriteServerOperLog(isNew ? kind.AddLog : kind.ModifyLog, name, kind.Category);
    if (isNew)
        m_model.StartLogin(*device);
    m_added = device->GetID();
    if (isLoginChanged)
        NameOutdatedCameras(*device);
    return true;
}

// Names the cameras whose storage server still has the device's former login. It fetches their pictures from the device
// by itself.
void CDevicePage::NameOutdatedCameras(const IAbstractDevice& device)
{
    const PluginServices& services = Modexa::Controller().GetServices();
    QStringList names;
    for (const IAbstractChannel* channel : device.GetChannels()) {
        const ICamera* camera = services.GroupManager->GetICameraByChannel(channel->GetChannelID(), m_manager.GetPID());
        if (camera && services.StorageServerManager->GetIStorageServer(channel->GetStorageServerID()))
            names << ConvertToUnicode(camera->GetName());
    }
    if (!names.isEmpty())
        Modexa::Notices().ShowInfoAtRightBottomANDAddEvent(
            tr("The storage server of these cameras may still have their former address or login, and then doesn't "
               "record them. Choose each in \"Record Schedule\" and press \"Save\" to correct that.")
                + '\n' + names.join(", "),
            this);
}

void CDevicePage::OnAdd()
{
    if (!CanChangeList() || !MayManage(Modexa::ShowNotice))
        return;
    CAddDeviceDialog dialog(
        [this](const std::string& name, const LoginParamStruct& login) { return Store(nullptr, name, login); }, this);
    dialog.SetTitle(tr("Add Device"));
    dialog.SetConfirmBtnText(tr("Add"));
    dialog.exec();
}

void CDevicePage::OnModify()
{
    const std::vector<IAbstractDevice*> selected = GetSelected();
    if (selected.size() != 1 || !CanChangeList() || !MayManage(Modexa::ShowNotice))
        return;
    IAbstractDevice* device = selected.front();
    CAddDeviceDialog dialog(
        [&](const std::string& name, const LoginParamStruct& login) { return Store(device, name, login); }, this);
    dialog.SetTitle(tr("Modify Device"));
    dialog.SetConfirmBtnText(tr("Save"));
    dialog.SetDevice(*device);
    dialog.exec();
}

void CDevicePage::OnDelete()
{
    const std::vector<IAbstractDevice*> selected = GetSelected();
    if (selected.empty() || !CanChangeList() || !MayManage(Modexa::ShowNotice))
        return;
    const QString question = selected.size() == 1
        ? tr("Delete \"%1\"?").arg(ConvertToUnicode(selected.front()->GetName()))
        : tr("Delete the %1 selected devices?").arg(selected.size());
    if (!SentrelGUIToolkit::CWarningDlg::CheckMessageInfo(tr("Delete Device"), question, this)
        || !MayManage(Modexa::ShowNotice))
        return;
    const DeviceKind& kind = m_manager.GetKind();
    std::vector<ID> ids;
    std::vector<std::string> present; // the others have gone under the question
    for (const IAbstractDevice* device : selected) {
        ids.push_back(device->GetID());
        if (m_manager.FindDevice(device->GetID(), kind.Category))
            present.push_back(device->GetName());
    }
    if (!m_manager.DeleteDevices(ids)) {
        const bool isOne = selected.size() == 1;
        Modexa::ShowLastFailure(isOne ? ConvertToUnicode(selected.front()->GetName()) : QString(),
            isOne ? tr("The device was not deleted.") : tr("The devices were not deleted."), this);
        return;
    }
    for (const std::string& name : present)
        Modexa::Controller().WriteServerOperLog(kind.DeleteLog, name, kind.Category);
}

void CDevicePage::OnLogin()
{
    for (IAbstractDevice* device : GetSelected()) {
        if (device->GetUserID() == -1)
            m_model.StartLogin(*device);
    }
}

// The rows tell why each is off line. They may have told it before, and then show nothing new.
void CDevicePage::OnLoginsFailed(const std::vector<const IAbstractDevice*>& devices)
{
    const IAbstractDevice& first = *devices.front();
    if (devices.size() == 1)
        Modexa::Notices().ShowLastErrorInfo(
            m_model.GetOfflineReason(first), ConvertToUnicode(first.GetName()), tr("The login failed."), this);
    else
        Modexa::Notices().ShowFailure(tr("%1 devices could not be logged in.").arg(devices.size()), this);
}

void CDevicePage::OnRemoteConfig()
{
    const std::vector<IAbstractDevice*> selected = GetSelected();
    if (selected.size() != 1)
        return;
    const IAbstractDevice& device = *selected.front();
    if (Modexa::Controller().CheckServerOperRight(Permission::DeviceParameterConfiguration, m_manager.GetPID(),
            device.GetID(), device.GetDeviceCategory(), device.GetName(), this, Modexa::ShowNotice))
        Modexa::Controller().ShowRemoteConfig(device.GetID(), device.GetDeviceCategory(), this);
}

} // namespace sentrel
