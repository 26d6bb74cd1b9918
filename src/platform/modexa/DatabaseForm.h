#pragma once

#include <QString>

#include <chrono>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace Modexa {

// A database's tables, and how they fit to those of this release.
struct DatabaseForm {
    int Version = 0;
    std::map<std::string, std::vector<std::string>> Tables; // name to columns

    // It can be used as it is. Rows are read by position: what a newer release added stands behind the known columns.
    bool IsCurrent(const DatabaseForm& reference) const;
    bool IsFromNewerRelease(const DatabaseForm& reference) const; // and cannot be read
    bool HasDataFor(const DatabaseForm& reference) const;

private:
    bool CanBeRead(const DatabaseForm& reference) const;
};

// Nothing when the file is missing, locked or no database. A cut-off file fails here too: SQLite compares its size.
std::optional<DatabaseForm> ReadForm(const QString& path);

// Reads the whole database. One that is missing or locked is not damaged.
bool IsDamaged(const QString& path);

// Another program reads or changes it and doesn't end in this time.
bool IsHeld(const QString& path, std::chrono::milliseconds patience);

} // namespace Modexa
