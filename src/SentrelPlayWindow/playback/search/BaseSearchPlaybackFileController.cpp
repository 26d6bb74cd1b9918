/*
 * Ties one searcher to the observer of the base class and orders the steps that end one search and
 * prepare the next.
 */
#include "SentrelPlayWindow/playback/search/BaseSearchPlaybackFileController.h"

namespace SentrelPlayWindow {

CBaseSearchPlaybackFileController::CKeptFiles::CKeptFiles(const PlaybackFiles& files)
{
    for (const Replora::CPlaybackFile* file : files)
        m_files.push_back(*file);
    // A second pass, since push_back may move the files while the vector grows.
    for (Replora::CPlaybackFile& file : m_files)
        m_pointers.push_back(&file);
}

CBaseSearchPlaybackFileController::CBaseSearchPlaybackFileController(
    std::shared_ptr<Replora::CBaseSearchFile> searcher, QObject* parent)
    : CBaseSearchFileController(parent)
    , m_searcher(std::move(searcher))
{
    m_searcher->RegisterObserver(&m_observer);
}

CBaseSearchPlaybackFileController::~CBaseSearchPlaybackFileController()
{
    // Must come before the base class destroys the observer.
    m_searcher->SyncUnregisterObserver(&m_observer);
    emit SignalClearSearchFile();
}

void CBaseSearchPlaybackFileController::Clear()
{
    // Told first, while the files that receivers may point to still exist.
    emit SignalClearSearchFile();
    m_searcher->Clear();
}

bool CBaseSearchPlaybackFileController::HasFiles() const
{
    PlaybackFiles files;
    return GetFiles(files) && !files.empty();
}

void CBaseSearchPlaybackFileController::BeginSearch()
{
    // Marks the latest request so far, so the one that follows has a higher number.
    Abandon(m_searcher->GetRequest());
    Clear();
}

} // namespace SentrelPlayWindow
