#pragma once

#include "api/Groups.h"

#include <QTimer>

#include <atomic>
#include <future>
#include <map>
#include <optional>

namespace Modexa {

// The one voice talk that can run. It ends by itself when its device or camera goes away. GUI thread.
class CVoiceTalk : public QObject {
    Q_OBJECT

public:
    CVoiceTalk();
    ~CVoiceTalk() override;

    // Behind the wait dialog; a talk that runs is ended first, and one that still waits is given up. False leaves the
    // reason as the last error, and none when it was given up itself.
    bool Start(sentrel::ICamera& camera, bool throughDevice);
    void Stop(); // a slow device is told in the background

    bool IsRunning() const { return m_talk.has_value(); }
    bool IsWith(const sentrel::ICamera* camera) const;
    bool IsThroughDevice() const { return m_talk && m_talk->IsThroughDevice; }

signals:
    void SignalChanged(const sentrel::CameraStruct& camera, bool throughDevice, bool talking);

private:
    struct Talk {
        const sentrel::ICamera* Camera;
        sentrel::CameraStruct Record; // as it was: the camera may be deleted meanwhile
        bool IsThroughDevice;
        int UserID;
        int Link;
    };

    struct HangUp {
        std::shared_future<void> End;
        std::chrono::steady_clock::time_point Begin;
    };

    void GiveUpWaiting();
    void StopIfAway();

    std::optional<Talk> m_talk;
    std::shared_ptr<std::atomic<bool>> m_isWanted; // the talk that waits for its device; null: none
    std::map<int, HangUp> m_hangUps; // the last of each log-in, by its user id
    QTimer m_watch;
};

} // namespace Modexa
