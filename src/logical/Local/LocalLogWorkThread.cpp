#include "logical/Local/LocalLogWorkThread.h"

#include "logical/Local/LocalDatabase.h"

namespace sentrel {

// A transaction costs more than hundreds of rows, but everybody else waits for the database until it ends.
static constexpr std::size_t MaxBatch = 1000;

// Another program may hold the database, a backup or a viewer. Each attempt waits some seconds for it.
static constexpr int MaxAttempts = 5;

void CLocalLogWorkThread::Write(std::function<void()> statement)
{
    PostTask([this, statement = std::move(statement)]() mutable {
        m_batch.push_back(std::move(statement));
        if (GetWorkTaskCount() == 0 || m_batch.size() == MaxBatch)
            WriteBatch();
    });
}

void CLocalLogWorkThread::WriteBatch()
{
    bool written = false;
    for (int attempt = 0; attempt < MaxAttempts && !written; ++attempt) {
        LocalDatabase().BeginTransaction();
        for (const auto& statement : m_batch)
            statement();
        written = LocalDatabase().Commit();
    }
    m_batch.clear();
}

} // namespace sentrel
