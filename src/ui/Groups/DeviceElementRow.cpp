/*
 * Turns the rows of a device model, or the elements of a device itself, into DeviceElementRow
 * values that no longer depend on model indexes. Rows are read through their item roles, and the
 * device is found from the parent row. Both ways give the same kind of label, device name first.
 */
#include "ui/Groups/DeviceElementRow.h"

#include "api/ItemRole.h"
#include "platform/modexa/Client.h"

sentrel::IAbstractDevice* FindDeviceOfRow(const QModelIndex& deviceRow)
{
    const QVariant id = deviceRow.data(ItemRole::DeviceId);
    if (!id.isValid())
        return nullptr;
    // The controller needs the category along with the ID to find the device.
    const auto category = sentrel::Device::DeviceCategory(deviceRow.data(ItemRole::DeviceCategory).toInt());
    return Modexa::Controller().GetIDeviceByID(id.toUInt(), category);
}

DeviceElementRow DeviceElementRow::Read(const QModelIndex& elementRow)
{
    DeviceElementRow row;
    row.Device = FindDeviceOfRow(elementRow.parent());
    // The three kinds keep their keys under different roles, and the one that is present is taken.
    // With none, Key stays as it was initialised.
    for (const int role : {ItemRole::ChannelKey, ItemRole::AlarmInputKey, ItemRole::DecodeOutputKey}) {
        if (const QVariant key = elementRow.data(role); key.isValid())
            row.Key = key.toUInt();
    }
    if (const QVariant number = elementRow.data(ItemRole::ChannelNo); number.isValid())
        row.ChannelNo = number.toInt();
    // Trimmed because either name may be missing, which would leave a space at one end.
    row.Label = (elementRow.parent().data().toString() + ' ' + elementRow.data().toString()).trimmed();
    return row;
}

DeviceElementRows DeviceElementRow::ReadChildren(const QModelIndex& deviceRow)
{
    DeviceElementRows rows;
    const QAbstractItemModel* model = deviceRow.model();
    // An invalid index has no model and gives an empty list.
    for (int row = 0; model && row < model->rowCount(deviceRow); ++row)
        rows.push_back(Read(model->index(row, 0, deviceRow)));
    return rows;
}

static QString LabelOf(const sentrel::IAbstractDevice& device, const std::string& elementName)
{
    return QString::fromStdString(device.GetName() + ' ' + elementName);
}

DeviceElementRows DeviceElementRow::ReadChannels(sentrel::IAbstractDevice& device)
{
    DeviceElementRows rows;
    for (const sentrel::IAbstractChannel* channel : device.GetChannels())
        rows.push_back(
            {&device, channel->GetChannelID(), channel->GetChannelNo(), LabelOf(device, channel->GetChannelName())});
    return rows;
}

DeviceElementRows DeviceElementRow::ReadAlarmInputs(sentrel::IAbstractDevice& device)
{
    DeviceElementRows rows;
    // ChannelNo is not named here and so keeps its -1.
    for (const sentrel::IAbstractAlarmInput* input : device.GetAlarmInputs())
        rows.push_back(
            {.Device = &device, .Key = input->GetAlarmInputID(), .Label = LabelOf(device, input->GetAlarmInputName())});
    return rows;
}
