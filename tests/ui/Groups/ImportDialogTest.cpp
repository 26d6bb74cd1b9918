/*
 * Exercises the import dialog, which puts device channels and alarm inputs into groups, through
 * its thumbnails, its device list, its group tree and its keys. Most tests add devices and groups
 * to the shared stores, open the dialog, select rows or thumbnails, press a button and read the
 * group's cameras back as a short text. Devices can be made slow or taken offline through Site, so
 * waiting and failing logins are covered too. The stores are also changed while a dialog is open
 * or before the tree has caught up, where a remembered row number would point at the wrong group.
 */
#include "api/ItemRole.h"
#include "fixtures/client/Client.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/PicLabelList.h"
#include "platform/toolkit/SnapShotDialog.h"
#include "ui/Groups/ChannelCaptureList.h"
#include "ui/Groups/ImportResourceDialog.h"
#include "ui/Trees/GroupTreeView.h"
#include "ui/Trees/InputInfoDlg.h"

#include <QComboBox>
#include <QMenu>
#include <QToolButton>

using namespace fixtures;
using namespace sentrel;
using namespace SentrelGUIToolkit;

class ImportDialogTest : public QObject {
    Q_OBJECT

    std::unique_ptr<CImportResourceDialog> m_dialog;

    // Pending events are handled first, so that the dialog is built over devices and groups that
    // have settled. Tab 0 offers cameras and tab 1 alarm inputs.
    void Open(int tab = 0)
    {
        Settle();
        m_dialog = std::make_unique<CImportResourceDialog>(nullptr, tab);
        Show(*m_dialog);
    }

    CGroupTreeView& GroupTree() const { return Find<CGroupTreeView>(*m_dialog, "m_pGroupView"); }
    CGroupTreeView& DeviceTree() const { return Find<CGroupTreeView>(*m_dialog, "m_pDeviceTreeView"); }

    static void Select(QAbstractItemView& view, const QStringList& texts)
    {
        Settle();
        // The first text becomes the current row and stays so when the selection is cleared. The
        // rows are then selected through the model, which does not depend on the keyboard.
        view.setCurrentIndex(FindRow(view, texts.first()));
        view.clearSelection(); // Ctrl may still count as held
        for (const QString& text : texts)
            view.selectionModel()->select(FindRow(view, text), QItemSelectionModel::Select | QItemSelectionModel::Rows);
    }

    // Triggers the entry without showing the menu. A missing entry fails the test, but QFAIL
    // leaves just this helper, and the caller runs on.
    void Choose(const QString& entry) const
    {
        for (QAction* action : GroupTree().GetMenu()->actions()) {
            if (action->text() == entry)
                return action->trigger();
        }
        QFAIL("The menu has no such entry.");
    }

    // Lists a group's cameras in order, with the prefix of Gate dropped: Gate_1 and Gate_3 read "1
    // 3", while Lobby_Round keeps its full name. An empty group gives "", but a missing one must
    // not be asked for, since the lookup is dereferenced.
    static QString CamerasOf(const std::string& group)
    {
        QStringList names;
        for (const auto& camera : Groups().FindGroupByName(group)->GetCameras())
            names << QString::fromStdString(camera->GetName()).remove("Gate_");
        return names.join(' ');
    }

    // There is one thumbnail list for each device on show, and the index picks among them; it has
    // to be in range.
    static QList<CPicThumb*> Thumbs(const QWidget& owner, int device = 0)
    {
        QList<CPicThumb*> thumbs;
        owner.findChildren<CPicLabelList*>().at(device)->GetPicLabels(thumbs);
        return thumbs;
    }

    static void ClickTitleButton(const QWidget& owner, const QString& tip)
    {
        // Takes the first button with this tool tip, which belongs to the first device if there
        // are several. The tip must exist, because the result of the search is used unchecked.
        const auto buttons = owner.findChild<CChannelCaptureList*>()->findChildren<QToolButton*>();
        (*std::ranges::find(buttons, tip, &QToolButton::toolTip))->click();
        Settle();
    }

    // Tells a captured picture from the example shown in its place, which is a .png.
    static bool IsSnapshot(const CPicThumb* thumb) { return thumb->GetPicPath().endsWith(".jpg"); }

private slots:
    void initTestCase()
    {
        QByteArray site = SmallSite();
        QByteArray cameras;
        // Big gets exactly as many cameras as a group can hold, so importing it whole leaves no
        // room for another.
        for (int number = 1; number <= 64; ++number)
            cameras += "<camera name='c' ip='" + QByteArray::number(number) + "'/>";
        site.replace("</site>",
            "<device name='Lobby' address='10.0.0.8'><camera name='Round' fisheye='1'/><camera name='Left'/></device>"
            "<device name='Big' address='10.0.0.9'>"
                + cameras + "</device></site>");
        StartClient({.Site = site, .Pages = false});
    }
    // Destroys the dialog after each test, so that none lives on into the next one with its
    // selection and pending work.
    void cleanup() { m_dialog.reset(); }

    void thumbnailsAreImportedOneAfterTheOther()
    {
        AddDevice();
        AddDevice("Centre");
        Open();
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(TakeNotice(), "Please select a group.");
        InDialog<CInputInfoDlg>([](QWidget& dialog) { Type(dialog, "m_pEditName", "Yard"), Confirm(dialog); });
        Click(*m_dialog, "m_pAddGroupBtn");
        QTRY_COMPARE(GroupTree().currentIndex().data().toString(), "Yard");
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(TakeNotice(), "Please select channel.");

        // Thumbnail 1 is channel 2. The first import moves the selection on to channel 3, so
        // pressing the same button again brings that one in: "2 3".
        Thumbs(*m_dialog)[1]->SetSelected(true);
        Click(*m_dialog, "m_pBtnImportSelect");
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(CamerasOf("Yard"), "2 3");

        // With a camera selected in the tree, the import goes in right behind it, so the Encoder
        // Board's camera lands between 2 and 3 and not at the end.
        Select(GroupTree(), {"Gate_2"});
        Find<QComboBox>(*m_dialog, "m_pComboxDevice").setCurrentIndex(2);
        Click(*m_dialog, "m_pBtnImportAll");
        QCOMPARE(CamerasOf("Yard"), "2 Encoder Board_North 3");

        Find<QComboBox>(*m_dialog, "m_pComboxDevice").setCurrentIndex(0);
        // The pictures arrive some time after the thumbnails, so the check is repeated until all
        // are there.
        QTRY_VERIFY(std::ranges::all_of(Thumbs(*m_dialog), &IsSnapshot));
        Screenshot(*m_dialog, "ImportThumbnails");
    }

    void keysChooseThumbnailsAndMoveCamerasToAnotherGroup()
    {
        AddDevice();
        AddGroup("Yard");
        AddGroup("Hall");
        Open();
        QVERIFY(QTest::qWaitForWindowActive(m_dialog.get()));
        auto* thumbnails = m_dialog->findChild<CPicLabelList*>();
        // End chooses 8 and Left goes on to 7. With Ctrl held, Home moves to 1 without giving up
        // 7, and Space adds 1, so channels 1 and 7 are imported.
        QTest::keyClick(thumbnails, Qt::Key_End);
        QTest::keyClick(thumbnails, Qt::Key_Left);
        QTest::keyClick(thumbnails, Qt::Key_Home, Qt::ControlModifier);
        QTest::keyClick(thumbnails, Qt::Key_Space, Qt::ControlModifier);
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(CamerasOf("Yard"), "1 7");

        Select(GroupTree(), {"Gate_1", "Gate_7"});
        Show(*m_dialog); // a wait dialog may have taken the keyboard
        GroupTree().setFocus();
        // Alt with an arrow key moves the selected cameras. Both are all that Yard holds, so one
        // step down takes them into Hall, and one step up brings them back.
        QTest::keyClick(&GroupTree(), Qt::Key_Down, Qt::AltModifier);
        QCOMPARE(CamerasOf("Hall"), "1 7");
        Settle();
        Show(*m_dialog);
        QTest::keyClick(&GroupTree(), Qt::Key_Up, Qt::AltModifier);
        QCOMPARE(CamerasOf("Yard"), "1 7");
    }

    void theTabsShareTheirGroup()
    {
        AddDevice();
        AddDevice("Wall");
        AddGroup("Yard");
        const CGroup& hall = AddGroup("Hall");
        Open();
        // Hall is not the first group, so the checks below show that the choice survives both the
        // change of view and the change of tab.
        m_dialog->SelectGroup(hall.GetID());
        Click(*m_dialog, "m_pBtnListView");
        Select(DeviceTree(), {"Gate"});
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(hall.GetCameraCount(), 8);
        Settle();
        Screenshot(*m_dialog, "ImportList");

        Find<QTabWidget>(*m_dialog, "m_pTabTitle").setCurrentIndex(1);
        Click(*m_dialog, "m_pBtnImportAll");
        // One alarm input comes from Gate and one from Wall, as importing all covers both devices.
        QCOMPARE(hall.GetAlarmInputCount(), 2);
        Settle();
        Screenshot(*m_dialog, "ImportAlarmInputs");

        // Notices from the steps above are thrown away, so that the last check reads its own. Two
        // selected groups leave the target open, and the import is refused.
        TakeNotices();
        Select(GroupTree(), {"Yard", "Hall"});
        Click(*m_dialog, "m_pBtnImportAll");
        QCOMPARE(TakeNotice(), "Please select a single group.");
    }

    void importToGroupLogsInFirst()
    {
        // The device is offline before it is added, so the dialog meets it without a login. The
        // failed import must not leave an empty group behind: Yard stays the only one.
        Site("offline Gate");
        QVERIFY(Encoders().AddDevice("Gate", At("10.0.0.1")));
        AddGroup("Yard");
        Open();
        ClickTitleButton(*m_dialog, "Import to Group");
        QVERIFY(TakeNotice().startsWith("import group failed!\n"));
        QCOMPARE(Groups().GetGroups().size(), 1);

        Site("online Gate");
        ClickTitleButton(*m_dialog, "Import to Group");
        QCOMPARE(CamerasOf("Gate"), "1 2 3 4 5 6 7 8");
        QTRY_COMPARE(GroupTree().currentIndex().data().toString(), "Gate");
        // A third press finds the eight channels already in the group and has nothing to add.
        ClickTitleButton(*m_dialog, "Import to Group");
        QCOMPARE(TakeNotices().last(), "All channel(s) of this device are already existed in the group.");
    }

    void nothingChangesWithoutTheRight()
    {
        ImportDevice();
        AddDevice("Wall");
        AddAccount("Otto", UserRole::Operator, std::vector<UserPermissionStruct>());
        SignIn("Otto");
        Open(1);
        QVERIFY(!Find(*m_dialog, "m_pBtnImportAll").isEnabled());
        // The signal goes straight to the handler, past any button, and must be refused with
        // exactly one notice. The menu entry below is triggered in the same way and must leave the
        // alarm input in place.
        emit DeviceTree().SignalClicked(FindRow(DeviceTree(), "Wall"), SecondButton);
        QCOMPARE(TakeNotices().size(), 1);
        Select(GroupTree(), {"Gate_Bell"});
        Choose("Delete");
        QCOMPARE(Groups().GetGroups().size(), 1);
        QCOMPARE(Groups().GetGroups()[0]->GetAlarmInputCount(), 1);
    }

    void fisheyeDevicesAreOfferedWhole()
    {
        AddDevice();
        AddDevice("Lobby");
        AddGroup("Yard");
        Open();
        Click(*m_dialog, "m_pBtnListView");
        Select(DeviceTree(), {"Round", "1"});
        // Yes takes the whole fisheye device into a group of its own, Lobby, with both its
        // cameras. The ordinary channel 1 still goes to the chosen group, Yard.
        AnswerYes("fisheye device");
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(CamerasOf("Lobby"), "Lobby_Round Lobby_Left");
        QCOMPARE(CamerasOf("Yard"), "1");
        TakeNotices();
        Select(DeviceTree(), {"Round"});
        AnswerYes("fisheye device");
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(TakeNotice(), "There is no resource to be imported."); // it is there already
        // No takes just the selected channel, and puts it into Yard, although Lobby holds it
        // already.
        AnswerNo("fisheye device");
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(CamerasOf("Yard"), "1 Lobby_Round");

        // The record of calls is emptied first, so that it counts this import alone. Four channels
        // of one device must cost a single question about its abilities.
        SiteCalls("clear");
        Select(DeviceTree(), {"1", "2", "3", "4"});
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(SiteCalls("GetDeviceAbility").size(), 1); // a slow device takes seconds for each answer
    }

    void slowDevicesAreAskedTogether()
    {
        const QStringList devices{"Gate", "Lobby"};
        for (const QString& device : devices)
            AddDevice(device.toStdString());
        AddGroup("Yard");
        Open();
        // Waits until the snapshots are done, since a capture still under way would also count as
        // a waiting call below.
        for (const int device : {0, 1})
            QTRY_VERIFY(std::ranges::all_of(Thumbs(*m_dialog, device), &IsSnapshot));
        Click(*m_dialog, "m_pBtnListView");
        Select(DeviceTree(), {"1", "Left"});
        for (const QString& device : devices)
            Site("slow " + device + " 3600000");
        bool areAsked = false;
        // The click below does not return while the devices are silent, so the timer runs inside
        // its wait. It looks for a moment when both devices have a call waiting, which cannot come
        // if they are asked one after the other. Going offline then ends the calls and lets the
        // click return.
        QTimer::singleShot(0, this, [&] {
            areAsked = QTest::qWaitFor([&] {
                return std::ranges::all_of(
                    devices, [](const QString& device) { return Site("state " + device).contains("calls waiting"); });
            });
            Site("offline *");
        });
        Click(*m_dialog, "m_pBtnImportSelect");
        QVERIFY(areAsked);
    }

    void camerasAreDraggedAndMovedByKeys()
    {
        const auto channels = AddDevice().GetChannels();
        AddGroup("Yard", {channels[0], channels[1], channels[2], channels[3]});
        AddGroup("Hall", {channels[3]});
        ImportDevice("Big");
        Open();
        Select(GroupTree(), {"Gate_1", "Gate_3"});
        // The arguments are the row and the group it lies in. Row 2 of "1 2 3 4" has 2 as the one
        // unselected camera before it, then come 1 and 3, then 4: "2 1 3 4".
        emit GroupTree().SignalDrop(2, 0);
        QCOMPARE(CamerasOf("Yard"), "2 1 3 4");
        Select(GroupTree(), {"Gate_1", "Gate_3"});
        emit GroupTree().SignalDrop(0, 1);
        QCOMPARE(CamerasOf("Hall"), "1 3 4");
        QCOMPARE(TakeNotice(), "");

        // Hall already has channel 4, and the third group, Big, is full, so the two drops are
        // refused for different reasons.
        Select(GroupTree(), {"Gate_4"});
        emit GroupTree().SignalDrop(0, 1);
        QCOMPARE(TakeNotice(), "Camera already exists.");
        emit GroupTree().SignalDrop(0, 2);
        QCOMPARE(TakeNotice().trimmed(), "Operating failed! This group has maximum cameras. Failed list:\nGate_4");

        Select(GroupTree(), {"Gate_3"});
        GroupTree().setFocus();
        // Hall starts as "1 3 4". The first press puts 3 at its top, the second takes it over to
        // the end of Yard, and the third moves it up past 4: "2 3 4".
        for (int press = 0; press < 3; ++press) {
            QTest::keyClick(&GroupTree(), Qt::Key_Up, Qt::AltModifier);
            Settle();
        }
        QCOMPARE(CamerasOf("Yard"), "2 3 4");
        Select(GroupTree(), {"Yard"});
        // Two steps take the group itself past Hall and Big to the last place.
        for (int press = 0; press < 2; ++press) {
            QTest::keyClick(&GroupTree(), Qt::Key_Down, Qt::AltModifier);
            Settle();
        }
        QCOMPARE(Groups().GetGroups().back()->GetName(), "Yard");
    }

    void dialogsActOnWhatTheyWereOpenedFor()
    {
        const auto channels = AddDevice().GetChannels();
        const ID first = AddGroup("First").GetID();
        AddGroup("Yard", {channels[0], channels[1]});
        const CGroup& hall = AddGroup("Hall", {channels[2], channels[3]});
        Open();
        Select(GroupTree(), {"Yard"});
        // With First deleted under the open question, Yard moves from the second place to the
        // first and Hall takes the second. Confirming must still empty Yard, not the group now in
        // its old place.
        InDialog([first](QWidget& question) {
            Groups().DeleteGroup(first);
            Settle();
            Confirm(question);
        });
        Choose("Delete");
        QCOMPARE(CamerasOf("Yard"), "");
        QCOMPARE(CamerasOf("Hall"), "3 4");

        Select(GroupTree(), {"Yard"});
        // Yard itself is deleted while its new name is being typed, and Hall must not receive that
        // name instead.
        InDialog<CInputInfoDlg>([](QWidget& dialog) {
            Groups().DeleteGroup(Groups().FindGroupByName("Yard")->GetID());
            Settle();
            Type(dialog, "m_pEditName", "Court");
            Confirm(dialog);
        });
        Choose("Modify");
        QCOMPARE(hall.GetName(), "Hall");

        Select(GroupTree(), {"Gate_3"});
        Choose("Delete");
        Settle();
        QCOMPARE(GroupTree().currentIndex().data().toString(), "Gate_4");
    }

    void aCameraSelectedBesideItsGroupIsDeletedOnce()
    {
        const auto channels = AddDevice().GetChannels();
        AddGroup("Yard", {channels[0], channels[1], channels[2]});
        AddGroup("Hall", {channels[3], channels[4]});
        Open();
        GroupTree().expand(FindRow(GroupTree(), "Yard"));
        // Selecting all takes in Yard's three cameras as well as the groups they belong to.
        QTest::keyClick(&GroupTree(), Qt::Key_A, Qt::ControlModifier);
        TakeOperationLog();
        AnswerYes("only delete resources in the group");
        Choose("Delete");
        QCOMPARE(CamerasOf("Yard") + CamerasOf("Hall"), "");
        // Three cameras of Yard and two of Hall make five log entries; deleting Yard's both singly
        // and with their group would give more.
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>(5, OperationLogStruct::ExportStream));
    }

    void anImportNeverGoesIntoANeighbour()
    {
        AddDevice();
        const CGroup& yard = AddGroup("Yard");
        const CGroup& hall = AddGroup("Hall");
        Open();
        Click(*m_dialog, "m_pBtnListView");
        m_dialog->SelectGroup(yard.GetID());
        // Yard changes places with Hall after it was chosen, so the import has to find its group
        // by identity and not by position.
        Groups().SetGroupIndex(yard.GetID(), 1);
        Select(DeviceTree(), {"1"});
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(CamerasOf("Yard"), "1");

        TakeNotices();
        Groups().DeleteGroup(yard.GetID());
        Settle();
        // The chosen group is gone, so the dialog must ask for one again rather than fall back on
        // Hall.
        Click(*m_dialog, "m_pBtnImportSelect");
        QCOMPARE(TakeNotice(), "Please select a group.");
        QCOMPARE(hall.GetCameraCount(), 0);
    }

    void namesComeBackFromTheDevice()
    {
        const CGroup& gate = ImportDevice();
        gate.GetCameras()[0]->SetName("Door");
        Open();
        Choose("Update Camera Name");
        QCOMPARE(CamerasOf("Gate"), "1 2 3 4 5 6 7 8");

        // Without its device a camera has nowhere to get its name from, and the notice has to list
        // it with the reason.
        Encoders().DeleteDevice(gate.GetCameras()[0]->GetDeviceID());
        Select(GroupTree(), {"Gate_2"});
        Choose("Update Camera Name");
        QCOMPARE(TakeNotice(),
            "Update camera name failed! Failed list:\nGate_2: This item was deleted, or its device is missing.");
    }

    void aThumbnailStaysWithItsChannel()
    {
        QStandardItemModel model;
        model.appendRow(new QStandardItem("Gate"));
        for (const char* name : {"1", "2", "3"})
            model.item(0)->appendRow(new QStandardItem(name));
        CChannelCaptureList list;
        list.SetModel(&model);
        // The selection belongs to the channel "2", not to place 1. Removing "1" moves it to place
        // 0, inserting "0" moves it back to 1, and removing "2" itself ends it.
        Thumbs(list)[1]->SetSelected(true);

        model.item(0)->removeRow(0);
        QCOMPARE(Thumbs(list).size(), 2);
        QVERIFY(Thumbs(list)[0]->IsSelected());
        model.item(0)->insertRow(0, new QStandardItem("0"));
        QCOMPARE(list.GetSelectedChannels(), QModelIndexList{model.item(0)->child(1)->index()});
        model.item(0)->removeRow(1);
        QVERIFY(list.GetSelectedChannels().isEmpty());
    }

    void refreshTakesNewPicturesOrShowsTheExample()
    {
        IAbstractDevice& lobby = AddDevice("Lobby");
        Open();
        QTRY_VERIFY(std::ranges::all_of(Thumbs(*m_dialog), &IsSnapshot));
        // The path is kept because a refresh must write a new file and delete the old one.
        const QString before = Thumbs(*m_dialog)[0]->GetPicPath();
        ClickTitleButton(*m_dialog, "Refresh");
        QTRY_VERIFY(std::ranges::all_of(Thumbs(*m_dialog), &IsSnapshot));
        QVERIFY(!QFile::exists(before) && QFile::exists(Thumbs(*m_dialog)[0]->GetPicPath()));

        Site("offline Lobby");
        // The lost login is noticed with a delay, so refreshing waits until the user ID is back at
        // -1.
        QTRY_COMPARE(lobby.GetUserID(), -1);
        ClickTitleButton(*m_dialog, "Refresh");
        QVERIFY(TakeNotice().startsWith("device login failed!\n"));
        QCOMPARE(Thumbs(*m_dialog)[0]->GetPicPath(), GetTargetPathFile("ChannelCapture/example_pic.png"));

        // Empties the log, so that the double click has to account for exactly one entry.
        TakeOperationLog();
        Thumbs(*m_dialog)[0]->SetSelected(true);
        emit m_dialog->findChild<CPicLabelList*>()->SignalLabelDbClicked(1);
        QVERIFY(m_dialog->findChild<CSnapShotDialog*>()->isVisible());
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>{OperationLogStruct::PreviewSnapshotFile});
    }

    void aDeviceMayGoUnderItsLogin()
    {
        IAbstractDevice& gate = AddDevice();
        Open();
        Site("offline Gate");
        QTRY_COMPARE(gate.GetUserID(), -1);
        // ClickTitleButton is not used here, because it settles after the click, and the login
        // could be over before the deletion is queued. Queued this way, the device goes while the
        // login is still running, and its thumbnails must go with it.
        const auto buttons = m_dialog->findChildren<QToolButton*>();
        (*std::ranges::find(buttons, "Refresh", &QToolButton::toolTip))->click();
        QMetaObject::invokeMethod(this, [&] { Encoders().DeleteDevice(gate.GetID()), Settle(); }, Qt::QueuedConnection);
        QTRY_VERIFY(m_dialog->findChildren<CPicLabelList*>().isEmpty());
    }

    void itClosesInTheInstantAfterALargeImport()
    {
        AddDevice("Big");
        AddDevice();
        const CGroup& yard = AddGroup("Yard");
        Open();
        Click(*m_dialog, "m_pBtnImportAll");
        // The dialog is destroyed with no events processed since the import, so work it left
        // pending must not reach it any more.
        m_dialog.reset();
        Settle();
        QCOMPARE(yard.GetCameraCount(), Limits::ElementsInGroup);
        // Big's 64 cameras fill the group, which makes Gate's first channel the first to be
        // refused.
        QVERIFY(TakeNotice().startsWith("Import failed! This group has maximum cameras. Failed list:\nGate 1\n"));
    }
};

SENTREL_CLIENT_TEST_MAIN(ImportDialogTest)
#include "ImportDialogTest.moc"
