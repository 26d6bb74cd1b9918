#pragma once

#include "api/DeviceStructs.h"

#include <vector>

// The table SMS.
namespace sentrel::StreamMediaServerSession {

std::vector<StreamMediaServerStruct> Query(); // id order
ID Insert(const StreamMediaServerStruct& server); // the new server's id, -1 when nothing was written
bool Update(const StreamMediaServerStruct& server);
bool Delete(ID id);

} // namespace sentrel::StreamMediaServerSession
