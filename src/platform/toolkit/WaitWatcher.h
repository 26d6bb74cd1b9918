#pragma once

#include <QString>

#include <concepts>
#include <functional>
#include <optional>

class QWidget;

namespace SentrelGUIToolkit {

class CWaitWatcher {
public:
    // Runs the work on a thread of its own under a wait dialog and returns what it has returned. Events go on
    // meanwhile, so the work gets copies and touches no widget or model. Its last error is the caller's afterwards,
    // and its exception comes out here.
    template <std::invocable Work> static auto RunAndWait(Work work, QWidget* parent, const QString& text)
    {
        if constexpr (std::is_void_v<std::invoke_result_t<Work>>) {
            Run(std::ref(work), parent, {}, text);
        } else {
            std::optional<std::invoke_result_t<Work>> result;
            Run([&] { result.emplace(work()); }, parent, {}, text);
            return std::move(*result);
        }
    }

    template <class T, class B>
    static void RunAndWait(
        T* receiver, void (B::*member)(), QWidget* parent, const QString& animation, const QString& text)
    {
        Run([receiver, member] { (receiver->*member)(); }, parent, animation, text);
    }

private:
    static void Run(const std::function<void()>& work, QWidget* parent, const QString& animation, const QString& text);
};

} // namespace SentrelGUIToolkit
