#pragma once

#include "ui/Base/ToolWindow.h"

#include <span>

namespace Sentrel {

// In the order of their menu entries.
std::span<const ToolWindow> GetToolWindows();

} // namespace Sentrel
