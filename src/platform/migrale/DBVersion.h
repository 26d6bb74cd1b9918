#pragma once

#include <array>
#include <compare>
#include <cstdint>
#include <string>

namespace Migrale {

// The version of an earlier release's file, "1.0.3.0".
class CFileVersion {
public:
    explicit CFileVersion(const std::string& text = {});

    friend auto operator<=>(const CFileVersion&, const CFileVersion&) = default;

private:
    std::array<std::uint16_t, 4> m_parts{};
};

using CNetSysDBVersion = CFileVersion;
using CResourceSysDBVersion = CFileVersion;

class CFileVersionReader {
public:
    // A file without a version has the smallest. The path is UTF-8.
    static CFileVersion GetVersion(const std::string& file);
};

using CNetSysDBParser = CFileVersionReader;
using CResourceSysParser = CFileVersionReader;

} // namespace Migrale
