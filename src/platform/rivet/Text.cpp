/*
 * Converts Base64 through Qt and cuts UTF-8 texts between characters.
 */
#include "platform/rivet/Text.h"

#include <QByteArray>

namespace Rivet {

bool Encrypt::Base64Encode(std::string& out, const std::string& in)
{
    out = QByteArray::fromRawData(in.data(), qsizetype(in.size())).toBase64().toStdString();
    return true;
}

bool Encrypt::Base64Decode(std::string& out, const std::string& in)
{
    // The raw data is not copied, only viewed during the call, and the output is left alone on
    // failure.
    const auto result = QByteArray::fromBase64Encoding(QByteArray::fromRawData(in.data(), qsizetype(in.size())),
        QByteArray::Base64Encoding | QByteArray::AbortOnBase64DecodingErrors);
    // Qt also takes texts without their padding.
    if (!result || in.size() % 4 != 0)
        return false;
    out = result.decoded.toStdString();
    return true;
}

std::string StringUtil::Left(const std::string& text, int count)
{
    std::size_t end = 0;
    for (; end < text.size(); ++end) {
        // Bytes of the form 10xxxxxx continue a character. With a count of 2, "Käse" is cut before
        // byte 3 and gives "Kä"; a count of 0 or less gives an empty text.
        const bool startsCharacter = (static_cast<unsigned char>(text[end]) & 0xC0) != 0x80;
        if (startsCharacter && count-- <= 0)
            break;
    }
    return text.substr(0, end);
}

} // namespace Rivet
