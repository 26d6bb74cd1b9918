#pragma once

#include "api/Id.h"
#include "ui/LogSearch/BaseLogSearchThread.h"

// Finds the earliest rows of the client's alarm, operation and system logs, merged by time.
class CLogSearchThread : public CBaseLogSearchThread {
    Q_OBJECT

public:
    ~CLogSearchThread() override { StopAndWait(); }

    // Both times belong to the range. Only the rows of these users are found.
    void SetSearchParam(std::int64_t begin, std::int64_t end, const std::vector<sentrel::ID>& userIDs);

private:
    std::optional<ErrorMsg::Type> Search() override;
    std::optional<ErrorMsg::Type> MergeResults(OwnedLogRows& rows) const;

    std::int64_t m_begin = -1;
    std::int64_t m_end = -1;
    std::vector<sentrel::ID> m_userIDs;
};
