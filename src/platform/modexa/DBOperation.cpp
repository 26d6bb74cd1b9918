/*
 * Checks, exports and imports the program's databases, and brings them into the form of this
 * release. An import only writes drafts, which are released together as prepared files once all of
 * it went well. At the next start the check finishes a release that was cut short, tests and
 * upgrades the prepared files, and then lets them take the place of the databases in use. Each
 * database is measured against its reference file, which also serves as the empty one to begin
 * with. Failures travel up as an error text, while losses that do not stop the program go to
 * UnreadWarnings.
 */
#include "platform/modexa/DBOperation.h"

#include "platform/common/BaseDBConn.h"
#include "platform/common/Refuse.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/ClientConfigManager.h"
#include "platform/modexa/DatabaseForm.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/modexa/UnreadWarnings.h"
#include "platform/rivet/WholeFile.h"
#include "platform/toolkit/GenericDS.h"
#include "platform/toolkit/Paths.h"

#include <QDateTime>
#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <algorithm>
#include <filesystem>
#include <optional>

using SentrelGUIToolkit::CGenericDS;
using SentrelGUIToolkit::GetTargetPathFile;

namespace Modexa {

namespace {

// 16 << 20 is 16,777,216 bytes, or 16 MiB.
constexpr qint64 LargestLogReadAtStart = 16 << 20;

// Earlier releases left them readable for all: each database with its journal, backups and work copies.
void KeepDatabasesToOwner()
{
    QStringList patterns{"NetSys.mdb"};
    for (const QFileInfo& reference : QDir(PreparedFiles::PathOf({})).entryInfoList({"*.benchmark"}, QDir::Files)) {
        const QString name = reference.completeBaseName();
        // A reference Local.benchmark gives the patterns Local, Local.* and Local-*, which match
        // Local.bak and Local-journal, for example.
        patterns << name << name + ".*" << name + "-*";
    }
    for (const QString& folder : {SentrelGUIToolkit::GetTargetPath(), PreparedFiles::PathOf({})}) {
        for (const QFileInfo& file : QDir(folder).entryInfoList(patterns, QDir::Files | QDir::CaseSensitive)) {
            // The pattern with the dot matches the reference file as well, whose rights stay as
            // they are.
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

QString DamageText(const QString& name)
{
    const QString database = GetTargetPathFile(name);
    const QString backup = database + ".bak";
    const QString text = CDBCheckImplHelper::tr("The database \"%1\" is damaged. Put an undamaged copy in the place of "
                                                "%2, or take that file away to begin with an empty one.")
                             .arg(name, database);
    // The backup is offered to the user only if it can be read and is itself undamaged.
    if (!ReadForm(backup) || IsDamaged(backup))
        return text;
    const QString date = QLocale().toString(QFileInfo(backup).lastModified(), QLocale::ShortFormat);
    return text + u'\n' + CDBCheckImplHelper::tr("An undamaged copy from %1 is kept as %2").arg(date, backup);
}

QString NewerReleaseText(const QString& name)
{
    return CDBCheckImplHelper::tr("The database \"%1\" comes from a newer release, which this one cannot read.")
        .arg(name);
}

QString InaccessibleText(const QString& name)
{
    return CDBCheckImplHelper::tr("The database \"%1\" cannot be opened. Another program may be using it, or you may "
                                  "not have the right to read it.")
        .arg(name);
}

// What keeps a prepared file from ever taking its database's place; empty for a good one.
QString FindFault(const QString& name)
{
    const QString path = PreparedFiles::PathOf(name);
    const std::optional<DatabaseForm> form = ReadForm(path);
    const std::optional<DatabaseForm> reference = ReadForm(ReferenceFile(name));
    // This test comes before the one for damage, so a file that would fail both is reported as
    // newer and not as damaged.
    if (form && reference && form->IsFromNewerRelease(*reference))
        return NewerReleaseText(name);
    if (IsDamaged(path) || (form && reference && !form->HasDataFor(*reference)))
        return CDBCheckImplHelper::tr("\"%1\" is damaged.").arg(name);
    return {};
}

bool TakePrepared(QString& error, const QString& name)
{
    if (PreparedFiles::Take(name))
        return true;
    error = CDBCheckImplHelper::tr("The database \"%1\" cannot be replaced by the imported one.").arg(name);
    return false;
}

} // namespace

void KeepToOwner(const QString& path)
{
    using std::filesystem::perms;
    std::error_code unsupported; // some file systems know no owners
    // Only the rights of group and others are taken away, the owner's stay. With the error code
    // the call does not throw, and a failure is passed over.
    std::filesystem::permissions(QFileInfo(path).filesystemFilePath(), perms::group_all | perms::others_all,
        std::filesystem::perm_options::remove, unsupported);
}

bool ReplaceFile(const QString& source, const QString& target)
{
    QFile from(source);
    // If the source does not open, the folder is not made and the error is FileNotRead; if it is
    // open, the folder was what failed.
    if (!from.open(QIODevice::ReadOnly) || !QDir().mkpath(QFileInfo(target).path()))
        return sentrel::Refuse(from.isOpen() ? sentrel::ErrorNo::FileNotWritten : sentrel::ErrorNo::FileNotRead);
    return Rivet::WriteWholeFile(target, [&from](QFileDevice& to) {
        // The rights are set before the first byte is written, so the content is at no time
        // readable for others.
        to.setPermissions(QFile::ReadOwner | QFile::WriteOwner);
        QByteArray buffer(1 << 16, Qt::Uninitialized);
        qint64 size = 0;
        while ((size = from.read(buffer.data(), buffer.size())) > 0) {
            if (to.write(buffer.constData(), size) != size)
                return false;
        }
        // The last read gives 0 at the end of the source and -1 on an error. Only the former
        // counts as a whole copy.
        return size == 0;
    });
}

bool MoveOver(const QString& source, const QString& target)
{
    std::error_code error;
    // On POSIX the rename replaces the target in one step, but both paths must lie on the same
    // file system.
    std::filesystem::rename(QFileInfo(source).filesystemFilePath(), QFileInfo(target).filesystemFilePath(), error);
    return !error;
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
    // This runs before anything that can fail, so the rights are narrowed even when the check is
    // given up.
    KeepDatabasesToOwner();
    // The check looks for prepared files, so a release that was cut short must be complete before
    // it. If that fails, the check does not run and m_error takes precedence over its text.
    if (PreparedFiles::FinishRelease())
        return m_impl->Check();
    m_error =
        CDBBaseOperation::tr("The imported databases cannot take their place in %1.").arg(PreparedFiles::PathOf({}));
    return false;
}

QString CDBCheckOperation::GetImplError() const
{
    return m_error.isEmpty() ? m_impl->GetLastError() : m_error;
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
    // The ending decides whether Run clears away what still waits from an earlier import. A single
    // file leaves the others waiting beside it.
    m_isWhole = path.endsWith(".zip");
    m_impl->SetFilePath(path);
}

bool CDBImportOperation::Run()
{
    if (!PreparedFiles::FinishRelease()) // of the import before this one
        return false;
    // Handed to Release and not called here, so a failed Import leaves the files of the earlier
    // one waiting.
    const auto replaceEarlierImport = [this] {
        if (m_isWhole)
            PreparedFiles::RemoveWaiting();
        return true;
    };
    // Release is not tried after a failed Import. Either failure removes the drafts, so that a
    // later import cannot release them along with its own.
    if (!m_impl->Import() || !PreparedFiles::Release(replaceEarlierImport)) {
        PreparedFiles::RemoveDrafts();
        return false;
    }
    // After a success the error text tells what was left out, so it becomes a warning and the run
    // still counts as good.
    if (const QString leftOut = m_impl->GetLastError(); !leftOut.isEmpty())
        UnreadWarnings::Add(leftOut);
    WriteLog(sentrel::OperationLogStruct::DatabaseRevert);
    return true;
}

QString CDBImportOperation::GetImplError() const
{
    return m_impl->GetLastError();
}

bool CDBCheckImplHelper::ImportData(QString&, const std::string&, const std::string&)
{
    // A class that does not override this cannot convert anything, and Upgrade then fails for it.
    return false;
}

bool CDBCheckImplHelper::TakePreparedDatabases(QString& error, const QStringList& names)
{
    // All files are tested before one is taken, as they belong together: a single fault refuses
    // the whole set. The result is still true, so the program starts with the databases it has.
    for (const QString& name : names) {
        if (const QString fault = FindFault(name); !fault.isEmpty()) {
            // It goes last: if this is cut short, the rest must not pass for a whole import.
            QStringList refused = names;
            // With the names A, B and C and a fault in B, the order becomes A, C, B.
            refused.removeOne(name);
            PreparedFiles::Refuse(refused << name);
            UnreadWarnings::Add(tr("What was imported is not taken over: %1 The files are kept in %2")
                    .arg(fault, PreparedFiles::PathOf({})));
            return true;
        }
    }
    // All are in this release's form before the first takes its place: the disk may have room for some of them only.
    for (const QString& name : names) {
        const QString prepared = PreparedFiles::PathOf(name);
        const std::optional<DatabaseForm> form = ReadForm(prepared);
        const std::optional<DatabaseForm> reference = ReadForm(ReferenceFile(name));
        // A form that cannot be read needs an upgrade too. Without a readable reference there is
        // nothing to compare with, and a readable file stays as it is. Here the prepared file is
        // the source and is replaced by the result.
        if ((!form || (reference && !form->IsCurrent(*reference))) && !Upgrade(error, name, prepared))
            return false;
    }
    // What another program is changing would become a half backup, without its journal. Nobody waits for that of logs.
    constexpr std::chrono::seconds Patience(15);
    for (const QString& name : names) {
        if (name != "Local" && IsHeld(GetTargetPathFile(name), Patience)) {
            error = InaccessibleText(name);
            return false;
        }
    }
    return std::all_of(names.begin(), names.end(), [&error](const QString& name) { return TakePrepared(error, name); });
}

static QStringList WaitingOf(const QString& name)
{
    // With an empty list TakePreparedDatabases has nothing to do and succeeds.
    return QFile::exists(PreparedFiles::PathOf(name)) ? QStringList{name} : QStringList();
}

bool CDBCheckImplHelper::CheckSingleDBExisted(QString& error, const QString& name)
{
    // Taking comes first, so that the tests below see the database that will be used.
    if (!TakePreparedDatabases(error, WaitingOf(name)))
        return false;
    if (IsDamaged(GetTargetPathFile(name))) {
        error = DamageText(name);
        return false;
    }
    // The mark goes only after the test for damage is passed; a failed one leaves it for the next
    // start.
    QFile::remove(sentrel::CBaseDBConn::GetDamageMark(name));
    return MakeCurrent(error, name);
}

bool CDBCheckImplHelper::CheckLogDBExisted(QString& error, const QString& name)
{
    if (!TakePreparedDatabases(error, WaitingOf(name)))
        return false;
    const QString database = GetTargetPathFile(name);
    const QString mark = sentrel::CBaseDBConn::GetDamageMark(name);
    // A log of 40 MiB with a readable form is not read through unless the mark exists; one of 10
    // MiB is read at each start.
    const bool isRead =
        QFileInfo(database).size() <= LargestLogReadAtStart || QFile::exists(mark) || !ReadForm(database);
    if (isRead && IsDamaged(database)) {
        // The time in milliseconds keeps a file put aside now from replacing one that was put
        // aside earlier.
        const QString aside = database + ".damaged." + QString::number(QDateTime::currentMSecsSinceEpoch());
        if (!MoveOver(database, aside)) {
            error = DamageText(name);
            return false;
        }
        UnreadWarnings::Add(
            tr("The database \"%1\" is damaged, so the logs and the lists of clips and snapshots begin anew. "
               "The clips and snapshots themselves are untouched. The damaged file is kept as %2")
                .arg(name, aside));
    }
    // A mark forces the reading above, so it is not removed without a test.
    QFile::remove(mark);
    return MakeCurrent(error, name);
}

bool CDBCheckImplHelper::MakeCurrent(QString& error, const QString& name)
{
    const QString database = GetTargetPathFile(name);
    if (IsWithoutData(name)) {
        // A journal left behind belongs to the old content and must not be applied to the fresh
        // copy.
        RemoveJournals(database);
        if (!ReplaceFile(ReferenceFile(name), database)) {
            error = tr("The database \"%1\" is missing and cannot be made.").arg(name) + u'\n' + GetLastErrorText();
            return false;
        }
    }
    // Read after the replacement, so a fresh copy has to pass the same tests.
    const std::optional<DatabaseForm> form = ReadForm(database);
    if (!form) {
        error = InaccessibleText(name);
        return false;
    }
    const std::optional<DatabaseForm> reference = ReadForm(ReferenceFile(name));
    if (!reference || form->IsCurrent(*reference))
        return true;
    // Upgrade leaves its result as a prepared file and does not touch the database, which is
    // replaced only by TakePrepared. A failed conversion thus costs no data.
    if (!form->IsFromNewerRelease(*reference))
        return Upgrade(error, name, database) && TakePrepared(error, name);
    error = NewerReleaseText(name);
    return false;
}

bool CDBCheckImplHelper::Upgrade(QString& error, const QString& name, const QString& source)
{
    // The work file starts as a copy of the reference, is filled by ImportData and gets the
    // prepared name only when complete. If this is cut short, no half-filled file passes for a
    // prepared one.
    const QString work = PreparedFiles::PathOf(name + ".upgrade");
    QString reason;
    if (!ReplaceFile(ReferenceFile(name), work))
        reason = GetLastErrorText();
    else if (ImportData(reason, source.toStdString(), work.toStdString())
        && MoveOver(work, PreparedFiles::PathOf(name)))
        return true;
    QFile::remove(work);
    error = tr("The database \"%1\" cannot be brought into the form of this release.").arg(name) + u'\n' + reason
        + u'\n' + tr("Nothing was changed. The next start tries it again.");
    return false;
}

bool CDBImportImplHelper::ImportSingleDB2x(QString& error, const QString& path, const QString& name)
{
    const std::optional<DatabaseForm> form = ReadForm(path);
    const std::optional<DatabaseForm> reference = ReadForm(ReferenceFile(name));
    // The form is compared first, because the test for damage may have to read the whole file.
    if (!form || !reference || !form->HasDataFor(*reference)) {
        error = tr("\"%1\" is not this program's database \"%2\".").arg(QFileInfo(path).fileName(), name);
        return false;
    }
    if (form->IsFromNewerRelease(*reference)) {
        error = NewerReleaseText(name);
        return false;
    }
    if (IsDamaged(path)) {
        error = tr("\"%1\" is damaged. Nothing was imported.").arg(QFileInfo(path).fileName());
        return false;
    }
    // The copy is only a draft; CDBImportOperation::Run releases it once the whole import has
    // succeeded.
    if (ReplaceFile(path, PreparedFiles::DraftOf(name)))
        return true;
    error = tr("The database \"%1\" cannot be copied.").arg(name) + u'\n' + GetLastErrorText();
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
    // The reference stands in when the present file is missing or cannot be read.
    if (!settings.LoadXML(GetTargetPathFile(name)) && !settings.LoadXML(ReferenceFile(name))) {
        error = tr("The settings file \"%1\" is damaged.").arg(name);
        return false;
    }
    // The values go into the present settings, so the file keeps its own version and set of
    // settings, and what only the imported file knows is dropped.
    CClientConfigManager::CopyValues(imported, settings);
    if (settings.SaveXML(PreparedFiles::DraftOf(name)))
        return true;
    error = tr("The settings file \"%1\" cannot be copied.").arg(name) + u'\n' + GetLastErrorText();
    return false;
}

} // namespace Modexa
