#pragma once

#include <chrono>
#include <cstdint>
#include <stdexcept>
#include <string>
#include <unordered_map>
#include <variant>
#include <vector>

struct sqlite3;
struct sqlite3_stmt;

namespace Sqlite3DO {

// Null, integer, real or text.
using Value = std::variant<std::monostate, std::int64_t, double, std::string>;
using Values = std::vector<Value>;

class CSQlite3Error : public std::runtime_error {
public:
    CSQlite3Error(int code, const std::string& message)
        : std::runtime_error(message)
        , m_code(code)
    {
    }
    int GetCode() const { return m_code; }
    bool IsDamage() const; // of the file itself, which stays when nobody locks or guards it
    bool IsDiskFull() const;
    bool IsHeld() const; // by another program

private:
    int m_code;
};

// All rows of a query; stands on the first one.
class CSQLite3Recordset {
public:
    bool IsEOF() const; // also after an empty or failed query
    void MoveNext();

    // NULL reads as 0 and "", as does everything behind the last row. A number that doesn't fit reads as -1. A column
    // outside the row throws std::out_of_range.
    int GetInt(int column) const;
    std::string GetString(int column) const;
    std::int64_t GetDateTime(
        int column) const; // "YYYY-MM-DD hh:mm:ss"; 0 for another length, -1 when it does not parse
    int GetTime(int column) const; // "hh:mm:ss" in seconds of the day, else -1

private:
    friend class CDatabase;

    const Value& GetValue(int column) const;

    std::size_t m_columns = 0;
    std::size_t m_row = 0;
    Values m_values; // row by row
};

// An open database file. Not locked; failures are thrown as CSQlite3Error.
class CDatabase {
public:
    explicit CDatabase(const std::string& path);
    ~CDatabase();
    CDatabase(const CDatabase&) = delete;
    CDatabase& operator=(const CDatabase&) = delete;

    // How long a statement waits while somebody else looks into the file with a tool of his own.
    static constexpr std::chrono::milliseconds UsualWait{5000};
    void SetLongestWait(std::chrono::milliseconds time);

    // Runs the one statement of this text with a value for each of its question marks.
    void Execute(const std::string& sql, const Values& values = {}, CSQLite3Recordset* rows = nullptr);
    std::int64_t GetLastInsertID() const;
    bool IsInTransaction() const;

private:
    sqlite3_stmt* Prepare(const std::string& sql);
    void ForgetStatements();

    sqlite3* m_db = nullptr;
    std::chrono::milliseconds m_longestWait{};
    std::unordered_map<std::string, sqlite3_stmt*> m_statements; // kept, since preparing costs more than running
};

} // namespace Sqlite3DO
