/*
 * Makes the logs and file lists in "Local" follow the accounts and cameras when a new "System" or
 * "Entity" waits. CNumbers answers which number an owner will have, FindChanges collects the
 * numbers that differ, and Make writes them into a copy, which is then moved to the prepared
 * files. The notes about files are changed last, by the same rules. Nothing is copied when no
 * number changes.
 */
#include "controller/DBOperation/PreparedLocal.h"

#include "api/ErrorCode.h"
#include "controller/DBOperation/ImportedOwners.h"
#include "logical/Local/FileNotes.h"
#include "logical/Local/LocalLog.h"
#include "platform/common/BaseDBConn.h"
#include "platform/media/MediaFiles.h"
#include "platform/migrale/TableCopy.h"
#include "platform/modexa/DatabaseForm.h"
#include "platform/modexa/DBOperation.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Paths.h"

#include <QScopeGuard>

namespace sentrel {

namespace {

// The numbers that accounts and cameras will have. A row also tells a name or the path of its file.
class CNumbers {
public:
    // Each side is loaded only when its database waits. Otherwise its optional stays empty, and
    // the numbers come back unchanged.
    explicit CNumbers(const QStringList& waiting)
    {
        if (waiting.contains("System"))
            m_accounts = CImportedOwners::OfAccounts();
        if (waiting.contains("Entity"))
            m_cameras = CImportedOwners::OfCameras();
    }

    int OfAccount(int number, const std::string& name) const
    {
        // Such a row has only its name left to go by. It returns to an account that the import
        // brings back under this name, and otherwise stays as it is.
        if (m_accounts && number == CLocalLog::DeletedUser)
            return m_accounts->FindReturning(name).value_or(number);
        const auto isNamed = [&name](const std::string& account) { return account == name; };
        // An account that the import lacks becomes DeletedUser. Other numbers of zero or less pass
        // through.
        return m_accounts && number > 0 ? m_accounts->Find(number, isNamed).value_or(CLocalLog::DeletedUser) : number;
    }

    // A later import may bring back a camera that is gone. So the file keeps its number, and once that is another
    // camera's, in a form that belongs to none: -5 for 4.
    int OfCamera(int number, const std::string& path) const
    {
        if (!m_cameras)
            return number;
        const auto isNamed = [&path](const std::string& camera) { return media::IsNamedAfter(path, camera); };
        // The same formula leads back: -1 - 4 is -5, and -1 - (-5) is 4.
        const int otherForm = -1 - number;
        // The old number returns only with a camera whose name fits the path of the file. Until
        // then the row keeps its negative number for a later import.
        if (number < -1)
            return m_cameras->BringsBack(otherForm, isNamed) ? otherForm : number;
        // Three cases for camera 4: found in the import, it takes the number it has there; not
        // found while the import has another 4, it becomes -5; with no 4 in the import it stays 4.
        return m_cameras->Find(number, isNamed).value_or(m_cameras->Has(number) ? otherForm : number);
    }

private:
    std::optional<CImportedOwners> m_accounts;
    std::optional<CImportedOwners> m_cameras;
};

struct Change {
    std::string Table;
    std::string Column;
    std::string Name; // an expression, since only rows that have lost their owner are told apart by it
    std::map<std::pair<int, std::string>, int> Numbers;
};

std::vector<Change> FindChanges(const QString& local, const CNumbers& numbers)
{
    struct Column {
        std::string Table;
        std::string Number;
        std::string Name;
        int (CNumbers::*Follow)(int number, const std::string& name) const;
    };
    static const Column columns[] = {{"AlarmLog", "UserID", "UserName", &CNumbers::OfAccount},
        {"OperationLog", "UserID", "UserName", &CNumbers::OfAccount},
        {"SystemLog", "UserID", "UserName", &CNumbers::OfAccount},
        {"PictureFile", "CameraID", "FilePath", &CNumbers::OfCamera},
        {"VideoFile", "CameraID", "FilePath", &CNumbers::OfCamera}};
    std::vector<Change> changes;
    Sqlite3DO::CDatabase database(local.toStdString());
    for (const auto& [table, number, name, follow] : columns) {
        // Below -1 the name joins the number in telling rows apart, since several lost owners may
        // share one number. For other numbers the expression is empty, and all rows of a number
        // form one group.
        Change change{table, number, "iif(" + number + " < -1, " + name + ", '')", {}};
        Sqlite3DO::CSQLite3Recordset rows; // the latest of each owner
        // In SQLite a plain column beside max(ID) takes its value from the row with the highest
        // ID. If user 2 was logged as "anna" and later as "ann", the one row for 2 says "ann".
        database.Execute(
            "SELECT " + number + ", " + name + ", " + change.Name + ", max(ID) FROM " + table + " GROUP BY 1, 3", {},
            &rows);
        for (; !rows.IsEOF(); rows.MoveNext()) {
            const int before = rows.GetInt(0);
            const int after = (numbers.*follow)(before, rows.GetString(1));
            // Only real changes are kept, so that PrepareCopy can tell from an empty list that no
            // copy is needed.
            if (after != before)
                change.Numbers[{before, rows.GetString(2)}] = after;
        }
        if (!change.Numbers.empty())
            changes.push_back(change);
    }
    return changes;
}

void Make(const std::vector<Change>& changes, const QString& local)
{
    Sqlite3DO::CDatabase database(local.toStdString());
    database.Execute("BEGIN IMMEDIATE");
    // A temporary table belongs to the connection and not to the file, so the prepared database
    // does not keep it.
    database.Execute(
        "CREATE TEMP TABLE Followed (Before INTEGER, Name TEXT, After INTEGER, PRIMARY KEY (Before, Name))");
    for (const auto& [table, column, name, numbers] : changes) {
        database.Execute("DELETE FROM Followed");
        // The pair (4, '') reaches all rows of number 4, but -5 with a path only the rows with
        // that path. Rows without a pair keep their number. With 2 to 3 and 3 to 2, separate
        // updates would leave every row at 2.
        for (const auto& [before, after] : numbers)
            database.Execute("INSERT INTO Followed VALUES (?, ?, ?)", {before.first, before.second, after});
        // In one statement, since two may have swapped their numbers.
        database.Execute("UPDATE " + table + " SET " + column + " = After FROM Followed WHERE Before = " + column
            + " AND Followed.Name = " + name);
    }
    database.Execute("COMMIT");
}

// The check of the logs puts a damaged "Local" aside at this start.
bool MarkDamage()
{
    return QFile(CBaseDBConn::GetDamageMark("Local")).open(QIODevice::WriteOnly);
}

// In a copy: the present "Local" stays right as long as the present databases stay.
bool PrepareCopy(QString& error, const CNumbers& numbers)
{
    const QString local = SentrelGUIToolkit::GetTargetPathFile("Local");
    const QString copy = Modexa::PreparedFiles::PathOf("Local.upgrade");
    // Runs on each way out. After a successful move there is no copy left to remove.
    const auto removeRest = qScopeGuard([&copy] { // the disk may be full of it
        Modexa::RemoveJournals(copy);
        QFile::remove(copy);
    });
    try {
        const std::vector<Change> changes = FindChanges(local, numbers);
        if (changes.empty())
            return true;
        std::string reason;
        if (!Migrale::CopyDatabase(local.toStdString(), copy.toStdString(), reason)) {
            error = QString::fromStdString(reason);
            return false;
        }
        Modexa::KeepToOwner(copy);
        Make(changes, copy);
        // Damage does not count as a failure: no copy is moved, and once the mark is set the
        // answer is true. The same goes for damage that shows up as an exception below.
        if (Modexa::IsDamaged(copy))
            return MarkDamage();
        if (Modexa::MoveOver(copy, Modexa::PreparedFiles::PathOf("Local")))
            return true;
        error = Modexa::GetErrorText(ErrorModule::Client, ErrorNo::FileNotWritten);
    } catch (const Sqlite3DO::CSQlite3Error& failure) {
        RIVET_LOG(Error, "[Database]", "%s: %s", qUtf8Printable(local), failure.what());
        if (failure.IsDamage())
            return MarkDamage();
        error = Modexa::GetErrorText(
            ErrorModule::Client, failure.IsDiskFull() ? ErrorNo::DiskFull : ErrorNo::DatabaseRefused);
    }
    return false;
}

} // namespace

bool PrepareLocal(QString& error, const QStringList& waiting)
{
    const bool isConcerned = waiting.contains("System") || waiting.contains("Entity");
    // Without one of these two no number changes, and a "Local" without data has none to follow.
    if (!isConcerned || Modexa::IsWithoutData("Local"))
        return true;
    try {
        // Loaded once for both the database and the notes, so that they follow the same state. A
        // database that is held throws here and ends as DatabaseRefused.
        const CNumbers numbers(waiting);
        if (!PrepareCopy(error, numbers))
            return false;
        // Comes after the copy, so that a failure there leaves the notes as they were. The path of
        // the file speaks for the camera, the user name of each row for the account.
        CFileNotes().Change([&numbers](FileLogStruct& note) {
            note.File.CameraID = numbers.OfCamera(note.File.CameraID, note.File.FilePath);
            for (OperationLogStruct& row : note.Rows)
                row.UserID = numbers.OfAccount(row.UserID, row.UserName);
        });
        return true;
    } catch (const Sqlite3DO::CSQlite3Error&) {
        error = Modexa::GetErrorText(ErrorModule::Client, ErrorNo::DatabaseRefused);
        return false;
    }
}

} // namespace sentrel
