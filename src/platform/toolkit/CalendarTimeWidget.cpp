#include "platform/toolkit/CalendarTimeWidget.h"

#include "ui_CalendarTimeWidget.h"

#include <QKeyEvent>

namespace SentrelGUIToolkit {

CCalendarTimeWidget::CCalendarTimeWidget(QWidget* parent, Qt::WindowFlags flags)
    : QWidget(parent, flags)
{
    Ui::CCalendarTimeWidgetUi ui;
    ui.setupUi(this);
    m_confirm = ui.confirm;
    ui.time->setTime(QTime::fromMSecsSinceStartOfDay(QTime::currentTime().msecsSinceStartOfDay() / 1000 * 1000));
    connect(ui.confirm, &QPushButton::clicked, this, [this, calendar = ui.calendar, time = ui.time] {
        time->interpretText();
        emit SignalDateChanged(QDateTime(calendar->selectedDate(), time->time()));
    });
}

void CCalendarTimeWidget::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        m_confirm->click();
    else
        QWidget::keyPressEvent(event);
}

} // namespace SentrelGUIToolkit
