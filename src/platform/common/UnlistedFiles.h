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

// What earlier runs have kept, until it is forgotten. Ask before this run keeps its own.
std::vector<UnlistedFile> ReadUnlistedFilesOfFormerRuns();
void ForgetUnlistedFilesOfFormerRuns();

} // namespace sentrel
