/*
 * Makes the check-box rows for tables of devices and finds the device of a row again. MakeItem
 * stores id and category in the item and FindDevice looks the device up by them, so a row holds no
 * pointer that could dangle after a deletion.
 */
#include "ui/AlarmTools/DeviceRows.h"

#include "api/ItemRole.h"
#include "platform/modexa/Client.h"

namespace DeviceRows {

void SetHeaders(QStandardItemModel& model, const QStringList& titles)
{
    model.setHorizontalHeaderLabels(titles);
    // The labels have to be set first, because they create the header items that are aligned here.
    for (int column = 0; column < titles.size(); ++column)
        model.horizontalHeaderItem(column)->setTextAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    model.setHeaderData(0, Qt::Horizontal, Qt::Unchecked, Qt::CheckStateRole);
    model.setHeaderData(0, Qt::Horizontal, true, ItemRole::HeaderCheckable);
}

QStandardItem* MakeItem(const sentrel::IAbstractDevice& device, bool ticked)
{
    // The item has no owner until the caller puts it into a model.
    auto* item = new QStandardItem(QString::fromStdString(device.GetName()));
    item->setEditable(false);
    item->setCheckable(true);
    item->setCheckState(ticked ? Qt::Checked : Qt::Unchecked);
    // FindDevice reads these two back as an unsigned and a signed number, so a change of type or
    // role must be made in both places.
    item->setData(device.GetID().AsUnsigned(), ItemRole::DeviceId);
    item->setData(int(device.GetDeviceCategory()), ItemRole::DeviceCategory);
    return item;
}

sentrel::IAbstractDevice* FindDevice(const QStandardItem& item)
{
    return Modexa::Controller().GetIDeviceByID(item.data(ItemRole::DeviceId).toUInt(),
        sentrel::Device::DeviceCategory(item.data(ItemRole::DeviceCategory).toInt()));
}

bool CheckRight(sentrel::Permission::Type right, const sentrel::IAbstractDevice& device, QWidget* widget,
    Modexa::ShowNoPrivilegeWay way)
{
    return Modexa::Controller().CheckServerOperRight(
        right, device.GetPID(), device.GetID(), device.GetDeviceCategory(), device.GetName(), widget, way);
}

QString About(const sentrel::IAbstractDevice& device, const QString& text)
{
    return QString::fromStdString(device.GetName()) + u' ' + text;
}

} // namespace DeviceRows
