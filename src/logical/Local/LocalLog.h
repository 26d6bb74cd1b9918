#pragma once

#include "api/Id.h"
#include "api/LocalData.h"
#include "logical/Local/FileNotes.h"
#include "logical/Local/LocalLogWriter.h"

#include <atomic>
#include <future>
#include <stop_token>

namespace sentrel {

// The logs of operations, of sign-ins and of alarms. Writes are queued, on any thread, and come to the tables in order.
class CLocalLog : public ILogcalLog, public IFileLog {
public:
    bool Start() { return m_writer.Start(); }
    void Stop() { m_writer.Stop(); } // returns when everything is written
    void SetTroubleListener(const CLocalLogWriter::Listener& listener) { m_writer.SetListener(listener); }

    void AddAlarmLog(const AlarmLogStruct& row) override;
    void AddOperationLog(const OperationLogStruct& row) override;
    void AddSystemLog(const SystemLogStruct& row) override;
    bool AddFile(const FileLogStruct& file, const MakeFile& make) override;

    // Lists the files that earlier runs have made and could not list. A clip is listed without its end, since its
    // recording may have been cut off. Returns when all are listed, or when it is asked to stop.
    std::map<int, FileLogStruct> GetNotedFiles() const { return m_notes.GetAll(); }
    void AddNotedFiles(const std::map<int, FileLogStruct>& files, const std::stop_token& stop);

    // Of the alarm rows with these values.
    void UpdateComment(const std::string& comment, int logType, std::int64_t occurTime, int deviceID,
        int deviceCategory, int elementType, int elementID);

    // The rows of a deleted account keep its name and get this id, since its own may go to the next new account.
    static constexpr int DeletedUser = -2;
    void MarkUserDeleted(int userID);

    // Appends the rows of these users from begin to end, by time. To go on after a row, give its time and its id.
    // Waits for the database: not for the GUI thread.
    bool QueryAlarmLogs(std::vector<AlarmLogStruct>& rows, std::int64_t begin, std::int64_t end,
        const std::vector<ID>& userIDs, unsigned maxRows, int afterID = -1) const;
    bool QueryOperationLogs(std::vector<OperationLogStruct>& rows, std::int64_t begin, std::int64_t end,
        const std::vector<ID>& userIDs, unsigned maxRows, int afterID = -1) const;
    bool QuerySystemLogs(std::vector<SystemLogStruct>& rows, std::int64_t begin, std::int64_t end,
        const std::vector<ID>& userIDs, unsigned maxRows, int afterID = -1) const;

    // Has the writer delete what is older than the retention time of the options, in slices that hold up nobody: a
    // large log takes its time, and what is left at the exit goes after the next start. Done again by itself with the
    // first row of each day.
    std::int64_t DeleteExpiredLogs();

private:
    std::future<void> WriteFile(int note, const FileLogStruct& file);
    void DeleteExpiredLogsOnceADay();
    void DeleteSlice(std::int64_t cut);

    std::atomic<std::int64_t> m_nextPurge = 0;
    CFileNotes m_notes;
    CLocalLogWriter m_writer;
};

} // namespace sentrel
