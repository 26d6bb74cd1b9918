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

QValidator::State CRegExpValidator::validate(QString& input, int& position) const
{
    const auto isControl = [](QChar c) { return c.category() == QChar::Other_Control; };
    const auto cursor = input.begin() + std::clamp<qsizetype>(position, 0, input.size());
    position -= int(std::count_if(input.begin(), cursor, isControl));
    input.removeIf(isControl);

    // The characters before the cursor are the new ones.
    while (IsTooLong(input)) {
        const qsizetype end = position > 0 ? std::min<qsizetype>(position, input.size()) : input.size();
        const bool isPair = end > 1 && input[end - 1].isLowSurrogate() && input[end - 2].isHighSurrogate();
        const qsizetype width = isPair ? 2 : 1;
        input.remove(end - width, width);
        position = int(position > 0 ? end - width : 0);
    }
    return Acceptable;
}

} // namespace SentrelGUIToolkit
