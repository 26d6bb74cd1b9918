/*
 * Searches the motion or alarm recordings of the given cameras, with one source for each list
 * entry that carries the camera's own ID as the asker.
 */
#include "platform/replora/SearchEventFileFromCamera.h"

#include "platform/common/Refuse.h"

namespace Replora {

bool CSearchEventFileFromCamera::SearchEventFile(
    const std::vector<sentrel::ICamera*>& cameras, std::int64_t begin, std::int64_t end, int kind)
{
    const bool isEvent = kind == CPlaybackFile::Motion || kind == CPlaybackFile::Alarm || kind == AllEvents;
    if (cameras.empty() || begin > end || !isEvent)
        return sentrel::Refuse(sentrel::ErrorNo::NotAllowed);
    std::vector<Source> sources;
    for (const sentrel::ICamera* camera : cameras) {
        if (!camera)
            return sentrel::Refuse(sentrel::ErrorNo::NoSuchCamera);
        sources.emplace_back(*camera, camera->GetID());
        // One camera that can't be asked ends the whole request before any search has started.
        if (!sources.back().finder.CanAsk())
            return false;
    }
    SearchSources({begin, end, kind}, [sources](auto&, auto&) { return sources; });
    return true;
}

} // namespace Replora
