#pragma once

#include "platform/migrale/Connection.h"
#include "platform/migrale/LeftOutRows.h"

namespace Migrale {

// Copies the rows of one table into another database. Row by row: a bad one then costs nothing but itself, and the two
// files may keep their texts in different codes.
class CRowCopy {
public:
    CRowCopy(sqlite3* source, const std::string& sourceTable, sqlite3* target, const std::string& table);

    void Run(); // in place of the rows that the target has
    const LeftOutRows& GetLeftOut() const { return m_leftOut; }
    bool IsEveryRowLeftOut() const { return m_copied == 0 && m_leftOut.Count > 0; }

private:
    struct Column {
        std::string Name; // quoted, as the next one
        std::string Source;
        std::string Value; // a placeholder, and what stands in for a missing value
        bool IsEncoded;
        bool IsName;
    };

    void FindColumns();
    std::string Join(std::string Column::* part) const;
    void CopyWhere(const std::string& condition);
    void Bind(sqlite3_stmt* insert, sqlite3_stmt* row) const;
    bool HasTooLargeNumber(sqlite3_stmt* row) const;
    void LeaveOut(sqlite3_stmt* row);

    sqlite3* const m_source;
    const std::string m_sourceTable;
    sqlite3* const m_target;
    const std::string m_table;
    std::vector<Column> m_columns;
    bool m_isShared = false; // there is something to copy
    std::string m_key; // the source's column of the numbers
    int m_keyPlace = 0;
    std::int64_t m_copied = 0;
    LeftOutRows m_leftOut;
};

} // namespace Migrale
