#include "fixtures/Databases.h"
#include "fixtures/TestMain.h"
#include "logical/Local/LocalDataManager.h"
#include "logical/System/SystemManager.h"
#include "platform/common/LocalDBConn.h"
#include "platform/toolkit/Paths.h"

#include <QElapsedTimer>
#include <QProcess>

using namespace sentrel;

// The same burst of alarms, once through the log and once through the plain sqlite3 shell.
class LocalLogBench : public QObject {
    Q_OBJECT

    static constexpr int s_rows = 50000;
    static constexpr int s_rowsOfBatch = 1000;

    CLocalDataManager& m_data = *Rivet::CSingleton<CLocalDataManager>::Instance();

private slots:
    void initTestCase()
    {
        QVERIFY(fixtures::CopyDatabases({"System", "Local"}));
        QVERIFY(
            QFile::copy(SentrelGUIToolkit::GetTargetPathFile("Local"), SentrelGUIToolkit::GetTargetPathFile("Shell")));
        Rivet::CSingleton<CSystemManager>::Instance()->GetSystemConfig()->SetLogRetentionTime(100 * 365);
    }

    void Log()
    {
        AlarmLogStruct alarm = {.LogType = 3,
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
        QBENCHMARK_ONCE
        {
            QVERIFY(m_data.Init());
            for (int number = 0; number < s_rows; ++number)
                m_data.GetLocalLog()->AddAlarmLog(alarm);
            m_data.Uninit();
        }
    }

    // How long the longest of many small reads waits while the log is written.
    void WaitOfOtherThreads()
    {
        QVERIFY(m_data.Init());
        for (int number = 0; number < s_rows; ++number)
            m_data.GetLocalLog()->AddAlarmLog({.OccurTime = 1700000000});
        qint64 longest = 0;
        for (int i = 0; i < 10; ++i) {
            QElapsedTimer timer;
            timer.start();
            PictureFileStruct picture;
            m_data.GetLocalFile()->GetPictureFile(picture, 1);
            longest = std::max(longest, timer.nsecsElapsed());
        }
        m_data.Uninit();
        QTest::setBenchmarkResult(longest / 1e6, QTest::WalltimeMilliseconds);
    }

    void Shell()
    {
        QByteArray script = "PRAGMA synchronous=FULL; PRAGMA journal_mode=TRUNCATE;\n";
        for (int number = 0; number < s_rows; ++number) {
            if (number % s_rowsOfBatch == 0)
                script += "BEGIN IMMEDIATE;\n";
            script += "INSERT INTO AlarmLog (LogType, OccurTime, DeviceName, DeviceID, DeviceCategory, GroupName,"
                      " ElementName, ElementType, ElementID, UserName, UserID, RelatedChannelNames, RelatedHDDNames,"
                      " Comment) VALUES (3, '2023-11-14 22:13:20', 'Gate', 1, 0, 'Yard', 'Camera', 0, 1, 'Ada', 2, '',"
                      " '', '');\n";
            if (number % s_rowsOfBatch == s_rowsOfBatch - 1)
                script += "COMMIT;\n";
        }
        QProcess shell;
        QBENCHMARK_ONCE
        {
            shell.start("sqlite3", {"-bail", SentrelGUIToolkit::GetTargetPathFile("Shell")});
            shell.write(script);
            shell.closeWriteChannel();
            QVERIFY(shell.waitForFinished());
        }
        QCOMPARE(shell.exitCode(), 0);
    }
};

SENTREL_TEST_MAIN(LocalLogBench)
#include "LocalLogBench.moc"
