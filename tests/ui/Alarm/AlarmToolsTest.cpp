/*
 * Drives the alarm tools and the client's loss messages against a simulated site with the encoders
 * Gate and Yard and the storage server Vault. A test changes the site by text commands, opens a
 * tool through its menu entry and works it in a callback that was registered beforehand. It then
 * compares what the site saw, the messages gathered in m_events and the operation log. Time is
 * moved by hand: Look stands in for the loss timer, and OnProcess runs the next round of a
 * broadcast.
 */
#include "Alarms.h"
#include "platform/common/DeviceSession.h"
#include "platform/modexa/Client.h"
#include "ui/AlarmPanel/LossWatch.h"
#include "ui/AlarmTools/AlarmIOControlDialog.h"
#include "ui/AlarmTools/BroadcastDlg.h"
#include "ui/AlarmTools/BroadcastMgr.h"
#include "ui/AlarmTools/DeviceSetalarm.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/UserManage/UserLoginDialog.h"

#include <QAction>
#include <QComboBox>
#include <QElapsedTimer>
#include <QTabWidget>

using namespace fixtures;
using namespace sentrel;
using Log = OperationLogStruct;

// The order matters, as the tests address rows by number: with both encoders listed, Gate's four
// outputs are rows 0 to 3 and Yard's only one is row 4. In the tick strings the first character is
// Gate and the second Yard.
static constexpr const char* TalkingSite = R"(<site user="admin" password="secret">
    <device name="Gate" address="10.0.0.1" talk="1">
        <camera name="A"/><camera name="B" ip="1"/><camera name="C" ip="3"/>
        <output name="Siren"/><output name="Light"/><output name="Lamp" ip="1"/><output name="Bar" ip="3" number="2"/>
    </device>
    <device name="Yard" address="10.0.0.11" talk="1"><camera name="D"/><output name="Horn"/></device>
    <device name="Vault" kind="storage" address="10.0.0.4"/>
</site>)";

// Triggers the first action with exactly this text, and fails the test if there is none. Register
// the InDialog callback before the call, since the dialog is worked while the entry is being
// triggered.
static void Choose(const QString& entry)
{
    for (QAction* action : MainWindow().findChildren<QAction*>()) {
        if (action->text() == entry)
            return action->trigger();
    }
    QFAIL(qPrintable("No menu has " + entry));
}

static QAbstractItemModel& ModelOf(QWidget& dialog, const char* view)
{
    return *Find<QAbstractItemView>(dialog, view).model();
}

// A character for each row: x ticks it. Answers the ticks that hold afterwards.
static QByteArray Tick(QWidget& dialog, const char* view, const QByteArray& ticks = {})
{
    QAbstractItemModel& model = ModelOf(dialog, view);
    QByteArray held;
    for (int row = 0; row < model.rowCount(); ++row) {
        // Rows beyond the end of ticks are only read, so a call without ticks reports the state
        // and changes nothing.
        if (row < ticks.size())
            model.setData(model.index(row, 0), ticks[row] == 'x' ? Qt::Checked : Qt::Unchecked, Qt::CheckStateRole);
        // Read back from the model instead of copied from ticks, so a tick that the model turns
        // down shows up: without the right for Gate, "xx" comes back as "-x".
        held += model.index(row, 0).data(Qt::CheckStateRole) == Qt::Checked ? 'x' : '-';
    }
    return held;
}

// Asks the site, not the client, and looks for a part of the text. So "output" matches when any
// output of the device is on, and its absence means that all are off.
static bool Shows(const char* device, const char* state)
{
    return Site(QString("state ") + device).contains(state);
}

class AlarmToolsTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase()
    {
        StartClient({.Site = TalkingSite});
        ImportDevice("Gate");
        m_yard = &AddDevice("Yard");
        MainWindow();
        // Takes out whatever was logged during the setup, so that the tests find only their own
        // rows.
        TakeOperationLog();
        connect(&Modexa::Notices(), &Modexa::CInformationMgr::SignalShowEventInfo, this,
            [this](const QString& text) { m_events << text; });
    }

    void OutputsAreListedAndSwitched();
    void SlowDevicesOutputsJoinTheOpenDialog();
    void FailedSwitchChangesNothing();
    void OnlyWhatTheDeviceTookIsLoggedAsArmed();
    void DevicesAreDisarmedInOneChange();
    void RefusedAlarmChannelIsToldOnce();
    void LostDeviceThatRefusesTheLoginIsTold();
    void WhatIsLostIsToldOnceAndTogether();
    void WhatComesAndGoesIsToldOnce();
    void NextOperatorIsToldWhatIsAwayOrOffGuard();
    void BroadcastReachesTheTickedDevices();
    void FailedBroadcastIsTriedAgain();
    void LostDeviceIsToldAndJoinsAgain();
    void SlowDeviceJoinsOnceOrNotAtAll();
    void SlowDeviceHoldsUpNeitherOthersNorTheExit();
    void UserSwitchAsksAboutTheBroadcast();
    void ToolsAskForTheRight();

private:
    // Instead of the timer.
    static void Look(int times)
    {
        auto& timer = *FindPanel().findChild<CLossWatch*>()->findChild<QTimer*>();
        // Restarted with a long interval so that no real timeout adds a look between the counted
        // ones. Starting it also gives it a valid id for the events below.
        timer.start(Patience);
        for (; times > 0; --times) {
            // QTimer answers only an event that carries its own current id. It is therefore read
            // anew for each look, in case the watch restarts its timer in between.
            QTimerEvent look(timer.timerId());
            QCoreApplication::sendEvent(&timer, &look);
        }
    }
    void BroadcastTo(const QByteArray& ticks)
    {
        InDialog<CBroadcastDlg>([&](CBroadcastDlg& dialog) {
            // Kept because the tests call OnProcess on the dialog after it has been confirmed.
            m_broadcast = &dialog;
            // Equal only if each tick holds and ticks has one character for each row: a single "x"
            // would come back with two characters.
            QCOMPARE(Tick(dialog, "pEncodeView", ticks), ticks);
            Screenshot(dialog, "broadcast");
            Confirm(dialog);
        });
        Choose("Broadcast");
    }
    // Waits until no device has a join under way, which JoiningAs == -1 tells. This says nothing
    // about success: a refused device counts as answered, and an empty list is true at once.
    static bool AwaitAnswers()
    {
        return QTest::qWaitFor([] {
            return std::ranges::all_of(
                CBroadcastMgr::Instance()->GetDevices(), [](const auto& member) { return member.JoiningAs == -1; });
        });
    }

    IAbstractDevice* m_yard = nullptr;
    CBroadcastDlg* m_broadcast = nullptr;
    QStringList m_events;
};

void AlarmToolsTest::OutputsAreListedAndSwitched()
{
    using Model = CAlarmControlModel;
    // Switches Yard's output on without the dialog, which therefore has to read the state from the
    // device. That is why the first click on this row further down switches it off.
    QVERIFY(TALV_SetAlarmOut(m_yard->GetUserID(), 0, 1));
    Site("calls clear");
    InDialog<CAlarmIOControlDialog>([](QWidget& dialog) {
        QCOMPARE(SiteCalls("Gate GetDVRConfig").size(), 2); // however many outputs it has
        auto& view = Find<QAbstractItemView>(dialog, "m_pTreeView");
        QCOMPARE(TextsOf(*view.model(), Model::Label).join(' '), "A->1 A->2 D1->1 D3->2 A->1");
        // Only the Operation column switches; a click elsewhere in the row must leave the output
        // alone.
        ClickCell(view, 3, Model::Address);
        QVERIFY(!Shows("Gate", "output"));
        ClickCell(view, 3, Model::Operation);
        QVERIFY(Shows("Gate", "output 33 on"));
        Screenshot(dialog, "alarm-outputs");
        ClickCell(view, 3, Model::Operation);
        QVERIFY(!Shows("Gate", "output"));

        Find<QComboBox>(dialog, "pComboDevice").setCurrentText("Yard");
        // Numbers count the rows shown, not the outputs of the site: Yard's output is 1 here and 5
        // in the full list.
        QCOMPARE(TextsOf(*view.model(), Model::Number), QStringList("1"));
        ClickCell(view, 0, Model::Operation);
        QVERIFY(!Shows("Yard", "output"));
        dialog.activateWindow();
        view.setFocus();
        QTRY_VERIFY(view.hasFocus());
        // Space acts on the cell clicked last. The window has to be active and the view focused
        // before, or the key would not reach it.
        QTest::keyClick(&view, Qt::Key_Space);
        QVERIFY(Shows("Yard", "output 0 on"));
        Find<QComboBox>(dialog, "pComboDevice").setCurrentIndex(0);
        QCOMPARE(TextsOf(*view.model(), Model::Number).join(' '), "1 2 3 4 5");
    });
    Choose("I/O Control");
}

void AlarmToolsTest::SlowDevicesOutputsJoinTheOpenDialog()
{
    using Model = CAlarmControlModel;
    // Three answers of 2500 ms take about 7.5 seconds, so the dialog opens long before Gate's
    // outputs are known. The wait for the final title has to be longer than that.
    Site("slow Gate 2500"); // three answers
    InDialog<CAlarmIOControlDialog>([](QWidget& dialog) {
        auto& view = Find<QAbstractItemView>(dialog, "m_pTreeView");
        QCOMPARE(TextsOf(*view.model(), Model::DeviceName), QStringList("Yard"));
        QVERIFY(dialog.windowTitle().contains("Reading"));
        Screenshot(dialog, "alarm-outputs-of-slow-devices");
        Site("slow Yard 3000");
        // The click itself waits 3 seconds for Yard. Rows that arrive meanwhile must go behind row
        // 0, so that the answer still lands on the output that was clicked.
        ClickCell(view, 0, Model::Operation); // Gate's outputs join meanwhile
        QVERIFY(Shows("Yard", "output 0 on"));
        QTRY_COMPARE_WITH_TIMEOUT(dialog.windowTitle(), "I/O Control", 30000);
        QCOMPARE(TextsOf(*view.model(), Model::DeviceName), QStringList({"Yard", "Gate", "Gate", "Gate", "Gate"}));
        QCOMPARE(TextsOf(*view.model(), Model::Number).join(' '), "1 2 3 4 5");
        // The state just switched must survive the joining of Gate's rows.
        QVERIFY(!view.model()->index(0, Model::Operation).data(Model::IsOffRole).toBool());
    });
    Choose("I/O Control");
}

void AlarmToolsTest::FailedSwitchChangesNothing()
{
    // Gate's outputs cannot be read, so the list holds Yard alone instead of rows with an unknown
    // state.
    Site("refuse Gate 3004 key=1052");
    InDialog<CAlarmIOControlDialog>([&](QWidget& dialog) {
        auto& view = Find<QAbstractItemView>(dialog, "m_pTreeView");
        QCOMPARE(TextsOf(*view.model(), CAlarmControlModel::DeviceName), QStringList("Yard"));
        // First the device refuses the call, then it is gone altogether. Either way there is one
        // notice, and the row still shows the output as off.
        for (const char* failure : {"refuse Yard 3004 call=SetAlarmOut", "offline Yard"}) {
            Site(failure);
            ClickCell(view, 0, CAlarmControlModel::Operation);
            QCOMPARE(TakeNotices().size(), 1);
            QVERIFY(view.model()->index(0, CAlarmControlModel::Operation).data(CAlarmControlModel::IsOffRole).toBool());
        }
        QCOMPARE(m_events.value(0), Controller().GetErrorInfoByCode(ErrorModule::DeviceSDK, TALV_ERROR_REFUSED));
    });
    Choose("I/O Control");
}

void AlarmToolsTest::OnlyWhatTheDeviceTookIsLoggedAsArmed()
{
    const IAbstractDevice& vault = AddDevice("Vault");
    // Makes the storage server's tab visible; the tab at index 1 stays hidden.
    Controller().SetEnableDeviceMgr(Device::StorageServer, true);
    InDialog<CDeviceSetalarm>([](QWidget& dialog) {
        const auto& tabs = Find<QTabWidget>(dialog, "m_pTabWidget");
        QVERIFY(!tabs.isTabVisible(1) && tabs.isTabVisible(3));
        QCOMPARE(Tick(dialog, "m_pViewEncoderSetalarm"), "xx");
        Tick(dialog, "m_pViewEncoderSetalarm", "--");
        Tick(dialog, "m_pViewStorageServerSetalarm", "-");
        Confirm(dialog);
    });
    Choose("Device Setalarm");
    QVERIFY(Shows("Gate", "guard off") && Shows("Yard", "guard off") && !vault.IsGuard());
    std::vector<Log> rows = TakeOperationLog();
    // One row for each of Gate, Yard and Vault, with the storage server last.
    QCOMPARE(TypesOf(rows), QList<int>(3, Log::AlarmOffGuard));
    QCOMPARE(rows.back().DeviceCategory, Device::StorageServer);

    Site("refuse Gate 3004 call=SetGuard");
    InDialog<CDeviceSetalarm>([](QWidget& dialog) {
        Tick(dialog, "m_pViewEncoderSetalarm", "xx");
        Confirm(dialog);
    });
    Choose("Device Setalarm");
    // Both were ticked, but only Yard took it. Gate gets a message and no row in the log.
    QCOMPARE(m_events, QStringList("Gate set armed failed."));
    rows = TakeOperationLog();
    QCOMPARE(TypesOf(rows), QList<int>{Log::AlarmOnGuard});
    QCOMPARE(rows.front().DeviceName, "Yard");

    Site("calls clear");
    InDialog<CDeviceSetalarm>([](QWidget& dialog) {
        // The dialog opens with what really holds, so Gate is not ticked after its failure.
        // Confirming without a change must then neither call a device nor write to the log.
        QCOMPARE(Tick(dialog, "m_pViewEncoderSetalarm"), "-x");
        Screenshot(dialog, "arming");
        Confirm(dialog);
    });
    Choose("Device Setalarm");
    QVERIFY(SiteCalls("SetGuard").isEmpty() && TakeOperationLog().empty());
}

void AlarmToolsTest::DevicesAreDisarmedInOneChange()
{
    sentrel::CBaseDBConn database("EncodeDevice");
    // The database turns down the change for Yard only. Since both are stored as one change, Gate
    // must fail with it.
    QVERIFY(database.Execute(
        "CREATE TRIGGER refuse BEFORE UPDATE OF Guard ON Device WHEN OLD.DeviceName = 'Yard' BEGIN SELECT RAISE(ABORT, "
        "'refused'); END"));
    InDialog<CDeviceSetalarm>([](QWidget& dialog) {
        Tick(dialog, "m_pViewEncoderSetalarm", "--");
        Confirm(dialog);
    });
    Choose("Device Setalarm");
    QCOMPARE(m_events, QStringList({"Gate set unarmed failed.", "Yard set unarmed failed."}));
    // The devices follow the database: what could not be stored as disarmed is on guard again at
    // the device, which may take a moment.
    QTRY_VERIFY(Shows("Gate", "guard on") && Shows("Yard", "guard on"));
    QVERIFY(m_yard->IsGuard() && TakeOperationLog().empty());
    // The trigger belongs to the database and would otherwise also refuse later changes of Yard's
    // guard.
    QVERIFY(database.Execute("DROP TRIGGER refuse"));
}

void AlarmToolsTest::RefusedAlarmChannelIsToldOnce()
{
    // Short, so that the repeated attempts below take milliseconds.
    CDeviceSession::SetRetryInterval(20);
    const auto logInAndBeRefused = [&] {
        const qsizetype calls = SiteCalls("SetGuard").size();
        m_yard->Logout();
        m_yard->Login();
        // At least five more attempts have to be refused. With one call so far, that means waiting
        // for the sixth, so a message for each attempt would be noticed.
        QTRY_VERIFY(SiteCalls("SetGuard").size() > calls + 4);
    };
    Site("refuse Yard 3004 call=SetGuard");
    logInAndBeRefused();
    QTRY_COMPARE(m_events.size(), 1);
    QVERIFY(m_events[0].startsWith("Yard refuses to send its alarms."));
    QCOMPARE(TakeNotices(), m_events);
    // A new login refused for the same reason is no news to the same operator.
    logInAndBeRefused();
    QCOMPARE(m_events.size(), 1);
    SignIn("root"); // the next operator must know it too
    QTRY_COMPARE(m_events.size(), 2);

    Site("allow");
    QTRY_COMPARE(m_events.value(2), "Yard sends its alarms again.");
    QVERIFY(Shows("Yard", "guard on"));

    Site("refuse Yard 3004 call=SetGuard");
    logInAndBeRefused();
    QTRY_COMPARE(m_events.size(), 4);
    InDialog<CDeviceSetalarm>([](QWidget& dialog) {
        // The dialog tells Yard's refusal in column 1; Gate, which is on guard, has nothing there.
        QCOMPARE(TextsOf(ModelOf(dialog, "m_pViewEncoderSetalarm"), 1), QStringList({"", "Refused"}));
        Tick(dialog, "m_pViewEncoderSetalarm", "x-");
        Confirm(dialog);
    });
    Choose("Device Setalarm");
    QVERIFY(!m_yard->IsGuard());
    TakeNotices();
}

void AlarmToolsTest::LostDeviceThatRefusesTheLoginIsTold()
{
    CDeviceSession::SetRetryInterval(20);
    Site("offline Yard");
    QTRY_COMPARE(m_yard->GetUserID(), -1);
    // Changed while Yard is away, so that the client's own attempt to log in again meets the wrong
    // password.
    Site("password Yard factory");
    Site("online Yard");
    QTRY_COMPARE(m_events.size(), 1);
    QVERIFY(m_events[0].startsWith("Yard refuses the login."));
    QVERIFY(m_events[0].endsWith("The user name or password is wrong."));
    QCOMPARE(TakeNotices(), m_events);

    QVERIFY(m_yard->Login(true)); // whoever asks for it tells the outcome
    QCOMPARE(m_yard->WaitForLogin(), -1);
    Settle();
    QCOMPARE(m_events.size(), 1);
}

void AlarmToolsTest::WhatIsLostIsToldOnceAndTogether()
{
    CDeviceSession::SetRetryInterval(20);
    const IAbstractDevice& vault = AddDevice("Vault");
    const IAbstractDevice& gate = *Encoders().GetDevices(Device::EncodingDevice).front();
    const auto cut = [](const char* what, const IAbstractDevice& device) {
        Site(QString("offline ") + what);
        QTRY_COMPARE(device.GetUserID(), -1);
    };
    const auto mend = [](const char* what, const IAbstractDevice& device) {
        Site(QString("online ") + what);
        QTRY_VERIFY(device.GetUserID() != -1);
    };

    cut("Yard", *m_yard);
    // Four looks are too few for a loss to be told, while five are enough, as the cases below
    // show. If the loss was not told, neither is the return.
    Look(4);
    mend("Yard", *m_yard); // it was only started anew
    Look(5);
    QCOMPARE(m_events, QStringList());

    // Takes away only camera B; Gate itself stays logged in.
    Site("offline Gate 33");
    QTRY_VERIFY(!gate.GetChannels().at(1)->IsChannelOnline());
    cut("Yard", *m_yard);
    Look(1);
    cut("Vault", vault);
    Look(6);
    // Vault went one look later than the others, and still a single message names all three.
    QCOMPARE(m_events, QStringList("Offline, no alarms from: Gate_B, Yard, Vault"));
    QCOMPARE(TakeNotices(), m_events);
    cut("Gate", gate); // with all its cameras
    Look(5);
    // The device stands for its cameras: they are not named one by one.
    QCOMPARE(m_events.value(1), "Offline, no alarms from: Gate");

    mend("Yard", *m_yard);
    Look(1);
    mend("Gate", gate);
    mend("Vault", vault);
    Look(5);
    // Gate_B is left out, as this camera is still away although its device is back.
    QCOMPARE(m_events.value(2), "Online again: Gate, Yard, Vault");
    Site("online Gate 33");
    QTRY_VERIFY(gate.GetChannels().at(1)->IsChannelOnline());
    Look(5);
    QCOMPARE(m_events.value(3), "Online again: Gate_B");

    cut("Yard", *m_yard);
    Look(5);
    mend("Yard", *m_yard);
    Look(1);
    SignIn("root"); // who was told of none of this
    cut("Yard", *m_yard);
    // The former operator was told of the loss, the new one was not. So the return is not told to
    // root, and the new loss has to wait its five looks.
    QCOMPARE(m_events.size(), 5);
    Look(5);
    QCOMPARE(m_events.value(5), "Offline, no alarms from: Yard");

    m_yard->Logout(); // as the operator wishes
    QVERIFY(Encoders().DeleteDevice(gate.GetID()));
    // Neither a logout that was asked for nor a deleted device counts as lost.
    Look(5);
    QCOMPARE(m_events.size(), 6);
    TakeNotices();
}

void AlarmToolsTest::WhatComesAndGoesIsToldOnce()
{
    CDeviceSession::SetRetryInterval(20);
    const auto blink = [this](int looksAfterwards) {
        Site("offline Yard");
        QTRY_COMPARE(m_yard->GetUserID(), -1);
        Look(2);
        Site("online Yard");
        QTRY_VERIFY(m_yard->GetUserID() != -1);
        Look(looksAfterwards);
    };
    // One round takes 2 + 11 = 13 looks, so the third loss begins 26 looks after the first. At 24
    // looks for two minutes that is 130 seconds, too far apart to count as coming and going.
    for (int time = 0; time < 3; ++time)
        blink(11); // the third one comes more than two minutes after the first
    QCOMPARE(m_events, QStringList());
    // Now a round takes only 4 looks. None of the absences lasts the usual five, but together they
    // are told, and just once.
    for (int time = 0; time < 5; ++time)
        blink(2);
    QCOMPARE(m_events, QStringList("Offline, no alarms from: Yard"));
    Site("offline Yard"); // by now for good
    QTRY_COMPARE(m_yard->GetUserID(), -1);
    Look(23); // of two minutes
    QCOMPARE(m_events.size(), 1);
    // The 24th look completes the two minutes, and only now comes the second message.
    Look(1);
    for (int time = 0; time < 2; ++time) {
        QCOMPARE(m_events.size(), 2); // a device that restarts again and again is told once, too
        Site("online Yard");
        QTRY_VERIFY(m_yard->GetUserID() != -1);
        Look(3);
        Site("offline Yard");
        QTRY_COMPARE(m_yard->GetUserID(), -1);
        // Seven looks would be enough to tell an ordinary loss. For a device known to come and go
        // they are not.
        Look(7);
    }
    const auto comeBackForNextOperator = [this](int looksAfterwards) {
        Site("online Yard");
        QTRY_VERIFY(m_yard->GetUserID() != -1);
        Look(1);
        SignIn("root");
        Look(looksAfterwards);
    };
    comeBackForNextOperator(1);
    QCOMPARE(m_events.size(), 2); // it is there
    Site("offline Yard");
    QTRY_COMPARE(m_yard->GetUserID(), -1);
    // A single look is enough here, as the new operator has not heard of this device yet.
    Look(1);
    QCOMPARE(m_events.value(2), "Offline, no alarms from: Yard");
    // 1 + 20 looks fall short of the 24 that such a device has to stay online. The five that
    // follow pass that mark, and the return is told.
    comeBackForNextOperator(20);
    QCOMPARE(m_events.size(), 3);
    Look(5);
    QCOMPARE(m_events.value(3), "Online again: Yard");
    TakeNotices();
}

void AlarmToolsTest::NextOperatorIsToldWhatIsAwayOrOffGuard()
{
    CDeviceSession::SetRetryInterval(20);
    Site("password Yard factory");
    Site("offline Yard");
    QTRY_COMPARE(m_yard->GetUserID(), -1);
    Site("online Yard");
    QTRY_COMPARE(m_events.size(), 1); // it refuses the login
    // The refused login has been told already; the watch must not report the same device as
    // offline on top.
    Look(5);
    QCOMPARE(m_events.size(), 1);
    QVERIFY(Encoders().GetDevices(Device::EncodingDevice).front()->SetGuard(false));
    TakeNotices();
    // The new operator gets both at once: Gate, which was disarmed on purpose, and Yard, whose
    // refused login counts as offline here.
    SignIn("root");
    QCOMPARE(TakeNotices(),
        QStringList({"Off guard in \"Device Setalarm\", no alarms from: Gate", "Offline, no alarms from: Yard"}));
    Sentrel::CMainWindowManager::Instance()->UserChanged(); // only the rights are others
    QCOMPARE(TakeNotice(), "");
}

void AlarmToolsTest::BroadcastReachesTheTickedDevices()
{
    BroadcastTo("xx");
    QTRY_COMPARE(m_events.size(), 2); // each device is reported as soon as it answers
    // The devices answer in no fixed order, so the messages are sorted before they are compared.
    m_events.sort();
    QCOMPARE(m_events, QStringList({"Gate Broadcast succeed.", "Yard Broadcast succeed."}));
    QCOMPARE(TypesOf(TakeOperationLog()), QList<int>(2, Log::Broadcast));
    QVERIFY(Shows("Gate", "microphone on") && Shows("Gate", "voice link") && Shows("Yard", "voice link"));

    BroadcastTo("-x");
    QTRY_COMPARE(CBroadcastMgr::Instance()->GetDevices().size(), 1u);
    // The microphone is shared by the whole broadcast and stays on as long as one device is left,
    // even if Gate is no longer that one.
    QVERIFY(Shows("Gate", "microphone on") && !Shows("Gate", "voice link"));
    // Still the two calls from the first broadcast: Yard kept its link and was not joined again.
    QCOMPARE(SiteCalls("AddDVR_V30").size(), 2);
    BroadcastTo("--");
    QVERIFY(!Shows("Gate", "microphone on"));
    QTRY_VERIFY(!Shows("Yard", "voice link"));

    BroadcastTo("-x");
    QTRY_COMPARE(m_events.size(), 3);
    // Deleting the last device must end the broadcast as well, so the microphone goes off without
    // the dialog.
    QVERIFY(Encoders().DeleteDevice(m_yard->GetID()));
    QTRY_VERIFY(!Shows("Gate", "microphone on"));
}

void AlarmToolsTest::FailedBroadcastIsTriedAgain()
{
    Site("refuse * 3006 call=ClientAudioStart_V30");
    Site("refuse Yard 3004 call=AddDVR_V30");
    BroadcastTo("x-");
    // A second attempt fails for the same reason and must not repeat the message.
    m_broadcast->OnProcess();
    QCOMPARE(m_events, QStringList("Gate Broadcast failed. No microphone was found."));
    // Without a microphone no device is called at all.
    QVERIFY(SiteCalls("AddDVR_V30").isEmpty());

    Site("allow");
    // "allow" has lifted all refusals, so the one for Yard has to be set again.
    Site("refuse Yard 3004 call=AddDVR_V30");
    m_broadcast->OnProcess();
    QVERIFY(AwaitAnswers());
    QCOMPARE(m_events.last(), "Gate Broadcast succeed.");
    QVERIFY(Shows("Gate", "microphone on"));

    BroadcastTo("xx");
    QVERIFY(AwaitAnswers());
    m_broadcast->OnProcess();
    QVERIFY(AwaitAnswers());
    QCOMPARE(m_events.filter("Yard Broadcast failed.").size(), 1);
    // Gate was logged when it joined. Yard's two refused attempts leave no row.
    QCOMPARE(TypesOf(TakeOperationLog()), QList<int>{Log::Broadcast});
    Site("allow");
    m_broadcast->OnProcess();
    QTRY_COMPARE(m_events.last(), "Yard Broadcast succeed.");
}

void AlarmToolsTest::LostDeviceIsToldAndJoinsAgain()
{
    CDeviceSession::SetRetryInterval(20);
    BroadcastTo("-x");
    QVERIFY(AwaitAnswers());
    Site("offline Yard");
    QTRY_COMPARE(m_yard->GetUserID(), -1);
    // The first round finds Yard gone, the second must not tell it again.
    m_broadcast->OnProcess();
    m_broadcast->OnProcess();
    QCOMPARE(m_events.filter("Yard Broadcast failed.").size(), 1);

    Site("online Yard");
    QTRY_VERIFY(m_yard->GetUserID() != -1);
    m_broadcast->OnProcess();
    // The second success is the new join after the loss; the first came from the start of the
    // broadcast.
    QTRY_COMPARE(m_events.filter("Yard Broadcast succeed.").size(), 2);
    QVERIFY(Shows("Yard", "voice link"));
}

void AlarmToolsTest::SlowDeviceJoinsOnceOrNotAtAll()
{
    Site("slow * 300");
    BroadcastTo("x-");
    // Gate is unticked while its join is still unanswered. Once the answer arrives, the link has
    // to be given back by exactly one DelDVR_V30, without a message or a log row.
    BroadcastTo("--");
    QTRY_COMPARE(SiteCalls("DelDVR_V30").size(), 1);
    QVERIFY(m_events.isEmpty() && TakeOperationLog().empty() && !Shows("Gate", "voice link"));

    BroadcastTo("-x");
    // A round during a pending join must not ask a second time, which the count of calls confirms
    // below.
    m_broadcast->OnProcess();
    QVERIFY(AwaitAnswers());
    QCOMPARE(m_events, QStringList("Yard Broadcast succeed."));
    QVERIFY(Shows("Yard", "microphone on"));
    QCOMPARE(SiteCalls("Yard AddDVR_V30").size(), 1);
}

void AlarmToolsTest::SlowDeviceHoldsUpNeitherOthersNorTheExit()
{
    constexpr int Slowness = 3000;
    Site(QString("slow Gate %1").arg(Slowness));
    QElapsedTimer time;
    time.start();
    BroadcastTo("xx");
    QTRY_COMPARE(m_events, QStringList("Yard Broadcast succeed."));
    Site("offline Yard");
    QTRY_COMPARE(m_yard->GetUserID(), -1);
    // Needed besides the waits above, whose own timeout is longer than Gate's answer: it proves
    // that Yard's join and its loss were both noticed before Gate had answered.
    QVERIFY(time.elapsed() < Slowness);

    // Gate's join is still under way, so JoiningAs holds the value needed to take it back.
    const int gate = CBroadcastMgr::Instance()->GetDevices().at(0).JoiningAs;
    The<CBroadcastCtrl>().DelDevice(1, gate);
    // End must not wait for Gate: the removal queued behind the unanswered join is dropped and
    // never reaches the site.
    The<CBroadcastCtrl>().End();
    QVERIFY(SiteCalls("DelDVR_V30").isEmpty()); // dropped: it waited for an earlier call
}

void AlarmToolsTest::UserSwitchAsksAboutTheBroadcast()
{
    BroadcastTo("x-");
    QVERIFY(AwaitAnswers());
    // With "no" the switch is called off and the broadcast goes on.
    AnswerNo("proceeding broadcast");
    Choose("Switch User");
    QVERIFY(Shows("Gate", "microphone on"));

    AnswerYes("proceeding broadcast");
    InDialog<CUserLoginDialog>([](QWidget&) { });
    Choose("Switch User");
    QTRY_VERIFY(!Shows("Gate", "voice link"));
    // The device is no longer wanted after the switch, so the next round must not start the
    // broadcast again.
    m_broadcast->OnProcess();
    QVERIFY(!Shows("Gate", "microphone on"));

    // One that never began is not asked about, and does not begin for the next user.
    Settle();
    // Refused just long enough for the broadcast not to begin. It is allowed again before the next
    // round, so a device left over from the former user would start now.
    Site("refuse * 3006 call=ClientAudioStart_V30");
    BroadcastTo("x-");
    Site("allow");
    // olga may broadcast to Gate, so a missing right cannot be what keeps the microphone off.
    AddAccount("olga", UserRole::Operator,
        std::vector<UserPermissionStruct>{{Permission::Broadcast,
            CBroadcastMgr::Instance()->GetDevices().at(0).Device->GetID(), Device::EncodingDevice, m_yard->GetPID()}});
    SignIn("olga");
    m_broadcast->OnProcess();
    QVERIFY(!Shows("Gate", "microphone on"));
}

void AlarmToolsTest::ToolsAskForTheRight()
{
    std::vector<UserPermissionStruct> rights;
    // Both rights are given for Yard only, so each tool must turn down Gate and accept Yard.
    for (const int right : {Permission::DeviceParameterConfiguration, Permission::Broadcast})
        rights.push_back({right, m_yard->GetID(), Device::EncodingDevice, m_yard->GetPID()});
    AddAccount("olga", UserRole::Operator, rights);
    SignIn("olga");

    InDialog([](QWidget& dialog) { QCOMPARE(Tick(dialog, "pEncodeView", "xx"), "-x"); });
    Choose("Broadcast");
    QCOMPARE(TakeNotices().size(), 1);
    // Gate keeps its tick because the operator may not disarm it. The attempt costs one notice,
    // like the refused tick above.
    InDialog([](QWidget& dialog) { QCOMPARE(Tick(dialog, "m_pViewEncoderSetalarm", "--"), "x-"); });
    Choose("Device Setalarm");
    QCOMPARE(TakeNotices().size(), 1);
    InDialog<CAlarmIOControlDialog>([](QWidget& dialog) {
        // Row 0 belongs to Gate and row 4 to Yard.
        for (const int row : {0, 4})
            ClickCell(Find<QAbstractItemView>(dialog, "m_pTreeView"), row, CAlarmControlModel::Operation);
    });
    Choose("I/O Control");
    QVERIFY(!Shows("Gate", "output") && Shows("Yard", "output 0 on"));

    InDialog([](QWidget& dialog) {
        QCOMPARE(Tick(dialog, "pEncodeView", "-x"), "-x");
        // The right is lost after the tick and before the confirmation, so it has to be checked
        // again when the dialog is confirmed.
        User("olga").SetPermissions({}); // by a peer
        Confirm(dialog);
    });
    Choose("Broadcast");
    QVERIFY(CBroadcastMgr::Instance()->GetDevices().empty());
    QVERIFY(TakeNotice().contains("Yard"));

    User("olga").SetPermissions(rights);
    BroadcastTo("-x");
    QVERIFY(AwaitAnswers() && Shows("Yard", "voice link"));
    TakeNotices();
    User("olga").SetPermissions({});
    // A running broadcast checks the right in each round: Yard is dropped with a notice, and the
    // next round has to find nobody left and keep the microphone off.
    m_broadcast->OnProcess();
    QVERIFY(TakeNotice().contains("Yard"));
    QTRY_VERIFY(!Shows("Yard", "voice link") && CBroadcastMgr::Instance()->GetDevices().empty());
    m_broadcast->OnProcess();
    QVERIFY(!Shows("Yard", "microphone on"));
}

SENTREL_CLIENT_TEST_MAIN(AlarmToolsTest)
#include "AlarmToolsTest.moc"
