#pragma once

#include <QByteArray>
#include <QIntValidator>

namespace SentrelGUIToolkit {

// Texts of at most so many characters without control characters. With a codec the length counts bytes in it, and a
// character that it lacks can't be entered.
// What is too long is cut where it was typed or pasted, never within a character.
class CRegExpValidator : public QValidator {
    Q_OBJECT

public:
    CRegExpValidator(int length, QObject* parent, const char* codec = nullptr);

    State validate(QString& input, int& position) const override;

private:
    bool CanKeep(const QString& character) const;
    bool IsTooLong(const QString& text) const;

    int m_length;
    QByteArray m_codec;
};

// Whole numbers of digits alone, as toInt() reads them. In the system's language "8.000" or "8,000" may be one.
class CIntValidator : public QIntValidator {
    Q_OBJECT

public:
    CIntValidator(int lowest, int highest, QObject* parent);
};

} // namespace SentrelGUIToolkit
