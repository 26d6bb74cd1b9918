#include "platform/toolkit/MinuteSpinBox.h"

#include <QLineEdit>
#include <QRegularExpression>

namespace SentrelGUIToolkit {

CMinuteSpinBox::CMinuteSpinBox(QWidget* parent)
    : CPageWheel(parent)
{
    setRange(0, 24 * 60);
    setKeyboardTracking(false);
}

QString CMinuteSpinBox::ToText(int minute)
{
    return QString::asprintf("%02d:%02d", minute / 60, minute % 60);
}

QString CMinuteSpinBox::textFromValue(int minute) const
{
    return ToText(minute);
}

int CMinuteSpinBox::valueFromText(const QString& text) const
{
    return text.section(u':', 0, 0).toInt() * 60 + text.section(u':', 1).toInt();
}

QValidator::State CMinuteSpinBox::validate(QString& text, int&) const
{
    static const QRegularExpression form(R"(^\d{0,2}(:\d{0,2})?$)");
    if (!form.match(text).hasMatch())
        return QValidator::Invalid;
    const int minute = valueFromText(text);
    const bool isWhole = text == ToText(minute) && minute >= minimum() && minute <= maximum();
    return isWhole ? QValidator::Acceptable : QValidator::Intermediate;
}

// "8" is 08:00, and a time out of range is the nearest one.
void CMinuteSpinBox::fixup(QString& text) const
{
    if (!text.isEmpty())
        text = ToText(std::clamp(valueFromText(text), minimum(), maximum()));
}

// Steps the part in which the cursor stands.
void CMinuteSpinBox::stepBy(int steps)
{
    const int cursor = lineEdit()->cursorPosition();
    QSpinBox::stepBy(cursor <= text().indexOf(u':') ? steps * 60 : steps);
    lineEdit()->setCursorPosition(cursor);
}

} // namespace SentrelGUIToolkit
