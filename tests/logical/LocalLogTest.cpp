/*
 * Drives the local log against a real SQLite database: rows are queued through the shared data
 * manager or a bare CLocalLogWriter and read back by query once the writer has stopped. Before a
 * test the three log tables are emptied and the manager is initialised; afterwards it is shut
 * down, also when the test has already done so itself. Tests about a busy database hold its write
 * lock from a second connection. One test starts this same executable again as a child that is
 * killed while it writes.
 */
#include "fixtures/Databases.h"
#include "fixtures/TestMain.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/System/SystemManager.h"
#include "platform/common/LocalDBConn.h"
#include "platform/rivet/TimeUtil.h"
#include "platform/toolkit/Paths.h"

#include <QProcess>

#include <cstdio>

using namespace sentrel;

class LocalLogTest : public QObject {
    Q_OBJECT

    static constexpr std::int64_t s_noon = 1700000000;
    // The largest unsigned value, given as the row limit when a query must not be cut short.
    static constexpr unsigned s_all = ~0U;

    CLocalDataManager& m_data = *Rivet::CSingleton<CLocalDataManager>::Instance();

    static bool Execute(const std::string& sql) { return Rivet::CSingleton<CLocalDBConn>::Instance()->Execute(sql); }

    // The number ends up in ElementID, by which the tests recognise a row and check the order.
    // UserID is 2, so a query must name user 2 to see the row.
    static AlarmLogStruct MakeAlarm(int number, std::int64_t time = s_noon)
    {
        return {.LogType = 3,
            .OccurTime = time,
            .DeviceName = "Gate",
            .DeviceID = 1,
            .DeviceCategory = 0,
            .GroupName = "Yard",
            .ElementName = "Camera",
            .ElementType = 0,
            .ElementID = number,
            .UserName = "Ada",
            .UserID = 2};
    }

    // A plain row for tests that hand SQL to a writer themselves. Its user and date match what
    // ReadAlarms asks for, so it is counted there.
    inline static const std::string s_insert =
        "INSERT INTO AlarmLog (LogType, OccurTime, UserID) VALUES (1, '2023-11-14', 2)";

    // Another program that writes to the database. The client's patience is cut short meanwhile.
    class CHolder {
    public:
        // BEGIN IMMEDIATE takes SQLite's write lock at once rather than at the first write. From
        // then on a write on the shared connection gives up after about 1 ms instead of waiting
        // for seconds.
        CHolder()
        {
            Execute("PRAGMA busy_timeout = 1");
            m_database.Execute("BEGIN IMMEDIATE");
        }
        // Gives the shared connection a timeout of 5000 ms again, but does not end the
        // transaction; that is what Release is for.
        ~CHolder() { Execute("PRAGMA busy_timeout = 5000"); }
        void Release() { m_database.Execute("ROLLBACK"); }

    private:
        Sqlite3DO::CDatabase m_database{SentrelGUIToolkit::GetTargetPathFile("Local").toStdString()};
    };

    // What a listener has heard. The test polls the fields while the writer reports, hence the
    // atomics. IsBlocked holds the latest state, LostRows the sum over the reports.
    struct Told {
        std::atomic<bool> IsBlocked = false;
        std::atomic<std::size_t> LostRows = 0;

        // The listener points to this object, which must therefore outlive the last report. The
        // tests declare it before the writer, or before the guard that shuts the log down.
        CLocalLogWriter::Listener GetListener()
        {
            return [this](const LogTrouble& trouble) { IsBlocked = trouble.IsBlocked, LostRows += trouble.LostRows; };
        }
    };

    // Everything that was queued, after the writer has ended.
    std::vector<AlarmLogStruct> ReadAlarms()
    {
        // Stopping first brings the queued rows into the database before the query. The writer
        // stays stopped afterwards, so rows added later wait for another Start.
        m_data.GetLocalLog()->Stop();
        std::vector<AlarmLogStruct> rows;
        m_data.GetLocalLog()->QueryAlarmLogs(rows, 0, s_noon * 2, {2}, s_all);
        return rows;
    }

    // The child process of the power cut: says when its first rows are stored and goes on, for a minute at most.
    [[noreturn]] static void WriteUntilKilled(const QByteArray& home)
    {
        // Must be set before the log is first used, so that the rows go into the copy of the
        // database that the parent inspects later.
        qputenv("SENTREL_HOME", home);
        CLocalLog log;
        log.Start();
        // Serves as the time of the rows and as the start of the 60 seconds below.
        const std::int64_t now = std::time(nullptr);
        int number = 0;
        while (number < 30000)
            log.AddAlarmLog(MakeAlarm(number++, now));
        std::vector<AlarmLogStruct> stored;
        // The parent expects at least one stored row after the kill, so nothing is announced
        // before a query has returned one.
        while (stored.empty())
            log.QueryAlarmLogs(stored, now, now, {2}, 1);
        std::puts("writing");
        // Standard output is a pipe here and therefore fully buffered. Without the flush the
        // parent would not see the word in time.
        std::fflush(stdout);
        // Keeps rows coming, so that the kill strikes while there is still something to write.
        while (std::time(nullptr) < now + 60) {
            log.AddAlarmLog(MakeAlarm(number++, now));
            std::this_thread::sleep_for(std::chrono::microseconds(1));
        }
        // Ends the process without running destructors, so the log is not shut down in an orderly
        // way here either.
        std::_Exit(1);
    }

private slots:
    void initTestCase()
    {
        // Only the child has this variable. It must branch off before anything else, or it would
        // run the whole suite and start a child of its own.
        if (const QByteArray home = qgetenv("POWER_CUT_HOME"); !home.isEmpty())
            WriteUntilKilled(home);
        QVERIFY(fixtures::CopyDatabases({"System", "Local"}));
        // 36500 days, about a century, so that the purge at the start of the log spares rows dated
        // s_noon, which lies in 2023.
        Rivet::CSingleton<CSystemManager>::Instance()->GetSystemConfig()->SetLogRetentionTime(100 * 365);
    }

    void init()
    {
        for (const char* table : {"AlarmLog", "OperationLog", "SystemLog"})
            QVERIFY(Execute(std::string("DELETE FROM ") + table));
        QVERIFY(m_data.Init());
    }

    void cleanup() { m_data.Uninit(); }

    void EveryAlarmOfABurstIsInTheLogInOrder()
    {
        const int count = 50000;
        auto* const database = Rivet::CSingleton<CLocalDBConn>::Instance();
        database->BeginTransaction(); // nothing can be written yet, and adding must not wait for it
        for (int number = 0; number < count; ++number)
            m_data.GetLocalLog()->AddAlarmLog(MakeAlarm(number));
        QVERIFY(database->Commit());

        // Others get their turn in the middle of the work.
        Sqlite3DO::CSQLite3Recordset written;
        QVERIFY(database->Execute("SELECT COUNT(*) FROM AlarmLog", written));
        // Fewer than 50000 rows so soon after the commit shows that the backlog is not written in
        // one go, and the picture file below has to get in between.
        QVERIFY(written.GetInt(0) < count);
        QVERIFY(m_data.GetLocalFile()->AddPictureFile(1, "a.jpg", "/a.jpg", s_noon, 1) > 0);

        const std::vector<AlarmLogStruct> rows = ReadAlarms();
        QCOMPARE(rows.size(), std::size_t(count));
        for (int number = 0; number < count; ++number) {
            // The plain comparison spares 50000 calls of QCOMPARE, which is reached only for a
            // mismatch, to report both numbers.
            if (rows[number].ElementID != number)
                QCOMPARE(rows[number].ElementID, number);
        }
    }

    void ARefusedTransactionIsWrittenAgain()
    {
        int attempts = 0;
        CLocalLogWriter writer;
        QVERIFY(writer.Start());
        writer.Write([&] { Execute(s_insert); });
        // Fails on the first attempt, as there is no table of that name, and inserts on the
        // second. The callback drops the result of Execute, so the writer must notice the refusal
        // by itself. Callbacks can run more than once, yet exactly two rows may result.
        writer.Write([&] { Execute(++attempts == 1 ? "INSERT INTO Nothing VALUES (1)" : s_insert); });
        writer.Stop();
        QCOMPARE(ReadAlarms().size(), 2U);
    }

    void RowsWaitForTheWritersStart()
    {
        // Besides checking for an empty log, this stops the writer, so the next row is queued
        // while none is running.
        QVERIFY(ReadAlarms().empty());
        m_data.GetLocalLog()->AddAlarmLog(MakeAlarm(1));
        QVERIFY(m_data.GetLocalLog()->Start());
        QCOMPARE(ReadAlarms().size(), 1U);
    }

    void RowsWaitWhileAnotherProgramHoldsTheDatabase()
    {
        // Stops the manager's own writer, which leaves the one below as the only one at work.
        QVERIFY(ReadAlarms().empty());
        CHolder holder;
        Told told;
        std::atomic<int> attempts = 0;
        CLocalLogWriter writer(10);
        QVERIFY(writer.Start());
        writer.SetListener(told.GetListener());
        writer.Write([&] { ++attempts, Execute(s_insert); });
        // Once the writer is stuck with the first row, that row no longer takes up room in the
        // queue. Filling the queue earlier would make the number of lost rows a matter of chance.
        QTRY_VERIFY_WITH_TIMEOUT(told.IsBlocked, 20000);
        for (int row = 0; row < 13; ++row)
            writer.Write([] { Execute(s_insert); });
        // The queue takes 10 of the 13 rows and 3 are lost. With the row already in work, 1 + 10 =
        // 11 rows reach the table in the end.
        QTRY_COMPARE_WITH_TIMEOUT(told.LostRows.load(), 3U, 20000);
        QTRY_VERIFY_WITH_TIMEOUT(attempts > 3, 20000);
        holder.Release();
        QTRY_VERIFY_WITH_TIMEOUT(!told.IsBlocked, 20000);
        writer.Stop();
        QCOMPARE(ReadAlarms().size(), 11U);
        QCOMPARE(told.LostRows.load(), 3U);
    }

    void RowsLostAtTheEndAreToldAtTheNextStart()
    {
        m_data.Uninit();
        // The lock must be held before Init, so that this run of the log cannot store anything.
        CHolder holder;
        QVERIFY(m_data.Init());
        m_data.GetLocalLog()->AddAlarmLog(MakeAlarm(1));
        m_data.GetLocalLog()->AddAlarmLog(MakeAlarm(2));
        // Both rows are given up here with no listener set, so their number has to be kept until
        // the next run.
        m_data.Uninit();
        holder.Release();

        Told told;
        QVERIFY(m_data.Init());
        m_data.GetLocalLog()->SetTroubleListener(told.GetListener());
        // Runs before told is destroyed, also when a check leaves the function early, so that no
        // report reaches a dead object.
        const auto end = qScopeGuard([this] { m_data.Uninit(); });
        QTRY_COMPARE_WITH_TIMEOUT(told.LostRows.load(), 2U, 20000);
    }

    void RowsReturnAsTheyWereWritten()
    {
        // 70 characters are 140 bytes in UTF-8. The device name comes back with 64 characters, or
        // 128 bytes, so its limit counts characters; the channel names are not cut at this length.
        const std::string longName = QString("ü").repeated(70).toStdString();
        const std::string cutName = QString("ü").repeated(64).toStdString();
        CLocalLog* const log = m_data.GetLocalLog();
        AlarmLogStruct alarm = MakeAlarm(5);
        alarm.DeviceName = longName;
        alarm.RelatedChannelNames = longName;
        alarm.RelatedHDDNames = "HDD'1";
        log->AddAlarmLog(alarm);
        log->AddAlarmLog(MakeAlarm(6));
        // The values after the text are those of alarm 5. Alarm 6 differs in the last one alone
        // and must keep its empty comment. The alarm may still be queued, so the update has to
        // take effect after the insert.
        log->UpdateComment("it's nothing", 3, s_noon, 1, 0, 0, 5);
        log->AddOperationLog({.LogType = OperationLogStruct::AddUser,
            .OccurTime = s_noon,
            .DeviceName = "d",
            .DeviceCategory = 1,
            .GroupName = "g",
            .ElementName = "e",
            .ElementType = 7,
            .ElementID = 8,
            .UserName = "u",
            .UserID = 2,
            .VideoFileID = 9,
            .PictureFileID = 10});
        log->AddSystemLog({.LogType = SystemLogStruct::Lock, .OccurTime = s_noon, .UserName = "u", .UserID = 2});

        const std::vector<AlarmLogStruct> alarms = ReadAlarms();
        QCOMPARE(alarms.size(), 2U);
        QCOMPARE(alarms[0].DeviceName, cutName);
        QCOMPARE(alarms[0].RelatedChannelNames, longName);
        QCOMPARE(alarms[0].RelatedHDDNames, "HDD'1");
        QCOMPARE(alarms[0].Comment, "it's nothing");
        QCOMPARE(alarms[0].OccurTime, s_noon);
        QCOMPARE(alarms[1].Comment, "");
        QCOMPARE(alarms[1].GroupName + alarms[1].ElementName + alarms[1].UserName, "YardCameraAda");

        std::vector<OperationLogStruct> operations;
        QVERIFY(log->QueryOperationLogs(operations, s_noon, s_noon, {2}, s_all));
        QCOMPARE(operations.size(), 1U);
        const OperationLogStruct& operation = operations[0];
        QCOMPARE(operation.DeviceName + operation.GroupName + operation.ElementName + operation.UserName, "dgeu");
        // 1900 is the stored number of AddUser, written out so that a changed enumerator is
        // noticed.
        QCOMPARE((std::vector{operation.LogType, operation.DeviceCategory, operation.ElementType, operation.ElementID,
                     operation.UserID, operation.VideoFileID, operation.PictureFileID}),
            (std::vector{1900, 1, 7, 8, 2, 9, 10}));

        std::vector<SystemLogStruct> signIns;
        QVERIFY(log->QuerySystemLogs(signIns, s_noon, s_noon, {2}, s_all));
        QCOMPARE(signIns.size(), 1U);
        QCOMPARE(signIns[0].LogType, int(SystemLogStruct::Lock));
    }

    void SearchesFindTheNamedUsersAndTimes()
    {
        for (int second = 0; second < 5; ++second) {
            AlarmLogStruct row = MakeAlarm(second, s_noon + second);
            // Seconds 0, 2 and 4 belong to user -1, which a search names as ID(), and seconds 1
            // and 3 to user 3.
            row.UserID = second % 2 ? 3 : -1;
            m_data.GetLocalLog()->AddAlarmLog(row);
        }
        m_data.GetLocalLog()->Stop();

        const auto find = [&](std::int64_t begin, std::int64_t end, std::vector<ID> users, unsigned limit) {
            // The one row already in the list must survive, as a query appends. It is subtracted
            // again, so 0 means nothing found and -1 a refused search.
            std::vector<AlarmLogStruct> rows(1);
            const bool searched = m_data.GetLocalLog()->QueryAlarmLogs(rows, begin, end, users, limit);
            return searched ? int(rows.size()) - 1 : -1;
        };
        // Seconds 1, 2 and 3: both ends of the range belong to it.
        QCOMPARE(find(s_noon + 1, s_noon + 3, {3, ID()}, s_all), 3);
        QCOMPARE(find(s_noon, s_noon + 4, {3}, s_all), 2);
        QCOMPARE(find(s_noon, s_noon + 4, {3, ID()}, 4), 4);
        // An empty list of users finds nobody's rows, not everybody's.
        QCOMPARE(find(s_noon, s_noon + 4, {}, s_all), 0);
        QCOMPARE(find(-1, s_noon, {3}, s_all), -1);
        QCOMPARE(find(s_noon, -1, {3}, s_all), -1);
    }

    void OldRowsGoWithTheNextStart()
    {
        // The oldest moment that 30 days of retention still cover: the row at cut stays, the one a
        // second earlier goes.
        const std::int64_t cut = Rivet::TimeUtil::GotoDay(-30);
        m_data.GetLocalLog()->AddAlarmLog(MakeAlarm(1, cut - 1));
        m_data.GetLocalLog()->AddAlarmLog(MakeAlarm(2, cut));
        m_data.GetLocalLog()->AddSystemLog({.OccurTime = cut - 1, .UserID = 2});
        QCOMPARE(ReadAlarms().size(), 2U); // the start of today's work has purged already
        m_data.Uninit();

        CSystemConfig* const options = Rivet::CSingleton<CSystemManager>::Instance()->GetSystemConfig();
        const int days = options->GetLogRetentionTime();
        options->SetLogRetentionTime(30);
        QVERIFY(m_data.Init());
        // Init must have taken up the 30 days by the time it returns. The old value is back before
        // the rows are checked, as a failed check would leave the short time to the later tests.
        options->SetLogRetentionTime(days);

        const std::vector<AlarmLogStruct> rows = ReadAlarms();
        QCOMPARE(rows.size(), 1U);
        QCOMPARE(rows[0].ElementID, 2);
        std::vector<SystemLogStruct> signIns;
        QVERIFY(m_data.GetLocalLog()->QuerySystemLogs(signIns, 0, cut, {2}, s_all));
        QVERIFY(signIns.empty());
    }

    void APowerCutLosesNoMoreThanTheOpenBatch()
    {
        QTemporaryDir home;
        QVERIFY(QFile::copy(SentrelGUIToolkit::GetTargetPathFile("Local"), home.filePath("Local")));
        QProcess client;
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("POWER_CUT_HOME", home.path());
        client.setProcessEnvironment(environment);
        client.start(QCoreApplication::applicationFilePath(), QStringList());
        QByteArray output;
        // The wait fails when the child ends or stays silent too long. The loop then stops and the
        // check below reports it.
        while (!output.contains("writing") && client.waitForReadyRead())
            output += client.readAllStandardOutput();
        QVERIFY(output.contains("writing"));
        client.kill();
        QVERIFY(client.waitForFinished());

        CBaseDBConn database(home.filePath("Local").toStdString());
        Sqlite3DO::CSQLite3Recordset row;
        QVERIFY(database.Execute("PRAGMA integrity_check", row));
        QCOMPARE(row.GetString(0), "ok");
        QVERIFY(database.Execute("SELECT COUNT(*), MAX(ElementID) FROM AlarmLog", row));
        QVERIFY(row.GetInt(0) > 0);
        // The child numbers its rows from 0, so 30000 rows without a gap end with number 29999. A
        // lost row before a stored one would make the maximum larger than that.
        QCOMPARE(row.GetInt(1), row.GetInt(0) - 1); // none is missing in between
    }
};

SENTREL_TEST_MAIN(LocalLogTest)
#include "LocalLogTest.moc"
