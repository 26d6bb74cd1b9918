/*
 * Goes through the folders and alarm sounds in the draft of "System" and replaces those that this
 * computer cannot use. A path that differs from the client's own is tried aside for up to a
 * second; if it fails, the draft gets the client's own path and the user a sentence about it.
 * Without a draft nothing happens.
 */
#include "controller/DBOperation/ImportedPaths.h"

#include "logical/System/SystemConfig.h"
#include "platform/common/Sqlite3DO.h"
#include "platform/modexa/PreparedFiles.h"
#include "platform/rivet/AskAside.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Paths.h"

#include <QDir>

namespace sentrel {

using namespace std::chrono_literals;

static bool IsFolder(const QString& path)
{
    // The look also makes the folder with its parents, and one that exists is fine. An empty or
    // relative path fails and is replaced.
    return QDir::isAbsolutePath(path) && QDir().mkpath(path);
}

// None is a choice, too.
static bool IsSound(const QString& path)
{
    return path.isEmpty() || QFileInfo(SentrelGUIToolkit::GetTargetPathFile(path)).isFile();
}

// A share that hangs counts as usable: it is there, and answers later.
static bool IsUsable(bool (*look)(const QString&), const QString& path)
{
    // Both captures are copies, since after a timeout the look may still run when this call has
    // ended. The timeout is tested first, because get would wait for the share.
    std::future<bool> answer = Rivet::AskAside([look, path] { return look(path); });
    return answer.wait_for(1s) == std::future_status::timeout || answer.get();
}

// This is asked once: at a later start a share may only be away for a moment.
QStringList ReplaceMissingPaths(const ISystemConfig& own)
{
    const QString system = Modexa::PreparedFiles::DraftOf("System");
    if (!QFile::exists(system))
        return {};
    struct Option {
        std::string Column;
        std::string (ISystemConfig::*Get)() const;
        bool (*Look)(const QString&);
    };
    static const Option options[] = {{"VideoSavedPath", &ISystemConfig::GetVideoSavedPath, IsFolder},
        {"PictureSavedPath", &ISystemConfig::GetPictureSavedPath, IsFolder},
        {"ProfileSavedPath", &ISystemConfig::GetProfileSavedPath, IsFolder},
        {"MotionSoundFile", &ISystemConfig::GetMotionSoundFile, IsSound},
        {"VideoAbnormalSoundFile", &ISystemConfig::GetVideoAbnormalSoundFile, IsSound},
        {"AlarmInputSoundFile", &ISystemConfig::GetAlarmInputSoundFile, IsSound},
        {"DeviceAbnormalSoundFile", &ISystemConfig::GetDeviceAbnormalSoundFile, IsSound}};
    QStringList notices;
    // An error ends the loop, but columns already changed stay changed, and their notices are
    // still returned.
    try {
        Sqlite3DO::CDatabase database(system.toStdString());
        for (const auto& [column, get, look] : options) {
            Sqlite3DO::CSQLite3Recordset row;
            database.Execute("SELECT " + column + " FROM System", {}, &row);
            const QString imported = QString::fromStdString(row.GetString(0));
            std::string path = (own.*get)();
            const bool isOwn = imported.toStdString() == path; // its share may be away
            if (row.IsEOF() || isOwn || IsUsable(look, imported))
                continue;
            // The import had a sound here, and the client's own choice of none would silence it,
            // so the path comes from a newly made CSystemConfig.
            if (path.empty()) // an alarm without a sound
                path = (CSystemConfig().*get)();
            // SQL cannot bind the name of a column, so it comes from the fixed table above; the
            // path is bound.
            database.Execute("UPDATE System SET " + column + " = ?", {path});
            const QString text = look == IsFolder
                ? QObject::tr("The imported folder %1 cannot be made on this computer. %2 takes its place.")
                : QObject::tr("The imported alarm sound %1 is not on this computer. %2 takes its place.");
            notices.append(text.arg(imported, QString::fromStdString(path)));
        }
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        RIVET_LOG(Error, "[Database]", "%s: %s", qUtf8Printable(system), error.what());
    }
    return notices;
}

} // namespace sentrel
