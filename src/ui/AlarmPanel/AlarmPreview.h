#pragma once

#include "api/Id.h"
#include "ui/AlarmPanel/ForemostDialog.h"
#include "ui/AlarmPanel/PictureStay.h"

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
    // Once it is closed: the alarm that waited for its picture, 0 for none, and whether the operator works by keys.
    unsigned GetSuccessor() const { return m_successor; }
    bool WasClosedByKey() const { return m_isKeyLast; }

    // The operator's choice comes at once. If he may not watch its camera he is told so, and the picture that is there
    // goes on.
    void SetCurrentAlarm(unsigned serial);
    // What has come while nobody asked for pictures.
    void PassOverWaitingAlarms();
    // An alarm that has come. He is told if he may not watch its camera.
    void OnNewAlarm(unsigned serial);

    // He has just asked for it, and it is in use from the start.
    void OnChosen();
    void done(int result) override;

protected:
    bool eventFilter(QObject* watched, QEvent* event) override;

private:
    void BuildTile();
    void Take(unsigned serial);
    void Look();
    unsigned FindNextAlarm(bool orOfSameCamera) const;
    bool IsInUse() const;
    bool IsHeld(const QKeyEvent& key) const;
    void OnUpdateState();
    void EnableStep(QPushButton& button, bool isEnabled);
    void OnNotice(const SentrelPlayWindow::CLiveViewEvent& event);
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
    unsigned m_newestShown; // serial of the newest alarm that was shown, or has passed before this picture opened
    unsigned m_forbiddenSerial = 0; // of an alarm whose camera the user may not watch, until he is told so
    sentrel::ID m_alarmId; // of the alarm that is shown
    sentrel::ID m_cameraId; // the same
    CPictureStay m_stay;
    QTimer m_lookTimer;
    unsigned m_successor = 0;
    quint64 m_keyReleaseTime = 0;
    bool m_isButtonHeld = false;
    bool m_isKeyLast = false; // of what he did in it
    bool m_isUpdateDue = true;
};
