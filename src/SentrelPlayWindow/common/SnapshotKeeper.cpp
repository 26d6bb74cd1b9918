/*
 * Saves a snapshot on a worker thread, so that a slow folder does not freeze the window. Keep()
 * prepares the log row and returns a function that is called later with the path and a save
 * callback. That call goes through RunAside(), which waits for the worker's answer and brings back
 * its result and its error.
 */
#include "SentrelPlayWindow/common/SnapshotKeeper.h"

#include "api/ErrorCode.h"
#include "platform/media/WorkThread.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/OperationLog.h"
#include "platform/rivet/Error.h"
#include "platform/toolkit/WaitWatcher.h"

#include <QFileInfo>
#include <QPointer>
#include <QWidget>

#include <future>

using namespace std::chrono_literals;
using sentrel::FileLogStruct;

namespace SentrelPlayWindow {

// A share may hang for minutes. After five seconds this returns false, while the work goes on on its own thread.
bool CSnapshotKeeper::RunAside(const std::function<bool()>& work)
{
    using Rivet::Error::ErrorCode;
    // Shared with the worker, because after a timeout the locals here are gone while the worker
    // still has to set its answer.
    const auto promise = std::make_shared<std::promise<std::pair<bool, ErrorCode>>>();
    auto answer = promise->get_future();
    const auto run = [promise, work](const std::stop_token&) {
        const bool isDone = work();
        // The error is read on the thread that did the work and travels with the result, so the
        // caller can ask for it after the wait.
        promise->set_value({isDone, Rivet::Error::GetLastError()});
    };
    const media::CWorkThread thread(run, 0ms);
    const auto wait = [&answer] { return answer.wait_for(5s) == std::future_status::ready; };
    // A save that answers within 50 ms never brings up the waiting text.
    const bool isAnswered = answer.wait_for(50ms) == std::future_status::ready
        || SentrelGUIToolkit::CWaitWatcher::RunAndWait(wait, nullptr, tr("Saving the snapshot..."));
    const auto [isDone, error] = isAnswered
        ? answer.get()
        : std::pair(false, ErrorCode{sentrel::ErrorModule::Client, sentrel::ErrorNo::FileNotWritten});
    Rivet::Error::SetLastError(error);
    return isDone;
}

media::KeepFile CSnapshotKeeper::Keep(const std::optional<sentrel::CameraStruct>& camera, int type, QWidget* owner)
{
    const sentrel::PluginServices& services = Modexa::Controller().GetServices();
    FileLogStruct file;
    if (camera) {
        file.Rows = {Modexa::OperationLog::MakeRow(services, type, Modexa::OperationLog::About(*camera))};
        file.File.CameraID = camera->CameraID;
        file.File.OccurTime = file.Rows.front().OccurTime;
    }
    return [file, &log = Modexa::OperationLog::GetFileLog(services), owner = QPointer(owner)](
               const std::string& path, const std::function<bool()>& save) mutable {
        file.File.FilePath = path;
        file.File.FileName = QFileInfo(QString::fromStdString(path)).fileName().toStdString();
        // Everything but the log is captured by copy, as the work may outlast this call.
        return RunAside([file, &log, owner, save] {
            const auto make = [&save](FileLogStruct& made) {
                const bool isSaved = save();
                made.File.FileSize = media::GetKilobytes(made.File.FilePath);
                return isSaved;
            };
            if (file.Rows.empty() ? !save() : !log.AddFile(file, make))
                return false;
            // This still runs on the worker, so the notice is passed to the thread of Notices().
            // It also comes when the save ends after the timeout.
            QMetaObject::invokeMethod(&Modexa::Notices(), [path = file.File.FilePath, owner] {
                Modexa::Notices().ShowSnapshotAtScreenRightBottom(QString::fromStdString(path), owner);
            });
            return true;
        });
    };
}

} // namespace SentrelPlayWindow
