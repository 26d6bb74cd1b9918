#include "ui/EventDetections/InputVolume.h"

#include "platform/talviksdk/TalvikVolume.h"

#include <QDebug>

#include <cstring>

CInputVolume::CInputVolume()
{
    m_calls.setMaxThreadCount(1);
}

CInputVolume::~CInputVolume()
{
    Stop();
    m_calls.waitForDone();
}

void CInputVolume::Start(int userId, int channel)
{
    Stop();
    m_isWanted = true;
    m_calls.start([this, userId, channel, run = m_wantedRun] { StartInputVolume(userId, channel, run); });
}

void CInputVolume::Stop()
{
    if (!std::exchange(m_isWanted, false))
        return;
    ++m_wantedRun;
    m_calls.clear();
    m_calls.start([this] { StopInputVolume(); });
}

void CInputVolume::StartInputVolume(int userId, int channel, int run)
{
    m_run = run;
    const InputVolumeCondition condition{.size = sizeof condition, .channel = std::uint8_t(channel)};
    m_handle =
        TALV_StartRemoteConfig(userId, TALV_GET_INPUT_VOLUME, &condition, sizeof condition, InputVolumeCallBack, this);
    if (m_handle == -1)
        qDebug() << "Start Input Volume faild, Error ID:" << TALV_GetLastError();
}

void CInputVolume::StopInputVolume()
{
    if (m_handle != -1 && !TALV_StopRemoteConfig(std::exchange(m_handle, -1)))
        qDebug() << "Stop Input Volume faild, Error iD:" << TALV_GetLastError();
}

void CInputVolume::InputVolumeCallBack(std::uint32_t, void* buffer, std::uint32_t length, void* user)
{
    auto* self = static_cast<CInputVolume*>(user);
    if (!self || !buffer)
        return;
    std::int32_t sample = 0;
    std::memcpy(&sample, buffer, std::min<std::size_t>(length, sizeof sample));
    QMetaObject::invokeMethod(
        self,
        [self, sample, run = self->m_run] {
            if (run == self->m_wantedRun)
                emit self->SignalRecvAudioVolume(sample);
        },
        Qt::QueuedConnection);
}
