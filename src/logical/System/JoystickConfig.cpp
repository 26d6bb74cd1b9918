#include "logical/System/JoystickConfig.h"

namespace sentrel {

CJoystickConfig::CJoystickConfig()
    : CKeyMapConfig(
          "Joystick", {14, 15, 16, 17, 18, 19, 20, 21, 101, 102, 103, 104, 105, 106, 107, 108, 109, 110, 111, 13}, 8)
{
}

} // namespace sentrel
