#include "platform/toolkit/WaitWatcher.h"
#include "platform/toolkit/ChaseDialog.h"

#include <QThread>

#include <exception>
#include <memory>

namespace SentrelGUIToolkit {

// A thread of its own: the common pool may be full of work that waits for this one.
void CWaitWatcher::Run(
    const std::function<void()>& work, QWidget* parent, const QString& animation, const QString& text)
{
    std::exception_ptr error;
    const std::unique_ptr<QThread> worker(QThread::create([&work, &error] {
        try {
            work();
        } catch (...) {
            error = std::current_exception();
        }
    }));
    ChaseDialog dialog(parent, animation, text, false);
    QObject::connect(worker.get(), &QThread::finished, &dialog, &ChaseDialog::OnStopChaseByAccept);
    worker->start();
    dialog.exec();
    worker->wait();
    if (error)
        std::rethrow_exception(error);
}

} // namespace SentrelGUIToolkit
