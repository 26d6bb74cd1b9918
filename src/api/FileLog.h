#pragma once

#include "api/LocalData.h"

#include <functional>

namespace sentrel {

// A clip or snapshot with the rows that tell who made it.
struct FileLogStruct {
    bool IsClip = false;
    VideoFileStruct File; // of a snapshot only camera, name, path, time and size
    std::string FormerPath; // of a clip that gets another name
    std::vector<OperationLogStruct> Rows; // complete but for the file's id
};

// The client's own log is one too. Any thread.
class IFileLog {
public:
    virtual ~IFileLog() = default;

    // "Make" writes or names the file, and may correct what is told of it; false: there is none. However the client
    // ends from then on, the file has its rows, after the next start at the latest. A path has one row in the index.
    // Waits for the disk, and a moment for the rows.
    using MakeFile = std::function<bool(FileLogStruct& file)>;
    virtual bool AddFile(const FileLogStruct& file, const MakeFile& make) = 0;
};

} // namespace sentrel
