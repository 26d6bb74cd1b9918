/*
 * Holds three pointers for the rest of the media code to read; it owns none of them and has no
 * lock.
 */
#include "platform/media/Library.h"

#include "platform/media/WorkThread.h"

namespace media {

static const sentrel::ISystemConfig* options = nullptr;
static const sentrel::ISMSManager* servers = nullptr;
static const sentrel::IGroupManager* groups = nullptr;

void Init(sentrel::ISystemManager* system, const sentrel::ISMSManager* streamServers,
    const sentrel::IGroupManager* groupManager)
{
    options = system ? system->GetSystemConfig() : nullptr;
    servers = streamServers;
    groups = groupManager;
}

void Uninit()
{
    // The threads end while the pointers still stand; in the other order a running thread could
    // find them null.
    CWorkThread::EndAll();
    Init(nullptr, nullptr, nullptr);
}

const sentrel::ISystemConfig* GetOptions()
{
    return options;
}

const sentrel::ISMSManager* GetStreamServers()
{
    return servers;
}

const sentrel::IGroupManager* GetGroups()
{
    return groups;
}

} // namespace media
