#include "logical/Local/LocalLogWorkThread.h"

#include "logical/Local/LocalDatabase.h"

namespace sentrel {

// A transaction costs more than hundreds of rows, but everybody else waits for the database until it ends.
static constexpr std::size_t S_maxBatch = 1000;

// Another program may hold the database, a backup or a viewer. Each attempt waits some seconds for it.
static constexpr int S_maxAttempts = 5;

void CLocalLogWorkThread::Write(std::function<void()> statement)
{
    PostTask([this, statement = std::move(statement)]() mutable {
        m_batch.push_back(std::move(statement));
        if (GetWorkTaskCount() == 0 || m_batch.size() == S_maxBatch)
            WriteBatch();
    });
}

void CLocalLogWorkThread::WriteBatch()
{
    bool written = false;
    for (int attempt = 0; attempt < S_maxAttempts && !written; ++attempt) {
        LocalDatabase().BeginTransaction();
        for (const auto& statement : m_batch)
            statement();
        written = LocalDatabase().Commit();
    }
    m_batch.clear();
}

} // namespace sentrel
