#pragma once

#include <QFile>
#include <QString>

#include <deque>
#include <mutex>
#include <string>
#include <vector>

namespace site {

// The last calls that devices have answered, one line each; also written to a file while that is switched on.
class CallLog {
public:
    // The line's number comes before it.
    void Add(const std::string& line);
    void Clear();
    // The lines that hold all these words.
    std::string Find(const std::vector<std::string>& words) const;

    bool StartFile(const QString& folder, bool keepTen);
    void StopFile();

private:
    mutable std::mutex m_mutex;
    std::deque<std::string> m_lines;
    std::uint64_t m_count = 0;
    QFile m_file;
};

} // namespace site
