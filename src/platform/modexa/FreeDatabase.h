#pragma once

#include <functional>

namespace Modexa {

// Does the work at once, or as soon as no other program holds the database "Local": then one after the other. So clips
// and snapshots get their rows without the window waiting for it. GUI thread.
void WhenLocalIsFree(const std::function<void()>& work);

} // namespace Modexa
