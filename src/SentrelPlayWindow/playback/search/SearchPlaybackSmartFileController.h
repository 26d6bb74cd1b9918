#pragma once

#include "platform/replora/SearchSmartFile.h"
#include "SentrelPlayWindow/playback/search/BaseSearchPlaybackFileController.h"

namespace SentrelPlayWindow {

// Searches a camera's recordings for what happened in an area, which is a grid of cells. The unnamed values and the two
// rules are the library's. For plug-ins; the client itself has no use for it.
class CSearchPlaybackSmartFileController : public CBaseSearchPlaybackFileController {
    Q_OBJECT

public:
    explicit CSearchPlaybackSmartFileController(QObject* parent);

    bool SearchSmartFiles(
        const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const unsigned char grid[64][96], int);
    bool SearchSmartFiles(const sentrel::ICamera* camera, const PlaybackFiles& files, const unsigned char grid[64][96],
        int, uint, uint, const Replora::VCATraversePlane* plane, const Replora::VCAIntrusion* intrusion, int);

    bool HasNextSmartFile(std::int64_t time) const;
    bool HasPrevSmartFile(std::int64_t time) const;
    // The start of the hit after, or before, this time; 0 when there is none.
    std::int64_t GetNextSmartFileTime(std::int64_t time) const;
    std::int64_t GetPrevSmartFileTime(std::int64_t time) const;

private:
    std::int64_t GetStartOf(unsigned index) const;
};

} // namespace SentrelPlayWindow
