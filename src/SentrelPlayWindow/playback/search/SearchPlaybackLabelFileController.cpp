/*
 * Searches the tags of one camera and changes them on the device. Both searches go through
 * BeginSearchOf, which sets the camera that insert, rename and delete depend on later. Those three
 * share Change, which runs the work, shows the outcome and emits the signal only if the same
 * search still stands.
 */
#include "SentrelPlayWindow/playback/search/SearchPlaybackLabelFileController.h"

#include "platform/modexa/Client.h"
#include "platform/modexa/DeviceCall.h"

#include <QPointer>

namespace SentrelPlayWindow {

// Holds no pointer to the controller, so the searcher can still call it when the controller has
// gone.
static bool Wait(const std::function<bool()>& work)
{
    return Modexa::WaitForDevice(work, QObject::tr("Processing..."));
}

CSearchPlaybackLabelFileController::CSearchPlaybackLabelFileController(QObject* parent)
    : CBaseSearchPlaybackFileController(std::make_shared<Searcher>(Wait), parent)
{
}

void CSearchPlaybackLabelFileController::BeginSearchOf(const sentrel::ICamera& camera)
{
    BeginSearch();
    m_camera = &camera;
    emit SignalSearchNameChanged(QString::fromStdString(camera.GetName()));
}

bool CSearchPlaybackLabelFileController::SearchLabelFiles(
    const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const std::string& text)
{
    if (!camera)
        return false;
    BeginSearchOf(*camera);
    return Requested(GetSearcher<Searcher>().SearchLabelFiles(camera, begin, end, text), camera);
}

bool CSearchPlaybackLabelFileController::SearchLabelFiles(
    const sentrel::ICamera* camera, const PlaybackFiles& files, const std::string& text)
{
    if (!camera || files.empty())
        return false;
    // Taken before the new search begins, because the caller's files may be the results of this
    // controller's last one.
    const CKeptFiles kept(files);
    BeginSearchOf(*camera);
    return Requested(GetSearcher<Searcher>().SearchLabelFiles(camera, kept.Get(), text), camera);
}

void CSearchPlaybackLabelFileController::Clear()
{
    m_camera = nullptr;
    CBaseSearchPlaybackFileController::Clear();
}

// While the device is waited for, this controller may go, or turn to other tags: then only the outcome is told.
bool CSearchPlaybackLabelFileController::Change(const std::function<bool(Searcher&)>& change, const QString& done,
    const QString& failed, const std::function<void()>& announce)
{
    if (!m_camera)
        return false;
    // All that is needed after the wait is held in locals. The shared pointer keeps the searcher
    // alive even if the controller is deleted in the meantime.
    const QPointer guard = this;
    const std::shared_ptr<Searcher> searcher = ShareSearcher<Searcher>();
    const QString camera = QString::fromStdString(m_camera->GetName());
    const int request = searcher->GetRequest();
    const bool success = change(*searcher);
    QWidget* window = guard ? Window() : nullptr;
    if (success)
        Modexa::Notices().ShowSuccess(camera + ' ' + done, window);
    else
        Modexa::ShowLastFailure(camera, failed, window);
    // The guard is tested before m_camera, which is itself a member. If the request was 4 before
    // the wait and is 5 now, the device has changed but no signal is sent.
    if (success && guard && m_camera && request == searcher->GetRequest())
        announce();
    return success;
}

uint CSearchPlaybackLabelFileController::InsertLabelFile(std::int64_t time, int streamHandle, const std::string& name)
{
    // Stays NoLabel when there is no search or the device refuses. The lambda may write it by
    // reference because Change runs the work before it returns.
    uint id = NoLabel;
    const auto insert = [&](Searcher& searcher) {
        id = searcher.InsertLabelFile(time, streamHandle, name);
        return id != NoLabel;
    };
    Change(insert, tr("insert label successful."), tr("insert label failed!"), [&] { emit SignalInsertLabelFile(id); });
    return id;
}

bool CSearchPlaybackLabelFileController::ModifyLabelFile(uint id, const std::string& name)
{
    return Change([&](Searcher& searcher) { return searcher.ModifyLabelFile(id, name); },
        tr("modify label successful."), tr("modify label failed!"), [&] { emit SignalModifyLabelName(id, name); });
}

bool CSearchPlaybackLabelFileController::DeleteLabelFile(uint id)
{
    return Change([&](Searcher& searcher) { return searcher.DeleteLabelFiles(id); }, tr("delete label successful."),
        tr("delete label failed!"), [&] { emit SignalDeleteLabelFile(id); });
}

} // namespace SentrelPlayWindow
