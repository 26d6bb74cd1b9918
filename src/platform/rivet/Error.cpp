/*
 * Keeps the error in a thread_local, which starts as zeros in each thread.
 */
#include "platform/rivet/Error.h"

namespace Rivet::Error {

static thread_local ErrorCode s_lastError;

void SetLastError(ErrorCode error)
{
    s_lastError = error;
}

ErrorCode GetLastError()
{
    return s_lastError;
}

} // namespace Rivet::Error
