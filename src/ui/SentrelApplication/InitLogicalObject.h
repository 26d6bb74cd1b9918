#pragma once

#include "api/Plugins.h"

namespace Sentrel {

// Starts what stands on the logical layer and is no page: the plug-ins.
class CInitLogicalObject {
public:
    bool InitAlarmListener(const sentrel::PluginServices& services);
    void UninitAlarmListener();

private:
    bool m_isStarted = false;
};

} // namespace Sentrel
