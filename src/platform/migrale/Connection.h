#pragma once

#include <sqlite3.h>

#include <memory>
#include <string>
#include <vector>

namespace Migrale {

struct CloseConnection {
    void operator()(sqlite3* connection) const { sqlite3_close_v2(connection); }
};
using Connection = std::unique_ptr<sqlite3, CloseConnection>;

using Row = std::vector<std::string>;

// An error is thrown as std::runtime_error with SQLite's message.
Connection Open(const std::string& path, int flags);
std::vector<Row> Query(sqlite3* connection, const std::string& sql, const std::vector<std::string>& values = {});

} // namespace Migrale
