#include "ui/Base/Users.h"

#include "logical/System/SystemManager.h"

namespace Sentrel {

sentrel::CUserConfig& Users()
{
    return *Rivet::CSingleton<sentrel::CSystemManager>::Instance()->GetUserConfig();
}

sentrel::CUser* SignedInUser()
{
    return Users().GetCurrentUser();
}

} // namespace Sentrel
