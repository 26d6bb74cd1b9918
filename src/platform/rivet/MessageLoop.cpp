/*
 * Runs posted work on one thread for each loop. The posting methods all go through Post, which
 * queues a task under m_mutex and wakes the thread; RunTasks gets it from TakeTask and runs it
 * without the lock, so a task may post others. m_startStopMutex keeps Start and Stop apart and is
 * taken before m_mutex.
 */
#include "platform/rivet/MessageLoop.h"

#include <system_error>
#include <utility>

namespace Rivet {

namespace {

class CFunctionTask : public CTask {
public:
    explicit CFunctionTask(std::function<void()> work)
        : m_work(std::move(work))
    {
    }
    void Run() override { m_work(); }

private:
    std::function<void()> m_work;
};

} // namespace

CMessageLoopWorkThread::~CMessageLoopWorkThread()
{
    // Destroying a std::thread that was not joined would terminate the program.
    Stop();
}

bool CMessageLoopWorkThread::Start()
{
    const std::scoped_lock startStop(m_startStopMutex);
    // The thread stays joinable until Stop has joined it, so this tells whether the loop was
    // started.
    if (m_thread.joinable())
        return true;
    // Held until it is open, or the new thread would find it closed and end.
    const std::scoped_lock lock(m_mutex);
    try {
        m_thread = std::thread(&CMessageLoopWorkThread::RunTasks, this);
    } catch (const std::system_error&) {
        return false;
    }
    m_open = true;
    return true;
}

void CMessageLoopWorkThread::Stop()
{
    const std::scoped_lock startStop(m_startStopMutex);
    if (!m_thread.joinable())
        return;
    {
        const std::scoped_lock lock(m_mutex);
        // Changed under the lock, or the thread could miss it between testing its condition and
        // falling asleep. The lock is gone before the join, because the thread needs it to take
        // the remaining tasks.
        m_open = false;
    }
    m_changed.notify_one();
    m_thread.join();
}

bool CMessageLoopWorkThread::PostTask(CTask* task)
{
    return Post(std::unique_ptr<CTask>(task), Place::Back);
}

bool CMessageLoopWorkThread::PostTask(std::function<void()> work)
{
    return Post(std::make_unique<CFunctionTask>(std::move(work)), Place::Back);
}

bool CMessageLoopWorkThread::PostPriorityTask(CTask* task)
{
    return Post(std::unique_ptr<CTask>(task), Place::Front);
}

int CMessageLoopWorkThread::GetWorkTaskCount() const
{
    const std::scoped_lock lock(m_mutex);
    return int(m_tasks.size());
}

// A refused task is deleted after the lock is gone: its destructor may post.
bool CMessageLoopWorkThread::Post(std::unique_ptr<CTask> task, Place place)
{
    {
        const std::scoped_lock lock(m_mutex);
        // Null is refused, because RunTasks takes a null task as the sign to end.
        if (!m_open || !task)
            return false;
        if (place == Place::Front)
            m_tasks.push_front(std::move(task));
        else
            m_tasks.push_back(std::move(task));
    }
    m_changed.notify_one();
    return true;
}

std::unique_ptr<CTask> CMessageLoopWorkThread::TakeTask()
{
    std::unique_lock lock(m_mutex);
    m_changed.wait(lock, [this] { return !m_tasks.empty() || !m_open; });
    // Waiting tasks are handed out even after the loop has closed; null comes only when it is
    // closed and empty.
    if (m_tasks.empty())
        return nullptr;
    std::unique_ptr<CTask> task = std::move(m_tasks.front());
    m_tasks.pop_front();
    return task;
}

void CMessageLoopWorkThread::RunTasks()
{
    // The task is deleted at the end of each pass, before the wait for the next one.
    while (const std::unique_ptr<CTask> task = TakeTask())
        task->Run();
}

template <> CMessageLoopForNotify* CSingleton<CMessageLoopForNotify>::Instance()
{
    static auto* const loop = new CMessageLoopForNotify;
    return loop;
}

template <> CMessageLoopForNetSDK* CSingleton<CMessageLoopForNetSDK>::Instance()
{
    static auto* const loop = new CMessageLoopForNetSDK;
    return loop;
}

} // namespace Rivet
