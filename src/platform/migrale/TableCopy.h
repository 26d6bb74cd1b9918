#pragma once

#include <string>

namespace Migrale {

// What every conversion does. For each table that both files have, named <prefix><table> in the source, the target's
// rows give way to the source's, in the columns that both have. A failure leaves the target as it was.
// Paths are UTF-8.
class CTableCopy {
public:
    // The failure by which nothing is lost.
    static constexpr const char* NoDataMessage = "the file holds no data for this database";

    std::string GetLastErrorMsg() const { return m_error; }

protected:
    bool Copy(const std::string& source, const std::string& target, const std::string& prefix = {});
    // The same without a prefix; tables that only the target has go, so that nobody takes them for emptied ones.
    bool CopyAndDropOthers(const std::string& source, const std::string& target);

private:
    bool Run(const std::string& source, const std::string& target, const std::string& prefix, bool dropOthers);

    std::string m_error;
};

// A whole copy of a database that others may be writing to at this moment. The target must not exist.
bool CopyDatabase(const std::string& source, const std::string& target, std::string& error);

} // namespace Migrale
