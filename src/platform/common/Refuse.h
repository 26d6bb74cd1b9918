#pragma once

#include "api/ErrorCode.h"
#include "platform/rivet/Error.h"

namespace sentrel {

// Leaves the reason as the thread's last error.
inline bool Refuse(int code)
{
    Rivet::Error::SetLastError({ErrorModule::Client, code});
    return false;
}

} // namespace sentrel
