#pragma once

#include "platform/migrale/LeftOutRows.h"

#include <string>
#include <vector>

namespace Migrale {

// What every conversion does. For each table that both files have, named <prefix><table> in the source, the target's
// rows give way to the source's, in the columns that both have. The counters that keep a number from being given twice
// come along. A bad row is left out; any other failure leaves the target as it was. Paths are UTF-8.
class CTableCopy {
public:
    // The failure by which nothing is lost.
    static constexpr const char* NoDataMessage = "the file holds no data for this database";

    std::string GetLastErrorMsg() const { return m_error; }
    // After a failure: room, a lock or a right was missing, and the same may succeed another time.
    bool MayPass() const { return m_mayPass; }
    const std::vector<LeftOutRows>& GetLeftOutRows() const { return m_leftOut; }

protected:
    bool Copy(const std::string& source, const std::string& target, const std::string& prefix = {});
    // The same without a prefix; tables that only the target has go, so that nobody takes them for emptied ones.
    bool CopyAndDropOthers(const std::string& source, const std::string& target);

private:
    bool Run(const std::string& source, const std::string& target, const std::string& prefix, bool dropOthers);

    std::string m_error;
    bool m_mayPass = false;
    std::vector<LeftOutRows> m_leftOut;
};

// A whole copy of a database that others may be writing to at this moment. The target must not exist.
bool CopyDatabase(const std::string& source, const std::string& target, std::string& error);

} // namespace Migrale
