#pragma once

#include "api/Id.h"
#include "ui/AlarmPanel/ForemostDialog.h"

#include <QDeadlineTimer>
#include <QTimer>

#include <memory>

class CAlarmLiveViewPlaybackPlugin;
class CAlarmLiveViewPlugin;
class CAlarmModel;
class CStreamPlayWindow;

namespace sentrel {
class ICamera;
}

namespace SentrelPlayWindow {
class CLiveViewEvent;
}

namespace Ui {
class CAlarmPreviewClass;
}

// The pop-up with the live picture of the camera that an alarm is linked to. It steps through the alarms that have one.
class CAlarmPreview : public CForemostDialog {
    Q_OBJECT

public:
    // The serial is a CAlarmModel::SerialRole, 0 for none.
    CAlarmPreview(unsigned serial, CAlarmModel* model, QWidget* parent);
    ~CAlarmPreview() override;

    // The newest alarm that goes on and whose camera the signed-in user may watch, 0 for none.
    static unsigned FindAlarmToWatch(const CAlarmModel& model);

    // The first is the operator's choice, and comes at once. The second is a new alarm: it takes the place of one that
    // waits, and its turn comes when the present picture has been seen and is not in use. The signed-in user is told if
    // he may not watch its camera, and the picture that is there goes on.
    void SetCurrentAlarm(unsigned serial);
    void SetNextAlarm(unsigned serial);
    void DropNextAlarm() { m_nextSerial = 0; }

    void done(int result) override;

private:
    void BuildTile();
    void UpdateSoon();
    void OnPauseOver();
    void OnUpdateState();
    void OnNotice(const SentrelPlayWindow::CLiveViewEvent& event);
    bool IsNextDue() const;
    bool Accept(unsigned serial);
    const sentrel::ICamera* FindForbiddenCamera(unsigned serial) const;
    void ShowAlarm(const QModelIndex& alarm);
    void PreviewCamera(sentrel::ID cameraId);
    void TakeEndFrom(int row);
    void Step(bool toOlder);

    const std::unique_ptr<Ui::CAlarmPreviewClass> m_ui;
    const std::unique_ptr<CAlarmLiveViewPlugin> m_liveViewPlugin;
    const std::unique_ptr<CAlarmLiveViewPlaybackPlugin> m_playbackPlugin;
    const QPointer<CAlarmModel> m_alarmModel;
    CStreamPlayWindow* m_playWindow = nullptr;
    unsigned m_currentSerial;
    unsigned m_nextSerial = 0; // of the alarm that waits for its turn, 0 for none
    QDeadlineTimer m_latestTurn; // of that alarm, even if the picture is in use
    QDeadlineTimer m_ownTime; // of the present picture: it is on its way, or has just come
    unsigned m_forbiddenSerial = 0; // of an alarm whose camera the user may not watch, until he is told so
    sentrel::ID m_alarmId; // of the alarm that is shown
    QTimer m_pause; // after an update, before the next
    bool m_isUpdateDue = false;
};
