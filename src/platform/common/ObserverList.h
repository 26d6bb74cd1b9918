#pragma once

#include "platform/rivet/MessageLoop.h"

#include <algorithm>
#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <type_traits>
#include <vector>

namespace sentrel {

// Observers are called on the Notify loop, in the order of registration. They never wait for the GUI thread.
template <class Observer> class CObserverList {
public:
    CObserverList() = default;
    ~CObserverList() { m_state->Remove(nullptr); }
    CObserverList(const CObserverList&) = delete;
    CObserverList& operator=(const CObserverList&) = delete;

    bool AddObserver(Observer* observer)
    {
        if (!observer)
            return false;
        const std::scoped_lock lock(m_state->mutex);
        m_state->entries.push_back({observer, ++m_state->registrations});
        return true;
    }

    // When this returns, the observer is not being called and never will be; only from inside its own call it returns
    // at once. The caller holds no lock that an observer takes.
    bool RemoveObserver(Observer* observer)
    {
        if (!observer)
            return false;
        m_state->Remove(observer);
        return true;
    }

    // Calls this member function of every observer with a copy of the value, later on the Notify loop. Never waits.
    // Observers that register after the post have already read the new state and are skipped.
    template <class Owner, class Param> void Post(void (Owner::*member)(Param), std::decay_t<Param> value)
    {
        Rivet::The<Rivet::CMessageLoopForNotify>().PostTask(
            [state = m_state, member, value = std::move(value), last = m_state->registrations.load()] {
                state->Call(last, [&](Observer* observer) { (observer->*member)(value); });
            });
    }

private:
    struct Entry {
        Observer* observer; // null: removed while the observers are being called
        std::uint64_t registration;
    };

    // Shared with the posted tasks, which may outlive the list.
    struct State {
        std::recursive_mutex mutex;
        std::vector<Entry> entries;
        std::atomic<std::uint64_t> registrations = 0;
        bool calling = false;

        // Null removes all.
        void Remove(const Observer* observer)
        {
            const std::scoped_lock lock(mutex);
            for (Entry& entry : entries) {
                if (!observer || entry.observer == observer)
                    entry.observer = nullptr;
            }
            Tidy();
        }

        template <class Function> void Call(std::uint64_t last, const Function& function)
        {
            const std::scoped_lock lock(mutex);
            calling = true;
            // By index: a call may add observers.
            for (std::size_t i = 0; i < entries.size() && entries[i].registration <= last; ++i) {
                if (Observer* observer = entries[i].observer)
                    function(observer);
            }
            calling = false;
            Tidy();
        }

        void Tidy()
        {
            if (!calling)
                std::erase_if(entries, [](const Entry& entry) { return !entry.observer; });
        }
    };

    const std::shared_ptr<State> m_state = std::make_shared<State>();
};

} // namespace sentrel
