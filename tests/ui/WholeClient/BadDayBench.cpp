#include "fixtures/badday/Caretaker.h"
#include "fixtures/badday/Diary.h"
#include "fixtures/badday/Fence.h"
#include "fixtures/badday/Gauge.h"
#include "fixtures/badday/Inspection.h"
#include "fixtures/badday/Operator.h"
#include "fixtures/badday/Peer.h"
#include "fixtures/badday/TilePage.h"
#include "fixtures/badday/WarmUp.h"
#include "fixtures/badday/Watchdog.h"
#include "fixtures/badday/Weather.h"
#include "fixtures/badday/Witnesses.h"
#include "fixtures/client/Client.h"
#include "platform/common/SystemDBConn.h"
#include "platform/toolkit/Paths.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewStoregeManager.h"
#include "ui/SentrelApplication/SentrelApplication.h"

#include <QDesktopServices>
#include <QRandomGenerator>

#include <csignal>

using namespace badday;
using namespace fixtures;
using namespace std::chrono_literals;
using SentrelGUIToolkit::CUiSingleton;

namespace {

constexpr std::chrono::seconds WholeDay = 10min;
constexpr std::chrono::seconds TimePerEmptying = 25s; // of Qt's caches: some times in each fifth

// By the operator's steps and not by the clock, so that a slow build has the same day.
constexpr int StepsPerStrike = 6;
constexpr int StepsPerPeerChange = 15;
constexpr int StepsPerTidying = 300;

// By the clock, since he makes no steps while he waits: what he begins in the alarm's picture is to take long, and the
// next alarm to come meanwhile.
constexpr int TicksPerSlowness = 5;
constexpr int TicksPerPicture = 100;

// The client's own handler of the signal. Qt Test puts its own before it, and would take the signal for a crash.
sighandler_t endSession = nullptr;

unsigned Setting(const char* name, unsigned usual)
{
    return qEnvironmentVariableIsSet(name) ? qEnvironmentVariable(name).toUInt() : usual;
}

// Those that stand in tabs.
QVector<sentrel::IAbstractWidget*> Pages()
{
    QVector<sentrel::IAbstractWidget*> pages;
    CUiSingleton<Sentrel::CViewStoregeManager>::Instance()->GetViews(pages);
    pages.removeIf([](sentrel::IAbstractWidget* page) { return qobject_cast<QDialog*>(page->GetWidget()); });
    return pages;
}

// The running client and all who are after it. It ends as at a session's end, whatever is open then.
class CDay : public QObject {
public:
    CDay(unsigned seed, std::chrono::seconds length, CDiary& diary, CWatchdog& watchdog, CGauge& gauge)
        : m_watchdog(watchdog)
        , m_gauge(gauge)
        , m_dice(seed, 6)
        , m_caretaker(seed)
        , m_witnesses(diary)
        , m_operator(seed, diary)
        , m_weather(seed, ShippedSite(), diary)
        , m_peer(seed, diary)
        , m_end(length)
    {
        QTimer::singleShot(0, this, &CDay::Begin);
    }

    int GetSteps() const { return m_operator.GetSteps(); }
    const QStringList& GetLostRights() const { return m_witnesses.GetLost(); }

private:
    void Begin()
    {
        auto& windows = *CUiSingleton<Sentrel::CMainWindowManager>::Instance();
        Click(*windows.GetMainWindow(), "m_pAlarmAutoPreviewBtn");
        Click(*windows.GetMainWindow(), "m_pVoiceBtn");
        for (sentrel::IAbstractWidget* page : Pages())
            windows.ShowPage(page->GetFrameID(), {});
        WarmUp();
        Tick();
    }

    // The next one is asked for first: this one may stay in a dialog's event loop, and a timer waits for its slot.
    void Tick()
    {
        m_watchdog.Feed();
        if (m_end.hasExpired()) {
            m_weather.EndAll();
            return endSession(SIGTERM);
        }
        QTimer::singleShot(1ms, Qt::PreciseTimer, this, &CDay::Tick);
        Measure();
        m_weather.Clear();
        if (IsDue(m_lastStrike, StepsPerStrike))
            m_weather.Strike();
        if (COperator::IsAtPicturesMenu() && m_dice.OneIn(TicksPerSlowness))
            m_weather.SlowDown();
        if (COperator::IsPictureBlocked() && m_dice.OneIn(TicksPerPicture))
            m_weather.RaisePicture();
        if (IsDue(m_lastPeerChange, StepsPerPeerChange))
            m_peer.Nudge();
        if (COperator::IsFree() && m_weather.IsHomeCalm() && IsDue(m_lastTidying, StepsPerTidying)) {
            m_witnesses.Look();
            m_caretaker.Tidy();
        }
        m_operator.Move();
    }

    void Measure()
    {
        if (m_nextEmptying.hasExpired() && COperator::IsFree()) {
            CGauge::EmptyCaches();
            m_nextEmptying.setRemainingTime(TimePerEmptying);
            m_nextReading.setRemainingTime(0);
        }
        if (m_nextReading.hasExpired()) {
            m_nextReading.setRemainingTime(1s);
            m_gauge.Read();
        }
    }

    bool IsDue(int& last, int steps) const
    {
        const bool isDue = GetSteps() >= last + steps;
        if (isDue)
            last = GetSteps();
        return isDue;
    }

    CWatchdog& m_watchdog;
    CGauge& m_gauge;
    CDice m_dice;
    CCaretaker m_caretaker;
    CWitnesses m_witnesses;
    COperator m_operator;
    CWeather m_weather;
    CPeer m_peer;
    const QDeadlineTimer m_end;
    QDeadlineTimer m_nextReading{0};
    QDeadlineTimer m_nextEmptying{0};
    int m_lastStrike = 0;
    int m_lastPeerChange = 0;
    int m_lastTidying = 0;
};

} // namespace

// Ten minutes in which everything goes wrong, and the client neither crashes nor hangs nor grows, takes no right from
// anybody and leaves every file whole. For the sanitizers:
//
//     ctest --preset asan -C bench -R BadDayBench -V
//
// SENTREL_SEED repeats the dice of an earlier run; threads and timers can still lead it another way. SENTREL_SECONDS
// gives another length, and SENTREL_TRACE=1 prints every step.
class BadDayBench : public QObject {
    Q_OBJECT

public:
    BadDayBench()
    {
        qputenv("QTEST_FUNCTION_TIMEOUT", "86400000"); // the watchdog knows better
        endSession = std::signal(SIGTERM, SIG_DFL);
    }

public slots:
    void IgnoreUrl(const QUrl&) { }

private slots:
    void BadDay()
    {
        const unsigned seed = Setting("SENTREL_SEED", QRandomGenerator::global()->bounded(1'000'000));
        const std::chrono::seconds length(Setting("SENTREL_SECONDS", WholeDay.count()));
        std::printf("SENTREL_SEED=%u SENTREL_SECONDS=%ld\n", seed, length.count());
        std::fflush(stdout);
        if (!FenceIn(QDir::homePath()))
            QSKIP("Without the kernel's Landlock, random keys could change files anywhere.");
        QDesktopServices::setUrlHandler("file", this, "IgnoreUrl");
        AllowUnexpectedDialogs();

        CDiary diary(Setting("SENTREL_TRACE", 0) != 0);
        CWatchdog watchdog(diary);
        CGauge gauge;
        StartClient({.Site = ShippedSite()});
        The<sentrel::CSystemDBConn>().Execute("PRAGMA synchronous = OFF"); // a busy disk is no hang
        AddPage<CTilePage>({}, seed);
        watchdog.Feed();
        QStringList pages;
        for (sentrel::IAbstractWidget* page : Pages()) {
            pages << "page " + page->GetFrameID();
            MarkAsPage(*page->GetWidget(), pages.last());
        }
        QStringList faults;
        {
            const CDay day(seed, length, diary, watchdog, gauge);
            Application().Run();
            std::printf("%d steps\n", day.GetSteps());
            faults = day.GetLostRights();
        }
        faults += FindFaultsOfExport(SentrelGUIToolkit::GetTargetPath());
        StopClient();
        faults += FindBrokenFiles(SentrelGUIToolkit::GetTargetPath());
        QDesktopServices::unsetUrlHandler("file");

        diary.PrintCounts();
        gauge.Print();
        QVERIFY2(faults.isEmpty(), qPrintable(faults.join(u'\n')));
        if (length < WholeDay)
            return; // pages and dialogs are still being used for the first time
        for (const QString& page : pages)
            QVERIFY2(diary.GetCount(COperator::Chapter, page) > 0, qPrintable(page));
        QCOMPARE(gauge.GetGrown(), QStringList());
        for (const char* deletion : {"DELETE /groups", "DELETE /groups/cameras", "DELETE /users"})
            QVERIFY2(diary.GetCount(CPeer::Chapter, deletion) > 0, deletion);
    }
};

SENTREL_CLIENT_TEST_MAIN(BadDayBench)
#include "BadDayBench.moc"
