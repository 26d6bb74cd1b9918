#include "platform/modexa/FreeDatabase.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/DatabaseForm.h"
#include "platform/toolkit/Paths.h"

#include <QCoreApplication>
#include <QTimer>

#include <deque>

namespace Modexa {

using namespace std::chrono_literals;

struct WaitingWork {
    std::function<void()> Do;
    std::optional<sentrel::UnlistedFile> File;
};

static std::deque<WaitingWork>& Waiting()
{
    static std::deque<WaitingWork> waiting;
    return waiting;
}

static void KeepFiles()
{
    std::vector<sentrel::UnlistedFile> files;
    for (const WaitingWork& work : Waiting()) {
        if (work.File)
            files.push_back(*work.File);
    }
    sentrel::KeepUnlistedFiles(files);
}

static bool IsLocalHeld(std::chrono::milliseconds patience)
{
    return IsHeld(SentrelGUIToolkit::GetTargetPathFile("Local"), patience);
}

static void DoWaiting()
{
    while (!Waiting().empty() && !IsLocalHeld(50ms)) { // the window stands still at each attempt
        const std::function<void()> work = std::move(Waiting().front().Do);
        Waiting().pop_front();
        work();
        KeepFiles();
    }
}

static void TryLater()
{
    QTimer::singleShot(2s, qApp, [] {
        if (FindController())
            DoWaiting();
        else // the client ends
            Waiting().clear();
        if (!Waiting().empty())
            TryLater();
    });
}

void WhenLocalIsFree(const std::function<void()>& work, const std::optional<sentrel::UnlistedFile>& file)
{
    if (Waiting().empty() && !IsLocalHeld(500ms))
        return work();
    Waiting().push_back({work, file});
    KeepFiles();
    if (Waiting().size() == 1)
        TryLater();
}

} // namespace Modexa
