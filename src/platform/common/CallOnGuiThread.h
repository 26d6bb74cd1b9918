#pragma once

#include "api/GuiThread.h"
#include "platform/rivet/Error.h"

#include <concepts>

namespace sentrel {

// For what plug-ins may expect there. Waits for the answer; the call's last error is the caller's afterwards.
template <std::predicate Call> bool CallOnGuiThread(const Call& call)
{
    if (IsGuiThread())
        return call();
    bool answer = false;
    Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
    const auto answerIt = [&] {
        Rivet::Error::SetLastError(error); // an earlier one of that thread would explain this call
        answer = call();
        error = Rivet::Error::GetLastError();
    };
    QMetaObject::invokeMethod(QCoreApplication::instance(), answerIt, Qt::BlockingQueuedConnection);
    Rivet::Error::SetLastError(error);
    return answer;
}

} // namespace sentrel
