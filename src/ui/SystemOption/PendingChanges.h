#pragma once

#include <functional>
#include <vector>

namespace Sentrel {

// What a setter of a settings store has changed acts at once, saved or not. So changes go through this object, which
// takes back all that were not saved when it ends.
class CPendingChanges {
public:
    CPendingChanges() = default;
    CPendingChanges(const CPendingChanges&) = delete;
    CPendingChanges& operator=(const CPendingChanges&) = delete;
    ~CPendingChanges()
    {
        for (auto undo = m_undo.rbegin(); undo != m_undo.rend(); ++undo)
            (*undo)();
    }

    // False when the store refuses the value. The keys tell which of several values is meant.
    template <class Store, class Getter, class Setter, class Value, class... Keys>
    bool Set(Store& store, Getter get, Setter set, const Value& value, Keys... keys)
    {
        const auto before = (store.*get)(keys...);
        if (!(store.*set)(keys..., value))
            return false;
        m_undo.push_back([=, &store] { (store.*set)(keys..., before); });
        return true;
    }

    template <class Store> bool Save(Store& store)
    {
        if (!store.Save())
            return false;
        m_undo.clear();
        return true;
    }

private:
    std::vector<std::function<void()>> m_undo;
};

} // namespace Sentrel
