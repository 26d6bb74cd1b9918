/*
 * Measures how long two models of the groups, the shared one and the small tree of GroupTrees.h,
 * take to be built and to follow a change, next to plain item models with the same rows.
 * initTestCase() fills the database once, and the cases then work on that one stock in the order
 * of their declaration. They leave their changes behind, so those that count on the full number of
 * groups must stand before DeleteGroups(). The plain cases write to the database through the
 * sessions and change their rows by hand, without telling the group manager.
 */
#include "GroupTrees.h"

#include "fixtures/client/Client.h"
#include "logical/Entity/DatabaseSession/GroupingSession.h"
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
        // The manager lets go of its groups before the tables are filled behind its back, and
        // Load() reads them afterwards.
        Groups().Unload();
        CEntityDBConn& database = The<CEntityDBConn>();
        // One transaction spans the 256 groups and 1,024 cameras, so there is one commit instead
        // of 1,280.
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

    // The yardstick of the two above: the same rows, and nothing that follows their changes.
    void BuildPlainModel()
    {
        QBENCHMARK
        {
            QStandardItemModel model;
            Fill(model);
            QCOMPARE(model.rowCount(), Limits::Groups);
        }
    }

    // From the change to the rows that show it.
    void RenameCamera()
    {
        const Modexa::CIGroupManagerModel model(&Groups());
        const trees::GroupTree tree;
        // Counted from 1, camera 1000 is the last one of the group at index 249: 249 * 4 + 3 + 1.
        const auto camera = Groups().FindCamera(1000);
        int number = 0;
        QBENCHMARK
        {
            camera->SetName("New name " + std::to_string(++number));
            Settle();
        }
    }

    // The yardstick of each change: its rows in the database, then two plain models.
    void RenameInPlainModels()
    {
        // Camera 999 is child 2 of item 249, as 249 * 4 + 2 + 1 = 999. That holds only while the
        // groups stand in their first order, so this case must run before the groups are moved.
        PlainModels plain;
        int number = 0;
        QBENCHMARK
        {
            const std::string name = "Plain name " + std::to_string(++number);
            QVERIFY(GroupNodeSession::UpdateName(CameraTable, 999, name));
            for (QStandardItemModel& model : plain.Models)
                model.item(249)->child(2)->setText(QString::fromStdString(name));
        }
    }

    void MoveLastGroupToTheTop()
    {
        const Modexa::CIGroupManagerModel model(&Groups());
        const trees::GroupTree tree;
        // The last group is looked up anew in each pass, so each pass is a real move.
        QBENCHMARK
        {
            Groups().SetGroupIndex(Groups().GetGroups().back()->GetID(), 0);
            Settle();
        }
    }

    void MoveInPlainModels()
    {
        PlainModels plain;
        std::vector<ID> order;
        for (const auto& group : Groups().GetGroups())
            order.push_back(group->GetID());
        // The order 1, 2, ..., 256 becomes 256, 1, ..., 255, and the models take the same step
        // with their last row.
        QBENCHMARK
        {
            std::rotate(order.begin(), order.end() - 1, order.end());
            QVERIFY(GroupingSession::Reorder(order));
            for (QStandardItemModel& model : plain.Models)
                model.insertRow(0, model.takeRow(Limits::Groups - 1));
        }
    }

    void DeleteGroups()
    {
        const Modexa::CIGroupManagerModel model(&Groups());
        const trees::GroupTree tree;
        // Measured once, since a pass uses up 50 groups: after five passes only six of the 256
        // would be left.
        QBENCHMARK_ONCE
        {
            for (int i = 0; i < 50; ++i)
                Groups().DeleteGroup(Groups().GetGroups().front()->GetID());
            Settle();
        }
        QCOMPARE(model.rowCount(), int(Groups().GetGroups().size()));
    }

    void DeleteInPlainModels()
    {
        PlainModels plain;
        // The manager isn't told of these deletions, so groups[i] stays valid and is always the
        // group that row 0 shows.
        const auto groups = Groups().GetGroups();
        QBENCHMARK_ONCE
        {
            for (int i = 0; i < 50; ++i) {
                QVERIFY(GroupingSession::Delete(groups[i]->GetID(), 0));
                for (QStandardItemModel& model : plain.Models)
                    model.removeRow(0);
            }
        }
    }

private:
    static QStandardItem* MakeItem(const std::string& name, ID id, int role)
    {
        // The item has no owner until the caller appends it to a parent or a model.
        auto* item = new QStandardItem(QString::fromStdString(name));
        item->setData(id.AsUnsigned(), role);
        return item;
    }

    static void Fill(QStandardItemModel& model)
    {
        for (const auto& group : Groups().GetGroups()) {
            // The cameras are hung on the item before it joins the model, which therefore
            // announces one row for the whole group.
            QStandardItem* item = MakeItem(group->GetName(), group->GetID(), ItemRole::GroupId);
            for (const auto& camera : group->GetCameras())
                item->appendRow(MakeItem(camera->GetName(), camera->GetID(), ItemRole::CameraId));
            model.appendRow(item);
        }
    }

    struct PlainModels {
        std::array<QStandardItemModel, 2> Models;

        PlainModels() { std::for_each(Models.begin(), Models.end(), Fill); }
    };
};

SENTREL_CLIENT_TEST_MAIN(GroupModelsBench)
#include "GroupModelsBench.moc"
