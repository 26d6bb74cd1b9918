#pragma once

#include "api/Id.h"
#include "api/LocalData.h"

// The table SystemLog.
namespace sentrel::SystemLogSession {

void Query(std::vector<SystemLogStruct>& rows, std::int64_t begin, std::int64_t end, const std::vector<ID>& userIDs,
    unsigned maxRows); // appends
void Insert(const SystemLogStruct& row);
void DeleteBefore(std::int64_t time);

} // namespace sentrel::SystemLogSession
