#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace sentrel {

// A clip or snapshot that has no row in the database "Local" yet, because another program holds it.
struct UnlistedFile {
    bool IsClip = false;
    int CameraID = -1;
    std::int64_t Time = 0;
    std::string Path;
};

// Replaces those that were kept before. If the client ends before their rows are written, the next start writes them.
void KeepUnlistedFiles(const std::vector<UnlistedFile>& files);

// What the last run has kept, until it is forgotten. This run's own don't count.
std::vector<UnlistedFile> ReadUnlistedFilesOfLastRun();
void ForgetUnlistedFilesOfLastRun();

} // namespace sentrel
