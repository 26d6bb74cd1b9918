/*
 * Gives each search one outcome: the arguments are ignored, and NotSupported hands the error code
 * to media::RefuseAsDevice and passes its answer back. Nothing is stored on the way, so the
 * getters depend on no earlier search and return fixed values.
 */
#pragma once

#include "platform/media/DeviceAnswer.h"
#include "platform/replora/BaseSearchFile.h"

#include <map>

// Searches that no device answers: each is refused as not supported, and each result is empty.
namespace Replora {

// Empty is enough, because the search takes both by pointer and doesn't look inside.
struct VCATraversePlane { };
struct VCAIntrusion { };

class CUnsupportedSearch : public CBaseSearchFile {
public:
    using LinkFiles = std::map<int, std::vector<CPlaybackFile*>>; // by the id of the camera or alarm input

protected:
    // The searches below all refuse through this one place, so they fail with the same code.
    static bool NotSupported() { return media::RefuseAsDevice(TALV_ERROR_NOT_SUPPORTED); }
};

class CSearchSmartFile : public CUnsupportedSearch {
public:
    // The largest unsigned value, since 0 would be a valid index.
    static constexpr unsigned NoFile = 0xFFFFFFFF;

    bool SearchSmartFiles(const sentrel::ICamera*, std::int64_t, std::int64_t, const unsigned char[64][96], int)
    {
        return NotSupported();
    }
    bool SearchSmartFiles(const sentrel::ICamera*, const std::vector<CPlaybackFile*>&, const unsigned char[64][96], int,
        unsigned, unsigned, const VCATraversePlane*, const VCAIntrusion*, int)
    {
        return NotSupported();
    }
    unsigned GetNextSmartFileIndex(std::int64_t) const { return NoFile; }
    unsigned GetPrevSmartFileIndex(std::int64_t) const { return NoFile; }
};

class CSearchEventFileFromCamera : public CUnsupportedSearch {
public:
    bool SearchEventFile(const std::vector<sentrel::ICamera*>&, std::int64_t, std::int64_t, int)
    {
        return NotSupported();
    }
    // A new map at each call, which the caller may keep or change.
    LinkFiles GetCameraIDLinkFiles() const { return {}; }
};

class CSearchEventFileFromAlarmInput : public CUnsupportedSearch {
public:
    bool SearchEventFile(const std::vector<sentrel::IAlarmInput*>&, std::int64_t, std::int64_t)
    {
        return NotSupported();
    }
    LinkFiles GetAlarmInputIDLinkFiles() const { return {}; }
};

} // namespace Replora
