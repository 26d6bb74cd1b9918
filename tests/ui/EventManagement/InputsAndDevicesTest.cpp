/*
 * Drives the alarm input and exception tabs of the Event Management page against a described site
 * of devices, then compares the page's notices, the bytes that devices took and the operation log.
 * A test brings up the client with Start, or with StartAgain where the rows of a table share it,
 * picks a tab through TabOf and edits as an operator would. Cause brings trouble between an edit
 * and its save, and Reports asks whether a device would tell of an alarm. Writes, notices and log
 * rows are emptied by taking them, so a check covers what came since the last take, and Forget
 * marks a fresh start.
 */
#include "EventPage.h"

#include "api/ItemRole.h"
#include "logical/Entity/AlarmInputNode.h"
#include "logical/Entity/StorageServerManager.h"
#include "ui/AlarmPanel/AlarmEventAlarmListener.h"
#include "ui/AlarmPanel/AlarmInfoEvent.h"
#include "ui/EventFlow/BaseEventConfig.h"
#include "ui/Trees/GroupMgrModels.h"

#include <QLabel>
#include <QLineEdit>
#include <QRadioButton>

using namespace fixtures;

namespace {

// The tests lean on the differences between these devices. Inputs on a device itself count from 0
// in its records, so "Bell" is 0 and "Fence" is 1, while "Loop" has 32. The abilities of "Shed"
// are what DescribePlainDevices writes.
const QByteArray Devices = R"(<site user="admin" password="secret">
  <device name="Gate" address="10.0.0.1" holiday="1">
    <camera name="1"/> <camera name="Pole" ip="7" aux="wireless help"/>
    <input name="Bell"/> <input name="Fence"/> <input name="Loop" ip="7"/>
    <output name="Siren"/> <output name="Lamp" ip="7" number="2"/>
  </device>
  <device name="Yard" address="10.0.0.2"> <camera name="1" aux="help"/> <input name="Door"/> <input name="Hatch"/> </device>
  <device name="Shed" address="10.0.0.3" lacks="1248"> <camera name="1" abilities="plain"/> <input name="Door"/> </device>
  <device name="Wall" kind="decoder" address="10.0.0.4"> <screen name="1"/> <input name="Panic"/> </device>
  <device name="Vault" kind="storage" type="202" address="10.0.0.5"/>
  <device name="Cellar" kind="storage" type="203" address="10.0.0.6"/>
  <device name="Centre" kind="cascade" address="10.0.0.7"> <board name="Board"> <camera name="1"/> </board> </device>
  <device name="Annex" kind="cascade" address="10.0.0.8"> <board name="Screens" kind="decoder"> <screen name="1"/> </board> </device>
</site>)";

// The page says this also when nothing had to be written, so a test that cares must look at
// TakeWrites as well.
const QString Saved = "Save successful.";
const QString RebootQuestion = "do you want to reboot";
// CopyTo clicks this box to leave the input's status out of a copy. Where the status is to be
// copied, as in eachDeviceRebootsOnceAfterItsLastWrite, the box is left alone and the copy itself
// asks about the reboot.
const char AlarmStatus[] = "m_pCheckBoxArmRegions";

// Inputs are called "Gate_Bell".
const EventTab& TabOf(const QString& item)
{
    // Returns the global object itself, because callers tell the tabs apart by address. Devices
    // and boards must therefore have no underscore in their names.
    return item.contains('_') ? Inputs : Exceptions;
}

// An empty text is contained in any text, so the match also returns rows that have no data for the
// role; the second step drops those. The search goes through the whole tree from its first row and
// keeps its order.
QModelIndexList RowsWith(const QAbstractItemModel& model, int role)
{
    QModelIndexList rows = model.match(model.index(0, 0), role, "", -1, Qt::MatchContains | Qt::MatchRecursive);
    rows.removeIf([role](const QModelIndex& row) { return !row.data(role).isValid(); });
    return rows;
}

// Lists what the copy dialog offers, in the order of its tree, and cancels it so that nothing is
// copied. The tab must be Inputs or Exceptions itself: a copy of Inputs would fail the comparison
// of addresses and be searched by the wrong role.
QString OfferedTargets(const EventTab& tab)
{
    QStringList names;
    // Set up before the click that opens the dialog. The handler fills a local list by reference,
    // so the dialog has to be finished when Click returns.
    InDialog<CEventParamCopy>([&](CEventParamCopy& dialog) {
        const int role = &tab == &Inputs ? ItemRole::AlarmInputId : ItemRole::NodeType;
        for (const QModelIndex& row : RowsWith(*Find<QTreeView>(dialog, "m_pCopyTree").model(), role))
            names << row.data().toString();
        Screenshot(dialog, tab.copyButton);
        Cancel(dialog);
    });
    Click(EventPage(), tab.copyButton);
    return names.join(", ");
}

// The devices that Start has added, by name. A map with entries also tells Start that the client
// is running. Whoever deletes a device must take its entry out, or StartAgain would log in through
// a dead pointer.
std::map<QString, sentrel::IAbstractDevice*> added;

// Waits first, so that calls and notices still under way are dropped too and don't turn up in the
// next check.
void Forget()
{
    WaitForPage();
    TakeNotices();
    TakeWrites();
    TakeEventLog();
}

void Start(const QStringList& devices)
{
    // Further calls in the same process keep the devices of the first one, whatever list they
    // pass.
    if (!added.empty())
        return;
    StartClient({.Site = Devices});
    for (const QString& name : devices) {
        sentrel::IAbstractDevice& device = *(added[name] = &AddDevice(name.toStdString()));
        // The inputs have to be imported into the groups before the tests can find them in the
        // tree of the inputs tab.
        if (!device.GetAlarmInputs().empty())
            Groups().ImportDevice(device.GetID(), device.GetPID(), device.GetDeviceCategory(), false);
    }
    // The braces hold copies of the tabs, which is enough for their index but not for a comparison
    // with &Inputs.
    for (const EventTab& tab : {Inputs, Exceptions})
        EventPage().SetCurrentTabIndex(tab.index); // that builds it
    Forget();
}

// For the next row of a table.
void StartAgain()
{
    Start({"Gate", "Shed", "Yard", "Cellar"});
    // A row whose save failed leaves its form modified, and that edit must not reach the next row.
    Inputs.Form().RestoreParams();
    Exceptions.Form().RestoreParams();
    // Refusals, lost devices and changed records of the previous row are undone before the logins
    // below, which need devices that answer. What a row has deleted is not added again.
    for (const char* command : {"allow", "online *", "reset *"})
        Site(command);
    for (const auto& [name, device] : added)
        LogIn(*device);
    Inputs.Choose("Shed_Door"); // the page forgets what it knows of "Gate"
    Exceptions.Choose("Shed");
    Forget();
}

// Storage servers and cascades have managers of their own; the rest, decoders included, go through
// Encoders. Callers first take the device out of the map of added ones.
void DeleteDevice(const sentrel::IAbstractDevice& device)
{
    if (device.GetDeviceCategory() == sentrel::Device::StorageServer)
        The<sentrel::CStorageServerManager>().DeleteStorageServer(device.GetID());
    else if (device.GetDeviceCategory() == sentrel::Device::CascadingServer)
        Cascades().DeleteDevice(device.GetID());
    else
        Encoders().DeleteDevice(device.GetID());
}

// The first word chooses the kind of trouble and the rest is its subject. "lose Gate" cuts the
// device off, "delete Yard_Door" removes an input, "delete Yard" removes a device, and anything
// else, such as "refuse Gate 3004 key=1024", goes to the site as it stands. A device to be lost or
// deleted must still be among the added ones.
void Cause(const QString& trouble)
{
    const QString subject = trouble.section(' ', 1);
    if (trouble.startsWith("lose")) {
        Site("offline " + subject);
        // The client learns of the loss some time after the site has cut the line. Without this
        // wait a test could still load or save through the old login.
        if (!QTest::qWaitFor([&] { return added[subject]->GetUserID() == -1; }, 20000))
            qFatal("The client keeps its login.");
    } else if (!trouble.startsWith("delete")) {
        Site(trouble);
    } else if (&TabOf(subject) == &Inputs) {
        Groups().RemoveAlarmInput(CGroupMgrModel::GetAlarmInput(FindRow(Inputs.Tree(), subject))->GetID());
    } else {
        // The entry leaves the map before the device is deleted.
        DeleteDevice(*added.extract(subject).mapped());
    }
    // Notices about the trouble itself are dropped, so that the test finds those of its own next
    // step.
    WaitForPage();
    TakeNotices();
}

// Sets off an alarm such as "Gate input 1" and tells whether the device passes it on. Any answer
// without the refusing words counts as reported, so an alarm that the site doesn't know must stop
// the run instead of passing for a loud one.
bool Reports(const QString& alarm)
{
    const std::string answer = site::Execute("alarm " + alarm.toStdString()).text;
    if (answer.find(" has no ") != std::string::npos)
        qFatal("%s", answer.c_str());
    return answer.find("not set to report") == std::string::npos;
}

// What the devices with "plain" abilities tell of their events from now on.
void DescribePlainDevices(const QByteArray& events)
{
    // Opening for writing empties the document, so a later call replaces the earlier description.
    // The file is closed on return, and a device has to be chosen again before its page can follow
    // the change.
    const QString folder = qEnvironmentVariable("SENTREL_HOME") + "/site/ability/plain";
    QFile document(folder + "/event.xml");
    if (!QDir().mkpath(folder) || !document.open(QIODevice::WriteOnly))
        qFatal("%s cannot be written.", qPrintable(document.fileName()));
    document.write("<EventAbility version=\"2.0\">" + events + "</EventAbility>");
}

QComboBox& Types()
{
    return OnPage<QComboBox>("m_pComboBoxType");
}

// The text for error 3004. A test that compares it must refuse with that same number.
QString Reason()
{
    return Controller().GetErrorInfoByCode(1, 3004);
}

} // namespace

// Qt Test runs the private slots in the order of their declaration. A slot that ends in "_data"
// fills the table for its namesake, which then runs once a row.
class InputsAndDevicesTest : public QObject {
    Q_OBJECT

private slots:
    void lookingThroughAsksNothingAndWritesNothing()
    {
        Start({"Gate", "Shed", "Wall", "Vault", "Centre"});
        // A name with blanks and a tab, flags that are not 1, links that are not in force, a limit out of range.
        Site("records Gate 1024 1 4 2041094220000000");
        // After the device come command, channel, offset and bytes in hex: this one writes from
        // byte 36 on in record 1024 of "Fence". Without offset and bytes the command returns the
        // record.
        Site("records Gate 1024 1 36 0707a5a51100000009");
        Site("records Gate 1034 -1 8 09");
        Site("records Centre 1130 65535 8 ffffff7f");
        EventPage().SetCurrentTabIndex(Inputs.index);
        for (const QModelIndex& row : RowsWith(*Inputs.Tree().model(), ItemRole::AlarmInputId)) {
            Inputs.Choose(row.data().toString());
            QCOMPARE(Inputs.Save(), Saved);
        }
        for (const QModelIndex& row : RowsWith(*Exceptions.Tree().model(), ItemRole::NodeType)) {
            Exceptions.Choose(row.data().toString());
            for (int type = 0; type < Types().count(); ++type) {
                Types().setCurrentIndex(type);
                // The page can put the box back when it rejects a form, so the test makes sure
                // that the type really changed.
                QCOMPARE(Types().currentIndex(), type);
                QCOMPARE(Exceptions.Save(), Saved);
            }
        }
        // Nothing has taken the writes since Start, so these two checks cover the whole walk
        // through both tabs.
        QCOMPARE(TakeWrites(), QStringList());
        QCOMPARE(TakeEventLog(), QStringList());
    }

    // The name of a row is also the alarm that Reports sets off. Settings are read with one
    // command and written with the next number, 1024 and 1025 for example, and the last column
    // names the write.
    void anUntickedEventIsSilent_data()
    {
        QTest::addColumn<QString>("item");
        QTest::addColumn<QString>("type");
        QTest::addColumn<QString>("write");

        const auto row = [](const char* alarm, QString item, QString type, QString write) {
            QTest::newRow(alarm) << item << type << write;
        };
        row("Gate input 1", "Gate_Fence", "", "Gate 1025 1: 37");
        row("Gate input 32", "Gate_Loop", "", "Gate 1025 32: 37");
        row("Gate wireless 33 2", "Gate_Pole Wireless 2", "", "Gate 3210 33: 272");
        row("Gate help 33", "Gate_Pole Call for Help", "", "Gate 3210 33: 1920");
        row("Gate access", "Gate", "Illegal Access", "Gate 1035 -1: 404");
        row("Vault disk-full 0", "Vault", "HDD Full", "Vault 1035 -1: 4");
        row("Centre fan 1", "Centre", "Fan Exception", "Centre 1131 65535: 732");
        row("Centre hot 1", "Centre", "Temperature Exception", "Centre 1131 65535: 4,16");
        // Two bytes belong to this event. With 376 alone at zero it is enabled but not reported, a
        // state that anEditThatIsTakenBackLeavesNoTrace starts from.
        row("Centre board-out 1", "Centre", "Hot Plug", "Centre 1131 65535: 372,376");
    }

    void anUntickedEventIsSilent()
    {
        QFETCH(QString, item);
        QFETCH(QString, type);
        QFETCH(QString, write);
        Start({"Gate", "Vault", "Centre"});
        const EventTab& tab = TabOf(item);
        tab.Choose(item);
        // Inputs have no type. Their empty text matches no entry, which leaves a box that isn't
        // editable as it was.
        Types().setCurrentText(type);
        Screenshot(*EventPage().window(), "event-" + item + type);
        // The events start out ticked, so the first toggle silences the alarm and the second
        // brings it back. Both change the same bytes, hence one expected write for both passes.
        for (const bool isTicked : {false, true}) {
            tab.Toggle();
            QCOMPARE(tab.Save(), Saved);
            QCOMPARE(TakeWrites(), QStringList{write});
            QCOMPARE(Reports(QTest::currentDataTag()), isTicked);
            Forget();
        }
    }

    void oneTickServesBothAlarmsOfItsEvent()
    {
        Start({"Centre"});
        Exceptions.Choose("Centre");
        QStringList loud;
        connect(CAlarmEventAlarmListener::Instance(), &CAlarmEventAlarmListener::SignalAlarmInfoEvent, this,
            [&](QObject* event) {
                const auto& alarm = *qobject_cast<CAlarmInfoEvent*>(event);
                if (alarm.GetLinkageParam().bAudioWarning)
                    loud << QString::number(alarm.GetAlarmInfo().nAlarmType);
            });
        for (const char* type : {"Hot Plug", "Temperature Exception"}) {
            Types().setCurrentText(type);
            TickRow(Exceptions.actions, "Audio Warning");
            QCOMPARE(Exceptions.Save(), Saved);
        }
        for (const char* alarm : {"board-out", "board-in", "hot", "cold"})
            QVERIFY(Reports(QString("Centre %1 1").arg(alarm)));
        // Alarms arrive some time after they are set off. Comparing the joined list also catches
        // one that is missing, doubled or out of order.
        QTRY_COMPARE_WITH_TIMEOUT(loud.join(' '), "300 301 302 303", 20000);
    }

    // Unticking a call button changes byte 1920, as the table above shows. Here the device has
    // cleared 1916 instead, so ticking must set that byte, or the alarm would stay silent although
    // the box is ticked.
    void aCallButtonThatTheDeviceHadDisabledReportsOnceTicked()
    {
        Start({"Gate"});
        Site("records Gate 3209 33 1916 00");
        Inputs.Choose("Gate_Pole Call for Help");
        QVERIFY(!Inputs.Box().isChecked());
        Inputs.Toggle();
        QCOMPARE(Inputs.Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList{"Gate 3210 33: 1916"});
        QVERIFY(Reports("Gate help 33"));
    }

    // The name of a row is the trouble for Cause. The refusals go through the reads one at a time,
    // since a single one that fails must be enough to close the form.
    void aFailedLoadLeavesNothingToSave_data()
    {
        QTest::addColumn<QString>("item");
        QTest::addColumn<QString>("told"); // empty: the device's reason

        const auto row = [](const char* trouble, QString item, QString told = {}) {
            QTest::newRow(trouble) << item << told;
        };
        row("refuse Gate 3004 key=1024", "Gate_Bell");
        row("refuse Gate 3004 key=1248", "Gate_Bell");
        row("refuse Gate 3004 key=1240", "Gate_Bell");
        row("refuse Gate 3004 key=3209", "Gate_Pole Call for Help");
        row("refuse Gate 3004 key=1034", "Gate");
        row("refuse Gate 3004 key=1052", "Gate");
        row("records Gate 3209 33 41 05", "Gate_Pole Wireless 1", "The device is not supported.");
        row("records Gate 3209 33 1912 00", "Gate_Pole Call for Help", "The device is not supported.");
        // "Cellar" is turned down without any trouble, so its row causes none.
        row("allow", "Cellar", "The device is not supported.");
        row("lose Gate", "Gate_Bell", "Failed to connect to the device.");
        row("lose Yard", "Yard", "Failed to connect to the device.");
    }

    void aFailedLoadLeavesNothingToSave()
    {
        QFETCH(QString, item);
        QFETCH(QString, told);
        StartAgain();
        // Comes before the choice, because choosing is what loads the item.
        Cause(QTest::currentDataTag());
        const EventTab& tab = TabOf(item);
        tab.Choose(item);
        QVERIFY2(Notices().contains(item + ": " + (told.isEmpty() ? Reason() : told)), qPrintable(TakeNotice()));
        // With these disabled, the operator can neither edit nor save nor copy values that were
        // not read from the device.
        for (const char* widget : {tab.box, tab.outputs, tab.actions, tab.copyButton, tab.saveButton})
            QVERIFY2(!OnPage(widget).isEnabled(), widget);
        QVERIFY(!EventPage().IsBusy());
        QCOMPARE(TakeWrites(), QStringList());
    }

    // The first item is switched off, and that is copied to the others.
    void aFailedSaveNamesExactlyWhatFailed_data()
    {
        QTest::addColumn<QStringList>("items");
        QTest::addColumn<QString>("trouble");
        QTest::addColumn<QStringList>("failed");

        // The lambda below refers to this list, so assigning a new one changes the items of the
        // rows that follow. The first item is part of the row's name, which keeps the "allow" rows
        // apart.
        QStringList items{"Gate_Bell", "Gate_Fence", "Yard_Door"};
        const auto row = [&items](const QString& trouble, const QStringList& failed) {
            QTest::newRow(qPrintable(items[0] + ": " + trouble)) << items << trouble << failed;
        };
        row("allow", {});
        // Refuses one write, that of "Gate_Bell", and lets the next one to "Gate_Fence" through.
        // In the row below, "after=1" lets one read pass first, so the trouble falls on
        // "Gate_Fence".
        row("refuse Gate 3004 key=1025 times=1", {"Gate_Bell"});
        row("refuse Gate 3004 key=1024 after=1", {"Gate_Fence"});
        row("refuse Yard 3004 key=1248", {"Yard_Door"});
        row("refuse Yard 3004 key=1025", {"Yard_Door"});
        row("refuse Gate 3002 after=3", {"Gate_Fence"});
        row("lose Gate", {"Gate_Bell", "Gate_Fence"});
        // The input doesn't come back for later rows, so none below may use "Yard_Door". For the
        // same reason the row that deletes "Yard" stands last.
        row("delete Yard_Door", {"Yard_Door"});
        items = QStringList{"Gate_Pole Wireless 1", "Gate_Pole Wireless 2"};
        row("allow", {});
        row("records Gate 3209 33 273 05", {"Gate_Pole Wireless 2"});
        items = QStringList{"Gate_Pole Call for Help", "Yard_1 Call for Help"};
        row("allow", {});
        row("records Yard 3209 1 1912 00", {"Yard_1 Call for Help"});
        items = QStringList{"Gate", "Shed", "Yard"};
        row("allow", {});
        row("refuse Gate 3004 key=1035", {"Gate"});
        row("refuse Shed 3004 key=1034", {"Shed"});
        row("lose Yard", {"Yard"});
        // Losing the shown device fails its copies as well, though "Shed" and "Yard" still answer.
        // Among the inputs above, "Yard_Door" is saved even when "Gate" is lost.
        row("lose Gate", items);
        row("delete Yard", {"Yard"});
    }

    void aFailedSaveNamesExactlyWhatFailed()
    {
        QFETCH(QStringList, items);
        QFETCH(QString, trouble);
        QFETCH(QStringList, failed);
        StartAgain();
        const EventTab& tab = TabOf(items[0]);
        tab.Choose(items[0]);
        tab.Toggle();
        tab.CopyTo(items.mid(1), items[0] == "Gate_Bell" ? QList{AlarmStatus} : QList<const char*>());
        // Falls between the edit and the save, so the item was loaded and the copy accepted while
        // all was well.
        Cause(trouble);

        QCOMPARE(tab.Save(), failed.isEmpty() ? Saved : tab.failed + failed.join('\n'));
        // The form may count as saved only if the shown item itself was written; a failed target
        // doesn't keep it modified.
        QCOMPARE(tab.Form().IsModified(), failed.contains(items[0]));
        // From here on the list holds what was saved. It is compared with a sorted log, so the
        // items of a row must be given in sorted order.
        items.removeIf([&](const QString& name) { return failed.contains(name); });
        QCOMPARE(TakeEventLog(), items);
        // Both sides are cut down to device names: "Gate 1025 1: 37" and "Gate_Fence" both become
        // "Gate". So there must be exactly one write for each saved item and none for a failed
        // one.
        QCOMPARE(TakeSortedWrites().replaceInStrings(QRegularExpression(" .*"), ""),
            items.replaceInStrings(QRegularExpression("_.*"), ""));
    }

    void anOfflineInputCannotBeEdited()
    {
        Start({"Gate"});
        const auto input = CGroupMgrModel::GetAlarmInput(FindRow(Inputs.Tree(), "Gate_Pole Wireless 1"));
        // Takes down channel 33 alone. The device keeps its login, so the notice speaks of the
        // input and not of a failed connection.
        Site("offline Gate 33");
        QTRY_VERIFY_WITH_TIMEOUT(!input->IsOnline(), 20000);
        Inputs.Choose("Gate_Pole Wireless 1");
        QVERIFY2(Notices().contains("Gate_Pole Wireless 1: Alarm input is offline."), qPrintable(TakeNotice()));
        QVERIFY(!Inputs.Box().isEnabled() && !OnPage(Inputs.saveButton).isEnabled());
    }

    void whatComesBackIsLoaded()
    {
        Start({"Gate", "Vault", "Centre"});
        for (const QString item : {"Gate_Bell", "Gate", "Vault", "Centre"}) {
            const EventTab& tab = TabOf(item);
            const QString device = item.section('_', 0, 0);
            Cause("lose " + device);
            tab.Choose(item);
            QVERIFY(!OnPage(tab.saveButton).isEnabled());
            Site("online " + device);
            LogIn(*added[device]);
            // The item is not chosen again: the page has to load it by itself once the device is
            // back.
            QTRY_VERIFY2(OnPage(tab.saveButton).isEnabled(), qPrintable(item));
        }
    }

    // Plain inputs, wireless inputs and call buttons don't mix, while a decoder's input may take
    // the settings of an encoder's. The item itself is not among its targets.
    void onlyItemsOfTheSameKindAreOffered()
    {
        Start({"Gate", "Yard", "Wall", "Vault", "Cellar", "Centre", "Annex"});
        const std::pair<QString, QString> offers[] = {
            {"Gate_Loop", "Gate_Bell, Gate_Fence, Yard_Door, Yard_Hatch, Wall_Panic"},
            {"Gate_Pole Wireless 1", "Gate_Pole Wireless 2"},
            {"Gate_Pole Call for Help", "Yard_1 Call for Help"},
            {"Wall", ""},
            {"Vault", ""},
            {"Centre", "Annex"},
            {"Gate", "Yard"},
        };
        for (const auto& [item, offered] : offers) {
            TabOf(item).Choose(item);
            QCOMPARE(OfferedTargets(TabOf(item)), offered);
        }
    }

    void anInputsSettingsGoToTheirBytes()
    {
        Start({"Gate"});
        Inputs.Choose("Gate_Bell");
        auto& name = OnPage<QLineEdit>("m_pEdit_AlarmIn_Name");
        name.clear();
        name.insert("A" + QString(20, u'门')); // the 32nd byte would be half a character
        TickRow(Inputs.outputs, "D1->2");
        TickRow("m_pTableWidget_AlarmIn_Record", "IP Camera01");
        TickRow(Inputs.actions, "Email Linkage");
        QCOMPARE(Inputs.Save(), Saved);
        // Bytes 4 to 34 are the name: one for "A" and two for each of 15 characters make 31. A
        // 16th character would need bytes 32 and 33 of the name, so it is left out whole. The
        // three ticks change the other bytes.
        QCOMPARE(TakeWrites(), QStringList{"Gate 1025 0: 4-34,40,76,396"});
        const auto& input = *Encoders().GetDevices(sentrel::Device::EncodingDevice).front()->GetAlarmInputs().front();
        QCOMPARE(QString::fromStdString(input.GetAlarmInputName()), name.text()); // so alarms name it

        Inputs.Choose("Gate_Fence");
        // The tick made for "Gate_Bell" must not show on another input.
        QCOMPARE(RowsOf(Inputs.outputs), "A->1, D1->2");
        Inputs.Choose("Gate_Bell");
        QCOMPARE(name.text(), "A" + QString(15, u'门'));
        QCOMPARE(RowsOf(Inputs.outputs), "A->1, [D1->2]");
        QVERIFY(RowsOf(Inputs.actions).startsWith("Audio Warning, [Email Linkage], EMap Alarm"));
    }

    void theHolidayGoesWithTheWeekOrNotAtAll()
    {
        Start({"Gate", "Shed"});
        Inputs.Choose("Gate_Bell");
        const auto records = [] { return Site("records Gate 1248 0") + Site("records Gate 1024 0"); };
        const QString before = records();
        Pick(OnPage<QComboBox>("m_pcomboBox_AlarmInSchedule"), "Weekday Template");
        // The holiday is written first, with 1249, and the week with 1025. When the week is
        // refused, the holiday has already been taken and must be put back, which works because
        // the refusal holds for one call.
        for (const char* command : {"1249", "1025"}) {
            Site(QString("refuse Gate 3004 times=1 key=") + command);
            QCOMPARE(Inputs.Save(), Inputs.failed + QString("Gate_Bell"));
            QCOMPARE(records(), before);
        }
        // Drops what the failed attempts wrote, including anything that was put back.
        TakeWrites();
        Inputs.CopyTo({"Gate_Fence", "Shed_Door"}, {AlarmStatus}); // "Shed" keeps no holidays
        QCOMPARE(Inputs.Save(), Saved);
        QCOMPARE(TakeSortedWrites().replaceInStrings(QRegularExpression(":.*"), ""),
            (QStringList{"Gate 1249 0", "Gate 1025 0", "Gate 1249 1", "Gate 1025 1", "Shed 1025 0"}));
    }

    void aWeekWithMoreTimesThanTheTargetTakesIsRefused()
    {
        Start({"Gate", "Shed"});
        Site("records Gate 1024 0 144 06000700"); // a second time on Mondays
        DescribePlainDevices("<AlarmIn><alarmTime>1</alarmTime></AlarmIn>");
        Inputs.Choose("Gate_Bell");
        TakeWrites();
        Inputs.CopyTo({"Gate_Fence", "Shed_Door"}, {AlarmStatus});
        QCOMPARE(Inputs.Save(), Inputs.failed + QString("Shed_Door"));
        // The shown input has no edit of its own and isn't written. The four bytes set above start
        // at 144, and the two that aren't zero, 06 and 07, land on 144 and 146. "Shed_Door" gets
        // nothing, not even the part that would fit.
        QCOMPARE(TakeWrites(), QStringList{"Gate 1025 1: 144,146"});
    }

    void eachDeviceRebootsOnceAfterItsLastWrite()
    {
        Start({"Gate", "Yard", "Wall"});
        Site("records Wall 1024 0 36 01"); // has that status already
        Inputs.Choose("Gate_Bell");
        Click(EventPage(), "m_pRadioButtonNC");
        InDialog<CEventParamCopy>([](CEventParamCopy& dialog) {
            for (const char* target : {"Gate_Fence", "Yard_Door", "Yard_Hatch", "Wall_Panic"})
                TickRow(Find<QTreeView>(dialog, "m_pCopyTree"), target);
            Confirm(dialog);
        });
        // The question comes twice, for the copy and again for the save, and its answer has to be
        // ready before the click that raises it.
        AnswerYes(RebootQuestion);
        Click(EventPage(), Inputs.copyButton);
        AnswerYes(RebootQuestion);
        const QString told = Inputs.Save();
        QVERIFY2(told.contains(Saved) && told.contains("Reboot successful."), qPrintable(told));
        QStringList calls = SiteCalls("").filter(QRegularExpression("SetDVRConfig|RebootDVR"));
        calls.replaceInStrings(QRegularExpression(R"(^\d+ (\w+ \w+?)DVR.*)"), "\\1");
        // Only the writes are sorted. The reboots keep their place, so one that came before the
        // last write would land among the first four and fail the check. "Wall" appears nowhere,
        // as nothing changed there.
        std::sort(calls.begin(), calls.begin() + std::min<qsizetype>(calls.size(), 4)); // devices work side by side
        QCOMPARE(calls.mid(0, 4), (QStringList{"Gate Set", "Gate Set", "Yard Set", "Yard Set"}));
        QCOMPARE(calls.mid(4), (QStringList{"Gate Reboot", "Yard Reboot"}));
    }

    void aFailedCopyLeavesNoRebootBehind()
    {
        Start({"Gate", "Yard"});
        Inputs.Choose("Gate_Bell");
        Click(EventPage(), "m_pRadioButtonNC");
        Inputs.Toggle();
        Inputs.CopyTo({"Yard_Door"}, {AlarmStatus});
        Site("refuse Yard 3004 key=1025");
        Site("calls clear");
        AnswerYes(RebootQuestion);
        QCOMPARE(Inputs.Save(), Inputs.failed + QString("Yard_Door"));
        // The operator agreed to a reboot, but a save that fails in part must not carry it out.
        QCOMPARE(SiteCalls("RebootDVR"), QStringList());
        Site("allow");
        Inputs.Toggle();
        QCOMPARE(Inputs.Save(), Saved);
        // Nor may the earlier answer linger and reboot a device after a later save that changes no
        // status.
        QCOMPARE(SiteCalls("RebootDVR"), QStringList());
    }

    void aRefusedRebootIsTold()
    {
        Start({"Gate"});
        Inputs.Choose("Gate_Bell");
        Site("refuse Gate 3004 call=RebootDVR");
        Click(EventPage(), "m_pRadioButtonNC");
        AnswerYes(RebootQuestion);
        // The settings are saved even if the reboot fails, so the notice tells both.
        QCOMPARE(Inputs.Save(), Saved + "\nGate Reboot failed!");

        Site("allow");
        Site("calls clear");
        Click(EventPage(), "m_pRadioButtonNO");
        Site("refuse Gate 3004 key=1025 times=1");
        AnswerYes(RebootQuestion);
        QCOMPARE(Inputs.Save(), Inputs.failed + QString("Gate_Bell"));
        // The refused save left the status unsaved, so the question comes again, and this time the
        // answer is no.
        AnswerNo(RebootQuestion);
        QCOMPARE(Inputs.Save(), Saved);
        QCOMPARE(SiteCalls("RebootDVR"), QStringList());
    }

    void theTypesAreThoseThatTheDeviceLists()
    {
        Start({"Gate", "Yard", "Shed"});
        Exceptions.Choose("Shed");
        QCOMPARE(Types().count(), 3);
        Site("refuse Yard 3004 call=GetDeviceAbility");
        Exceptions.Choose("Yard");
        QCOMPARE(TakeNotice(), "Yard: " + Reason());
        // When the abilities can't be read, the page tells why and still offers types, more than
        // "Shed" lists.
        QCOMPARE(Types().count(), 8);

        Exceptions.Choose("Gate");
        TickRow(Exceptions.actions, "Audio Warning");
        Types().setCurrentText("Hot Plug"); // must not share the actions of "HDD Full"
        QCOMPARE(RowsOf(Exceptions.actions), "Audio Warning, Email Linkage");
        QVERIFY(!OnPage(Exceptions.actions).isEnabled());
        TickRow(Exceptions.outputs, "A->1");
        Types().setCurrentText("HDD Fault");
        TickRow(Exceptions.actions, "Email Linkage");
        Exceptions.Toggle();
        Exceptions.CopyTo({"Shed"});
        QCOMPARE(Exceptions.Save(), Saved);
        // Three bytes change on "Gate", but only 104 reaches "Shed".
        QCOMPARE(TakeWrites(), (QStringList{"Gate 1035 -1: 104,1504,1508", "Shed 1035 -1: 104"}));
        sentrel::ClientLinkageParam full, fault;
        QVERIFY(added["Shed"]->GetEventLinkage(&full, 20) && added["Shed"]->GetEventLinkage(&fault, 21));
        // The actions are kept apart by event on the target too: sound for the first, email for
        // the second.
        QVERIFY(full.bAudioWarning && !full.bEmailLinkage && !fault.bAudioWarning && fault.bEmailLinkage);

        DescribePlainDevices(R"(<ExceptionAlarm><exceptionType opt="nicBroken"/></ExceptionAlarm>)");
        Exceptions.Choose("Shed");
        QCOMPARE(Types().count(), 0);
        QCOMPARE(Exceptions.Save(), Saved);
        QCOMPARE(TakeWrites(), QStringList());
    }

    void temperaturesAreCheckedAndRounded()
    {
        Start({"Centre", "Annex"});
        Exceptions.Choose("Centre");
        Types().setCurrentText("Temperature Exception");
        const auto type = [](const QString& max, const QString& min) {
            Type(EventPage(), "m_pLineEditMaxValue", max);
            Type(EventPage(), "m_pLineEditMinValue", min);
        };
        // Each pair lies 0.01 beyond a limit: 85 at the top, -25 at the bottom, and a minimum that
        // may not exceed the maximum.
        for (const auto& [max, min, told] : {std::tuple{"85.01", "0", "The max"},
                 std::tuple{"0", "-25.01", "The min t"}, std::tuple{"1", "1.01", "The min value"}}) {
            type(max, min);
            QCOMPARE(Exceptions.Save(), "");
            QVERIFY2(TakeTip().startsWith(told), told);
            Types().setCurrentText("Hot Plug");
            // A form with wrong values holds the operator at its type.
            QCOMPARE(Types().currentText(), "Temperature Exception");
        }
        AnswerYes("do you want to save?");
        QVERIFY(EventPage().IsBusy()); // the form stays open
        QVERIFY(TakeTip().startsWith("The min value"));
        EventPage().StopBusyWork(); // the client would end now
        QCOMPARE(TakeNotice(), Exceptions.failed + QString("Centre"));
        QCOMPARE(TakeWrites(), QStringList());

        type("8,20", "-25"); // many type a comma
        Types().setCurrentText("Hot Plug");
        Exceptions.CopyTo({"Annex"});
        QCOMPARE(Exceptions.Save(), Saved);
        QCOMPARE(TakeWrites(), (QStringList{"Centre 1131 65535: 8-9,12-15", "Annex 1131 65535: 8-9,12-15"}));
        // The values are stored in hundredths, lowest byte first: 34 03 is 820 for 8.20, and 3c f6
        // ff ff is -2500 for -25. In binary, 8.2 times 100 falls just short of 820, so cutting
        // instead of rounding would store 819.
        QVERIFY(Site("records Annex 1130 65535 8").startsWith("340300003cf6ffff"));
    }

    void anEditThatIsTakenBackLeavesNoTrace()
    {
        Start({"Centre"});
        Site("records Centre 1130 65535 376 00"); // enabled, but not reported
        Exceptions.Choose("Centre");
        // The first visit toggles the event and the second toggles it back. The form is checked
        // while another type is shown, so edits must outlast the change of type, and the second
        // toggle must restore the odd state from the device, not a plain "enabled".
        for (int visit = 0; visit < 2; ++visit) {
            QCOMPARE(Exceptions.Form().IsModified(), visit == 1);
            Types().setCurrentText("Hot Plug");
            Exceptions.Toggle();
            Types().setCurrentText("Temperature Exception");
        }
        QVERIFY(!Exceptions.Form().IsModified());
    }

    void aDecoderBoardHasExceptionsOfItsOwn()
    {
        Start({"Annex"});
        Exceptions.Choose("Screens");
        Exceptions.Toggle();
        QCOMPARE(Save(Exceptions.saveButton), Saved);
        QCOMPARE(TakeWrites().size(), 1);
        // The log names the board, not the cascade that it belongs to.
        QCOMPARE(TakeEventLog(), QStringList("Screens"));
    }

    void aTargetThatIsDeletedUnderItsTickIsNamed()
    {
        Start({"Gate", "Yard", "Shed"});
        for (const auto& [shown, target] : {std::pair{"Gate_Bell", "Yard_Door"}, {"Gate", "Shed"}}) {
            const EventTab& tab = TabOf(shown);
            tab.Choose(shown);
            InDialog<CEventParamCopy>([&](CEventParamCopy& dialog) {
                TickRow(Find<QTreeView>(dialog, "m_pCopyTree"), target);
                if (&tab == &Inputs)
                    Groups().RemoveAlarmInput(CGroupMgrModel::GetAlarmInput(FindRow(tab.Tree(), target))->GetID());
                else
                    DeleteDevice(*added.extract(target).mapped());
                // The dialog and the page first take in the deletion, then its own notices are
                // dropped, so the one left after confirming is about the ticked target.
                Settle();
                TakeNotices();
                Confirm(dialog);
            });
            Click(EventPage(), tab.copyButton);
            QCOMPARE(TakeNotice(), target + QString(": This item was deleted, or its device is missing."));
        }
    }

    void aDeletedDeviceLeavesThePageEmpty()
    {
        Start({"Gate", "Yard", "Vault", "Centre"});
        for (const auto& [shown, deleted] : {std::pair{"Gate", "Gate"}, {"Vault", "Vault"}, {"Board", "Centre"}}) {
            Exceptions.Choose(shown);
            // Leaves an unsaved edit on the item that is about to go. It must be neither written
            // nor carried over to "Yard", whose box is still ticked at the end.
            Exceptions.Toggle();
            Cause(QString("delete ") + deleted);
            QTRY_COMPARE(OnPage<QLabel>(Exceptions.title).text(), "");
            QVERIFY(Types().count() == 0 && !OnPage(Exceptions.saveButton).isEnabled());
        }
        Exceptions.Choose("Yard");
        QVERIFY(Exceptions.Box().isChecked());
        QCOMPARE(TakeWrites(), QStringList());
    }
};

SENTREL_CLIENT_TEST_MAIN(InputsAndDevicesTest)
#include "InputsAndDevicesTest.moc"
