#pragma once

#include "api/Device.h"
#include "api/Permission.h"
#include "platform/modexa/PublicClientController.h"

#include <QStandardItem>

// What the tools' tables of devices share.
namespace DeviceRows {

// The first column gets the box that ticks all rows.
void SetHeaders(QStandardItemModel& model, const QStringList& titles);

// The device's name with a check box.
QStandardItem* MakeItem(const sentrel::IAbstractDevice& device, bool ticked);

// Null when it has been deleted since.
sentrel::IAbstractDevice* FindDevice(const QStandardItem& item);

bool CheckRight(sentrel::Permission::Type right, const sentrel::IAbstractDevice& device, QWidget* widget,
    Modexa::ShowNoPrivilegeWay way);

// The device's name, a blank and the text.
QString About(const sentrel::IAbstractDevice& device, const QString& text);

} // namespace DeviceRows
