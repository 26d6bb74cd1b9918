#pragma once

#include "platform/talviksdk/site/Commands.h"
#include "platform/talviksdk/TalvikSDK.h"

#include <QDir>
#include <QFile>
#include <QTest>

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <vector>

// The program's folder of this test.
inline std::string Home()
{
    return qgetenv("SENTREL_HOME").toStdString();
}

inline bool WriteSite(const QByteArray& xml)
{
    const QDir folder(QString::fromStdString(Home()) + "/site");
    QFile file(folder.filePath("site.xml"));
    return folder.mkpath(".") && file.open(QIODevice::WriteOnly) && file.write(xml) == xml.size();
}

inline bool OpenSite(const QByteArray& xml)
{
    return WriteSite(xml) && TALV_Init(Home());
}

inline int LogIn(const char* address, int board = 0)
{
    return TALV_Login(address, 8000, "admin", "secret", board);
}

// Carries out a command that must succeed and gives its answer.
inline std::string Run(const std::string& line)
{
    const site::Answer answer = site::Execute(line);
    if (!answer.ok)
        qWarning("%s: %s", line.c_str(), answer.text.c_str());
    return answer.ok ? answer.text : "failed";
}

// What callbacks have brought; a test waits for it.
template <class Item> class Mailbox {
public:
    void Put(Item item)
    {
        const std::lock_guard lock(m_mutex);
        m_items.push_back(std::move(item));
        m_changed.notify_all();
    }

    // The first items, as soon as there are that many.
    std::vector<Item> Take(std::size_t count)
    {
        std::unique_lock lock(m_mutex);
        m_changed.wait_for(lock, std::chrono::seconds(20), [&] { return m_items.size() >= count; });
        return std::exchange(m_items, {});
    }

private:
    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::vector<Item> m_items;
};
