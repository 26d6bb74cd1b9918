#pragma once

#include "platform/replora/BaseSearchFile.h"
#include "platform/replora/RecordingFinder.h"

#include <map>

namespace Replora {

// Searches the recordings of many cameras for those that an event has caused. The devices are asked side by side. When
// one of them can't answer the search fails and tells its camera: a part of the result would look like all of it.
class CBaseSearchEventFile : public CBaseSearchFile {
public:
    using LinkFiles = std::map<int, std::vector<CPlaybackFile*>>; // by the id of the camera or alarm input

protected:
    static constexpr int AllEvents = 255;

    struct Source {
        Source(const sentrel::ICamera& of, sentrel::ID asker);

        sentrel::CameraStruct camera;
        int userID; // of its own device
        CRecordingFinder finder;
        sentrel::ID asker; // the camera itself, or the alarm input that makes it record
    };
    struct Range {
        std::int64_t begin, end;
        int kind; // of CPlaybackFile, or AllEvents
    };
    // On the search's thread. None leaves the reason as its last error, and names whom it concerns.
    using FindSources =
        std::function<std::optional<std::vector<Source>>(sentrel::CameraStruct& failed, const std::stop_token&)>;

    void SearchSources(const Range& range, const FindSources& findSources);
    LinkFiles GetLinkFiles() const;

private:
    using Askers = std::vector<sentrel::ID>;

    std::shared_ptr<const Askers> m_askers; // for each file of the result; complete as soon as that is there
};

} // namespace Replora
