#pragma once

#include "api/SystemConfig.h"

// The table User. Names and passwords are Base64.
namespace sentrel::UserSession {

std::vector<UserStruct> Query(); // without the rows whose name or password is unreadable
int GetMaxID();
bool Insert(const UserStruct& user);
bool UpdateBasicInfo(const UserStruct& user);
bool UpdateLoginInfo(const UserStruct& user);
bool Delete(int id); // with the user's rights

} // namespace sentrel::UserSession
