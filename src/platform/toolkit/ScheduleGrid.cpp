/*
 * Shows and edits the time segments of a week, with a row for each day and the minutes running
 * from left to right. SetSchedule fills m_days and has to come first, since the editing methods
 * index it by m_day. Changes end in Select, which puts the selection back in range, repaints and
 * signals. A press stores a copy of the day in m_drag, the moves work out the new segment from
 * that copy, and the release drops it.
 */
#include "platform/toolkit/ScheduleGrid.h"

#include "platform/toolkit/MinuteSpinBox.h"
#include "platform/toolkit/Skin.h"
#include "platform/toolkit/ToolTip.h"

#include <QMouseEvent>
#include <QPainter>

namespace SentrelGUIToolkit {

namespace {

constexpr int NameWidth = 64;
constexpr int RightMargin = 10;
constexpr int ScaleHeight = 20;
constexpr int RowHeight = 32;
constexpr int BarInset = 4;
constexpr int GripWidth = 4;
constexpr int DragThreshold = 3;
constexpr int SnapMinutes = 15; // of the mouse; the fields take every minute

// Rounds to the nearest quarter of an hour: 67 becomes 60, and 68 becomes 75.
int Snap(int minute)
{
    return qRound(double(minute) / SnapMinutes) * SnapMinutes;
}

} // namespace

CScheduleGrid::CScheduleGrid(QWidget* parent)
    : QWidget(parent)
{
    setFocusPolicy(Qt::StrongFocus);
    // Without tracking, no moves arrive while the buttons are up, and the cursor could not change
    // over an edge.
    setMouseTracking(true);
    setSizePolicy(QSizePolicy::MinimumExpanding, QSizePolicy::Fixed);
}

QColor CScheduleGrid::GetTypeColour(int type)
{
    switch (type) {
    case ScheduleData::Event:
        return GetSkinColour("alarm");
    case ScheduleData::Command:
        return GetSkinColour("good");
    case ScheduleData::Smart:
        return GetSkinColour("caption");
    default:
        return GetSkinColour("accent");
    }
}

QString CScheduleGrid::GetDayName(int day)
{
    // The index is the day's number in the schedule, from 0 for Monday to 7 for the holiday, and
    // must stay in that range.
    return QStringList{tr("Mon"), tr("Tue"), tr("Wed"), tr("Thu"), tr("Fri"), tr("Sat"), tr("Sun"), tr("Holiday")}[day];
}

// Days that the schedule lacks become empty rows. There must be at least one day, or the selected
// day would become -1.
void CScheduleGrid::SetSchedule(const Schedule& schedule, int days)
{
    m_days.clear();
    for (int day = 0; day < days; ++day)
        m_days.emplace_back(schedule.value(day));
    // A drag under way holds a copy of a day that has just been replaced.
    m_drag.reset();
    // The height follows from the number of days.
    updateGeometry();
    Select(std::min(m_day, days - 1), 0);
}

Schedule CScheduleGrid::GetSchedule() const
{
    Schedule schedule;
    for (int day = 0; day < int(m_days.size()); ++day)
        schedule[day] = m_days[day].ToScheduleDay();
    return schedule;
}

// A segment of -1 means that none is selected, which is also the result on an empty day. When the
// last of three is removed, index 2 becomes 1, so its neighbour is selected.
void CScheduleGrid::Select(int day, int segment)
{
    m_day = day;
    m_selected = std::min(segment, GetDay().GetCount() - 1);
    update();
    emit SignalChanged();
}

bool CScheduleGrid::CanAdd() const
{
    const CDayPlan::Segment gap = GetDay().GetLongestGap();
    return GetDay().GetCount() < m_maxSegments && gap.start < gap.end;
}

void CScheduleGrid::AddSegment()
{
    if (!CanAdd())
        return;
    const CDayPlan::Segment gap = GetDay().GetLongestGap();
    // The new segment fills the whole longest gap.
    Select(m_day, m_days[m_day].Insert({gap.start, gap.end, m_newType}));
}

void CScheduleGrid::ChangeSegment(const CDayPlan::Segment& segment)
{
    if (m_selected < 0)
        return;
    m_days[m_day].Change(m_selected, segment);
    Select(m_day, m_selected);
}

void CScheduleGrid::RemoveSegment()
{
    // A drag refers to its segment by m_selected, so that segment must not vanish beneath it.
    if (m_selected < 0 || m_drag)
        return;
    m_days[m_day].Remove(m_selected);
    Select(m_day, m_selected);
}

// Overwrites the days from first to last, both included. The selected day may be among them, so
// the source is a copy of its own.
void CScheduleGrid::CopyDayTo(int first, int last)
{
    std::fill(m_days.begin() + first, m_days.begin() + last + 1, CDayPlan(GetDay()));
    Select(m_day, m_selected);
}

void CScheduleGrid::ClearAll()
{
    // An empty schedule with the same number of days keeps the rows.
    SetSchedule({}, int(m_days.size()));
}

QSize CScheduleGrid::sizeHint() const
{
    return {NameWidth + 24 * 24 + RightMargin, ScaleHeight + int(m_days.size()) * RowHeight};
}

QRect CScheduleGrid::GetBar(int day) const
{
    return {NameWidth, ScaleHeight + day * RowHeight + BarInset, width() - NameWidth - RightMargin,
        RowHeight - 2 * BarInset};
}

QPoint CScheduleGrid::GetPoint(int day, int minute) const
{
    // In a widget 650 pixels wide the bar has 576, so noon, minute 720, lies at 64 + 288 = 352.
    const QRect bar = GetBar(day);
    return {bar.left() + minute * bar.width() / CDayPlan::Minutes, bar.center().y()};
}

QRect CScheduleGrid::GetSegmentRect(int day, int index) const
{
    const CDayPlan::Segment& segment = m_days[day][index];
    const int left = GetPoint(day, segment.start).x();
    // The pixel taken off keeps touching segments apart, and the minimum of 2 keeps a very short
    // one visible.
    return {left, GetBar(day).top(), std::max(2, GetPoint(day, segment.end).x() - left - 1), GetBar(day).height()};
}

// The reverse of GetPoint. All bars have the same left edge and width, so the first will do.
// Positions outside the bar give the start or the end of the day.
int CScheduleGrid::GetMinuteAt(int x) const
{
    const QRect bar = GetBar(0);
    return std::clamp((x - bar.left()) * CDayPlan::Minutes / bar.width(), 0, CDayPlan::Minutes);
}

std::optional<CScheduleGrid::Hit> CScheduleGrid::HitTest(const QPoint& point) const
{
    const int day = (point.y() - ScaleHeight) / RowHeight;
    // The scale needs its own test, because division rounds towards zero: y = 5 would give (5 -
    // 20) / 32 = 0, the first day.
    if (point.y() < ScaleHeight || day >= int(m_days.size()))
        return {};
    for (int index = 0; index < m_days[day].GetCount(); ++index) {
        const QRect rect = GetSegmentRect(day, index);
        if (point.x() < rect.left() || point.x() > rect.right() + 1)
            continue;
        // The end is tried before the start, so a segment only 2 pixels wide can still be pulled
        // longer by its end.
        if (point.x() > rect.right() - GripWidth)
            return Hit{day, index, Grip::End};
        return Hit{day, index, point.x() < rect.left() + GripWidth ? Grip::Start : Grip::Body};
    }
    // Anywhere else in the row, even on the day's name, counts as a gap. Pressing there clears the
    // selection.
    return Hit{day, -1, Grip::Gap};
}

void CScheduleGrid::mousePressEvent(QMouseEvent* event)
{
    const auto hit = HitTest(event->pos());
    if (!hit || event->button() != Qt::LeftButton)
        return;
    // Selecting comes first, so that the copy in the drag is of the day that was pressed.
    Select(hit->day, hit->segment);
    m_drag = Drag{hit->grip, event->pos(), GetDay()};
}

void CScheduleGrid::mouseMoveEvent(QMouseEvent* event)
{
    if (!m_drag) {
        const auto hit = HitTest(event->pos());
        const bool isEdge = hit && (hit->grip == Grip::Start || hit->grip == Grip::End);
        return setCursor(isEdge ? Qt::SizeHorCursor : Qt::ArrowCursor);
    }
    // A click must not snap times that were typed.
    m_drag->hasBegun |= std::abs(event->pos().x() - m_drag->from.x()) >= DragThreshold;
    // Once begun, a drag stays begun, so the mouse can bring a segment back to where it started.
    if (!m_drag->hasBegun)
        return;
    if (m_drag->grip == Grip::Gap)
        DrawNewSegment(event->pos().x());
    else
        DragSegment(event->pos().x());
}

void CScheduleGrid::mouseReleaseEvent(QMouseEvent* event)
{
    const auto drag = std::exchange(m_drag, std::nullopt);
    // The count from before the drag decides. With a limit of 8, drawing the eighth segment brings
    // no message, but trying a ninth does.
    if (drag && drag->hasBegun && drag->grip == Grip::Gap && drag->before.GetCount() >= m_maxSegments)
        CToolTip::ShowText(event->globalPosition().toPoint(),
            tr("A day can have no more than %1 time periods.").arg(m_maxSegments), this);
}

// Each move starts again from the day as it was at the press; otherwise every move would add
// another segment. A drag from minute 610 to 702 gives 615 to 705, and both ends stay within the
// gap where it began.
void CScheduleGrid::DrawNewSegment(int x)
{
    if (m_drag->before.GetCount() >= m_maxSegments)
        return;
    const int anchor = GetMinuteAt(m_drag->from.x());
    const CDayPlan::Segment gap = m_drag->before.GetGapAt(anchor);
    const int from = std::clamp(Snap(anchor), gap.start, gap.end);
    const int to = std::clamp(Snap(GetMinuteAt(x)), gap.start, gap.end);
    m_days[m_day] = m_drag->before;
    Select(m_day, m_days[m_day].Insert({std::min(from, to), std::max(from, to), m_newType}));
}

void CScheduleGrid::DragSegment(int x)
{
    CDayPlan::Segment segment = m_drag->before[m_selected];
    // The whole segment moves and keeps its length. One from 487 to 547, moved by 60 minutes,
    // would start at 547, which snaps to 540, and ends at 600. The length is taken off the upper
    // limit so that the end fits in the room too.
    if (m_drag->grip == Grip::Body) {
        const CDayPlan::Segment room = GetDay().GetRoom(m_selected);
        const int length = segment.end - segment.start;
        const int start = Snap(segment.start + GetMinuteAt(x) - GetMinuteAt(m_drag->from.x()));
        segment.start = std::clamp(start, room.start, room.end - length);
        segment.end = segment.start + length;
    } else {
        (m_drag->grip == Grip::Start ? segment.start : segment.end) = Snap(GetMinuteAt(x));
    }
    ChangeSegment(segment);
}

void CScheduleGrid::keyPressEvent(QKeyEvent* event)
{
    // Keys would change the selection that the drag works on.
    if (m_drag)
        return;
    switch (event->key()) {
    case Qt::Key_Up:
        return Select(std::max(m_day - 1, 0), 0);
    case Qt::Key_Down:
        return Select(std::min(m_day + 1, int(m_days.size()) - 1), 0);
    case Qt::Key_Left:
        // Select has no lower limit of its own, so the left key needs one here; the right key can
        // rely on Select for the upper one.
        return Select(m_day, std::max(m_selected - 1, 0));
    case Qt::Key_Right:
        return Select(m_day, m_selected + 1);
    case Qt::Key_Insert:
        return AddSegment();
    case Qt::Key_Delete:
        return RemoveSegment();
    default:
        QWidget::keyPressEvent(event);
    }
}

void CScheduleGrid::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    PaintScale(painter);
    for (int day = 0; day < int(m_days.size()); ++day)
        PaintDay(painter, day);
}

void CScheduleGrid::PaintScale(QPainter& painter) const
{
    painter.setPen(GetSkinColour("caption"));
    for (int hour = 0; hour <= 24; hour += 2) {
        // The box is centred on its hour and reaches RightMargin to either side, so the 24 just
        // fits at the widget's right edge.
        const QRect place(GetPoint(0, hour * 60).x() - RightMargin, 0, 2 * RightMargin, ScaleHeight);
        painter.drawText(place, Qt::AlignCenter, QString::number(hour));
    }
}

// Paints from back to front: the highlight of the selected day, the empty bar, the hour lines and
// then the segments.
void CScheduleGrid::PaintDay(QPainter& painter, int day) const
{
    const QRect bar = GetBar(day);
    if (day == m_day)
        painter.fillRect(0, bar.top() - BarInset, width(), RowHeight, GetSkinColour(hasFocus() ? "select" : "hover"));
    painter.setPen(GetSkinColour("text"));
    painter.drawText(QRect(2 * BarInset, bar.top(), NameWidth, bar.height()), Qt::AlignVCenter, GetDayName(day));
    painter.fillRect(bar, GetSkinColour("field"));
    // The lines at 6, 12 and 18 hours get a colour of their own.
    for (int hour = 1; hour < 24; ++hour)
        painter.fillRect(
            GetPoint(day, hour * 60).x(), bar.top(), 1, bar.height(), GetSkinColour(hour % 6 ? "hover" : "rim"));

    for (int index = 0; index < m_days[day].GetCount(); ++index) {
        const CDayPlan::Segment& segment = m_days[day][index];
        const QRect rect = GetSegmentRect(day, index);
        painter.fillRect(rect, GetTypeColour(segment.type));
        const QString times =
            CMinuteSpinBox::ToText(segment.start) + QChar(0x2013) + CMinuteSpinBox::ToText(segment.end);
        painter.setPen(GetSkinColour("field"));
        // The times are left out where they would not fit with a grip's width free on both sides.
        if (fontMetrics().horizontalAdvance(times) + 2 * GripWidth <= rect.width())
            painter.drawText(rect, Qt::AlignCenter, times);
        if (day == m_day && index == m_selected) {
            painter.setPen(QPen(GetSkinColour("text"), 2, Qt::SolidLine, Qt::SquareCap, Qt::MiterJoin));
            painter.drawRect(rect);
        }
    }
}

} // namespace SentrelGUIToolkit
