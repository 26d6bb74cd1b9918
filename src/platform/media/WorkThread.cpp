#include "platform/media/WorkThread.h"

#include <QCoreApplication>

#include <condition_variable>
#include <thread>

namespace media {

struct CWorkThread::Entry {
    std::stop_source stop;
    std::thread thread;
    bool done = false;
};

struct CWorkThread::Registry {
    // Never deleted: owners may live until the end.
    static Registry& Get()
    {
        static Registry* const registry = [] {
            qAddPostRoutine([] { // a thread that paints must not outlive the application
                EndAll();
                if (!Get().hanging.empty()) // all is saved, and they would use what goes next
                    std::_Exit(EXIT_SUCCESS);
            });
            return new Registry;
        }();
        return *registry;
    }

    // Under the lock. A thread that is done needs it no more.
    void JoinDone()
    {
        std::erase_if(entries, [](const std::shared_ptr<Entry>& entry) {
            if (entry->done)
                entry->thread.join();
            return entry->done;
        });
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::vector<std::shared_ptr<Entry>> entries;
    std::vector<std::shared_ptr<Entry>> hanging; // in a read from a network folder that is away
};

CWorkThread::CWorkThread(Work work, std::chrono::milliseconds patience)
    : m_entry(std::make_shared<Entry>())
    , m_patience(patience)
{
    Registry& registry = Registry::Get();
    const std::scoped_lock lock(registry.mutex);
    m_entry->thread = std::thread([&registry, entry = m_entry.get(), work = std::move(work)]() mutable {
        work(entry->stop.get_token());
        work = nullptr; // what it holds may be slow to close
        const std::scoped_lock doneLock(registry.mutex);
        entry->done = true;
        registry.changed.notify_all();
    });
    registry.entries.push_back(m_entry);
}

CWorkThread::~CWorkThread()
{
    m_entry->stop.request_stop();
    Registry& registry = Registry::Get();
    std::unique_lock lock(registry.mutex);
    registry.changed.wait_for(lock, m_patience, [this] { return m_entry->done; });
    registry.JoinDone();
}

void CWorkThread::EndAll()
{
    constexpr std::chrono::seconds LongestDeviceCall(40);
    const auto end = std::chrono::steady_clock::now() + LongestDeviceCall;
    Registry& registry = Registry::Get();
    std::unique_lock lock(registry.mutex);
    while (!registry.entries.empty()) {
        const std::shared_ptr<Entry> entry = registry.entries.front();
        lock.unlock();
        entry->stop.request_stop();
        lock.lock();
        if (!registry.changed.wait_until(lock, end, [&] { return entry->done; })) {
            entry->thread.detach();
            registry.hanging.push_back(entry);
            std::erase(registry.entries, entry);
        }
        registry.JoinDone();
    }
}

int CWorkThread::CountRunning()
{
    Registry& registry = Registry::Get();
    const std::scoped_lock lock(registry.mutex);
    return int(std::ranges::count_if(registry.entries, [](const auto& entry) { return !entry->done; }));
}

} // namespace media
