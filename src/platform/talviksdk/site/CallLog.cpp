/*
 * Keeps numbered lines in memory, where Find searches them, and copies each new one to the log
 * file while that is open. Every method takes the log's own mutex, so the site's lock isn't needed
 * here. The numbers go on after Clear.
 */
#include "platform/talviksdk/site/CallLog.h"

#include <QDateTime>
#include <QDir>

#include <algorithm>

namespace site {

static constexpr std::size_t Longest = 20000;
static constexpr int FilesToKeep = 10;

void CallLog::Add(const std::string& line)
{
    const std::lock_guard lock(m_mutex);
    m_lines.push_back(std::to_string(++m_count) + " " + line);
    // Drops the oldest line: once number 20001 is added, the lines start at number 2.
    if (m_lines.size() > Longest)
        m_lines.pop_front();
    if (m_file.isOpen()) {
        const QString time = QDateTime::currentDateTime().toString("yyyy-MM-dd HH:mm:ss.zzz ");
        m_file.write(time.toUtf8() + QByteArray::fromStdString(m_lines.back()) + '\n');
        m_file.flush();
    }
}

void CallLog::Clear()
{
    const std::lock_guard lock(m_mutex);
    m_lines.clear();
}

std::string CallLog::Find(const std::vector<std::string>& words) const
{
    const std::lock_guard lock(m_mutex);
    std::string found;
    for (const std::string& line : m_lines) {
        // Blanks around line and word let only whole words match: "102" doesn't find "1025". An
        // empty list of words finds every line.
        const std::string spaced = " " + line + " ";
        const auto holds = [&](const std::string& word) { return spaced.find(" " + word + " ") != std::string::npos; };
        if (std::all_of(words.begin(), words.end(), holds))
            found += line + "\n";
    }
    return found;
}

bool CallLog::StartFile(const QString& folder, bool keepTen)
{
    const std::lock_guard lock(m_mutex);
    if (m_file.isOpen())
        return true;
    QDir directory(folder);
    if (!directory.mkpath("."))
        return false;
    // The names sort by time.
    m_file.setFileName(
        directory.filePath("talviksdk_" + QDateTime::currentDateTime().toString("yyyyMMdd_HHmmss_zzz") + ".log"));
    if (!m_file.open(QIODevice::WriteOnly | QIODevice::Append))
        return false;
    // The new file is already in the list and counts as one of the ten; with twelve, the first two
    // go.
    QStringList files = directory.entryList({"talviksdk_*.log"}, QDir::Files, QDir::Name);
    while (keepTen && files.size() > FilesToKeep)
        directory.remove(files.takeFirst());
    return true;
}

void CallLog::StopFile()
{
    const std::lock_guard lock(m_mutex);
    m_file.close();
}

} // namespace site
