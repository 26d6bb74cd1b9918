#pragma once

#include "platform/talviksdk/site/Device.h"

#include <condition_variable>
#include <functional>
#include <map>
#include <mutex>
#include <shared_mutex>
#include <thread>

namespace site {

// Runs work in the order in which it falls due. What is still waiting when the thread ends is dropped.
class EventThread {
public:
    EventThread();
    ~EventThread();

    void Post(std::function<void()> work, Clock::duration delay = {});

private:
    void Run();

    std::mutex m_mutex;
    std::condition_variable m_changed;
    std::multimap<Clock::time_point, std::function<void()>> m_work;
    bool m_ending = false;
    std::thread m_thread;
};

// A function that the client has registered. Calls run at the same time; Set waits until none runs. New calls queue
// behind a waiting Set, or a steady stream of them could hold it up for ever.
template <class Function> class Callback {
public:
    explicit Callback(Function function = nullptr, void* user = nullptr)
        : m_function(function)
        , m_user(user)
    {
    }

    void Set(Function function, void* user)
    {
        const std::lock_guard turn(m_turn);
        const std::unique_lock running(m_running);
        m_function = function;
        m_user = user;
    }

    template <class... Arguments> void Call(Arguments... arguments)
    {
        std::unique_lock turn(m_turn);
        const std::shared_lock running(m_running);
        turn.unlock();
        if (m_function)
            m_function(arguments..., m_user);
    }

private:
    std::mutex m_turn;
    std::shared_mutex m_running;
    Function m_function;
    void* m_user;
};

} // namespace site
