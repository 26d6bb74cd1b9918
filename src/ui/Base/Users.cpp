#include "ui/Base/Users.h"

#include "logical/System/SystemManager.h"
#include "platform/modexa/Client.h"

namespace Sentrel {

sentrel::CUserConfig& Users()
{
    return *Rivet::The<sentrel::CSystemManager>().GetUserConfig();
}

sentrel::CUser* SignedInUser()
{
    return Users().GetCurrentUser();
}

void TellIfRefused(bool areRightsChanged)
{
    if (!areRightsChanged)
        Modexa::ShowLastFailure({},
            QCoreApplication::translate("Sentrel::Users",
                "The rights on the cameras or devices could not be changed. Check them in Account Management."),
            nullptr);
}

} // namespace Sentrel
