/*
 * Searches a camera's recordings for hits in a grid, over a time span or a given list of files,
 * and then steps from hit to hit. The step methods ask the searcher for the index of a neighbour.
 * GetStartOf turns that index into a time through the list from GetFiles, so both must count in
 * the same order.
 */
#include "SentrelPlayWindow/playback/search/SearchPlaybackSmartFileController.h"

namespace SentrelPlayWindow {

using Searcher = Replora::CSearchSmartFile;

CSearchPlaybackSmartFileController::CSearchPlaybackSmartFileController(QObject* parent)
    : CBaseSearchPlaybackFileController(std::make_unique<Searcher>(), parent)
{
}

bool CSearchPlaybackSmartFileController::SearchSmartFiles(
    const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const unsigned char grid[64][96], int value)
{
    BeginSearch();
    return Requested(GetSearcher<Searcher>().SearchSmartFiles(camera, begin, end, grid, value), camera);
}

bool CSearchPlaybackSmartFileController::SearchSmartFiles(const sentrel::ICamera* camera, const PlaybackFiles& files,
    const unsigned char grid[64][96], int first, uint second, uint third, const Replora::VCATraversePlane* plane,
    const Replora::VCAIntrusion* intrusion, int last)
{
    if (files.empty())
        return false;
    // Taken before BeginSearch, as the list may come from the search that this one replaces.
    const CKeptFiles kept(files);
    BeginSearch();
    return Requested(GetSearcher<Searcher>().SearchSmartFiles(
                         camera, kept.Get(), grid, first, second, third, plane, intrusion, last),
        camera);
}

bool CSearchPlaybackSmartFileController::HasNextSmartFile(std::int64_t time) const
{
    return GetSearcher<Searcher>().GetNextSmartFileIndex(time) != Searcher::NoFile;
}

bool CSearchPlaybackSmartFileController::HasPrevSmartFile(std::int64_t time) const
{
    return GetSearcher<Searcher>().GetPrevSmartFileIndex(time) != Searcher::NoFile;
}

std::int64_t CSearchPlaybackSmartFileController::GetNextSmartFileTime(std::int64_t time) const
{
    return GetStartOf(GetSearcher<Searcher>().GetNextSmartFileIndex(time));
}

std::int64_t CSearchPlaybackSmartFileController::GetPrevSmartFileTime(std::int64_t time) const
{
    return GetStartOf(GetSearcher<Searcher>().GetPrevSmartFileIndex(time));
}

std::int64_t CSearchPlaybackSmartFileController::GetStartOf(unsigned index) const
{
    PlaybackFiles files;
    GetFiles(files);
    // An index beyond the list gives 0. With 3 files, index 2 gives the start of the last one and
    // index 3 gives 0.
    return index < files.size() ? files[index]->GetStartTime() : 0;
}

} // namespace SentrelPlayWindow
