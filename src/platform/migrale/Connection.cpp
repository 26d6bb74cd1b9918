#include "platform/migrale/Connection.h"

#include <stdexcept>

namespace Migrale {

namespace {

constexpr int BusyMilliseconds = 5000;

void Check(sqlite3* connection, bool good)
{
    if (!good)
        throw std::runtime_error(sqlite3_errmsg(connection));
}

std::string ColumnText(sqlite3_stmt* statement, int column)
{
    const unsigned char* text = sqlite3_column_text(statement, column);
    return text ? reinterpret_cast<const char*>(text) : std::string();
}

} // namespace

Connection Open(const std::string& path, int flags)
{
    sqlite3* opened = nullptr;
    const int result = sqlite3_open_v2(path.c_str(), &opened, flags | SQLITE_OPEN_URI, nullptr);
    Connection connection(opened);
    Check(opened, result == SQLITE_OK);
    sqlite3_busy_timeout(opened, BusyMilliseconds);
    return connection;
}

std::vector<Row> Query(sqlite3* connection, const std::string& sql, const std::vector<std::string>& values)
{
    sqlite3_stmt* prepared = nullptr;
    Check(connection, sqlite3_prepare_v2(connection, sql.c_str(), -1, &prepared, nullptr) == SQLITE_OK);
    const std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)> statement(prepared, sqlite3_finalize);
    for (std::size_t i = 0; i < values.size(); ++i)
        sqlite3_bind_text(prepared, int(i) + 1, values[i].c_str(), -1, SQLITE_TRANSIENT);

    std::vector<Row> rows;
    int result = sqlite3_step(prepared);
    for (; result == SQLITE_ROW; result = sqlite3_step(prepared)) {
        Row row;
        for (int column = 0; column < sqlite3_column_count(prepared); ++column)
            row.push_back(ColumnText(prepared, column));
        rows.push_back(std::move(row));
    }
    Check(connection, result == SQLITE_DONE);
    return rows;
}

} // namespace Migrale
