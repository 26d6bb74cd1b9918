#pragma once

#include "platform/media/WorkThread.h"

namespace sentrel {

// After a kill or a power cut, the index lacks the end of the clips that were being recorded. While this lives, it
// reads them from their files, in the background. Before that it lists what the last run couldn't list.
class CInterruptedClips {
public:
    CInterruptedClips();

private:
    media::CWorkThread m_thread;
};

} // namespace sentrel
