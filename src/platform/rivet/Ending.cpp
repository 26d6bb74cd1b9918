/*
 * Keeps one atomic flag, which threads may set and ask without a lock.
 */
#include "platform/rivet/Ending.h"

#include <atomic>

namespace Rivet {

static std::atomic<bool> s_isEnding = false;

bool IsEnding()
{
    return s_isEnding;
}

void TellEnding(bool isEnding)
{
    s_isEnding = isEnding;
}

} // namespace Rivet
