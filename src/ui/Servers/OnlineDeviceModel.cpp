#include "ui/Servers/OnlineDeviceModel.h"

#include "api/ItemRole.h"
#include "platform/toolkit/Text.h"
#include "ui/Servers/FinduEvent.h"
#include "ui/Servers/NVRDeviceMgrModel.h"

using Findu::SetText;
using Findu::TextOf;
using SentrelGUIToolkit::ConvertToUnicode;

// Only storage servers are listed.
static bool IsUnsupportedDeviceType(std::uint32_t typeCode)
{
    return typeCode != 0x9F00 && (typeCode < 0xA0F0 || typeCode > 0xA0F7);
}

static bool IsDeviceAdded(const OnlineDeviceInfo& device, const QList<LDEVICE_LOGIN_INFO>& managed)
{
    const QString address = ConvertToUnicode(TextOf(device.address));
    const QString serialNo = ConvertToUnicode(TextOf(device.serialNo));
    return std::ranges::any_of(managed, [&](const LDEVICE_LOGIN_INFO& server) {
        // A server that has never logged in has neither.
        return (!address.isEmpty() && server.address == address && server.port == device.port)
            || (!serialNo.isEmpty() && server.extraText == serialNo);
    });
}

COnlineDeviceModel::COnlineDeviceModel(QObject* parent)
    : CServerTableModel(
          {tr("IP"), tr("Device Type"), tr("Port"), tr("Serial No."), tr("Start Time"), tr("Be Added")}, parent)
{
}

void COnlineDeviceModel::Follow(const CFinduEvent& report)
{
    const OnlineDeviceInfo& device = report.GetDeviceInfo();
    if (report.GetKind() == CFinduEvent::OffLine)
        RemoveOnlineDevice(device);
    else if (IsUnsupportedDeviceType(device.typeCode))
        return;
    else if (report.GetKind() == CFinduEvent::Changed)
        UpdateOnlineDevice(device);
    else
        AddOnlineDevice(device);
}

int COnlineDeviceModel::FindRow(const OnlineDeviceInfo& device) const
{
    const auto found = std::ranges::find(
        m_devices, TextOf(device.serialNo), [](const OnlineDeviceInfo& listed) { return TextOf(listed.serialNo); });
    return found == m_devices.end() ? -1 : int(found - m_devices.begin());
}

void COnlineDeviceModel::AddOnlineDevice(const OnlineDeviceInfo& device)
{
    if (FindRow(device) != -1)
        return;
    const Row row = MakeRow();
    SetOnlineRow(row, device);
    m_devices.push_back(device);
    appendRow(row);
}

void COnlineDeviceModel::UpdateOnlineDevice(const OnlineDeviceInfo& device)
{
    const int row = FindRow(device);
    if (row == -1)
        return;
    OnlineDeviceInfo& listed = m_devices[row];
    SetText(listed.address, TextOf(device.address));
    SetText(listed.mask, TextOf(device.mask));
    SetText(listed.gateway, TextOf(device.gateway));
    SetText(listed.startTime, TextOf(device.startTime));
    listed.port = device.port;
    SetOnlineRow(GetRow(row), device);
}

void COnlineDeviceModel::RemoveOnlineDevice(const OnlineDeviceInfo& device)
{
    const int row = FindRow(device);
    if (row == -1)
        return;
    removeRow(row);
    m_devices.erase(m_devices.begin() + row);
}

void COnlineDeviceModel::Clear()
{
    removeRows(0, rowCount());
    m_devices.clear();
}

void COnlineDeviceModel::SetOnlineRow(const Row& row, const OnlineDeviceInfo& device)
{
    const QString port = QString::number(device.port);
    const QString serialNo = ConvertToUnicode(TextOf(device.serialNo));
    SetAddress(*row[IP], ConvertToUnicode(TextOf(device.address)));
    row[IP]->setData(port, ItemRole::OnlinePort);
    row[DeviceType]->setText(ConvertToUnicode(TextOf(device.typeText)));
    row[Port]->setText(port);
    row[SerialNo]->setText(serialNo);
    row[SerialNo]->setData(serialNo, ItemRole::OnlineSerialNo);
    row[StartTime]->setText(ConvertToUnicode(TextOf(device.startTime)));
    SetAddedState(row, IsDeviceAdded(device, sentrel::CNVRDeviceMgrModel::GetDeviceList()));
}

void COnlineDeviceModel::SetAddedState(const Row& row, bool added)
{
    row[BeAdded]->setText(added ? tr("Yes") : tr("No"));
    row[SerialNo]->setData(added, ItemRole::Value);
}

void COnlineDeviceModel::UpdateAddedState()
{
    const QList<LDEVICE_LOGIN_INFO> managed = sentrel::CNVRDeviceMgrModel::GetDeviceList();
    for (int row = 0; row < rowCount(); ++row)
        SetAddedState(GetRow(row), IsDeviceAdded(m_devices[row], managed));
}

LDEVICE_LOGIN_INFO COnlineDeviceModel::GetLoginInfo(int row) const
{
    LDEVICE_LOGIN_INFO info;
    info.nickName = info.address = item(row, IP)->text();
    info.port = item(row, IP)->data(ItemRole::OnlinePort).toString().toUShort();
    return info;
}
