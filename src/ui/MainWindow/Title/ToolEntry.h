#pragma once

#include "ui/Base/ToolWindow.h"

#include <QMenu>

#include <span>

namespace Sentrel {

// Adds an entry for each of the client's tool windows that belongs into this menu, or for each of the given ones.
void AddToolWindows(QMenu& menu, ToolWindow::Menu place);
void AddToolWindows(QMenu& menu, ToolWindow::Menu place, std::span<const ToolWindow> windows);

} // namespace Sentrel
