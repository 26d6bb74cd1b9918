#pragma once

#include "platform/common/UnlistedFiles.h"

#include <functional>
#include <optional>

namespace Modexa {

// Does the work at once, or as soon as no other program holds the database "Local": then one after the other. So clips
// and snapshots get their rows without the window waiting for it. If the client ends before, the next start lists the
// file that the work would have listed. GUI thread.
void WhenLocalIsFree(const std::function<void()>& work, const std::optional<sentrel::UnlistedFile>& file = {});

} // namespace Modexa
