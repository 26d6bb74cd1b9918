#pragma once

#include "api/Groups.h"
#include "api/Servers.h"
#include "platform/media/PictureSource.h"
#include "platform/talviksdk/TalvikRecordings.h"

#include <atomic>

namespace media {

// The live pictures of a camera. The first read opens the stream, and so does the next after a failure, with the log-in
// and the key that the camera has by then. It opens also when the key is wrong; its pictures then cannot be read.
class CCameraStream : public IPictureSource {
public:
    // Type 0 is the main stream. GUI thread.
    CCameraStream(const sentrel::ICamera& camera, int type);
    ~CCameraStream() override;

    // These two from any thread.
    bool WasOpened() const { return m_wasOpened; } // at least once
    void SetType(int type) { m_wantedType = type; } // of the next picture

    bool ReadPicture(Time time, Picture* picture) override;
    bool ReadSound(Time time, std::span<std::int16_t> samples) override;
    bool HasSound() const override { return m_hasSound; }
    void Abandon() override { m_isAbandoned = true; }

protected:
    static constexpr Time Live = 0;
    bool ReadImage(Time time, QImage* image);

    // Whom the pictures are asked for: the camera's own device, unless a derived class knows another.
    struct Origin {
        int userId;
        int channel;
        TALV_STREAM_ROUTE route;
        std::optional<TALV_CONVERSION> conversion = {};
    };
    virtual int GetUserID() const; // the log-in that holds now; -1 for none
    virtual std::optional<Origin> FindOrigin(); // for the next stream; none leaves the reason

    void Close(); // the next read opens it anew
    bool IsAbandoned() const { return m_isAbandoned; }

private:
    bool Open();

    const sentrel::ICamera& m_camera;
    const sentrel::ISMSManager* const m_servers;
    std::atomic<int> m_wantedType;
    std::atomic<bool> m_hasSound = false;
    std::atomic<bool> m_wasOpened = false;
    std::atomic<bool> m_isAbandoned = false;
    int m_stream = -1;
    int m_userId = -1;
    int m_type = 0;
};

} // namespace media
