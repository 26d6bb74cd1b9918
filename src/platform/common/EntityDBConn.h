#pragma once

#include "platform/common/BaseDBConn.h"
#include "platform/rivet/Singleton.h"

namespace sentrel {

// Rivet::The<CEntityDBConn>() is the one connection to the database "Entity".
class CEntityDBConn : public CBaseDBConn {
public:
    CEntityDBConn()
        : CBaseDBConn("Entity")
    {
    }
};

} // namespace sentrel
