#include "platform/modexa/FreeDatabase.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/DatabaseForm.h"
#include "platform/toolkit/Paths.h"

#include <QCoreApplication>
#include <QTimer>

namespace Modexa {

using namespace std::chrono_literals;

void WhenLocalIsFree(const std::function<void()>& work)
{
    if (!IsHeld(SentrelGUIToolkit::GetTargetPathFile("Local"), 500ms))
        return work();
    QTimer::singleShot(2s, qApp, [work] {
        if (FindController()) // else the client ends
            WhenLocalIsFree(work);
    });
}

} // namespace Modexa
