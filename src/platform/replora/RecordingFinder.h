#pragma once

#include "platform/replora/RecordingPlace.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace Replora {

struct Recordings {
    RecordingPlace place; // of all of them
    std::vector<TALV_RECORDING> files; // the whole files that reach into the range, in time order
};

// Finds the recordings of one camera. It is made on the GUI thread, where it takes all that it needs to know of the
// camera, and a search's thread then asks it.
//
// A camera that a storage server records has two places with recordings. The option "NVR Playback Priority" says which
// is asked first. The other one is asked when the first can't be asked, lacks some of the range up to now, or has been
// silent for three seconds; it is taken when it has clearly more. The recordings are always those of one place.
//
// Every search in a range begins here, whatever it looks for: it sorts the files by kind itself, or asks "place" its
// own question about the range.
class CRecordingFinder {
public:
    // The camera's storage server, null for none. The start-up sets it; GUI thread.
    using DescribeServer = std::function<std::shared_ptr<const CameraServer>(const sentrel::ICamera&)>;
    static void SetServers(DescribeServer describe);

    explicit CRecordingFinder(const sentrel::ICamera& camera);

    // Whether any place is logged in. False leaves the reason as the thread's last error.
    bool CanAsk() const;
    bool HasServer() const { return m_places.size() > 1; }
    // Waits for the devices. Without files the place is one that was asked. None leaves the reason as the thread's last
    // error.
    std::optional<Recordings> Find(std::int64_t begin, std::int64_t end) const;

private:
    std::vector<RecordingPlace> m_places; // the one to be asked first, and the other
};

} // namespace Replora
