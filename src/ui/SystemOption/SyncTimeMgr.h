#pragma once

#include "platform/toolkit/Singleton.h"
#include "ui/SystemOption/DailyTime.h"

#include <QFuture>
#include <QTimer>

// Sets the clocks of all devices once a day, at the time that the options name. GUI thread.
class CSyncTimeMgr : public QObject, public SentrelGUIToolkit::CUiSingleton<CSyncTimeMgr> {
    Q_OBJECT

public:
    CSyncTimeMgr();

    bool StartSyncTime(); // false when it was running already
    // A round ends with the device that it is at; the call waits for that, with a window behind the wait dialog.
    void StopSyncTime(QWidget* window = nullptr);

signals:
    void SignalCheckOver(); // after each round

private:
    void OnTick();

    QTimer m_timer;
    CDailyTime m_dailyTime;
    QFuture<void> m_round;
    std::vector<std::string> m_succeeded;
    std::vector<std::string> m_failed;
};
