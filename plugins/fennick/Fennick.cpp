#include "Fennick.h"

namespace sentrel {

CFennick::CFennick()
    : CDevicePlugin({"Fennick", IAbstractDeviceManager::EncodingDevices, Device::EncodingDevice, "EncodeDevice",
          Permission::DeviceManagement, 0, 1, 2, 0, QT_TRANSLATE_NOOP("sentrel::CDeviceFrame", "Encoding Device"),
          "Device.png"})
{
}

} // namespace sentrel
