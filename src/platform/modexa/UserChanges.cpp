/*
 * Gives callers the one CUserChanges object through the toolkit's singleton.
 */
#include "platform/modexa/UserChanges.h"

#include "platform/toolkit/Singleton.h"

namespace Modexa {

CUserChanges& UserChanges()
{
    return *SentrelGUIToolkit::CUiSingleton<CUserChanges>::Instance();
}

} // namespace Modexa
