/*
 * Checks a modal wait dialog and the helper that runs work in another thread while the GUI thread
 * goes on handling events. exec() blocks its caller, so the dialog checks queue their steps with
 * zero timers beforehand and let the event loop inside exec() run them. The helper checks look at
 * what crosses between the threads: calls, results, exceptions and the last error.
 */
#include "platform/toolkit/WaitWatcher.h"
#include "fixtures/TestMain.h"
#include "platform/rivet/Error.h"
#include "platform/toolkit/ChaseDialog.h"

#include <QPushButton>
#include <QSignalSpy>
#include <QThread>
#include <QTimer>
#include <QWindow>

#include <atomic>
#include <stdexcept>

using namespace SentrelGUIToolkit;

// Work that asks the GUI thread something before it ends.
class Worker : public QObject {
    Q_OBJECT

public:
    // The blocking call returns only after the thread that owns this object has run the lambda. If
    // the waiting side stopped handling events, both threads would wait for each other forever.
    void Ask()
    {
        workedElsewhere = QThread::currentThread() != thread();
        QMetaObject::invokeMethod(this, [this] { answer = 42; }, Qt::BlockingQueuedConnection);
        given = answer;
    }

    void Fail() { throw std::runtime_error("device went away"); }

    bool workedElsewhere = false;
    std::atomic<int> answer = 0; // of the GUI thread
    int given = 0;
};

class WaitWatcherTest : public QObject {
    Q_OBJECT

private slots:
    void stopBeforeExecIsRemembered()
    {
        // The first stop wins, even before exec(): accept gives 1 and the later immediate stop
        // cannot turn it into 0.
        ChaseDialog accepted(nullptr, {}, "Reading", false);
        accepted.OnStopChaseByAccept();
        accepted.OnImmediatelyStopChase(); // too late
        QCOMPARE(accepted.exec(), 1);
        ChaseDialog stopped(nullptr, {}, "Reading", false);
        stopped.OnImmediatelyStopChase();
        QCOMPARE(stopped.exec(), 0);
    }

    void onlyAStopEndsTheWait()
    {
        ChaseDialog dialog(nullptr, {}, "Reading", true);
        QSignalSpy cancelled(&dialog, &ChaseDialog::SignalCancel);
        bool hasHeld = false;
        QTimer::singleShot(0, &dialog, [&] {
            QTest::keyClick(&dialog, Qt::Key_Escape);
            dialog.close();
            dialog.reject();
            dialog.hide();
            // The first click disables the button, so the second does nothing and the cancel
            // signal arrives once. Cancelling alone does not end the wait.
            dialog.GetCancelBtn()->click();
            dialog.GetCancelBtn()->click();
            hasHeld = QApplication::activeModalWidget() == &dialog && !dialog.GetCancelBtn()->isEnabled();
            QTimer::singleShot(0, &dialog, &ChaseDialog::OnStopChaseByAccept);
        });
        QCOMPARE(dialog.exec(), 1);
        QVERIFY(hasHeld);
        QVERIFY(!dialog.isVisible());
        QCOMPARE(cancelled.count(), 1);
    }

    void longWaitAppearsAboveItsParent()
    {
        QWidget parent;
        parent.setGeometry(500, 300, 800, 600);
        parent.show();
        ChaseDialog dialog(&parent, {}, "Reading", false);
        QRect place;
        QTimer::singleShot(0, &dialog, [&] {
            // On failure QTRY_VERIFY returns from the enclosing function. The inner lambda limits
            // that to itself, so the stop below is still reached and exec() can end.
            [&] { QTRY_VERIFY(dialog.windowHandle()->isVisible()); }();
            place = dialog.windowHandle()->geometry();
            dialog.OnStopChaseByAccept();
        });
        dialog.exec();
        QVERIFY(parent.geometry().contains(place));
    }

    void shortWaitAfterADialogLeavesItsParentActive()
    {
        QWidget parent;
        parent.show();
        {
            QDialog question(&parent);
            question.show();
            QTRY_VERIFY(question.isActiveWindow());
        }
        CWaitWatcher::RunAndWait([] { }, &parent, "Reading");
        QTRY_COMPARE(QApplication::activeWindow(), &parent);
    }

    // The caller's records lie on its stack: even the end of the application must not take them from the worker.
    void endOfTheApplicationWaitsForTheWork()
    {
        ChaseDialog dialog(nullptr, {}, "Reading", false);
        bool isWorkDone = false;
        QTimer::singleShot(0, &dialog, [&] {
            QCoreApplication::exit();
            // Queued after the exit request: the flag is true at the end only if the dialog kept
            // the application waiting until this step ran.
            QTimer::singleShot(0, &dialog, [&] {
                isWorkDone = true;
                dialog.OnStopChaseByAccept();
            });
        });
        QTimer::singleShot(0, &dialog, [&] { dialog.exec(); });
        QCoreApplication::exec();
        QVERIFY(isWorkDone);
    }

    void runAndWait()
    {
        Worker worker;
        CWaitWatcher::RunAndWait(&worker, &Worker::Ask, nullptr, {}, "Asking");
        QVERIFY(worker.workedElsewhere);
        QCOMPARE(worker.given, 42);
        QVERIFY_EXCEPTION_THROWN(
            CWaitWatcher::RunAndWait(&worker, &Worker::Fail, nullptr, {}, "Failing"), std::runtime_error);
        // The dialog must also be gone when the work has thrown.
        QVERIFY(!QApplication::activeModalWidget());
    }

    void resultAndLastErrorComeBack()
    {
        const Rivet::Error::ErrorCode refused{1, 23};
        // The result is a move-only type, so it has to be moved out to the caller. The error set
        // here must replace the one the timer sets meanwhile.
        const auto work = [&] {
            Rivet::Error::SetLastError(refused);
            return std::make_unique<int>(7);
        };
        QTimer::singleShot(0, [] { Rivet::Error::SetLastError({0, 4}); }); // something else fails during the wait
        QCOMPARE(*CWaitWatcher::RunAndWait(work, nullptr, "Asking"), 7);
        QVERIFY(Rivet::Error::GetLastError() == refused);
    }
};

SENTREL_TEST_MAIN(WaitWatcherTest)
#include "WaitWatcherTest.moc"
