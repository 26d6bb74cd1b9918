#pragma once

#include "api/Id.h"

#include <string>
#include <vector>

// The table Grouping. Each row's Sequence is the group's place in the display.
namespace sentrel::GroupingSession {

struct Row {
    sentrel::ID ID;
    std::string Name;
};

std::vector<Row> Query(); // display order
ID Insert(const std::string& name, int index); // the new group's id, -1 when nothing was written
bool Delete(ID id, int index); // with all its elements
bool UpdateName(ID id, const std::string& name);
bool Reorder(const std::vector<ID>& groups); // numbers those whose place changed

} // namespace sentrel::GroupingSession
