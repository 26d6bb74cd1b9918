#include "platform/modexa/FreeDatabase.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/DatabaseForm.h"
#include "platform/toolkit/Paths.h"

#include <QCoreApplication>
#include <QTimer>

#include <deque>

namespace Modexa {

using namespace std::chrono_literals;

static std::deque<std::function<void()>>& Waiting()
{
    static std::deque<std::function<void()>> waiting;
    return waiting;
}

static bool IsLocalHeld()
{
    return IsHeld(SentrelGUIToolkit::GetTargetPathFile("Local"), 500ms);
}

static void TryLater()
{
    QTimer::singleShot(2s, qApp, [] {
        if (!FindController()) // the client ends
            Waiting().clear();
        while (!Waiting().empty() && !IsLocalHeld()) {
            const std::function<void()> work = std::move(Waiting().front());
            Waiting().pop_front();
            work();
        }
        if (!Waiting().empty())
            TryLater();
    });
}

void WhenLocalIsFree(const std::function<void()>& work)
{
    if (Waiting().empty() && !IsLocalHeld())
        return work();
    Waiting().push_back(work);
    if (Waiting().size() == 1)
        TryLater();
}

} // namespace Modexa
