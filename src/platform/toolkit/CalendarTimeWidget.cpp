#include "platform/toolkit/CalendarTimeWidget.h"

#include "ui_CalendarTimeWidget.h"

#include <QShortcut>

namespace SentrelGUIToolkit {

CCalendarTimeWidget::CCalendarTimeWidget(QWidget* parent, Qt::WindowFlags flags)
    : QWidget(parent, flags)
{
    Ui::CCalendarTimeWidgetUi ui;
    ui.setupUi(this);
    ui.time->setTime(QTime::fromMSecsSinceStartOfDay(QTime::currentTime().msecsSinceStartOfDay() / 1000 * 1000));
    connect(ui.confirm, &QPushButton::clicked, this, [this, calendar = ui.calendar, time = ui.time] {
        time->interpretText();
        emit SignalDateChanged(QDateTime(calendar->selectedDate(), time->time()));
    });
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Enter})
        new QShortcut(key, this, ui.confirm, &QPushButton::click, Qt::WidgetWithChildrenShortcut);
}

} // namespace SentrelGUIToolkit
