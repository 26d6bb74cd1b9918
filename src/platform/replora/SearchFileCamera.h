#pragma once

#include "platform/replora/BaseSearchFile.h"

namespace Replora {

struct LockedType {
    enum Type : int { Unlocked = 0, Locked = 1, All = 255 };
};

// The recorded files of one camera.
class CSearchFileCamera : public CBaseSearchFile {
public:
    static constexpr int AllKinds = 255;
    static constexpr unsigned AllFiles = 0xFFFFFFFF;

    // A file that reaches beyond the range counts with its part inside. Of what is found, "count" files from "first"
    // on are kept. By card, only those count in which a cash machine has read the card of this number.
    bool SearchRecordFiles(const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, int kind = AllKinds,
        LockedType::Type locked = LockedType::All, bool byCard = false, const std::string& card = {}, int first = 0,
        unsigned count = AllFiles);
    // Bytes of the found files in that range.
    std::uint64_t CalculateTotalSizeByTime(std::int64_t begin, std::int64_t end) const;
};

} // namespace Replora
