#pragma once

#include "api/Groups.h"
#include "api/Servers.h"
#include "platform/media/PictureSource.h"

#include <atomic>

namespace media {

// The live pictures of a camera. After a failure the next read opens a new stream, with the log-in and the key that the
// camera has by then.
class CCameraStream : public IPictureSource {
public:
    // Type 0 is the main stream. GUI thread.
    CCameraStream(const sentrel::ICamera& camera, int type);
    ~CCameraStream() override;

    // Waits for the device. A stream opens also when the key is wrong; its pictures then cannot be read.
    bool Open();
    bool HasWrongKey() const { return m_wrongKey; }
    // From any thread; the next picture is of this type.
    void SetType(int type) { m_wantedType = type; }

    bool ReadPicture(Time time, Picture* picture) override;
    bool ReadSound(Time time, std::span<std::int16_t> samples) override;
    bool HasSound() const override { return m_hasSound; }

protected:
    static constexpr Time Live = 0;
    bool ReadImage(Time time, QImage* image);

private:
    void Close();

    const sentrel::ICamera& m_camera;
    const sentrel::ISMSManager* const m_servers;
    std::atomic<int> m_wantedType;
    std::atomic<bool> m_hasSound = false;
    bool m_wrongKey = false;
    int m_stream = -1;
    int m_userId = -1;
    int m_type = 0;
};

} // namespace media
