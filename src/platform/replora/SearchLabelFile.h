#pragma once

#include "platform/replora/BaseSearchFile.h"

namespace Replora {

// Tags: names for moments of a camera's recordings. They are kept as long as the program runs.
class CSearchLabelFile : public CBaseSearchFile {
public:
    static constexpr unsigned NoLabel = 0xFFFFFFFF;

    // In time order. The text is part of the name; an empty one finds all.
    bool SearchLabelFiles(
        const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const std::string& text);
    bool SearchLabelFiles(
        const sentrel::ICamera* camera, const std::vector<CPlaybackFile*>& files, const std::string& text);

    // For the camera of the last search. An id is the tag's row in GetFiles, which shows each change at once.
    unsigned InsertLabelFile(std::int64_t time, int streamHandle, const std::string& name);
    bool ModifyLabelFile(unsigned id, const std::string& name);
    bool DeleteLabelFiles(unsigned id);

private:
    bool Find(
        const sentrel::ICamera* camera, const std::function<bool(std::int64_t)>& inRange, const std::string& text);

    sentrel::ID m_cameraID;
};

} // namespace Replora
