#include "platform/modexa/DBOperation.h"

#include "platform/common/BaseDBConn.h"
#include "platform/common/Refuse.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/rivet/Log.h"
#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/GenericDS.h"
#include "platform/toolkit/Paths.h"

#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <algorithm>
#include <filesystem>
#include <map>
#include <optional>
#include <vector>

using SentrelGUIToolkit::CGenericDS;
using SentrelGUIToolkit::GetTargetPathFile;

namespace Modexa {

namespace {

const QString PendingEnd = QStringLiteral(".new");
constexpr qint64 LargestLogReadAtStart = 16 << 20;

QString MaintainFile(const QString& name)
{
    return GetTargetPathFile("maintain/" + name);
}

QString ReferenceFile(const QString& name)
{
    return MaintainFile(name + ".benchmark");
}

struct DatabaseForm {
    int Version = 0;
    std::map<std::string, std::vector<std::string>> Tables; // name to columns
};

// Nothing when the file is missing or no database. A cut-off file fails here too: SQLite compares its size.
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

bool HasTables(const DatabaseForm& form, const DatabaseForm& reference)
{
    return std::all_of(reference.Tables.begin(), reference.Tables.end(),
        [&form](const auto& table) { return form.Tables.contains(table.first); });
}

bool IsOlder(const QString& path, const QString& name)
{
    const std::optional<DatabaseForm> form = ReadForm(path);
    const std::optional<DatabaseForm> reference = ReadForm(ReferenceFile(name));
    return form && reference && form->Version < reference->Version;
}

// Rows are read by position: what a newer release added must stand behind the columns known here.
bool CanBeRead(const DatabaseForm& form, const DatabaseForm& reference)
{
    return std::all_of(reference.Tables.begin(), reference.Tables.end(), [&form](const auto& table) {
        const auto found = form.Tables.find(table.first);
        return found != form.Tables.end() && found->second.size() >= table.second.size()
            && std::equal(table.second.begin(), table.second.end(), found->second.begin());
    });
}

// Another database's journal would be played into the file that comes in its place.
void RemoveJournals(const QString& database)
{
    for (const char* end : {"-journal", "-wal", "-shm"})
        QFile::remove(database + end);
}

bool IsWithoutData(const QString& name)
{
    const QFileInfo file(GetTargetPathFile(name));
    if (!file.exists() || file.size() == 0)
        return true;
    const std::optional<DatabaseForm> form = ReadForm(file.filePath());
    const std::optional<DatabaseForm> reference = ReadForm(ReferenceFile(name));
    return form && form->Tables.empty() && reference && !reference->Tables.empty();
}

// Puts "maintain/<name>" in the place of the database. Interrupted anywhere, the next start goes on from there.
bool TakePreparedFile(const QString& name)
{
    const QString prepared = MaintainFile(name);
    const QString database = GetTargetPathFile(name);
    const QString backup = database + ".bak";
    if (!IsWithoutData(name)) { // looking into the database has also ended what its journal held open
        if (!MoveOver(database, backup))
            return false;
        RemoveJournals(database);
        if (MoveOver(prepared, database))
            return true;
        MoveOver(backup, database);
        return false;
    }
    RemoveJournals(database);
    return MoveOver(prepared, database);
}

bool IsPrepared(const QString& name)
{
    const QString prepared = MaintainFile(name);
    if (!QFile::exists(prepared))
        return false;
    const std::optional<DatabaseForm> form = ReadForm(prepared);
    const std::optional<DatabaseForm> reference = ReadForm(ReferenceFile(name));
    const bool usable =
        form && !IsDamaged(prepared) && (!form->Tables.empty() || (reference && reference->Tables.empty()));
    if (!usable)
        RIVET_LOG(Error, "[Database]", "%s is no database and left out.", qUtf8Printable(prepared));
    return usable;
}

QFileInfoList PendingFiles()
{
    return QDir(MaintainFile({})).entryInfoList({'*' + PendingEnd}, QDir::Files);
}

void RemovePendingFiles()
{
    for (const QFileInfo& file : PendingFiles())
        QFile::remove(file.filePath());
}

// Exists while the files of a whole import are renamed. A start that finds it renames the rest: half an import would
// give the user cameras without their devices.
QString WholeImportMark()
{
    return MaintainFile("import.whole");
}

// Earlier releases left them readable for all: each database with its journal, backups and work copies.
void KeepDatabasesToOwner()
{
    QStringList patterns{"NetSys.mdb"};
    for (const QFileInfo& reference : QDir(MaintainFile({})).entryInfoList({"*.benchmark"}, QDir::Files)) {
        const QString name = reference.completeBaseName();
        patterns << name << name + ".*" << name + "-*";
    }
    for (const QString& folder : {SentrelGUIToolkit::GetTargetPath(), MaintainFile({})}) {
        for (const QFileInfo& file : QDir(folder).entryInfoList(patterns, QDir::Files | QDir::CaseSensitive)) {
            if (file.suffix() != "benchmark")
                KeepToOwner(file.filePath());
        }
    }
}

// There is no controller while the program starts, and so no user either.
void WriteLog(int type)
{
    if (auto* controller = FindController())
        controller->WriteOtherLog(type);
}

bool TakePendingFiles()
{
    QFile mark(WholeImportMark());
    if (!mark.open(QIODevice::WriteOnly))
        return false;
    const QFileInfoList files = PendingFiles();
    const bool taken = std::all_of(files.begin(), files.end(),
        [](const QFileInfo& file) { return MoveOver(file.filePath(), file.filePath().chopped(PendingEnd.size())); });
    mark.remove();
    return taken;
}

} // namespace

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

void KeepToOwner(const QString& path)
{
    using std::filesystem::perms;
    std::error_code unsupported; // some file systems know no owners
    std::filesystem::permissions(QFileInfo(path).filesystemFilePath(), perms::group_all | perms::others_all,
        std::filesystem::perm_options::remove, unsupported);
}

bool ReplaceFile(const QString& source, const QString& target)
{
    QFile from(source);
    if (!from.open(QIODevice::ReadOnly) || !QDir().mkpath(QFileInfo(target).path()))
        return sentrel::Refuse(from.isOpen() ? sentrel::ErrorNo::FileNotWritten : sentrel::ErrorNo::FileNotRead);
    return Rivet::WriteWholeFile(target, [&from](QFileDevice& to) {
        to.setPermissions(QFile::ReadOwner | QFile::WriteOwner);
        QByteArray buffer(1 << 16, Qt::Uninitialized);
        qint64 size = 0;
        while ((size = from.read(buffer.data(), buffer.size())) > 0) {
            if (to.write(buffer.constData(), size) != size)
                return false;
        }
        return size == 0;
    });
}

bool MoveOver(const QString& source, const QString& target)
{
    std::error_code error;
    std::filesystem::rename(QFileInfo(source).filesystemFilePath(), QFileInfo(target).filesystemFilePath(), error);
    return !error;
}

QString PendingImportFile(const QString& name)
{
    return MaintainFile(name + PendingEnd);
}

int CDBBaseOperation::Exec()
{
    return Run() ? 0 : -1;
}

QString CDBBaseOperation::GetLastErrorMsg() const
{
    const QString error = GetImplError();
    return error.isEmpty() ? tr("The operation on the databases failed.") : error;
}

CDBCheckOperation::CDBCheckOperation(CBaseDBCheckImpl* impl)
    : m_impl(impl)
{
}

bool CDBCheckOperation::Run()
{
    KeepDatabasesToOwner();
    if (QFile::exists(WholeImportMark()))
        TakePendingFiles();
    return m_impl->Check();
}

QString CDBCheckOperation::GetImplError() const
{
    return m_impl->GetLastError();
}

CDBExportOperation::CDBExportOperation(CBaseDBExportImpl* impl)
    : m_impl(impl)
{
}

void CDBExportOperation::SetExportedFile(const QString& path)
{
    m_impl->SetFilePath(path);
}

bool CDBExportOperation::Run()
{
    const bool exported = m_impl->Export();
    if (exported)
        WriteLog(sentrel::OperationLogStruct::DatabaseBackup);
    return exported;
}

QString CDBExportOperation::GetImplError() const
{
    return m_impl->GetLastError();
}

CDBImportOperation::CDBImportOperation(CBaseDBImportImpl* impl)
    : m_impl(impl)
{
}

void CDBImportOperation::SetImportedFile(const QString& path)
{
    m_impl->SetFilePath(path);
}

bool CDBImportOperation::Run()
{
    RemovePendingFiles(); // of an import that was interrupted
    const bool imported = m_impl->Import() && TakePendingFiles();
    RemovePendingFiles();
    if (imported)
        WriteLog(sentrel::OperationLogStruct::DatabaseRevert);
    return imported;
}

QString CDBImportOperation::GetImplError() const
{
    return m_impl->GetLastError();
}

bool CDBCheckImplHelper::ImportData(QString&, const std::string&, const std::string&)
{
    return false;
}

bool CDBCheckImplHelper::CheckSingleDBExisted(QString& error, const QString& name)
{
    if (!ReplaceByPrepared(error, name))
        return false;
    if (IsDamaged(GetTargetPathFile(name))) {
        error = DamageText(name);
        return false;
    }
    QFile::remove(sentrel::CBaseDBConn::GetDamageMark(name));
    return MakeCurrent(error, name);
}

bool CDBCheckImplHelper::CheckLogDBExisted(QString& error, QStringList& warnings, const QString& name)
{
    if (!ReplaceByPrepared(error, name))
        return false;
    const QString database = GetTargetPathFile(name);
    const QString mark = sentrel::CBaseDBConn::GetDamageMark(name);
    const bool isRead =
        QFileInfo(database).size() <= LargestLogReadAtStart || QFile::exists(mark) || !ReadForm(database);
    if (isRead && IsDamaged(database)) {
        const QString aside = database + ".damaged." + QString::number(QDateTime::currentMSecsSinceEpoch());
        if (!MoveOver(database, aside)) {
            error = DamageText(name);
            return false;
        }
        warnings << tr("The database \"%1\" is damaged, so the logs and the lists of clips and snapshots begin anew. "
                       "The clips and snapshots themselves are untouched. The damaged file is kept as %2")
                        .arg(name, aside);
    }
    QFile::remove(mark);
    return MakeCurrent(error, name);
}

QString CDBCheckImplHelper::DamageText(const QString& name)
{
    const QString database = GetTargetPathFile(name);
    const QString backup = database + ".bak";
    const QString text = tr("The database \"%1\" is damaged. Put an undamaged copy in the place of %2, or take that "
                            "file away to begin with an empty one.")
                             .arg(name, database);
    if (!ReadForm(backup) || IsDamaged(backup))
        return text;
    const QString date = QLocale().toString(QFileInfo(backup).lastModified(), QLocale::ShortFormat);
    return text + u'\n' + tr("A copy of %1 lies in %2").arg(date, backup);
}

bool CDBCheckImplHelper::MakeCurrent(QString& error, const QString& name)
{
    const QString database = GetTargetPathFile(name);
    if (IsWithoutData(name)) {
        RemoveJournals(database);
        if (!ReplaceFile(ReferenceFile(name), database)) {
            error = tr("The database \"%1\" is missing and cannot be made.").arg(name);
            return false;
        }
    }
    const std::optional<DatabaseForm> form = ReadForm(database);
    if (!form) {
        error = tr("The database \"%1\" cannot be opened. Another program may be using it, or you may "
                   "not have the right to read it.")
                    .arg(name);
        return false;
    }
    const std::optional<DatabaseForm> reference = ReadForm(ReferenceFile(name));
    if (!reference)
        return true;
    if (form->Version < reference->Version)
        return Upgrade(error, name, database) && ReplaceByPrepared(error, name);
    if (CanBeRead(*form, *reference))
        return true;
    error = tr("The database \"%1\" comes from a newer release, which this one cannot read.").arg(name);
    return false;
}

bool CDBCheckImplHelper::ReplaceByPrepared(QString& error, const QString& name)
{
    const QString prepared = MaintainFile(name);
    if (!IsPrepared(name))
        return true;
    // An imported one is upgraded here: later it would become the backup, in the place of the user's own data.
    if (IsOlder(prepared, name) && !Upgrade(error, name, prepared)) {
        QFile::remove(prepared);
        return false;
    }
    if (TakePreparedFile(name))
        return true;
    error = tr("The database \"%1\" cannot be replaced by the imported one.").arg(name);
    return false;
}

bool CDBCheckImplHelper::Upgrade(QString& error, const QString& name, const QString& source)
{
    const QString work = MaintainFile(name + ".upgrade");
    QString reason;
    if (ReplaceFile(ReferenceFile(name), work) && ImportData(reason, source.toStdString(), work.toStdString())
        && MoveOver(work, MaintainFile(name)))
        return true;
    QFile::remove(work);
    error = tr("The database \"%1\" cannot be brought into the form of this release.").arg(name);
    if (!reason.isEmpty())
        error += u'\n' + reason;
    return false;
}

bool CDBImportImplHelper::ImportSingleDB2x(QString& error, const QString& path, const QString& name)
{
    const std::optional<DatabaseForm> form = ReadForm(path);
    const std::optional<DatabaseForm> reference = ReadForm(ReferenceFile(name));
    if (!form || !reference || !HasTables(*form, *reference)) {
        error = tr("\"%1\" is not a database \"%2\" of this program.").arg(QFileInfo(path).fileName(), name);
        return false;
    }
    if (form->Version >= reference->Version && !CanBeRead(*form, *reference)) {
        error = tr("The database \"%1\" comes from a newer release, which this one cannot read.").arg(name);
        return false;
    }
    if (IsDamaged(path)) {
        error = tr("\"%1\" is damaged. Nothing was imported.").arg(QFileInfo(path).fileName());
        return false;
    }
    if (ReplaceFile(path, PendingImportFile(name)))
        return true;
    error = tr("The database \"%1\" cannot be copied.").arg(name);
    return false;
}

bool CProfileImportImplHelper::ImportSingleProfile2x(QString& error, const QString& path, const QString& name)
{
    CGenericDS imported;
    if (!imported.LoadXML(path) || imported.GetAttribute("Version").isEmpty() || imported.GetChildrenCount() == 0) {
        error = tr("\"%1\" is not a settings file of this program.").arg(QFileInfo(path).fileName());
        return false;
    }
    CGenericDS settings;
    if (!settings.LoadXML(GetTargetPathFile(name)) && !settings.LoadXML(ReferenceFile(name))) {
        error = tr("The settings file \"%1\" is damaged.").arg(name);
        return false;
    }
    CClientConfigManager::CopyValues(imported, settings);
    if (settings.SaveXML(PendingImportFile(name)))
        return true;
    error = tr("The settings file \"%1\" cannot be copied.").arg(name);
    return false;
}

} // namespace Modexa
