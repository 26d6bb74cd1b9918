/*
 * Drives the event configuration page of the client against a simulated site of two recorders and
 * checks what is shown, what is told and what reaches the devices. Tests first bring up the client
 * through Start, or through StartAgain where a table of rows shares one running client, then edit,
 * copy and save by way of the widgets. The results are compared from several sides: the text that
 * Save returns, the record writes the site has seen, the event log, and the linkages kept in the
 * client. The Take functions hand over what has gathered since the last call, so setup has to
 * empty them before a test begins to count. Trouble is made by text commands to Site, and most
 * tests choose its moment with care, before a load, between edit and save, or during the save.
 */
#include "EventPage.h"

#include "logical/Entity/Camera.h"
#include "platform/common/Sqlite3DO.h"
#include "platform/toolkit/Paths.h"
#include "ui/EventFlow/BaseEventConfig.h"
#include "ui/EventFlow/LinkageTables.h"
#include "ui/EventFlow/LinkedCameraBox.h"

#include <QElapsedTimer>
#include <QLabel>
#include <QPushButton>
#include <QSlider>
#include <QTextDocumentFragment>
#include <QTimer>

using namespace fixtures;

namespace {

// Cameras appear in the client under device and name, such as "Gate_1" or "Yard_Pole". The tests
// lean on the differences here: "3" lacks the abilities that the event pages ask for, "Pole"
// exists on both devices so that it can be copied from one to the other, and "All" must not turn
// up in the tree at all.
const QByteArray TwoRecorders = R"(<site user="admin" password="secret">
  <device name="Gate" address="10.0.0.1">
    <camera name="1"/> <camera name="2"/> <camera name="3" abilities="plain"/>
    <camera name="Pole" ip="7" slot="1" aux="pir"/> <camera name="All" zero="1"/>
    <output name="Siren"/> <output name="Light"/> <output name="Lamp" ip="7" number="2"/>
  </device>
  <device name="Yard" address="10.0.0.2" type="2301">
    <camera name="1"/> <camera name="Pole" ip="7" slot="1" aux="pir"/> <output name="Lamp" ip="7" number="2"/>
  </device>
</site>)";

const QString Saved = "Save successful.";
const QString Failed = "Defocus Info Event Configuration Save failed! Error item:\n";
const char Outputs[] = "m_pTableWidgetDefocusAOut";
const char Actions[] = "m_pTableWidgetDefocusOther";

// Returns the first camera of that name in the order of CameraIDs. When two cameras share a name,
// the other one can't be reached this way.
sentrel::CCamera& Camera(const QString& name)
{
    for (const sentrel::ID id : CameraIDs()) {
        if (Groups().FindCamera(id)->GetName() == name.toStdString())
            return *Groups().FindCamera(id);
    }
    // Ends the program, which is why no return follows.
    qFatal("There is no camera %s.", qPrintable(name));
}

// Those whose alarm makes a sound.
QStringList LoudCameras(int event = sentrel::ClientEvent::Defocus)
{
    // A camera without a stored linkage for the event counts as silent. The names keep the order
    // of CameraIDs, and the callers compare the whole list, so the order matters to them.
    QStringList names;
    for (const sentrel::ID id : CameraIDs()) {
        sentrel::ClientLinkageParam linkage;
        const auto camera = Groups().FindCamera(id);
        if (camera->GetEventParam(&linkage, event) && linkage.bAudioWarning)
            names << QString::fromStdString(camera->GetName());
    }
    return names;
}

QCheckBox& EnableBox()
{
    return OnPage<QCheckBox>("m_pcheckBox_Defocus");
}

bool CanSave()
{
    return OnPage<QPushButton>("m_pBtnCoverSave").isEnabled();
}

// Leaves the page on the defocus event of Gate_1 without edits. Gate is imported before Yard, and
// the notices and writes that this causes are thrown away, so that a test finds just its own.
void Start()
{
    StartClient({.Site = TwoRecorders});
    ImportDevice("Gate");
    ImportDevice("Yard");
    Choose("Gate_1");
    ChooseEvent("pageDefocus");
    TakeNotices();
    TakeWrites();
}

// For the next row of a table: devices, page and client as they were at first.
void StartAgain()
{
    // The flag outlives the row: std::exchange gives back its old value, so the first call starts
    // the client and later ones just put it back in order.
    static bool isStarted = false;
    if (!std::exchange(isStarted, true))
        Start();
    // Has to come before another row is chosen, since leaving a camera with unsaved edits brings
    // up the question whether to save.
    OnPage<CBaseEventConfig>("pageDefocus").RestoreParams();
    Choose("Gate");
    // The site must answer normally again before the logins below, or they would meet the trouble
    // of the row before.
    for (const char* command : {"allow", "slow * 0", "online *", "reset *"})
        Site(command);
    for (const sentrel::ID id : CameraIDs()) {
        const auto camera = Groups().FindCamera(id);
        const sentrel::ClientLinkageParam none;
        // Clears the sound a former row has set, which LoudCameras would otherwise still report.
        // This covers the defocus event alone; the rows for the other events each use a different
        // client event, so they don't disturb one another.
        camera->SetEventParam(sentrel::ClientEvent::Defocus, &none);
        LogIn(*Controller().GetIDeviceByID(camera->GetDeviceID(), camera->GetDeviceCategory()));
    }
    Choose("Yard_1"); // the page forgets what it knows of "Gate"
    TakeNotices();
    TakeWrites();
    TakeEventLog();
}

// Going offline is noticed by the client some time later, so this waits until the login is gone,
// shown by the user ID -1. It looks at the camera "1" of the device, which must therefore still be
// in the client.
void LoseDevice(const QString& name)
{
    Site("offline " + name);
    if (!QTest::qWaitFor([&] { return Camera(name + "_1").GetUserID() == -1; }, 20000))
        qFatal("The client keeps its login.");
}

} // namespace

// Qt Test runs the private slots one after the other. A slot whose name ends in _data fills the
// table for the slot of the same name without that ending, which then runs once per row.
class EventFlowTest : public QObject {
    Q_OBJECT

private slots:
    // Goes through the event types for four quite different cameras and saves wherever that is
    // possible, without an edit. A page that rounds or tidies a value while loading it would show
    // up here as a write.
    void lookingThroughAllEventsAsksNothingAndWritesNothing()
    {
        Start();
        // What no widget can show: a sensitivity out of range, links that are not in force, a wrong count.
        Site("records Gate 3364 2 5 ff");
        Site("records Gate 3364 2 16 090000000100000000000000");
        auto& types = OnPage<QComboBox>("m_pComboBoxCameraEventType");
        for (const char* camera : {"Gate_2", "Gate_Pole", "Gate_3", "Yard_1"}) {
            Choose(camera);
            for (int type = 0; type < types.count(); ++type) {
                types.setCurrentIndex(type);
                TakeNotices();
                // Some pairs of camera and event can't be loaded, for example Gate_3 with an event
                // it has no ability for, and then there is nothing to save.
                if (CanSave())
                    QCOMPARE(Save(), Saved);
            }
        }
        QCOMPARE(SiteCalls("GetDVRConfig 1026"), QStringList()); // the record of a single output tells nothing here
        QCOMPARE(TakeWrites(), QStringList());
        QCOMPARE(TakeEventLog(), QStringList());
        QVERIFY(!FindRow(*OnPage("m_pCameraTreeViewWidget").findChild<QTreeView*>(), "Gate_All").isValid());

        // The row of a device is no camera, so the page has to be empty and locked.
        Choose("Gate");
        QVERIFY(!CanSave() && !types.isEnabled());
        QCOMPARE(OnPage<QLabel>("m_pLabelTitle_Temper").text(), "");
    }

    void aSaveChangesOnlyWhatWasEdited()
    {
        Start();
        Site("records Gate 3364 2 16 090000000200000000000000"); // not in force
        Choose("Gate_2");
        QCOMPARE(OnPage<QLabel>("m_pLabelTitle_Temper").text(), "Gate_2 Event Configuration");
        QCOMPARE(RowsOf(Outputs), "A->1, A->2, D2->2");

        // Moving the slider from code counts as an edit like any other, and the save has to send
        // it.
        OnPage<QSlider>("m_pSliderDefoucsSen").setValue(70);
        QCOMPARE(Save(), Saved);
        // An entry names the device, the command, the channel and, after the colon, the position
        // of the changed byte. Here the sensitivity at byte 5 of channel 2 has changed and nothing
        // else; the enable switch of this event lies at byte 4.
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 2: 5"});
        QCOMPARE(TakeEventLog(), QStringList{"Gate_2"});

        TickRow(Outputs, "A->1");
        TickRow(Outputs, "D2->2");
        QCOMPARE(Save(), Saved);
        // Asks the site for the record as the device now holds it, from byte 8 on. The list of
        // writes would tell where something changed, but not to what.
        QVERIFY(Site("records Gate 3364 2 8").startsWith("1d000000a5a5a5a5020000000100000021000000ffffffff"));
        TakeWrites();
        TickRow(Actions, "Audio Warning");
        QCOMPARE(Save(), Saved);
        // Client actions are kept by the client, so saving one sends nothing to the recorder. The
        // write of the outputs was taken out of the list just before.
        QCOMPARE(TakeWrites(), QStringList());

        // Going to another camera and back makes the page load its tables anew, so the ticks seen
        // afterwards come from what was saved and not from what was left in the widgets.
        Choose("Yard_1");
        QCOMPARE(RowsOf(Outputs), "D7->2");
        Choose("Gate_2");
        QCOMPARE(RowsOf(Outputs), "[A->1], A->2, [D2->2]");
        QCOMPARE(RowsOf(Actions), "[Audio Warning], Email Linkage, EMap Alarm, Alarm AutoPreview");
        Screenshot(*EventPage().window(), "event-defocus");
        TickRow(Outputs, "A->1", false);
        TickRow(Outputs, "D2->2", false);
        QCOMPARE(Save(), Saved);
        QVERIFY(Site("records Gate 3364 2 8").startsWith("15000000a5a5a5a500000000ffffffffffffffff"));
    }

    // A trouble is handed to the site as it stands, except for exactly "offline" and "delete",
    // which the test carries out itself. Where the third column is empty, the client's own text
    // for error 3004 is expected.
    void aFailedLoadLeavesNothingToSave_data()
    {
        QTest::addColumn<QString>("trouble");
        QTest::addColumn<QString>("camera");
        QTest::addColumn<QString>("told"); // empty: the device's reason

        QTest::newRow("abilities") << "refuse Gate 3004 call=GetDeviceAbility"
                                   << "Gate_1"
                                   << "";
        QTest::newRow("record") << "refuse Gate 3004 key=3364"
                                << "Gate_1"
                                << "";
        QTest::newRow("item of the batch") << "refuse Gate 3004 key=3364 item=1"
                                           << "Gate_1"
                                           << "";
        for (const char* command : {"1100", "1062", "100", "1052"})
            QTest::newRow(command) << QString("refuse Gate 3004 key=") + command << "Gate_1"
                                   << "";
        QTest::newRow("no such record") << "refuse Gate 23 key=3364"
                                        << "Gate_1"
                                        << "The device is not supported.";
        // Here "allow" makes no trouble: the load fails because Gate_3 lacks the ability.
        QTest::newRow("no such ability") << "allow"
                                         << "Gate_3"
                                         << "The device is not supported.";
        QTest::newRow("device") << "offline"
                                << "Gate_1"
                                << "Failed to connect to the device.";
        QTest::newRow("channel") << "offline Gate 2"
                                 << "Gate_2"
                                 << "Camera is offline.";
        // Must stay the last row. It leaves the cameras of Gate tied to a device that is gone,
        // while StartAgain looks up the device of each camera to log in to it.
        QTest::newRow("added again, and so the last")
            << "delete"
            << "Gate_1"
            << "The client no longer has this entry's device. If the device was added again, import it again.";
    }

    void aFailedLoadLeavesNothingToSave()
    {
        QFETCH(QString, trouble);
        QFETCH(QString, camera);
        QFETCH(QString, told);
        StartAgain();
        // Compares the whole text, so "offline Gate 2", which takes away a single channel, goes on
        // to the site as a command.
        if (trouble == "offline") {
            LoseDevice("Gate");
        } else if (trouble == "delete") {
            QVERIFY(Encoders().DeleteDevice(Camera(camera).GetDeviceID()));
            AddDevice("Gate");
        } else {
            Site(trouble);
        }
        // The client learns of the lost channel later than the site. Choosing the camera too soon
        // would still load it.
        if (trouble == "offline Gate 2")
            QTRY_VERIFY(!Camera(camera).IsChannelOnline());
        TakeNotices();

        Choose(camera);
        // Takes the text from the client instead of spelling it out, so a change of wording
        // doesn't break the rows.
        const QString reason = told.isEmpty() ? Controller().GetErrorInfoByCode(1, 3004) : told;
        QVERIFY2(Notices().contains(camera + ": " + reason), qPrintable(TakeNotice()));
        QVERIFY(!CanSave() && !EnableBox().isEnabled() && !OnPage(Outputs).isEnabled());
        // The event types stay open although the load failed, so the operator can still move on to
        // another event of this camera.
        QVERIFY(!OnPage("m_pBtnCopyto_Tamper").isEnabled() && OnPage("m_pComboBoxCameraEventType").isEnabled());
        QVERIFY(!EventPage().IsBusy());
        QCOMPARE(TakeWrites(), QStringList());

        Choose("Yard_1");
        QVERIFY(!Notices().contains(camera + ": " + reason)); // it no longer tells of what is shown
    }

    // Gate_1 is switched off, with a sound, and that is copied to Gate_2 and Yard_1.
    void aFailedSaveNamesExactlyWhatFailed_data()
    {
        // The second column lists, in the order of the message, the cameras that must be named as
        // failed. The others of Gate_1, Gate_2 and Yard_1 must be saved completely.
        QTest::addColumn<QString>("trouble");
        QTest::addColumn<QStringList>("failed");

        QTest::newRow("none") << "allow" << QStringList();
        // Refuses one write and lets later ones pass. Gate_2 on the same device is expected to
        // succeed, so a failure of the shown camera must not stop its targets.
        QTest::newRow("own write") << "refuse Gate 3004 key=3365 times=1" << QStringList{"Gate_1"};
        QTest::newRow("own item") << "refuse Gate 3004 key=3365 channel=1 item=1" << QStringList{"Gate_1"};
        QTest::newRow("a target's read") << "refuse Gate 3004 key=3364 channel=2" << QStringList{"Gate_2"};
        QTest::newRow("a target's write") << "refuse Yard 3004 key=3365" << QStringList{"Yard_1"};
        QTest::newRow("lost in the middle") << "refuse Gate 3002 after=2" << QStringList{"Gate_2"};
        QTest::newRow("a target's login") << "lose Yard" << QStringList{"Yard_1"};
        // Losing Gate also fails Yard_1, although Yard still answers. That differs from a refused
        // write of Gate_1, after which the copies go ahead.
        QTest::newRow("own login") << "lose Gate" << QStringList{"Gate_1", "Gate_2", "Yard_1"};
        QTest::newRow("a target deleted") << "delete Gate_2" << QStringList{"Gate_2"};
    }

    void aFailedSaveNamesExactlyWhatFailed()
    {
        QFETCH(QString, trouble);
        QFETCH(QStringList, failed);
        StartAgain();
        Choose("Gate_1");
        TickRow(Actions, "Audio Warning");
        EnableBox().click();
        // The targets are chosen while all is well, and the copying is left to the save. So the
        // trouble made below meets the save and not the dialog.
        CopyTo({"Gate_2", "Yard_1"});
        if (trouble.startsWith("lose"))
            LoseDevice(trouble.section(' ', 1));
        else if (trouble.startsWith("delete"))
            Groups().RemoveCamera(Camera(trouble.section(' ', 1)).GetID());
        else
            Site(trouble);
        WaitForPage();
        // The trouble itself may have been told already; what counts from here is what the save
        // says.
        TakeNotices();

        QCOMPARE(Save(), failed.isEmpty() ? Saved : Failed + failed.join('\n'));
        QStringList saved{"Gate_1", "Gate_2", "Yard_1"};
        saved.removeIf([&](const QString& name) { return failed.contains(name); });
        // Turns the names into the writes they should have caused: "Gate_2" becomes "Gate 3365 2:
        // 4". It works on a copy, because replaceInStrings changes the list in place and the names
        // are needed again below. The writes are sorted so that their order among the devices
        // doesn't matter.
        QCOMPARE(TakeSortedWrites(), QStringList(saved).replaceInStrings(QRegularExpression("_(.)"), " 3365 \\1: 4"));
        QCOMPARE(LoudCameras(), saved);
        QCOMPARE(TakeEventLog(), saved);
        // The page keeps its edits if the shown camera itself failed, so they can be saved again.
        // A failed target leaves no edit behind.
        QCOMPARE(OnPage<CBaseEventConfig>("pageDefocus").IsModified(), failed.contains("Gate_1"));
    }

    void aDeletedTargetKeepsNoOtherFromItsClientActions()
    {
        Start();
        TickRow(Actions, "Audio Warning");
        // The second list names the parts to leave out of the copy. Without the enable switch the
        // targets get just the client actions, and the deleted Gate_2 stands before Yard_1, which
        // must still get its own.
        CopyTo({"Gate_2", "Yard_1"}, {"m_pCheckBoxEnable"});
        Groups().RemoveCamera(Camera("Gate_2").GetID());
        WaitForPage();
        QCOMPARE(Save(), Failed + "Gate_2");
        QCOMPARE(LoudCameras(), QStringList({"Gate_1", "Yard_1"}));
    }

    // Else the page would wait for the device at each further question as long as at the first.
    void aDeviceThatIsSilentIsAskedOnce()
    {
        Start();
        EnableBox().click();
        // Naming a device stands for its cameras, here Yard_1 and Yard_Pole. Both must be told as
        // failed, though the device gave its error once.
        CopyTo({"Gate_2", "Yard"});
        Site("refuse Yard 3002");
        QCOMPARE(Save(), Failed + "Yard_1\nYard_Pole");
        QCOMPARE(SiteCalls("error 3002").size(), 1);
    }

    // The next save must not repeat the copy: the operator may make it hours later, for the shown camera alone.
    void aCopyThatFailedIsOver()
    {
        Start();
        CopyTo({"Gate_2", "Yard_1"});
        EventPage().StopBusyWork(); // the client would end now
        // The stop reports the copy as failed but doesn't end it: the save below still tries it
        // and fails for Yard_1 alone. It is that save after which the copy is over.
        QCOMPARE(TakeNotice(), Failed + "Gate_2\nYard_1");
        Site("refuse Yard 3004 key=3364");
        QCOMPARE(Save(), Failed + "Yard_1");
        const auto& newest = Find<QLabel>(*EventPage().window(), "m_pInformationLabel");
        // The label shows the message on one line, so its line breaks are turned into spaces for
        // the comparison.
        QCOMPARE(newest.text(), (Failed + "Yard_1").simplified());

        QTest::qWait(1100); // what is told sooner counts as one deed
        Site("allow");
        EnableBox().click();
        QCOMPARE(Save(), Saved);
        // Covers the whole test: the copies sent nothing, and the last save reached just the shown
        // camera.
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 1: 4"});
        QCOMPARE(newest.text(), "");
    }

    // Gate_Pole is switched off, with a sound, and that is copied to Yard_Pole.
    void eachEventFailsAndSavesAlike_data()
    {
        QTest::addColumn<QByteArray>("form");
        QTest::addColumn<QString>("title");
        QTest::addColumn<int>("clientEvent");
        QTest::addColumn<int>("read");
        QTest::addColumn<int>("write");
        QTest::addColumn<int>("enableByte");

        const auto row = [](const char* form, const QString& title, int clientEvent, int read, int write, int byte) {
            QTest::newRow(form) << QByteArray(form) << title << clientEvent << read << write << byte;
        };
        row("pagePir", "PIR Alarm Event", 12, 3209, 3210, 3856);
        // The numbers for reading and writing can't be derived from each other: here the read is
        // the higher one, in the other rows the write.
        row("pageVCADetection", "VCA Exception", 15, 5041, 5040, 4);
        row("pageTPlane", "Traverse Plane Event", 100, 3360, 3361, 4);
        row("pageIntrusion", "Intrusion Event", 101, 3362, 3363, 4);
        row("pageScene", "Scene Change Event", 105, 3356, 3357, 4);
    }

    void eachEventFailsAndSavesAlike()
    {
        QFETCH(QByteArray, form);
        QFETCH(QString, title);
        QFETCH(int, clientEvent);
        QFETCH(int, read);
        QFETCH(int, write);
        QFETCH(int, enableByte);
        // Lifts the former refusals first, so that one alone is in force afterwards.
        const auto refuse = [](const char* device, int command) {
            Site("allow");
            Site(QString("refuse %1 3004 key=%2").arg(device).arg(command));
        };
        const auto wrote = [&](const char* device) {
            // For "pagePir" and Gate the pattern is "^Gate 3210 \d+: 3856$". As the writes are
            // joined before matching and the pattern is tied to both ends, it also fails if there
            // was no write or more than one.
            const QRegularExpression expected(QString("^%1 %2 \\d+: %3$").arg(device).arg(write).arg(enableByte));
            return TakeWrites().join('|').contains(expected);
        };
        const QString failed = title + " Configuration Save failed! Error item:\n";
        StartAgain();
        ChooseEvent(form);
        QCheckBox& enable = *OnPage(form).findChild<QCheckBox*>(); // the first

        refuse("Gate", read);
        Choose("Gate_Pole");
        QVERIFY(TakeNotices().contains("Gate_Pole: " + Controller().GetErrorInfoByCode(1, 3004)));
        QVERIFY(!CanSave() && !enable.isEnabled() && !enable.isChecked());
        refuse("Yard", read);
        Choose("Gate_3");
        QCOMPARE(TakeNotice(), "Gate_3: The device is not supported.");

        Choose("Gate_Pole");
        TickRow(*OnPage(form).findChild<CClientActionTable*>(), "Audio Warning");
        enable.click();
        // Sent without "allow" before it, so the refused read of Yard stays in force. The save
        // then fails for both cameras, for Gate_Pole at its write and for Yard_Pole at its read.
        Site(QString("refuse Gate 3004 key=%1").arg(write));
        CopyTo({"Yard_Pole"});
        QCOMPARE(Save(), failed + "Gate_Pole\nYard_Pole");
        QCOMPARE(TakeWrites() + LoudCameras(clientEvent), QStringList());

        refuse("Yard", write);
        // The copy has to be chosen again, since a failed one is not kept. The edits of Gate_Pole
        // are still on the page and go out with this save.
        CopyTo({"Yard_Pole"});
        QCOMPARE(Save(), failed + "Yard_Pole");
        QVERIFY(wrote("Gate"));

        Site("allow");
        // Gate_Pole has been saved by now, so this save is there for the target alone.
        CopyTo({"Yard_Pole"});
        QCOMPARE(Save(), Saved);
        QVERIFY(wrote("Yard"));
        QCOMPARE(LoudCameras(clientEvent), (QStringList{"Gate_Pole", "Yard_Pole"}));
    }

    void aLongNameGivesWayInTheTitle()
    {
        Start();
        const QString name = "Warehouse_Loading Dock North 12";
        QVERIFY(Camera("Gate_2").SetName(name.toStdString()));
        Settle();
        Choose(name);
        auto& title = OnPage<QLabel>("m_pLabelTitle_Temper");
        // Leaves room for the name but not for " Event Configuration" after it: the ending has to
        // go before the name is touched.
        title.setFixedWidth(title.fontMetrics().horizontalAdvance(name) + 20);
        QCOMPARE(title.text(), name);
        title.setFixedWidth(120);
        // When even the name is too long, it is cut in the middle, because the start and the
        // number at the end tell cameras apart.
        QVERIFY2(title.text().startsWith("Ware") && title.text().endsWith("12"), qPrintable(title.text()));
        // A size hint wider than the label would make a layout stretch the page.
        QVERIFY(title.sizeHint().width() <= title.width());
        QCOMPARE(
            QTextDocumentFragment::fromHtml(title.toolTip()).toPlainText().simplified(), name + " Event Configuration");
    }

    void rowsThatGoAboveTheShownOneAskNothing()
    {
        Start();
        Choose("Gate_2");
        EnableBox().click();
        // Moves the row of the shown camera up by one. The edit made before must survive that,
        // without a question and without a new load that would drop it.
        Groups().RemoveCamera(Camera("Gate_1").GetID());
        WaitForPage();
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 2: 4"});
    }

    void camerasOfOneNameFailApart()
    {
        Start();
        QVERIFY(Camera("Yard_1").SetName("Gate_1"));
        Settle();
        TickRow(Actions, "Audio Warning");
        EnableBox().click();
        CopyTo({"Gate_1"}); // the other one: the shown camera is not offered
        Site("refuse Yard 3004 key=3365");
        QCOMPARE(Save(), Failed + "Gate_1");
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 1: 4"});
        // Both cameras bear this name now, so a sound on the failed one as well would put it into
        // the list twice.
        QCOMPARE(LoudCameras(), QStringList{"Gate_1"});
    }

    void onlyTheChosenPartsAreCopied()
    {
        Start();
        TickRow(Actions, "Audio Warning");
        EnableBox().click();
        CopyTo({"Gate"}, {"m_pCheckBoxEnable"});
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 1: 4"});
        // Gate_3 is among them although the page can't load this event for it: client actions need
        // nothing from the device.
        QCOMPARE(LoudCameras(), (QStringList{"Gate_1", "Gate_2", "Gate_3", "Gate_Pole"}));
        QCOMPARE(TakeEventLog(), LoudCameras());

        // Watching, but not telling the client: the box is not ticked, and no copy of it may be.
        Site("records Gate 3364 2 8 11");
        Choose("Gate_2");
        QVERIFY(!EnableBox().isChecked());
        // The other way round: the linkage is left out and the enable switch is copied, so Yard_1
        // gets a write but no sound.
        CopyTo({"Yard_1"}, {"m_pCheckBoxLocalLinkage"});
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList{"Yard 3365 1: 4"});
        QVERIFY(!LoudCameras().contains("Yard_1"));
    }

    void noPartIsCopiedUnseen()
    {
        using enum EventCopyOffer::Option;
        // Offers no arm schedule. A part that isn't offered must have a hidden and unticked box,
        // or it would be copied without the operator knowing.
        const CEventParamCopy dialog({{Gap, Enable, Linkage}}, "Gate_1", nullptr);
        for (const QCheckBox* box : dialog.findChildren<QCheckBox*>())
            QCOMPARE(box->isVisibleTo(&dialog), box->isChecked());
        QVERIFY(dialog.GetCopyParam().enable && !dialog.GetCopyParam().armSchedule);
    }

    void editsAreNeverLeftSilently()
    {
        Start();
        EnableBox().click();
        // The answer is arranged before the step that raises the question, because that step
        // doesn't return until it is answered.
        AnswerNo("do you want to save?");
        Choose("Gate_2");
        QCOMPARE(TakeWrites(), QStringList());

        EnableBox().click();
        AnswerYes("do you want to save?");
        Choose("Gate_1");
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 2: 4"});
        // The first edit of Gate_1 was given up with "No", so the device's own setting is shown
        // again.
        QVERIFY(EnableBox().isChecked());

        EnableBox().click();
        CopyTo({"Yard_1"});
        AnswerNo("do you want to save?");
        // IsBusy raises the question itself when there are edits or a waiting copy. After "No"
        // both are gone, so the second call below must get by without an answer.
        QVERIFY(!EventPage().IsBusy());
        QVERIFY(EnableBox().isChecked());
        QVERIFY(!EventPage().IsBusy());
    }

    void theQuestionLeavesTheKeyboardOnTheEventTypes()
    {
        Start();
        auto& types = OnPage<QComboBox>("m_pComboBoxCameraEventType");
        const int next = types.currentIndex() + 1;
        EnableBox().click();
        types.setFocus();
        AnswerNo("do you want to save?");
        QTest::keyClick(&types, Qt::Key_Down);
        // Asks the window for its focus widget, which works even if the window isn't the active
        // one on the desktop.
        QVERIFY(types.currentIndex() == next && EventPage().window()->focusWidget() == &types);
    }

    // Another client sets the sensitivity while the page shows the camera.
    void aSaveTakesNothingBackThatWasSetSince()
    {
        Start();
        Choose("Gate_2");
        EnableBox().click();
        Site("records Gate 3364 2 5 07");
        QCOMPARE(Save(), Saved);
        // Byte 5, changed by the other client, isn't among the writes. So the save puts its edit
        // into the device's present record and not into the one loaded earlier, and the slider
        // then shows the new 7.
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 2: 4"});
        QCOMPARE(OnPage<QSlider>("m_pSliderDefoucsSen").value(), 7);
        QVERIFY(!OnPage<CBaseEventConfig>("pageDefocus").IsModified());
    }

    // Another client switches the detection off. Who then presses "Save" wants to be sure that it is on.
    void aSaveWithoutAnEditShowsWhatTheDeviceHas()
    {
        Start();
        // Without an edit and without a change on the device, a save counts as successful.
        QCOMPARE(Save(), Saved);
        Site("records Gate 3364 1 4 00");
        QCOMPARE(Save(), "Nothing was saved. The page now shows the present settings.");
        QVERIFY(!EnableBox().isChecked() && !OnPage<CBaseEventConfig>("pageDefocus").IsModified());
        QCOMPARE(TakeWrites() + TakeEventLog(), QStringList());

        Site("refuse Gate 3004 key=3364");
        // Even a save without edits has to read the device, so a refused read makes it fail.
        QCOMPARE(Save(), Failed + "Gate_1");
        Site("allow");
        EnableBox().click();
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 1: 4"});
    }

    void aPageThatIsSeenAgainReadsItsCameraAgain()
    {
        Start();
        const auto leave = [] { ShowPage("ControlPanel"); };
        const auto comeBack = [] {
            ShowPage("EventManagement");
            WaitForPage();
        };
        leave();
        Site("records Gate 3364 1 5 07");
        comeBack();
        QCOMPARE(OnPage<QSlider>("m_pSliderDefoucsSen").value(), 7);

        EnableBox().click();
        leave();
        Site("records Gate 3364 1 5 08");
        comeBack();
        // The new load must not wipe out the edit, and the save afterwards sends the enable byte
        // alone, leaving the sensitivity of 8 as it was set.
        QVERIFY(!EnableBox().isChecked()); // the edit is still there
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 1: 4"});
    }

    void aRowThatIsChosenAgainIsReadAgain()
    {
        Start();
        Site("records Gate 3364 1 5 07");
        auto& tree = Cameras.Tree();
        // The row is current already, so the selection doesn't change; the page has to react to
        // the click as such.
        QTest::mouseClick(tree.viewport(), Qt::LeftButton, {}, tree.visualRect(tree.currentIndex()).center());
        WaitForPage();
        QCOMPARE(OnPage<QSlider>("m_pSliderDefoucsSen").value(), 7);
    }

    void aMovedCameraStaysOnThePage()
    {
        Start();
        Choose("Gate_2");
        EnableBox().click();
        // Moves the camera to another group while it has an unsaved edit. It still belongs to the
        // device Gate, which is where the save must go.
        Groups().MoveCamera(Camera("Gate_2").GetID(), Groups().FindGroupByName("Gate")->GetID(),
            Groups().FindGroupByName("Yard")->GetID(), 0);
        WaitForPage();
        QCOMPARE(OnPage<QLabel>("m_pLabelTitle_Temper").text(), "Gate_2 Event Configuration");
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 2: 4"});
    }

    // The site may have one device: there is no other row to choose in between.
    void aDeviceThatComesBackIsLoaded()
    {
        Start();
        LoseDevice("Gate");
        Choose("Gate_2");
        QVERIFY(!CanSave());
        Site("online Gate");
        LogIn(*Controller().GetIDeviceByID(Camera("Gate_2").GetDeviceID(), sentrel::Device::EncodingDevice));
        // No row is chosen after the login: the page has to load the camera by itself.
        QTRY_VERIFY_WITH_TIMEOUT(CanSave(), 20000);
    }

    void aNewNameIsShownAtOnce()
    {
        Start();
        QVERIFY(Camera("Gate_1").SetName("Porch"));
        QTRY_COMPARE(OnPage<QLabel>("m_pLabelTitle_Temper").text(), "Porch Event Configuration");
        // Set up before the click, since the dialog holds up the click until it is closed.
        // Cancelling it inside is what lets the test go on.
        InDialog<CEventParamCopy>([](QWidget& dialog) {
            QVERIFY(Find<QLabel>(dialog, "m_pLabelTitle").text().contains("Porch"));
            Cancel(dialog);
        });
        Click(EventPage(), "m_pBtnCopyto_Tamper");
    }

    // The linkages of a save lie in one database and are written together: a held one is waited for once.
    void aHeldDatabaseIsWaitedForOnce()
    {
        Start();
        TickRow(Actions, "Audio Warning");
        CopyTo({"Gate", "Yard"}, {"m_pCheckBoxEnable"});
        Sqlite3DO::CDatabase other(SentrelGUIToolkit::GetTargetPathFile("EncodeDevice").toStdString());
        // Takes the write lock of the database at once from a second connection, so the client's
        // own writes have to wait while reading remains possible.
        other.Execute("BEGIN IMMEDIATE");
        QElapsedTimer timer;
        timer.start();
        const QString told = Save();
        const qint64 elapsed = timer.elapsed();
        other.Execute("ROLLBACK");
        // Six cameras are named, four of Gate and two of Yard. The usual failure text has six line
        // breaks for them, one after its heading and five between the names; the seventh belongs
        // to the reason put in front.
        QCOMPARE(told.count('\n'), 7);
        QVERIFY2(told.startsWith("The change could not be saved. Another program"), qPrintable(told));
        // A second wait would bring the time to at least 10 s, beyond this limit.
        QVERIFY2(elapsed < 9000, qPrintable(QString::number(elapsed))); // one wait takes 5 s
        QCOMPARE(LoudCameras(), QStringList());
        QCOMPARE(TakeEventLog(), QStringList());
        QCOMPARE(Save(), Saved);
        QCOMPARE(LoudCameras(), QStringList{"Gate_1"}); // the copy is over
    }

    void theSaveAsksTheRightItself()
    {
        Start();
        // The empty list leaves the operator without a single permission.
        AddAccount("Otto", sentrel::UserRole::Operator, std::vector<sentrel::UserPermissionStruct>());
        EnableBox().click();
        SignIn("Otto");
        QVERIFY(!CanSave() && !EnableBox().isEnabled());
        AnswerYes("do you want to save?");
        // Called for the question it raises, not for its result. The "Yes" leads to a save
        // although the button is disabled, so the refusal has to come from the save itself.
        EventPage().IsBusy();
        const QString told = TakeNotice();
        QVERIFY2(!told.isEmpty() && !told.contains(Saved), qPrintable(told));
        QCOMPARE(TakeWrites(), QStringList());

        SignIn("root");
        // The edit has outlasted the change of user and can be saved by one who has the right.
        QCOMPARE(Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList{"Gate 3365 1: 4"});
    }

    void aDeletedCameraIsForgotten()
    {
        Start();
        EnableBox().click();
        ShowPage("ControlPanel");
        Groups().RemoveCamera(Camera("Gate_1").GetID());
        QTRY_COMPARE(OnPage<QLabel>("m_pLabelTitle_Temper").text(), "");
        // The tree may move on to a neighbouring row when the camera goes; the page must not load
        // that one unasked.
        QCOMPARE(SiteCalls("3364"), QStringList()); // no other is loaded behind the operator's back
        QCOMPARE(TakeNotice(), Failed + "Gate_1"); // its edits went with it

        ShowPage("EventManagement");
        WaitForPage();
        Choose("Gate_2");
        EnableBox().click();
        Site("slow Gate 300");
        // Runs as soon as the event loop turns again, which happens while the save waits for the
        // slowed device. So the camera disappears in the middle of its own save.
        QTimer::singleShot(0, this, [] { Groups().RemoveCamera(Camera("Gate_2").GetID()); });
        QCOMPARE(Save(), Failed + "Gate_2");
        Site("slow Gate 0");
        WaitForPage();
        QVERIFY(!OnPage<QLabel>("m_pLabelTitle_Temper").text().contains("Gate_2"));
        QVERIFY(!TakeNotice().contains("Gate_2")); // the save has told it
        QCOMPARE(TakeEventLog(), QStringList());
    }

    void theLinkedCameraStaysWhileOthersComeAndGo()
    {
        // The box is tested by itself, so the pages of the client aren't needed.
        StartClient({.Site = TwoRecorders, .Pages = false});
        CLinkedCameraBox box;
        ImportDevice("Gate");
        // Cameras that arrive must not select themselves.
        QCOMPARE(box.currentText(), "");
        box.SetCamera(Camera("Gate_2").GetID());
        Groups().RemoveCamera(Camera("Gate_1").GetID());
        Settle();
        QCOMPARE(box.currentText(), "Gate_2");
        Groups().RemoveCamera(box.GetCamera());
        Settle();
        QCOMPARE(box.currentText(), "");

        // Sends the signal of a press on the first top row, which stands for no camera, so the
        // choice must end up as -1.
        emit box.SignalPressed(box.LocationModel()->index(0, 0));
        QCOMPARE(box.GetCamera().value, -1);
    }
};

SENTREL_CLIENT_TEST_MAIN(EventFlowTest)
#include "EventFlowTest.moc"
