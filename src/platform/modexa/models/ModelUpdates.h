#pragma once

#include <QObject>
#include <QPointer>

#include <deque>
#include <functional>
#include <mutex>

namespace Modexa {

// Runs the updates of all models on the GUI thread, each to its end before the next begins.
//
// A view that loses its current row chooses another one, and its page may then run an event loop until the device has
// answered. An update that came in between would change the same rows, or delete the very model that removes them.
//
// After many updates the window gets a turn, and then the others go on.
class CModelUpdates : public QObject {
public:
    // Any thread. Nothing happens when the receiver is gone by then.
    static void Post(QObject& receiver, std::function<void()> update);
    static bool AreInterrupted(); // by a turn of the window. GUI thread

protected:
    void customEvent(QEvent* event) override; // updates wait
    void timerEvent(QTimerEvent* event) override; // the window has had its turn

private:
    struct Update {
        QPointer<QObject> Receiver;
        std::function<void()> Run;
    };

    bool Take(Update& update);
    void RunSome();

    std::mutex m_mutex;
    std::deque<Update> m_waiting;
    bool m_running = false; // of the GUI thread
    bool m_resting = false; // the same
};

} // namespace Modexa
