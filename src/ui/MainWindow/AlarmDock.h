#pragma once

#include <QFrame>
#include <QPointer>

namespace Sentrel {

class CAlarmEvent;

// Keeps room for the alarm panel's title bar at the bottom of the main window. The panel itself floats there, over the
// pages when it is expanded. While it stands in a tab, the room is theirs.
class CAlarmDock : public QFrame {
    Q_OBJECT

public:
    CAlarmDock(CAlarmEvent& panel, QWidget* mainWindow);
    ~CAlarmDock() override; // gives the panel back to the page registry

protected:
    void moveEvent(QMoveEvent*) override { OnRaiseAlarm(); }
    void resizeEvent(QResizeEvent*) override { OnRaiseAlarm(); }

private:
    bool HoldsPanel() const;
    void OnRaiseAlarm();
    void OnHideAlarmErea();
    void OnCloseAlarmFromTab();
    void ReleasePanel();

    QPointer<CAlarmEvent> m_panel;
};

} // namespace Sentrel
