#pragma once

#include "ui/EventAreas/AreaHandler.h"

#include <QList>

#include <optional>

// The grid of cells in which motion counts. A drag gives its block the opposite state of the cell where it began.
class CMotionAreaHandler : public IAreaHandler {
public:
    void SetVideoRect(const QRect& video, int rows, int columns); // clears the cells

    // Row by row.
    void SetGrid(const QList<bool>& cells);
    const QList<bool>& GetGrid() const { return m_cells; }
    void SetAll(bool isOn) { m_cells.fill(isOn); }
    int CellAt(const QPoint& point) const; // -1 outside the video

    void OnMousePress(const QPoint& point) override;
    void OnMouseMove(const QPoint& point) override;
    void OnMouseRelease(const QPoint& point) override;
    void Draw(QPainter& painter) const override;

private:
    QRect GetCellRect(int cell) const;

    QRect m_video;
    int m_rows = 0;
    int m_columns = 0;
    QSize m_cellSize; // the last row and column take what is left over
    QList<bool> m_cells;
    std::optional<QPoint> m_dragStart;
    QPoint m_dragEnd;
};
