/*
 * Builds each failure as operation, blank and reason, and answers false, so that a caller can
 * return the result directly.
 */
#include "ui/RecordSchedule/Failures.h"

#include "platform/modexa/Client.h"

namespace Sentrel {

bool CFailures::Add(const QString& operation, const QString& reason)
{
    append(operation + ' ' + reason);
    return false;
}

bool CFailures::AddLastError(const QString& operation)
{
    return Add(operation, Modexa::Controller().GetErrorInfo());
}

} // namespace Sentrel
