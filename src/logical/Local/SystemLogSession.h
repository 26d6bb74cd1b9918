#pragma once

#include "api/LocalData.h"
#include "logical/Local/LocalDatabase.h"

// The table SystemLog.
namespace sentrel::SystemLogSession {

bool Query(std::vector<SystemLogStruct>& rows, const LogQuery& query); // appends
void Insert(const SystemLogStruct& row);

} // namespace sentrel::SystemLogSession
