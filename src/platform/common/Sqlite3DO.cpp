#include "platform/common/Sqlite3DO.h"

#include "platform/rivet/TimeUtil.h"

#include <sqlite3.h>

#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <memory>
#include <utility>

namespace Sqlite3DO {

// Above this many the kept statements begin anew: texts that are composed for one search come only once.
static constexpr std::size_t MaxStatements = 100;

bool CSQlite3Error::IsDamage() const
{
    const int primary = m_code & 0xff;
    return primary == SQLITE_CORRUPT || primary == SQLITE_NOTADB;
}

bool CSQlite3Error::IsDiskFull() const
{
    return (m_code & 0xff) == SQLITE_FULL;
}

bool CSQlite3Error::IsHeld() const
{
    return (m_code & 0xff) == SQLITE_BUSY;
}

bool CSQLite3Recordset::IsEOF() const
{
    return m_row * m_columns >= m_values.size();
}

void CSQLite3Recordset::MoveNext()
{
    if (!IsEOF())
        ++m_row;
}

const Value& CSQLite3Recordset::GetValue(int column) const
{
    static const Value null;
    if (IsEOF())
        return null;
    if (column < 0 || std::size_t(column) >= m_columns)
        throw std::out_of_range("CSQLite3Recordset, iIndex out of range");
    return m_values[m_row * m_columns + std::size_t(column)];
}

// A number that doesn't fit becomes -1: cut to its lower half, it could be the id of another row. 4294967295 is a -1
// that was written without its sign.
static int ToInt(std::int64_t number)
{
    return std::in_range<int>(number) ? int(number) : -1;
}

int CSQLite3Recordset::GetInt(int column) const
{
    const Value& value = GetValue(column);
    if (const auto* integer = std::get_if<std::int64_t>(&value))
        return ToInt(*integer);
    if (const auto* real = std::get_if<double>(&value))
        return ToInt(std::int64_t(*real));
    if (const auto* text = std::get_if<std::string>(&value))
        return ToInt(std::strtoll(text->c_str(), nullptr, 10));
    return 0;
}

std::string CSQLite3Recordset::GetString(int column) const
{
    const Value& value = GetValue(column);
    if (const auto* text = std::get_if<std::string>(&value))
        return *text;
    if (const auto* integer = std::get_if<std::int64_t>(&value))
        return std::to_string(*integer);
    if (const auto* real = std::get_if<double>(&value)) {
        char text[32];
        std::snprintf(text, sizeof text, "%.15g", *real);
        return text;
    }
    return {};
}

std::int64_t CSQLite3Recordset::GetDateTime(int column) const
{
    return Rivet::TimeUtil::StrDatetime2TimeT(GetString(column));
}

int CSQLite3Recordset::GetTime(int column) const
{
    const std::string text = GetString(column);
    int hours = 0;
    int minutes = 0;
    int seconds = 0;
    if (text.size() != 8 || std::sscanf(text.c_str(), "%d:%d:%d", &hours, &minutes, &seconds) != 3)
        return -1;
    return (hours * 60 + minutes) * 60 + seconds;
}

CDatabase::CDatabase(const std::string& path)
{
    const int code =
        sqlite3_open_v2(path.c_str(), &m_db, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
    if (code != SQLITE_OK) {
        const CSQlite3Error error(code, m_db ? sqlite3_errmsg(m_db) : sqlite3_errstr(code));
        sqlite3_close_v2(m_db);
        throw error;
    }
    sqlite3_extended_result_codes(m_db, 1);
    SetLongestWait(UsualWait);
}

CDatabase::~CDatabase()
{
    ForgetStatements();
    sqlite3_close_v2(m_db);
}

void CDatabase::SetLongestWait(std::chrono::milliseconds time)
{
    if (time != std::exchange(m_longestWait, time)) // this is asked for each statement
        sqlite3_busy_timeout(m_db, int(time.count()));
}

void CDatabase::ForgetStatements()
{
    for (const auto& [sql, statement] : m_statements)
        sqlite3_finalize(statement);
    m_statements.clear();
}

sqlite3_stmt* CDatabase::Prepare(const std::string& sql)
{
    if (const auto found = m_statements.find(sql); found != m_statements.end())
        return found->second;

    sqlite3_stmt* statement = nullptr;
    const char* rest = nullptr;
    const int code = sqlite3_prepare_v3(m_db, sql.c_str(), -1, SQLITE_PREPARE_PERSISTENT, &statement, &rest);
    if (code != SQLITE_OK)
        throw CSQlite3Error(code, sqlite3_errmsg(m_db));
    if (!statement || sql.find_first_not_of(" \t\r\n;", std::size_t(rest - sql.c_str())) != std::string::npos) {
        sqlite3_finalize(statement);
        throw CSQlite3Error(SQLITE_MISUSE, "not exactly one statement: " + sql);
    }
    if (m_statements.size() >= MaxStatements)
        ForgetStatements();
    m_statements.emplace(sql, statement);
    return statement;
}

static int Bind(sqlite3_stmt* statement, int index, const Value& value)
{
    if (const auto* integer = std::get_if<std::int64_t>(&value))
        return sqlite3_bind_int64(statement, index, *integer);
    if (const auto* real = std::get_if<double>(&value))
        return sqlite3_bind_double(statement, index, *real);
    if (const auto* text = std::get_if<std::string>(&value))
        return sqlite3_bind_text64(statement, index, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8);
    return sqlite3_bind_null(statement, index);
}

static Value ReadColumn(sqlite3_stmt* statement, int column)
{
    switch (sqlite3_column_type(statement, column)) {
    case SQLITE_INTEGER:
        return std::int64_t(sqlite3_column_int64(statement, column));
    case SQLITE_FLOAT:
        return sqlite3_column_double(statement, column);
    case SQLITE_NULL:
        return {};
    default: {
        const void* bytes = sqlite3_column_blob(statement, column);
        return std::string(
            static_cast<const char*>(bytes), bytes ? std::size_t(sqlite3_column_bytes(statement, column)) : 0);
    }
    }
}

// SQLite doesn't tell a used-up quota from a worn disk.
static int TellQuota(int code, sqlite3* database)
{
    return (code & 0xff) == SQLITE_IOERR && sqlite3_system_errno(database) == EDQUOT ? SQLITE_FULL : code;
}

void CDatabase::Execute(const std::string& sql, const Values& values, CSQLite3Recordset* rows)
{
    if (rows)
        *rows = {};
    sqlite3_stmt* const statement = Prepare(sql);
    // The values are the caller's and must not stay bound.
    const auto release = [](sqlite3_stmt* used) {
        sqlite3_reset(used);
        sqlite3_clear_bindings(used);
    };
    const std::unique_ptr<sqlite3_stmt, decltype(release)> guard(statement, release);

    if (std::size_t(sqlite3_bind_parameter_count(statement)) != values.size())
        throw CSQlite3Error(SQLITE_RANGE, "not one value for each question mark: " + sql);
    for (std::size_t i = 0; i < values.size(); ++i) {
        if (const int code = Bind(statement, int(i) + 1, values[i]); code != SQLITE_OK)
            throw CSQlite3Error(code, sqlite3_errmsg(m_db));
    }

    CSQLite3Recordset found;
    int code = sqlite3_step(statement);
    found.m_columns = std::size_t(sqlite3_column_count(statement));
    for (; code == SQLITE_ROW; code = sqlite3_step(statement)) {
        for (int column = 0; rows && column < int(found.m_columns); ++column)
            found.m_values.push_back(ReadColumn(statement, column));
    }
    if (code != SQLITE_DONE)
        throw CSQlite3Error(TellQuota(code, m_db), sqlite3_errmsg(m_db));
    if (rows)
        *rows = std::move(found);
}

std::int64_t CDatabase::GetLastInsertID() const
{
    return sqlite3_last_insert_rowid(m_db);
}

bool CDatabase::IsInTransaction() const
{
    return !sqlite3_get_autocommit(m_db);
}

} // namespace Sqlite3DO
