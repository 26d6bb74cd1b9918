/*
 * Runs jobs in lines, one for each plug-in, channel and lane, and each line on its own thread. An
 * entry in the shared map means that a thread serves the line, so Post starts one only for a new
 * entry and WaitUntilDone waits for an empty map.
 */
#include "SentrelPlayWindow/ptz/PTZCommandQueue.h"

#include "api/Groups.h"
#include "platform/media/WorkThread.h"

#include <condition_variable>
#include <map>

struct CPTZCommandQueue::Lines {
    static Lines& Get()
    {
        static Lines lines;
        return lines;
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::map<Key, std::multimap<Clock::time_point, Job>> jobs; // an entry for each running thread
};

CPTZCommandQueue::CPTZCommandQueue(const sentrel::ICamera& camera)
    : m_pluginId(camera.GetPID())
    , m_channelId(camera.GetChannelID())
{
}

void CPTZCommandQueue::Post(Lane lane, Job job, Clock::duration delay) const
{
    const Key key(m_pluginId, m_channelId, lane);
    Lines& lines = Lines::Get();
    std::unique_lock lock(lines.mutex);
    const auto [line, isNew] = lines.jobs.try_emplace(key);
    // Sorted by due time. A job posted at 0 ms with a delay of 200 runs after one posted at 50
    // without a delay.
    line->second.emplace(Clock::now() + delay, std::move(job));
    lines.changed.notify_all();
    lock.unlock();
    if (isNew) // it is left to end by itself
        const media::CWorkThread thread([key](const std::stop_token&) { Serve(key); }, {});
}

void CPTZCommandQueue::Serve(const Key& key)
{
    Lines& lines = Lines::Get();
    std::unique_lock lock(lines.mutex);
    auto& line = lines.jobs.at(key);
    while (!line.empty()) {
        if (const Clock::time_point due = line.begin()->first; due > Clock::now()) {
            lines.changed.wait_until(lock, due);
            continue;
        }
        const auto next = line.extract(line.begin());
        lock.unlock();
        // Runs without the lock, so that a job can post others.
        next.mapped()();
        lock.lock();
    }
    // Happens under the same lock as the check for emptiness, so a job posted meanwhile can't be
    // left without a thread.
    lines.jobs.erase(key);
    lines.changed.notify_all();
}

bool CPTZCommandQueue::WaitUntilDone(Clock::duration patience)
{
    Lines& lines = Lines::Get();
    std::unique_lock lock(lines.mutex);
    return lines.changed.wait_for(lock, patience, [&] { return lines.jobs.empty(); });
}
