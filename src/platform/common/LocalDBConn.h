#pragma once

#include "platform/common/BaseDBConn.h"
#include "platform/rivet/Singleton.h"

namespace sentrel {

// Rivet::The<CLocalDBConn>() is the one connection to the database "Local".
class CLocalDBConn : public CBaseDBConn {
public:
    CLocalDBConn()
        : CBaseDBConn("Local")
    {
    }
};

} // namespace sentrel
