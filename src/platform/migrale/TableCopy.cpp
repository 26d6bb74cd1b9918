#include "platform/migrale/TableCopy.h"

#include "platform/migrale/Connection.h"

#include <QUrl>

#include <algorithm>
#include <stdexcept>

namespace Migrale {

namespace {

std::string ReadOnlyUri(const std::string& path)
{
    return "file:" + QUrl::toPercentEncoding(QString::fromStdString(path), "/").toStdString() + "?mode=ro";
}

std::string Quoted(const std::string& name)
{
    std::string quoted = "\"";
    for (const char c : name)
        quoted.append(c == '"' ? 2 : 1, c);
    return quoted + '"';
}

// Pairs of names: in the target, in the source.
std::vector<Row> SharedTables(sqlite3* target, const std::string& prefix)
{
    return Query(target,
        "SELECT t.name, s.name FROM main.sqlite_master t JOIN source.sqlite_master s"
        " ON s.name = ?1 || t.name COLLATE NOCASE"
        " WHERE t.type = 'table' AND s.type = 'table'"
        " AND t.name NOT LIKE 'sqlite#_%' ESCAPE '#' AND t.name <> 'Version' COLLATE NOCASE",
        {prefix});
}

std::vector<Row> OwnTables(sqlite3* target)
{
    return Query(target,
        "SELECT name FROM main.sqlite_master WHERE type = 'table'"
        " AND name NOT LIKE 'sqlite#_%' ESCAPE '#' AND name <> 'Version' COLLATE NOCASE");
}

void DropOthers(sqlite3* target, const std::vector<Row>& shared)
{
    for (const Row& table : OwnTables(target)) {
        if (std::none_of(shared.begin(), shared.end(), [&](const Row& names) { return names[0] == table[0]; }))
            Query(target, "DROP TABLE main." + Quoted(table[0]));
    }
}

// An earlier form may lack values that the target demands: there the target's default stands in.
void CopyRows(sqlite3* target, const std::string& table, const std::string& sourceTable)
{
    std::string columns;
    std::string values;
    for (const Row& column : Query(target,
             "SELECT t.name, s.name, coalesce(t.dflt_value, 'NULL')"
             " FROM pragma_table_info(?1, 'main') t JOIN pragma_table_info(?2, 'source') s"
             " ON s.name = t.name COLLATE NOCASE",
             {table, sourceTable})) {
        columns += (columns.empty() ? "" : ", ") + Quoted(column[0]);
        values += (values.empty() ? "coalesce(" : ", coalesce(") + Quoted(column[1]) + ", " + column[2] + ')';
    }
    if (columns.empty())
        return;
    Query(target, "DELETE FROM main." + Quoted(table));
    Query(target,
        "INSERT INTO main." + Quoted(table) + " (" + columns + ") SELECT " + values + " FROM source."
            + Quoted(sourceTable));
}

} // namespace

bool CTableCopy::Copy(const std::string& source, const std::string& target, const std::string& prefix)
{
    return Run(source, target, prefix, false);
}

bool CTableCopy::CopyAndDropOthers(const std::string& source, const std::string& target)
{
    return Run(source, target, {}, true);
}

bool CTableCopy::Run(const std::string& source, const std::string& target, const std::string& prefix, bool dropOthers)
{
    try {
        const Connection connection = Open(target, SQLITE_OPEN_READWRITE);
        Query(connection.get(), "ATTACH ?1 AS source", {ReadOnlyUri(source)});
        Query(connection.get(), "BEGIN IMMEDIATE");
        const std::vector<Row> tables = SharedTables(connection.get(), prefix);
        // Some other file must not empty the user's databases.
        if (tables.empty() && !OwnTables(connection.get()).empty())
            throw std::runtime_error(NoDataMessage);
        for (const Row& names : tables)
            CopyRows(connection.get(), names[0], names[1]);
        if (dropOthers)
            DropOthers(connection.get(), tables);
        Query(connection.get(), "COMMIT"); // closing without it rolls back
        return true;
    } catch (const std::runtime_error& error) {
        m_error = error.what();
        return false;
    }
}

bool CopyDatabase(const std::string& source, const std::string& target, std::string& error)
{
    try {
        const Connection from = Open(source, SQLITE_OPEN_READWRITE);
        const Connection to = Open(target, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
        sqlite3_backup* backup = sqlite3_backup_init(to.get(), "main", from.get(), "main");
        const int result = backup ? sqlite3_backup_step(backup, -1) : sqlite3_errcode(to.get());
        sqlite3_backup_finish(backup);
        if (result != SQLITE_DONE)
            throw std::runtime_error(sqlite3_errstr(result));
        return true;
    } catch (const std::runtime_error& failure) {
        error = failure.what();
        return false;
    }
}

} // namespace Migrale
