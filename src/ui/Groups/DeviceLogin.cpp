#include "ui/Groups/DeviceLogin.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/DeviceLoginWaitManager.h"

bool EnsureLoggedIn(const sentrel::IAbstractDevice& device, const QString& headline, QWidget* parent)
{
    if (device.GetUserID() != -1)
        return true;
    Modexa::CDeviceLoginWaitManager login;
    if (login.LoginAndWait(device.GetID(), device.GetDeviceCategory(), parent, {}, QObject::tr("Processing...")) != -1)
        return true;
    Modexa::ShowLastFailure({}, headline, parent);
    return false;
}
