/*
 * Turns a manager's devices into a tree of items and keeps it in line with them. A derived class
 * describes the wanted rows in ReadRows, mostly through DescribeDevice, which also enters each
 * described object in the lookup maps. UpdateRows then compares that description with the present
 * items and removes, inserts, moves or rewrites rows, so that an item lives as long as its id
 * stays under the same parent. Derived constructors must call UpdateRows themselves, once their
 * own fields are set, because ReadRows is pure virtual here.
 */
#include "platform/modexa/models/AbstractDeviceMgrModel.h"

#include "api/GuiThread.h"
#include "platform/modexa/models/ChannelItem.h"
#include "platform/modexa/models/SnapshotTaker.h"

namespace Modexa {

using namespace sentrel;

CAbstractDeviceMgrModel::CAbstractDeviceMgrModel(QObject* parent)
    : CStandardItemModel(parent)
    , m_update(*this, [this] { UpdateRows(); })
    , m_snapshots(std::make_unique<CSnapshotTaker>())
{
    setColumnCount(1);
    connect(m_snapshots.get(), &CSnapshotTaker::SignalTaken, this, &CAbstractDeviceMgrModel::OnSnapshotTaken);
}

CAbstractDeviceMgrModel::~CAbstractDeviceMgrModel() = default;

// Looks for the channel at every depth and stops at the first hit. The row may have gone while the
// picture was taken. An empty path is still a valid value, so writing it does not make
// CChannelItem ask again.
void CAbstractDeviceMgrModel::OnSnapshotTaken(ID channelID, const QString& path)
{
    const QModelIndexList rows =
        match(index(0, 0), ItemRole::ChannelKey, channelID.AsUnsigned(), 1, Qt::MatchExactly | Qt::MatchRecursive);
    if (!rows.isEmpty())
        setData(rows.first(), path, ItemRole::SnapshotPath);
}

static bool IsRow(const QStandardItem& item, const DeviceRow& row)
{
    // An item without this role would read as 0 and pass for a row whose id is 0, hence the check
    // for validity.
    const QVariant id = item.data(row.IdRole);
    return id.isValid() && id.toUInt() == row.Id.AsUnsigned();
}

// Touches only the text and the roles listed in Data, and only where the value differs. Roles that
// callers have added stay, and an unchanged row announces nothing.
static void WriteRow(QStandardItem& item, const DeviceRow& row)
{
    const auto write = [&](const QVariant& value, int role) {
        if (item.data(role) != value)
            item.setData(value, role);
    };
    write(row.Text, Qt::DisplayRole);
    for (const auto& [role, value] : row.Data)
        write(value, role);
}

// Builds the item with its whole subtree before it enters the model, so that observers get a
// complete row. Node type and id are written only here and stay fixed for the item's life. A
// channel must already be in m_channels to become a CChannelItem; otherwise it gets a plain item
// without pictures.
QStandardItem* CAbstractDeviceMgrModel::MakeItem(const DeviceRow& row)
{
    IAbstractChannel* channel = row.IdRole == ItemRole::ChannelKey ? GetChannel(row.Id) : nullptr;
    QStandardItem* item = channel ? new CChannelItem(*channel, *m_snapshots) : new QStandardItem;
    item->setEditable(false);
    if (row.NodeType != -1)
        item->setData(row.NodeType, ItemRole::NodeType);
    item->setData(row.Id.AsUnsigned(), row.IdRole);
    WriteRow(*item, row);
    for (const DeviceRow& child : row.Children)
        item->appendRow(MakeItem(child));
    return item;
}

// Brings the rows of one parent into line, one row at a time: observers look at the first row of a notice only.
void CAbstractDeviceMgrModel::UpdateChildren(QStandardItem& parent, const std::vector<DeviceRow>& rows)
{
    // Backwards, so that a removal does not shift the rows still to be checked.
    for (int index = parent.rowCount() - 1; index >= 0; --index) {
        const QStandardItem& item = *parent.child(index);
        if (std::none_of(rows.begin(), rows.end(), [&](const DeviceRow& row) { return IsRow(item, row); }))
            parent.removeRow(index);
    }
    // Rows before index are already right. With A, B, C present and C, A, D wanted, B has gone
    // above; C is then moved to 0, A is found at 1, and D is made at 2.
    for (int index = 0; index < static_cast<int>(rows.size()); ++index) {
        const DeviceRow& row = rows[index];
        int present = index;
        while (present < parent.rowCount() && !IsRow(*parent.child(present), row))
            ++present;
        if (present == parent.rowCount()) {
            parent.insertRow(index, MakeItem(row));
            continue;
        }
        // takeRow hands over the item without deleting it, so its children and the callers' roles
        // move along.
        if (present != index)
            parent.insertRow(index, parent.takeRow(present));
        QStandardItem& item = *parent.child(index);
        WriteRow(item, row);
        UpdateChildren(item, row.Children);
    }
}

void CAbstractDeviceMgrModel::UpdateRows()
{
    AssertGuiThread();
    // What was found until now stays so until its row is gone.
    const auto devices = std::move(m_devices);
    const auto channels = std::move(m_channels);
    const auto alarmInputs = std::move(m_alarmInputs);
    const auto decodeOutputs = std::move(m_decodeOutputs);
    // A moved-from map has no guaranteed content, and ReadRows must start with empty ones.
    m_devices.clear();
    m_channels.clear();
    m_alarmInputs.clear();
    m_decodeOutputs.clear();
    const std::vector<DeviceRow> rows = ReadRows();

    // For the change itself the maps hold old and new objects together: with devices 1 and 2
    // before and 2 and 3 now, all three are found until the rows are done, then only 2 and 3.
    // insert keeps an existing entry, so the newly read pointer wins for 2.
    const auto present = std::make_tuple(m_devices, m_channels, m_alarmInputs, m_decodeOutputs);
    m_devices.insert(devices.begin(), devices.end());
    m_channels.insert(channels.begin(), channels.end());
    m_alarmInputs.insert(alarmInputs.begin(), alarmInputs.end());
    m_decodeOutputs.insert(decodeOutputs.begin(), decodeOutputs.end());
    UpdateChildren(*invisibleRootItem(), rows);
    std::tie(m_devices, m_channels, m_alarmInputs, m_decodeOutputs) = present;
    emit SignalUpdated();
}

DeviceRow CAbstractDeviceMgrModel::DescribeElement(int nodeType, int idRole, ID id, const std::string& name)
{
    DeviceRow row;
    row.NodeType = nodeType;
    row.IdRole = idRole;
    row.Id = id;
    row.Text = QString::fromStdString(name);
    return row;
}

// For other categories the result is -1, and MakeItem then writes no node type.
static int NodeTypeOf(Device::DeviceCategory category)
{
    switch (category) {
    case Device::EncodingDevice:
        return ItemRole::EncodingDevice;
    case Device::DecodingDevice:
        return ItemRole::DecodingDevice;
    case Device::StorageServer:
        return ItemRole::StorageServer;
    case Device::CascadingServer:
        return ItemRole::CascadingServer;
    case Device::EncodeSubsystem:
        return ItemRole::EncodeSubsystem;
    case Device::DecodeSubsystem:
        return ItemRole::DecodeSubsystem;
    default:
        return -1;
    }
}

// Servers have id roles of their own, so a storage server 5 and a device 5 are not taken for the
// same row. Subsystems share DeviceId with the plain devices.
static int IdRoleOf(Device::DeviceCategory category)
{
    switch (category) {
    case Device::StorageServer:
        return ItemRole::StorageServerId;
    case Device::CascadingServer:
        return ItemRole::CascadingServerId;
    default:
        return ItemRole::DeviceId;
    }
}

// Call it from ReadRows only: it fills the maps that UpdateRows has just emptied. The bits in
// elements choose the children, so 3 means channels and alarm inputs; they follow in the order
// channels, decode outputs, alarm inputs.
DeviceRow CAbstractDeviceMgrModel::DescribeDevice(IAbstractDevice& device, int elements)
{
    const Device::DeviceCategory category = device.GetDeviceCategory();
    const bool subsystem = category == Device::EncodeSubsystem || category == Device::DecodeSubsystem;
    DeviceRow row = DescribeElement(NodeTypeOf(category), IdRoleOf(category), device.GetID(), device.GetName());
    row.Data = {{ItemRole::DeviceCategory, int(category)}};
    m_devices[device.GetID()] = &device;

    if (elements & Channels) {
        for (IAbstractChannel* channel : device.GetChannels()) {
            row.Children.push_back(DescribeElement(subsystem ? ItemRole::SubsystemChannel : ItemRole::DeviceChannel,
                ItemRole::ChannelKey, channel->GetChannelID(), channel->GetChannelName()));
            row.Children.back().Data = {
                {ItemRole::ChannelNo, channel->GetChannelNo()}, {ItemRole::ChannelType, channel->GetChannelType()}};
            m_channels[channel->GetChannelID()] = channel;
        }
    }
    if (elements & DecodeOutputs) {
        for (IAbstractDecodeOutput* output : device.GetDecodeOutputs()) {
            row.Children.push_back(
                DescribeElement(subsystem ? ItemRole::SubsystemDecodeOutput : ItemRole::DeviceDecodeOutput,
                    ItemRole::DecodeOutputKey, output->GetDecodeOutputID(), output->GetDecodeOutputName()));
            row.Children.back().Data = {{ItemRole::DecodeOutputNo, output->GetDecodeOutputNo()}};
            m_decodeOutputs[output->GetDecodeOutputID()] = output;
        }
    }
    if (elements & AlarmInputs) {
        for (IAbstractAlarmInput* input : device.GetAlarmInputs()) {
            row.Children.push_back(DescribeElement(ItemRole::DeviceAlarmInput, ItemRole::AlarmInputKey,
                input->GetAlarmInputID(), input->GetAlarmInputName()));
            m_alarmInputs[input->GetAlarmInputID()] = input;
        }
    }
    return row;
}

} // namespace Modexa
