/*
 * Measures the alarm log: how long it takes to write 20000 rows compared with a plain SQLite loop,
 * and how long a small read waits while rows are written or old ones purged. The comparison fails
 * above a fixed ratio, whereas the two waits are only reported. Both ways of writing store the
 * same rows under the clock of Measure(), which empties the table before and counts the rows
 * after.
 */
#include "fixtures/Databases.h"
#include "fixtures/TestMain.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/System/SystemManager.h"
#include "platform/common/LocalDBConn.h"
#include "platform/toolkit/Paths.h"

#include <QElapsedTimer>

#include <sqlite3.h>

#include <cmath>

using namespace sentrel;

// The same burst of alarms, through the log and through a bare loop over one prepared statement.
class LocalLogBench : public QObject {
    Q_OBJECT

    static constexpr int s_rows = 20000;
    // Has to divide s_rows evenly, or the loop would store fewer rows than Measure() expects:
    // 20000 / 1000 gives 20 transactions.
    static constexpr int s_rowsOfBatch = 1000;

    CLocalDataManager& m_data = *Rivet::CSingleton<CLocalDataManager>::Instance();

    void WriteThroughTheLog()
    {
        const AlarmLogStruct alarm = {.LogType = 3,
            .OccurTime = 1700000000,
            .DeviceName = "Gate",
            .DeviceID = 1,
            .DeviceCategory = 0,
            .GroupName = "Yard",
            .ElementName = "Camera",
            .ElementType = 0,
            .ElementID = 1,
            .UserName = "Ada",
            .UserID = 2};
        // Init and Uninit belong to the measured time. Measure() counts the rows right after this
        // returns, so all of them must be stored once Uninit is done.
        m_data.Init();
        for (int number = 0; number < s_rows; ++number)
            m_data.GetLocalLog()->AddAlarmLog(alarm);
        m_data.Uninit();
    }

    static void WriteInALoop()
    {
        sqlite3* database = nullptr;
        sqlite3_open(qUtf8Printable(SentrelGUIToolkit::GetTargetPathFile("Local")), &database);
        const auto run = [database](const char* sql) { sqlite3_exec(database, sql, nullptr, nullptr, nullptr); };
        // Settings of a connection have a large part in the cost of a commit, so the loop sets its
        // own instead of relying on the defaults.
        run("PRAGMA synchronous=FULL; PRAGMA journal_mode=TRUNCATE");
        sqlite3_stmt* insert = nullptr;
        sqlite3_prepare_v2(database,
            "INSERT INTO AlarmLog (LogType, DeviceID, DeviceCategory, ElementType, ElementID, UserID, OccurTime,"
            " DeviceName, GroupName, ElementName, UserName, RelatedChannelNames, RelatedHDDNames, Comment)"
            " VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
            -1, &insert, nullptr);
        for (int batch = 0; batch < s_rows / s_rowsOfBatch; ++batch) {
            run("BEGIN IMMEDIATE");
            for (int row = 0; row < s_rowsOfBatch; ++row) {
                int place = 0;
                // The six numbers come first and the eight texts after them, in the order of the
                // columns above, since places are counted on from 1 across both loops.
                for (const int number : {3, 1, 0, 0, 1, 2})
                    sqlite3_bind_int(insert, ++place, number);
                // The first text is 1700000000 in UTC, the same moment that the log is given.
                // SQLITE_STATIC makes no copy, which is fine for literals as they outlive the
                // statement.
                for (const char* text : {"2023-11-14 22:13:20", "Gate", "Yard", "Camera", "Ada", "", "", ""})
                    sqlite3_bind_text(insert, ++place, text, -1, SQLITE_STATIC);
                sqlite3_step(insert);
                // A statement that has been stepped must be reset before new values can be bound
                // to it.
                sqlite3_reset(insert);
            }
            run("COMMIT");
        }
        sqlite3_finalize(insert);
        sqlite3_close(database);
    }

    // Keeps the shortest time in milliseconds, since others use the machine too.
    static void Measure(double& shortest, const std::function<void()>& write)
    {
        CBaseDBConn& database = *Rivet::CSingleton<CLocalDBConn>::Instance();
        QVERIFY(database.Execute("DELETE FROM AlarmLog"));
        QElapsedTimer timer;
        timer.start();
        write();
        shortest = std::min(shortest, double(timer.nsecsElapsed()) / 1e6);
        Sqlite3DO::CSQLite3Recordset stored;
        QVERIFY(database.Execute("SELECT COUNT(*) FROM AlarmLog", stored));
        // A fast run doesn't count if rows are missing.
        QCOMPARE(stored.GetInt(0), s_rows);
    }

    // How many times as long as the loop the log takes.
    double Compare()
    {
        // Starts at infinity so that the first round replaces it.
        double log = INFINITY;
        double loop = INFINITY;
        // The two take turns, so that a slow spell of the machine hits both and not just one side
        // of the ratio.
        for (int round = 0; round < 40; ++round) {
            Measure(log, [this] { WriteThroughTheLog(); });
            Measure(loop, WriteInALoop);
        }
        qInfo("log %.0f ms, loop %.0f ms: %.2f times", log, loop, log / loop);
        return log / loop;
    }

private slots:
    void initTestCase()
    {
        QVERIFY(fixtures::CopyDatabases({"System", "Local"}));
        // Keeps logs for a hundred years, since the alarms written here carry a date in 2023 and
        // would otherwise be old enough to be purged.
        Rivet::CSingleton<CSystemManager>::Instance()->GetSystemConfig()->SetLogRetentionTime(100 * 365);
    }

    void LogAgainstAPreparedStatement()
    {
        std::array<double, 5> runs{}; // one alone may be a tenth off
        std::ranges::generate(runs, [this] { return Compare(); });
        std::ranges::sort(runs);
        // With five sorted runs this is the third, so up to two runs that went astray on one side
        // don't decide the result.
        const double median = runs[runs.size() / 2];
        QVERIFY2(median <= 1.2, qPrintable(QString::number(median)));
    }

    // How long the longest of many small reads waits while the log is written.
    void WaitOfOtherThreads()
    {
        QVERIFY(m_data.Init());
        // Hands over all the rows first, so that the reads below compete with the writing of them.
        for (int number = 0; number < s_rows; ++number)
            m_data.GetLocalLog()->AddAlarmLog({.OccurTime = 1700000000});
        qint64 longest = 0;
        for (int i = 0; i < 10; ++i) {
            QElapsedTimer timer;
            timer.start();
            PictureFileStruct picture;
            // Whether the picture exists doesn't matter, as only the time until the answer counts.
            m_data.GetLocalFile()->GetPictureFile(picture, 1);
            longest = std::max(longest, timer.nsecsElapsed());
        }
        m_data.Uninit();
        QTest::setBenchmarkResult(longest / 1e6, QTest::WalltimeMilliseconds);
    }

    // The same while the rows of many months are deleted.
    void WaitDuringThePurge()
    {
        constexpr int OldRows = 1000000;
        CBaseDBConn& database = *Rivet::CSingleton<CLocalDBConn>::Instance();
        const auto count = [&database] {
            Sqlite3DO::CSQLite3Recordset rows;
            database.Execute("SELECT COUNT(*) FROM AlarmLog", rows);
            return rows.GetInt(0);
        };
        QVERIFY(database.Execute("DELETE FROM AlarmLog"));
        // Row i lies i * 10 seconds after the start, so the million rows span 10,000,000 seconds,
        // about 115 days, and all of them are far older than the 30 days set below.
        QVERIFY(database.Execute("WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < ?) "
                                 "INSERT INTO AlarmLog (LogType, OccurTime, DeviceName, GroupName, ElementName) "
                                 "SELECT 3, datetime(1600000000 + i * 10, 'unixepoch'), 'Gate', 'Yard', 'Camera ' || i "
                                 "FROM n",
            {OldRows}));
        // Set before Init so that it already holds when the log starts. It is not set back, so a
        // benchmark placed after this one would have its 2023 rows purged too.
        Rivet::CSingleton<CSystemManager>::Instance()->GetSystemConfig()->SetLogRetentionTime(30);
        QVERIFY(m_data.Init());
        qint64 longest = 0;
        QElapsedTimer whole;
        whole.start();
        // Reads again and again for five seconds. The pause of 5 ms lies outside the measured
        // time, because the timer is started anew in each pass.
        for (QElapsedTimer timer; whole.elapsed() < 5000; QTest::qSleep(5)) {
            timer.start();
            PictureFileStruct picture;
            m_data.GetLocalFile()->GetPictureFile(picture, 1);
            longest = std::max(longest, timer.nsecsElapsed());
        }
        // Tells how far the purge got, since a short wait means little if hardly any rows were
        // deleted meanwhile.
        qInfo("%d of %d rows are left after 5 s", count(), OldRows);
        m_data.Uninit();
        QTest::setBenchmarkResult(longest / 1e6, QTest::WalltimeMilliseconds);
    }
};

SENTREL_TEST_MAIN(LocalLogBench)
#include "LocalLogBench.moc"
