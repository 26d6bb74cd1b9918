#include "GroupTrees.h"

#include "fixtures/client/Client.h"
#include "platform/common/EntityDBConn.h"
#include "platform/modexa/models/GroupManagerModel.h"

using namespace fixtures;
using namespace sentrel;

// The largest system: 1,024 cameras in 256 groups.
class GroupModelsBench : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient({.Pages = false});
        Groups().Unload();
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
        Groups().Load();
    }

    void BuildSharedModel()
    {
        QBENCHMARK
        {
            const Modexa::CIGroupManagerModel model(&Groups());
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
        const Modexa::CIGroupManagerModel model(&Groups());
        const trees::GroupTree tree;
        const auto camera = Groups().FindCamera(1000);
        int number = 0;
        QBENCHMARK
        {
            camera->SetName("New name " + std::to_string(++number));
            Settle();
        }
    }

    void MoveLastGroupToTheTop()
    {
        const Modexa::CIGroupManagerModel model(&Groups());
        const trees::GroupTree tree;
        QBENCHMARK
        {
            Groups().SetGroupIndex(Groups().GetGroups().back()->GetID(), 0);
            Settle();
        }
    }

    void DeleteGroups()
    {
        const Modexa::CIGroupManagerModel model(&Groups());
        const trees::GroupTree tree;
        QBENCHMARK_ONCE
        {
            for (int i = 0; i < 50; ++i)
                Groups().DeleteGroup(Groups().GetGroups().front()->GetID());
            Settle();
        }
        QCOMPARE(model.rowCount(), int(Groups().GetGroups().size()));
    }

private:
};

SENTREL_CLIENT_TEST_MAIN(GroupModelsBench)
#include "GroupModelsBench.moc"
