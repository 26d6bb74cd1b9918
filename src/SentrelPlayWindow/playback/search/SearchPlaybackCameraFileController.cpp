/*
 * Starts a search for the recordings of one camera and keeps the camera and times of that request.
 * A null camera is turned away before anything changes, so the previous request stays readable.
 * The fields are written between BeginSearch and the call to the searcher, so the getters tell of
 * this request even when the searcher refuses it.
 */
#include "SentrelPlayWindow/playback/search/SearchPlaybackCameraFileController.h"

namespace SentrelPlayWindow {

using Searcher = Replora::CSearchFileCamera;

CSearchPlaybackCameraFileController::CSearchPlaybackCameraFileController(QObject* parent)
    : CBaseSearchPlaybackFileController(std::make_unique<Searcher>(), parent)
{
}

bool CSearchPlaybackCameraFileController::SearchRecordFiles(const sentrel::ICamera* camera, std::int64_t begin,
    std::int64_t end, int kind, Replora::LockedType::Type locked, bool flag, const std::string& text, int first,
    unsigned count)
{
    if (!camera)
        return false;
    BeginSearch();
    m_camera = camera;
    m_begin = begin;
    m_end = end;
    emit SignalSearchNameChanged(QString::fromStdString(camera->GetName()));
    return Requested(
        GetSearcher<Searcher>().SearchRecordFiles(camera, begin, end, kind, locked, flag, text, first, count), camera);
}

void CSearchPlaybackCameraFileController::Clear()
{
    m_camera = nullptr;
    m_begin = m_end = 0;
    // Comes last, so that whatever the base does here already finds no camera and no times.
    CBaseSearchPlaybackFileController::Clear();
}

std::uint64_t CSearchPlaybackCameraFileController::CalculateTotalSizeByTime(std::int64_t begin, std::int64_t end) const
{
    return GetSearcher<Searcher>().CalculateTotalSizeByTime(begin, end);
}

} // namespace SentrelPlayWindow
