#include "logical/Local/LocalLogWorkThread.h"

#include "logical/Local/LocalDatabase.h"

namespace sentrel {

// A transaction costs more than hundreds of rows, but everybody else waits for the database until it ends.
static constexpr int s_waitingForBatch = 20;
static constexpr int s_maxRowsOfBatch = 1000;

void CLocalLogWorkThread::Write(std::function<void()> statement)
{
    PostTask([this, statement = std::move(statement)] {
        OpenBatch();
        statement();
        CloseBatch();
    });
}

void CLocalLogWorkThread::OpenBatch()
{
    if (m_rowsOfBatch > 0)
        return;
    const int waiting = GetWorkTaskCount();
    if (waiting > s_waitingForBatch) {
        m_rowsOfBatch = std::min(waiting + 1, s_maxRowsOfBatch);
        LocalDatabase().BeginTransaction();
    }
}

void CLocalLogWorkThread::CloseBatch()
{
    if (m_rowsOfBatch > 0 && --m_rowsOfBatch == 0)
        LocalDatabase().Commit();
}

} // namespace sentrel
