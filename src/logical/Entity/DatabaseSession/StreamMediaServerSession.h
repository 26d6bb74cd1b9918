#pragma once

#include "api/DeviceStructs.h"

#include <vector>

// The table SMS, and FormerSMS, which keeps the addresses that changed or were deleted.
namespace sentrel::StreamMediaServerSession {

std::vector<StreamMediaServerStruct> Query(); // id order
std::vector<StreamMediaServerStruct> QueryFormer(); // only address and port
ID Insert(const StreamMediaServerStruct& server); // the new server's id, -1 when nothing was written
bool Update(const StreamMediaServerStruct& server);
bool Delete(ID id);

} // namespace sentrel::StreamMediaServerSession
