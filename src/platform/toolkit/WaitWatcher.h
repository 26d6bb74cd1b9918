#pragma once

#include <QString>

#include <functional>

class QWidget;

namespace SentrelGUIToolkit {

class CWaitWatcher {
public:
    // Runs the member on a worker thread under a wait dialog and returns when it has returned. Events go on
    // meanwhile. An exception of the member comes out here.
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
