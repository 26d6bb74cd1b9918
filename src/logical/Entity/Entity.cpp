/*
 * Supplies the one lock that all groups share, made on first use.
 */
#include "logical/Entity/Entity.h"

namespace sentrel {

std::shared_mutex& GroupMutex()
{
    static std::shared_mutex mutex;
    return mutex;
}

} // namespace sentrel
