#pragma once

#include "api/Id.h"
#include "api/LocalData.h"

// The table OperationLog.
namespace sentrel::OperationLogSession {

void Query(std::vector<OperationLogStruct>& rows, std::int64_t begin, std::int64_t end, const std::vector<ID>& userIDs,
    unsigned maxRows); // appends
void Insert(const OperationLogStruct& row);
void DeleteBefore(std::int64_t time);

} // namespace sentrel::OperationLogSession
