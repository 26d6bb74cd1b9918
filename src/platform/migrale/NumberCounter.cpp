#include "platform/migrale/NumberCounter.h"

#include <QFile>

namespace Migrale {

static const std::string Greatest = std::to_string(GreatestNumber);

static bool HasCounters(sqlite3* connection)
{
    return !Query(connection, "SELECT 1 FROM sqlite_master WHERE name = 'sqlite_sequence'").empty();
}

// The first value of the first row; 0 for anything but a number.
static std::int64_t QueryNumber(
    sqlite3* connection, const std::string& sql, const std::vector<std::string>& values = {})
{
    const std::vector<Row> rows = Query(connection, sql, values);
    return rows.empty() ? 0 : QString::fromStdString(rows[0][0]).toLongLong();
}

std::int64_t ReadCounter(sqlite3* connection, const std::string& table)
{
    return HasCounters(connection)
        ? QueryNumber(connection,
              "SELECT max(seq) FROM sqlite_sequence WHERE name = ?1 COLLATE NOCASE AND seq <= " + Greatest, {table})
        : 0;
}

void RaiseCounter(sqlite3* connection, const std::string& table, std::int64_t number)
{
    if (number <= ReadCounter(connection, table))
        return;
    if (!HasCounters(connection)) { // SQLite makes its table of counters with the first table that needs one
        Query(connection, "CREATE TABLE Counted (ID INTEGER PRIMARY KEY AUTOINCREMENT)");
        Query(connection, "DROP TABLE Counted");
    }
    // Each of the two is whole, so that no kill between them loses the old number.
    const std::vector<std::string> values{table, std::to_string(number)};
    Query(connection, "UPDATE sqlite_sequence SET seq = CAST(?2 AS INTEGER) WHERE name = ?1 COLLATE NOCASE", values);
    Query(connection,
        "INSERT INTO sqlite_sequence (name, seq) SELECT ?1, CAST(?2 AS INTEGER)"
        " WHERE NOT EXISTS (SELECT 1 FROM sqlite_sequence WHERE name = ?1 COLLATE NOCASE)",
        values);
}

static bool Exists(const std::string& database)
{
    return QFile::exists(QString::fromStdString(database));
}

static std::int64_t GreatestInUse(const NumberUse& use)
{
    const std::string sql =
        "WITH used(number) AS (" + use.Query + ") SELECT max(number) FROM used WHERE number <= " + Greatest;
    return Exists(use.Database) ? QueryNumber(Open(use.Database, SQLITE_OPEN_READWRITE).get(), sql) : 0;
}

// An earlier release counted on from a number that was too large for it, and then mistook the new rows for others. Here
// these rows get numbers that fit.
static void RenumberTooLarge(sqlite3* connection, const std::string& table)
{
    const std::string tooLarge = " FROM " + Quoted(table) + " WHERE ID > " + Greatest;
    if (Query(connection,
            "SELECT 1 FROM sqlite_sequence WHERE name = ?1 AND seq > " + Greatest + " UNION ALL SELECT 1" + tooLarge,
            {table})
            .empty())
        return;
    Query(connection, "BEGIN IMMEDIATE");
    Query(connection, "CREATE TEMP TABLE Moved AS SELECT *" + tooLarge);
    Query(connection, "DELETE" + tooLarge);
    Query(connection, "UPDATE sqlite_sequence SET seq = 0 WHERE name = ?1 AND seq > " + Greatest, {table});
    Query(connection, "UPDATE Moved SET ID = NULL");
    Query(connection, "INSERT INTO " + Quoted(table) + " SELECT * FROM Moved");
    Query(connection, "DROP TABLE Moved");
    Query(connection, "COMMIT");
}

bool CountAboveUses(
    const std::string& database, const std::string& table, const std::vector<NumberUse>& uses, std::string& error)
{
    if (!Exists(database))
        return true;
    bool hasCounted = false;
    try {
        const Connection connection = Open(database, SQLITE_OPEN_READWRITE);
        hasCounted = ReadCounter(connection.get(), table) > 0;
        for (const NumberUse& use : uses)
            RaiseCounter(connection.get(), table, GreatestInUse(use));
        if (HasCounters(connection.get())) {
            for (const Row& counted : Query(connection.get(), "SELECT name FROM sqlite_sequence"))
                RenumberTooLarge(connection.get(), counted[0]);
        }
        return true;
    } catch (const CDatabaseError& failure) {
        error = failure.what();
        return hasCounted;
    }
}

} // namespace Migrale
