#include "platform/modexa/models/SnapshotTaker.h"

namespace Modexa {

CSnapshotTaker::~CSnapshotTaker()
{
    for (const auto& [device, pool] : m_poolsOfDevices)
        pool->clear();
}

void CSnapshotTaker::Take(sentrel::IAbstractChannel& channel)
{
    auto& pool = m_poolsOfDevices[channel.GetDeviceID()];
    if (!pool) {
        pool = std::make_unique<QThreadPool>();
        pool->setMaxThreadCount(1);
    }
    pool->start([this, &channel] {
        const bool taken = channel.CanSnapshot() && channel.TakeSnapshot();
        emit SignalTaken(channel.GetChannelID(), taken ? QString::fromStdString(channel.GetSnapshotPath()) : QString(""));
    });
}

}
