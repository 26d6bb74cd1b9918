#pragma once

#include "platform/replora/BaseSearchFile.h"

struct TALV_MOVEMENT_AREA;

namespace Replora {

class CSearchScope;

struct PicturePoint { // in fractions of the picture, from its top left corner
    float x = 0, y = 0;

    bool operator==(const PicturePoint&) const = default;
};
struct VCATraversePlane {
    PicturePoint start, end;
};
struct VCAIntrusion {
    std::vector<PicturePoint> corners;
};

// The parts of a camera's recordings in which something moves at a marked place. Its device, or the storage server that
// has the recordings, finds them.
class CSearchSmartFile : public CBaseSearchFile {
public:
    static constexpr unsigned NoFile = 0xFFFFFFFF;

    // A cell that isn't 0 is marked. The picture covers the first 18 rows and 22 columns of the grid. The unnamed
    // values change nothing.
    bool SearchSmartFiles(
        const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const unsigned char grid[64][96], int);
    // Within these files, which may be those of the last result. Where a line or a region is given, what crosses the
    // one or is inside the other counts, and the grid does not.
    bool SearchSmartFiles(const sentrel::ICamera* camera, const std::vector<CPlaybackFile*>& files,
        const unsigned char grid[64][96], int, unsigned, unsigned, const VCATraversePlane* plane,
        const VCAIntrusion* intrusion, int);

    // The first that begins after this time, and the last that has ended by then.
    unsigned GetNextSmartFileIndex(std::int64_t time) const;
    unsigned GetPrevSmartFileIndex(std::int64_t time) const;

private:
    bool Search(const sentrel::ICamera& camera, const CSearchScope& scope, const TALV_MOVEMENT_AREA& area);
};

} // namespace Replora
