#include "platform/modexa/DeviceLoginWaitManager.h"

#include "api/ErrorCode.h"
#include "api/GuiThread.h"
#include "platform/modexa/Client.h"
#include "platform/toolkit/WaitWatcher.h"

namespace Modexa {

using namespace sentrel;

bool CDeviceLoginWaitManager::NoWaitLogin(ID deviceId, Device::DeviceCategory category)
{
    AssertGuiThread();
    m_device = nullptr;
    IAbstractDevice* device = Controller().GetIDeviceByID(deviceId, category);
    if (!device) {
        Rivet::Error::SetLastError({ErrorModule::Client, ErrorNo::Deleted});
        return false;
    }
    if (!device->Login(true) && Rivet::Error::GetLastError() != Rivet::Error::ErrorCode{0, ErrorNo::AlreadyLoggedIn})
        return false;
    m_device = device;
    return true;
}

int CDeviceLoginWaitManager::EmptyWaiteFunction()
{
    return m_device ? m_device->WaitForLogin() : -1;
}

void CDeviceLoginWaitManager::WaitForLogin()
{
    m_userID = EmptyWaiteFunction();
    m_error = Rivet::Error::GetLastError();
}

int CDeviceLoginWaitManager::LoginAndWait(
    ID deviceId, Device::DeviceCategory category, QWidget* parent, const QString& animation, const QString& text)
{
    if (!NoWaitLogin(deviceId, category))
        return -1;
    SentrelGUIToolkit::CWaitWatcher::RunAndWait(this, &CDeviceLoginWaitManager::WaitForLogin, parent, animation, text);
    if (m_userID == -1)
        Rivet::Error::SetLastError(m_error);
    return m_userID;
}

} // namespace Modexa
