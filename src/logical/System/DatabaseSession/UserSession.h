#pragma once

#include "api/SystemConfig.h"

// The table User. Names and passwords are Base64.
namespace sentrel::UserSession {

// Without the rows whose name or password is unreadable. False when the database could not be asked.
bool Query(std::vector<UserStruct>& users);
int GetMaxID();
bool Insert(const UserStruct& user);
bool UpdateBasicInfo(const UserStruct& user);
bool UpdateLoginInfo(const UserStruct& user);
bool Delete(int id); // with the user's rights

} // namespace sentrel::UserSession
