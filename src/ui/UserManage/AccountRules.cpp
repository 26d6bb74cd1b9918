#include "ui/UserManage/AccountRules.h"

#include "logical/System/SystemManager.h"

using namespace sentrel;

namespace {

const CUser* GetSignedInUser()
{
    return Rivet::CSingleton<CSystemManager>::Instance()->GetUserConfig()->GetCurrentUser();
}

} // namespace

bool AccountRules::MayManage(int role)
{
    const CUser* user = GetSignedInUser();
    return user && user->GetRole() < role && user->HasPermission(Permission::UserManagement, -1, -1, {});
}

bool AccountRules::MayModify(const CUser& account)
{
    return &account == GetSignedInUser() || MayManage(account.GetRole());
}
