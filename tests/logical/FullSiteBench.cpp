/*
 * Measures what a full site costs: loading it, changing rights on all cameras, moving a camera and
 * deleting many elements. The site is stored once for all tests, and Qt Test runs them in the
 * order of their declaration. The one that deletes all groups therefore stands last, as the others
 * would find an empty site after it.
 */
#include "fixtures/Databases.h"
#include "fixtures/OwnTime.h"
#include "fixtures/TestMain.h"
#include "FullSite.h"
#include "logical/System/UserConfig.h"

#include <QElapsedTimer>

#include <numeric>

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
        // Unloading belongs to the measured block, so that each repetition starts with nothing
        // loaded.
        QBENCHMARK
        {
            LoadSite();
            UnloadSite();
        }
    }

    // An administrator is added, and a commit takes all cameras from ten of them and gives them back.
    void RightsOnAllCameras()
    {
        QVERIFY(fixtures::CopyDatabases({"System"}));
        sentrel::CUserConfig users;
        QVERIFY(users.AddUser("root", "secret", sentrel::UserRole::SuperUser));
        std::vector<sentrel::ID> cameras(1024);
        std::iota(cameras.begin(), cameras.end(), 1);
        for (int number = 0; number < 10; ++number)
            QVERIFY(users.AddUser("Ada " + std::to_string(number), "secret", sentrel::UserRole::Administrator));
        QVERIFY(users.GrantCamerasToAdministrators(cameras));
        const std::vector<sentrel::UserPermissionStruct> rights = users.GetUserByName("Ada 1")->GetPermissions();
        // Each camera carries 12 rights, so 1024 cameras make 12,288.
        QCOMPARE(rights.size(), 12U * 1024);
        QElapsedTimer clock;
        clock.start();
        fixtures::COwnTime own;
        const auto tell = [&](const char* deed) {
            // The restart returns the time since the last call and begins anew, so each line
            // covers one step only.
            qInfo("%s: %lld ms, of them %.0f ms of its own", deed, clock.restart(), own.Take());
        };
        QVERIFY(users.AddUser("Bea", "secret", sentrel::UserRole::Administrator, rights));
        tell("An administrator with 12,288 rights");
        QVERIFY(users.RevokeCamerasFromUsers(cameras));
        tell("All cameras taken from eleven");
        QVERIFY(users.GrantCamerasToAdministrators(cameras));
        tell("All cameras given to eleven");
    }

    // Most of it is the disk's.
    void MoveCamera()
    {
        LoadSite();
        auto& groups = *Rivet::CSingleton<sentrel::CGroupManager>::Instance();
        // Follows where camera 1 is, because each move has to name the group that it leaves. The
        // next group is group % 256 + 1: 1 leads to 2, and 256 leads back to 1.
        int group = 1;
        QBENCHMARK
        {
            groups.MoveCamera(1, group, group % 256 + 1, 0);
            group = group % 256 + 1;
        }
        UnloadSite();
    }

    // What a deed of the operator costs the GUI thread: one by one, as before, and together.
    void DeletionsTogether()
    {
        LoadSite();
        auto& groups = *Rivet::CSingleton<sentrel::CGroupManager>::Instance();
        std::vector<sentrel::ID> cameras;
        std::vector<sentrel::ID> all;
        // The IDs are gathered before anything is timed, so the loops below neither walk lists
        // that they change nor pay for the search.
        for (const auto& group : groups.GetGroups()) {
            all.push_back(group->GetID());
            for (const auto& camera : group->GetCameras())
                cameras.push_back(camera->GetID());
        }
        // Gives milliseconds with their fraction. A QVERIFY that fails inside the work returns
        // from that lambda only, so the test goes on but is still marked as failed.
        const auto measure = [](const auto& work) {
            QElapsedTimer timer;
            timer.start();
            work();
            return double(timer.nsecsElapsed()) / 1e6;
        };
        // Both ways remove 64 cameras, places 0 to 63 and then 64 to 127, so their times compare
        // directly. The groups are deleted with the remaining 896 cameras still in them.
        constexpr int Some = 64;
        const double single = measure([&] {
            for (int place = 0; place < Some; ++place)
                QVERIFY(groups.RemoveCamera(cameras[place]));
        });
        const double together = measure([&] {
            QVERIFY(groups.Elements<sentrel::CCamera>().Remove({cameras.begin() + Some, cameras.begin() + 2 * Some}));
        });
        const double whole = measure([&] { QVERIFY(groups.DeleteGroups(all)); });
        UnloadSite();
        qInfo("%d cameras one by one %.0f ms, together %.0f ms; all %zu groups %.0f ms", Some, single, together,
            all.size(), whole);
        QVERIFY(together < single);
    }
};

SENTREL_TEST_MAIN(FullSiteBench)
#include "FullSiteBench.moc"
