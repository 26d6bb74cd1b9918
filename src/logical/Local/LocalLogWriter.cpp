/*
 * Queues statements under a mutex and runs them in order on its own thread, each batch in one
 * transaction that is repeated until it commits or Stop ends the attempts. While m_isWriting is
 * set, a task is posted or running that will empty the queue, so Write posts no second one. Lost
 * rows are counted in m_lostRows, which goes to the listener or, at the stop, into a file for the
 * next start.
 */
#include "logical/Local/LocalLogWriter.h"

#include "logical/Local/LocalDatabase.h"
#include "platform/rivet/Log.h"
#include "platform/toolkit/Paths.h"

#include <algorithm>

namespace sentrel {

// A transaction costs more than hundreds of rows, but everybody else waits for the database until it ends.
static constexpr std::size_t MaxBatch = 1000;
static constexpr std::size_t BurstBatch = 100;
static constexpr auto PauseBetweenAttempts = std::chrono::seconds(1);

// Holds the number of lost rows that nobody was there to be told.
static QString LossFile()
{
    return SentrelGUIToolkit::GetTargetPathFile("Local.lost");
}

// On a failed commit the batch stays whole and can run again from its first entry, so statements
// must bear being repeated.
bool CLocalLogWriter::WriteBatch(const std::vector<Entry>& batch)
{
    LocalDatabase().BeginTransaction();
    for (const Entry& entry : batch)
        entry.Run();
    if (!LocalDatabase().Commit())
        return false;
    // Only now are the rows in the database, and only now may a callback drop a file's note.
    for (const Entry& entry : batch) {
        if (entry.Written)
            entry.Written();
    }
    return true;
}

CLocalLogWriter::CLocalLogWriter(std::size_t mostWaiting)
    : m_mostWaiting(mostWaiting)
{
}

bool CLocalLogWriter::Start()
{
    const std::scoped_lock lock(m_mutex);
    m_isStopping = m_isLastAttempt = false;
    // Added to the count, then removed from the disk, so that one loss is not reported at two
    // starts.
    m_lostRows += SentrelGUIToolkit::CFile::ReadAll(LossFile()).toULongLong();
    QFile::remove(LossFile());
    if (!CMessageLoopWorkThread::Start())
        return false;
    if (!m_waiting.empty() && !m_isWriting) // they came while the thread did not run
        m_isWriting = PostTask([this] { WriteWaiting(); });
    return true;
}

void CLocalLogWriter::Stop()
{
    std::unique_lock lock(m_mutex);
    m_isStopping = true;
    m_stopping.notify_all();
    // The thread needs this mutex to finish its work, so it must be free while the base class
    // stops it.
    lock.unlock();
    CMessageLoopWorkThread::Stop();

    lock.lock();
    // What the listener has not been told. A second Stop finds 0 and leaves the file alone.
    const std::size_t lost = std::exchange(m_lostRows, 0);
    if (lost == 0)
        return;
    RIVET_LOG(Error, "[LocalLog]", "%zu log rows could not be written.", lost);
    if (QFile file(LossFile()); file.open(QIODevice::WriteOnly))
        file.write(QByteArray::number(quint64(lost)));
}

void CLocalLogWriter::Write(Statement statement, std::function<void()> written)
{
    const std::scoped_lock lock(m_mutex);
    if (m_waiting.size() >= m_mostWaiting) {
        // A full queue turns the entry away. It counts as lost only without a callback: one with a
        // callback is a file whose note is still on the disk.
        m_lostRows += !written;
        return;
    }
    m_waiting.push_back({std::move(statement), std::move(written)});
    // When nothing could be posted, m_isWriting stays false and the entry waits for Start.
    m_isWriting = m_isWriting || PostTask([this] { WriteWaiting(); });
}

void CLocalLogWriter::SetListener(const Listener& listener)
{
    const std::scoped_lock lock(m_mutex);
    m_listener = listener;
    // Posted, since Tell locks the mutex that is held here.
    PostTask([this] { Tell(false); }); // what the last run has lost
}

void CLocalLogWriter::WriteWaiting()
{
    std::vector<Entry> batch;
    while (TakeBatch(batch)) {
        while (!WriteBatch(batch)) {
            // Reached after a failed commit. False means that the last attempt has been made.
            if (!WaitForNextAttempt())
                return LoseAll(batch);
        }
        Tell(false);
        if (batch.size() >= BurstBatch) // else the pages of a burst stay in the database's cache for good
            LocalDatabase().Execute("PRAGMA shrink_memory");
    }
}

void CLocalLogWriter::LoseAll(const std::vector<Entry>& batch)
{
    const auto isLost = [](const Entry& entry) { return !entry.Written; };
    const std::scoped_lock lock(m_mutex);
    // Counts both the batch that failed and what is still queued behind it.
    m_lostRows += std::size_t(std::ranges::count_if(batch, isLost) + std::ranges::count_if(m_waiting, isLost));
    m_waiting.clear();
    m_isWriting = false;
}

bool CLocalLogWriter::TakeBatch(std::vector<Entry>& batch)
{
    batch.clear();
    const std::scoped_lock lock(m_mutex);
    // With 2500 entries waiting, three calls take 1000, 1000 and 500.
    for (; !m_waiting.empty() && batch.size() < MaxBatch; m_waiting.pop_front())
        batch.push_back(std::move(m_waiting.front()));
    // Set under the lock that found the queue empty. Otherwise a Write in between would take the
    // task for running, and its entry would be left lying.
    m_isWriting = !batch.empty();
    return m_isWriting;
}

// The wish to stop cuts one pause short, and leaves no further one.
bool CLocalLogWriter::WaitForNextAttempt()
{
    Tell(true);
    std::unique_lock lock(m_mutex);
    if (m_isLastAttempt)
        return false;
    // False after a full second without a wish to stop, true as soon as there is one. The caller
    // then tries once more, and the next call here returns false.
    m_isLastAttempt = m_stopping.wait_for(lock, PauseBetweenAttempts, [this] { return m_isStopping; });
    return true;
}

void CLocalLogWriter::Tell(bool isBlocked)
{
    std::unique_lock lock(m_mutex);
    // During a block a loss is told once, and further lost rows add up until the block ends.
    const bool isNewLoss = m_lostRows > 0 && !(isBlocked && m_isLossTold);
    // Silent when nothing has changed. Once stopping, the count is left for Stop to save.
    if (!m_listener || m_isStopping || (isBlocked == m_isBlockTold && !isNewLoss))
        return;
    const LogTrouble trouble{isBlocked, std::exchange(m_lostRows, 0)};
    m_isBlockTold = isBlocked;
    m_isLossTold = isBlocked && trouble.LostRows > 0;
    const Listener listener = m_listener;
    // The listener runs without the lock, so it may call Write or SetListener itself.
    lock.unlock();
    if (trouble.LostRows > 0)
        RIVET_LOG(Error, "[LocalLog]", "%zu log rows could not be written.", trouble.LostRows);
    listener(trouble);
}

} // namespace sentrel
