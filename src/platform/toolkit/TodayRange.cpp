/*
 * A timer looks at the date once a second. When the day has changed, both fields move on to the
 * new one, provided that the stop still holds the very end of the day before.
 */
#include "platform/toolkit/TodayRange.h"

#include <QApplication>

namespace SentrelGUIToolkit {

using namespace std::chrono_literals;

static QDateTime EndOf(QDate day)
{
    return {day, {23, 59, 59}};
}

CTodayRange::CTodayRange(QDateTimeEdit& start, QDateTimeEdit& stop)
    : m_start(start)
    , m_stop(stop)
{
    m_start.setDateTime(m_day.startOfDay());
    m_stop.setDateTime(EndOf(m_day));
    m_timer.callOnTimeout([this] { FollowDay(); });
    m_timer.start(1s);
}

void CTodayRange::FollowDay()
{
    if (QApplication::activePopupWidget() || !m_start.hasAcceptableInput() || !m_stop.hasAcceptableInput())
        return; // somebody is choosing a time
    // Stored before the checks, so a changed stop is tested once at midnight and then left alone
    // until the next.
    const QDate former = std::exchange(m_day, QDate::currentDate());
    if (m_day == former || m_stop.dateTime() != EndOf(former)) // else the start could pass the chosen stop
        return;
    if (m_start.dateTime() == former.startOfDay())
        m_start.setDateTime(m_day.startOfDay());
    m_stop.setDateTime(EndOf(m_day));
}

} // namespace SentrelGUIToolkit
