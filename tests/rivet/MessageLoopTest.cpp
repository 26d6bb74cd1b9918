/*
 * Checks in which order a loop runs its tasks, and that it deletes them whether it runs them or
 * not. NamedTask makes both visible, with a string for the runs and a counter for the living
 * objects. The string needs no lock, as the tests read it after Stop, when no task runs any more.
 */
#include "platform/rivet/MessageLoop.h"
#include "fixtures/TestMain.h"

#include <atomic>
#include <future>

using Rivet::CMessageLoopWorkThread;

// Writes its name when it runs, and counts the living ones.
class NamedTask : public Rivet::CTask {
public:
    // Atomic because tasks are made on the test's thread and deleted on that of the loop.
    static inline std::atomic<int> living = 0;

    NamedTask(char name, std::string& names)
        : m_name(name)
        , m_names(names)
    {
        ++living;
    }
    ~NamedTask() override { --living; }
    void Run() override { m_names += m_name; }

private:
    const char m_name;
    std::string& m_names;
};

class MessageLoopTest : public QObject {
    Q_OBJECT
private slots:
    void TasksRunInOrderUntilTheLastAtStop()
    {
        CMessageLoopWorkThread loop;
        QVERIFY(loop.Start());
        // Starting a running loop again is no failure.
        QVERIFY(loop.Start());

        std::promise<void> running, go;
        // Holds the loop in its first task. Otherwise the order and the count below would depend
        // on how fast the tasks are taken.
        QVERIFY(loop.PostTask([&] {
            running.set_value();
            go.get_future().wait();
        }));
        running.get_future().wait();

        std::string names;
        QVERIFY(loop.PostTask(new NamedTask('b', names)));
        QVERIFY(loop.PostTask(new NamedTask('c', names)));
        QVERIFY(loop.PostPriorityTask(new NamedTask('a', names)));
        int livingInLastTask = -1;
        // Runs last, so it sees whether the three named tasks before it are gone already.
        QVERIFY(loop.PostTask([&] { livingInLastTask = NamedTask::living; }));
        // Counts the waiting tasks, not the one that is running.
        QCOMPARE(loop.GetWorkTaskCount(), 4);

        // Has to come before Stop, which waits for the first task and would never return.
        go.set_value();
        loop.Stop();
        // The task with priority was posted third and still ran before the two others.
        QCOMPARE(names, std::string("abc"));
        QCOMPARE(livingInLastTask, 0); // each was deleted before the next one began
        QCOMPARE(loop.GetWorkTaskCount(), 0);
    }

    void StoppedLoopDeletesTasksWithoutRunningThem()
    {
        CMessageLoopWorkThread loop;
        std::string names;
        // A refused task belongs to the loop as well: it is deleted, as the count of 0 below
        // shows.
        QVERIFY(!loop.PostTask(new NamedTask('x', names)));
        QVERIFY(loop.Start());
        loop.Stop();
        QVERIFY(!loop.PostTask(new NamedTask('y', names)));
        QVERIFY(!loop.PostPriorityTask(new NamedTask('z', names)));
        QCOMPARE(int(NamedTask::living), 0);

        // A stopped loop can be started again and then takes tasks as before.
        QVERIFY(loop.Start());
        QVERIFY(loop.PostTask(new NamedTask('a', names)));
        loop.Stop();
        QCOMPARE(names, std::string("a"));
    }
};

SENTREL_TEST_MAIN(MessageLoopTest)
#include "MessageLoopTest.moc"
