/*
 * Reads a camera's live pictures and sound through a stream handle of the device SDK, where -1
 * stands for none. ReadImage opens the stream when there is none or when the type or log-in has
 * changed, and closes it after a failed read, so that the next one starts anew. Open learns from
 * FindOrigin whom to ask and by which route. ReadSound opens nothing: it relies on the stream that
 * a picture has opened.
 */
#include "platform/media/CameraStream.h"

#include "platform/media/DeviceAnswer.h"
#include "platform/media/Library.h"

namespace media {

CCameraStream::CCameraStream(const sentrel::ICamera& camera, int type)
    : m_camera(camera)
    , m_servers(GetStreamServers())
    , m_wantedType(type)
{
}

CCameraStream::~CCameraStream()
{
    Close();
}

int CCameraStream::GetUserID() const
{
    return m_camera.GetUserID();
}

std::optional<CCameraStream::Origin> CCameraStream::FindOrigin()
{
    Origin origin{m_camera.GetUserID(), m_camera.GetChannelNo(), {m_camera.GetProtocolType()}};
    if (origin.userId == -1) {
        RefuseAsDevice(TALV_ERROR_NOT_LOGGED_IN);
        return std::nullopt;
    }
    if (const auto* server = m_servers ? m_servers->GetIStreamMediaServer(m_camera.GetSMSID()) : nullptr) {
        const sentrel::StreamMediaServerStruct info = server->GetInfo();
        origin.route.server = info.Address + ':' + std::to_string(info.Port);
    }
    return origin;
}

bool CCameraStream::Open()
{
    Close();
    // Copied once, as SetType may come from another thread meanwhile. If it asks for 1 while type
    // 0 is being opened, m_type stays 0 and the next picture opens the stream again.
    m_type = m_wantedType;
    const std::optional<Origin> origin = FindOrigin();
    if (!origin)
        return false;
    m_userId = origin->userId;
    const auto& [userId, channel, route, conversion] = *origin;
    m_stream = conversion ? TALV_OpenConvertedStream(userId, channel, m_camera.GetStreamKey(), route, *conversion)
                          : TALV_OpenStream(userId, channel, m_type, m_camera.GetStreamKey(), route);
    if (!DeviceAnswer(m_stream != -1))
        return false;
    m_wasOpened = true;
    if (m_isAbandoned) // each further question keeps the thread as long again
        return RefuseAsDevice(TALV_ERROR_UNREACHABLE);

    std::int16_t sample = 0;
    // One sample is read just to learn whether there is sound; a failure here does not fail Open.
    const int answer = TALV_ReadSound(m_stream, Live, &sample, 1) ? 0 : int(TALV_GetLastError());
    if (answer == 0 || answer == TALV_ERROR_NOT_SUPPORTED) // a lost stream says nothing about the microphone
        m_hasSound = answer == 0;
    return true;
}

void CCameraStream::Close()
{
    if (m_stream != -1)
        TALV_CloseStream(std::exchange(m_stream, -1));
}

bool CCameraStream::ReadImage(Time time, QImage* image)
{
    // The log-in of a camera that was deleted is -1, though its device would go on sending.
    const bool outdated = m_stream == -1 || m_type != m_wantedType || m_userId != GetUserID();
    if (outdated && !Open())
        return false;
    if (DeviceAnswer(TALV_ReadPicture(m_stream, time, image)))
        return true;
    // DeviceAnswer has stored the reason of the failed read by now, before another SDK call is
    // made.
    Close();
    return false;
}

bool CCameraStream::ReadPicture(Time time, Picture* picture)
{
    picture->time = time;
    return ReadImage(Live, &picture->image);
}

bool CCameraStream::ReadSound(Time time, std::span<std::int16_t> samples)
{
    return DeviceAnswer(TALV_ReadSound(m_stream, time, samples.data(), int(samples.size())));
}

} // namespace media
