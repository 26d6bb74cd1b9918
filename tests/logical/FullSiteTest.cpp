/*
 * Stores a full site once, then checks what loading it reads and which rows each change writes.
 * CDatabaseTrace records the statements, and each Take call hands over those gathered since the
 * last one. The load test must run first, because the rows after it change the site that it left
 * in memory.
 */
#include "FullSite.h"
#include "fixtures/Databases.h"
#include "fixtures/TestMain.h"

using namespace sentrel;
using fixtures::CDatabaseTrace;

static CGroupManager& Groups()
{
    return *Rivet::CSingleton<CGroupManager>::Instance();
}

class FullSiteTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        CDatabaseTrace::Start();
        Rivet::CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
        QVERIFY(fixtures::CopyDatabases({"Entity"}));
        QVERIFY(StoreFullSite());
    }

    void cleanupTestCase() { UnloadSite(); }

    void StartReadsEachTableOnce()
    {
        CDatabaseTrace::TakeQueries();
        CDatabaseTrace::TakeWrites();
        LoadSite();
        QStringList tables;
        // The fourth word is the table, as "SELECT * FROM Camera" gives "Camera". A table read
        // twice would stand in the sorted list twice and fail the comparison.
        for (const QString& query : CDatabaseTrace::TakeQueries())
            tables.append(query.section(' ', 3, 3));
        tables.sort();
        QCOMPARE(tables,
            QStringList({"AlarmInputNode", "Camera", "DecodeOutputNode", "Grouping", "SMS", "StorageServer",
                "StorageServerEvent", "StorageServerGuard"}));
        QCOMPARE(CDatabaseTrace::TakeWrites(), QStringList());
        QCOMPARE(Groups().GetGroups().size(), 256);
        // Groups hold four cameras each, and names count from 0: 255 * 4 + 3 = 1023.
        QCOMPARE(Groups().GetGroups()[255]->GetCameras()[3]->GetName(), std::string("Camera 1023"));
    }

    void ChangeWritesItsOwnRows_data()
    {
        QTest::addColumn<std::function<bool()>>("change");
        QTest::addColumn<QStringList>("rows");
        const auto add = [](const char* name, std::function<bool()> change, const QStringList& rows) {
            QTest::newRow(name) << change << rows;
        };
        add("name of a camera", [] { return Groups().FindCamera(500)->SetName("New"); }, {"Camera 500"});
        // Relies on the row above having already set "New", so that nothing is left to write.
        add("the same name", [] { return Groups().FindCamera(500)->SetName("New"); }, {});
        add("last camera to another group", [] { return Groups().MoveCamera(8, 2, 9, -1); }, {"Camera 8"});
        // Cameras 9 and 10 trade places. The expected rows are sorted as text, which puts "Camera
        // 10" before "Camera 9".
        add("first camera to the second place", [] { return Groups().MoveCamera(9, 3, 3, 1); },
            {"Camera 10", "Camera 9"});
        add("last group", [] { return bool(Groups().DeleteGroup(256)); },
            {"Camera 1021", "Camera 1022", "Camera 1023", "Camera 1024", "Grouping 256"});
        add("neighbouring groups", [] { return Groups().SetGroupIndex(1, 1); }, {"Grouping 1", "Grouping 2"});
    }

    void ChangeWritesItsOwnRows()
    {
        QFETCH(const std::function<bool()>, change);
        QFETCH(const QStringList, rows);
        CDatabaseTrace::TakeWrites();
        QVERIFY(change());
        QStringList written = CDatabaseTrace::TakeWrites();
        written.sort();
        QCOMPARE(written, rows);
    }
};

SENTREL_TEST_MAIN(FullSiteTest)
#include "FullSiteTest.moc"
