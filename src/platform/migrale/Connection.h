#pragma once

#include <sqlite3.h>

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

namespace Migrale {

struct CloseConnection {
    void operator()(sqlite3* connection) const { sqlite3_close_v2(connection); }
};
using Connection = std::unique_ptr<sqlite3, CloseConnection>;

struct FinalizeStatement {
    void operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }
};
using Statement = std::unique_ptr<sqlite3_stmt, FinalizeStatement>;

using Row = std::vector<std::string>;

// What SQLite refuses is thrown with its message.
class CDatabaseError : public std::runtime_error {
public:
    explicit CDatabaseError(sqlite3* connection);
    explicit CDatabaseError(int code);

    // Room, a lock or a right is missing: the same may succeed another time.
    bool MayPass() const;

private:
    const int m_code;
};

Connection Open(const std::string& path, int flags);
Statement Prepare(sqlite3* connection, const std::string& sql);
std::vector<Row> Query(sqlite3* connection, const std::string& sql, const std::vector<std::string>& values = {});

std::string Quoted(const std::string& name);

} // namespace Migrale
