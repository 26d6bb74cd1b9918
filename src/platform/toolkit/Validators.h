#pragma once

#include <QByteArray>
#include <QValidator>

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

} // namespace SentrelGUIToolkit
