/*
 * Keeps a grid of cells that are on or off and switches them in blocks. A press and the moves only
 * record the two ends of the drag; the cells change at the release, and until then Draw shows the
 * block in green. SetVideoRect has to come first, since the size of the cells and of the list
 * follows from it.
 */
#include "ui/EventAreas/MotionAreaHandler.h"

#include <QPainter>

#include <utility>

void CMotionAreaHandler::SetVideoRect(const QRect& video, int rows, int columns)
{
    m_video = video;
    m_rows = rows;
    m_columns = columns;
    m_cellSize = {video.width() / columns, video.height() / rows};
    SetGrid({});
}

void CMotionAreaHandler::SetGrid(const QList<bool>& cells)
{
    m_cells = cells;
    // A list that is too short is filled up with cells that are off, and one that is too long is
    // cut.
    m_cells.resize(m_rows * m_columns, false);
    m_dragStart.reset();
}

int CMotionAreaHandler::CellAt(const QPoint& point) const
{
    if (!m_video.contains(point))
        return -1;
    // The limits matter when the division leaves a rest: a width of 100 in 22 columns gives cells
    // of 4, and x = 99 would fall in column 24 instead of 21. The video has to begin at 0, 0.
    return std::min(point.y() / m_cellSize.height(), m_rows - 1) * m_columns
        + std::min(point.x() / m_cellSize.width(), m_columns - 1);
}

QRect CMotionAreaHandler::GetCellRect(int cell) const
{
    const int row = cell / m_columns, column = cell % m_columns;
    QRect rect(QPoint(column * m_cellSize.width(), row * m_cellSize.height()), m_cellSize);
    if (row == m_rows - 1)
        rect.setBottom(m_video.bottom());
    if (column == m_columns - 1)
        rect.setRight(m_video.right());
    return rect;
}

void CMotionAreaHandler::OnMousePress(const QPoint& point)
{
    if (CellAt(point) != -1)
        m_dragStart = m_dragEnd = point;
}

void CMotionAreaHandler::OnMouseMove(const QPoint& point)
{
    m_dragEnd = ClampTo(m_video, point);
}

void CMotionAreaHandler::OnMouseRelease(const QPoint& point)
{
    const std::optional<QPoint> start = std::exchange(m_dragStart, std::nullopt);
    if (!start)
        return;
    // Read before the loop, which changes this cell too. The press took only points inside the
    // video, so the index is never -1.
    const bool isOn = !m_cells[CellAt(*start)];
    const QRect dragged = MakeRect(*start, ClampTo(m_video, point));
    for (int cell = 0; cell < m_cells.size(); ++cell) {
        // One shared pixel is enough, so a plain click switches the cell under it.
        if (GetCellRect(cell).intersects(dragged))
            m_cells[cell] = isOn;
    }
}

void CMotionAreaHandler::Draw(QPainter& painter) const
{
    // A pen adds a pixel to the right and below.
    const auto outline = [&](const QRect& rect) { painter.drawRect(rect.adjusted(0, 0, -1, -1)); };
    painter.setPen(Qt::red);
    for (int cell = 0; cell < m_cells.size(); ++cell) {
        if (m_cells[cell])
            outline(GetCellRect(cell));
    }
    if (m_dragStart) {
        painter.setBrush(Qt::green);
        outline(MakeRect(*m_dragStart, m_dragEnd));
    }
}
