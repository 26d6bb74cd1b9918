#pragma once

#include "api/Id.h"
#include "api/LocalData.h"

// The table AlarmLog.
namespace sentrel::AlarmLogSession {

void Query(std::vector<AlarmLogStruct>& rows, std::int64_t begin, std::int64_t end, const std::vector<ID>& userIDs,
    unsigned maxRows); // appends
void Insert(const AlarmLogStruct& row);
void UpdateComment(const std::string& comment, int logType, std::int64_t occurTime, int deviceID, int deviceCategory,
    int elementType, int elementID);
void DeleteBefore(std::int64_t time);

} // namespace sentrel::AlarmLogSession
