#pragma once

#include "api/Permission.h"

namespace sentrel {
class CUser;
}

// What the signed-in user may do to other accounts.
namespace AccountRights {

// Make, change and delete accounts of this role, and give them rights: with the right to manage users, for lower roles.
bool MayManage(int role);
// Besides, everybody may change their own password.
bool MayModify(const sentrel::CUser& account);
// Nobody gives or takes a right that they don't hold themselves.
bool MayGrant(const sentrel::UserPermissionStruct& right);

} // namespace AccountRights
