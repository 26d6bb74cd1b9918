#pragma once

#include "api/Device.h"
#include "platform/rivet/Error.h"

#include <QObject>

namespace Modexa {

// Starts a device's login and waits for it on another thread. One login at a time, also of different devices.
class CDeviceLoginWaitManager : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    // GUI thread; returns at once. False when the login cannot start. A device that is logged in counts as started.
    bool NoWaitLogin(sentrel::ID deviceId, sentrel::Device::DeviceCategory category);
    // Worker thread, while the GUI thread waits in a dialog: the device's user id, -1 on failure.
    int EmptyWaiteFunction();
    // Both behind a wait dialog. The reason of a failure is then the calling thread's last error.
    int LoginAndWait(sentrel::ID deviceId, sentrel::Device::DeviceCategory category, QWidget* parent,
        const QString& animation, const QString& text);

private:
    void WaitForLogin();

    sentrel::IAbstractDevice* m_device = nullptr; // null: the last start was refused
    int m_userID = -1;
    Rivet::Error::ErrorCode m_error;
};

} // namespace Modexa
