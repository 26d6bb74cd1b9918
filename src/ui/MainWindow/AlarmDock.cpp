/*
 * Moves the alarm panel between the main window's bottom and a tab. The panel's parent is the only
 * record of where it stands: while it is the dock's parent too, the dock places the panel,
 * otherwise it leaves it alone.
 */
#include "ui/MainWindow/AlarmDock.h"

#include "ui/AlarmPanel/AlarmEvent.h"

namespace Sentrel {

CAlarmDock::CAlarmDock(CAlarmEvent& panel, QWidget* mainWindow)
    : QFrame(mainWindow)
    , m_panel(&panel)
{
    setFixedHeight(CAlarmEvent::CollapsedHeight);
    connect(&panel, &CAlarmEvent::SignalRaise, this, &CAlarmDock::OnRaiseAlarm);
    connect(&panel, &CAlarmEvent::SignalShowMaxSize, this, &CAlarmDock::OnHideAlarmErea);
    connect(&panel, &CAlarmEvent::SignalCloseAlarmFromTab, this, &CAlarmDock::OnCloseAlarmFromTab);
    panel.OnClose(); // it is in no tab, and begins collapsed
}

CAlarmDock::~CAlarmDock()
{
    ReleasePanel();
}

bool CAlarmDock::HoldsPanel() const
{
    return m_panel && m_panel->parent() == parent();
}

void CAlarmDock::OnRaiseAlarm()
{
    if (!HoldsPanel())
        return;
    // The lower edges stay together and the panel grows upwards: a dock 30 high at y 700 puts a
    // panel 230 high at y 500.
    m_panel->setGeometry(geometry().adjusted(0, height() - m_panel->height(), 0, 0));
    m_panel->raise();
    m_panel->show();
}

void CAlarmDock::OnHideAlarmErea()
{
    ReleasePanel(); // a tab takes its page only when it becomes the current one
    hide();
}

void CAlarmDock::OnCloseAlarmFromTab()
{
    // Before show(), whose resize event may lead to OnRaiseAlarm(): that one ignores a panel with
    // another parent.
    m_panel->setParent(parentWidget());
    show();
}

void CAlarmDock::ReleasePanel()
{
    if (HoldsPanel())
        m_panel->setParent(nullptr);
}

} // namespace Sentrel
