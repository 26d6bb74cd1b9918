#pragma once

#include <string>
#include <vector>

namespace Migrale {

// Ordinary zip archives. Both operations give 1 for success, else 0; paths are UTF-8.
class CZipAndUnzip {
public:
    // Each file stands at the archive's top level under its own name. Level -1 is the usual compression, an empty
    // password none. An archive that exists is replaced only by a whole one.
    int CompressFromFilesToZip(
        const std::string& zip, const std::vector<std::string>& files, int level, const std::string& password);

    // Makes the folder. An archive with an entry that leads out of it, or with more than databases can hold, is refused
    // whole; after a failure the folder is gone again.
    int UnCompressFromZipToFiles(const std::string& zip, const std::string& folder, const std::string& password);

    bool IsDiskFull() const { return m_isDiskFull; } // the reason of the failure

private:
    bool m_isDiskFull = false;
};

} // namespace Migrale
