#pragma once

#include "platform/replora/PlaybackFile.h"
#include "platform/replora/RecordingFinder.h"

namespace Replora {

// Where in a camera's recordings a search looks: in a range of time, or within those of its files that were found
// before. It copies what it needs of them. Made on the GUI thread, for a search's thread.
class CSearchScope {
public:
    struct Span {
        std::int64_t begin, end;
    };

    CSearchScope(const sentrel::ICamera& camera, std::int64_t begin, std::int64_t end);
    CSearchScope(const sentrel::ICamera& camera, const std::vector<CPlaybackFile*>& files);

    // False leaves the reason as the thread's last error: no device can be asked, or there is nothing to look in.
    bool CanAsk() const;
    bool MayBeOnServer() const; // what it looks in
    // Waits for the devices. None leaves the reason as the thread's last error.
    std::optional<RecordingPlace> FindPlace() const;

    const std::vector<Span>& GetSpans() const { return m_spans; } // by their beginnings
    Span GetWhole() const; // from the first beginning to the last end

private:
    const sentrel::ICamera& m_camera;
    std::vector<Span> m_spans;
    std::variant<CRecordingFinder, RecordingPlace> m_place;
};

} // namespace Replora
