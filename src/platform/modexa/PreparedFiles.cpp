#include "platform/modexa/PreparedFiles.h"

#include "platform/modexa/DatabaseForm.h"
#include "platform/modexa/DBOperation.h"
#include "platform/toolkit/Paths.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <algorithm>

using SentrelGUIToolkit::GetTargetPathFile;

namespace Modexa {

namespace {

const QString DraftEnd = QStringLiteral(".new");
const QString ReferenceEnd = QStringLiteral(".benchmark");

QDir Folder()
{
    return QDir(PreparedFiles::PathOf({}));
}

// Exists from the moment when the drafts are valid until all of them are renamed. Half an import would give the user
// cameras without their devices.
QString ReleaseMark()
{
    return PreparedFiles::PathOf("import.whole");
}

bool RenameDrafts()
{
    const QFileInfoList drafts = Folder().entryInfoList({'*' + DraftEnd}, QDir::Files);
    return std::all_of(drafts.begin(), drafts.end(), [](const QFileInfo& draft) {
        return MoveOver(draft.filePath(), draft.filePath().chopped(DraftEnd.size()));
    }) && QFile::remove(ReleaseMark());
}

// Work copies of earlier databases and of archives, with all passwords in them.
void ClearWorkFiles()
{
    for (const QFileInfo& file : Folder().entryInfoList(
             {"NetSys.db", "NetSys.db-*", "ResourceSys.db", "ResourceSys.db-*", "*.upgrade", "*.upgrade-*"},
             QDir::Files))
        QFile::remove(file.filePath());
    for (const QFileInfo& folder : Folder().entryInfoList({PreparedFiles::TransferFolder + '*'}, QDir::Dirs))
        QDir(folder.filePath()).removeRecursively();
}

} // namespace

namespace PreparedFiles {

QString PathOf(const QString& name)
{
    return GetTargetPathFile("maintain/" + name);
}

QString DraftOf(const QString& name)
{
    return PathOf(name + DraftEnd);
}

bool Release(const std::function<bool()>& last)
{
    if (!QFile(ReleaseMark()).open(QIODevice::WriteOnly))
        return false;
    if (!last()) {
        QFile::remove(ReleaseMark());
        return false;
    }
    RenameDrafts(); // what this leaves, the next start ends
    return true;
}

// Also the journals of those that a killed program was changing: they would be played into the next drafts.
void RemoveDrafts()
{
    for (const QFileInfo& draft : Folder().entryInfoList({'*' + DraftEnd, '*' + DraftEnd + "-*"}, QDir::Files))
        QFile::remove(draft.filePath());
}

void RemoveWaiting()
{
    for (const QFileInfo& reference : Folder().entryInfoList({'*' + ReferenceEnd}, QDir::Files))
        QFile::remove(PathOf(reference.completeBaseName()));
}

bool FinishRelease()
{
    if (QFile::exists(ReleaseMark()) && !RenameDrafts())
        return false;
    RemoveDrafts();
    ClearWorkFiles();
    return true;
}

QStringList WaitingDatabases()
{
    QStringList names;
    for (const QFileInfo& reference : Folder().entryInfoList({'*' + ReferenceEnd}, QDir::Files)) {
        const QString name = reference.fileName().chopped(ReferenceEnd.size());
        if (!name.contains(u'.') && QFile::exists(PathOf(name))) // the others are settings and earlier forms
            names.append(name);
    }
    return names;
}

bool Take(const QString& name)
{
    const QString prepared = PathOf(name);
    const QString database = GetTargetPathFile(name);
    const QString backup = database + ".bak";
    if (IsWithoutData(name)) {
        RemoveJournals(database);
        return MoveOver(prepared, database);
    }
    // Looking into the database has also ended what its journal held open.
    if (!MoveOver(database, backup))
        return false;
    RemoveJournals(database);
    if (MoveOver(prepared, database))
        return true;
    MoveOver(backup, database);
    return false;
}

// As if the release had been cut short.
bool Postpone(const QStringList& names)
{
    return QFile(ReleaseMark()).open(QIODevice::WriteOnly)
        && std::all_of(
            names.begin(), names.end(), [](const QString& name) { return MoveOver(PathOf(name), DraftOf(name)); });
}

void Refuse(const QStringList& names)
{
    for (const QString& name : names)
        MoveOver(PathOf(name), PathOf(name + ".refused"));
}

} // namespace PreparedFiles

QString ReferenceFile(const QString& name)
{
    return PreparedFiles::PathOf(name + ReferenceEnd);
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

void RemoveJournals(const QString& database)
{
    for (const char* end : {"-journal", "-wal", "-shm"})
        QFile::remove(database + end);
}

} // namespace Modexa
