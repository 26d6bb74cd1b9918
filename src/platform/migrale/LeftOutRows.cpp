/*
 * Turns the rows that were left out into text for the user. Describe writes one line for each
 * table, and UnderHeadline sets a headline above such lines.
 */
#include "platform/migrale/LeftOutRows.h"

#include <QMap>
#include <QObject>
#include <QStringList>

namespace Migrale {

static QString DescribeTable(const QString& table)
{
    // Built anew on each call, so the words follow the translation in use at that time.
    const QMap<QString, QString> contents{
        {"Grouping", QObject::tr("groups")},
        {"Camera", QObject::tr("cameras")},
        {"AlarmInputNode", QObject::tr("alarm inputs")},
        {"DecodeOutputNode", QObject::tr("decode outputs")},
        {"StorageServer", QObject::tr("storage servers")},
        {"SMS", QObject::tr("stream-media servers")},
        {"User", QObject::tr("accounts")},
        {"UserPermission", QObject::tr("rights of accounts")},
        {"Device", QObject::tr("devices")},
        {"Element", QObject::tr("channels, inputs and outputs of devices")},
    };
    // A table that is not listed appears under its own name.
    return contents.value(table, table);
}

QString Describe(const std::vector<LeftOutRows>& tables)
{
    QStringList lines;
    for (const LeftOutRows& rows : tables) {
        QStringList names;
        for (const std::string& name : rows.Names)
            names.append(QString::fromStdString(name));
        // Count can exceed the names kept: 5 cameras with the names A and B give "cameras: 5 (A,
        // B, ...)".
        if (rows.Count > names.size())
            names.append(QStringLiteral("..."));
        lines.append(QString("%1: %2 (%3)")
                .arg(DescribeTable(QString::fromStdString(rows.Table)), QString::number(rows.Count),
                    names.join(QStringLiteral(", "))));
    }
    return lines.join(u'\n');
}

QString UnderHeadline(const QString& lines)
{
    const QString headline =
        QObject::tr("Entries that lack a needed value, or whose number another one has, were left out:");
    // Empty input stays empty, so no headline stands alone.
    return lines.isEmpty() ? QString() : headline + u'\n' + lines;
}

} // namespace Migrale
