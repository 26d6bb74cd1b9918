#pragma once

#include <QStringList>

namespace sentrel {

// An earlier release's file on its way into the present databases.
class CCarryOver {
public:
    // Writes the draft of one database: error text, drafts written, source, target, at start-up.
    using UpdateOperation = bool (*)(QString&, QStringList&, const QString&, const QString&, bool);

    CCarryOver(const QString& file, const QStringList& databases, bool atStartUp)
        : m_file(file)
        , m_databases(databases)
        , m_atStartUp(atStartUp)
    {
    }

    // After a failure everything is as it was.
    bool Run(QString& error, UpdateOperation update, const QString& source);

    // For a file that cannot be read: true when the start can do without it.
    bool GiveUp(QString& error);
    // For a failure that may pass; false.
    bool Postpone(QString& error) const;

private:
    bool ConvertAll(QString& error, UpdateOperation update, const QString& source);
    bool Conclude(QString& error);
    bool PutAside(QStringList warnings) const;

    const QString m_file;
    const QStringList m_databases;
    const bool m_atStartUp;
    QStringList m_drafts;
    QStringList m_refused;
    QStringList m_leftOut; // sentences about single rows
};

} // namespace sentrel
