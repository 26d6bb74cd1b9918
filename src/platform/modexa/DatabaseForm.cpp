#include "platform/modexa/DatabaseForm.h"

#include "platform/common/Sqlite3DO.h"
#include "platform/rivet/Log.h"

#include <QFileInfo>

#include <algorithm>

namespace Modexa {

bool DatabaseForm::IsCurrent(const DatabaseForm& reference) const
{
    return Version >= reference.Version && CanBeRead(reference);
}

bool DatabaseForm::IsFromNewerRelease(const DatabaseForm& reference) const
{
    return Version > reference.Version && !CanBeRead(reference);
}

bool DatabaseForm::HasDataFor(const DatabaseForm& reference) const
{
    return reference.Tables.empty()
        || std::any_of(reference.Tables.begin(), reference.Tables.end(),
            [this](const auto& table) { return Tables.contains(table.first); });
}

bool DatabaseForm::CanBeRead(const DatabaseForm& reference) const
{
    return std::all_of(reference.Tables.begin(), reference.Tables.end(), [this](const auto& table) {
        const auto found = Tables.find(table.first);
        return found != Tables.end() && found->second.size() >= table.second.size()
            && std::equal(table.second.begin(), table.second.end(), found->second.begin());
    });
}

std::optional<DatabaseForm> ReadForm(const QString& path)
{
    if (!QFileInfo(path).isFile())
        return std::nullopt;
    try {
        Sqlite3DO::CDatabase database(path.toStdString());
        DatabaseForm form;
        Sqlite3DO::CSQLite3Recordset rows;
        database.Execute("PRAGMA user_version", {}, &rows);
        form.Version = rows.GetInt(0);
        database.Execute("SELECT lower(t.name), lower(c.name) FROM sqlite_master t JOIN pragma_table_info(t.name) c"
                         " WHERE t.type = 'table' AND t.name NOT LIKE 'sqlite#_%' ESCAPE '#' ORDER BY t.name, c.cid",
            {}, &rows);
        for (; !rows.IsEOF(); rows.MoveNext())
            form.Tables[rows.GetString(0)].push_back(rows.GetString(1));
        return form;
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        RIVET_LOG(Error, "[Database]", "%s: %s", qUtf8Printable(path), error.what());
        return std::nullopt;
    }
}

bool IsDamaged(const QString& path)
{
    if (!QFileInfo(path).isFile())
        return false;
    try {
        Sqlite3DO::CSQLite3Recordset verdict;
        Sqlite3DO::CDatabase(path.toStdString()).Execute("PRAGMA quick_check(1)", {}, &verdict);
        if (verdict.GetString(0) == "ok")
            return false;
        RIVET_LOG(Error, "[Database]", "%s: %s", qUtf8Printable(path), verdict.GetString(0).c_str());
        return true;
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        RIVET_LOG(Error, "[Database]", "%s: %s", qUtf8Printable(path), error.what());
        return error.IsDamage();
    }
}

bool IsHeld(const QString& path, std::chrono::milliseconds patience)
{
    if (!QFileInfo(path).isFile())
        return false;
    try {
        Sqlite3DO::CDatabase database(path.toStdString());
        database.SetLongestWait(patience);
        database.Execute("BEGIN EXCLUSIVE");
        return false;
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        return error.IsHeld();
    }
}

} // namespace Modexa
