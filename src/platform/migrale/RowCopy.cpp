/*
 * Replaces the rows of one target table with those of a source table, one INSERT per row. The
 * constructor compares the two schemas and fixes a list of columns; its order is also that of the
 * SELECT's results and of the INSERT's placeholders, so one index serves all three. Run() then
 * empties the target table and copies, bringing texts to UTF-8 on the way. A row that breaks a
 * constraint is counted, while other database errors are thrown. No transaction is opened here:
 * the old rows come back after a failure only if the caller holds one.
 */
#include "platform/migrale/RowCopy.h"

#include "platform/migrale/StoredText.h"

#include <algorithm>
#include <limits>

namespace Migrale {

namespace {

constexpr std::size_t MostNames = 5;

// The view points into SQLite's memory and must not outlive the row's next step. The text is
// fetched before its length, since fetching may convert the value. NULL gives an empty view.
std::string_view TextAt(sqlite3_stmt* row, int column)
{
    const unsigned char* text = sqlite3_column_text(row, column);
    return text ? std::string_view(reinterpret_cast<const char*>(text), std::size_t(sqlite3_column_bytes(row, column)))
                : std::string_view();
}

bool IsBadRow(int result)
{
    // Extended codes keep the plain one in their low byte: 1299, a missing NOT NULL value, gives
    // 19, which is SQLITE_CONSTRAINT.
    const int code = result & 0xff;
    return code == SQLITE_CONSTRAINT || code == SQLITE_MISMATCH;
}

// Names and passwords of accounts are typed, so they must be in the code of the keyboard. What a device or a server is
// sent keeps its bytes.
bool IsEncodedText(const std::string& table, const std::string& column)
{
    return table.ends_with("User") && (column == "Name" || column == "Password");
}

// Not the one with which the client logs in to a device.
bool IsOwnName(const std::string& column)
{
    return column.ends_with("Name") && column != "UserName";
}

} // namespace

CRowCopy::CRowCopy(sqlite3* source, const std::string& sourceTable, sqlite3* target, const std::string& table)
    : m_source(source)
    , m_sourceTable(sourceTable)
    , m_target(target)
    , m_table(table)
    , m_leftOut{table}
{
    FindColumns();
}

// An earlier form may lack values that the target demands: there the target's default stands in. Without one the row
// is bad, but not where the whole column is missing, or where others hang on the row: a group without a name keeps its
// cameras.
void CRowCopy::FindColumns()
{
    const std::vector<Row> known = Query(m_source, "SELECT name FROM pragma_table_info(?1)", {m_sourceTable});
    const bool isParent = !Query(m_target,
        "SELECT 1 FROM sqlite_master t, pragma_foreign_key_list(t.name) f"
        " WHERE t.type = 'table' AND f.\"table\" = ?1 COLLATE NOCASE LIMIT 1",
        {m_table})
                               .empty();
    for (const Row& column : Query(m_target,
             "SELECT name, coalesce(dflt_value, ''), \"notnull\" AND dflt_value IS NULL AND NOT pk, type = 'TEXT',"
             " pk AND type = 'INTEGER' COLLATE NOCASE FROM pragma_table_info(?1)",
             {m_table})) {
        const bool isDemanded = column[2] == "1";
        const std::string nothing = column[3] == "1" ? "''" : "0";
        const auto source = std::find_if(known.begin(), known.end(),
            [&](const Row& name) { return sqlite3_stricmp(name[0].c_str(), column[0].c_str()) == 0; });
        if (source == known.end()) {
            // A demanded column that the source lacks is selected as NULL, so its coalesce() gives
            // '' or 0. Any other stays out of the INSERT, and SQLite fills in its default.
            if (isDemanded)
                m_columns.push_back({Quoted(column[0]), "NULL", "coalesce(?, " + nothing + ')', false, false});
            continue;
        }
        // A default of 5 makes coalesce(?, 5). Without one, coalesce(?, NULL) stays NULL, and a
        // NOT NULL column then refuses the row.
        std::string standIn = column[1].empty() ? "NULL" : column[1];
        if (isDemanded && isParent)
            standIn = nothing;
        m_columns.push_back({Quoted(column[0]), Quoted((*source)[0]), "coalesce(?, " + standIn + ')',
            IsEncodedText(m_table, column[0]), IsOwnName(column[0])});
        m_isShared = true;
        // The key is kept in the source's spelling, as the WHERE conditions run there.
        if (column[4] == "1") {
            m_key = Quoted((*source)[0]);
            m_keyPlace = int(m_columns.size()) - 1;
        }
    }
}

std::string CRowCopy::Join(std::string Column::* part) const
{
    std::string joined;
    for (const Column& column : m_columns)
        joined += (joined.empty() ? "" : ", ") + column.*part;
    return joined;
}

// Without a shared column the target keeps its rows. The two passes matter when a source holds the
// numbers 1, NULL and 2: copied in that order, the second row could take the 2, and the third
// would be left out as a duplicate.
void CRowCopy::Run()
{
    if (!m_isShared)
        return;
    Query(m_target, "DELETE FROM " + Quoted(m_table));
    if (m_key.empty())
        return CopyWhere({});
    // What has no number gets one when all others have theirs.
    CopyWhere(" WHERE " + m_key + " IS NOT NULL");
    CopyWhere(" WHERE " + m_key + " IS NULL");
}

void CRowCopy::CopyWhere(const std::string& condition)
{
    const Statement rows =
        Prepare(m_source, "SELECT " + Join(&Column::Source) + " FROM " + Quoted(m_sourceTable) + condition);
    const Statement insert = Prepare(m_target,
        "INSERT INTO " + Quoted(m_table) + " (" + Join(&Column::Name) + ") VALUES (" + Join(&Column::Value) + ')');
    int result = sqlite3_step(rows.get());
    for (; result == SQLITE_ROW; result = sqlite3_step(rows.get())) {
        Bind(insert.get(), rows.get());
        const int inserted = HasTooLargeNumber(rows.get()) ? SQLITE_MISMATCH : sqlite3_step(insert.get());
        if (IsBadRow(inserted))
            LeaveOut(rows.get());
        else if (inserted != SQLITE_DONE)
            throw CDatabaseError(m_target);
        else
            ++m_copied;
        // Without the reset the statement could not be bound again. It repeats the error of a
        // refused row, which has been dealt with by now.
        sqlite3_reset(insert.get());
    }
    // The loop also ends on a read error; without this check a table read by half would pass for a
    // whole one.
    if (result != SQLITE_DONE)
        throw CDatabaseError(m_source);
}

void CRowCopy::Bind(sqlite3_stmt* insert, sqlite3_stmt* row) const
{
    for (int i = 0; i < int(m_columns.size()); ++i) {
        const bool isText = sqlite3_column_type(row, i) == SQLITE_TEXT;
        const bool isEncoded = isText && m_columns[std::size_t(i)].IsEncoded;
        // NULL must arrive as NULL for coalesce() to act. Placeholders count from 1, result
        // columns from 0.
        if (!isText || (!isEncoded && IsUtf8(TextAt(row, i)))) {
            sqlite3_bind_value(insert, i + 1, sqlite3_column_value(row, i));
            continue;
        }
        const std::string stored(TextAt(row, i));
        const std::string text = isEncoded ? ToEncodedUtf8(stored) : ToUtf8(stored);
        // SQLite has to take its own copy, as the text is gone before the insert is stepped.
        sqlite3_bind_text(insert, i + 1, text.data(), int(text.size()), SQLITE_TRANSIENT);
    }
}

bool CRowCopy::HasTooLargeNumber(sqlite3_stmt* row) const
{
    // 2147483647 passes, 2147483648 does not; a NULL key reads as 0 and passes.
    return !m_key.empty() && sqlite3_column_int64(row, m_keyPlace) > std::numeric_limits<int>::max();
}

// Counting goes on after the names are full. A row with the number 7 and the name Gate is listed
// as "7 Gate".
void CRowCopy::LeaveOut(sqlite3_stmt* row)
{
    ++m_leftOut.Count;
    if (m_leftOut.Names.size() >= MostNames)
        return;
    std::string name(TextAt(row, 0)); // the number, or whose it is
    for (int i = 1; i < int(m_columns.size()); ++i) {
        const Column& column = m_columns[std::size_t(i)];
        const std::string stored(TextAt(row, i));
        if (column.IsName && !stored.empty())
            name += (name.empty() ? "" : " ") + (column.IsEncoded ? DecodeToUtf8(stored) : ToUtf8(stored));
    }
    m_leftOut.Names.push_back(name);
}

} // namespace Migrale
