#pragma once

#include "api/Device.h"

#include <QObject>
#include <QThreadPool>

#include <map>
#include <memory>

namespace Modexa {

// Takes channel pictures on worker threads, one at a time of each device.
class CSnapshotTaker : public QObject {
    Q_OBJECT

public:
    ~CSnapshotTaker() override;

    void Take(sentrel::IAbstractChannel& channel);

signals:
    // Always follows a Take; the path is empty when there is no picture.
    void SignalTaken(sentrel::ID channelID, const QString& path);

private:
    std::map<int, std::unique_ptr<QThreadPool>> m_poolsOfDevices;
};

}
