/*
 * Drives the group tab with mouse clicks, menu entries and dialog answers, and compares what the
 * tree, title, table and buttons then show. A test fills the group store shared through Groups(),
 * opens one or two tabs on it, and registers the answer to a dialog before the click that opens
 * it. After an action, events have to be processed before the result is read, because the tree
 * follows the store and the table follows the tree. Several tests change the store behind the
 * tab's back, while a menu or dialog is open, to prove that an action still hits its own target or
 * nothing.
 */
#include "ui/Groups/GroupTab.h"
#include "../Trees/Outline.h"
#include "fixtures/client/Client.h"
#include "platform/common/EntityDBConn.h"
#include "ui/Trees/GroupTreeView.h"

#include <QAbstractButton>
#include <QContextMenuEvent>
#include <QLabel>
#include <QMenu>

using namespace fixtures;
using namespace sentrel;

struct Tab : CGroupTab {
    Tab()
    {
        resize(1000, 560);
        Show(*this);
        Follow();
    }

    // Static, so that DeleteGroup can use it with no tab at hand. The second round of events is
    // needed because the tree's change reaches the table one step later.
    static void Follow()
    {
        Settle();
        QCoreApplication::processEvents(); // the table follows the tree
    }

    static void Press(QAbstractItemView& view, const QString& row, Qt::KeyboardModifiers keys = {})
    {
        // A row outside the viewport has a rectangle outside it too, and the click would miss, so
        // the view scrolls first and the rectangle is taken afterwards.
        view.scrollTo(FindRow(view, row));
        QTest::mouseClick(view.viewport(), Qt::LeftButton, keys, view.visualRect(FindRow(view, row)).center());
        Follow();
    }

    // By the keyboard.
    void OpenMenu(const QString& group)
    {
        // The menu event below carries an empty position, so the group has to be made current
        // before it is sent.
        Press(Tree, group);
        QContextMenuEvent key(QContextMenuEvent::Keyboard, {}, {});
        QCoreApplication::sendEvent(&Tree, &key);
    }

    QStringList EnabledEntries() const
    {
        QStringList texts;
        for (const QAction* action : Tree.GetMenu()->actions()) {
            // Separators are actions as well and count as enabled, so they would add empty texts
            // to the list.
            if (action->isEnabled() && !action->isSeparator())
                texts << action->text();
        }
        return texts;
    }

    void Choose(const QString& entry)
    {
        // A real click closes the popup before its action runs; left open, it would stand in the
        // way of a dialog that the action opens. An entry that is not in the menu is passed over
        // silently, so callers have to check the outcome.
        Tree.GetMenu()->hide();
        for (QAction* action : Tree.GetMenu()->actions()) {
            if (action->text() == entry)
                action->trigger();
        }
        Follow();
    }

    QString Title() const { return Find<QLabel>(*this, "m_pLabelTitle").text(); }
    QString Rows() const { return Outline(*Table.model()); }
    // The outline puts a group's children in brackets, so "A(Encode Channel Alarm Input) B(Encode
    // Channel Alarm Input)" becomes "A B". A group with other children would keep its brackets and
    // fail the comparison.
    QString GroupNames() const { return Outline(*Tree.model()).remove("(Encode Channel Alarm Input)"); }
    bool IsEnabled(const char* button) const { return Find(*this, button).isEnabled(); }

    // Both references are bound after the CGroupTab constructor and before the body of Tab's own,
    // so the views must exist by the end of the base constructor.
    CGroupTreeView& Tree = Find<CGroupTreeView>(*this, "m_pGroupTreeView");
    QTreeView& Table = Find<QTreeView>(*this, "m_pCameraTableView");
};

// Makes one group per character, in order: "ABC" gives the groups A, B and C.
static void AddGroups(const std::string& letters)
{
    for (const char letter : letters)
        AddGroup({letter});
}

// Deletes through the store, past the tab's button and question, as if the change came from
// elsewhere. The name must exist, since the lookup is dereferenced unchecked.
static void DeleteGroup(const std::string& name)
{
    Groups().DeleteGroup(Groups().FindGroupByName(name)->GetID());
    Tab::Follow();
}

static void AnswerWithName(const QString& name, const std::function<void()>& meanwhile = [] { })
{
    // The handler runs after this function has returned, so it holds copies of the name and the
    // callback. The callback runs while the dialog is open but not yet confirmed, which is the
    // moment the tests use to change the store.
    InDialog([=](QWidget& dialog) {
        meanwhile();
        Type(dialog, "m_pEditName", name);
        Confirm(dialog);
    });
}

class GroupTabTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { StartClient({.Site = SmallSite().replace("10.0.0.2", "9.0.0.2"), .Pages = false}); }
    void init()
    {
        for (const auto& group : Groups().GetGroups()) // of a table's earlier row
            Groups().DeleteGroup(group->GetID());
    }

    void NewGroupBecomesCurrentAndIsRenamed()
    {
        AddGroups("A");
        Tab tab;
        // A second tab on the same store has to pick up the new names and yet keep its own current
        // group, A.
        const Tab second;
        AnswerWithName("Yard");
        Click(tab, "m_pAddGroupBtn");
        tab.Follow();
        QCOMPARE(tab.Title(), "Resources of Group Yard");

        tab.OpenMenu("Yard");
        // The name looks like markup; title and tree must hand it on unchanged, neither escaped
        // nor stripped.
        AnswerWithName("<b>Hall");
        tab.Choose("Rename");
        QCOMPARE(tab.Title(), "Resources of Group <b>Hall");
        QCOMPARE(second.GroupNames(), "A <b>Hall");
        QCOMPARE(second.Title(), "Resources of Group A");
    }

    void TickedDevicesBecomeGroups()
    {
        for (const char* name : {"Gate", "Wall", "Centre"})
            AddDevice(name);
        Tab tab;
        Screenshot(tab, "group-tab-empty");
        InDialog([](QWidget& dialog) {
            // The checkbox turns the dialog from asking for a name to listing devices. Centre
            // appears there as its Encoder Board, and Wall is listed although it is a decoder.
            Click(dialog, "m_pCheckbox");
            auto& devices = Find<QTreeView>(dialog, "m_pTableView");
            QCOMPARE(Outline(*devices.model()), "Gate Wall Encoder Board");
            QCOMPARE(FindRow(devices, "Wall").siblingAtColumn(1).data().toString(), "Decode Device");
            for (const char* name : {"Gate", "Encoder Board"})
                devices.model()->setData(FindRow(devices, name), Qt::Checked, Qt::CheckStateRole);
            Screenshot(dialog, "add-group-devices");
            Confirm(dialog);
        });
        Click(tab, "m_pAddGroupBtn");
        tab.Follow();
        QCOMPARE(TakeNotice(), "Import succeed!");
        QCOMPARE(tab.GroupNames(), "Gate Encoder Board");
        // Gate's eight cameras and its one alarm input make nine rows.
        QCOMPARE(tab.Table.model()->rowCount(), 9);
        tab.Tree.expandAll();
        Screenshot(tab, "group-tab");
    }

    void TicksThatAreHiddenAgainDoNotCount()
    {
        AddDevice("Gate");
        Tab tab;
        InDialog([](QWidget& dialog) {
            Click(dialog, "m_pCheckbox");
            auto& devices = Find<QTreeView>(dialog, "m_pTableView");
            devices.model()->setData(FindRow(devices, "Gate"), Qt::Checked, Qt::CheckStateRole);
            // The second click goes back to the name field. The tick on Gate still sits in the
            // hidden list, and must not make a group beside Yard.
            Click(dialog, "m_pCheckbox");
            Type(dialog, "m_pEditName", "Yard");
            Confirm(dialog);
        });
        Click(tab, "m_pAddGroupBtn");
        tab.Follow();
        QCOMPARE(tab.GroupNames(), "Yard");
    }

    void MovedGroupStaysCurrent()
    {
        AddGroups("ABCDE");
        Tab tab;
        tab.OpenMenu("A");
        // The first two entries, for expanding and collapsing, are skipped. A is the topmost
        // group, so "Move Up" is missing from the enabled ones.
        QCOMPARE(tab.EnabledEntries().mid(2), QStringList({"Move Down", "New", "Rename", "Delete"}));
        tab.Choose("Move Down");
        QCOMPARE(tab.GroupNames(), "B A C D E");
        QCOMPARE(tab.Title(), "Resources of Group A");
        tab.OpenMenu("E");
        QVERIFY(!tab.EnabledEntries().contains("Move Down"));
        tab.Choose("Move Up");
        QCOMPARE(tab.GroupNames(), "B A C E D");
        QCOMPARE(tab.Title(), "Resources of Group E");
    }

    void DroppedGroupsKeepTheirOrder_data()
    {
        // The row is the gap in the list as it stood before the move, from 0 to 5. For row 3 in A
        // B C D E, the groups left before the gap are A and C, then come B and D, then E: "A C B D
        // E".
        QTest::addColumn<int>("row");
        QTest::addColumn<QString>("order");
        QTest::newRow("at the top") << 0 << "B D A C E";
        QTest::newRow("on one of them") << 3 << "A C B D E";
        QTest::newRow("at the end") << 5 << "A C E B D";
    }
    void DroppedGroupsKeepTheirOrder()
    {
        QFETCH(int, row);
        AddGroups("ABCDE");
        Tab tab;
        tab.Press(tab.Tree, "D");
        // D is pressed before B, so the order of selection is the reverse of the tree's, and the
        // result must follow the tree. B, pressed last, is the current group afterwards.
        tab.Press(tab.Tree, "B", Qt::ControlModifier);
        emit tab.Tree.SignalDrop(row, -1);
        tab.Follow();
        QTEST(tab.GroupNames(), "order");
        QCOMPARE(tab.Title(), "Resources of Group B");
    }

    void DeletionGoesOnWithANeighbour()
    {
        AddGroups("ABCDE");
        Tab tab;
        // A is current when the tab opens, so Shift extends the selection from A to B and both are
        // deleted together.
        tab.Press(tab.Tree, "B", Qt::ShiftModifier);
        AnswerNo("delete all resources");
        Click(tab, "m_pDeleteGroupBtn");
        AnswerYes();
        Click(tab, "m_pDeleteGroupBtn");
        tab.Follow();
        QCOMPARE(tab.GroupNames(), "C D E");
        QCOMPARE(tab.Title(), "Resources of Group C");

        AnswerYes();
        // A click 12 pixels inside the right end of a row asks to delete that group, whatever is
        // selected. E is the last one, so the group before it, D, becomes current.
        const QRect row = tab.Tree.visualRect(FindRow(tab.Tree, "E"));
        QTest::mouseClick(tab.Tree.viewport(), Qt::LeftButton, {}, {row.right() - 12, row.center().y()});
        tab.Follow();
        QCOMPARE(tab.GroupNames(), "C D");
        QCOMPARE(tab.Title(), "Resources of Group D");

        DeleteGroup("C");
        tab.Press(tab.Tree, "Alarm Input");
        Click(tab, "m_pDeleteGroupBtn"); // asks nothing
        DeleteGroup("D");
        QCOMPARE(tab.Title(), "");
    }

    void GroupsThatVanishMeanwhileLeaveTheOthersAlone()
    {
        AddGroups("ABCDE");
        Tab tab;
        tab.OpenMenu("B");
        DeleteGroup("B");
        // The menu was opened for B, which is gone by now. Its entries must do nothing, rather
        // than act on the group that moved into B's place.
        for (const char* entry : {"Delete", "Rename", "Move Down"})
            tab.Choose(entry);

        tab.OpenMenu("C");
        // C vanishes while its rename dialog is open, so confirming has to end in a failure
        // notice. D does the same below under the question about its deletion.
        AnswerWithName("Yard", [] { DeleteGroup("C"); });
        tab.Choose("Rename");
        QVERIFY(TakeNotice().startsWith("modify group failed!\n"));

        tab.Press(tab.Tree, "D");
        InDialog([](QWidget& question) {
            DeleteGroup("D");
            Confirm(question);
        });
        Click(tab, "m_pDeleteGroupBtn");
        tab.Follow();
        QCOMPARE(tab.GroupNames(), "A E");
    }

    void TableShowsWhatIsChosenAndSearched()
    {
        const CGroup& gate = ImportDevice("Gate");
        // Taken as a pattern, "a.c" would match both names, so finding one row proves that the
        // search is literal. The typed " A.C " also shows that case and outer blanks are ignored.
        gate.GetCameras().at(0)->SetName("a.c");
        gate.GetCameras().at(1)->SetName("abc");
        Tab tab;
        QCOMPARE(tab.Table.model()->rowCount(), 9);
        Type(tab, "m_pSearchEdit", " A.C ");
        QTRY_COMPARE(tab.Rows(), "a.c");
        Type(tab, "m_pSearchEdit", "");
        tab.Press(tab.Tree, "Alarm Input");
        QCOMPARE(tab.Title(), "Alarm Input Resources of Group Gate");
        QTRY_COMPARE(tab.Rows(), "Gate_Bell");

        tab.Press(tab.Table, "Gate_Bell");
        AnswerWithName("Horn");
        Click(tab, "m_pBtnModify");
        tab.Follow();
        QCOMPARE(tab.Rows(), "Horn");
        DeleteGroup("Gate");
        QCOMPARE(tab.Rows(), "");
        QVERIFY(!tab.IsEnabled("m_pBtnModify") && !tab.IsEnabled("m_pBtnDelete"));
    }

    void AddressesAreSortedAsNumbers()
    {
        ImportDevice("Gate").AddAlarmInput(AddDevice("Wall").GetAlarmInputs().at(0));
        Tab tab;
        QHeaderView& header = *tab.Table.header();
        // The click lands 30 pixels into the column because the edge of a header section is where
        // it is resized.
        QTest::mouseClick(header.viewport(), Qt::LeftButton, {}, {header.sectionPosition(1) + 30, 5});
        QCOMPARE(tab.Table.model()->index(0, 1).data().toString(), "9.0.0.2");
    }

    void SelectedElementsAreDeletedAndMoved()
    {
        ImportDevice("Gate");
        AddGroups("A");
        Tab tab;
        // Gate_1 is selected from the start and Ctrl adds to it, so four of the nine rows are
        // deleted and Gate_4 to Gate_8 remain.
        for (const char* row : {"Gate_3", "Gate_2", "Gate_Bell"})
            tab.Press(tab.Table, row, Qt::ControlModifier);
        QVERIFY(!tab.IsEnabled("m_pBtnModify") && !tab.IsEnabled("m_pBtnConfig"));
        Click(tab, "m_pBtnDelete");
        tab.Follow();
        QCOMPARE(tab.Rows(), "Gate_4 Gate_5 Gate_6 Gate_7 Gate_8");

        tab.Press(tab.Table, "Gate_6", Qt::ControlModifier); // Gate_4 is selected
        // Row 9 lies beyond the two groups, and the elements end up in the last one, A.
        tab.OnDragItemFromTableList2GroupTree(9, -1);
        tab.Follow();
        QCOMPARE(tab.Title(), "Resources of Group A");
        QCOMPARE(tab.Rows(), "Gate_4 Gate_6");
    }

    void WhatTheDatabaseKeepsStaysSelected()
    {
        ImportDevice("Gate");
        AddGroups("A");
        Tab tab;
        // The triggers make the database abort a delete from either table, so deleting a camera
        // and deleting a group both fail while reading still works.
        for (const char* table : {"Camera", "Grouping"})
            QVERIFY(The<CEntityDBConn>().Execute("CREATE TRIGGER Refuse" + std::string(table) + " BEFORE DELETE ON "
                + table + " BEGIN SELECT RAISE(ABORT, ''); END"));
        tab.Press(tab.Table, "Gate_3");
        Click(tab, "m_pBtnDelete");
        QCOMPARE(TakeNotice(),
            "Gate_3\ndelete camera failed!\nThe change could not be saved. Another program may be using the database.");
        QCOMPARE(tab.Table.selectionModel()->selectedRows(), QModelIndexList{FindRow(tab.Table, "Gate_3")});
        AnswerYes("delete all resources");
        Click(tab, "m_pDeleteGroupBtn");
        tab.Follow();
        QCOMPARE(tab.Title(), "Resources of Group Gate");
    }

    void TheRightCountsWhenTheDeedIsDone()
    {
        ImportDevice("Gate");
        CUser& olga =
            AddAccount("Olga", UserRole::Operator, std::vector{UserPermissionStruct{Permission::GroupManagement}});
        const auto takeRight = [&] { QVERIFY(olga.SetPermissions({})); };
        SignIn("Olga");
        Tab tab;
        // The right is withdrawn after the question has appeared and before it is confirmed, so
        // checking it when the button is pressed is not enough.
        InDialog([&](QWidget& question) { takeRight(), Confirm(question); });
        Click(tab, "m_pDeleteGroupBtn");
        QVERIFY(!TakeNotice().isEmpty());
        Click(tab, "m_pBtnDelete");
        QVERIFY(!TakeNotice().isEmpty());
        tab.Follow();
        QCOMPARE(tab.Table.model()->rowCount(), 9);
    }

    void CameraIsRenamedThoughRowsShiftMeanwhile()
    {
        const CGroup& gate = ImportDevice("Gate");
        // A copy of the list, so cameras[1] is still Gate_2 after the first camera has left the
        // group. In the table, the row that held Gate_2 then shows Gate_3, and a rename by row
        // number would hit that one.
        const auto cameras = gate.GetCameras();
        Tab tab;
        tab.Press(tab.Table, "Gate_2");
        AnswerWithName("Porch", [&] {
            Groups().RemoveCamera(cameras[0]->GetID());
            tab.Follow();
        });
        Click(tab, "m_pBtnModify");
        QCOMPARE(cameras[1]->GetName(), "Porch");
    }

    void ConfigAndImportOpenTheirDialogs()
    {
        ImportDevice("Gate");
        Tab tab;
        InDialog([](QWidget& dialog) { QVERIFY(WordsOf(dialog).contains("Gate")); });
        Click(tab, "m_pBtnConfig");
        InDialog([](QWidget& dialog) { QVERIFY(dialog.inherits("CImportResourceDialog")); });
        Click(tab, "m_pBtnImport");

        // The group outlives its device, so its rows can still be chosen, but there is nothing
        // left to configure.
        QVERIFY(Encoders().DeleteDevice(Encoders().GetDevices(Device::EncodingDevice).at(0)->GetID()));
        tab.Follow();
        Click(tab, "m_pBtnConfig");
        QCOMPARE(TakeNotice(), "This item was deleted, or its device is missing.");
    }

    void OperatorWithoutRightsChangesNothing()
    {
        ImportDevice("Gate");
        Tab tab;
        AddAccount("Olga", UserRole::Operator, std::vector<UserPermissionStruct>());
        SignIn("Olga");
        // Olga signs in after the tab was opened, so the button states are brought up to date by
        // hand.
        tab.UpdateButtonStates();
        for (const char* button : {"m_pAddGroupBtn", "m_pDeleteGroupBtn", "m_pBtnImport", "m_pBtnDelete"})
            QVERIFY2(!tab.IsEnabled(button), button);
        QVERIFY(tab.IsEnabled("m_pBtnModify") && !tab.Tree.dragEnabled());
        tab.Press(tab.Table, "Gate_Bell");
        QVERIFY(!tab.IsEnabled("m_pBtnModify"));

        // Each is refused with a notice, and opens no dialog.
        const QModelIndex group = FindRow(tab.Tree, "Gate");
        // Emitting the signals directly reaches the handlers without passing through a disabled
        // button, so the handlers have to check the right themselves.
        const std::function<void()> attempts[] = {[&] { emit tab.Table.doubleClicked(tab.Table.currentIndex()); },
            [&] { emit tab.Tree.SignalItemDoubleClicked(group); },
            [&] { emit tab.Tree.SignalClicked(group, SentrelGUIToolkit::FirstButton); },
            [&] { Click(tab, "m_pBtnConfig"); }};
        for (const auto& attempt : attempts) {
            attempt();
            QVERIFY(!TakeNotice().isEmpty());
        }
        tab.OpenMenu("Gate");
        QCOMPARE(tab.EnabledEntries(), QStringList({"Expand All", "Collapse All"}));
    }
};

SENTREL_CLIENT_TEST_MAIN(GroupTabTest)
#include "GroupTabTest.moc"
