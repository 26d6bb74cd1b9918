#pragma once

#include "logical/System/KeyMapConfig.h"

namespace sentrel {

// Keys 0 to 20; 0 to 3 move the camera and are fixed.
class CKeyboardConfig : public CKeyMapConfig<IKeyboardConfig> {
public:
    CKeyboardConfig();
};

} // namespace sentrel
