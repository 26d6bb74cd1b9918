#pragma once

#include "ui/EventAreas/CoverAreaHandler.h"
#include "ui/EventAreas/EnterRegionHandler.h"
#include "ui/EventAreas/MotionAreaExpertHandler.h"
#include "ui/EventAreas/MotionAreaHandler.h"
#include "ui/EventAreas/TraversePlaneHandler.h"

#include <QObject>

enum class AreaMode { None, MotionGrid, Cover, MotionExpert, Regions, Lines };

// The areas over one video. Its mode tells which kind is drawn and answers the mouse; every kind keeps its shapes, in
// any mode and with or without video. GUI thread.
class CEventAreaController : public QObject {
    Q_OBJECT

public:
    using QObject::QObject;

    void SetVideoRect(const QRect& video, int rows, int columns); // clears the grid
    void SetMode(AreaMode mode) { m_mode = mode; }

    void OnMousePress(const QPoint& point);
    void OnMouseMove(const QPoint& point);
    void OnMouseRelease(const QPoint& point);
    Qt::CursorShape GetCursor();
    void Draw(QPainter& painter);

    void SetWholeArea(bool isOn); // the grid or the cover, by the mode

    void SetMotionGrid(const QList<bool>& cells) { m_grid.SetGrid(cells); }
    const QList<bool>& GetMotionGrid() const { return m_grid.GetGrid(); }

    void SetCoverRect(const QRect& cover) { m_cover.SetCoverRect(cover); }
    QRect GetCoverRect() const { return m_cover.GetCoverRect(); }
    void ClearCoverRect() { m_cover.ClearCoverRect(); }

    CMotionAreaExpertHandler& GetExpertHandler() { return m_expert; }
    void ClearExpertArea(int slot) { m_expert.ClearArea(slot); }
    void ClearAllExpertAreas() { m_expert.ClearAll(); }

    // Any numbers may be given. A shape that nobody touches comes back bit for bit; a changed one has at most four
    // points, all inside the picture.
    void SetRegions(const EventAreaRegions& regions) { m_regions.SetRegions(regions); }
    const EventAreaRegions& GetRegions() const { return m_regions.GetRegions(); }
    void SetLines(const EventAreaLines& lines) { m_lines.SetLines(lines); }
    const EventAreaLines& GetLines() const { return m_lines.GetLines(); }
    void SetLineDirection(int direction) { m_lines.SetLineDirection(direction); }

    // Of the regions or the lines, by the mode.
    void SetDrawState(AreaDrawState state); // at first Finished: the mouse does nothing
    void SetCurrentIndex(int index);
    void ClearCurrentArea();
    void ClearAllAreas();

signals:
    void SignalSelectAreaID(int index); // by a press while selecting

private:
    IAreaHandler* GetHandler();
    CRuleHandler* GetRuleHandler();

    AreaMode m_mode = AreaMode::None;
    QRect m_video;
    CMotionAreaHandler m_grid;
    CCoverAreaHandler m_cover;
    CMotionAreaExpertHandler m_expert;
    CEnterRegionHandler m_regions;
    CTraversePlaneHandler m_lines;
};
