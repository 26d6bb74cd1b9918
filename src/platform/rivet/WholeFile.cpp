#include "platform/rivet/WholeFile.h"

#include "api/ErrorCode.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/Log.h"

#include <QFileInfo>
#include <QSaveFile>

#include <cerrno>

#include <fcntl.h>
#include <unistd.h>

namespace Rivet {

static void SetReason(int code)
{
    Error::SetLastError({sentrel::ErrorModule::Client, code});
}

bool LacksRoom(const QFileDevice& file)
{
    return file.error() == QFileDevice::ResourceError // as Qt calls ENOSPC; it has no name for EDQUOT
        || file.errorString() == qt_error_string(EDQUOT);
}

bool SyncToDisk(int file)
{
    int result = 0;
    do
        result = ::fsync(file);
    while (result != 0 && errno == EINTR);
    const int error = result == 0 ? 0 : errno;
    if (error == 0 || error == EINVAL || error == ENOSYS || error == ENOTSUP) // some file systems know no sync
        return true;
    RIVET_LOG(Error, "[File]", "The disk has refused what was written: %s", qUtf8Printable(qt_error_string(error)));
    SetReason(error == ENOSPC || error == EDQUOT ? sentrel::ErrorNo::DiskFull : sentrel::ErrorNo::DiskFails);
    return false;
}

bool SyncNameToDisk(const QString& path)
{
    const int folder = ::open(QFile::encodeName(QFileInfo(path).path()), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    if (folder == -1) // nobody may read it
        return true;
    const bool isSynced = SyncToDisk(folder);
    ::close(folder);
    if (!isSynced)
        QFile::remove(path);
    return isSynced;
}

bool WriteWholeFile(const QString& path, const std::function<bool(QFileDevice& file)>& write)
{
    const Error::ErrorCode earlier = Error::GetLastError();
    SetReason(sentrel::ErrorNo::FileNotWritten); // unless "write" or the sync gives a better one
    QSaveFile file(path);
    // A commit does not notice that its own flush or sync has failed.
    if (file.open(QIODevice::WriteOnly) && write(file) && file.flush() && SyncToDisk(file.handle()) && file.commit()) {
        Error::SetLastError(earlier);
        return true;
    }
    RIVET_LOG(Error, "[File]", "%s: %s", qUtf8Printable(path), qUtf8Printable(file.errorString()));
    if (LacksRoom(file))
        SetReason(sentrel::ErrorNo::DiskFull);
    return false;
}

} // namespace Rivet
