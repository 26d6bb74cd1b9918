#pragma once

#include "platform/rivet/Singleton.h"

#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <thread>

namespace Rivet {

class CTask {
public:
    virtual ~CTask() = default;
    virtual void Run() = 0;
};

// One thread that runs the tasks posted to it, one at a time and in order.
class CMessageLoopWorkThread {
public:
    CMessageLoopWorkThread() = default;
    virtual ~CMessageLoopWorkThread();
    CMessageLoopWorkThread(const CMessageLoopWorkThread&) = delete;
    CMessageLoopWorkThread& operator=(const CMessageLoopWorkThread&) = delete;

    // True when the thread runs, also when it ran already.
    bool Start();

    // Takes no more tasks, runs those that wait and returns when the thread has ended.
    // The caller is no task of this loop and holds no lock that a task takes.
    void Stop();

    // The task belongs to the loop from now on and is deleted right after its run.
    // False when the loop doesn't run; the task is then deleted at once.
    bool PostTask(CTask* task);
    bool PostTask(std::function<void()> work);

    // The same, ahead of all waiting tasks.
    bool PostPriorityTask(CTask* task);

    // How many tasks wait, without the running one.
    int GetWorkTaskCount() const;

private:
    enum class Place { Front, Back };

    bool Post(std::unique_ptr<CTask> task, Place place);
    std::unique_ptr<CTask> TakeTask();
    void RunTasks();

    std::mutex m_startStopMutex;
    std::thread m_thread;

    mutable std::mutex m_mutex;
    std::condition_variable m_changed;
    std::deque<std::unique_ptr<CTask>> m_tasks;
    bool m_open = false;
};

// Observers are called here and nowhere else. Nothing on this loop may wait for the GUI thread, which waits for it.
class CMessageLoopForNotify : public CMessageLoopWorkThread { };

// Calls of the device SDK that may take long and have no thread of their own.
class CMessageLoopForNetSDK : public CMessageLoopWorkThread { };

// Never deleted, so that destructors can post until the end.
template <> CMessageLoopForNotify* CSingleton<CMessageLoopForNotify>::Instance();
template <> CMessageLoopForNetSDK* CSingleton<CMessageLoopForNetSDK>::Instance();

} // namespace Rivet
