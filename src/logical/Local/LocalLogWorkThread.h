#pragma once

#include "platform/rivet/MessageLoop.h"

namespace sentrel {

// Writes to the logs one after the other. When many wait, they share a transaction.
class CLocalLogWorkThread : public Rivet::CMessageLoopWorkThread {
public:
    ~CLocalLogWorkThread() override { Stop(); }

    // Never waits for the database.
    void Write(std::function<void()> statement);

private:
    void OpenBatch();
    void CloseBatch();

    int m_rowsOfBatch = 0; // that are still to be written; of the thread itself
};

} // namespace sentrel
