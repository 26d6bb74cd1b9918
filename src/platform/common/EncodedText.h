#pragma once

#include <string>

// User names and passwords stand in the tables as Base64.
namespace sentrel {

std::string EncodeText(const std::string& text);

// False when the stored text is no Base64. The log then names the column ("User.Name"), never the text.
bool DecodeText(std::string& text, const std::string& stored, const char* column);
// The same, with an empty text in place of one that doesn't read.
std::string DecodeText(const std::string& stored, const char* column);

} // namespace sentrel
