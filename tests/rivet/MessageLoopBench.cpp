/*
 * Measures how long a loop takes to start, accept 100000 tiny tasks, run them and stop. Stop
 * returns only after the queue is done, so the plain counter can be read without a lock.
 */
#include "fixtures/TestMain.h"
#include "platform/rivet/MessageLoop.h"

class MessageLoopBench : public QObject {
    Q_OBJECT
private slots:
    void HundredThousandTasks()
    {
        int done = 0;
        // The block may be repeated, so the counter is set back inside it.
        QBENCHMARK
        {
            done = 0;
            Rivet::CMessageLoopWorkThread loop;
            QVERIFY(loop.Start());
            for (int i = 0; i < 100000; ++i)
                loop.PostTask([&done] { ++done; });
            loop.Stop();
        }
        QCOMPARE(done, 100000);
    }
};

SENTREL_TEST_MAIN(MessageLoopBench)
#include "MessageLoopBench.moc"
