#pragma once

#include "api/Alarm.h"
#include "api/Groups.h"
#include "platform/rivet/Singleton.h"

#include <QObject>

#include <array>
#include <set>

namespace SentrelPlayWindow {

// The alarms that a tile marks. The place of a type is its code in the state bar.
inline constexpr std::array MarkedAlarms{sentrel::Alarm::MotionDetection, sentrel::Alarm::PirAux,
    sentrel::Alarm::VideoLost, sentrel::Alarm::VideoTampering, sentrel::Alarm::Sensor, sentrel::Alarm::WirelessAux,
    sentrel::Alarm::HelpAux, sentrel::Alarm::AudioException, sentrel::Alarm::AudioMutation,
    sentrel::Alarm::VideoQuality, sentrel::Alarm::Defocus, sentrel::Alarm::FaceDetection,
    sentrel::Alarm::VcaTraversePlane, sentrel::Alarm::VcaIntrusion, sentrel::Alarm::VcaEnterArea,
    sentrel::Alarm::VcaExitArea, sentrel::Alarm::SceneChange};

// Knows, from its first use on, which of those alarms are active on which camera, shown or not. GUI thread.
class CStreamPlayWindowAlarmListener : public QObject, public Rivet::CSingleton<CStreamPlayWindowAlarmListener> {
    Q_OBJECT

public:
    CStreamPlayWindowAlarmListener();

    bool IsAlarmActive(const sentrel::ICamera* camera, sentrel::Alarm::AlarmType type) const;
    void OnClientAlarmEvent(QObject* event);

signals:
    // A camera is known by its device channel and its plug-in.
    void SignalUpdateAlarmState(
        sentrel::ID channelId, const std::string& pluginId, sentrel::Alarm::AlarmType type, bool started);

private:
    std::set<std::tuple<int, std::string, sentrel::Alarm::AlarmType>> m_active;
};

} // namespace SentrelPlayWindow
