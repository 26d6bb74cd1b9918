/*
 * The text validator mends its input instead of refusing it: it first drops characters that can't
 * be kept, then cuts until the length fits, and always answers Acceptable. The cursor is moved
 * along with each removal.
 */
#include "platform/toolkit/Validators.h"
#include "platform/toolkit/Text.h"

#include <algorithm>

namespace SentrelGUIToolkit {

CRegExpValidator::CRegExpValidator(int length, QObject* parent, const char* codec)
    : QValidator(parent)
    , m_length(length)
    , m_codec(codec)
{
}

bool CRegExpValidator::IsTooLong(const QString& text) const
{
    const auto length = m_codec.isEmpty() ? text.size() : qsizetype(ConvertFromUnicode(text, m_codec).size());
    return length > m_length;
}

bool CRegExpValidator::CanKeep(const QString& character) const
{
    if (character.front().category() == QChar::Other_Control)
        return false;
    // A character that the codec lacks comes back from the round trip as something else.
    return m_codec.isEmpty() || ConvertToUnicode(ConvertFromUnicode(character, m_codec), m_codec) == character;
}

QValidator::State CRegExpValidator::validate(QString& input, int& position) const
{
    for (qsizetype start = 0, width; start < input.size(); start += width) {
        width = input[start].isHighSurrogate() && start + 1 < input.size() ? 2 : 1;
        if (CanKeep(input.mid(start, width)))
            continue;
        input.remove(start, width);
        if (start < position)
            position -= int(width);
        // The next character has moved to this place, so the loop must look here again.
        width = 0;
    }

    // The characters before the cursor are the new ones.
    while (IsTooLong(input)) {
        // With a limit of 5 and "XY" pasted into "abcde" after "ab", the cursor is at 4 in
        // "abXYcde"; Y and then X go, and it ends at 2. With the cursor at 0 the end is cut.
        const qsizetype end = position > 0 ? std::min<qsizetype>(position, input.size()) : input.size();
        const bool isPair = end > 1 && input[end - 1].isLowSurrogate() && input[end - 2].isHighSurrogate();
        const qsizetype width = isPair ? 2 : 1;
        input.remove(end - width, width);
        position = int(position > 0 ? end - width : 0);
    }
    return Acceptable;
}

CIntValidator::CIntValidator(int lowest, int highest, QObject* parent)
    : QIntValidator(lowest, highest, parent)
{
    QLocale plain = QLocale::c();
    // Even the C locale would otherwise take "8,000".
    plain.setNumberOptions(QLocale::RejectGroupSeparator);
    setLocale(plain);
}

} // namespace SentrelGUIToolkit
