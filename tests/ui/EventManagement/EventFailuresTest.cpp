/*
 * Saves copied event settings while something goes wrong and compares what came of it with what
 * should have. A typical test restores a known state with StartAgain, makes one change and its
 * copy with Edit, causes a trouble and takes the Outcome: one string of messages, device writes,
 * log rows and sounds, held against the string that SavedBut builds from the places that fail.
 * Which calls to refuse is learnt from the site's log of an undisturbed run. Client, site and the
 * map of added devices are shared, so StartAgain has to repair what the test before it deleted,
 * took offline or refused.
 */
#include "EventPage.h"

#include "logical/Entity/AlarmInputNode.h"
#include "logical/Entity/Camera.h"
#include "platform/toolkit/WarningDlg.h"
#include "ui/EventFlow/LinkageTables.h"
#include "ui/Trees/GroupMgrModels.h"
#include "ui/UserManage/UserLoginDialog.h"

#include <QLabel>

using namespace fixtures;
namespace ClientEvent = sentrel::ClientEvent;

// Every trouble with every event. Each has one item on each of three devices: the first is shown, is switched off and
// gets a sound, and that is copied to the other two.
namespace {

// Both lists have to stay in alphabetical order and of equal length. Outcome sorts the items in a
// message, whereas SavedBut lists them by place, and DescribeSite pairs the lists by index.
const QStringList Recorders{"Gate", "Shed", "Yard"};
const QStringList Servers{"Annex", "Centre", "Depot"};

// Recorder and server of the same place are made together. The first arg fills both names; the
// second puts place + 1 into both addresses, as %3 stands there twice.
QByteArray DescribeSite()
{
    QString site = R"(<site user="admin" password="secret">)";
    for (int place = 0; place < Recorders.size(); ++place) {
        site += QString(R"(<device name="%1" address="10.0.0.%3" holiday="1">
                <camera name="Pole" ip="7" aux="pir wireless help"/> <input name="Bell"/> <output name="Siren"/>
              </device> <device name="%2" kind="cascade" address="10.0.1.%3"/>)")
                    .arg(Recorders[place], Servers[place])
                    .arg(place + 1);
    }
    return site.toUtf8() + "</site>";
}

// One kind of item and the page that configures it. The functions below tell the tabs apart by
// address, which works because tab is a reference and not a copy.
struct Event {
    const char* name;
    const EventTab& tab;
    const char* form;
    const char* title;
    int clientEvent;
    const char* itemEnding; // after the name of its device
    const QStringList& devices = Recorders;

    // Place 1 gives "Shed_Pole" for motion and just "Centre" for the cascading server, whose
    // ending is empty.
    QString Item(int place) const { return devices[place] + itemEnding; }
    CBaseEventConfig& Form() const { return OnPage<CBaseEventConfig>(form); }
    QCheckBox& Box() const { return *Form().findChild<QCheckBox*>(); } // the first
};

// The three inputs share page, title and client event and differ only in the item. The last entry
// alone replaces the default devices.
const Event Events[] = {
    {"motion", Cameras, "pageMotion", "Motion Detection Event", ClientEvent::Motion, "_Pole"},
    {"tampering", Cameras, "pageCover", "Tampering Detection Event", ClientEvent::Tamper, "_Pole"},
    {"PIR", Cameras, "pagePir", "PIR Alarm Event", ClientEvent::Pir, "_Pole"},
    {"video loss", Cameras, "pageVILost", "Video Loss Event", ClientEvent::VideoException, "_Pole"},
    {"VCA", Cameras, "pageVCADetection", "VCA Exception", ClientEvent::VcaException, "_Pole"},
    {"audio", Cameras, "pageAudio", "Audio Exception Event", ClientEvent::Audio, "_Pole"},
    {"defocus", Cameras, "pageDefocus", "Defocus Info Event", ClientEvent::Defocus, "_Pole"},
    {"face", Cameras, "pageFace", "Face Detection Event", ClientEvent::Face, "_Pole"},
    {"line", Cameras, "pageTPlane", "Traverse Plane Event", ClientEvent::LineCrossing, "_Pole"},
    {"intrusion", Cameras, "pageIntrusion", "Intrusion Event", ClientEvent::Intrusion, "_Pole"},
    {"scene", Cameras, "pageScene", "Scene Change Event", ClientEvent::SceneChange, "_Pole"},
    {"wired input", Inputs, "pageAlarmIn", "Alarm Input Event", ClientEvent::AlarmInputEvent, "_Bell"},
    {"wireless input", Inputs, "pageAlarmIn", "Alarm Input Event", ClientEvent::AlarmInputEvent, "_Pole Wireless 1"},
    {"call button", Inputs, "pageAlarmIn", "Alarm Input Event", ClientEvent::AlarmInputEvent, "_Pole Call for Help"},
    {"device", Exceptions, "pageDevice", "Device Event", 20, ""},
    {"cascading server", Exceptions, "pageDevice", "Device Event", 306, "", Servers},
};

// The place of the item that Edit changes; the other two are the targets of its copy.
constexpr int Shown = 0;
using Places = QList<int>;
const Places AllPlaces{0, 1, 2};
const QString Question = "do you want to save?";

// The items

std::map<QString, sentrel::IAbstractDevice*> added;

// The index is invalid once the item has left the tree, and the tests use this to ask whether it
// is still there.
QModelIndex RowOf(const Event& event, int place)
{
    return FindRow(event.tab.Tree(), event.Item(place));
}

// Of an item that is there. With a value it is stored first.
sentrel::ClientLinkageParam Linkage(const Event& event, int place, const sentrel::ClientLinkageParam* value = nullptr)
{
    sentrel::ClientLinkageParam linkage;
    // Generic, because cameras and alarm inputs are reached as different types with the same two
    // methods.
    const auto ofElement = [&](const auto& element) {
        if (value)
            element->SetEventParam(event.clientEvent, value);
        element->GetEventParam(&linkage, event.clientEvent);
    };
    if (&event.tab == &Cameras) {
        ofElement(CGroupMgrModel::GetCamera(RowOf(event, place)));
    } else if (&event.tab == &Inputs) {
        ofElement(CGroupMgrModel::GetAlarmInput(RowOf(event, place)));
    } else {
        // A name missing from the map would be inserted with a null pointer, so the device must
        // not have been deleted.
        if (value)
            added[event.Item(place)]->SetEventLinkage(event.clientEvent, value);
        added[event.Item(place)]->GetEventLinkage(&linkage, event.clientEvent);
    }
    return linkage;
}

// For exceptions the device itself is deleted, for the others only its group. Here extract also
// takes the entry out of the map, so that no pointer to the deleted device stays behind and
// StartAgain adds it anew.
void Delete(const Event& event, int place)
{
    const QString& name = event.devices[place];
    if (&event.tab == &Exceptions)
        (Servers.contains(name) ? Cascades() : Encoders()).DeleteDevice(added.extract(name).mapped()->GetID());
    else
        Groups().DeleteGroup(Groups().FindGroupByName(name.toStdString())->GetID());
    Settle();
}

// Waits until the client itself has noticed the loss. Before that, a save could still start with
// the old login.
void Lose(const Event& event, int place)
{
    Site("offline " + event.devices[place]);
    if (!QTest::qWaitFor([&] { return added[event.devices[place]]->GetUserID() == -1; }, 20000))
        qFatal("The client keeps its login.");
}

// Devices, groups, user and page as they were at first. The page shows the last item.
void StartAgain(const Event& event)
{
    // The empty map marks the first call. It does not become empty again, as a test deletes at
    // most one of its three devices before the next start.
    if (added.empty()) {
        StartClient({.Site = DescribeSite()});
        AddAccount("Otto", sentrel::UserRole::Operator, std::vector<sentrel::UserPermissionStruct>());
    }
    if (SignedIn() != "root")
        SignIn("root");
    // A failed save leaves its form modified, and choosing another item would then raise the
    // question. The changes are therefore dropped before anything is chosen.
    for (CBaseEventConfig* form : EventPage().findChildren<CBaseEventConfig*>())
        form->RestoreParams();
    // Refusals and lost connections have to be undone before the logins below.
    for (const char* command : {"allow", "online *", "reset *"})
        Site(command);
    for (const QString& name : event.devices) {
        if (!added.contains(name))
            added[name] = &AddDevice(name.toStdString());
        sentrel::IAbstractDevice& device = *added[name];
        LogIn(device);
        // Exceptions belong to the device and need no group. For the others, a group that a test
        // deleted is imported again.
        if (&event.tab != &Exceptions && !Groups().FindGroupByName(name.toStdString()))
            Groups().ImportDevice(device.GetID(), device.GetPID(), device.GetDeviceCategory(), false);
    }
    EventPage().SetCurrentTabIndex(event.tab.index);
    Settle();
    // The sounds are kept by the client, so the site's reset does not reach them and they are
    // cleared here.
    const sentrel::ClientLinkageParam none;
    for (const int place : AllPlaces)
        Linkage(event, place, &none);
    event.tab.Choose(event.Item(AllPlaces.last()));
    if (&event.tab == &Cameras)
        ChooseEvent(event.form);
    // Outcome takes from the same three sources, so they are emptied last, after all the steps
    // that may fill them.
    TakeNotices();
    TakeWrites();
    TakeOperationLog();
}

// Changes the sound, which the client keeps, and the switch, which the device keeps, so that
// Outcome sees both halves of a save. The copy is only prepared here; the save comes with the
// trouble.
void Edit(const Event& event)
{
    event.tab.Choose(event.Item(Shown));
    TickRow(*event.Form().findChild<CClientActionTable*>(), "Audio Warning");
    event.Box().click();
    // No reboot: an input's status is not copied.
    event.tab.CopyTo({event.Item(1), event.Item(2)},
        event.itemEnding == QString("_Bell") ? QList{"m_pCheckBoxArmRegions"} : QList<const char*>());
    // From here on the log holds the calls of the save and not those of loading the page.
    Site("calls clear");
}

// What came of it

// The items that failed, those whose devices took a write, those with a log row of "root", those with a sound.
QString Describe(const QStringList& told, QStringList written, QStringList logged, QStringList loud)
{
    // The order of these names does not matter, while the messages keep theirs. Only the writes
    // lose duplicates, since one save may write to a device several times; a second log row would
    // show as a difference.
    for (QStringList* names : {&written, &logged, &loud})
        names->sort();
    written.removeDuplicates();
    return QString("told: %1; written: %2; logged: %3; loud: %4")
        .arg(told.join('\n'), written.join(' '), logged.join(' '), loud.join(' '));
}

// Takes the messages, writes and log rows away, so a second call tells only what happened after
// the first.
QString Outcome(const Event& event)
{
    QStringList logged;
    for (const sentrel::OperationLogStruct& row : TakeOperationLog()) {
        if (row.LogType == sentrel::OperationLogStruct::EventParamConfig)
            logged << QString::fromStdString(row.UserName + ':' + row.DeviceName);
    }
    QStringList loud;
    for (const int place : AllPlaces) {
        // A deleted item has no linkage to ask for, so its row is checked first.
        if (RowOf(event, place).isValid() && Linkage(event, place).bAudioWarning)
            loud << event.devices[place];
    }
    QStringList told = TakeNotices().filter("Save ");
    for (QString& notice : told) { // the targets stand in the order of the tree, which deletions have changed
        QStringList lines = notice.split('\n');
        // The first line is the heading and stays in front. There is at least one line after a
        // split, so begin() + 1 is valid for a message without items too.
        std::sort(lines.begin() + 1, lines.end());
        notice = lines.join('\n');
    }
    // Each write is cut at its first blank, which leaves the name of the device.
    return Describe(told, TakeWrites().replaceInStrings(QRegularExpression(" .*"), ""), logged, loud);
}

// Builds the string that Outcome should return. For motion with place 1 failed, the message ends
// in "Shed_Pole", "Gate Yard" are written and loud, and "root:Gate root:Yard" are logged. An empty
// list expects success for all three.
QString SavedBut(const Event& event, const Places& failed)
{
    QString told =
        failed.isEmpty() ? "Save successful." : event.title + QString(" Configuration Save failed! Error item:");
    QStringList saved;
    for (const int place : AllPlaces) {
        if (failed.contains(place))
            told += '\n' + event.Item(place);
        else
            saved << event.devices[place];
    }
    return Describe({told}, saved, QStringList(saved).replaceInStrings(QRegularExpression("^"), "root:"), saved);
}

// The outcome when no save has been attempted: no message about one, no write, no log row and no
// sound.
const QString Nothing = Describe({}, {}, {}, {});

// For each call about settings that this device has answered since the log was cleared: what refuses just that one.
QStringList RefusalsOfEachCall(const Event& event, int place)
{
    const QString& device = event.devices[place];
    // Accepts only calls that were answered with ok and whose names end in Config or Ability, and
    // captures the name and the key.
    static const QRegularExpression call(R"(^\d+ \w+ (\w+(?:Config|Ability)) (\d+) \S+ \S+ ok)");
    QStringList refusals;
    std::map<QString, int> earlier;
    for (const QString& line : SiteCalls(device)) {
        const QRegularExpressionMatch match = call.match(line);
        if (!match.hasMatch() || line.contains("RemoteConfig")) // the volume is no setting
            continue;
        const QString subject = QString("call=%1 key=%2").arg(match.captured(1), match.captured(2));
        if (event.clientEvent == ClientEvent::Pir && subject == "call=GetDeviceAbility key=1")
            continue; // parsing asks for this document; nothing of it is used
        // The number of equal calls before this one goes into after. If the same name and key
        // occur twice, the second gets after=1, so the first passes, and times=1 lets later ones
        // pass again.
        refusals << QString("refuse %1 3004 %2 after=%3 times=1").arg(device, subject).arg(earlier[subject]++);
    }
    return refusals;
}

// Troubles between the edit and its save

void PressSave(const Event& event)
{
    WaitForPage();
    Click(EventPage(), event.tab.saveButton);
}

// Otto was added as an operator with an empty list of permissions, so the page is expected to be
// disabled once he is signed in.
void SwitchUser()
{
    CUserLoginDialog dialog(CUserLoginDialog::SwitchUser, nullptr);
    Show(dialog);
    Find<QComboBox>(dialog, "pUserComboBox").setEditText("Otto");
    Type(dialog, "pPassword", "secret");
    dialog.OnLogin();
}

// An empty list in failed means that everything is saved, a filled one names the places that are
// not, and nullopt stands apart from both. The cause is a plain function pointer, so its lambdas
// cannot capture anything.
struct Trouble {
    const char* name;
    std::optional<Places> failed; // nothing: there is no save
    void (*cause)(const Event& event);
};

const Trouble Troubles[] = {
    {"none", Places{}, PressSave},
    {"a target is lost between read and write", Places{1},
        [](const Event& event) {
            // With after=1 the first call still passes, so the target can be read and the refusal
            // comes only at the write.
            Site(QString("refuse %1 3002 after=1").arg(event.devices[1]));
            PressSave(event);
        }},
    {"a target's login is lost", Places{1},
        [](const Event& event) {
            Lose(event, 1);
            PressSave(event);
        }},
    {"its own login is lost", AllPlaces,
        [](const Event& event) {
            Lose(event, Shown);
            PressSave(event);
        }},
    {"a target is deleted", Places{1},
        [](const Event& event) {
            Delete(event, 1);
            PressSave(event);
        }},
    {"it is deleted", std::nullopt, [](const Event& event) { Delete(event, Shown); }},
    {"it is deleted under the question", AllPlaces,
        [](const Event& event) {
            // Choosing another item below raises the question. The item is deleted while that is
            // open, and only then is it confirmed, so the save starts for something that no longer
            // exists.
            InDialog<SentrelGUIToolkit::CWarningDlg>([&event](QWidget& question) {
                Delete(event, Shown);
                Confirm(question);
            });
            event.tab.Choose(event.Item(2));
        }},
    {"another user, after a save", Places{},
        [](const Event&) {
            // The answer must be ready before the switch, because signing in as someone else
            // raises the question about the unsaved edit.
            AnswerYes(Question);
            SwitchUser();
        }},
    {"another user, without a save", std::nullopt,
        [](const Event&) {
            AnswerNo(Question);
            SwitchUser();
        }},
};

} // namespace

class EventFailuresTest : public QObject {
    Q_OBJECT

    static void AddEvents()
    {
        QTest::addColumn<int>("event");
        for (int event = 0; event < std::ssize(Events); ++event)
            QTest::newRow(Events[event].name) << event;
    }

    static const Event& FetchEvent()
    {
        QFETCH(int, event);
        return Events[event];
    }

private slots:
    void eachRefusedCallOfALoadIsTold_data() { AddEvents(); }

    // An undisturbed load shows which calls there are; then the item is loaded once for each of
    // them with just that call refused. The message must carry the item's name and the error's
    // text, and a failed load must leave the page locked and unticked.
    void eachRefusedCallOfALoadIsTold()
    {
        const Event& event = FetchEvent();
        StartAgain(event);
        event.tab.Choose(event.Item(Shown));
        QStringList refusals = RefusalsOfEachCall(event, Shown);
        QVERIFY(!refusals.isEmpty());
        for (const QString& refusal : refusals) {
            event.tab.Choose(event.Item(1)); // the page forgets what it knows of the first device
            TakeNotices();
            Site(refusal);
            event.tab.Choose(event.Item(Shown));
            // The refusal is put in front of both sides, so that a failure shows which call it was
            // about.
            QCOMPARE(refusal + ": " + TakeNotice(),
                refusal + ": " + event.Item(Shown) + ": " + Controller().GetErrorInfoByCode(1, 3004));
            // Inputs and exceptions can be set without the documents of abilities.
            const bool isLoaded = &event.tab != &Cameras && refusal.contains("Ability");
            for (const QWidget* widget :
                {&OnPage(event.tab.saveButton), &OnPage(event.tab.copyButton), static_cast<QWidget*>(&event.Box())})
                QVERIFY2(widget->isEnabled() == isLoaded, qPrintable(refusal));
            QCOMPARE(event.Box().isChecked(), isLoaded);
        }
        // Loading alone, refused or not, must not save, log or give a sound.
        QCOMPARE(Outcome(event), Nothing);
    }

    void eachRefusedCallOfASaveFailsOnlyItsItem_data() { AddEvents(); }

    // A first, undisturbed save shows the calls to the source's device and to one target's. The
    // same edit is then repeated for each call with that one refused, and only the item concerned
    // may fail.
    void eachRefusedCallOfASaveFailsOnlyItsItem()
    {
        const Event& event = FetchEvent();
        StartAgain(event);
        Edit(event);
        PressSave(event);
        // Both lists are collected before the loop, since Edit clears the log that they come from.
        const QStringList refusals[] = {RefusalsOfEachCall(event, Shown), RefusalsOfEachCall(event, 1)};
        for (int place = 0; place < std::ssize(refusals); ++place) {
            QVERIFY(!refusals[place].isEmpty());
            for (const QString& refusal : refusals[place]) {
                StartAgain(event);
                Edit(event);
                Site(refusal);
                PressSave(event);
                QCOMPARE(refusal + ": " + Outcome(event), refusal + ": " + SavedBut(event, {place}));
                // The form stays modified only if its own item failed. A failed target is named in
                // the message but leaves nothing to save on the page.
                QCOMPARE(event.Form().IsModified(), place == Shown);
            }
        }
    }

    // Every event meets every trouble: 16 events and 9 troubles give 144 rows.
    void theMessageNamesWhatFailedAndNothingElseIsWritten_data()
    {
        QTest::addColumn<int>("event");
        QTest::addColumn<int>("trouble");
        for (int event = 0; event < std::ssize(Events); ++event) {
            for (int trouble = 0; trouble < std::ssize(Troubles); ++trouble)
                QTest::addRow("%s: %s", Events[event].name, Troubles[trouble].name) << event << trouble;
        }
    }

    void theMessageNamesWhatFailedAndNothingElseIsWritten()
    {
        const Event& event = FetchEvent();
        QFETCH(int, trouble);
        StartAgain(event);
        Edit(event);
        Troubles[trouble].cause(event);
        WaitForPage();

        std::optional<Places> failed = Troubles[trouble].failed;
        if (failed == AllPlaces && &event.tab == &Inputs)
            failed = Places{Shown}; // inputs are copied without their source's device
        const bool isThere = RowOf(event, Shown).isValid();
        // Without a save nothing may come of it as long as the item is still there. If the item
        // was deleted, the edit is lost, and the message is expected to name all three places.
        QCOMPARE(Outcome(event), !failed && isThere ? Nothing : SavedBut(event, failed.value_or(AllPlaces)));
        QCOMPARE(OnPage<QLabel>(event.tab.title).text().startsWith(event.Item(Shown)), isThere);
        // Unsaved changes remain only where the item still exists and its own save failed.
        QCOMPARE(event.Form().IsModified(), isThere && failed && failed->contains(Shown));
        // Applies to a lost login of the source's own device. Once it is back, a second save must
        // write, log and give a sound there alone, without repeating the copy to the targets.
        if (isThere && failed == AllPlaces) { // the copy is over all the same
            const QString device = event.devices[Shown];
            Site("online *");
            LogIn(*added[device]);
            PressSave(event);
            QCOMPARE(Outcome(event), Describe({"Save successful."}, {device}, {"root:" + device}, {device}));
        }
        if (SignedIn() == "Otto") {
            QVERIFY(!event.Box().isEnabled() && !OnPage(event.tab.saveButton).isEnabled());
            // A save has switched the event off, so the box is empty for the new user; without one
            // the device's setting still stands and the box is ticked.
            QCOMPARE(event.Box().isChecked(), !failed.has_value());
        }
    }
};

SENTREL_CLIENT_TEST_MAIN(EventFailuresTest)
#include "EventFailuresTest.moc"
