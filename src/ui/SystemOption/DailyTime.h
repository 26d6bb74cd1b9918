#pragma once

#include <QDateTime>
#include <QTimeZone>

// Tells when the clock on the wall passes a time of day: also when nobody looked just then, and once when the clock is
// set back over it.
class CDailyTime {
public:
    explicit CDailyTime(const QDateTime& now = QDateTime::currentDateTime())
        : m_lastLook(OnTheWall(now))
    {
    }

    // Since the last call.
    bool HasCome(QTime time, const QDateTime& now)
    {
        if (!time.isValid())
            return false;
        const QDateTime latest(now.date().addDays(time > now.time() ? -1 : 0), time, QTimeZone::utc());
        const bool hasCome = latest > std::exchange(m_lastLook, OnTheWall(now)) && latest != m_lastCome;
        if (hasCome)
            m_lastCome = latest;
        return hasCome;
    }

private:
    // Without a time zone, which lacks an hour in spring.
    static QDateTime OnTheWall(const QDateTime& moment) { return {moment.date(), moment.time(), QTimeZone::utc()}; }

    QDateTime m_lastLook;
    QDateTime m_lastCome;
};
