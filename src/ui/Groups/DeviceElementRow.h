#pragma once

#include "api/Device.h"

#include <QModelIndex>

// The device of a row of a device model; null when it is gone, and for rows of other things.
sentrel::IAbstractDevice* FindDeviceOfRow(const QModelIndex& deviceRow);

// What a device model's row says of a channel, alarm input or decode output. Unlike an index it may be kept while the
// model changes.
struct DeviceElementRow {
    sentrel::IAbstractDevice* Device = nullptr; // stays usable after its deletion
    sentrel::ID Key;
    int ChannelNo = -1;
    QString Label; // the device's name and the element's

    static DeviceElementRow Read(const QModelIndex& elementRow);
    static std::vector<DeviceElementRow> ReadChildren(const QModelIndex& deviceRow);
    // From the device itself, whose rows follow only a moment after a login.
    static std::vector<DeviceElementRow> ReadChannels(sentrel::IAbstractDevice& device);
    static std::vector<DeviceElementRow> ReadAlarmInputs(sentrel::IAbstractDevice& device);
};
using DeviceElementRows = std::vector<DeviceElementRow>;
