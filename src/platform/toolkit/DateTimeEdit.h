#pragma once

#include "platform/toolkit/PageWheel.h"

#include <QDateTimeEdit>
#include <QKeyEvent>
#include <QLineEdit>

namespace SentrelGUIToolkit {

// Takes a time as it is written, also over the whole selected text. Qt alone drops the first digits there, and
// skips a section when a separator is typed after it has moved on by itself.
template <class Edit> class CTypedTimeEdit : public CPageWheel<Edit> {
public:
    using CPageWheel<Edit>::CPageWheel;

protected:
    void keyPressEvent(QKeyEvent* event) override
    {
        const QLineEdit& field = *Edit::lineEdit();
        const QChar typed = event->text().isEmpty() ? QChar() : event->text().front();
        if (typed.isDigit() && field.selectedText() == field.text())
            Edit::setSelectedSection(Edit::sectionAt(0));
        const bool isSeparator = typed == u':' || typed == u'-' || typed == u' ';
        if (!isSeparator || !field.hasSelectedText())
            Edit::keyPressEvent(event);
    }
};

using CTimeEdit = CTypedTimeEdit<QTimeEdit>;

// Date and time to the second, with a calendar. At first it holds the beginning of today.
class CDateTimeEdit : public CTypedTimeEdit<QDateTimeEdit> {
public:
    explicit CDateTimeEdit(QWidget* parent = nullptr)
        : CTypedTimeEdit(QDate::currentDate().startOfDay(), parent)
    {
        setDisplayFormat("yyyy-MM-dd HH:mm:ss");
        setCalendarPopup(true);
        setButtonSymbols(NoButtons); // or Qt takes a click on the frame for a step, and it is next year
    }
};

} // namespace SentrelGUIToolkit
