#include "controller/DBOperation/SavedFolders.h"

#include "platform/common/Sqlite3DO.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/rivet/Log.h"

#include <QDir>

#include <future>

namespace sentrel {

using namespace std::chrono_literals;

// A share that hangs counts as made: it is there, and answers later.
static bool CanBeMade(const QString& folder)
{
    std::packaged_task<bool()> make([folder] { return QDir().mkpath(folder); });
    std::future<bool> isMade = make.get_future();
    std::thread(std::move(make)).detach();
    return isMade.wait_for(1s) == std::future_status::timeout || isMade.get();
}

// This is asked once: at a later start a share may only be away for a moment.
QStringList ReplaceMissingFolders(const ISystemConfig& own)
{
    const QString system = Modexa::PreparedFiles::DraftOf("System");
    if (!QFile::exists(system))
        return {};
    const std::pair<std::string, std::string> folders[] = {{"VideoSavedPath", own.GetVideoSavedPath()},
        {"PictureSavedPath", own.GetPictureSavedPath()}, {"ProfileSavedPath", own.GetProfileSavedPath()}};
    QStringList notices;
    try {
        Sqlite3DO::CDatabase database(system.toStdString());
        for (const auto& [column, folder] : folders) {
            Sqlite3DO::CSQLite3Recordset row;
            database.Execute("SELECT " + column + " FROM System", {}, &row);
            const QString imported = QString::fromStdString(row.GetString(0));
            const bool isOwn = imported.toStdString() == folder; // its share may be away
            if (row.IsEOF() || isOwn || (QDir::isAbsolutePath(imported) && CanBeMade(imported)))
                continue;
            database.Execute("UPDATE System SET " + column + " = ?", {folder});
            notices.append(QObject::tr("The imported folder %1 cannot be made on this computer. %2 takes its place.")
                               .arg(imported, QString::fromStdString(folder)));
        }
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        RIVET_LOG(Error, "[Database]", "%s: %s", qUtf8Printable(system), error.what());
    }
    return notices;
}

} // namespace sentrel
