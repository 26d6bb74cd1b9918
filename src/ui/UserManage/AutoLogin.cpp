#include "ui/UserManage/AutoLogin.h"

#include "logical/System/SystemManager.h"
#include "platform/modexa/Client.h"

#include <QCoreApplication>

using namespace sentrel;

static CSystemConfig& Settings()
{
    return *Rivet::The<CSystemManager>().GetSystemConfig();
}

bool AutoLogin::IsOn()
{
    return Settings().GetEnableAutoLogin();
}

bool AutoLogin::MaySet(const CUser& user)
{
    return user.HasPermission(Permission::LocalParametersSettings, -1, -1, {});
}

void AutoLogin::Set(bool isOn, QWidget* parent)
{
    if (isOn == IsOn())
        return;
    Settings().SetEnableAutoLogin(isOn);
    if (Settings().Save())
        return;
    Settings().SetEnableAutoLogin(false); // as it is stored, or as the next save will store it
    Modexa::Notices().ShowFailure(
        QCoreApplication::translate("CUserLoginDialog", "The setting for the automatic login could not be saved."),
        parent);
}
