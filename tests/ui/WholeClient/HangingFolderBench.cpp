/*
 * Measures how long the window's event loop stands still when the folder for clips and snapshots
 * hangs. Each row of the table prepares a live picture, then does one deed, first on a healthy
 * folder and then on a hanging one, and compares the longest gaps between timer ticks. A motion
 * alarm raised during each pass must still reach the alarm list. The second test starts and stops
 * a client while the folder hangs, and only prints its gap.
 */
#include "fixtures/AwayFolder.h"
#include "fixtures/client/Client.h"
#include "SentrelPlayWindow/tile/StreamPlayWindow.h"
#include "ui/Alarm/Alarms.h"

#include <QElapsedTimer>

using namespace fixtures;
using namespace sentrel;

namespace {

// The longest time in which the event loop has taken no event.
class CLongestGap : public QTimer {
public:
    // Ticks each millisecond in the loop of the thread that makes it. A blocked loop delivers no
    // tick, so the time since the last one grows into the gap.
    CLongestGap()
    {
        callOnTimeout([this] { m_longest = std::max(m_longest, m_clock.restart()); });
        m_clock.start();
        start(1);
    }
    // Counts the gap still open: with 20 ms noted and the last tick 300 ms ago, it returns 300.
    qint64 Get() const { return std::max(m_longest, m_clock.elapsed()); }

private:
    QElapsedTimer m_clock;
    qint64 m_longest = 0;
};

struct CCameras : CLiveViewControllerPlugin {
    ICamera* GetCamera(int id) override { return Groups().GetICamera(id); }
};

using Deed = void (*)(CStreamPlayWindow& tile);

} // namespace

// The share with clips and snapshots hangs for twenty seconds. The yardstick is the same deed on a healthy one.
class HangingFolderBench : public QObject {
    Q_OBJECT

private slots:
    void Deeds_data()
    {
        StartClient(); // one client for all rows of the table
        ImportDevice();
        MainWindow();
        QTest::addColumn<Deed>("prepare");
        QTest::addColumn<Deed>("deed");
        // Lambdas without captures turn into plain function pointers. The table needs exactly the
        // column's type, hence the explicit Deed(...) around those written in place below.
        const Deed nothing = [](CStreamPlayWindow&) { };
        const Deed record = [](CStreamPlayWindow& tile) { tile.StartRecord(); };
        const Deed stop = [](CStreamPlayWindow& tile) { tile.StopRecord(); };
        QTest::newRow("idle") << nothing << nothing;
        QTest::newRow("begins to record") << nothing << record;
        QTest::newRow("records") << record << nothing;
        QTest::newRow("ends a recording") << record << stop;
        QTest::newRow("closes a picture") << record << Deed([](CStreamPlayWindow& tile) { tile.StopPreview(true); });
        QTest::newRow("takes a snapshot") << nothing << Deed([](CStreamPlayWindow& tile) { tile.Snapshot(); });
    }

    void Deeds()
    {
        constexpr int Hang = 20000;
        constexpr qint64 LongestGap = 200;
        QFETCH(const Deed, prepare);
        QFETCH(const Deed, deed);
        CCameras cameras;
        CStreamPlayWindow tile({}, {}, &cameras, nullptr, nullptr);
        tile.resize(640, 480);
        tile.show();
        const QAbstractItemModel& alarms = *FindPanel().GetAlarmModel();
        qint64 gaps[2] = {};
        // The healthy pass comes first; the flag is also the index into gaps, 0 for healthy and 1
        // for hanging.
        for (const bool hangs : {false, true}) {
            tile.StartPreview(CameraIDs()[0], 0);
            QTest::qWait(2000);
            prepare(tile);
            QTest::qWait(2000);
            // The folder goes away only after the preparation, so a recording that is to be ended
            // or closed has begun on a healthy one.
            std::optional<CAwayFolder> away;
            if (hangs)
                away.emplace(qEnvironmentVariable("HOME").toStdString() + "/Marlume_VMS", CAwayFolder::Hangs);
            const int before = alarms.rowCount();
            // Made right before the deed, so the preparation doesn't count.
            CLongestGap gap;
            deed(tile);
            Site(QString("alarm Gate motion %1").arg(hangs ? 1 : 2));
            QTest::qWait(hangs ? Hang : 2000);
            gaps[hangs] = gap.Get();
            QVERIFY(alarms.rowCount() > before);
            // The folder is back before the picture is closed, so this cleanup isn't part of what
            // is tried.
            away.reset();
            tile.StopPreview(true);
        }
        qInfo(
            "%-20s %4lld ms on a healthy share, %4lld ms on one that hangs", QTest::currentDataTag(), gaps[0], gaps[1]);
        // Only the hanging pass has a limit; the healthy figure is there for comparison.
        QVERIFY(gaps[1] < LongestGap);
    }

    void StartsAndEnds()
    {
        std::optional<CAwayFolder> away;
        // Before StartClient(), so the client meets the hanging folder from its first moment. It
        // stays away until this function returns, and thus during StopClient() too.
        away.emplace(qEnvironmentVariable("HOME").toStdString() + "/Marlume_VMS", CAwayFolder::Hangs);
        StartClient();
        MainWindow();
        CLongestGap gap;
        QTest::qWait(12000);
        qInfo("%lld ms after the start", gap.Get());
        StopClient();
    }
};

SENTREL_CLIENT_TEST_MAIN(HangingFolderBench)
#include "HangingFolderBench.moc"
