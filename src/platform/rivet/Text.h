#pragma once

#include <string>

namespace Rivet::Encrypt {

// Base64 of RFC 4648, padded, without line breaks.
bool Base64Encode(std::string& out, const std::string& in);
bool Base64Decode(std::string& out, const std::string& in); // false for anything that is not Base64

} // namespace Rivet::Encrypt

namespace Rivet::StringUtil {

// The first `count` characters, not bytes, of a UTF-8 text.
std::string Left(const std::string& text, int count);

} // namespace Rivet::StringUtil
