#pragma once

#include "platform/rivet/MessageLoop.h"

#include <vector>

namespace sentrel {

// Writes to the logs one after the other. What waits shares a transaction.
class CLocalLogWorkThread : public Rivet::CMessageLoopWorkThread {
public:
    ~CLocalLogWorkThread() override { Stop(); }

    // Never waits for the database. The statement may run again when its transaction has failed.
    void Write(std::function<void()> statement);

private:
    void WriteBatch();

    std::vector<std::function<void()>> m_batch; // of the thread itself
};

} // namespace sentrel
