#pragma once

#include "platform/media/WorkThread.h"

#include <QCoreApplication>

#include <optional>

namespace media {

// Asks a device without waiting for it. GUI thread.
class CQuestion {
public:
    // The question runs on a thread of its own. Its answer is received on the GUI thread, unless the question has been
    // dropped, or another one asked, or this object deleted by then.
    template <class Question, class Receiver> void Ask(Question question, Receiver receiver)
    {
        const auto work = [this, question, receiver](const std::stop_token& stop) {
            const auto deliver = [this, stop, receiver, answer = question()] {
                if (stop.stop_requested())
                    return;
                Drop();
                receiver(answer);
            };
            QMetaObject::invokeMethod(QCoreApplication::instance(), deliver, Qt::QueuedConnection);
        };
        m_thread.emplace(work, std::chrono::milliseconds(0));
    }

    void Drop() { m_thread.reset(); }
    bool IsOpen() const { return m_thread.has_value(); }

private:
    std::optional<CWorkThread> m_thread;
};

} // namespace media
