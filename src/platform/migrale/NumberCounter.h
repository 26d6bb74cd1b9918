#pragma once

#include "platform/migrale/Connection.h"

#include <cstdint>
#include <limits>

namespace Migrale {

// A number that was given once is never given again: groups, rights and logs go on naming things by their number alone.

// No release has given a greater number: such a row is damaged, or its -1 was written without a sign. Counting on from
// there would soon take more than 32 bits. Numbers that a tool has made from the time are smaller.
constexpr std::int64_t GreatestNumber = std::numeric_limits<int>::max() - 1'000'000;

// The greatest number that the table has ever given; 0 where nobody has counted.
std::int64_t ReadCounter(sqlite3* connection, const std::string& table);
// The table's next number will be greater than this one.
void RaiseCounter(sqlite3* connection, const std::string& table, std::int64_t number);

// Where another database names things by their number.
struct NumberUse {
    std::string Database; // its path
    std::string Query; // selects the numbers that are in use
};

// For a database that may have begun anew: the table's next number will be greater than all that are still in use. A
// missing database has no numbers and uses none. True also when a use cannot be read, but the table has counted itself:
// nobody shall miss his devices because another program holds "System" for a moment.
bool CountAboveUses(
    const std::string& database, const std::string& table, const std::vector<NumberUse>& uses, std::string& error);

} // namespace Migrale
