#pragma once

#include <QDateTimeEdit>
#include <QTimer>

namespace SentrelGUIToolkit {

// Gives a search the whole of today. What nobody changes of it follows the day.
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
