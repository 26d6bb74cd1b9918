#pragma once

#include "api/LocalData.h"
#include "logical/Local/LocalDatabase.h"

// The table OperationLog.
namespace sentrel::OperationLogSession {

bool Query(std::vector<OperationLogStruct>& rows, const LogQuery& query); // appends
void Insert(const OperationLogStruct& row);
bool IsThere(const OperationLogStruct& row); // whether the log has a row of this type and second about this file

} // namespace sentrel::OperationLogSession
