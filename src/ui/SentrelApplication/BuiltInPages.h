#pragma once

#include "ui/Base/ViewStoregeManager.h"

namespace Sentrel {

// In the order of their tabs. Menus and control panel offer what stands here.
std::span<const CViewStoregeManager::PageMaker> GetBuiltInPages();

} // namespace Sentrel
