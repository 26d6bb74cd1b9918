#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/ChaseDialog.h"

#include <exception>
#include <thread>

namespace SentrelGUIToolkit {

// A thread of its own: the common pool may be full of work that waits for this one.
void CWaitWatcher::Run(
    const std::function<void()>& work, QWidget* parent, const QString& animation, const QString& text)
{
    ChaseDialog dialog(parent, animation, text, false);
    std::exception_ptr error;
    std::thread worker([&] {
        try {
            work();
        } catch (...) {
            error = std::current_exception();
        }
        QMetaObject::invokeMethod(&dialog, &ChaseDialog::OnStopChaseByAccept, Qt::QueuedConnection);
    });
    dialog.exec();
    worker.join();
    if (error)
        std::rethrow_exception(error);
}

} // namespace SentrelGUIToolkit
