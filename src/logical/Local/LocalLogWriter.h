#pragma once

#include "platform/rivet/MessageLoop.h"

#include <vector>

namespace sentrel {

struct LogTrouble {
    bool IsBlocked = false; // the database takes no rows; they wait in memory
    std::size_t LostRows = 0; // not told before
};

// Writes to the logs one after the other. What waits shares a transaction, and what the database refuses waits on:
// another program may hold it, or the disk may be full.
class CLocalLogWriter : private Rivet::CMessageLoopWorkThread {
public:
    using Statement = std::function<void()>;
    using Listener = std::function<void(const LogTrouble&)>;

    explicit CLocalLogWriter(std::size_t mostWaiting = 100000); // some 40 MB of alarms
    ~CLocalLogWriter() override { Stop(); }

    using CMessageLoopWorkThread::PostTask; // for work that is tried only once
    bool Start();
    // Writes what waits. What the database still refuses is lost, and told after the next Start.
    void Stop();

    // Never waits for the database. The statement runs again when its transaction has failed. "Written" is called after
    // the transaction; a row that has one is kept by its caller until then, and not reported as lost.
    void Write(Statement statement, std::function<void()> written = nullptr);

    // Is told on the writer's thread when writing stops, when the first row is lost, and when writing goes on.
    void SetListener(const Listener& listener);

private:
    struct Entry {
        Statement Run;
        std::function<void()> Written;
    };

    static bool WriteBatch(const std::vector<Entry>& batch);
    void WriteWaiting();
    bool TakeBatch(std::vector<Entry>& batch);
    void LoseAll(const std::vector<Entry>& batch);
    bool WaitForNextAttempt();
    void Tell(bool isBlocked);

    const std::size_t m_mostWaiting;

    std::mutex m_mutex; // all below
    std::condition_variable m_stopping;
    std::deque<Entry> m_waiting;
    std::size_t m_lostRows = 0;
    bool m_isWriting = false; // a task is posted that takes all that waits
    bool m_isStopping = false;
    bool m_isLastAttempt = false;
    Listener m_listener;
    bool m_isBlockTold = false;
    bool m_isLossTold = false;
};

} // namespace sentrel
