#pragma once

#include <QString>
#include <QStringList>

#include <string>

namespace sentrel {

// Carries the data of an earlier release's files over into the present databases. The results are prepared files, which
// the next check takes. Each operation writes a text on failure, and an import also one that names what it left out.
class CDBUpdateEarlierVersion {
public:
    // A file that does not exist is a success. At start-up it is put aside once its data is carried over; what was lost
    // then stands in the UnreadWarnings. A failure that may pass leaves everything as it was, for the next start. An
    // import takes all databases or nothing.
    static bool UpgradeNetSysDB(QString& error, const QString& path, bool atStartUp);
    static bool UpgradeResourceSysDB(QString& error, const QString& path, bool atStartUp);
    static bool ImportNetSysMdb(QString& error, const QString& path);

    // One target, "maintain/<name>", told by its ending; an unknown one is left alone. Adds the draft that it wrote to
    // the list. A text with the result true says what was left out or, without a draft, why there is none. False: the
    // failure may pass.
    static bool UpdateNetSysDB(
        QString& error, QStringList& created, const QString& source, const QString& target, bool atStartUp);
    static bool UpdateResourceSysDB(
        QString& error, QStringList& created, const QString& source, const QString& target, bool atStartUp);

    // A fresh copy of the path's reference copy.
    static bool RestoreBenchmarkDB(QString& error, const QString& path, const QString& copy);
};

} // namespace sentrel
