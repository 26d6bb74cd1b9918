#pragma once

#include "api/Id.h"
#include "platform/toolkit/BaseDialog.h"

#include <QElapsedTimer>
#include <QTimer>

#include <memory>

class CAlarmLiveViewPlaybackPlugin;
class CAlarmLiveViewPlugin;
class CAlarmModel;
class CStreamPlayWindow;

namespace sentrel {
class ICamera;
}

namespace Ui {
class CAlarmPreviewClass;
}

// The pop-up with the live picture of the camera that an alarm is linked to. It steps through the alarms that have one,
// and is deleted when it closes.
class CAlarmPreview : public SentrelGUIToolkit::CBaseDialog {
    Q_OBJECT

public:
    // The serial is a CAlarmModel::SerialRole, 0 for none.
    CAlarmPreview(unsigned serial, CAlarmModel* model, QWidget* parent);
    ~CAlarmPreview() override;

    // Of alarms that come in a storm, only the last of each moment gets its picture. The signed-in user is told if he
    // may not watch its camera, and the picture that is there goes on.
    void SetCurrentAlarm(unsigned serial);

    // Before all windows of the client, also an open dialog, in which it can be used, unless that locks the client. It
    // never takes the keyboard: the operator may be in the middle of a word, or in a menu.
    void ShowInFront();
    // When the operator has asked for it.
    void TakeKeyboard();

    void done(int result) override;

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    void BuildTile();
    void OnWindowChanged();
    QWidget* FindOwner() const;
    bool MayBeCovered() const;
    void BelongTo(QWidget* owner);
    void StepAside(const QWidget& dialog);
    void BelongToOpenDialog();
    void UpdateSoon();
    void OnUpdateState();
    const sentrel::ICamera* FindForbiddenCamera(unsigned serial) const;
    void ShowAlarm(const QModelIndex& alarm);
    void PreviewCamera(sentrel::ID cameraId);
    void TakeEndFrom(int row);
    void Step(bool toOlder);

    const std::unique_ptr<Ui::CAlarmPreviewClass> m_ui;
    const std::unique_ptr<CAlarmLiveViewPlugin> m_pLiveViewPlugin;
    const std::unique_ptr<CAlarmLiveViewPlaybackPlugin> m_pPlaybackPlugin;
    const QPointer<CAlarmModel> m_pAlarmModel;
    CStreamPlayWindow* m_pPlayWindow = nullptr;
    QPointer<QWidget> m_inUse; // no dialog: the window that the operator works in, or did before he left the client
    QPointer<QWidget> m_owner; // the window that it stays with
    QElapsedTimer m_sinceShown;
    unsigned m_nCurrentSerial;
    unsigned m_nForbiddenSerial = 0; // of an alarm whose camera the user may not watch, until he is told so
    sentrel::ID m_alarmId; // of the alarm that is shown
    QTimer m_pause; // after an update, before the next
    bool m_isUpdateDue = false;
};
