#pragma once

#include "ui/Groups/DeviceElementRow.h"

#include <QCoreApplication>

class QWidget;

// A fisheye camera works only with all channels of its device.
class CFisheyeImport {
    Q_DECLARE_TR_FUNCTIONS(CFisheyeImport)

public:
    // Asks the devices about the channels; with fisheye channels among them, asks the operator whether their devices
    // shall be imported whole, and does so. Gives the channels that are left to import.
    static DeviceElementRows OfferWholeDevices(DeviceElementRows channels, QWidget* parent);
};
