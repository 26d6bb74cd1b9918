#include "platform/common/BaseDBConn.h"

#include "api/GuiThread.h"
#include "platform/common/Refuse.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Paths.h"

#include <sqlite3.h>

#include <utility>

namespace sentrel {

using namespace std::chrono_literals;

static constexpr auto SameDeed = 1s;

QString CBaseDBConn::GetDamageMark(const QString& name)
{
    return SentrelGUIToolkit::GetTargetPathFile("maintain/" + name + ".suspect");
}

void CBaseDBConn::Report(const Sqlite3DO::CSQlite3Error& error)
{
    RIVET_LOG(Fatal, "[Database]", "data base error, error code: %d, error message: %s", error.GetCode(), error.what());
    m_reason = error.IsDiskFull() ? ErrorNo::DiskFull : ErrorNo::DatabaseRefused;
    Refuse(m_reason);
    if (error.IsDamage())
        QFile(GetDamageMark(QString::fromStdString(m_name))).open(QIODevice::WriteOnly);
}

CBaseDBConn::CBaseDBConn(const std::string& name)
    : m_name(name)
{
    try {
        const QString path = SentrelGUIToolkit::GetTargetPathFile(QString::fromStdString(name));
        m_database = std::make_unique<Sqlite3DO::CDatabase>(path.toStdString());
        m_database->Execute("PRAGMA foreign_keys=ON");
        // Each commit is on the disk when it returns, and then the file is whole without any other beside it.
        Sqlite3DO::CSQLite3Recordset mode;
        m_database->Execute("PRAGMA synchronous=FULL");
        m_database->Execute("PRAGMA journal_mode=TRUNCATE", {}, &mode);
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        Report(error);
    }
}

CBaseDBConn::~CBaseDBConn()
{
    Close();
}

bool CBaseDBConn::Execute(const std::string& sql, const Values& values)
{
    return Run(sql, values, nullptr);
}

bool CBaseDBConn::Execute(const std::string& sql, Sqlite3DO::CSQLite3Recordset& rows, const Values& values)
{
    return Run(sql, values, &rows);
}

int CBaseDBConn::GetLastInsertID()
{
    const auto lock = Enter();
    const std::int64_t id = m_database ? m_database->GetLastInsertID() : 0;
    if (std::in_range<int>(id))
        return int(id);
    m_transactionFailed = true;
    return 0;
}

// Waits while another thread's transaction is open. In the order of arrival: a thread that begins one transaction after
// the other would keep the rest out.
std::unique_lock<std::mutex> CBaseDBConn::Enter() const
{
    std::unique_lock lock(m_mutex);
    if (m_transactionDepth > 0 && m_transactionThread == std::this_thread::get_id())
        return lock;
    const std::uint64_t place = m_arrived++;
    m_turn.wait(lock, [&] { return m_transactionDepth == 0 && m_admitted == place; });
    ++m_admitted;
    m_turn.notify_all();
    return lock;
}

// One click may change many things, each with a statement of its own. The window stands still for the first one that
// waits in vain for another program. What the GUI thread tries right after that fails at once.
void CBaseDBConn::ExecuteInTime(const std::string& sql, const Values& values, Sqlite3DO::CSQLite3Recordset* rows)
{
    const bool isSameDeed = m_endOfDeed != Clock::time_point() && IsGuiThread() && Clock::now() < m_endOfDeed;
    m_database->SetLongestWait(isSameDeed ? 0ms : Sqlite3DO::CDatabase::UsualWait);
    try {
        m_database->Execute(sql, values, rows);
        // While the other program only reads, queries and the begin of a change succeed as well.
        if (!rows && !m_database->IsInTransaction())
            m_endOfDeed = {};
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        if (error.IsHeld())
            m_endOfDeed = Clock::now() + SameDeed;
        throw;
    }
}

bool CBaseDBConn::Run(const std::string& sql, const Values& values, Sqlite3DO::CSQLite3Recordset* rows)
{
    const auto lock = Enter();
    try {
        if (rows)
            *rows = {};
        if (!m_database)
            throw Sqlite3DO::CSQlite3Error(SQLITE_CANTOPEN, "the database is not open");
        // SQLite itself ends a transaction after some errors, which have been reported. What follows would then be
        // stored without the rest.
        if (m_transactionDepth > 0 && !m_database->IsInTransaction()) {
            m_transactionFailed = true;
            return Refuse(m_reason);
        }
        ExecuteInTime(sql, values, rows);
        return true;
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        m_transactionFailed = m_transactionDepth > 0;
        m_hasFailedQuery = m_hasFailedQuery || rows;
        Report(error);
        return false;
    }
}

void CBaseDBConn::BeginTransaction()
{
    const auto lock = Enter();
    if (m_transactionDepth++ > 0)
        return;
    m_transactionThread = std::this_thread::get_id();
    m_transactionFailed = false;
    m_reason = ErrorNo::DatabaseRefused;
    try {
        if (m_database)
            ExecuteInTime("begin immediate;");
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        m_transactionFailed = true;
        Report(error);
    }
}

bool CBaseDBConn::Commit()
{
    const auto lock = Enter();
    if (m_transactionDepth == 0)
        return Refuse(ErrorNo::DatabaseRefused);
    if (m_transactionDepth > 1) {
        --m_transactionDepth;
        return !m_transactionFailed;
    }
    return EndTransaction();
}

void CBaseDBConn::FailTransaction()
{
    const auto lock = Enter();
    m_transactionFailed = true;
}

bool CBaseDBConn::EndTransaction()
{
    bool committed = false;
    try {
        if (m_database && !m_transactionFailed) {
            ExecuteInTime("commit");
            committed = true;
        }
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        Report(error);
    }
    try {
        if (m_database && m_database->IsInTransaction())
            m_database->Execute("rollback");
    } catch (const Sqlite3DO::CSQlite3Error& error) {
        Report(error);
    }
    if (!committed)
        Refuse(m_reason);
    m_transactionDepth = 0;
    m_turn.notify_all();
    return committed;
}

// Doesn't wait for an open transaction: its thread may have ended without a commit.
void CBaseDBConn::Close()
{
    const std::scoped_lock lock(m_mutex);
    if (m_transactionDepth > 0)
        EndTransaction();
    m_database.reset();
}

} // namespace sentrel
