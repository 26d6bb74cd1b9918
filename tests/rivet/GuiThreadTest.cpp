/*
 * Checks that AssertGuiThread lets the main thread pass and ends the process on any other. The
 * forbidden call is made in a forked child, whose exit status tells the test how it ended.
 */
#include "api/GuiThread.h"
#include "fixtures/TestMain.h"

#include <QTest>

#include <csignal>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

class GuiThreadTest : public QObject {
    Q_OBJECT

private slots:
    // Also in the release build, where Q_ASSERT does nothing.
    void AnotherThreadEndsTheProgram()
    {
        sentrel::AssertGuiThread();
        pid_t child = -1;
        std::thread([&child] {
            // The child consists of the forking thread alone, which is not the GUI thread.
            child = fork();
            if (child != 0)
                return;
            // Turns the abort into a normal exit with the signal's number, which WEXITSTATUS can
            // read. An exit with 0 means that the assertion did nothing.
            std::signal(SIGABRT, [](int) { _exit(SIGABRT); });
            qInstallMessageHandler(nullptr);
            sentrel::AssertGuiThread();
            _exit(0);
        }).join();
        int status = 0;
        QCOMPARE(waitpid(child, &status, 0), child);
        QCOMPARE(WEXITSTATUS(status), SIGABRT);
    }
};

SENTREL_TEST_MAIN(GuiThreadTest)
#include "GuiThreadTest.moc"
