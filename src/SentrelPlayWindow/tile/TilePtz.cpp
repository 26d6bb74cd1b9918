#include "SentrelPlayWindow/tile/TilePtz.h"

#include "SentrelPlayWindow/controller/LiveView/LiveViewController.h"
#include "SentrelPlayWindow/ptz/PTZHeadState.h"

static constexpr std::chrono::milliseconds NudgeTime(100);

CTilePtz::CTilePtz(const CLiveViewController& controller)
    : m_controller(controller)
{
    m_nudgeTimer.setSingleShot(true);
    m_nudgeTimer.callOnTimeout([this] { PtzControl(m_nudged, true); });
}

void CTilePtz::SetPanel(CPTZControlWnd* panel)
{
    StopMoves();
    m_panel = panel;
}

bool CTilePtz::MayControl(bool quietly) const
{
    return m_controller.HasRight(sentrel::Permission::PtzControl, quietly ? Modexa::Silent : Modexa::ShowNotice)
        && m_panel && m_panel->GetCamera() == m_controller.GetPreviewCamera();
}

void CTilePtz::PtzControl(CPTZControlWnd::PtzControlType type, bool stop)
{
    const bool isContinuous = CPTZControlWnd::IsContinuous(type), isEnd = stop && isContinuous;
    if (isEnd && !m_isMoving && !CPTZHeadState(m_controller.GetPreviewCamera()).IsAutoPanOn())
        return; // a camera that cannot turn would refuse it
    if (!MayControl(isEnd))
        return StopMoves();
    if (m_panel->DoPtzControl(type, stop, -1, -1) && isContinuous && !stop)
        m_isMoving = true;
}

void CTilePtz::Nudge(CPTZControlWnd::PtzControlType type)
{
    if (m_nudgeTimer.isActive() && type == m_nudged) // each notch of the wheel counts
        return m_nudgeTimer.start(m_nudgeTimer.remainingTimeAsDuration() + NudgeTime);
    if (m_nudgeTimer.isActive())
        PtzControl(m_nudged, true);
    m_nudgeTimer.stop();
    if (!MayControl(false) || !m_panel->DoPtzControl(type, false, -1, -1))
        return;
    m_isMoving = true;
    m_nudged = type;
    m_nudgeTimer.start(NudgeTime);
}

void CTilePtz::Position3D(int x1, int y1, int x2, int y2)
{
    if (MayControl(false))
        m_panel->Position3D(x1, y1, x2, y2);
}

void CTilePtz::ManualTrack(float x, float y)
{
    if (MayControl(false))
        m_panel->ManualTrack(x, y);
}

void CTilePtz::StopMoves()
{
    m_nudgeTimer.stop();
    if (std::exchange(m_isMoving, false) && m_panel)
        m_panel->StopMoves();
}
