#pragma once

#include "platform/common/SystemDBConn.h"

namespace sentrel {

inline CSystemDBConn& SystemDatabase()
{
    return Rivet::The<CSystemDBConn>();
}

} // namespace sentrel
