/*
 * Turns mouse input on a watched widget into a line, a rectangle or a region, kept in fractions of
 * the widget's size, and paints it back over the video. Events go from eventFilter through
 * ToFractions to Press and Drag, which fill m_line and m_region; DrawCallback leads to Draw, which
 * picks the shape by mode. One m_line serves both as the crossing line and as the diagonal of a
 * motion area, so a change of mode without Reset carries it over. Nothing is recorded or painted
 * until Attach has been called.
 */
#include "SentrelPlayWindow/overlays/SmartDelegate.h"

#include <QMouseEvent>
#include <QPainter>

#include <algorithm>
#include <cstring>

namespace SentrelPlayWindow {

void CSmartDelegate::Attach(QWidget* widget)
{
    if (!widget)
        return;
    m_widget = widget;
    widget->installEventFilter(this);
}

void CSmartDelegate::Detach()
{
    if (!IsAttached())
        return;
    // Shapes go with the widget, while the mode and the two visibility flags survive for the next
    // Attach.
    Reset();
    m_widget->removeEventFilter(this);
    m_widget = nullptr;
}

void CSmartDelegate::Reset()
{
    m_pressPos.reset();
    m_line = NoLine;
    m_region.clear();
    m_isFullScreen = m_isAreaDrawingEnabled = false;
}

void CSmartDelegate::EnableAreaDrawing()
{
    // Resetting first keeps full screen and a drawn area exclusive. The flag is read by DrawGrid
    // alone; Press and Drag record without it.
    Reset();
    m_isAreaDrawingEnabled = true;
}

void CSmartDelegate::SelectFullScreen()
{
    Reset();
    m_isFullScreen = true;
}

void CSmartDelegate::ClearDrawing()
{
    // Mode and area drawing stay on, so the operator can drag a new shape at once.
    m_line = NoLine;
    m_isFullScreen = false;
    if (m_mode == IntrusionRegion)
        m_region.clear();
}

void CSmartDelegate::GetLine(QLineF& line) const
{
    if (m_mode == LineCrossing)
        line = m_line;
}

void CSmartDelegate::GetRegion(QList<QPointF>& region) const
{
    if (m_mode == IntrusionRegion)
        region = m_region;
}

QLineF CSmartDelegate::GetAreaRect() const
{
    return {std::min(m_line.x1(), m_line.x2()), std::min(m_line.y1(), m_line.y2()), std::max(m_line.x1(), m_line.x2()),
        std::max(m_line.y1(), m_line.y2())};
}

bool CSmartDelegate::GetMotionScope(MotionScope& scope) const
{
    constexpr int Rows = 18, Columns = 22;
    // The argument is a reference to the array, so sizeof covers all 64 x 96 bytes. Clearing comes
    // before the first return, so a caller gets an empty grid even when detached.
    std::memset(scope, 0, sizeof scope);
    if (!IsAttached())
        return false;
    const int width = m_widget->width(), height = m_widget->height();
    const QLineF diagonal = GetAreaRect();
    // Both corners belong to the QRect. Without a line they lie at (-width, -height), where no
    // cell is touched.
    const QRect area(QPoint(int(diagonal.x1() * width), int(diagonal.y1() * height)),
        QPoint(int(diagonal.x2() * width), int(diagonal.y2() * height)));
    const double cellWidth = double(width) / Columns, cellHeight = double(height) / Rows;
    bool any = false;
    for (int row = 0; row < Rows; ++row) {
        for (int column = 0; column < Columns; ++column) {
            const QRect cell(int(column * cellWidth), int(row * cellHeight), int(cellWidth), int(cellHeight));
            // A cell counts as soon as the area touches it. In a 440 x 360 widget cells are 20 x
            // 20, so a drag from (0.25, 0.25) to (0.5, 0.5) covers pixels 110 to 220 by 90 to 180
            // and selects columns 5 to 11 in rows 4 to 9.
            scope[row][column] = m_isFullScreen || area.intersects(cell);
            any = any || scope[row][column];
        }
    }
    return any;
}

bool CSmartDelegate::eventFilter(QObject* watched, QEvent* event)
{
    if (watched != m_widget)
        return false;
    const auto mouse = [event] { return static_cast<QMouseEvent*>(event); };
    // A press counts when the left button is the only one down, whereas the release of any button
    // ends the drag.
    if (event->type() == QEvent::MouseButtonPress && mouse()->buttons() == Qt::LeftButton)
        Press(ToFractions(mouse()->position()));
    else if (event->type() == QEvent::MouseMove && m_pressPos)
        Drag(ToFractions(mouse()->position()));
    else if (event->type() == QEvent::MouseButtonRelease)
        m_pressPos.reset();
    // The event is passed on, so the widget still handles its own clicks.
    return false;
}

QPointF CSmartDelegate::ToFractions(const QPointF& position) const
{
    return {position.x() / m_widget->width(), position.y() / m_widget->height()};
}

void CSmartDelegate::Press(const QPointF& point)
{
    m_pressPos = point;
    if (m_mode != IntrusionRegion)
        return;
    // A press after the fourth corner starts a new region, which also keeps m_region within the
    // fixed array that DrawRegion fills.
    if (m_region.size() == VCARegion::Capacity)
        m_region.clear();
    m_region << point;
}

void CSmartDelegate::Drag(QPointF point)
{
    constexpr double LeastRise = 0.007; // a level line would have no left and right side
    // From a start at 0.5, a pointer at 0.503 is moved to 0.507, and one at 0.5 or 0.499 to 0.493.
    if (m_mode == LineCrossing && std::abs(point.y() - m_pressPos->y()) < LeastRise)
        point.setY(m_pressPos->y() + (point.y() > m_pressPos->y() ? LeastRise : -LeastRise));
    // The pointer can leave the widget while the button is held, so the moving end is clamped to
    // the picture.
    m_line = {*m_pressPos, {std::clamp(point.x(), 0.0, 1.0), std::clamp(point.y(), 0.0, 1.0)}};
}

void CSmartDelegate::DrawCallback(long, QPainter* painter, void* delegate)
{
    if (delegate)
        static_cast<CSmartDelegate*>(delegate)->Draw(painter);
}

void CSmartDelegate::Draw(QPainter* painter)
{
    if (!IsAttached())
        return;
    // The painter is shared with whatever else draws on the picture, so its pen and brush must
    // come back unchanged.
    painter->save();
    painter->setPen(QPen(Qt::red, 2));
    painter->setBrush(Qt::NoBrush);
    if (m_mode == MotionArea)
        DrawGrid(painter);
    else if (m_mode == LineCrossing && m_isLineVisible)
        DrawLine(painter);
    else if (m_mode == IntrusionRegion && m_isRegionVisible)
        DrawRegion(painter);
    painter->restore();
}

// Draws the outline of an area, and as many cells of at least 30 pixels as fit into it.
static void DrawCells(QPainter* painter, const QRectF& area)
{
    constexpr double LeastCell = 30 - 1e-9; // whatever the fractions have lost
    const int left = int(area.left()), top = int(area.top()), right = int(area.right()), bottom = int(area.bottom());
    painter->drawRect(left, top, right - left, bottom - top);
    const int columns = int(area.width() / LeastCell), rows = int(area.height() / LeastCell);
    if (columns == 0 || rows == 0)
        return;
    for (int column = 1; column < columns; ++column) {
        const int x = int(left + column * area.width() / columns);
        painter->drawLine(x, top, x, bottom);
    }
    for (int row = 1; row < rows; ++row) {
        const int y = int(top + row * area.height() / rows);
        painter->drawLine(left, y, right, y);
    }
}

void CSmartDelegate::DrawGrid(QPainter* painter) const
{
    const int width = m_widget->width(), height = m_widget->height();
    const QLineF area = GetAreaRect();
    if (m_isFullScreen)
        DrawCells(painter, m_widget->rect());
    else if (m_isAreaDrawingEnabled && m_line != NoLine)
        DrawCells(painter,
            {QPointF(int(area.x1() * width), int(area.y1() * height)), QPointF(area.x2() * width, area.y2() * height)});
}

void CSmartDelegate::DrawLine(QPainter* painter)
{
    // Not const, unlike its neighbours, because the helper remembers the outline of the line it
    // draws.
    const VCALine line{float(m_line.x1()), float(m_line.y1()), float(m_line.x2()), float(m_line.y2())};
    m_drawHelper.DrawTraversePlane(painter, line, m_widget->width(), m_widget->height(), CVCADrawHelper::BothWays);
}

void CSmartDelegate::DrawRegion(QPainter* painter) const
{
    VCARegion region;
    for (const QPointF& point : m_region)
        region.points[region.count++] = {float(point.x()), float(point.y())};
    CVCADrawHelper::DrawRegion(painter, region, m_widget->width(), m_widget->height());
}

} // namespace SentrelPlayWindow
