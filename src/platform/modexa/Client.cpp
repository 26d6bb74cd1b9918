/*
 * Leads pages and plug-ins to the client's shared objects, and shows a thread's last error as a
 * notice.
 */
#include "platform/modexa/Client.h"

#include "platform/modexa/ErrorText.h"
#include "platform/rivet/Error.h"

namespace Modexa {

CPublicClientController& Controller()
{
    // There is no check for null, so the controller must exist.
    return *FindController();
}

CPublicClientController* FindController()
{
    return SentrelGUIToolkit::CObjectSingleton<CPublicClientController>::Instance();
}

CInformationMgr& Notices()
{
    return *SentrelGUIToolkit::CUiSingleton<CInformationMgr>::Instance();
}

void ShowLastFailure(const QString& objectName, const QString& headline, QWidget* widget)
{
    // Read first, before another call can replace it.
    const Rivet::Error::ErrorCode error = Rivet::Error::GetLastError();
    Notices().ShowLastErrorInfo(GetErrorText(error.Module, error.Code), objectName, headline, widget);
}

} // namespace Modexa
