#include "platform/toolkit/WaitWatcher.h"

#include "api/GuiThread.h"
#include "platform/rivet/Error.h"
#include "platform/toolkit/ChaseDialog.h"

#include <exception>
#include <thread>

namespace SentrelGUIToolkit {

// A thread of its own: the common pool may be full of work that waits for this one.
void CWaitWatcher::Run(
    const std::function<void()>& work, QWidget* parent, const QString& animation, const QString& text)
{
    sentrel::AssertGuiThread();
    ChaseDialog dialog(parent, animation, text, false);
    const auto leaveParent = [&dialog] {
        dialog.QDialog::setVisible(false); // without it Qt would block the other windows for good
        dialog.setParent(nullptr, dialog.windowFlags());
        dialog.show();
    };
    if (parent) // may go meanwhile, and would delete the dialog
        QObject::connect(parent, &QObject::destroyed, &dialog, leaveParent);
    std::exception_ptr error;
    Rivet::Error::ErrorCode lastError;
    std::thread worker([&] {
        try {
            work();
        } catch (...) {
            error = std::current_exception();
        }
        lastError = Rivet::Error::GetLastError();
        QMetaObject::invokeMethod(&dialog, &ChaseDialog::OnStopChaseByAccept, Qt::QueuedConnection);
    });
    dialog.exec();
    worker.join();
    Rivet::Error::SetLastError(lastError);
    if (error)
        std::rethrow_exception(error);
}

} // namespace SentrelGUIToolkit
