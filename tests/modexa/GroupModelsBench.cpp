#include "GroupTrees.h"

#include "Client.h"
#include "fixtures/TestMain.h"
#include "platform/common/EntityDBConn.h"
#include "platform/modexa/models/GroupManagerModel.h"

using namespace sentrel;

// The largest system: 1,024 cameras in 256 groups.
class GroupModelsBench : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        m_client = std::make_unique<Client>();
        The<CGroupManager>().Unload();
        CEntityDBConn& database = The<CEntityDBConn>();
        database.BeginTransaction();
        for (int group = 0; group < Limits::Groups; ++group) {
            database.Execute("INSERT INTO Grouping VALUES (NULL, ?, ?)", {"Group " + std::to_string(group), group});
            for (int camera = 0; camera < 4; ++camera)
                database.Execute("INSERT INTO Camera (CameraName, GroupID, Sequence, PID, ChannelID)"
                                 " VALUES (?, ?, ?, 'Fennick', ?)",
                    {"Camera " + std::to_string(camera), group + 1, camera, group * 4 + camera + 1});
        }
        QVERIFY(database.Commit());
        The<CGroupManager>().Load();
    }
    void cleanupTestCase() { m_client.reset(); }

    void BuildSharedModel()
    {
        QBENCHMARK
        {
            const Modexa::CIGroupManagerModel model(&The<CGroupManager>());
            QCOMPARE(model.rowCount(), Limits::Groups);
        }
    }

    void BuildGroupTree()
    {
        QBENCHMARK
        {
            const trees::GroupTree tree;
            QCOMPARE(tree.rowCount(), Limits::Groups);
        }
    }

    // From the change to the rows that show it.
    void RenameCamera()
    {
        const Modexa::CIGroupManagerModel model(&The<CGroupManager>());
        const trees::GroupTree tree;
        const auto camera = The<CGroupManager>().FindCamera(1000);
        int number = 0;
        QBENCHMARK
        {
            camera->SetName("New name " + std::to_string(++number));
            Client::Settle();
        }
    }

    void MoveLastGroupToTheTop()
    {
        const Modexa::CIGroupManagerModel model(&The<CGroupManager>());
        const trees::GroupTree tree;
        QBENCHMARK
        {
            The<CGroupManager>().SetGroupIndex(The<CGroupManager>().GetGroups().back()->GetID(), 0);
            Client::Settle();
        }
    }

    void DeleteGroups()
    {
        const Modexa::CIGroupManagerModel model(&The<CGroupManager>());
        const trees::GroupTree tree;
        QBENCHMARK_ONCE
        {
            for (int i = 0; i < 50; ++i)
                The<CGroupManager>().DeleteGroup(The<CGroupManager>().GetGroups().front()->GetID());
            Client::Settle();
        }
        QCOMPARE(model.rowCount(), int(The<CGroupManager>().GetGroups().size()));
    }

private:
    std::unique_ptr<Client> m_client;
};

SENTREL_TEST_MAIN(GroupModelsBench)
#include "GroupModelsBench.moc"
