#pragma once

#include "api/Device.h"
#include "platform/common/AlarmChannels.h"
#include "platform/modexa/models/QueuedUpdate.h"

#include <QObject>

#include <set>

// Tells the operator, once, of a device that is on line and yet refuses to send its alarms, and when it sends them
// again; and of one that refuses the login that the client makes by itself. GUI thread.
class CAlarmChannelWatch : public QObject, private sentrel::IAlarmChannelObserver {
    Q_OBJECT

public:
    CAlarmChannelWatch();
    ~CAlarmChannelWatch() override;

    void TellAnew(); // to the operator who has just signed in

private:
    void UpdateAlarmChannel(int) override { m_update.Request(); }
    void OnLoginRefused(const sentrel::RefusedLogin& login) override;
    void Begin();
    void TellChanges();
    void TellRefusal(const sentrel::RefusedLogin& login);
    static void TellRefusal(const sentrel::IAbstractDevice& device, int kind, int code);

    Modexa::CQueuedUpdate m_update;
    std::set<std::pair<int, int>> m_told; // category and id
};
