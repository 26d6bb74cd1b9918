#pragma once

#include "platform/toolkit/DayPlan.h"

#include <QWidget>

#include <optional>

namespace SentrelGUIToolkit {

// The days of a schedule as bars of 24 hours. A drag in a gap draws a segment; one on a segment moves it or its edge.
class CScheduleGrid : public QWidget {
    Q_OBJECT

public:
    explicit CScheduleGrid(QWidget* parent = nullptr);

    static QColor GetTypeColour(int type);

    void SetSchedule(const Schedule& schedule, int days);
    Schedule GetSchedule() const;
    void SetMaxSegments(int segments) { m_maxSegments = segments; }
    void SetNewType(int type) { m_newType = type; }

    // These mean the current day and its selected segment.
    const CDayPlan& GetDay() const { return m_days[m_day]; }
    int GetSelected() const { return m_selected; } // -1: none
    bool CanAdd() const;
    void AddSegment(); // into the longest gap
    void ChangeSegment(const CDayPlan::Segment& segment);
    void RemoveSegment();
    void CopyDayTo(int first, int last);
    void ClearAll();

    QPoint GetPoint(int day, int minute) const;
    QSize sizeHint() const override;

signals:
    void SignalChanged(); // the schedule, or what is selected

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    enum class Grip { Gap, Start, End, Body };
    struct Hit {
        int day;
        int segment;
        Grip grip;
    };
    struct Drag {
        Grip grip;
        QPoint from;
        CDayPlan before;
        bool hasBegun = false;
    };

    static QString GetDayName(int day);
    QRect GetBar(int day) const;
    QRect GetSegmentRect(int day, int index) const;
    int GetMinuteAt(int x) const;
    std::optional<Hit> HitTest(const QPoint& point) const;
    void Select(int day, int segment);
    void DrawNewSegment(int x);
    void DragSegment(int x);
    void PaintScale(QPainter& painter) const;
    void PaintDay(QPainter& painter, int day) const;

    std::vector<CDayPlan> m_days = std::vector<CDayPlan>(DaysOfWeek);
    int m_maxSegments = MaxSegmentsPerDay;
    int m_newType = ScheduleData::Continuous;
    int m_day = 0;
    int m_selected = -1;
    std::optional<Drag> m_drag;
};

} // namespace SentrelGUIToolkit
