#pragma once

#include "api/Device.h"

#include <QObject>

#include <memory>

namespace Modexa {

// Takes channel pictures on worker threads, one at a time of each device. GUI thread.
class CSnapshotTaker : public QObject {
    Q_OBJECT

public:
    CSnapshotTaker();
    ~CSnapshotTaker() override; // waits for no device

    void Take(sentrel::IAbstractChannel& channel);

signals:
    // Always follows a Take; the path is empty when there is no picture.
    void SignalTaken(sentrel::ID channelID, const QString& path);

private:
    class CReceiver;

    const std::shared_ptr<CReceiver> m_receiver;
};

} // namespace Modexa
