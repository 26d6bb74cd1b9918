#include "platform/media/Library.h"

#include "platform/media/WorkThread.h"

namespace media {

static const sentrel::ISystemConfig* options = nullptr;
static const sentrel::ISMSManager* servers = nullptr;

void Init(sentrel::ISystemManager* system, const sentrel::ISMSManager* streamServers)
{
    options = system ? system->GetSystemConfig() : nullptr;
    servers = streamServers;
}

void Uninit()
{
    CWorkThread::EndAll();
    Init(nullptr, nullptr);
}

const sentrel::ISystemConfig* GetOptions()
{
    return options;
}

const sentrel::ISMSManager* GetStreamServers()
{
    return servers;
}

} // namespace media
