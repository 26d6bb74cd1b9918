#pragma once

#include <functional>

namespace Modexa {

// Does the work at once, or every two seconds looks whether another program still holds the database "Local". So a clip
// or snapshot gets its row without the window waiting for it.
void WhenLocalIsFree(const std::function<void()>& work);

} // namespace Modexa
