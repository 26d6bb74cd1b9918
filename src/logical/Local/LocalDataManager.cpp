/*
 * Creates the file index, the log and the reader of interrupted clips, and takes them down in
 * reverse order, since the reader's thread works on the log.
 */
#include "logical/Local/LocalDataManager.h"

namespace sentrel {

bool CLocalDataManager::Init()
{
    m_localFile = std::make_unique<CLocalFile>();
    m_localLog = std::make_unique<CLocalLog>();
    const bool started = m_localLog->Start();
    m_localLog->DeleteExpiredLogs();
    m_interruptedClips = std::make_unique<CInterruptedClips>(*m_localLog);
    return started;
}

void CLocalDataManager::Uninit()
{
    m_interruptedClips.reset();
    if (m_localLog)
        m_localLog->Stop();
    m_localLog.reset();
    m_localFile.reset();
}

} // namespace sentrel
