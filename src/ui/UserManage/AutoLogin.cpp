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
    Settings().SetEnableAutoLogin(false); // so it is stored, or will be by the next save
    Modexa::Notices().ShowFailure(
        QCoreApplication::translate("CUserLoginDialog", "The setting for the automatic login could not be saved."),
        parent);
}
