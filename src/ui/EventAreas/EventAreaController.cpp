/*
 * Passes mouse events and painting on to the one handler that the mode selects. GetHandler serves
 * all kinds of areas, while GetRuleHandler serves only regions and lines, which share a draw state
 * and a current shape. Either may return null, and the call then does nothing. The handlers are
 * members, so switching the mode loses no shape.
 */
#include "ui/EventAreas/EventAreaController.h"

#include <QPainter>

// The cover is kept in pixels and is not rescaled here, so after a change of size it has to be set
// again to fit the new picture.
void CEventAreaController::SetVideoRect(const QRect& video, int rows, int columns)
{
    m_video = video;
    m_grid.SetVideoRect(video, rows, columns);
    m_cover.SetVideoRect(video);
    m_expert.SetVideoRect(video);
    m_regions.SetVideoSize(video.size());
    m_lines.SetVideoSize(video.size());
}

IAreaHandler* CEventAreaController::GetHandler()
{
    switch (m_mode) {
    case AreaMode::MotionGrid:
        return &m_grid;
    case AreaMode::Cover:
        return &m_cover;
    case AreaMode::MotionExpert:
        return &m_expert;
    default:
        return GetRuleHandler();
    }
}

CRuleHandler* CEventAreaController::GetRuleHandler()
{
    if (m_mode == AreaMode::Regions)
        return &m_regions;
    return m_mode == AreaMode::Lines ? &m_lines : nullptr;
}

void CEventAreaController::OnMousePress(const QPoint& point)
{
    // Only the press is tied to the video. Moves and releases are passed on from anywhere, so that
    // a drag which leaves the picture still goes on and ends.
    if (!m_video.contains(point))
        return;
    if (CRuleHandler* rules = GetRuleHandler(); rules && rules->GetDrawState() == AreaDrawState::Select) {
        for (const int index : rules->Select(point))
            emit SignalSelectAreaID(index);
    }
    // Looked up after the signals, because a slot may have changed the mode.
    if (IAreaHandler* handler = GetHandler())
        handler->OnMousePress(point);
}

void CEventAreaController::OnMouseMove(const QPoint& point)
{
    if (IAreaHandler* handler = GetHandler())
        handler->OnMouseMove(point);
}

void CEventAreaController::OnMouseRelease(const QPoint& point)
{
    if (IAreaHandler* handler = GetHandler())
        handler->OnMouseRelease(point);
}

Qt::CursorShape CEventAreaController::GetCursor()
{
    const IAreaHandler* handler = GetHandler();
    return handler ? handler->GetCursor() : Qt::ArrowCursor;
}

void CEventAreaController::Draw(QPainter& painter)
{
    const IAreaHandler* handler = GetHandler();
    if (!handler)
        return;
    painter.save();
    // Shapes are drawn as outlines; a brush left by the caller would fill them and hide the video.
    painter.setBrush(Qt::NoBrush);
    handler->Draw(painter);
    painter.restore();
}

// Switching off empties the grid or removes the cover. Other modes ignore the call.
void CEventAreaController::SetWholeArea(bool isOn)
{
    if (m_mode == AreaMode::MotionGrid)
        m_grid.SetAll(isOn);
    else if (m_mode == AreaMode::Cover)
        m_cover.SetWholeArea(isOn);
}

// This and the following methods act on the kind that the mode selects at the moment of the call,
// so SetMode has to come first. In other modes the call is dropped, not kept for later.
void CEventAreaController::SetDrawState(AreaDrawState state)
{
    if (CRuleHandler* rules = GetRuleHandler())
        rules->SetDrawState(state);
}

void CEventAreaController::SetCurrentIndex(int index)
{
    if (CRuleHandler* rules = GetRuleHandler())
        rules->SetCurrentIndex(index);
}

void CEventAreaController::ClearCurrentArea()
{
    if (CRuleHandler* rules = GetRuleHandler())
        rules->ClearCurrentArea();
}

void CEventAreaController::ClearAllAreas()
{
    if (CRuleHandler* rules = GetRuleHandler())
        rules->ClearAllAreas();
}
