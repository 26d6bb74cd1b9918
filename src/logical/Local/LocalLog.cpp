/*
 * Turns log rows into statements for m_writer, which runs them later on its own thread, while
 * queries read the database directly. A file takes a longer way: a note on the disk, the making of
 * the file, its rows in the queue, and the note's removal after the commit. A kill in between thus
 * leaves a note, which AddNotedFiles takes up at the next start. Expired rows are deleted on the
 * writer's thread as well, in short slices.
 */
#include "logical/Local/LocalLog.h"

#include "logical/Local/AlarmLogSession.h"
#include "logical/Local/LocalDatabase.h"
#include "logical/Local/LocalFile.h"
#include "logical/Local/OperationLogSession.h"
#include "logical/Local/SystemLogSession.h"
#include "logical/System/SystemManager.h"
#include "platform/common/Refuse.h"
#include "platform/media/MediaFiles.h"
#include "platform/rivet/TimeUtil.h"

#include <QDir>

#include <ctime>

namespace sentrel {

void CLocalLog::AddAlarmLog(const AlarmLogStruct& row)
{
    m_writer.Write([row] { AlarmLogSession::Insert(row); });
    DeleteExpiredLogsOnceADay();
}

void CLocalLog::AddOperationLog(const OperationLogStruct& row)
{
    m_writer.Write([row] { OperationLogSession::Insert(row); });
    DeleteExpiredLogsOnceADay();
}

void CLocalLog::AddSystemLog(const SystemLogStruct& row)
{
    m_writer.Write([row] { SystemLogSession::Insert(row); });
    DeleteExpiredLogsOnceADay();
}

std::future<void> CLocalLog::WriteFile(int note, const FileLogStruct& file)
{
    // Shared because std::function needs a callable that can be copied, and a promise can't be. If
    // the writer drops the entry, the promise goes with it: the future still becomes ready, so
    // nobody waits forever, and the note stays.
    const auto written = std::make_shared<std::promise<void>>();
    m_writer.Write([file] { CLocalFile::Enter(file); },
        [this, note, written] {
            m_notes.Remove(note);
            written->set_value();
        });
    return written->get_future();
}

bool CLocalLog::AddFile(const FileLogStruct& file, const MakeFile& make)
{
    constexpr std::chrono::milliseconds Patience(100); // another program may hold the database
    // Noted before it is made, so that a kill during the making leaves a trace of the file.
    const int note = m_notes.Add(file);
    // What make changes in this copy is what gets listed.
    FileLogStruct made = file;
    if (!make(made)) {
        m_notes.Remove(note);
        return false;
    }
    // After 100 ms the caller goes on and still gets true: the entry remains queued, and the note
    // covers it until the commit.
    WriteFile(note, made).wait_for(Patience);
    return true;
}

// Looks for the file under its new name, then under its first one: the client may have been killed before it renamed
// the clip.
static bool Find(FileLogStruct& file)
{
    if (QFileInfo::exists(QString::fromStdString(file.File.FilePath)))
        return true;
    const QFileInfo former(QString::fromStdString(file.FormerPath));
    file.File.FilePath = file.FormerPath;
    file.File.FileName = former.fileName().toStdString();
    return former.exists();
}

// An empty folder is taken for one that is away, like that of a drive that is not mounted.
static bool IsFolderThere(const std::string& path)
{
    return !QFileInfo(QString::fromStdString(path)).dir().isEmpty();
}

void CLocalLog::AddNotedFiles(const std::map<int, FileLogStruct>& files, const std::stop_token& stop)
{
    for (auto [note, file] : files) {
        // Kept before Find, which puts the former path in its place when the new one isn't there.
        // The folder to be judged is that of the new path.
        const std::string path = file.File.FilePath;
        // Lists the clip as one without an end, for CInterruptedClips to complete.
        file.File.EndTime = -1;
        const bool isThere = Find(file);
        // Missing among other files, the file is gone and its note is dropped. Missing from an
        // empty or absent folder, it keeps its note for a later start.
        const bool isGone = !isThere && IsFolderThere(path);
        file.File.FileSize = media::GetKilobytes(file.File.FilePath);
        if (stop.stop_requested()) // the log may have ended while a slow folder was answering
            return;
        if (isThere) {
            const std::future<void> written = WriteFile(note, file);
            // Waits for each file before the next one is queued, and looks every 50 ms whether it
            // should stop.
            while (!stop.stop_requested()
                && written.wait_for(std::chrono::milliseconds(50)) == std::future_status::timeout)
                ;
        } else if (isGone) {
            m_notes.Remove(note);
        }
    }
}

void CLocalLog::UpdateComment(const std::string& comment, int logType, std::int64_t occurTime, int deviceID,
    int deviceCategory, int elementType, int elementID)
{
    // Queued like the inserts, so it also reaches an alarm row that was added just before and is
    // not written yet.
    m_writer.Write([=] {
        AlarmLogSession::UpdateComment(comment, logType, occurTime, deviceID, deviceCategory, elementType, elementID);
    });
}

void CLocalLog::MarkUserDeleted(int userID)
{
    // Takes its turn in the queue, so rows of this user that were queued earlier are changed too.
    m_writer.Write([userID] {
        for (const std::string table : {"AlarmLog", "OperationLog", "SystemLog"})
            LocalDatabase().Execute("UPDATE " + table + " SET UserID = ? WHERE UserID = ?", {DeletedUser, userID});
    });
}

static bool IsRange(std::int64_t begin, std::int64_t end)
{
    // A bound of -1 stands for none, and both are required.
    return (begin != -1 && end != -1) || Refuse(ErrorNo::NotAllowed);
}

bool CLocalLog::QueryAlarmLogs(std::vector<AlarmLogStruct>& rows, std::int64_t begin, std::int64_t end,
    const std::vector<ID>& userIDs, unsigned maxRows, int afterID) const
{
    return IsRange(begin, end) && AlarmLogSession::Query(rows, {begin, end, userIDs, maxRows, afterID});
}

bool CLocalLog::QueryOperationLogs(std::vector<OperationLogStruct>& rows, std::int64_t begin, std::int64_t end,
    const std::vector<ID>& userIDs, unsigned maxRows, int afterID) const
{
    return IsRange(begin, end) && OperationLogSession::Query(rows, {begin, end, userIDs, maxRows, afterID});
}

bool CLocalLog::QuerySystemLogs(std::vector<SystemLogStruct>& rows, std::int64_t begin, std::int64_t end,
    const std::vector<ID>& userIDs, unsigned maxRows, int afterID) const
{
    return IsRange(begin, end) && SystemLogSession::Query(rows, {begin, end, userIDs, maxRows, afterID});
}

std::int64_t CLocalLog::DeleteExpiredLogs()
{
    const int days = Rivet::The<CSystemManager>().GetSystemConfig()->GetLogRetentionTime();
    // The cut is worked out once and passed from slice to slice. With 30 days of retention it is
    // GotoDay(-30), however long the purge takes.
    m_writer.PostTask([this, cut = Rivet::TimeUtil::GotoDay(-days)] { DeleteSlice(cut); });
    m_nextPurge = Rivet::TimeUtil::GotoDay(1);
    return m_nextPurge;
}

// Everybody else waits while a transaction is open, so it is short, and new rows are written before the next one.
void CLocalLog::DeleteSlice(std::int64_t cut)
{
    constexpr std::chrono::milliseconds LongestSlice{20};
    const auto end = std::chrono::steady_clock::now() + LongestSlice;
    bool isMoreLeft = false;
    LocalDatabase().BeginTransaction();
    for (const char* table : {"AlarmLog", "OperationLog", "SystemLog"}) {
        // The clock is read after each portion of up to 100 rows, so even a slow database gets one
        // portion done per slice.
        do
            isMoreLeft = DeleteOldLogRows(table, cut);
        while (isMoreLeft && std::chrono::steady_clock::now() < end);
        // Time is up with this table unfinished. The next slice begins again with the first table,
        // where a finished one costs one short look.
        if (isMoreLeft)
            break;
    }
    // Posted instead of looped, which lets waiting rows in between. After a failed commit the
    // purge ends, and the next one finds the same rows.
    if (LocalDatabase().Commit() && isMoreLeft)
        m_writer.PostTask([this, cut] { DeleteSlice(cut); });
}

void CLocalLog::DeleteExpiredLogsOnceADay()
{
    // m_nextPurge is 0 until the first purge, so a row added before that sets one off.
    if (std::time(nullptr) > m_nextPurge)
        DeleteExpiredLogs();
}

} // namespace sentrel
