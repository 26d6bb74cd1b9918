#pragma once

#include "api/Groups.h"
#include "api/Servers.h"
#include "api/SystemConfig.h"

// What the video libraries are given at the start-up. GUI thread.
namespace media {

void Init(
    sentrel::ISystemManager* system, const sentrel::ISMSManager* streamServers, const sentrel::IGroupManager* groups);
// Returns when no thread of the libraries runs: they use cameras, which are about to go.
void Uninit();

// Null outside Init and Uninit.
const sentrel::ISystemConfig* GetOptions();
const sentrel::ISMSManager* GetStreamServers();
const sentrel::IGroupManager* GetGroups();

} // namespace media
