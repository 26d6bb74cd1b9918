#include "logical/System/DatabaseSession/KeyMapSession.h"

#include "logical/System/DatabaseSession/SystemDatabase.h"

namespace sentrel::KeyMapSession {

void Query(const std::string& table, std::vector<int>& codes)
{
    Sqlite3DO::CSQLite3Recordset row;
    for (SystemDatabase().Execute("SELECT * FROM " + table, row); !row.IsEOF(); row.MoveNext()) {
        const int key = row.GetInt(0);
        if (key >= 0 && key < int(codes.size()))
            codes[key] = row.GetInt(1);
    }
}

bool ClearAndInsert(const std::string& table, const std::vector<int>& codes)
{
    SystemDatabase().BeginTransaction();
    Clear(table);
    for (int key = 0; key < int(codes.size()); ++key)
        SystemDatabase().Execute("INSERT INTO " + table + " (KeyNo, FunctionCode) VALUES (?, ?)", {key, codes[key]});
    return SystemDatabase().Commit();
}

bool Clear(const std::string& table)
{
    return SystemDatabase().Execute("DELETE FROM " + table);
}

} // namespace sentrel::KeyMapSession
