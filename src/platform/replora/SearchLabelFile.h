#pragma once

#include "platform/replora/BaseSearchFile.h"
#include "platform/talviksdk/TalvikRecordings.h"

#include <future>

namespace Replora {

class CSearchScope;

// Tags: names for moments of a camera's recordings. The device that has the recordings keeps them.
class CSearchLabelFile : public CBaseSearchFile {
public:
    static constexpr unsigned NoLabel = 0xFFFFFFFF;
    // Has the work done on any thread, returns its result, and leaves its last error as the caller's. Events may go on
    // meanwhile: the searcher must outlive them.
    using Wait = std::function<bool(const std::function<bool()>& work)>;

    explicit CSearchLabelFile(Wait wait = [](const auto& work) { return work(); });

    // In time order. The text is part of the name; an empty one finds all.
    bool SearchLabelFiles(
        const sentrel::ICamera* camera, std::int64_t begin, std::int64_t end, const std::string& text);
    // The files may be those of the last result.
    bool SearchLabelFiles(
        const sentrel::ICamera* camera, const std::vector<CPlaybackFile*>& files, const std::string& text);

    // For the camera of the last search. These wait for the device, and for a search that runs. An id is the tag's row
    // in GetFiles, which shows each change at once.
    unsigned InsertLabelFile(std::int64_t time, int streamHandle, const std::string& name);
    bool ModifyLabelFile(unsigned id, const std::string& name);
    bool DeleteLabelFiles(unsigned id);

private:
    using Tag = std::optional<TALV_TAG>;
    struct Keeper {
        std::optional<RecordingPlace> place;
        Rivet::Error::ErrorCode error; // without a place: why the search could not tell it
    };

    bool Search(const sentrel::ICamera& camera, const CSearchScope& scope, const std::string& text);
    Tag GetTag(unsigned id) const;
    // On the device, and then in the result, unless another search has begun meanwhile.
    bool Change(const Tag& before, const Tag& after, const std::function<void(Files&)>& changeResult);

    const Wait m_wait;
    const sentrel::ICamera* m_camera = nullptr; // of the last search
    std::shared_future<Keeper> m_keeper; // of its tags
};

} // namespace Replora
