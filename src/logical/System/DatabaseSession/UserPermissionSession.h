#pragma once

#include "api/Permission.h"

#include <vector>

// The table UserPermission: one row for each right of each user.
namespace sentrel::UserPermissionSession {

std::vector<UserPermissionStruct> Query(int userID);
bool Exists(const UserPermissionStruct& permission, int userID);
bool Replace(const std::vector<UserPermissionStruct>& permissions, int userID);

bool GrantCameraToAdministrators(int cameraID);
bool DeleteCameraPermissions(int cameraID);
bool GrantDeviceToAdministrators(int iparam, int iparam2, const std::string& sparam);
bool DeleteDevicePermissions(int iparam, int iparam2, const std::string& sparam);

} // namespace sentrel::UserPermissionSession
