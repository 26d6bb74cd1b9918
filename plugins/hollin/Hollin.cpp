#include "Hollin.h"

namespace sentrel {

CHollin::CHollin()
    : CDevicePlugin({"Hollin", IAbstractDeviceManager::CascadingServers, Device::CascadingServer, "CascadingServer",
          Permission::CascadingServerManagement, 0, 1, 2, 2,
          QT_TRANSLATE_NOOP("sentrel::CDeviceFrame", "Cascading Server"), "ServerCascade.png"})
{
}

} // namespace sentrel
