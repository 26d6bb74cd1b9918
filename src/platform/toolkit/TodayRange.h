#pragma once

#include <QDateTimeEdit>
#include <QTimer>

namespace SentrelGUIToolkit {

// Sets a search to the whole of today, and after midnight to the new day, unless the operator changed the times.
class CTodayRange {
public:
    CTodayRange(QDateTimeEdit& start, QDateTimeEdit& stop);

private:
    void FollowDay();

    QDateTimeEdit& m_start;
    QDateTimeEdit& m_stop;
    QDate m_day = QDate::currentDate();
    QTimer m_timer;
};

} // namespace SentrelGUIToolkit
