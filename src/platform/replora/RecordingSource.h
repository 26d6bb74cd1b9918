#pragma once

#include "platform/media/CameraStream.h"
#include "platform/replora/PlaybackFile.h"
#include "platform/replora/RecordingFinder.h"

#include <mutex>
#include <vector>

namespace Replora {

// The nearest time in that direction that one of the files holds; they are in time order.
std::optional<media::Time> FindRecordedTime(
    const std::vector<CPlaybackFile>& files, media::Time time, media::Direction direction);

// The pictures of some recorded files of a camera. Each comes from its own place. One that lists recordings and doesn't
// send them is asked again after the next seam; until then the other places' recordings go on. One that has sent is
// left only where another place has the same time.
class CRecordingSource : public media::CCameraStream {
public:
    struct Conversion {
        std::optional<TALV_CONVERSION> byDevice; // none: as recorded
        media::Time interval = media::PictureInterval;
    };

    CRecordingSource(const sentrel::ICamera& camera, std::vector<CPlaybackFile> files);
    // These two from any thread.
    void SetConversion(const Conversion& conversion);
    bool HasSent() const { return m_hasSent; } // a picture since the last seam

    std::optional<media::Time> FindTime(media::Time time, media::Direction direction) override;
    media::Time StepFrom(media::Time picture, media::Direction direction) override;
    bool ReadPicture(media::Time time, media::Picture* picture) override;
    Passage PassOver(media::Time time, media::Direction direction) override;

protected:
    int GetUserID() const override;
    std::optional<Origin> FindOrigin() override;

private:
    Conversion GetConversion() const;
    void PutInPlace(const std::vector<Recording>& others);

    const sentrel::ICamera& m_camera;
    RecordingPlace m_place; // of the present picture
    std::vector<CPlaybackFile> m_files;
    const CRecordingFinder m_finder;
    std::vector<RecordingPlace> m_refusing; // since the last picture
    std::vector<RecordingPlace> m_lost; // that have sent and were left, and haven't sent again
    std::atomic<bool> m_hasSent = false;
    mutable std::mutex m_mutex;
    Conversion m_conversion;
    std::optional<TALV_CONVERSION> m_openedFor; // the player's thread alone uses it
};

} // namespace Replora
