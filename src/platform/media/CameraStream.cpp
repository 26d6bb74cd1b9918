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

static TALV_STREAM_ROUTE RouteOf(const sentrel::ICamera& camera, const sentrel::ISMSManager* servers)
{
    TALV_STREAM_ROUTE route{camera.GetProtocolType()};
    if (const auto* server = servers ? servers->GetIStreamMediaServer(camera.GetSMSID()) : nullptr) {
        const sentrel::StreamMediaServerStruct info = server->GetInfo();
        route.server = info.Address + ':' + std::to_string(info.Port);
    }
    return route;
}

bool CCameraStream::Open()
{
    Close();
    m_userId = m_camera.GetUserID();
    m_type = m_wantedType;
    if (m_userId == -1)
        return RefuseAsDevice(TALV_ERROR_NOT_LOGGED_IN);
    m_stream = TALV_OpenStream(
        m_userId, m_camera.GetChannelNo(), m_type, m_camera.GetStreamKey(), RouteOf(m_camera, m_servers));
    if (!DeviceAnswer(m_stream != -1))
        return false;
    m_wasOpened = true;
    if (m_isAbandoned) // each further question keeps the thread as long again
        return RefuseAsDevice(TALV_ERROR_UNREACHABLE);

    std::int16_t sample = 0;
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
    const bool outdated = m_stream == -1 || m_type != m_wantedType || m_userId != m_camera.GetUserID();
    if (outdated && !Open())
        return false;
    if (DeviceAnswer(TALV_ReadPicture(m_stream, time, image)))
        return true;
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
