#pragma once

#include <QObject>
#include <QSet>

#include <algorithm>
#include <span>

// A line of the tables that turn the codes of log rows into words.
struct LogTypeText {
    int code;
    const char* text;
};

// A kind of client log or a major type of a device's log, with the texts of the types beneath it.
struct LogTypeFamily {
    QString name;
    QSet<QString> types;
};

// Empty for a code that the table lacks.
inline QString FindTypeText(std::span<const LogTypeText> table, int code)
{
    const auto found = std::ranges::find(table, code, &LogTypeText::code);
    return found == table.end() ? QString() : QObject::tr(found->text);
}

inline QSet<QString> GetTypeTexts(std::span<const LogTypeText> table)
{
    QSet<QString> texts;
    for (const LogTypeText& entry : table)
        texts << QObject::tr(entry.text);
    return texts;
}
