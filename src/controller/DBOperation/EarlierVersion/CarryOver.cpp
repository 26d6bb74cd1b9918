#include "controller/DBOperation/EarlierVersion/CarryOver.h"

#include "controller/DBOperation/ImportedPaths.h"
#include "logical/System/SystemConfig.h"
#include "platform/common/Sqlite3DO.h"
#include "platform/migrale/LeftOutRows.h"
#include "platform/modexa/DBOperation.h"
#include "platform/modexa/ErrorText.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/modexa/UnreadWarnings.h"
#include "platform/toolkit/Paths.h"

#include <QDateTime>
#include <QFile>
#include <QFileInfo>
#include <QMap>

using SentrelGUIToolkit::GetTargetPathFile;

namespace sentrel {

static QString DescribeContent(const QString& database)
{
    const QMap<QString, QString> contents{
        {"Entity", QObject::tr("groups, cameras and servers")},
        {"System", QObject::tr("accounts, rights and settings")},
        {"Local", QObject::tr("logs, and the lists of clips and snapshots")},
        {"EncodeDevice", QObject::tr("encoding devices")},
        {"DecodeDevice", QObject::tr("decoding devices")},
        {"Emap", QObject::tr("maps")},
        {"MainView", QObject::tr("views")},
        {"TVWall", QObject::tr("TV walls")},
    };
    return contents.value(database, database);
}

static QString NotTakenOverText(const QStringList& databases)
{
    QStringList contents;
    std::transform(databases.begin(), databases.end(), std::back_inserter(contents), DescribeContent);
    return QObject::tr("These parts of the earlier release's data could not be taken over: %1.")
        .arg(contents.join(QObject::tr("; ", "between the parts of a list")));
}

static bool HasAccounts()
{
    const QString system = GetTargetPathFile("System");
    if (!QFile::exists(system))
        return false;
    try {
        Sqlite3DO::CSQLite3Recordset rows;
        Sqlite3DO::CDatabase(system.toStdString()).Execute("SELECT 1 FROM User LIMIT 1", {}, &rows);
        return !rows.IsEOF();
    } catch (const Sqlite3DO::CSQlite3Error&) {
        return false;
    }
}

bool CCarryOver::Run(QString& error, UpdateOperation update, const QString& source)
{
    const bool isDone = ConvertAll(error, update, source) && Conclude(error);
    for (const QString& draft : isDone ? QStringList() : m_drafts)
        QFile::remove(draft);
    return isDone;
}

bool CCarryOver::GiveUp(QString& error)
{
    m_refused = m_databases;
    return m_atStartUp && Conclude(error);
}

bool CCarryOver::Postpone(QString& error) const
{
    if (m_atStartUp)
        error += u'\n' + QObject::tr("Nothing was changed. The next start tries it again.");
    return false;
}

bool CCarryOver::ConvertAll(QString& error, UpdateOperation update, const QString& source)
{
    for (const QString& database : m_databases) {
        error.clear();
        const qsizetype before = m_drafts.size();
        if (!update(error, m_drafts, source, GetTargetPathFile("maintain/" + database), m_atStartUp))
            return Postpone(error);
        if (error.isEmpty())
            continue;
        if (m_drafts.size() > before)
            m_leftOut.append(error);
        else
            m_refused.append(database);
    }
    return true;
}

bool CCarryOver::Conclude(QString& error)
{
    if (!m_atStartUp) {
        error = m_refused.isEmpty() ? Migrale::UnderHeadline(m_leftOut.join(u'\n')) : NotTakenOverText(m_refused);
        return m_refused.isEmpty() && !m_drafts.isEmpty();
    }
    if (m_refused.contains("System") && !HasAccounts()) {
        error = NotTakenOverText(m_refused) + u'\n'
            + QObject::tr(
                "Without accounts, anybody could register as super user. Put an undamaged copy in the place of "
                "%1, or take that file away to begin without its data.")
                  .arg(m_file);
        return false;
    }
    const QStringList folders = ReplaceMissingPaths(CSystemConfig()); // the client's options aren't loaded yet
    if (!Modexa::PreparedFiles::Release([&] { return PutAside(folders); })) {
        error = Modexa::GetLastErrorText();
        return Postpone(error);
    }
    error.clear();
    return true;
}

// Left in its place, the file would come in again at a later start, over what the user has done since.
bool CCarryOver::PutAside(QStringList warnings) const
{
    // The same name at each try: then the warning is the same, too, and told once.
    const QString backup = m_file + ".bak." + QString::number(QFileInfo(m_file).lastModified().toMSecsSinceEpoch());
    if (!m_refused.isEmpty())
        warnings.append(NotTakenOverText(m_refused));
    if (!m_leftOut.isEmpty())
        warnings.append(Migrale::UnderHeadline(m_leftOut.join(u'\n')));
    if (!warnings.isEmpty())
        warnings.append(QObject::tr("The earlier release's file is kept as %1").arg(backup));
    return (warnings.isEmpty() || Modexa::UnreadWarnings::Add(warnings.join(u'\n')))
        && Modexa::MoveOver(m_file, backup);
}

} // namespace sentrel
