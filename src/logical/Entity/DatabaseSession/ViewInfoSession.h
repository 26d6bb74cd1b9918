#pragma once

#include "api/Views.h"

// The table ViewInfo.
namespace sentrel::ViewInfoSession {

std::vector<ViewStruct> Query(); // id order
ID Insert(const ViewStruct& view); // the new view's id, -1 when nothing was written
bool Update(const ViewStruct& view);
bool Delete(ID id);

} // namespace sentrel::ViewInfoSession
