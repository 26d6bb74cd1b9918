#pragma once

#include "platform/talviksdk/site/Device.h"
#include "platform/talviksdk/TalvikRecordings.h"

namespace site {

// The tags of one channel's recordings. It lives for one call, under the site's lock; what changes is kept over a
// restart.
class Tags {
public:
    Tags(Device& device, int channel);

    std::vector<TALV_TAG> Find(std::int64_t begin, std::int64_t end) const;
    // As TALV_ChangeTag. Answers 0 or an error code.
    int Change(const TALV_TAG* before, const TALV_TAG* after);

private:
    int Keep();

    Device& m_device;
    const int m_channel;
    std::vector<TALV_TAG> m_tags; // in time order
};

} // namespace site
