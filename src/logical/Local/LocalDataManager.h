#pragma once

#include "logical/Local/InterruptedClips.h"
#include "logical/Local/LocalFile.h"
#include "logical/Local/LocalLog.h"
#include "platform/rivet/Singleton.h"

#include <memory>

namespace sentrel {

// The client's own records, through Rivet::The<CLocalDataManager>(). Both are null outside Init and
// Uninit.
class CLocalDataManager : public ILocalDataManager {
public:
    bool Init(); // after the settings are loaded
    void Uninit();

    CLocalFile* GetLocalFile() override { return m_localFile.get(); }
    CLocalLog* GetLocalLog() override { return m_localLog.get(); }

private:
    std::unique_ptr<CLocalFile> m_localFile;
    std::unique_ptr<CLocalLog> m_localLog;
    std::unique_ptr<CInterruptedClips> m_interruptedClips;
};

} // namespace sentrel
