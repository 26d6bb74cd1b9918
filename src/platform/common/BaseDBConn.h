#pragma once

#include "platform/common/Sqlite3DO.h"

#include <QString>

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <thread>

namespace sentrel {

// A connection to one database in the program's folder, shared by all threads. What fails is logged.
class CBaseDBConn {
public:
    using Values = Sqlite3DO::Values;

    explicit CBaseDBConn(const std::string& name);
    ~CBaseDBConn();
    CBaseDBConn(const CBaseDBConn&) = delete;
    CBaseDBConn& operator=(const CBaseDBConn&) = delete;

    // One statement, with a value for each question mark in it: Execute("UPDATE User SET Name=? WHERE ID=?", { name, id
    // }).
    bool Execute(const std::string& sql, const Values& values = {});
    // The same for a query; a failed one leaves the recordset at its end.
    bool Execute(const std::string& sql, Sqlite3DO::CSQLite3Recordset& rows, const Values& values = {});

    // Whether a query has failed since this was last asked. What was read then lacks rows that are there.
    bool TakeFailedQuery() { return m_hasFailedQuery.exchange(false); }

    // To be called inside the transaction of the insert, or it may give the id of another thread's insert. An id that
    // doesn't fit reads as 0 and fails the transaction.
    int GetLastInsertID();

    // Statements of other threads wait until the transaction ends. Begin and commit on one thread; an inner pair joins
    // the outer one. When a statement in it failed, Commit undoes the whole transaction and answers false.
    void BeginTransaction();
    bool Commit();
    void FailTransaction(); // as if a statement in it had failed

    // Commits what is open. Every later statement fails.
    void Close();

    // The file that a connection leaves when it has met damage, for the next start.
    static QString GetDamageMark(const QString& name);

private:
    using Clock = std::chrono::steady_clock;

    void Report(const Sqlite3DO::CSQlite3Error& error);
    std::unique_lock<std::mutex> Enter() const;
    void ExecuteInTime(const std::string& sql, const Values& values = {}, Sqlite3DO::CSQLite3Recordset* rows = nullptr);
    bool Run(const std::string& sql, const Values& values, Sqlite3DO::CSQLite3Recordset* rows);
    bool EndTransaction();

    const std::string m_name;
    mutable std::mutex m_mutex;
    mutable std::condition_variable m_turn;
    mutable std::uint64_t m_arrived = 0;
    mutable std::uint64_t m_admitted = 0;
    std::unique_ptr<Sqlite3DO::CDatabase> m_database;
    std::thread::id m_transactionThread;
    int m_transactionDepth = 0;
    bool m_transactionFailed = false;
    Clock::time_point m_endOfDeed; // that has waited in vain for another program
    int m_reason = 0; // of the last failure: the transaction that it undoes fails for the same
    std::atomic<bool> m_hasFailedQuery = false;
};

} // namespace sentrel
