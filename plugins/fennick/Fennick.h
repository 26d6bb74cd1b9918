#pragma once

#include "devices/DevicePlugin.h"

namespace sentrel {

class CFennick : public CDevicePlugin {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID "com.sentrel.IClientManagerPluginAPI/1.1.2")

public:
    CFennick();
};

} // namespace sentrel
