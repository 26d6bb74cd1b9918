/*
 * Fills the device table from the manager and brings it up to date after each notice that concerns
 * a device. Most of the work is a comparison: UpdateRows reads the present devices, drops and
 * inserts rows until they match, then rewrites the cells that differ. Logins started through
 * StartLogin are tracked until their end is reported, so that the failed ones can be announced
 * together. That bookkeeping has no lock and relies on running in the model's own thread.
 */
#include "devices/DeviceListModel.h"

#include "api/ItemRole.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/Text.h"

namespace sentrel {

using SentrelGUIToolkit::ConvertToUnicode;

CDeviceListModel::CDeviceListModel(CDeviceManager& manager, QObject* parent)
    : CStandardItemModel(parent)
    , m_manager(manager)
    , m_update(*this, [this] { UpdateRows(); })
{
    setHorizontalHeaderLabels({tr("Nick Name"), tr("IP"), tr("Serial No."), tr("Net Status")});
    for (int column = 0; column < ColumnCount; ++column)
        setHeaderData(column, Qt::Horizontal, int(Qt::AlignLeft | Qt::AlignVCenter), Qt::TextAlignmentRole);
    // Registered before the first reading, so that a change in between still leads to an update.
    m_manager.AddObserver(this);
    UpdateRows();
}

CDeviceListModel::~CDeviceListModel()
{
    m_manager.RemoveObserver(this);
}

void CDeviceListModel::ShowSubsystemsOf(ID serverID)
{
    m_serverID = serverID;
    UpdateRows();
}

void CDeviceListModel::UpdateDeviceManagerState(const Param& param)
{
    if (param.Type == LoggedIn || param.Type == LoginFailed || param.Type == DeviceDeleted) {
        // The queued call runs in the model's thread, whichever thread brings the notice, and Qt
        // drops it if the model is destroyed first.
        QMetaObject::invokeMethod(
            this, [this, id = param.DeviceID, failed = param.Type == LoginFailed] { OnLoginEnded(id, failed); },
            Qt::QueuedConnection);
    } else if (param.Type < ElementAdded) {
        m_update.Request();
    }
}

void CDeviceListModel::OnLoginEnded(ID deviceID, bool failed)
{
    m_update.Request();
    // Logins that StartLogin didn't begin aren't in the map and yield an empty node. A deleted
    // device ends its login without counting as failed.
    const auto login = m_loggingIn.extract(deviceID);
    if (login && failed)
        m_failedLogins.push_back(login.mapped());
    // If A, B and C were started, A fails, B succeeds and C fails, the signal comes once, after C,
    // with A and C. The list is emptied before the slots run, so a login started from a slot
    // begins a new one.
    if (m_loggingIn.empty() && !m_failedLogins.empty())
        emit SignalLoginsFailed(std::exchange(m_failedLogins, {}));
}

std::vector<IAbstractDevice*> CDeviceListModel::ReadDevices() const
{
    if (m_serverID == -1)
        return m_manager.GetDevices(m_manager.GetKind().Category);
    std::vector<IAbstractDevice*> subsystems;
    if (const IAbstractDevice* server = m_manager.FindDevice(m_serverID, Device::CascadingServer)) {
        subsystems = server->GetEncodeSubsystems();
        const auto decoding = server->GetDecodeSubsystems();
        subsystems.insert(subsystems.end(), decoding.begin(), decoding.end());
    }
    return subsystems;
}

// Several cells of one row give one id. The result has the order of ReadDevices, not that of the
// selection.
std::vector<IAbstractDevice*> CDeviceListModel::GetDevices(const QModelIndexList& rows) const
{
    std::set<unsigned> ids;
    for (const QModelIndex& row : rows)
        ids.insert(row.data(ItemRole::SecondValue).toUInt());
    std::vector<IAbstractDevice*> devices = ReadDevices();
    std::erase_if(devices, [&](const IAbstractDevice* device) { return !ids.contains(device->GetID().AsUnsigned()); });
    return devices;
}

void CDeviceListModel::StartLogin(IAbstractDevice& device)
{
    // The end of the login arrives by a queued call, so it can't be handled before this entry is
    // made, however fast the login is.
    if (device.Login(true))
        m_loggingIn[device.GetID()] = &device;
    m_update.Request();
}

// Row by row, so that selection and scroll position stay.
void CDeviceListModel::UpdateRows()
{
    const std::vector<IAbstractDevice*> devices = ReadDevices();
    const auto isRowOf = [this](int row, const IAbstractDevice* device) {
        return item(row)->data(ItemRole::SecondValue).toUInt() == device->GetID().AsUnsigned();
    };
    for (int row = rowCount() - 1; row >= 0; --row) {
        if (std::none_of(devices.begin(), devices.end(), [&](const auto* device) { return isRowOf(row, device); }))
            removeRow(row);
    }
    // A row that doesn't match means a new device, since rows of absent ones are gone. This needs
    // a steady order: if rows A, B met devices B, A, then B would get a second row.
    for (int row = 0; row < int(devices.size()); ++row) {
        if (row == rowCount() || !isRowOf(row, devices[row])) {
            QList<QStandardItem*> cells;
            for (int column = 0; column < ColumnCount; ++column) {
                cells.append(new QStandardItem);
                cells.last()->setEditable(false);
                cells.last()->setData(devices[row]->GetID().AsUnsigned(), ItemRole::SecondValue);
            }
            insertRow(row, cells);
        }
        // Kept rows are written too, since a name or status may have changed. New cells must be in
        // the model first, because Write looks them up there.
        WriteRow(row, *devices[row]);
    }
    emit SignalUpdated();
}

void CDeviceListModel::Write(int row, int column, const QVariant& value, int role)
{
    if (item(row, column)->data(role) != value)
        item(row, column)->setData(value, role);
}

void CDeviceListModel::WriteRow(int row, const IAbstractDevice& device)
{
    const QString name = ConvertToUnicode(device.GetName());
    // The cast holds because the manager creates its devices as CDevice.
    const QString address = ConvertToUnicode(static_cast<const CDevice&>(device).GetAddress());
    const QString serialNo = ConvertToUnicode(device.GetSN());
    Write(row, NickName, name, Qt::DisplayRole);
    Write(row, NickName, name.toCaseFolded(), ItemRole::SortKey);
    Write(row, Address, address, Qt::DisplayRole);
    Write(row, Address, SentrelGUIToolkit::IPToFullString(address), ItemRole::SortKey);
    Write(row, SerialNo, serialNo, Qt::DisplayRole);
    Write(row, SerialNo, serialNo, ItemRole::SortKey);
    WriteStatus(row, device);
}

// Empty while none is known.
QString CDeviceListModel::GetOfflineReason(const IAbstractDevice& device) const
{
    int kind = 0, code = 0;
    device.GetLoginFailure(kind, code);
    if (code == 0)
        return {};
    const auto* controller = Modexa::FindController();
    return controller ? controller->GetErrorInfoForOffLineByCode(kind, code) : tr("Offline");
}

void CDeviceListModel::WriteStatus(int row, const IAbstractDevice& device)
{
    const bool online = device.GetUserID() != -1;
    // While a started login runs, the reason for an earlier failure is held back, so the row says
    // "Connecting..." instead.
    const QString reason = online || m_loggingIn.contains(device.GetID()) ? QString() : GetOfflineReason(device);
    const bool failed = !reason.isEmpty();
    const QString text = online ? tr("Online") : failed ? reason : tr("Connecting...");

    static const QString icons = ":/Sentrel/Icon/Images/Public/Icon/";
    const QString icon = online ? "NetworkAbnormal.png" : failed ? "NetworkOffline.png" : "Fresh.png";
    // QIcon has no comparison, so the icon's file name is kept in the cell to tell whether it
    // changed.
    if (item(row, NetStatus)->data(ItemRole::Value) != icon) {
        item(row, NetStatus)->setData(icon, ItemRole::Value);
        if (!m_icons.contains(icon))
            m_icons.insert(icon, QIcon(icons + icon));
        item(row, NetStatus)->setIcon(m_icons[icon]);
    }
    Write(row, NetStatus, text, Qt::DisplayRole);
    Write(row, NetStatus, failed ? text : QString(), Qt::ToolTipRole);
    // Ascending order puts the devices that aren't online first.
    Write(row, NetStatus, online ? "2" : "1", ItemRole::SortKey);
}

} // namespace sentrel
