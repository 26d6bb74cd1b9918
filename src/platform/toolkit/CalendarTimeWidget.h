#pragma once

#include <QDateTime>
#include <QWidget>

namespace SentrelGUIToolkit {

// A calendar, a time of day and a confirm button; at first the present moment.
class CCalendarTimeWidget : public QWidget {
    Q_OBJECT

public:
    explicit CCalendarTimeWidget(QWidget* parent, Qt::WindowFlags flags = {});

signals:
    // On confirm.
    void SignalDateChanged(const QDateTime& time);
};

} // namespace SentrelGUIToolkit
