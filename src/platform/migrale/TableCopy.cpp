/*
 * Moves the contents of one SQLite database into the tables of another, inside a single
 * transaction on the target. Run() pairs the tables by name, and for each pair raises the target's
 * counter, lets CRowCopy replace the rows and collects what was left out. Exceptions end here and
 * become a message and a flag for the caller. CopyDatabase() stands apart: it copies a whole file
 * through SQLite's backup interface, without looking at tables.
 */
#include "platform/migrale/TableCopy.h"

#include "platform/migrale/NumberCounter.h"
#include "platform/migrale/RowCopy.h"

#include <QObject>

#include <algorithm>
#include <stdexcept>

namespace Migrale {

namespace {

const std::string AccountTable = "User";

// Each name is spelled as in its own database, as the two may differ in case.
struct TablePair {
    std::string Target;
    std::string Source;
};

// In LIKE a bare _ stands for any character, so without the escape a table called "sqliteold"
// would be skipped too. As "Version" is not listed, it is neither copied nor dropped.
std::vector<std::string> Tables(sqlite3* connection)
{
    std::vector<std::string> names;
    for (const Row& table : Query(connection,
             "SELECT name FROM sqlite_master WHERE type = 'table'"
             " AND name NOT LIKE 'sqlite#_%' ESCAPE '#' AND name <> 'Version' COLLATE NOCASE"))
        names.push_back(table[0]);
    return names;
}

std::vector<TablePair> SharedTables(sqlite3* source, sqlite3* target, const std::string& prefix)
{
    const std::vector<std::string> sources = Tables(source);
    std::vector<TablePair> shared;
    for (const std::string& table : Tables(target)) {
        const auto found = std::find_if(sources.begin(), sources.end(),
            [&](const std::string& name) { return sqlite3_stricmp(name.c_str(), (prefix + table).c_str()) == 0; });
        if (found != sources.end())
            shared.push_back({table, *found});
    }
    return shared;
}

// The exact comparison suffices because both sides are spelled by the target. The list is complete
// before the first table is dropped, so no open query is disturbed.
void DropOthers(sqlite3* target, const std::vector<TablePair>& shared)
{
    for (const std::string& table : Tables(target)) {
        if (std::none_of(shared.begin(), shared.end(), [&](const TablePair& pair) { return pair.Target == table; }))
            Query(target, "DROP TABLE " + Quoted(table));
    }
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

// The error text is not cleared at the start, so it counts only after false. The left-out rows may
// then come from tables whose copy was rolled back.
bool CTableCopy::Run(const std::string& source, const std::string& target, const std::string& prefix, bool dropOthers)
{
    m_leftOut.clear();
    m_mayPass = false;
    try {
        // Not read-only: what a power cut left half written is undone by the first reader, who must be able to write.
        const Connection from = Open(source, SQLITE_OPEN_READWRITE);
        const Connection to = Open(target, SQLITE_OPEN_READWRITE);
        Query(from.get(), "BEGIN"); // all tables as they are at one moment
        // Takes the write lock at once, so that another writer is noticed before anything is
        // changed.
        Query(to.get(), "BEGIN IMMEDIATE");
        const std::vector<TablePair> tables = SharedTables(from.get(), to.get(), prefix);
        // Some other file must not empty the user's databases.
        if (tables.empty() && !Tables(to.get()).empty())
            throw std::runtime_error(NoDataMessage);
        for (const auto& [table, sourceTable] : tables) {
            CRowCopy rows(from.get(), sourceTable, to.get(), table);
            // Before the rows, so that those without a number are counted on from the source's
            // counter: if it stands at 90 and the greatest row left is 40, the next number is 91,
            // not 41.
            RaiseCounter(to.get(), table, ReadCounter(from.get(), sourceTable));
            rows.Run();
            // Without accounts, anybody could register anew over the devices and their stored passwords.
            if (table == AccountTable && rows.IsEveryRowLeftOut())
                throw std::runtime_error(QObject::tr("None of its accounts is complete.").toStdString());
            if (rows.GetLeftOut().Count > 0)
                m_leftOut.push_back(rows.GetLeftOut());
        }
        if (dropOthers)
            DropOthers(to.get(), tables);
        Query(to.get(), "COMMIT"); // closing without it rolls back
        return true;
    } catch (const CDatabaseError& error) {
        m_error = error.what();
        m_mayPass = error.MayPass();
    } catch (const std::runtime_error& error) {
        m_error = error.what();
    }
    return false;
}

bool CopyDatabase(const std::string& source, const std::string& target, std::string& error)
{
    try {
        const Connection from = Open(source, SQLITE_OPEN_READWRITE);
        const Connection to = Open(target, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE);
        sqlite3_backup* backup = sqlite3_backup_init(to.get(), "main", from.get(), "main");
        // With -1 all pages go in one step, so no writer can change the source in between. Where
        // the backup could not begin, the target's connection holds the reason.
        const int result = backup ? sqlite3_backup_step(backup, -1) : sqlite3_errcode(to.get());
        // Also needed after a failed step, or the backup would keep its hold on both connections.
        sqlite3_backup_finish(backup);
        if (result != SQLITE_DONE)
            throw CDatabaseError(result);
        return true;
    } catch (const std::runtime_error& failure) {
        error = failure.what();
        return false;
    }
}

} // namespace Migrale
