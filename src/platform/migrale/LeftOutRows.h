#pragma once

#include <QString>

#include <string>
#include <vector>

namespace Migrale {

// Rows of one table that a copy could not take: a needed value is missing, or a number is given twice.
struct LeftOutRows {
    std::string Table; // the target's
    int Count = 0;
    std::vector<std::string> Names; // of the first ones
};

// For the user: a line for each table, and the lines of one or more copies under their headline. Nothing gives nothing.
QString Describe(const std::vector<LeftOutRows>& tables);
QString UnderHeadline(const QString& lines);

} // namespace Migrale
