#pragma once

#include "platform/replora/BaseSearchEventFile.h"

namespace Replora {

class CSearchEventFileFromCamera : public CBaseSearchEventFile {
public:
    // The kind is CPlaybackFile::Motion or Alarm, or 255 for both.
    bool SearchEventFile(const std::vector<sentrel::ICamera*>& cameras, std::int64_t begin, std::int64_t end, int kind);
    LinkFiles GetCameraIDLinkFiles() const { return GetLinkFiles(); }
};

} // namespace Replora
