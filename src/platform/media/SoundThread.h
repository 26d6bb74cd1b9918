#pragma once

#include <QThread>

#include <functional>

namespace media {

// The one thread that speaks to the sound system. That takes its time to answer, and a sound server that hangs never
// does. The thread begins with its first work and ends with the application. Called from the GUI thread.
class CSoundThread {
public:
    // The owner lives on the thread, and keeps what plays.
    using Work = std::function<void(QObject& owner)>;

    CSoundThread();

    static void Post(Work work);
    // Drops the work that waits. False when the thread does not come back: then it is left behind.
    static bool End();

private:
    QThread m_thread;
    QObject* const m_owner;
};

} // namespace media
