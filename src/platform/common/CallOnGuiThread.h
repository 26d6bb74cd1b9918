#pragma once

#include "api/GuiThread.h"
#include "platform/rivet/Error.h"

#include <concepts>

namespace sentrel {

// Makes the call on the GUI thread, as plug-ins may expect, and waits. The call's last error becomes the caller's.
template <std::predicate Call> bool CallOnGuiThread(const Call& call)
{
    if (IsGuiThread())
        return call();
    bool answer = false;
    Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
    const auto answerIt = [&] {
        Rivet::Error::SetLastError(error); // or an earlier error of the GUI thread would explain this call
        answer = call();
        error = Rivet::Error::GetLastError();
    };
    QMetaObject::invokeMethod(QCoreApplication::instance(), answerIt, Qt::BlockingQueuedConnection);
    Rivet::Error::SetLastError(error);
    return answer;
}

} // namespace sentrel
