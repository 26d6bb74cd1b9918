#pragma once

#include "platform/replora/BaseSearchEventFile.h"

namespace Replora {

// The alarm recordings of the cameras that an alarm input makes record, as far as they are in a group.
class CSearchEventFileFromAlarmInput : public CBaseSearchEventFile {
public:
    bool SearchEventFile(const std::vector<sentrel::IAlarmInput*>& inputs, std::int64_t begin, std::int64_t end);
    LinkFiles GetAlarmInputIDLinkFiles() const { return GetLinkFiles(); }
};

} // namespace Replora
