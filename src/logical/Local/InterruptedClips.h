#pragma once

#include "platform/media/WorkThread.h"

namespace sentrel {

class CLocalLog;

// After a kill or a power cut, the index lacks the end of the clips that were being recorded. While this lives, it
// reads them from their files, in the background. Before that it lists the files that earlier runs could only note.
class CInterruptedClips {
public:
    explicit CInterruptedClips(CLocalLog& log);

private:
    media::CWorkThread m_thread;
};

} // namespace sentrel
