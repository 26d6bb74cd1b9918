#pragma once

#include "api/Permission.h"

#include <vector>

// The table UserPermission: one row for each right of each user.
namespace sentrel::UserPermissionSession {

// False when the database could not be asked.
bool Query(std::vector<UserPermissionStruct>& permissions, int userID);
bool Insert(const std::vector<UserPermissionStruct>& permissions, int userID);
bool Delete(const std::vector<UserPermissionStruct>& permissions, int userID);
bool DeleteAll(int userID);

} // namespace sentrel::UserPermissionSession
