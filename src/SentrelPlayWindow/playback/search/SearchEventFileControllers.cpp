/*
 * Two searches for event files, one by cameras and one by alarm inputs, built alike. Each request
 * first ends the one before, and each result, grouped by element in the searcher, is handed out as
 * one flat list.
 */
#include "SentrelPlayWindow/playback/search/SearchEventFileControllers.h"

#include "platform/replora/SearchEventFileFromAlarmInput.h"
#include "platform/replora/SearchEventFileFromCamera.h"

namespace SentrelPlayWindow {

using OfCameras = Replora::CSearchEventFileFromCamera;
using OfInputs = Replora::CSearchEventFileFromAlarmInput;

// Replaces what the list held: groups {a, b} and {c} give a, b, c. It returns true for an empty
// result too, so callers must look at the list.
static bool Flatten(const OfCameras::LinkFiles& linked, PlaybackFiles& files)
{
    files.clear();
    for (const auto& [id, ofElement] : linked)
        files.insert(files.end(), ofElement.begin(), ofElement.end());
    return true;
}

CSearchEventFileFromCameraController::CSearchEventFileFromCameraController(QObject* parent)
    : CBaseSearchPlaybackFileController(std::make_unique<OfCameras>(), parent)
{
}

bool CSearchEventFileFromCameraController::SearchEventFile(
    const std::vector<sentrel::ICamera*>& cameras, std::int64_t begin, std::int64_t end, int kind)
{
    // Must precede the request; afterwards it would abandon the new search and clear its result.
    BeginSearch();
    // Several cameras may be asked, so none is named: a refusal shows no message here, and the
    // caller learns it from the signals and from false.
    return Requested(GetSearcher<OfCameras>().SearchEventFile(cameras, begin, end, kind), nullptr);
}

bool CSearchEventFileFromCameraController::GetFiles(PlaybackFiles& files) const
{
    return Flatten(GetSearcher<OfCameras>().GetCameraIDLinkFiles(), files);
}

CSearchEventFileFromAlarmInputController::CSearchEventFileFromAlarmInputController(QObject* parent)
    : CBaseSearchPlaybackFileController(std::make_unique<OfInputs>(), parent)
{
}

bool CSearchEventFileFromAlarmInputController::SearchEventFile(
    const std::vector<sentrel::IAlarmInput*>& inputs, std::int64_t begin, std::int64_t end)
{
    BeginSearch();
    // The cast in GetSearcher is unchecked and relies on the type made in the constructor above.
    return Requested(GetSearcher<OfInputs>().SearchEventFile(inputs, begin, end), nullptr);
}

bool CSearchEventFileFromAlarmInputController::GetFiles(PlaybackFiles& files) const
{
    return Flatten(GetSearcher<OfInputs>().GetAlarmInputIDLinkFiles(), files);
}

} // namespace SentrelPlayWindow
