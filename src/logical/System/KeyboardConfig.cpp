#include "logical/System/KeyboardConfig.h"

namespace sentrel {

CKeyboardConfig::CKeyboardConfig()
    : CKeyMapConfig(
          "Keyboard", {14, 16, 18, 20, 1, 101, 102, 103, 104, 105, 106, 107, 108, 109, 501, 7, 6, 4, 5, 8, 9}, 4)
{
}

} // namespace sentrel
