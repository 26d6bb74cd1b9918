/*
 * Declares how alarm log rows are read, added and given a comment; Insert returns no ID, so
 * UpdateComment finds rows by their content.
 */
#pragma once

#include "api/LocalData.h"
#include "logical/Local/LocalDatabase.h"

// The table AlarmLog.
namespace sentrel::AlarmLogSession {

bool Query(std::vector<AlarmLogStruct>& rows, const LogQuery& query); // appends
void Insert(const AlarmLogStruct& row);
void UpdateComment(const std::string& comment, int logType, std::int64_t occurTime, int deviceID, int deviceCategory,
    int elementType, int elementID);

} // namespace sentrel::AlarmLogSession
