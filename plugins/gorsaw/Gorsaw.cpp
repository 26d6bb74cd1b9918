#include "Gorsaw.h"

namespace sentrel {

CGorsaw::CGorsaw()
    : CDevicePlugin({"Gorsaw", IAbstractDeviceManager::DecodingDevices, Device::DecodingDevice, "DecodeDevice",
          Permission::DecoderManagement, 11, 12, 13, 1, QT_TRANSLATE_NOOP("sentrel::CDeviceFrame", "Decoding Device"),
          "Decode.png"})
{
}

} // namespace sentrel
