#pragma once

#include "api/SystemConfig.h"

#include <QStringList>

namespace sentrel {

// Snapshots and clips would fail where another PC's folders can't be made, and alarms be silent without its sounds: in
// the draft of "System" the client's own take their place. The answer tells the user which.
QStringList ReplaceMissingPaths(const ISystemConfig& own);

} // namespace sentrel
