#pragma once

#include "platform/modexa/InformationMgr.h"
#include "platform/modexa/PublicClientController.h"

// What pages, play windows and plug-ins need of the running client. Any thread.
namespace Modexa {

// It stands from before the first plug-in is loaded until the last page has gone.
CPublicClientController& Controller();
CPublicClientController* FindController(); // for what may also run outside that time: null then

CInformationMgr& Notices();

// Tells the calling thread's last error, right after the failing call: what it was about, what was tried, and why.
void ShowLastFailure(const QString& objectName, const QString& headline, QWidget* widget);

} // namespace Modexa
