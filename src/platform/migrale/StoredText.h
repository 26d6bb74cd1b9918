#pragma once

#include <string>
#include <string_view>

namespace Migrale {

bool IsUtf8(std::string_view text);

// A text in UTF-8. What is none was written by a system whose 8-bit code was GBK.
std::string ToUtf8(const std::string& text);

// The same for texts that are stored as Base64.
std::string ToEncodedUtf8(const std::string& encoded);
std::string DecodeToUtf8(const std::string& encoded);

} // namespace Migrale
