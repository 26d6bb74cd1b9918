#pragma once

#include "platform/replora/RecordingPlace.h"
#include "platform/rivet/Error.h"
#include "platform/talviksdk/TalvikSDK.h"

namespace Replora {

struct Recording : TALV_RECORDING {
    RecordingPlace place;
};

struct Recordings {
    RecordingPlace place; // the chosen one
    std::vector<Recording> files; // its whole files that reach into the range, and between them parts of others' files
    Rivet::Error::ErrorCode silence = {}; // of a place that may have what the files lack of the range
};

// Finds the recordings of one camera. It is made on the GUI thread, where it takes all that it needs to know of the
// camera, and the thread of a search or of a player then asks it.
//
// A camera that a storage server records has two places with recordings. The option "NVR Playback Priority" says which
// is asked first. The other one is asked when the first can't be asked, lacks some of the range up to now, or has been
// silent for three seconds; it is taken when it has clearly more. What the taken one lacks comes from the other.
//
// Where neither has anything, the client's other storage servers are asked, since another client may have moved the
// camera. A search of many cameras leaves them out: most cameras often have nothing there.
//
// Every search in a range begins here, whatever it looks for: it sorts the files by kind itself, or asks "place" its
// own question about the range.
class CRecordingFinder {
public:
    // The storage servers that may record the camera. The start-up sets it; GUI thread.
    using DescribeServers = std::function<std::vector<std::shared_ptr<const CameraServer>>(const sentrel::ICamera&)>;
    static void SetServers(DescribeServers describe);

    explicit CRecordingFinder(const sentrel::ICamera& camera);

    // Whether any place is logged in. False leaves the reason as the thread's last error.
    bool CanAsk() const;
    bool HasServer() const { return m_places.size() > 1; }
    // Waits for the devices. Without files the place is one that was asked. None leaves the reason as the thread's last
    // error.
    std::optional<Recordings> Find(std::int64_t begin, std::int64_t end) const;
    // One that asks only the other places, with the log-ins that hold now. Any thread.
    CRecordingFinder Without(const std::vector<RecordingPlace>& places, const sentrel::ICamera& camera) const;

private:
    std::optional<Recordings> FindAtBoth(std::int64_t begin, std::int64_t end) const;
    std::optional<Recordings> FindElsewhere(std::int64_t begin, std::int64_t end) const;

    std::vector<RecordingPlace> m_places; // the one to be asked first, and the other
    std::vector<RecordingPlace> m_otherServers;
};

} // namespace Replora
