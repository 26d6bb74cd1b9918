#pragma once

#include "api/Permission.h"

#include <QString>

#include <vector>

// The texts for roles and rights.
class CUserCom {
public:
    // Empty for what is no role or right.
    static QString GetUserTypeText(int role);
    static QString GetPermissionText(sentrel::Permission::Type kind);
    static sentrel::Permission::Type GetPermissionType(const QString& text);
};

// The rights that a role can hold, in the order in which they are shown.
std::vector<sentrel::Permission::Type> GetRolePermissionTypes(int role);
