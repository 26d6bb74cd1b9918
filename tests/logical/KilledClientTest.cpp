/*
 * Kills a process in the middle of random changes to groups, and checks that the database it
 * leaves is consistent. The program plays both parts: started with SENTREL_TEST_SEED set, it
 * changes groups without end; otherwise it runs the test, which starts itself again as that child.
 * The rounds share one database, so each child goes on from what the last one left.
 */
#include "fixtures/Databases.h"
#include "fixtures/DatabaseTrace.h"
#include "fixtures/TestMain.h"
#include "platform/common/EntityDBConn.h"
#include "RandomChanges.h"

#include <QProcess>

using namespace sentrel;
using Rivet::CSingleton;

// The process that is killed while it changes groups.
static int ChangeUntilKilled()
{
    CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
    CDeviceManager devices(EncodingKind());
    devices.Load();
    Groups().Load();
    QRandomGenerator random(qEnvironmentVariableIntValue("SENTREL_TEST_SEED"));
    for (int change = 0;; ++change) {
        if (change == 10)
            std::puts("ready"), std::fflush(stdout);
        ChangeSomething(random, devices);
    }
}

class KilledClientTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        fixtures::CDatabaseTrace::Start();
        QVERIFY(fixtures::CopyDatabases({"Entity", "EncodeDevice"}));
        CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
        QVERIFY(fixtures::OpenSite(DescribeSite(1, 70)));
        CDeviceManager devices(EncodingKind());
        devices.Load();
        QVERIFY(AddRecorder(devices, 1));
    }

    void cleanupTestCase() { TALV_Cleanup(); }

    void KilledAtAnyMomentIsConsistent()
    {
        int groups = 0;
        for (int round = 0; round < 12; ++round) {
            QProcess process;
            QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
            environment.insert("SENTREL_TEST_SEED", QString::number(round + 1));
            process.setProcessEnvironment(environment);
            process.start(QCoreApplication::applicationFilePath(), {});
            QVERIFY(process.waitForReadyRead());
            // Waits 5 to 59 ms, differently on each run, so that the kill hits different points of
            // a change.
            QTest::qWait(QRandomGenerator::global()->bounded(5, 60));
            process.kill();
            process.waitForFinished();

            fixtures::CDatabaseTrace::TakeWrites();
            Groups().Load();
            groups += int(Groups().GetGroups().size());
            // Loading writes when it has to mend a sequence, so no writes means that the order was
            // whole.
            QCOMPARE(fixtures::CDatabaseTrace::TakeWrites(), QStringList());
            Sqlite3DO::CSQLite3Recordset rows;
            // SQLite returns one row for each broken reference, so an empty result is the good
            // one.
            QVERIFY(CSingleton<CEntityDBConn>::Instance()->Execute("PRAGMA foreign_key_check", rows) && rows.IsEOF());
            Groups().Unload();
        }
        // Without this the test would also pass if the children had stored nothing.
        QVERIFY(groups > 0);
    }
};

int main(int argc, char** argv)
{
    if (qEnvironmentVariableIsSet("SENTREL_TEST_SEED"))
        return ChangeUntilKilled();
    return fixtures::RunTest(argc, argv, []() -> QObject* { return new KilledClientTest; });
}
#include "KilledClientTest.moc"
