#pragma once

#include <QString>
#include <QStringList>

#include <string>

namespace sentrel {

// Carries the data of an earlier release's files over into the present databases. The results lie in "maintain/", from
// where the next check of each database takes them. Each operation writes a text on failure.
class CDBUpdateEarlierVersion {
public:
    // A file that does not exist is a success. At start-up the file is put aside once its data is carried over; when
    // some of it was not, the text says so, also with the result true. An import takes all of it or nothing.
    static bool UpgradeNetSysDB(QString& error, const QString& path, bool atStartUp);
    static bool UpgradeResourceSysDB(QString& error, const QString& path, bool atStartUp);
    static bool ImportNetSysMdb(QString& error, const QString& path);

    // One target, "maintain/<name>", told by its ending; an unknown one is left alone. Adds what it wrote to the list.
    static bool UpdateNetSysDB(
        QString& error, QStringList& created, const QString& source, const QString& target, bool atStartUp);
    static bool UpdateResourceSysDB(
        QString& error, QStringList& created, const QString& source, const QString& target, bool atStartUp);

    // A fresh copy of the path's reference copy.
    static bool RestoreBenchmarkDB(QString& error, const QString& path, const QString& copy);
};

} // namespace sentrel
