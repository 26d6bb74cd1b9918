#include "platform/rivet/WholeFile.h"

#include "api/ErrorCode.h"
#include "platform/rivet/Error.h"
#include "platform/rivet/Log.h"

#include <QSaveFile>

namespace Rivet {

bool WriteWholeFile(const QString& path, const std::function<bool(QFileDevice& file)>& write)
{
    QSaveFile file(path);
    // A commit does not notice that its own flush has failed.
    if (file.open(QIODevice::WriteOnly) && write(file) && file.flush() && file.commit())
        return true;
    RIVET_LOG(Error, "[File]", "%s: %s", qUtf8Printable(path), qUtf8Printable(file.errorString()));
    const bool isFull = file.error() == QFileDevice::ResourceError; // as Qt calls ENOSPC
    Error::SetLastError(
        {sentrel::ErrorModule::Client, isFull ? sentrel::ErrorNo::DiskFull : sentrel::ErrorNo::FileNotWritten});
    return false;
}

} // namespace Rivet
