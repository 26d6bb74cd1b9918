#pragma once

#include <QDateTimeEdit>

namespace SentrelGUIToolkit {

// Date and time to the second, with a calendar. At first it holds the beginning of today.
class CDateTimeEdit : public QDateTimeEdit {
public:
    explicit CDateTimeEdit(QWidget* parent = nullptr)
        : QDateTimeEdit(QDate::currentDate().startOfDay(), parent)
    {
        setDisplayFormat("yyyy-MM-dd HH:mm:ss");
        setCalendarPopup(true);
    }
};

} // namespace SentrelGUIToolkit
