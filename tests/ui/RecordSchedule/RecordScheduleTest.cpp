/*
 * Drives the client's record schedule page against a simulated site of recorders and storage
 * servers. A typical case edits the shown camera, may copy its settings to others, presses "Save",
 * and then compares the notice, the writes the site has logged and the records it now stores.
 * Cases begin with camera A of "Gate" shown, and selecting another camera and coming back makes
 * the page read A again. Troubles are set up through commands to the site, such as refusing calls
 * or taking a device offline, so their order relative to selecting, saving and logging in decides
 * what a case tests.
 */
#include "fixtures/client/Client.h"

#include "logical/Entity/SMSManager.h"
#include "logical/Entity/StorageServerManager.h"
#include "platform/replora/RecordingFinder.h"
#include "platform/toolkit/ScheduleGrid.h"
#include "platform/toolkit/ScheduleWidget.h"
#include "ui/MainWindow/MainWindow.h"
#include "ui/RecordSchedule/AdvancedRecordCfg.h"
#include "ui/RecordSchedule/AdvancedSnapshotCfg.h"
#include "ui/RecordSchedule/CameraAccess.h"
#include "ui/RecordSchedule/RecordSchedule.h"
#include "ui/RecordSchedule/ServerChannels.h"
#include "ui/ScheduleTemplates/ScheduleDbMgr.h"
#include "ui/Trees/CopytoDlg.h"
#include "ui/Trees/GroupMgrModels.h"

#include <QCheckBox>
#include <QComboBox>
#include <QLineEdit>
#include <QScopedValueRollback>
#include <QTreeView>

using namespace fixtures;
using namespace Sentrel;
using SentrelGUIToolkit::ScheduleWidget;

namespace {

// The numbers of used channels fix the slots that the cases expect. "Vault" has 3 in use, so the
// first new camera gets slot 3 and record 4. "Disks" has 256, so it gets slot 256, the first of
// block 4, and record 257. "Small" has 62, so three cameras take 62, 63 and 64 and reach into its
// second block. "Full" has its 2 * 64 places taken.
const QByteArray TheSite = R"(<site user="admin" password="secret" addressServer="10.0.0.99">
  <device name="Gate" address="10.0.0.1" holiday="1">
    <camera name="A"/><camera name="B"/><camera name="C"/><camera name="Plain" abilities="plain"/><camera name="All" zero="1"/>
  </device>
  <device name="Yard" address="10.0.0.2"><camera name="Q"/></device>
  <device name="Old" address="10.0.0.3"><camera name="P" abilities="plain"/></device>
  <device name="Vault" kind="storage" type="202" address="10.0.0.4" used="3"/>
  <device name="Disks" kind="storage" type="203" address="10.0.0.5" groups="5" used="256" disks="3"/>
  <device name="Small" kind="storage" type="203" address="10.0.0.7" groups="2" used="62" disks="2"/>
  <device name="Full" kind="storage" type="2213" address="10.0.0.6" groups="2" used="128"/>
  <device name="Wide" kind="storage" type="2213" address="10.0.0.8" groups="2" used="70"/>
</site>)";

const QString Saved = "Save successful.";
const QString Failed = "Save failed! Failed camera list:\n";
const QString ReadAgain = "Nothing was saved. The page now shows the present settings.";

// Asks the site itself for the bytes, past the client, so the result shows what really arrived
// there.
QByteArray Stored(const QString& device, unsigned command, int number)
{
    return QByteArray::fromHex(Site(QString("records %1 %2 %3").arg(device).arg(command).arg(number)).toLatin1());
}

// The record type names its own read command. The site's answer must be at least as long as the
// record, because the copy doesn't check it.
template <class Record> Record Stored(const QString& device, int number)
{
    Record record;
    std::memcpy(&record, Stored(device, Record::Commands.get, number).constData(), sizeof(record));
    return record;
}

// As "device command number", since the last call.
QStringList TakeWrites()
{
    // A write has the command number that follows the read's: 1004 and 1005 for a camera's record,
    // 1252 and 1253 for its holiday, 1062 and 1063 for a block of channels, 1282 and 1283 for the
    // snapshot schedule.
    QStringList writes;
    for (const QString& line : SiteCalls("SetDVRConfig"))
        writes << line.section(' ', 1, 1) + ' ' + line.section(' ', 3, 4);
    // Drops the logged logins and reads as well. A case that counts those has to ask for them
    // before it takes the writes.
    Site("calls clear");
    return writes;
}

} // namespace

class RecordScheduleTest : public QObject {
    Q_OBJECT

    CRecordSchedule* m_page = nullptr;
    // The recorder "Gate", kept so that cases can log it out, move it to another address or use
    // its session.
    sentrel::IAbstractDevice* m_gate = nullptr;
    // By their names in the site, for logging them out and for translating a camera's storage
    // server ID back to a name.
    QMap<QString, sentrel::IAbstractDevice*> m_servers;

    QTreeView& Tree() { return Find<QTreeView>(*m_page, "m_pGroupView"); }
    QComboBox& Combo(const char* name) { return Find<QComboBox>(*m_page, name); }
    // A bare name means a camera of "Gate": "B" becomes "Gate_B", while "Yard_Q" is taken as it
    // is. The row must exist, since the result is dereferenced.
    sentrel::CCamera& Camera(const QString& name)
    {
        return *CEncodeGroupMgrModel::GetCamera(FindRow(Tree(), name.contains('_') ? name : "Gate_" + name));
    }

    // Works for the cameras of "Gate" alone. The page follows the selection with a delay, hence
    // the wait; cases that want "Yard_Q" or "Old_P" set the row themselves.
    void Select(const QString& name)
    {
        Tree().setCurrentIndex(FindRow(Tree(), "Gate_" + name));
        QTRY_COMPARE(m_page->GetCameraID(), Camera(name).GetID());
    }

    // Setting the text doesn't emit activated, which Qt keeps for the user's own choice, so it is
    // emitted by hand. That way "Custom" opens the editor even when it is already shown. A failed
    // check leaves only this helper, not the case that called it.
    void Choose(const char* combo, const QString& text)
    {
        QVERIFY(Combo(combo).isEnabled() && Combo(combo).findText(text) >= 0);
        Combo(combo).setCurrentText(text);
        emit Combo(combo).activated(Combo(combo).currentIndex());
    }

    // The list of servers can't be used before the box is ticked. Its entry "Clear" takes the
    // camera off its server.
    void ChooseServer(const QString& name)
    {
        Find<QCheckBox>(*m_page, "m_pCheckBoxNVR").setChecked(true);
        Choose("m_pComboBoxNVR", name);
    }

    // From now on an address server knows where the recorder is.
    void MoveGate()
    {
        // The address is that of the site's address server, and the last field, the name, is what
        // the recorder is looked up by.
        const sentrel::LoginParamStruct found{
            sentrel::LoginBy::AddressServer, "10.0.0.99", 7071, "admin", "secret", "Gate"};
        QVERIFY(Encoders().ModifyDevice(m_gate->GetID(), "Gate", found));
        LogIn(*m_gate);
    }

    // Items are 1 for the encoder's recording, 2 for snapshots and 3 for the storage server.
    // Nothing is written here: the copy waits in the page until the next save.
    void CopyTo(const QStringList& names, const QList<int>& items)
    {
        // Registered before the click, because the click doesn't return until the dialog is
        // closed.
        InDialog<CCopytoDlg>([&](CCopytoDlg& dialog) {
            auto& tree = Find<QTreeView>(dialog, "m_pCopyTree");
            // The shown camera is the source and must not be offered as a target.
            QVERIFY(!FindRow(tree, Tree().currentIndex().data().toString()).isValid());
            for (const QString& name : names) {
                tree.setCurrentIndex(FindRow(tree, name));
                QTest::keyClick(&tree, Qt::Key_Space);
            }
            // Sets the unwanted boxes too, so the result doesn't depend on what the dialog ticks
            // at first.
            for (const int item : {1, 2, 3})
                Find<QCheckBox>(dialog, qPrintable(QString("m_pCheckBoxItem%1").arg(item)))
                    .setChecked(items.contains(item));
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnCopyto");
    }

    // Clears the log first, so that TakeWrites afterwards lists this save's writes and no earlier
    // ones.
    QString Save()
    {
        Site("calls clear");
        Click(*m_page, "m_pBtnSave");
        return TakeNotice();
    }

    CServerChannels Channels(const QString& server)
    {
        // Block 0 tells how many blocks there are. For "Disks" that is 5, so blocks 1 to 4 are
        // read after it.
        std::vector groups{Stored<IPChannelCfgStruct>(server, 0)};
        while (groups.size() < groups[0].groups)
            groups.push_back(Stored<IPChannelCfgStruct>(server, int(groups.size())));
        return {m_servers[server]->GetDeviceType(), groups};
    }

    // The server that the client names for the camera, if that one does record it.
    QString RecordedBy(const QString& camera)
    {
        // An unknown or missing server gives an empty name, and then no block is read.
        const QString server = m_servers.key(GetStorageServer(Camera(camera).GetStorageServerID()));
        const auto slot = server.isEmpty() ? std::nullopt : Channels(server).Find(DescribeCamera(Camera(camera)));
        // Slots count from 0 and records from 1, so slot 3 is judged by record 4. A channel whose
        // record is switched off doesn't count as recording.
        return slot && Stored<RecordCfgStruct>(server, *slot + 1).enabled ? server : QString();
    }

    // Takes the device and channel from the camera's own data, so it works for cameras of any
    // recorder, and reads the stored record instead of the page.
    bool RecordsItself(const QString& camera)
    {
        const sentrel::CameraStruct record = Camera(camera).GetCameraStruct();
        return Stored<RecordCfgStruct>(QString::fromStdString(record.DeviceName), record.ChannelNo).enabled;
    }

    // From the encoder to "Vault", or back, with two others.
    void MoveThree(bool toServer)
    {
        // Either the encoder or the server is ticked afterwards, never both. On the way back the
        // server stays chosen and only its box is cleared, so the channel is kept with its
        // recording off.
        Find<QCheckBox>(*m_page, "m_pCheckBoxDVR").setChecked(!toServer);
        if (toServer)
            ChooseServer("Vault");
        Find<QCheckBox>(*m_page, "m_pCheckBoxNVR").setChecked(toServer);
        // Copies both halves of the move. With item 1 alone the targets would lose their own
        // recording without being put on the server.
        CopyTo({"Gate_B", "Yard_Q"}, {1, 3});
    }

    // Camera A takes slot 3 and B slot 4, with one device entry, number 3, for the recorder they
    // share. Cases that tamper with the stored block rely on these numbers.
    void PutAllOnVault()
    {
        ChooseServer("Vault");
        CopyTo({"Gate_B", "Gate_C"}, {3});
        QCOMPARE(Save(), Saved);
    }

    // These servers keep their sessions and don't answer. They are lost once both are being waited for.
    QString SaveWhileSilent(const QStringList& servers)
    {
        // The delay is far longer than the case should last, so a save gets on only when the timer
        // below takes the servers offline.
        for (const QString& server : servers)
            Site("slow " + server + " 20000");
        const auto isAwaited = [](const QString& server) { return Site("state " + server).contains("waiting"); };
        QTimer loss;
        connect(&loss, &QTimer::timeout, this, [&] {
            // Requires the servers to be waiting at the same moment. If they were asked one after
            // another, this would not come true and the timer would still be running at the end.
            if (!std::ranges::all_of(servers, isAwaited))
                return;
            loss.stop();
            for (const QString& server : servers)
                Site("offline " + server);
        });
        loss.start(5);
        const QString notice = Save();
        // Undoes the trouble and logs in again, so that the case can go on with working servers.
        for (const QString& server : servers) {
            Site("slow " + server + " 0");
            Site("online " + server);
            LogIn(*m_servers[server]);
        }
        return loss.isActive() ? "They were not asked side by side." : notice;
    }

    // The weekend for "A", on the page of the guide, which lies beside this one.
    void SaveInGuide(const QString& server = {})
    {
        CRecordSchedule guide(nullptr);
        Show(guide);
        // Lets the helpers act on the guide's page for the rest of this method. It is declared
        // after the guide, so the pointer is restored before the guide is destroyed, also when a
        // check returns early.
        const QScopedValueRollback page(m_page, &guide);
        QTRY_VERIFY(FindRow(Tree(), "Gate_A").isValid());
        Select("A");
        Choose("m_pComboBoxRecordSchedule", "Weekend Template");
        if (!server.isEmpty())
            ChooseServer(server);
        QCOMPARE(Save(), Saved);
        guide.hide();
        // Gives the page beside it time to take in what the guide has saved.
        Settle();
    }

private slots:
    void initTestCase()
    {
        StartClient({.Site = TheSite});
        // Storage servers have to be enabled before any can be added or chosen.
        Controller().SetEnableDeviceMgr(sentrel::Device::StorageServer, true);
        // The import yields a group of cameras, so the recorder is reached through the device ID
        // of the group's first camera.
        const sentrel::ID gateID = ImportDevice("Gate").GetICameras().front()->GetDeviceID();
        m_gate = Controller().GetIDeviceByID(gateID, sentrel::Device::EncodingDevice);
        ImportDevice("Yard");
        ImportDevice("Old");
        for (const char* name : {"Vault", "Disks", "Small", "Full", "Wide"})
            m_servers[name] = &AddDevice(name);
        m_page = &ShowPage<CRecordSchedule>("RecordSchedule");
        QTRY_VERIFY(FindRow(Tree(), "Gate_A").isValid());
        Select("A");
        // Drops the entries that the preparation has logged, so that the first case to look at the
        // log sees its own.
        TakeOperationLog();
    }

    void lookingAroundChangesNothing()
    {
        // Clears the all-day marks of the first two days, four bytes each from offset 8. Otherwise
        // the segments would not be looked at.
        Site("records Gate 1004 3 8 0000000000000000"); // two days with a gap before their segment, of unknown types
        // Monday's segments start at offset 36. The first is left empty, and the second runs from
        // 08:00 to 24:00 with type 6 and reserved bytes that are not zero.
        Site("records Gate 1004 3 36 00000000000000000800180006a5a5a5");
        QVERIFY(!FindRow(Tree(), "Gate_All").isValid());
        QCOMPARE(Combo("m_pComboBoxRecordSchedule").currentText(), "All-day Template");
        for (const char* name : {"B", "C", "Plain"}) {
            Select(name);
            QCOMPARE(Combo("m_pComboBoxRecordSchedule").currentText(), "Custom");
            // Saving without an edit must not write, since a week that is read and written anew
            // could lose the odd bytes.
            QCOMPARE(Save(), Saved);
            QCOMPARE(TakeWrites(), QStringList());
        }
        // "Plain" is still selected here, and it can't take snapshots.
        QVERIFY(!Find(*m_page, "m_pChkBoxSnapshot").isEnabled());
        // The row of the group stands for no single camera, so there is nothing to save.
        Tree().setCurrentIndex(FindRow(Tree(), "Gate"));
        QTRY_VERIFY(!Find(*m_page, "m_pBtnSave").isEnabled());
    }

    // Another client has switched a recording off. Who then presses "Save" wants to be sure that it is on.
    void aSaveWithoutAnEditShowsWhatIsSetByNow()
    {
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        // The same course for both places that can record: the recorder's record 1 and the
        // server's record 4, which belongs to slot 3.
        for (const auto& [box, record] :
            {std::pair("m_pCheckBoxDVR", "Gate 1004 1"), {"m_pCheckBoxNVR", "Vault 1004 4"}}) {
            QVERIFY(Find<QCheckBox>(*m_page, box).isChecked());
            // Offset 4 holds the switch of the recording.
            Site(QString("records %1 4 00000000").arg(record));
            QCOMPARE(Save(), ReadAgain);
            QVERIFY(!Find<QCheckBox>(*m_page, box).isChecked());
            // The page now agrees with the device, so a second press succeeds without a write.
            QCOMPARE(Save(), Saved);
            QCOMPARE(TakeWrites(), QStringList());
        }
    }

    void aScheduleComesBackAsItWasSaved()
    {
        // Kept to prove that the fields behind the week survive the save.
        const QByteArray before = Stored("Gate", 1004, 1);
        SentrelGUIToolkit::Schedule drawn;
        InDialog<ScheduleWidget>([&](ScheduleWidget& editor) {
            auto& grid = Find<SentrelGUIToolkit::CScheduleGrid>(editor, "m_pGrid");
            grid.AddSegment();
            // Times are minutes since midnight, here from 22:07 to 24:00.
            grid.ChangeSegment({22 * 60 + 7, 24 * 60, SentrelGUIToolkit::ScheduleData::Event});
            grid.CopyDayTo(7, 7);
            drawn = editor.GetRecordParameters();
            Confirm(editor);
        });
        Choose("m_pComboBoxRecordSchedule", "Custom");
        Site("calls clear");
        // The save is brought about by leaving the camera, not by the button.
        AnswerYes("do you want to save?");
        Select("B");
        QCOMPARE(TakeNotice(), Saved);
        // The holiday lies in a record of its own, so one save takes two writes, yet it makes only
        // one entry in the operation log.
        QCOMPARE(TakeWrites(), QStringList({"Gate 1005 1", "Gate 1253 1"}));
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>{601});
        // The first segment of Monday: 22:07 to 24:00 with type 3.
        QCOMPARE(Stored("Gate", 1004, 1).sliced(36, 5).toHex(), "1607180003");
        // The seven days end at 36 + 7 * 64 = 484. What follows must be as before.
        QCOMPARE(Stored("Gate", 1004, 1).sliced(484), before.sliced(484));

        Select("A");
        // Coming back has read the camera again, so the editor now shows the stored week and not
        // the one that was drawn.
        InDialog<ScheduleWidget>([&](ScheduleWidget& editor) { QVERIFY(editor.GetRecordParameters() == drawn); });
        Choose("m_pComboBoxRecordSchedule", "Custom");
    }

    void anEditedTemplateReachesBothGroupsThatShowIt()
    {
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        InDialog<ScheduleWidget>([&](ScheduleWidget& editor) {
            // Changes the template's segment to 06:00 to 22:00 while both groups are showing that
            // template.
            Find<SentrelGUIToolkit::CScheduleGrid>(editor, "m_pGrid")
                .ChangeSegment({6 * 60, 22 * 60, SentrelGUIToolkit::ScheduleData::Continuous});
            Confirm(editor);
        });
        Click(*m_page, "m_pBtnTemplateDVRRecord");
        QCOMPARE(Combo("m_pComboBoxNVRSchedule").currentText(), "All-day Template");
        QCOMPARE(Save(), Saved);
        // Both the recorder and the server must have received the new stop time, although the
        // editor was opened from the recorder's group.
        for (const auto& record : {Stored<RecordCfgStruct>("Gate", 1), Stored<RecordCfgStruct>("Vault", 4)})
            QCOMPARE(record.schedule[0][0].time.stopHour, 22);
    }

    void onlyAConfirmedEditorEmptiesTheWeek()
    {
        Choose("m_pComboBoxRecordSchedule", "Weekday Template");
        // Cancelling the editor has to bring the template's name back, or the list would claim a
        // custom week that doesn't exist.
        InDialog<ScheduleWidget>([](ScheduleWidget& editor) { editor.reject(); });
        Choose("m_pComboBoxRecordSchedule", "Custom");
        QCOMPARE(Combo("m_pComboBoxRecordSchedule").currentText(), "Weekday Template");
        // Confirming is enough to turn the week into a custom one, even without a change in the
        // grid.
        InDialog<ScheduleWidget>([](ScheduleWidget& editor) { Confirm(editor); });
        Choose("m_pComboBoxRecordSchedule", "Custom");
        QCOMPARE(Combo("m_pComboBoxRecordSchedule").currentText(), "Custom");
    }

    void advancedSettingsChangeOnlyTheirFields()
    {
        Site("records Gate 1004 2 488 63000000"); // a pre-record time that the list lacks
        Select("B");
        QByteArray record = Stored("Gate", 1004, 2), snapshot = Stored("Gate", 1280, 2);
        InDialog<CAdvancedRecordCfg>([](CAdvancedRecordCfg& dialog) {
            Screenshot(dialog, "record-advanced");
            // One day above the limit. The dialog must stay open with a tip, so that the value can
            // be corrected in the same dialog.
            Type(dialog, "m_plineEdit_Duration", "61");
            Confirm(dialog);
            QCOMPARE(TakeTip(), "Duration ranges from 0 to 60.");
            Type(dialog, "m_plineEdit_Duration", "7");
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnDVRRecordAdvance");
        InDialog<CAdvancedSnapshotCfg>([](CAdvancedSnapshotCfg& dialog) {
            Find<QComboBox>(dialog, "m_pTimeIntervalCmb").setCurrentText("10 min");
            QTest::keyClick(&Find(dialog, "m_pEventQualityRank"), Qt::Key_Left);
            Screenshot(dialog, "record-snapshots");
            Type(dialog, "m_plineEditCount", "0");
            Confirm(dialog);
            QCOMPARE(TakeTip(), "Count ranges from 1 to 120.");
            Type(dialog, "m_plineEditCount", "1");
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnSnapshotAdvance");
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList({"Gate 1005 2", "Gate 1281 2"}));
        // Only three bytes may differ in the two records. The pre-record time of 99, which the
        // dialog can't show, has to come through unchanged.
        record[492] = 7;
        snapshot[8] = 6;
        snapshot[26] = 1;
        QCOMPARE(Stored("Gate", 1004, 2), record);
        QCOMPARE(Stored("Gate", 1280, 2), snapshot);
    }

    // With a shorter time the device would delete them at once.
    void recordingsThatAreKeptForMoreThanSixtyDaysStay()
    {
        // Hex 5a is 90 days, more than the dialog's limit of 60, stored at offset 492.
        for (const int number : {1, 2})
            Site(QString("records Gate 1004 %1 492 5a000000").arg(number));
        Select("B");
        InDialog<CAdvancedRecordCfg>([](CAdvancedRecordCfg& dialog) {
            // Only the pre-record time is touched. The duration field shows a lower number than is
            // stored, and confirming the dialog must not turn that into a wish.
            Find<QComboBox>(dialog, "m_pcomboBox_PreRecord").setCurrentText("30s");
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnDVRRecordAdvance");
        CopyTo({"Gate_A"}, {1});
        QCOMPARE(Save(), Saved);
        // The copy must leave the long time alone in the target too, while the new pre-record time
        // reaches both.
        for (const auto& record : {Stored<RecordCfgStruct>("Gate", 1), Stored<RecordCfgStruct>("Gate", 2)}) {
            QCOMPARE(record.preRecord, 6u);
            QCOMPARE(record.keepDays, 90u);
        }

        InDialog<CAdvancedRecordCfg>([](CAdvancedRecordCfg& dialog) {
            Type(dialog, "m_plineEdit_Duration", "60"); // as it is shown, and now it is wanted
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnDVRRecordAdvance");
        QCOMPARE(Save(), Saved);
        QCOMPARE(Stored<RecordCfgStruct>("Gate", 2).keepDays, 60u);
    }

    void typedIntervalsAndResolutionsFromTheDevice()
    {
        CapabilitySet::JpegCaptureAbility ability;
        // A range from 1 to 3600 makes the interval a typed number instead of a choice from a
        // list.
        ability.SchedCapture.EventCap.interval = {true, {true, 1, 3600}, {true, {0}}};
        SnapshotCfgStruct record{};
        record.continuous.interval = 4;
        record.picturesPerEvent = 9;
        // The dialog is built here without the page's button, because the ability above is made up
        // and not read from a device.
        CAdvancedSnapshotCfg dialog(m_page);
        dialog.SetJpegCaptureAbility(ability);
        dialog.SetParams(m_gate->GetUserID(), 1, record, false, true);
        Show(dialog);
        QCOMPARE(Find<QComboBox>(dialog, "m_pEventResolutionCmb").itemText(0), "CIF");
        // The field opens up only when the event box is ticked.
        QVERIFY(!Find(dialog, "m_plineEditInterval_Event").isEnabled());
        Click(dialog, "m_pCheckBoxEvent");
        Confirm(dialog);
        QCOMPARE(TakeTip(), "Interval ranges from 1 to 3600.");
        Type(dialog, "m_plineEditInterval_Event", "90");
        Confirm(dialog);
        QVERIFY(!dialog.isVisible());
        record.event.interval = 90;
        // The whole record is compared, so the nine pictures per event and the other interval must
        // have come through the dialog as they were.
        QVERIFY(std::memcmp(&record, &dialog.GetSnapshotParam(), sizeof(record)) == 0);
    }

    void aCameraMovesFromServerToServer()
    {
        // Taken before the first save, to show at the end that the server got its block back.
        const QByteArray vault = Stored("Vault", 1062, 0);
        ChooseServer("Vault");
        Choose("m_pComboBoxNVRSchedule", "Weekend Template");
        QCOMPARE(Save(), Saved);
        // The channel is entered first and its schedule written second. Record 4 belongs to slot
        // 3.
        QCOMPARE(TakeWrites(), QStringList({"Vault 1063 0", "Vault 1005 4"}));
        QCOMPARE(Stored<RecordCfgStruct>("Vault", 4).keepDays, 30u);

        // No place is free there, so the camera must stay where it is, without a single write to
        // either server.
        ChooseServer("Full");
        QCOMPARE(Save(), Failed + "Gate_A: Set storage server channel failed! Channels reach max.");
        QCOMPARE(TakeWrites(), QStringList());

        ChooseServer("Disks");
        Choose("m_pComboBoxRelatedHD", "3");
        QCOMPARE(Save(), Saved);
        // The new server is finished before the old one lets go, so the camera is recorded
        // throughout. Block 4 holds slot 256, whose record is 257.
        QCOMPARE(TakeWrites(), QStringList({"Disks 1063 4", "Disks 6014 4", "Disks 1005 257", "Vault 1063 0"}));
        QCOMPARE(RecordedBy("A"), "Disks");
        // Cuts out slot 3 and device entry 3. The slot lies further back and is removed first,
        // otherwise the offset of the slot would have shifted by 296.
        const auto others = [](QByteArray block) {
            return block.remove(19028 + 3 * 496, 496).remove(84 + 3 * 296, 296);
        };
        QVERIFY(others(Stored("Vault", 1062, 0)) == others(vault));
        QVERIFY(!Channels("Vault").Find(DescribeCamera(Camera("A"))));

        Select("B");
        Select("A");
        QCOMPARE(Combo("m_pComboBoxNVRSchedule").currentText(), "Weekend Template");
        QCOMPARE(Combo("m_pComboBoxRelatedHD").currentText(), "3");
        // Leaving the server frees the channel with one write and doesn't touch the channel's
        // record.
        ChooseServer("Clear");
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList{"Disks 1063 4"});
        QCOMPARE(int(Camera("A").GetStorageServerID()), -1);
    }

    void theServersOwnDialogs()
    {
        ChooseServer("Disks");
        // A server of type 203 offers the choice of a disk, and has no advanced settings on this
        // page.
        QVERIFY(Find(*m_page, "m_pBtnServerRecordAdvance").isHidden());
        Screenshot(*m_page->window(), "record-page");
        InDialog<SentrelGUIToolkit::CBaseDialog>([](QWidget& dialog) {
            Screenshot(dialog, "record-servers");
            const auto lists = dialog.findChildren<QAbstractItemView*>();
            QVERIFY(std::ranges::any_of(lists, [](const auto* list) { return FindRow(*list, "Full").isValid(); }));
        });
        Click(*m_page, "m_pBtnNVRMgr");

        ChooseServer("Vault");
        InDialog<CAdvancedRecordCfg>([](CAdvancedRecordCfg& dialog) {
            QCOMPARE(Find<QLineEdit>(dialog, "m_plineEdit_Duration").text(), "30"); // the server's own
            Type(dialog, "m_plineEdit_Duration", "14");
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnServerRecordAdvance");
        QCOMPARE(Save(), Saved);
        QCOMPARE(Stored<RecordCfgStruct>("Vault", 4).keepDays, 14u);
        QCOMPARE(Stored<RecordCfgStruct>("Vault", 4).withAudio, 1);
        // Clearing the box, unlike choosing "Clear", switches the recording off and keeps the
        // channel, so the record is the only thing written.
        Click(*m_page, "m_pCheckBoxNVR");
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList{"Vault 1005 4"});
        QCOMPARE(Stored<RecordCfgStruct>("Vault", 4).enabled, 0u);
    }

    void aServerMustBeNamed()
    {
        // Ticked, but with no server chosen. The save must stop before it writes anything.
        Click(*m_page, "m_pCheckBoxNVR");
        QCOMPARE(Save(), Failed + "Gate_A: Choose the storage server that is to record the camera.");
        QCOMPARE(TakeWrites(), QStringList());
        Click(*m_page, "m_pCheckBoxNVR");
        QCOMPARE(Save(), Saved);
    }

    void settingsOfADeletedServerGoWithIt()
    {
        PutAllOnVault();
        ChooseServer("Full");
        InDialog<CAdvancedRecordCfg>([&](CAdvancedRecordCfg& dialog) {
            // The server vanishes while the dialog for its settings is open. The list falls back
            // to "Vault", where the camera still is.
            The<sentrel::CStorageServerManager>().DeleteStorageServer(m_servers["Full"]->GetID());
            QTRY_COMPARE(Combo("m_pComboBoxNVR").currentText(), "Vault");
            Type(dialog, "m_plineEdit_Duration", "5");
            // What was typed was meant for the deleted server. It must not end up as the settings
            // of "Vault", nor leave the page modified.
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnServerRecordAdvance");
        QVERIFY(TakeNotice().contains("The advanced settings were not taken."));
        QVERIFY(!m_page->IsModified());
    }

    void aServerThatComesWhileItIsChosenIsRead()
    {
        // Logged out as well as offline, so that choosing the server has to log in and fails.
        Site("offline Disks");
        m_servers["Disks"]->Logout();
        ChooseServer("Disks");
        QCOMPARE(TakeNotice(), "Failed to connect to the storage server.");
        // Only the entry that stands for no disk. After the server is back its three disks join
        // it, which makes four.
        QCOMPARE(Combo("m_pComboBoxRelatedHD").count(), 1);
        Site("online Disks");
        LogIn(*m_servers["Disks"]);
        QTRY_COMPARE(Combo("m_pComboBoxRelatedHD").count(), 4);
        QVERIFY(Combo("m_pComboBoxNVRSchedule").isEnabled());
    }

    void aCameraIsFoundByTheWayItHadBefore()
    {
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        Select("B");
        // Both the login and the relay change while another camera is shown, so camera A is read
        // under its new ways afterwards.
        MoveGate();
        Camera("A").SetSMSID(The<sentrel::CSMSManager>().AddStreamMediaServer("Relay", "10.0.0.9", 554)->GetID());
        Select("A");
        // The channel still has the old direct way. It must be recognised as the camera's own, and
        // the box must stay ticked.
        QVERIFY(TakeNotice().contains("still has the camera's former address or login"));
        QVERIFY(Find<QCheckBox>(*m_page, "m_pCheckBoxNVR").isChecked());
        ChooseServer("Clear");
        QCOMPARE(Save(), Saved);
        // Clearing has to free the channel that was found by the former way, or it would stay
        // behind on the server.
        QVERIFY(!Channels("Vault").Find(DescribeCamera(Camera("A"))));
    }

    void aCameraIsFoundThroughAStreamMediaServerThatIsGone_data()
    {
        QTest::addColumn<bool>("isDeleted");
        QTest::newRow("deleted") << true;
        QTest::newRow("moved") << false;
    }

    void aCameraIsFoundThroughAStreamMediaServerThatIsGone()
    {
        QFETCH(const bool, isDeleted);
        // Slot 3 is the one that camera A gets on "Vault".
        const auto getKind = [] { return Stored<IPChannelCfgStruct>("Vault", 0).streams[3].kind; };
        const auto relay = The<sentrel::CSMSManager>().AddStreamMediaServer("Relay", "10.0.0.9", 554);
        Camera("A").SetSMSID(relay->GetID());
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        QCOMPARE(int(getKind()), int(MediaServerStreamStruct::Kind));
        Select("B");
        // Either way the slot names a relay that the camera's present data no longer lead to.
        QVERIFY(isDeleted ? The<sentrel::CSMSManager>().DeleteStreamMediaServer(relay->GetID())
                          : relay->Modify("Relay", "10.0.0.8", 554));
        Select("A");
        QVERIFY(TakeNotice().contains("still has the camera's former address or login"));
        QVERIFY(Find<QCheckBox>(*m_page, "m_pCheckBoxNVR").isChecked());
        ChooseServer("Clear");
        QCOMPARE(Save(), Saved);
        // A freed slot is zeroed again, so the kind tells that the channel was given up.
        QCOMPARE(int(getKind()), 0);
    }

    void aChannelAtAFormerAddressIsSomebodyElses()
    {
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        QVERIFY(Camera("A").SetStorageServerID(-1)); // as if another client had made it, for its own camera
        // Covers the device table and the slots 0 to 3, the last of which camera A has just been
        // given.
        const auto others = [] { return Stored("Vault", 1062, 0).first(19028 + 4 * 496); };
        const QByteArray before = others();
        Select("B");
        // The recorder is now found through an address server, and such a login is kept in the
        // slot itself. That is why the device table has to stay the same too.
        MoveGate();
        Select("A");
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        // The client doesn't name this server for the camera, so a channel at its former address
        // must be left alone and a new one taken.
        QVERIFY(others() == before);
        QCOMPARE(RecordedBy("A"), "Vault");
    }

    // The storage server's channel is by now that of the new device's first camera.
    void aDeviceAtTheFormerAddressKeepsItsChannels()
    {
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        Select("B");
        MoveGate();
        // A new recorder answers at the address that "Gate" had when its channel was entered.
        QVERIFY(Encoders().AddDevice("New", At("10.0.0.1")));
        Select("A");
        ChooseServer("Clear");
        QCOMPARE(Save(), Saved);
        // Clearing must not free the channel, since it now belongs to the new recorder's camera.
        QCOMPARE(TakeWrites(), QStringList());
    }

    void outdatedLoginDataAreCorrected()
    {
        ChooseServer("Disks");
        QCOMPARE(Save(), Saved);
        // Puts another password into the first device entry of block 4: 84 + 36 = 120.
        Site("records Disks 1062 4 120 6f6c6400");
        Select("B");
        Select("A");
        // No edit was made. Saving is enough to correct the login, and the operator is told to
        // restart the server.
        QVERIFY(Save().contains("Please restart the Storage Server"));
        QCOMPARE(TakeWrites(), QStringList{"Disks 1063 4"});
        QCOMPARE(Stored<IPChannelCfgStruct>("Disks", 4).devices[0].password, "secret");
        // Nothing is left to correct, so the advice about the restart doesn't come again.
        QCOMPARE(Save(), Saved);
    }

    // Another client has changed the password, on the device and on the storage server. The session goes on.
    void aLoginThatTheDeviceRefusesReplacesNoOther()
    {
        PutAllOnVault();
        // From here on the client's own password is the outdated one.
        Site("password Gate newer");
        // Device entry 3 of the block, at 84 + 3 * 296, with the password 36 bytes into it.
        Site("records Vault 1062 0 " + QString::number(84 + 3 * 296 + 36) + " 6e6577657200");
        Select("B");
        Select("A");
        QVERIFY(TakeNotice().contains("Press \"Save\" to correct that."));
        CopyTo({"Gate_B", "Gate_C"}, {3});
        const QString notice = Save();
        for (const QString camera : {"A", "B", "C"})
            QVERIFY2(notice.contains("Gate_" + camera + ": Set storage server channel failed! The device refuses"),
                qPrintable(notice));
        // Three cameras share the recorder, and one refused login has to do for them.
        QCOMPARE(SiteCalls("Gate Login").size(), 1); // a device may lock the account
        QCOMPARE(TakeWrites(), QStringList());

        // A move to another server needs the same login and must fail too, with the camera left on
        // "Vault".
        ChooseServer("Disks");
        QVERIFY(Save().contains("Gate_A: Set storage server channel failed! The device refuses"));
        QCOMPARE(TakeWrites(), QStringList());
        QCOMPARE(RecordedBy("A"), "Vault");
    }

    // The operator has entered where the recorder is going to be, or has mistyped it.
    void aCopyKeepsWhatIsRecordedAtAFormerAddressUntilTheDeviceAnswersAtTheNewOne()
    {
        PutAllOnVault();
        // Describes the cameras as they are reached now, since the change of address below alters
        // that. The map is sorted, so the case runs with "Disks" first and "Vault" second.
        const std::map<QString, CameraSource> before{
            {"Vault", DescribeCamera(Camera("A"))}, {"Disks", DescribeCamera(Camera("B"))}};
        Tree().setCurrentIndex(FindRow(Tree(), "Yard_Q"));
        QTRY_VERIFY(m_page->GetCameraID() != Camera("A").GetID());
        // No device of the site answers at this address.
        QVERIFY(Encoders().ModifyDevice(m_gate->GetID(), "Gate", At("10.0.0.77")));
        for (const auto& [server, target] : before) {
            ChooseServer(server);
            CopyTo({QString::fromStdString(target.Camera.CameraName)}, {3});
            QCOMPARE(Save(), Saved);
            // Looks for the former way in the old server's list. As long as the recorder hasn't
            // answered at the new address, that channel must not be given up.
            QVERIFY(Channels("Vault").FindWay(target));
        }
    }

    // Each call would wait for it as long as the first.
    void aRecorderThatHangsIsAskedOnceForEachWork()
    {
        Choose("m_pComboBoxRecordSchedule", "Weekend Template");
        CopyTo({"Gate_B", "Gate_C", "Yard_Q"}, {1, 2});
        // Fails each call to this recorder, as a timeout would.
        Site("refuse Gate 3002");
        const QString notice = Save();
        for (const QString camera : {"A", "B", "C"})
            QVERIFY2(notice.contains("Gate_" + camera + ": "), qPrintable(notice));
        QVERIFY(!notice.contains("Yard_Q"));
        // Three cameras and two kinds of settings, yet the recorder is called once: the first
        // failure counts for the whole save.
        QCOMPARE(SiteCalls("Gate error 3002").size(), 1);

        AnswerNo("do you want to save?");
        Site("calls clear");
        // Loading a camera is a new piece of work, so the recorder is asked once more, and again
        // no more than once.
        Select("B");
        QCOMPARE(SiteCalls("Gate error 3002").size(), 1);
    }

    void serversThatAreAway()
    {
        PutAllOnVault();
        Site("offline Disks");
        m_servers["Disks"]->Logout();
        ChooseServer("Disks");
        TakeNotices();
        QCOMPARE(Save(), Failed + "Gate_A: Login failed!");
        QCOMPARE(TakeWrites(), QStringList());
        // A new server that can't be reached must not cost the camera its old one.
        QCOMPARE(RecordedBy("A"), "Vault");

        Site("online Disks");
        // Now the old server is the one that is away. The move goes through, and the notice says
        // what could not be cleaned up.
        Site("offline Vault");
        m_servers["Vault"]->Logout();
        CopyTo({"Gate_B"}, {3});
        const QString notice = Save();
        for (const QString camera : {"A", "B"}) {
            QVERIFY2(
                notice.contains("Gate_" + camera + ": The previous storage server is offline"), qPrintable(notice));
            QCOMPARE(RecordedBy(camera), "Disks");
        }
        // The settings have reached the new server, so the notice alone is no reason to keep the
        // page modified.
        QVERIFY(!m_page->IsModified());

        The<sentrel::CStorageServerManager>().DeleteStorageServer(m_servers["Disks"]->GetID());
        // The deleted server was the one shown. Its disappearance leaves the list without a choice
        // and doesn't count as an edit.
        QTRY_COMPARE(Combo("m_pComboBoxNVR").currentIndex(), -1);
        QVERIFY(!m_page->IsModified());
    }

    void silentServersAreWaitedForSideBySide()
    {
        // Afterwards A is on "Small" and B on "Vault", so the next copy depends on two servers at
        // once.
        PutAllOnVault();
        ChooseServer("Small");
        QCOMPARE(Save(), Saved);
        Select("C");
        Click(*m_page, "m_pCheckBoxDVR");
        CopyTo({"Gate_A", "Gate_B"}, {1});
        QString notice = SaveWhileSilent({"Vault", "Small"});
        // Whether another place records these cameras can't be confirmed, so their own recording
        // must go on.
        for (const QString camera : {"A", "B"})
            QVERIFY2(notice.contains("Gate_" + camera + ": The camera's recording was not"), qPrintable(notice));

        AnswerNo("do you want to save?");
        Select("A");
        // Both old servers are silent again, this time while they should give up their channels.
        ChooseServer("Disks");
        CopyTo({"Gate_B"}, {3});
        notice = SaveWhileSilent({"Vault", "Small"});
        for (const QString camera : {"A", "B"}) {
            QVERIFY2(
                notice.contains("Gate_" + camera + ": The previous storage server is offline"), qPrintable(notice));
            QCOMPARE(RecordedBy(camera), "Disks");
        }

        Select("C");
        // Reads still work, so the server looks fine until its channel is to be freed.
        Site("refuse Vault 3002 call=SetDVRConfig"); // it falls silent after it was read
        ChooseServer("Disks");
        // The trouble with the old server is told once, not for each step that it spoils.
        QCOMPARE(Save().count("\nGate_C: "), 1);
        QCOMPARE(RecordedBy("C"), "Disks");
    }

    void whatWasNotReadIsNotWritten()
    {
        PutAllOnVault();
        // The shared device entry gets another password, which gives the save something to correct
        // that doesn't depend on what fails below.
        Site("records Vault 1062 0 " + QString::number(84 + 3 * 296 + 36) + " 6f6c6400");
        Select("B");
        Site("refuse * 3004 key=1004");
        Select("A");
        QVERIFY(TakeNotice().contains("Gate_A: Get DVR record parameters failed!"));
        Site("allow");
        // The group is closed, so that its blank state can't be edited and saved over the real
        // one.
        QVERIFY(!Find(*m_page, "m_pCheckBoxDVR").isEnabled());
        CopyTo({"Gate_B"}, {1, 3});
        // Once for the encoder's settings and once for the server's. Neither was read, so neither
        // can be copied.
        QCOMPARE(Save().count("Gate_B: "), 2);
        QCOMPARE(TakeWrites(), QStringList{"Vault 1063 0"}); // the password
        QCOMPARE(RecordedBy("A"), "Vault");
    }

    void whatWasNotReadIsNeitherSavedNorCopied()
    {
        ChooseServer("Disks");
        Choose("m_pComboBoxRelatedHD", "3");
        QCOMPARE(Save(), Saved);
        Select("B");
        // Refuses the command that the list of disks is read with, so the choice of the disk is
        // unknown.
        Site("refuse Disks 3004 key=6013");
        Select("A");
        Site("allow");
        TakeNotices();
        CopyTo({"Gate_B"}, {3});
        // A copy without the disk would be incomplete, and is refused before anything is written.
        QVERIFY(Save().startsWith(Failed + "Gate_B: Set storage server record parameters failed!"));
        QCOMPARE(TakeWrites(), QStringList());

        Select("B");
        Site("refuse Gate 3004 key=1004");
        Select("A");
        TakeNotices();
        QVERIFY(Save().startsWith("Gate_A: Get DVR record parameters failed!"));
        Site("allow");
        // Nothing could be compared while the record was unread. The first save that can read it
        // shows the settings and asks for another press.
        QCOMPARE(Save(), ReadAgain);
        QVERIFY(Find(*m_page, "m_pCheckBoxDVR").isEnabled());
    }

    // The device "Old" holds four.
    void tooManySegmentsADayAreRefused()
    {
        const QString refusal =
            "Old_P: Save DVR record parameters failed! The camera cannot hold so many segments a day.";
        SentrelGUIToolkit::ScheduleDay day;
        // The hours 0, 2, 4, 6 and 8 give five segments, one more than the recorder takes.
        for (int hour = 0; hour < 10; hour += 2)
            day.push_back({QTime(hour, 0), QTime(hour + 1, 0), SentrelGUIToolkit::ScheduleData::Continuous});
        auto templates = CScheduleDbMgr::Instance()->GetScheduleTemplates(ScheduleTemplateKind::Record, false);
        // The third template is the one chosen below, and only Monday is changed.
        templates[2][0] = day;
        QVERIFY(CScheduleDbMgr::Instance()->SaveScheduleTemplates(
            ScheduleTemplateKind::Record, templates + QList{SentrelGUIToolkit::Schedule()}, {false, false, true}));
        Tree().setCurrentIndex(FindRow(Tree(), "Old_P"));
        QTRY_COMPARE(m_page->GetCameraID(), CEncodeGroupMgrModel::GetCamera(Tree().currentIndex())->GetID());
        Choose("m_pComboBoxRecordSchedule", "Weekend Template");
        QCOMPARE(Save(), Failed + refusal);
        AnswerNo("do you want to save?");

        // Clears the holiday's mark and gives it five segments, 00:00 to 01:00 up to 08:00 to
        // 09:00. The limit must hold for a copied holiday as well.
        Site("records Gate 1252 1 4 00000000" // the day's mark
             "00000100000000000200030000000000040005000000000006000700000000000800090000000000");
        Select("A");
        CopyTo({"Old_P"}, {1});
        QCOMPARE(Save(), Failed + refusal);
        QCOMPARE(TakeWrites(), QStringList());
    }

    // The box must be ticked to reach the list of servers, and that is no wish for another schedule.
    void aServerThatWasAwayKeepsItsSchedule()
    {
        ChooseServer("Vault");
        Choose("m_pComboBoxNVRSchedule", "Weekend Template");
        QCOMPARE(Save(), Saved);
        Select("B");
        Site("offline Vault");
        m_servers["Vault"]->Logout();
        Select("A");
        QVERIFY(TakeNotice().contains("Gate_A: Failed to connect to the storage server."));
        // The server can be reached again, but the page hasn't read the camera's schedule from it
        // yet.
        Site("online Vault");

        ChooseServer("Disks");
        // For a server that doesn't have the camera the page proposes a template.
        QCOMPARE(Combo("m_pComboBoxNVRSchedule").currentText(), "All-day Template");
        ChooseServer("Vault");
        // For the camera's own server it must not propose one: an empty text tells that the stored
        // schedule is unknown.
        QCOMPARE(Combo("m_pComboBoxNVRSchedule").currentText(), "");
        CopyTo({"Gate_B"}, {3});
        // An unknown schedule can't be copied, and the save writes nothing. It reads the server
        // instead, which brings the real template back.
        QVERIFY(Save().contains("Gate_B: Set storage server record parameters failed!"));
        QCOMPARE(TakeWrites(), QStringList());
        QCOMPARE(Combo("m_pComboBoxNVRSchedule").currentText(), "Weekend Template");
        QVERIFY(Combo("m_pComboBoxNVRSchedule").isEnabled());
    }

    void copiesReachTheTickedCamerasAlone()
    {
        // Sets 90 days for camera A, to see a time above the dialog's limit carried over by the
        // copy.
        Site("records Gate 1004 1 492 5a000000");
        Select("B");
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        Select("A");
        // Ticks the whole group, which stands for the cameras 2 to 4. The source is not written,
        // and the zero channel is not among the targets.
        CopyTo({"Gate"}, {1});
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList({"Gate 1005 2", "Gate 1005 3", "Gate 1005 4"}));
        QCOMPARE(Stored<RecordCfgStruct>("Gate", 2).keepDays, 90u);
        // Only item 1 was copied, so B keeps its server although A has none.
        QCOMPARE(RecordedBy("B"), "Vault");
        QVERIFY(!m_page->IsModified());
    }

    // The device "Yard" has holidays off, and keeps an empty one all the same.
    void aCopyCarriesOnlyWhatIsShown()
    {
        Site("records Yard 1004 1 488 05000000");
        // One day takes 4 bytes for the mark and 8 * 8 for the segments, 68 in all. Empties the
        // holiday's record from offset 4.
        Site("records Yard 1252 1 4 " + QString(2 * 68, '0'));
        // The snapshot schedule has the holiday in the same record, right behind the seven days at
        // 36 + 7 * 64 = 484.
        Site("records Yard 1282 1 484 " + QString(2 * 68, '0'));
        const QByteArray holiday = Stored("Gate", 1252, 2), snapshots = Stored("Gate", 1282, 2);
        Tree().setCurrentIndex(FindRow(Tree(), "Yard_Q"));
        QTRY_VERIFY(m_page->GetCameraID() != Camera("A").GetID());
        CopyTo({"Gate_B"}, {1, 2});
        QCOMPARE(Save(), Saved);
        QCOMPARE(Stored<RecordCfgStruct>("Gate", 2).preRecord, 5u);
        // The source shows no holiday, so its empty one must not replace the target's.
        QCOMPARE(Stored("Gate", 1252, 2), holiday);
        QCOMPARE(Stored("Gate", 1282, 2).sliced(484), snapshots.sliced(484));
    }

    void aCopyOfSnapshotsKeepsTheAllDayMarks()
    {
        // Seven marks of four bytes from offset 8, each switched on with type 3.
        Site("records Gate 1282 1 8 01030000010300000103000001030000010300000103000001030000");
        Select("B");
        Select("A");
        CopyTo({"Gate_B"}, {2});
        QCOMPARE(Save(), Saved);
        // Copied as marks, not turned into segments from 00:00 to 24:00.
        QCOMPARE(Stored("Gate", 1282, 2).sliced(8, 28), Stored("Gate", 1282, 1).sliced(8, 28));
        QCOMPARE(int(Stored<SnapshotScheduleCfgStruct>("Gate", 2).allDay[6].type), 3);
    }

    void whatCannotBeCopiedIsTold()
    {
        PutAllOnVault();
        // This camera has neither snapshots nor a server, so the page refuses the copy at once and
        // not only at the save.
        Select("Plain");
        CopyTo({"Gate_B"}, {2});
        QCOMPARE(TakeNotice(), "This camera has no snapshot schedule that could be copied.");
        CopyTo({"Gate_B"}, {3});
        QCOMPARE(TakeNotice(), "This camera has no storage server whose schedule could be copied.");
        QVERIFY(!m_page->IsModified());
        QCOMPARE(RecordedBy("B"), "Vault");

        Select("A");
        // Here the target lacks the ability. That shows up at the save, and the target is named.
        CopyTo({"Gate_Plain"}, {2});
        QVERIFY(Save().contains("Gate_Plain: Save DVR snapshot parameters failed!"));
        QCOMPARE(TakeWrites(), QStringList());

        for (const char* change : {"4 0900", "8 2c010000"}) { // a resolution and an interval that the others lack
            // Undoes the previous round's change, so that each round has a single reason to fail.
            Site("reset Gate");
            Site(QString("records Gate 1280 1 ") + change);
            Select("B");
            Select("A");
            CopyTo({"Gate_B"}, {2});
            QVERIFY(Save().contains("Gate_B: Save DVR snapshot parameters failed! The camera lacks"));
            QCOMPARE(TakeWrites(), QStringList());
        }
    }

    // Its failure was told. What is saved later is meant for the shown camera alone.
    void aCopyThatFailedIsOver()
    {
        // Fails the write to channel 2 and no other.
        Site("refuse Gate 2 call=SetDVRConfig channel=2");
        Choose("m_pComboBoxRecordSchedule", "Weekend Template");
        CopyTo({"Gate_B", "Gate_C"}, {1});
        const QString notice = Save();
        // B is named as failed, while the copy to C went through.
        QVERIFY(notice.startsWith(Failed + "Gate_B: ") && !notice.contains("Gate_C"));
        QVERIFY(!m_page->IsModified());
        Site("allow");
        Click(*m_page, "m_pCheckBoxDVR");
        QCOMPARE(Save(), Saved);
        // Camera B is not tried again: only the shown camera is written.
        QCOMPARE(TakeWrites(), QStringList{"Gate 1005 1"});
    }

    // The server keeps one entry for the device of them all.
    void aRefusedCorrectionNamesAllCamerasOfTheDevice()
    {
        PutAllOnVault();
        Site("records Vault 1062 0 " + QString::number(84 + 3 * 296 + 36) + " 6f6c6400"); // a former password
        Select("B");
        Select("A");
        // Refuses the write of the channel list. It holds the one login of the three cameras, so
        // its failure concerns them all.
        Site("refuse Vault 2 call=SetDVRConfig key=1063");
        CopyTo({"Gate_B", "Gate_C"}, {3});
        const QString notice = Save();
        for (const char* camera : {"Gate_A: ", "Gate_B: ", "Gate_C: "})
            QVERIFY2(notice.contains(camera), qPrintable(notice));
        Site("allow");
    }

    void aTargetThatIsDeletedUnderItsTickIsNamed()
    {
        InDialog<CCopytoDlg>([&](CCopytoDlg& dialog) {
            auto& tree = Find<QTreeView>(dialog, "m_pCopyTree");
            for (const char* name : {"Gate_B", "Gate_C"}) {
                tree.setCurrentIndex(FindRow(tree, name));
                QTest::keyClick(&tree, Qt::Key_Space);
            }
            Click(dialog, "m_pCheckBoxItem1");
            const sentrel::CameraStruct moved = Camera("B").GetCameraStruct();
            // Moving a camera to another group keeps its ID, so the tick still means the same
            // camera.
            Groups().MoveCamera(moved.CameraID, moved.GroupID, Groups().FindGroupByName("Yard")->GetID(), 0);
            // This one is really gone, and the tick has no target left.
            Groups().RemoveCamera(Camera("C").GetID());
            // The dialog must have taken in both changes before it is confirmed.
            Settle();
            Confirm(dialog);
        });
        Click(*m_page, "m_pBtnCopyto");
        QCOMPARE(TakeNotice(), "Gate_C: This item was deleted, or its device is missing.");
        Click(*m_page, "m_pCheckBoxDVR");
        QCOMPARE(Save(), Saved);
        // Record 2 shows that the moved camera was still reached on its own recorder.
        QCOMPARE(TakeWrites(), QStringList({"Gate 1005 1", "Gate 1005 2"}));
    }

    void aSaveTakesNothingBackThatWasSetSince()
    {
        SaveInGuide("Vault");

        // The page had no edits of its own, so it follows what the guide has saved.
        QTRY_COMPARE(Combo("m_pComboBoxNVR").currentText(), "Vault");
        QCOMPARE(Combo("m_pComboBoxRecordSchedule").currentText(), "Weekend Template");
        Site("records Gate 1004 1 488 03000000"); // by another client
        Choose("m_pComboBoxRecordSchedule", "Weekday Template");
        QCOMPARE(Save(), Saved);
        // The page doesn't know of this value. It survives because only the edited schedule is put
        // into the record as it is on the device by then.
        QCOMPARE(Stored<RecordCfgStruct>("Gate", 1).preRecord, 3u);
        // Index 5 is Saturday, which a schedule for weekdays leaves empty.
        QCOMPARE(Stored<RecordCfgStruct>("Gate", 1).schedule[5][0].time.stopHour, 0);
        QCOMPARE(RecordedBy("A"), "Vault");
    }

    void aSaveTakesNothingBackThatWasSetOnTheStorageServer()
    {
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        Site("records Vault 1004 4 488 03000000"); // by another client
        Choose("m_pComboBoxNVRSchedule", "Weekend Template");
        QCOMPARE(Save(), Saved);
        // The same rule as for the recorder: the save changes the schedule and leaves the other
        // client's pre-record time in place.
        QCOMPARE(Stored<RecordCfgStruct>("Vault", 4).preRecord, 3u);
        // The weekend template records nothing on Monday, which shows that the new schedule did
        // arrive.
        QCOMPARE(Stored<RecordCfgStruct>("Vault", 4).schedule[0][0].time.stopHour, 0);
    }

    // Unsaved edits had kept the page from reading the camera again.
    void aSaveShowsWhatTheGuideHasSetMeanwhile()
    {
        // An edit that has nothing to do with the schedule, made only to keep the page from
        // following the guide.
        Click(*m_page, "m_pChkBoxSnapshot");
        SaveInGuide();

        QCOMPARE(Save(), Saved);
        QTRY_COMPARE(Combo("m_pComboBoxRecordSchedule").currentText(), "Weekend Template");
    }

    void theChosenRowCanBeChosenAgain()
    {
        Site("records Gate 1004 1 4 00000000"); // by another client
        Tree().scrollTo(Tree().currentIndex());
        // A click on the current row doesn't change the selection, so the page has to react to the
        // click itself.
        QTest::mouseClick(Tree().viewport(), Qt::LeftButton, {}, Tree().visualRect(Tree().currentIndex()).center());
        QTRY_VERIFY(!Find<QCheckBox>(*m_page, "m_pCheckBoxDVR").isChecked());
    }

    void aDeviceThatComesBackIsReadAgain()
    {
        Select("B");
        Site("offline Gate");
        m_gate->Logout();
        Select("A");
        QVERIFY(TakeNotice().contains("Failed to connect to the device."));
        Site("online Gate");
        LogIn(*m_gate);
        // No row is selected anew: the device's return alone must make the page read it.
        QTRY_VERIFY(Find(*m_page, "m_pBtnSave").isEnabled());
    }

    // The page is still waiting for the storage server.
    void aDeviceThatComesBackDuringTheLoadIsReadAgain()
    {
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        Select("B");
        Site("offline Gate");
        m_gate->Logout();
        // Keeps the load waiting after the recorder's login has failed, which opens the span of
        // time that the case needs.
        Site("silent Vault");
        m_servers["Vault"]->Logout();
        Site("calls clear");
        QTimer back;
        connect(&back, &QTimer::timeout, this, [&] {
            // Waits until the page has tried the recorder in vain. Bringing it back earlier would
            // let the load simply succeed.
            if (SiteCalls("Gate Login").isEmpty())
                return;
            back.stop();
            Site("online Gate");
            m_gate->Login();
        });
        back.start(5);
        Select("A");
        TakeNotices();
        // The recorder's return falls into the running load and must not be missed, or the button
        // would stay disabled.
        QTRY_VERIFY(Find(*m_page, "m_pBtnSave").isEnabled());
    }

    // The entry in the group is still that of the deleted one.
    void aDeviceThatWasAddedAgainIsToBeImportedAgain()
    {
        Select("B");
        QVERIFY(Encoders().DeleteDevice(m_gate->GetID()));
        // Same name and address, but a new ID, so the camera's entry in the group doesn't lead to
        // it.
        AddDevice("Gate");
        Select("A");
        QCOMPARE(TakeNotice(),
            "Gate_A: The client no longer has this entry's device. If the device was added again, import it again.");
    }

    // Three cameras move from one server to another, and each call in turn is refused.
    void anyRefusedCallIsNamedAndLosesNoRecording_data()
    {
        QTest::addColumn<QString>("refusal");
        QTest::newRow("one write") << "call=SetDVRConfig times=1";
        QTest::newRow("one read") << "call=GetDVRConfig times=1";
        QTest::newRow("all writes from then on") << "call=SetDVRConfig";
    }

    void anyRefusedCallIsNamedAndLosesNoRecording()
    {
        QFETCH(const QString, refusal);
        // The slots that were taken before the case: 62 on "Small" and 3 on "Vault". No failure
        // may touch them.
        const auto readStrangers = [] {
            return Stored("Small", 1062, 0).sliced(19028, 62 * 496) + Stored("Vault", 1062, 0).sliced(19028, 3 * 496);
        };
        const QByteArray strangers = readStrangers();
        int call = 0;
        // Each round lets one more call pass before the refusal. The loop ends with the first save
        // in which nothing was refused.
        for (bool isRefused = true; isRefused; ++call) {
            PutAllOnVault();
            ChooseServer("Small");
            // Disk and schedule alternate from round to round, so that there is something new to
            // write each time.
            Choose("m_pComboBoxRelatedHD", QString::number(call % 2 + 1));
            Choose("m_pComboBoxNVRSchedule", call % 2 ? "Weekend Template" : "Weekday Template");
            Click(*m_page, "m_pChkBoxSnapshot");
            CopyTo({"Gate_B", "Gate_C"}, {1, 2, 3});
            Site(QString("refuse * 3004 %1 after=%2").arg(refusal).arg(call));
            const QString notice = Save();
            Site("allow");
            // Asks the site whether the refusal took place. Near the end of the loop the save may
            // make fewer calls than are let through.
            isRefused = !SiteCalls("error 3004").isEmpty();
            QCOMPARE(notice.startsWith(Failed), isRefused);
            for (const QString camera : {"A", "B", "C"}) {
                const bool isNamed = notice.contains("Gate_" + camera + ": ");
                // Either the camera has arrived, or it is still on the old server and the notice
                // says so. Being recorded nowhere is the one outcome ruled out.
                QVERIFY2(
                    RecordedBy(camera) == "Small" || (isNamed && RecordedBy(camera) == "Vault"), qPrintable(notice));
                // A channel left behind on the old server has to be told as well, even if the move
                // itself succeeded.
                QVERIFY(isNamed || !Channels("Vault").Find(DescribeCamera(Camera(camera))));
            }
            QVERIFY(strangers == readStrangers());
            // The failed save has ended the copy, so it is made again for the second try.
            CopyTo({"Gate_B", "Gate_C"}, {3});
            QCOMPARE(Save(), Saved); // the second try
            QVERIFY(!m_page->IsModified());
        }
        QVERIFY(call > 3 * 3); // each camera has met several refusals
    }

    void aCameraThatMovesIsRecordedAllTheTime_data()
    {
        QTest::addColumn<QString>("refusal");
        QTest::newRow("one call") << "times=1";
        QTest::newRow("all calls from then on") << "";
        QTest::newRow("all writes from then on") << "call=SetDVRConfig";
    }

    // Each call in turn is refused.
    void aCameraThatMovesIsRecordedAllTheTime()
    {
        QFETCH(const QString, refusal);
        int call = 0;
        for (bool isRefused = true; isRefused; ++call) {
            isRefused = false;
            // Both directions are tried with the same number of calls let through, and the loop
            // goes on while either of them meets a refusal.
            for (const bool toServer : {true, false}) {
                MoveThree(toServer);
                Site(QString("refuse * 3004 %1 after=%2").arg(refusal).arg(call));
                const QString notice = Save();
                Site("allow");
                isRefused |= !SiteCalls("error 3004").isEmpty(); // some are of no consequence and not told
                for (const QString camera : {"Gate_A", "Gate_B", "Yard_Q"}) {
                    const bool isOnServer = RecordedBy(camera) == "Vault";
                    // One place must record the camera at each point where the save can break off.
                    // The encoder may end only after the server has begun, and the other way
                    // round.
                    QVERIFY2(isOnServer || RecordsItself(camera), qPrintable(camera + " at " + notice));
                    // A camera that isn't named must have moved completely: on at the new place
                    // and off at the old one.
                    QVERIFY(notice.contains(camera + ": ")
                        || (isOnServer == toServer && RecordsItself(camera) != toServer));
                }
                MoveThree(toServer);
                QCOMPARE(Save(), Saved); // the second try
                for (const QString camera : {"Gate_A", "Gate_B", "Yard_Q"})
                    QVERIFY(RecordsItself(camera) != toServer && (RecordedBy(camera) == "Vault") == toServer);
            }
        }
        QVERIFY(call > 2 * 3); // each camera has met several refusals
    }

    // It adds a channel while the recorders are asked whether they take the login that the server is to get.
    void anotherWorkstationMayChangeAServerDuringASave()
    {
        const QStringList recorders{"Gate", "Yard", "Old"};
        // Three cameras on three recorders, so that the next move has to test three logins.
        ChooseServer("Vault");
        CopyTo({"Yard_Q", "Old_P"}, {3});
        QCOMPARE(Save(), Saved);
        ChooseServer("Disks");
        CopyTo({"Yard_Q", "Old_P"}, {3});
        // Slow answers make the logins overlap if they are started together.
        for (const QString& recorder : recorders)
            Site("slow " + recorder + " 300");
        QTimer other;
        connect(&other, &QTimer::timeout, this, [&] {
            if (SiteCalls("Login").isEmpty())
                return;
            other.stop();
            // Takes slot 9 of block 4, at 19028 + 9 * 496, in the middle of the save.
            Site("records Disks 1062 4 " + QString::number(19028 + 9 * 496) + " 02");
        });
        other.start(5);
        QCOMPARE(Save(), Saved);
        QVERIFY(!other.isActive());
        // The save must not write back a block that it read before the logins, or the other
        // workstation's channel would be lost.
        QCOMPARE(int(Stored<IPChannelCfgStruct>("Disks", 4).streams[9].kind), 2);
        for (const QString camera : {"Gate_A", "Yard_Q", "Old_P"})
            QCOMPARE(RecordedBy(camera), "Disks");

        const QString calls = SiteCalls("").filter(" Log").join('\n'); // side by side: no logout before the last login
        QCOMPARE(calls.count(" Login "), recorders.size());
        QVERIFY2(calls.lastIndexOf(" Login ") < calls.indexOf(" Logout "), qPrintable(calls));
    }

    void anotherWorkstationMayTakeTheChannelOver()
    {
        ChooseServer("Disks");
        Choose("m_pComboBoxRelatedHD", "3");
        QCOMPARE(Save(), Saved);
        // Changes the address in the first device entry, at 84 + 116 = 200, so the channel that
        // camera A had now leads to another recorder.
        Site("records Disks 1062 4 200 31302e302e302e373700"); // the recorder is 10.0.0.77 by now
        // Record 258 belongs to slot 257, the next free one. It is switched off so that only the
        // save can switch it on.
        Site("records Disks 1004 258 4 00000000"); // a free channel doesn't record
        const QByteArray others = Stored("Disks", 1004, 257);

        Choose("m_pComboBoxNVRSchedule", "Weekend Template");
        QCOMPARE(Save(), Saved);
        QCOMPARE(RecordedBy("A"), "Disks");
        // The old channel's record is the other camera's by now, and must not get the new
        // schedule.
        QCOMPARE(Stored("Disks", 1004, 257), others);
        const auto disks = Stored<CVRRecordChannelInfoStruct>("Disks", 4);
        // Slots 256 and 257 are on the same disk. The list shows it as 3 and the record stores it
        // counted from 0, hence 2.
        for (const int slot : {0, 1}) {
            QCOMPARE(int(disks.channels[slot].channel), 257 + slot);
            QCOMPARE(int(disks.channels[slot].disk), 2);
        }
    }

    void aRecorderThatRefusesTheLoginByNowGoesOnRecording()
    {
        Site("password Gate newer"); // the session goes on
        // Asks for the riskier change: the recorder stops and the server takes over. The server
        // couldn't fetch the camera with a refused login, so both stay as they are.
        Click(*m_page, "m_pCheckBoxDVR");
        ChooseServer("Vault");
        QVERIFY(Save().startsWith(Failed + "Gate_A: Set storage server channel failed! The device refuses"));
        QCOMPARE(TakeWrites(), QStringList());
        QVERIFY(RecordsItself("A"));
    }

    void anEncoderEndsOnlyWhereTheServersLoginStillHolds()
    {
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        Site("password Gate newer"); // the server can't fetch the camera any more
        Click(*m_page, "m_pCheckBoxDVR");
        // The server already has the channel and its record is on. That is not enough to end the
        // recorder's own recording, since the login in the channel no longer works.
        QVERIFY(Save().startsWith(Failed + "Gate_A: Set storage server channel failed! The device refuses"));
        QVERIFY(RecordsItself("A"));
    }

    // One of the two schedules is switched off, and is copied without the other.
    void aCopyEndsNoCamerasOnlyRecording()
    {
        const QString reason =
            ": The camera's recording was not switched off, since nothing else is known to record it.";
        ChooseServer("Vault");
        // C gets a second place that records it, while B has only its recorder.
        CopyTo({"Gate_C"}, {3});
        QCOMPARE(Save(), Saved);
        Click(*m_page, "m_pCheckBoxDVR");
        Click(*m_page, "m_pChkBoxSnapshot");
        CopyTo({"Gate_B", "Gate_C"}, {1, 2});
        QCOMPARE(Save(), Failed + "Gate_B" + reason);
        // B's recording goes on, but its snapshot schedule is still taken over.
        QVERIFY(RecordsItself("B") && Stored<SnapshotScheduleCfgStruct>("Gate", 2).enabled);
        // C could be switched off, because the server was seen to record it.
        QVERIFY(!RecordsItself("C") && RecordedBy("C") == "Vault");

        Site("records Yard 1004 1 4 00000000"); // nothing records it
        // The shown camera is turned round: its recorder records and the server's channel is
        // switched off.
        Click(*m_page, "m_pCheckBoxDVR");
        Click(*m_page, "m_pCheckBoxNVR");
        // As if another client had put it there: this one knows of none, or of its former server.
        for (const sentrel::ID known : {sentrel::ID(), m_servers["Disks"]->GetID()}) {
            CopyTo({"Gate_B", "Gate_C", "Yard_Q"}, {3});
            // A wrong or missing server ID must not hide that "Vault" holds C's only recording.
            QVERIFY(Camera("C").SetStorageServerID(known));
            QCOMPARE(Save(), Failed + "Gate_C" + reason);
        }
        QVERIFY(Camera("C").SetStorageServerID(m_servers["Vault"]->GetID()));
        QCOMPARE(RecordedBy("C"), "Vault");
        for (const QString camera : {"B", "Yard_Q"}) // they have its channel, which is switched off
            QCOMPARE(int(Camera(camera).GetStorageServerID()), int(m_servers["Vault"]->GetID()));

        // Turned round once more, so that now the recorder's side is switched off and copied.
        Click(*m_page, "m_pCheckBoxDVR");
        Click(*m_page, "m_pCheckBoxNVR");
        CopyTo({"Gate_B", "Yard_Q"}, {1});
        // Only B is named. "Yard_Q" had nothing switched on at its recorder that could be ended.
        QCOMPARE(Save(), Failed + "Gate_B" + reason);
        QVERIFY(RecordsItself("B"));
    }

    void aSilentServerIsNoReasonToEndARecording()
    {
        ChooseServer("Disks");
        CopyTo({"Gate_B"}, {3});
        QCOMPARE(Save(), Saved);
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        // Fails each call to the server that records B, while the one that records A still
        // answers.
        Site("refuse Disks 7");
        Click(*m_page, "m_pCheckBoxDVR");
        CopyTo({"Gate_B"}, {1});
        QVERIFY(Save().startsWith(Failed + "Gate_B: The camera's recording was not switched off"));
        // Each camera is judged by its own server, so one can end its recording and the other
        // can't.
        QVERIFY(!RecordsItself("A") && RecordsItself("B"));
    }

    void whatIsNotKnownEndsNoRecording_data()
    {
        const char* encoder = "m_pCheckBoxDVR";
        QTest::addColumn<QString>("trouble");
        QTest::addColumn<QByteArray>("box"); // that is emptied, for a copy of its schedule alone
        QTest::addColumn<int>("item");
        QTest::addColumn<QString>("target");
        QTest::newRow("how the server records the shown camera")
            << "refuse Vault 7 key=1004" << QByteArray(encoder) << 1 << "Gate_C";
        QTest::newRow("how the target's encoder does")
            << "refuse Gate 7 key=1004 channel=3 times=1" << QByteArray(encoder) << 1 << "Gate_C";
        QTest::newRow("how its encoder does") << "refuse Gate 7 key=1004 channel=1;records Gate 1004 2 4 00000000"
                                              << QByteArray("m_pCheckBoxNVR") << 3 << "Gate_B";
        QTest::newRow("whether the target's server, with a former password, does")
            << "records Gate 1004 2 4 01000000;records Disks 1062 4 416 6f6c6400" << QByteArray(encoder) << 1
            << "Gate_B";
    }

    // "A" is on "Vault", "B" on "Disks", "C" on none.
    void whatIsNotKnownEndsNoRecording()
    {
        QFETCH(const QString, trouble);
        QFETCH(const QByteArray, box);
        QFETCH(const int, item);
        QFETCH(const QString, target);
        // Lifts a refusal that the previous row of data may have left in force.
        Site("allow");
        ChooseServer("Disks");
        CopyTo({"Gate_B"}, {3});
        QCOMPARE(Save(), Saved);
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        // The trouble starts while B is shown, so that it meets the page when A is read.
        Select("B");
        // A row may hold several commands, separated by semicolons.
        for (const QString& command : trouble.split(';'))
            Site(command);
        Select("A");
        TakeNotices();

        Find<QCheckBox>(*m_page, box).setChecked(false);
        CopyTo({target}, {item});
        const QString notice = Save();
        QVERIFY2(notice.contains(target + ": The camera's recording was not switched off"), qPrintable(notice));
        QVERIFY(item == 3 ? RecordedBy(target) == "Disks" : RecordsItself(target));
    }

    void aCopyMayEndAllRecording()
    {
        // The source is on no server, so nothing at all is to record it. The same is then taken as
        // wanted for the targets, and their recording may end.
        Click(*m_page, "m_pCheckBoxDVR");
        CopyTo({"Gate_B", "Yard_Q"}, {1});
        QCOMPARE(Save(), Saved);
        QVERIFY(!RecordsItself("A") && !RecordsItself("B") && !RecordsItself("Yard_Q"));

        // Two ways for the shown camera to be without a server: it leaves the server, or the
        // client's storage servers are switched off.
        for (const bool leavesServer : {true, false}) {
            Click(*m_page, "m_pCheckBoxDVR");
            ChooseServer("Vault");
            CopyTo({"Gate_B"}, {1});
            QCOMPARE(Save(), Saved);
            if (leavesServer)
                ChooseServer("Clear");
            else
                Controller().SetEnableDeviceMgr(sentrel::Device::StorageServer, false);
            Click(*m_page, "m_pCheckBoxDVR");
            CopyTo({"Gate_B"}, {1});
            QCOMPARE(Save(), Saved);
            QVERIFY(!RecordsItself("B"));
        }
        // The last round has switched them off, and other cases need them.
        Controller().SetEnableDeviceMgr(sentrel::Device::StorageServer, true);
    }

    void aServerThatRefusesACameraKeepsNoSnapshotsFromIt()
    {
        // Gives the shown camera its recording on the server alone, with the snapshot schedule
        // changed beside it.
        Click(*m_page, "m_pCheckBoxDVR");
        Click(*m_page, "m_pChkBoxSnapshot");
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        Site("refuse Vault 2 call=SetDVRConfig key=1063");
        CopyTo({"Gate_B"}, {2, 3});
        QVERIFY(Save().startsWith(Failed + "Gate_B: Set storage server channel failed!"));
        // The server's refusal concerns the recording. The snapshot schedule is kept by the
        // recorder and must reach it all the same.
        QCOMPARE(int(Stored<SnapshotScheduleCfgStruct>("Gate", 2).enabled), 1);
        QVERIFY(RecordsItself("B"));
    }

    // The recorder has taken over by then.
    void aFailedSnapshotScheduleKeepsNoRecordingOnTheServer()
    {
        // Puts A, B and "Yard_Q" on the server, with their recorders switched off.
        MoveThree(true);
        QCOMPARE(Save(), Saved);
        for (const char* box : {"m_pCheckBoxDVR", "m_pCheckBoxNVR", "m_pChkBoxSnapshot"})
            Click(*m_page, box);
        CopyTo({"Gate_B"}, {1, 2, 3});
        // Refuses the snapshot schedule of channel 2 alone, so the recording itself can still
        // change places.
        Site("refuse Gate 2 call=SetDVRConfig key=1283 channel=2");
        QVERIFY(Save().startsWith(Failed + "Gate_B: Save DVR snapshot parameters failed!"));
        QVERIFY(RecordsItself("B"));
        // The server's recording must end although another part of the camera's copy has failed.
        QCOMPARE(RecordedBy("B"), "");
    }

    void aFreedChannelHandsNothingDown()
    {
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        // Leaves a time of two days in the record of slot 3. Clearing the channel doesn't write
        // that record, so the number stays behind.
        Site("records Vault 1004 4 492 02000000");
        ChooseServer("Clear");
        QCOMPARE(Save(), Saved);
        Select("B");
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        QCOMPARE(RecordedBy("B"), "Vault");
        // B gets the same slot and must start with the usual 30 days, not with the two that were
        // left there.
        QCOMPARE(Stored<RecordCfgStruct>("Vault", 4).keepDays, 30u);
    }

    // The last places of its list are free for ever, and have no record.
    void aStorageServerMayHaveFewerChannelsThanPlaces()
    {
        const QString missing = "refuse Vault 4 key=1004 channel=64";
        Site(missing);
        ChooseServer("Vault");
        // One record that can't be read, for a place that nobody uses, must not close the server's
        // settings.
        QVERIFY(Find(*m_page, "m_pBtnServerRecordAdvance").isEnabled());
        QCOMPARE(Save(), Saved);
        QCOMPARE(RecordedBy("A"), "Vault");

        Select("B");
        // Nothing can be read while the server is chosen, so the save has to fetch the record
        // itself once reading works again.
        Site("refuse Vault 4 key=1004"); // no record is known when the server is chosen
        ChooseServer("Vault");
        Site("allow");
        Site(missing);
        QCOMPARE(Save(), Saved);
        QCOMPARE(RecordedBy("B"), "Vault");
    }

    // The page has read the storage server before.
    void anEncoderEndsOnlyWhereTheServerStillHasTheCamera()
    {
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        // The server forgets its channels while the page still shows the camera as recorded there.
        Site("reset Vault");
        Click(*m_page, "m_pCheckBoxDVR");
        // The save finds the channel missing and wants to enter it again, which fails.
        Site("refuse Vault 2 call=SetDVRConfig");
        QVERIFY(Save().startsWith(Failed + "Gate_A: Set storage server channel failed!"));
        // Had the save relied on what the page read earlier, the recorder would have been switched
        // off with no server in its place.
        QVERIFY(RecordsItself("A"));
        Site("allow");
        QCOMPARE(Save(), Saved);
        QVERIFY(RecordedBy("A") == "Vault" && !RecordsItself("A"));
    }

    void aServerThatWasResetIsTold()
    {
        const QString trouble =
            "Gate_A: The storage server no longer has a channel for this camera, and does not record it.";
        ChooseServer("Vault");
        QCOMPARE(Save(), Saved);
        Select("B");
        Site("reset Vault");
        // This time the page reads the server after the reset, so it knows of the loss before the
        // save.
        Select("A");
        // Nothing was edited, yet a success would let the operator believe that the server records
        // the camera.
        QCOMPARE(Save(), Failed + trouble);
        Click(*m_page, "m_pCheckBoxDVR");
        QCOMPARE(Save(), Failed + trouble);
        QVERIFY(RecordsItself("A"));
        // Ticking the box asks for the recording again, so the save may now enter a new channel
        // and then end the recorder's own.
        Click(*m_page, "m_pCheckBoxNVR");
        QCOMPARE(Save(), Saved);
        QVERIFY(RecordedBy("A") == "Vault" && !RecordsItself("A"));
    }

    // The device has its former address: only how the server reaches it was changed.
    void aNewRelayCountsAlsoWhileTheDeviceIsAway()
    {
        PutAllOnVault();
        Camera("B").SetSMSID(The<sentrel::CSMSManager>().AddStreamMediaServer("Relay", "10.0.0.9", 554)->GetID());
        // Another camera is shown, so that B is only a target and its recorder isn't loaded by the
        // page.
        Tree().setCurrentIndex(FindRow(Tree(), "Yard_Q"));
        QTRY_VERIFY(m_page->GetCameraID() != Camera("A").GetID());
        Site("offline Gate");
        m_gate->Logout();
        ChooseServer("Vault");
        CopyTo({"Gate_B"}, {3});
        // More text may follow the success, so only the beginning is compared.
        QVERIFY(Save().startsWith(Saved));
        // Slot 4 is B's. Its kind shows that the new relay was entered without asking the
        // recorder.
        QCOMPARE(int(Stored<IPChannelCfgStruct>("Vault", 0).streams[4].kind), int(MediaServerStreamStruct::Kind));
    }

    void whatOnlyTheServerRecordsIsFoundThere_data()
    {
        QTest::addColumn<QString>("server");
        QTest::addColumn<bool>("isMoved"); // to an address server
        QTest::addColumn<bool>("isRelayed"); // by a stream-media server
        for (const QString server : {"Vault", "Disks", "Wide"})
            QTest::addRow("%s", qPrintable(server)) << server << false << false;
        QTest::newRow("relayed") << "Vault" << false << true;
        QTest::newRow("through an address server") << "Wide" << true << false;
        QTest::newRow("through both") << "Disks" << true << true;
    }

    void whatOnlyTheServerRecordsIsFoundThere()
    {
        QFETCH(const QString, server);
        QFETCH(const bool, isMoved);
        QFETCH(const bool, isRelayed);
        auto& relays = The<sentrel::CSMSManager>();
        if (isMoved)
            MoveGate();
        if (isRelayed)
            Camera("B").SetSMSID(relays.AddStreamMediaServer("Relay", "10.0.0.9", 554)->GetID());
        Select("B");
        // With the recorder switched off, the server is the only place where recordings of B can
        // be found.
        Find<QCheckBox>(*m_page, "m_pCheckBoxDVR").setChecked(false);
        ChooseServer(server);
        QCOMPARE(Save(), Saved);

        // An hour back, with a span of one minute.
        const qint64 time = QDateTime::currentSecsSinceEpoch() - 3600;
        const auto find = [&] { return Replora::CRecordingFinder(Camera("B")).Find(time, time + 60); };
        const auto found = find();
        QVERIFY(found && !found->files.empty() && found->place.IsOnServer());
        // Also where another client has put it there.
        const sentrel::ID serverID = m_servers[server]->GetID();
        // The finder must reach the right server whether the client knows none, a wrong one or the
        // right one.
        for (const sentrel::ID known : {sentrel::ID(), m_servers["Small"]->GetID(), serverID}) {
            QVERIFY(Camera("B").SetStorageServerID(known));
            QVERIFY(find()->place.server && find()->place.server->server == GetStorageServer(serverID));
        }
        // Switches the recorder on again, so that it has a picture of the same moment to compare
        // with.
        Site("records Gate 1004 2 4 01000000");
        const auto picture = [&](int userID, int channel) {
            QImage image;
            const int stream = TALV_OpenStream(userID, channel, 0, {});
            TALV_ReadPicture(stream, time * 1000, &image);
            TALV_CloseStream(stream);
            return image;
        };
        const QImage own = picture(m_gate->GetUserID(), 2);
        // Equal pictures prove that the place leads to this camera and not to a neighbouring
        // channel of the server.
        QVERIFY(!own.isNull() && own == picture(found->place.userId, found->place.channel));

        ChooseServer("Clear");
        QCOMPARE(Save(), Saved);
        QVERIFY(!find()->place.IsOnServer());
        // Shows another camera before the relay of B is deleted.
        Select("A");
        if (isRelayed)
            relays.DeleteStreamMediaServer(Camera("B").GetSMSID());
    }

    void editsAtTheExit()
    {
        Click(*m_page, "m_pCheckBoxDVR");
        Site("refuse Gate 2 call=SetDVRConfig");
        AnswerYes("Are you sure you want to exit?");
        AnswerYes("do you want to save?");
        // The failed save comes as a question this time, and "No" keeps the client open.
        AnswerNo(Failed + "Gate_A: Save DVR record parameters failed!");
        QVERIFY(!MainWindow().close());
        // The edits must still be there, since the operator stayed in order to deal with them.
        QVERIFY(m_page->IsModified());

        MainWindow().EndWork(); // as when the machine shuts down: a question would fail the case
        QVERIFY(TypesOf(TakeSystemLog()).contains(sentrel::SystemLogStruct::UserLogout));
    }

    void aCopyIsOverWithItsSave()
    {
        // Once with the button and once by leaving the page, as both end the copy.
        for (const bool isLeaving : {false, true}) {
            Click(*m_page, "m_pCheckBoxDVR");
            CopyTo({"Gate_B"}, {1});
            Site("offline Gate");
            m_gate->Logout();
            if (isLeaving) {
                AnswerYes("do you want to save?");
                // Asking whether the page is busy is what raises the question about unsaved edits.
                m_page->IsBusy();
            } else {
                Click(*m_page, "m_pBtnSave");
            }
            QCOMPARE(TakeNotice(), Failed + "Gate_A: Login failed!\nGate_B: Login failed!");
            Site("online Gate");
            LogIn(*m_gate);
            QCOMPARE(Save(), Saved);
            // Both cameras had failed. The edit of the shown one is kept and saved now, while the
            // copy to B is not repeated.
            QCOMPARE(TakeWrites(), QStringList{"Gate 1005 1"});
        }
    }

    // Other rows come and go while the question is open, and it takes a moment to return.
    void editsAreAskedAboutOnce()
    {
        Click(*m_page, "m_pCheckBoxDVR");
        // Answers a single question. The rows are changed while it is open, and a second question
        // would find nobody to answer it.
        InDialog([this](QWidget& question) {
            for (const char* row : {"Gate_C", "Gate_B"})
                Tree().setCurrentIndex(FindRow(Tree(), row));
            Cancel(question);
            Settle();
        });
        Select("B");
    }

    void rightsDevicesAndCamerasMayGo()
    {
        Click(*m_page, "m_pCheckBoxDVR");
        AddAccount("Otto", sentrel::UserRole::Operator, std::vector<sentrel::UserPermissionStruct>());
        // The new user has no permissions, while the edit of the former user is still in the page.
        SignIn("Otto");
        QVERIFY(!Find(*m_page, "m_pBtnSave").isEnabled());
        Site("calls clear");
        // Even a "Yes" may not write for a user who lacks the right, and the page must not stay
        // busy because of it.
        AnswerYes("do you want to save?");
        QVERIFY(!m_page->IsBusy());
        QCOMPARE(TakeWrites(), QStringList());
        TakeNotices();

        SignIn("root");
        Site("offline Gate");
        m_gate->Logout();
        // The right is back but the recorder is away, so the save fails and the edit stays until
        // it is discarded below.
        QCOMPARE(Save(), Failed + "Gate_A: Login failed!");
        AnswerNo("do you want to save?");
        Select("B");
        QVERIFY(TakeNotice().contains("Gate_B: Failed to connect to the device."));
        QVERIFY(!Find(*m_page, "m_pBtnSave").isEnabled());

        Site("online Gate");
        Select("C"); // logs in
        Click(*m_page, "m_pCheckBoxDVR");
        // Deletes the group of the shown camera while the page has an unsaved edit. The page must
        // let go of the camera.
        QVERIFY(Groups().DeleteGroup(Camera("C").GetCameraStruct().GroupID));
        QTRY_COMPARE(int(m_page->GetCameraID()), -1);
    }
};

SENTREL_CLIENT_TEST_MAIN(RecordScheduleTest)
#include "RecordScheduleTest.moc"
