/*
 * Wraps SQLite's handles in owning pointers and turns its refusals into CDatabaseError. Query
 * builds on Prepare: it binds the values as text, steps to the end and returns all rows as
 * strings. An error takes its code and words from the connection, so it must be made before
 * another call there replaces them.
 */
#include "platform/migrale/Connection.h"

#include <QCoreApplication>

#include <algorithm>
#include <array>
#include <cerrno>

namespace Migrale {

namespace {

constexpr int BusyMilliseconds = 5000;

int PrimaryCode(int code)
{
    // Extended codes keep the primary one in their low byte: SQLITE_IOERR_WRITE, 778, gives 10,
    // which is SQLITE_IOERR.
    return code & 0xff;
}

// SQLite doesn't tell a used-up quota from a worn disk.
int FindCode(sqlite3* connection)
{
    const int code = PrimaryCode(sqlite3_errcode(connection));
    // With EDQUOT behind it, an I/O error becomes SQLITE_FULL, so the user reads that the disk is
    // full.
    return code == SQLITE_IOERR && sqlite3_system_errno(connection) == EDQUOT ? SQLITE_FULL : code;
}

// SQLite's own words are for developers.
std::string Describe(int code, const char* words)
{
    const auto text = [](const char* sentence) {
        return QCoreApplication::translate("Migrale", sentence).toStdString();
    };
    switch (PrimaryCode(code)) {
    case SQLITE_FULL:
        return text(QT_TRANSLATE_NOOP("Migrale", "The disk is full."));
    case SQLITE_BUSY:
    case SQLITE_LOCKED:
        return text(QT_TRANSLATE_NOOP("Migrale", "Another program is using the database."));
    default:
        return words;
    }
}

std::string ColumnText(sqlite3_stmt* statement, int column)
{
    const unsigned char* text = sqlite3_column_text(statement, column);
    // SQL NULL comes as a null pointer and becomes an empty string, so a Row does not tell the two
    // apart.
    return text ? reinterpret_cast<const char*>(text) : std::string();
}

} // namespace

CDatabaseError::CDatabaseError(sqlite3* connection)
    : std::runtime_error(Describe(FindCode(connection), sqlite3_errmsg(connection)))
    , m_code(FindCode(connection))
{
}

CDatabaseError::CDatabaseError(int code)
    : std::runtime_error(Describe(code, sqlite3_errstr(code)))
    , m_code(PrimaryCode(code))
{
}

bool CDatabaseError::MayPass() const
{
    constexpr std::array passing{SQLITE_FULL, SQLITE_BUSY, SQLITE_LOCKED, SQLITE_IOERR, SQLITE_NOMEM, SQLITE_CANTOPEN,
        SQLITE_READONLY, SQLITE_PERM};
    // This compares primary codes, to which both constructors have reduced m_code.
    return std::find(passing.begin(), passing.end(), m_code) != passing.end();
}

Connection Open(const std::string& path, int flags)
{
    sqlite3* opened = nullptr;
    const int result = sqlite3_open_v2(path.c_str(), &opened, flags, nullptr);
    // SQLite usually hands out a handle even when opening fails. Owning it before the check closes
    // it on the throw, after the error has read its message.
    Connection connection(opened);
    if (result != SQLITE_OK)
        throw CDatabaseError(opened);
    sqlite3_busy_timeout(opened, BusyMilliseconds);
    return connection;
}

Statement Prepare(sqlite3* connection, const std::string& sql)
{
    sqlite3_stmt* statement = nullptr;
    if (sqlite3_prepare_v2(connection, sql.c_str(), -1, &statement, nullptr) != SQLITE_OK)
        throw CDatabaseError(connection);
    return Statement(statement);
}

std::vector<Row> Query(sqlite3* connection, const std::string& sql, const std::vector<std::string>& values)
{
    const Statement statement = Prepare(connection, sql);
    // Parameters count from 1, so values[0] goes to the first. SQLITE_TRANSIENT makes SQLite take
    // its own copy.
    for (std::size_t i = 0; i < values.size(); ++i)
        sqlite3_bind_text(statement.get(), int(i) + 1, values[i].c_str(), -1, SQLITE_TRANSIENT);

    std::vector<Row> rows;
    int result = sqlite3_step(statement.get());
    for (; result == SQLITE_ROW; result = sqlite3_step(statement.get())) {
        Row row;
        for (int column = 0; column < sqlite3_column_count(statement.get()); ++column)
            row.push_back(ColumnText(statement.get(), column));
        rows.push_back(std::move(row));
    }
    // The loop also ends on an error, and then the rows read so far are discarded with the throw.
    if (result != SQLITE_DONE)
        throw CDatabaseError(connection);
    return rows;
}

std::string Quoted(const std::string& name)
{
    std::string quoted = "\"";
    // A quote inside the name is doubled, as SQL identifiers need: a"b becomes "a""b".
    for (const char c : name)
        quoted.append(c == '"' ? 2 : 1, c);
    return quoted + '"';
}

} // namespace Migrale
