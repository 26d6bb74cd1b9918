#pragma once

#include "platform/common/BaseDBConn.h"
#include "platform/rivet/Singleton.h"

namespace sentrel {

// Rivet::The<CSystemDBConn>() is the one connection to the database "System".
class CSystemDBConn : public CBaseDBConn {
public:
    CSystemDBConn()
        : CBaseDBConn("System")
    {
    }
};

} // namespace sentrel
