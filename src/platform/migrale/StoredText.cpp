/*
 * Takes bytes that are not valid UTF-8 for GBK and converts them, in plain texts as well as inside
 * Base64.
 */
#include "platform/migrale/StoredText.h"

#include "platform/toolkit/Text.h"

#include <QByteArray>

namespace Migrale {

bool IsUtf8(std::string_view text)
{
    return QByteArrayView(text.data(), qsizetype(text.size())).isValidUtf8();
}

static std::string Decode(const std::string& encoded)
{
    return QByteArray::fromBase64(QByteArray::fromStdString(encoded)).toStdString();
}

std::string ToUtf8(const std::string& text)
{
    return IsUtf8(text) ? text : SentrelGUIToolkit::ConvertToUnicode(text, "GBK").toStdString();
}

std::string DecodeToUtf8(const std::string& encoded)
{
    return ToUtf8(Decode(encoded));
}

// A text that is valid once decoded keeps its stored form to the byte; any other is decoded,
// converted and encoded anew.
std::string ToEncodedUtf8(const std::string& encoded)
{
    if (IsUtf8(Decode(encoded)))
        return encoded;
    return QByteArray::fromStdString(DecodeToUtf8(encoded)).toBase64().toStdString();
}

} // namespace Migrale
