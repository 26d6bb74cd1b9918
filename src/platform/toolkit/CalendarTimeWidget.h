#pragma once

#include <QDateTime>
#include <QWidget>

class QPushButton;

namespace SentrelGUIToolkit {

// A calendar, a time of day and a confirm button; at first the present moment.
class CCalendarTimeWidget : public QWidget {
    Q_OBJECT

public:
    explicit CCalendarTimeWidget(QWidget* parent, Qt::WindowFlags flags = {});

signals:
    // On confirm, and on Return.
    void SignalDateChanged(const QDateTime& time);

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    QPushButton* m_confirm;
};

} // namespace SentrelGUIToolkit
