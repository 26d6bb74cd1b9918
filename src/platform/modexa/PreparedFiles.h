#pragma once

#include <QStringList>

#include <functional>

namespace Modexa {

// The files in "maintain/" that are to take the place of the user's databases and settings: an import or a conversion
// writes them, the next start takes them. Those of one deed become valid together or not at all, also when the program
// is killed meanwhile.
namespace PreparedFiles {

// Folders beneath "maintain/" in which an archive is packed or unpacked begin so.
inline const QString TransferFolder = QStringLiteral("transfer-");

QString PathOf(const QString& name); // where a valid one lies
QString DraftOf(const QString& name); // where it is written

// Makes all drafts valid. What must happen together with it comes last; when that fails, nothing has happened.
bool Release(const std::function<bool()>& last = [] { return true; });
void RemoveDrafts();
// What an earlier import has left for the next start.
void RemoveWaiting();

// At the start: ends a release that was cut short, and clears what a killed program has left.
bool FinishRelease();

// The databases of which a valid file waits.
QStringList WaitingDatabases();
// Puts the waiting file in the database's place; the old one is kept as "<name>.bak".
bool Take(const QString& name);
// They wait for the start after this one. False: they could be taken at this one.
bool Postpone(const QStringList& names);
// They wait no longer, but stay on the disk as "maintain/<name>.refused".
void Refuse(const QStringList& names);

} // namespace PreparedFiles

QString ReferenceFile(const QString& name);

// Missing, empty, or without any of its tables.
bool IsWithoutData(const QString& name);
// Another database's journal would be played into the file that comes in its place.
void RemoveJournals(const QString& database);

} // namespace Modexa
