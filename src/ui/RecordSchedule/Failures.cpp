#include "ui/RecordSchedule/Failures.h"

#include "platform/modexa/Client.h"

namespace Sentrel {

bool CFailures::AddLastError(const QString& operation)
{
    append(operation + ' ' + Modexa::Controller().GetErrorInfo());
    return false;
}

} // namespace Sentrel
