#include "ui/UserManage/AccountRights.h"

#include "ui/Base/Users.h"

using namespace sentrel;

bool AccountRights::MayManage(int role)
{
    const CUser* user = Sentrel::SignedInUser();
    return user && user->GetRole() < role && user->HasPermission(Permission::UserManagement, -1, -1, {});
}

bool AccountRights::MayModify(const CUser& account)
{
    return &account == Sentrel::SignedInUser() || MayManage(account.GetRole());
}

bool AccountRights::MayGrant(const UserPermissionStruct& right)
{
    return Sentrel::Users().HasPermission(right.PermissionType, right.IParam, right.IParam2, right.SParam);
}
