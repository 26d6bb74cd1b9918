/*
 * Converts between QString and encoded bytes, and checks or rewrites network addresses in text
 * form. The address functions build on each other: IsNumberText judges one part, ParseIp4 four of
 * them, and the IPv6, mask and sorting functions rely on ParseIp4. Bad input gives false or comes
 * back unchanged.
 */
#pragma once

#include <QString>
#include <QStringConverter>
#include <QStringList>

#include <algorithm>
#include <string>

namespace SentrelGUIToolkit {

// Without a codec the text is UTF-8, whatever the locale; device records name theirs ("GBK").
inline QString ConvertToUnicode(const std::string& text, const char* codec = nullptr)
{
    if (codec) {
        QStringDecoder decoder(codec);
        // A codec name that Qt does not know falls through to UTF-8.
        if (decoder.isValid())
            return decoder.decode(QByteArrayView(text.data(), qsizetype(text.size())));
    }
    return QString::fromStdString(text);
}

inline QString ConvertToUnicode(const char* text, const char* codec = nullptr)
{
    return text ? ConvertToUnicode(std::string(text), codec) : QString();
}

inline std::string ConvertFromUnicode(const QString& text, const char* codec = nullptr)
{
    if (codec) {
        QStringEncoder encoder(codec);
        if (encoder.isValid()) {
            const QByteArray bytes = encoder.encode(text);
            return bytes.toStdString();
        }
    }
    return text.toStdString();
}

inline bool IsInputValid(const QString& text)
{
    return !text.contains(u'\'');
}

inline bool IsInputValidV2(const QString& text)
{
    return !text.contains(u'/') && !text.contains(u'\\');
}

namespace detail {

inline bool IsNumberText(const QString& text, int longest, bool hexadecimal)
{
    // Compares with ASCII characters because QChar::isDigit also accepts the digits of other
    // scripts.
    const auto isDigit = [hexadecimal](QChar c) {
        return (c >= u'0' && c <= u'9') || (hexadecimal && ((c >= u'a' && c <= u'f') || (c >= u'A' && c <= u'F')));
    };
    return !text.isEmpty() && text.size() <= longest && std::all_of(text.begin(), text.end(), isDigit);
}

} // namespace detail

inline bool ParseIp4(const QString& text)
{
    const QStringList parts = text.split(u'.');
    // The split keeps empty parts, so "1..2.3" has four and fails on the empty one. Leading zeros
    // pass: "010" is 10.
    return parts.size() == 4 && std::all_of(parts.begin(), parts.end(), [](const QString& part) {
        return detail::IsNumberText(part, 3, false) && part.toInt() <= 255;
    });
}

inline bool ParseIpv6(const QString& text)
{
    const QStringList halves = text.split(QStringLiteral("::"));
    if (halves.size() > 2)
        return false;
    int groups = 0;
    for (const QString& half : halves) {
        // A half may be empty only beside a "::"; an empty text goes on and fails on its empty
        // part.
        if (half.isEmpty() && halves.size() == 2)
            continue;
        const QStringList parts = half.split(u':');
        for (const QString& part : parts) {
            // Compares addresses, not texts, so that an equal part further forward is not taken
            // for the last. Both lists are const and do not detach meanwhile.
            const bool isLast = &half == &halves.last() && &part == &parts.last();
            if (isLast && ParseIp4(part))
                groups += 2;
            else if (detail::IsNumberText(part, 4, true))
                ++groups;
            else
                return false;
        }
    }
    // A "::" stands for at least one group, so at most seven may be written out.
    return halves.size() == 2 ? groups < 8 : groups == 8;
}

// A dotted mask: ones, then zeros, and at least one one.
inline bool IsNetMask(const QString& text)
{
    if (!ParseIp4(text))
        return false;
    quint32 mask = 0;
    for (const QString& part : text.split(u'.'))
        mask = (mask << 8) | part.toUInt();
    const quint32 zeros = ~mask;
    return mask != 0 && (zeros & (zeros + 1)) == 0;
}

// "10.0.0.9" gives "010.000.000.009", so that the order of the texts is that of the addresses.
inline QString IPToFullString(const QString& ip4)
{
    if (!ParseIp4(ip4))
        return ip4;
    QStringList parts = ip4.split(u'.');
    for (QString& part : parts)
        part = part.rightJustified(3, u'0');
    return parts.join(u'.');
}

} // namespace SentrelGUIToolkit
