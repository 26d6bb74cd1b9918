#pragma once

#include <QString>

#include <functional>

class QFileDevice;

namespace Rivet {

// Replaces a file by what "write" puts into it. When the answer is true, all of it is on the disk; otherwise the file
// that was there is untouched, and the thread's last error says why. The one way to write a file that must be whole.
bool WriteWholeFile(const QString& path, const std::function<bool(QFileDevice& file)>& write);

} // namespace Rivet
