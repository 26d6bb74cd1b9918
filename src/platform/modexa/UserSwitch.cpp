/*
 * Remembers the leaving user in s_current while a CUserSwitch lives, so that Sign can put his id
 * and name into log rows written meanwhile.
 */
#include "platform/modexa/UserSwitch.h"

#include "platform/modexa/Client.h"
#include "platform/rivet/MessageLoop.h"
#include "platform/rivet/Singleton.h"

#include <QCoreApplication>

#include <future>

namespace Modexa {

static const CUserSwitch* s_current = nullptr;

CUserSwitch::CUserSwitch()
{
    // With no user signed in there is no switch, and Sign leaves the rows alone.
    int role = -1;
    if (Controller().GetServices().SystemManager->GetUserConfig()->GetCurrentUserInfo(m_leavingID, m_leavingName, role))
        s_current = this;
}

// The stop of a playback and its closed clip are still on their way.
CUserSwitch::~CUserSwitch()
{
    // Shared, because the task may still be inside set_value when the wait here returns.
    const auto told = std::make_shared<std::promise<void>>();
    if (Rivet::The<Rivet::CMessageLoopForNotify>().PostTask([told] { told->set_value(); }))
        told->get_future().wait();
    // Runs the calls queued for this thread while s_current still stands, so that their rows are
    // signed too.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::MetaCall);
    s_current = nullptr;
}

void CUserSwitch::Sign(sentrel::OperationLogStruct& row)
{
    if (!s_current || row.LogType == sentrel::OperationLogStruct::StartPreview)
        return;
    row.UserID = s_current->m_leavingID;
    row.UserName = s_current->m_leavingName;
}

} // namespace Modexa
