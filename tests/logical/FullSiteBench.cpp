#include "fixtures/Databases.h"
#include "fixtures/TestMain.h"
#include "FullSite.h"

class FullSiteBench : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        Rivet::CSingleton<Rivet::CMessageLoopForNotify>::Instance()->Start();
        QVERIFY(fixtures::CopyDatabases({"Entity"}));
        QVERIFY(StoreFullSite());
    }

    void StartAndEnd()
    {
        QBENCHMARK
        {
            LoadSite();
            UnloadSite();
        }
    }

    // Most of it is the disk's.
    void MoveCamera()
    {
        LoadSite();
        auto& groups = *Rivet::CSingleton<sentrel::CGroupManager>::Instance();
        int group = 1;
        QBENCHMARK
        {
            groups.MoveCamera(1, group, group % 256 + 1, 0);
            group = group % 256 + 1;
        }
        UnloadSite();
    }
};

SENTREL_TEST_MAIN(FullSiteBench)
#include "FullSiteBench.moc"
