#pragma once

#include <string>
#include <vector>

// The tables Joystick and Keyboard: a row for each key with its function code. Without rows the defaults hold.
namespace sentrel::KeyMapSession {

// Changes the codes of the keys that have a row.
void Query(const std::string& table, std::vector<int>& codes);
bool ClearAndInsert(const std::string& table, const std::vector<int>& codes);
bool Clear(const std::string& table);

} // namespace sentrel::KeyMapSession
