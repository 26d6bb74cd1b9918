#pragma once

#include "logical/System/KeyMapConfig.h"

namespace sentrel {

// Keys 0 to 19; 0 to 7 move the camera and are fixed.
class CJoystickConfig : public CKeyMapConfig<IJoystickConfig> {
public:
    CJoystickConfig();
};

} // namespace sentrel
