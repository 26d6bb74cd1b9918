/*
 * Measures what alarms cost the client and prints the figures; the only conditions that can fail
 * are the waits for rows in Memory. One client with the large site is started for all slots, which
 * share the panel found there. Alarms are requested from the simulated site and followed by the
 * rows they add to the panel's model. Times are taken for one alarm, for the regular look at the
 * cameras and for bursts of 10,000, and the heap is read between repeated bursts.
 */
#include "Alarms.h"

#include "logical/Local/LocalDataManager.h"
#include "ui/AlarmPanel/LossWatch.h"

#include <QElapsedTimer>
#include <QSignalSpy>

#include <malloc.h>

using namespace fixtures;

// The yardstick of both is what the idle window does in the same run.
class AlarmBench : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient({.Site = LargeSite()});
        ImportLargeSite();
        m_panel = &FindPanel();
        Click(*m_panel, "m_pBtnShowHideContent");
        Click(*m_panel, "m_pVoiceBtn");
    }

    void SingleAlarm()
    {
        const auto measure = [](const char* what, const std::function<void(QEventLoop&, int)>& start) {
            std::vector<double> times;
            // An odd number of runs has a true middle: after sorting, times[31] has 31 values on
            // either side.
            for (int channel = 1; channel <= 63; ++channel) {
                QEventLoop loop;
                // Lets what the previous run left behind finish outside the measured time.
                QTest::qWait(20);
                QElapsedTimer timer;
                timer.start();
                start(loop, channel);
                loop.exec();
                times.push_back(double(timer.nsecsElapsed()) / 1e6);
            }
            std::ranges::sort(times);
            qInfo("%s: median %.2f ms, worst %.2f ms", what, times[times.size() / 2], times.back());
        };
        measure("a call through another thread", [](QEventLoop& loop, int) {
            // The call is queued to the loop's thread, so a quit that comes before exec is not
            // lost.
            The<Rivet::CMessageLoopForNotify>().PostTask([&loop] { QMetaObject::invokeMethod(&loop, "quit"); });
        });
        measure("from the device to the row", [&](QEventLoop& loop, int channel) {
            // The loop is the receiver, so the connection ends with the run.
            connect(m_panel->GetAlarmModel(), &CAlarmModel::rowsInserted, &loop, &QEventLoop::quit);
            Site(QString("alarm Recorder 0 motion %1").arg(channel));
        });
    }

    void LookForLosses()
    {
        QTimer& timer = *m_panel->findChild<CLossWatch*>()->findChild<QTimer*>();
        const auto measure = [](const char* what, const std::function<void()>& work) {
            constexpr int Times = 20;
            QElapsedTimer time;
            time.start();
            for (int i = 0; i < Times; ++i)
                work();
            qInfo("%s: %.2f ms", what, double(time.nsecsElapsed()) / 1e6 / Times);
        };
        // Sends the timer its own event, which makes it fire at once. The work is timed without
        // waiting for the interval.
        const auto look = [&timer] {
            QTimerEvent event(timer.timerId());
            QCoreApplication::sendEvent(&timer, &event);
        };
        measure("the panel is painted", [this] { m_panel->grab(); });
        measure("a look at 640 cameras", look);
        for (int camera = 33; camera < 65; ++camera)
            Site(QString("offline * %1").arg(camera));
        Settle();
        measure("and while half of them are away", look);
        for (int camera = 33; camera < 65; ++camera)
            Site(QString("online * %1").arg(camera));
        Settle();
    }

    void Burst()
    {
        Watch("idle", [idle = QDeadlineTimer(1000)] { return idle.hasExpired(); });
        int rows = 0;
        // Ends the connection when the slot returns. It is declared after rows, so it goes first
        // and the lambda never counts into a dead variable.
        const QObject receiver;
        connect(m_panel->GetAlarmModel(), &CAlarmModel::rowsInserted, &receiver, [&] { ++rows; });
        for (int round = 0; round < 3; ++round) {
            rows = 0;
            // Runs beside the event loop, so Watch also sees the time in which alarms are still
            // arriving. The thread is joined at the end of each round.
            const std::jthread site([] { Site("burst * 10000"); });
            Watch("10,000 starts", [&] { return rows >= 10000; });
            Watch("until they have expired", [&] { return !m_panel->IsBlinking(); });
        }
    }

    // The list and the mails are full after the first burst. What comes on top of that would be growth.
    void Memory()
    {
        const auto tell = [](const char* when) {
            sentrel::CLocalLog& log = *The<sentrel::CLocalDataManager>().GetLocalLog();
            log.Stop(); // writes what waits
            log.Start();
            Site("calls clear");
            qInfo("%s: %zu KB in use", when, mallinfo2().uordblks / 1024);
        };
        int rows = 0;
        const QObject receiver;
        connect(m_panel->GetAlarmModel(), &CAlarmModel::rowsInserted, &receiver, [&] { ++rows; });
        tell("before");
        for (int round = 1; round <= 20; ++round) {
            rows = 0;
            Site("burst * 10000");
            QTRY_COMPARE_WITH_TIMEOUT(rows, 10000, Patience);
            Center().ClearAlarms();
            // The counter counts insertions, not rows in the list: 10,000 starts and then a stop
            // for each.
            QTRY_COMPARE_WITH_TIMEOUT(rows, 20000, Patience);
            if (round == 1 || round % 5 == 0)
                tell(qPrintable(QString("after %1 bursts").arg(round)));
        }
        // The drop against the figure before is what the list itself holds.
        m_panel->GetAlarmModel()->ClearAlarms();
        tell("with the list cleared");
    }

private:
    // In milliseconds. Unlike the clock, it leaves out what a busy machine makes the thread wait.
    static qint64 GetThreadTime()
    {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return time.tv_sec * 1000 + time.tv_nsec / 1000000;
    }

    // Runs the event loop until isOver, with a tick each millisecond. A late tick shows that the
    // thread was held up: the longest gap by the clock is the pause, the most processor time
    // between two ticks the work. A pause of 40 ms with 5 ms of work was mostly waiting.
    static void Watch(const char* what, const std::function<bool()>& isOver)
    {
        QElapsedTimer whole, pause;
        qint64 longest = 0, longestWork = 0, worked = GetThreadTime();
        QEventLoop loop;
        QTimer tick;
        tick.callOnTimeout([&] {
            longest = std::max(longest, pause.restart());
            // Stores the new reading and returns the old one, so the spans join without a gap.
            const qint64 before = std::exchange(worked, GetThreadTime());
            longestWork = std::max(longestWork, worked - before);
            if (isOver())
                loop.quit();
        });
        whole.start();
        pause.start();
        tick.start(1);
        loop.exec();
        qInfo("%s: %lld ms, longest pause %lld ms, longest work %lld ms, then %zu KB in use", what, whole.elapsed(),
            longest, longestWork, mallinfo2().uordblks / 1024);
    }

    Sentrel::CAlarmEvent* m_panel = nullptr;
};

SENTREL_CLIENT_TEST_MAIN(AlarmBench)
#include "AlarmBench.moc"
