/*
 * Runs a search for one camera's recordings and starts forward play once it completes. A new
 * search first ends the old playback and search, then cuts off their late notices. Completion
 * comes back through a signal, which hands the found files to the base and starts at the first
 * one.
 */
#include "SentrelPlayWindow/playback/controller/InstantPlaybackController.h"

namespace SentrelPlayWindow {

CInstantPlaybackController::CInstantPlaybackController(CPlaybackMenuManager* menu, QObject* window)
    : CBaseCameraWithSearchController(window)
{
    SetSearchFileController(&m_search);
    connect(&m_search, &CBaseSearchFileController::SignalSearchFileFailed, this,
        &CInstantPlaybackController::SignalSearchCameraFileFailed);
    connect(&m_search, &CBaseSearchFileController::SignalSearchFileComplete, this,
        &CInstantPlaybackController::OnSearchCameraFileComplete);
    SetPlaybackMenu(menu);
}

CInstantPlaybackController::~CInstantPlaybackController()
{
    // Runs while m_search still exists, since members are destroyed only after this body.
    Stop();
}

bool CInstantPlaybackController::StartPlayback(
    QWidget* window, const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end)
{
    SetDisplayWnd(window);
    return SearchRecordFiles(
        camera, begin, end, Replora::CSearchFileCamera::AllKinds, Replora::LockedType::All, false, {});
}

bool CInstantPlaybackController::SearchRecordFiles(const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end,
    int kind, Replora::LockedType::Type locked, bool flag, const std::string& text)
{
    // The order matters: Stop ends the old playback, and AbandonPlayback then marks its request,
    // so that notices still under way can't start or end the next one.
    Stop();
    AbandonPlayback();
    return m_search.SearchRecordFiles(camera, begin, end, kind, locked, flag, text);
}

void CInstantPlaybackController::Stop()
{
    StopPlayback();
    DisableParams();
}

// Calls the playback base directly and so passes over CBaseCameraWithSearchController, whose
// version would clear the label search too.
void CInstantPlaybackController::DisableParams()
{
    m_search.Interrupt();
    m_search.Clear();
    CBaseCameraPlaybackController::DisableParams(); // the tags stay
}

bool CInstantPlaybackController::GetLabelFiles(PlaybackFiles& files) const
{
    return GetSearchLabelController() && GetSearchLabelController()->GetFiles(files);
}

void CInstantPlaybackController::OnSearchCameraFileComplete()
{
    if (!m_search.GetCamera()) // stopped meanwhile
        return;
    PlaybackFiles files;
    GetSearchFiles(files);
    SetParams(m_search.GetCamera(), files); // without files the start tells why
    // Time 0 means the first file.
    if (!StartSequencePlayback(0))
        emit SignalSignalStartPlaybackFailed();
}

} // namespace SentrelPlayWindow
