#pragma once

#include <QString>

#include <functional>

class QFileDevice;

namespace Rivet {

// Whether a write into the file has failed for lack of room: the disk is full, or a quota used up.
bool LacksRoom(const QFileDevice& file);

// Waits until the disk has all that was written into the open file. A disk that refuses some of it tells so only once:
// each answer counts. A false one leaves the reason as the thread's last error.
bool SyncToDisk(int file);
// The same for a file's name, which the disk gets later than the file. For what is written to be taken along: a false
// answer leaves no file.
bool SyncNameToDisk(const QString& path);

// Replaces a file by what "write" puts into it. When the answer is true, all of it is on the disk; otherwise the file
// that was there is untouched, and the thread's last error says why. The one way to write a file that must be whole.
bool WriteWholeFile(const QString& path, const std::function<bool(QFileDevice& file)>& write);

} // namespace Rivet
