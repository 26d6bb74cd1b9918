/*
 * Drives the pop-up that shows the camera behind an alarm, from a raised alarm to the picture, the
 * step buttons, the menu and the closing. The tests raise alarms at a simulated site through
 * Site(), then poll widgets, notices, logs and saved files until the client has caught up. They
 * share the alarm panel and the camera IDs that initTestCase() fills in, and look the pop-up up
 * again through the panel each time. Handlers for menus and dialogs are queued before the call
 * that opens them, because that call blocks in an event loop of its own.
 */
#include "ui/AlarmPanel/AlarmPreview.h"
#include "fixtures/AwayFolder.h"
#include "logical/Alarm/AlarmCenter.h"
#include "platform/modexa/SendEmailDlg.h"
#include "platform/toolkit/ChaseDialog.h"
#include "platform/toolkit/PrintCaptureDialog.h"
#include "platform/toolkit/WarningDlg.h"
#include "SentrelPlayWindow/playback/controller/BaseCameraPlaybackController.h"
#include "Tiles.h"
#include "ui/AlarmPanel/AlarmEvent.h"
#include "ui/AlarmPanel/AlarmModel.h"
#include "ui/MainWindow/MainWindow.h"
#include "ui/UserManage/LockDlg.h"

#include <QCheckBox>
#include <QMenu>
#include <QPushButton>
#include <QScreen>
#include <QSignalSpy>
#include <QWindow>

using namespace fixtures;
using namespace sentrel;

// Qt Test finds the tests through the private slots: initTestCase() runs before the others, and a
// slot ending in _data supplies the rows for its namesake. The helpers are not slots, so they
// aren't run as tests.
class AlarmPreviewTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase();

    void StepsThroughTheAlarms();
    void ShowsTheCameraWhereWhoeverOpensItMayWatchIt();
    void GoesOnWhenAnAlarmHasAForbiddenCamera();
    void PlaysTheTimeOfTheAlarm();
    void ClosingEndsEverything();
    void ClosesWhileSomethingStillWaits_data();
    void ClosesWhileSomethingStillWaits();
    void EachPictureIsSeenInAStorm();
    void AlarmsWaitWhileItIsInUse();
    void NextUserSeesWhatGoesOn();
    void ClosingItShowsWhatHasCome();
    void WhatTheOperatorHoldsStays();
    void AClipWithoutPicturesKeepsNobodyAway();
    void TheOtherCameraComesFirst();
    void ARefusedPictureComesWhenItMay();
    void OpenDialogNeitherHidesNorBlocksIt();
    void StaysWhereItIsInNobodysWay();
    void OpensOnTheScreenOfTheClient();
    void CantBeUsedWhileTheClientIsLocked();
    void ItsOwnDialogStaysWithIt();
    void ASlowDeviceHoldsNothingUp();
    void ATalkThatIsAnsweredTooLateIsEnded();

private:
    // Returns when its row has come.
    [[nodiscard]] bool Raise(const QString& alarm)
    {
        // wait() runs the event loop for up to 30 seconds and gives false if no row is inserted
        // meanwhile. The result has to be checked, or a test would go on without its alarm.
        QSignalSpy inserted(m_panel->GetAlarmModel(), &CAlarmModel::rowsInserted);
        Site("alarm Gate " + alarm);
        return inserted.wait(30000);
    }
    // Null while no pop-up exists, which is how the tests recognise that it has closed. It is
    // searched for anew on each call, so no pointer is kept across a close and a reopening. Tile()
    // dereferences it and needs an open pop-up.
    CAlarmPreview* PopUp() { return m_panel->findChild<CAlarmPreview*>(); }
    CStreamPlayWindow& Tile() { return *PopUp()->findChild<CStreamPlayWindow*>(); }
    // Puts the enabled step buttons into one string: "newer" when only the next button works,
    // "older" when only the previous one does, "newerolder" for both and an empty string at a
    // single alarm.
    QString Steps()
    {
        const auto mark = [this](const char* name) { return Find<QPushButton>(*PopUp(), name).isEnabled(); };
        return QString(mark("m_pNextBtn") ? "newer" : "") + (mark("m_pPreBtn") ? "older" : "");
    }
    // The row comes a moment after the picture.
    static bool AwaitStartInLog()
    {
        // Polls because the entry is written later than the picture appears. Each poll takes the
        // log, so a test that compares the log afterwards sees what was written since.
        return QTest::qWaitFor(
            [] { return TypesOf(TakeOperationLog()).contains(OperationLogStruct::StartPreview); }, 30000);
    }
    QString Words() { return Find<QLabel>(*PopUp(), "m_pInfoLable").text(); }
    // Through the window system, which refuses it where a dialog blocks the picture.
    void PressExit()
    {
        // The click goes to the native window, which knows nothing of child widgets, so a point 5
        // pixels inside the button is translated into the pop-up's coordinates.
        QTest::mouseClick(PopUp()->windowHandle(), Qt::LeftButton, {},
            Find<QPushButton>(*PopUp(), "m_pExitBtn").mapTo(PopUp(), QPoint(5, 5)));
    }
    // Returns when the menu and all that the entry has opened are closed.
    void ChooseInMenu(int entry)
    {
        // A menu takes no click where the mouse was when it opened.
        QTest::mouseMove(&Tile(), Tile().rect().bottomRight());
        // Must be queued before the signal is emitted: the emit doesn't return until the menu has
        // closed, so this runs inside the menu's event loop. The cast to a reference throws if the
        // active popup is something other than a menu.
        QTimer::singleShot(0, this, [this, entry] {
            auto& menu = dynamic_cast<QMenu&>(*QApplication::activePopupWidget());
            const QPoint place = menu.actionGeometry(&Entry(Tile(), entry)).center();
            QTest::mouseMove(&menu, place);
            QTest::mouseClick(&menu, Qt::LeftButton, {}, place);
        });
        emit Tile().customContextMenuRequested({9, 9});
    }
    // In the wait dialog that opens next.
    void InWait(const std::function<void()>& act)
    {
        // Looks every 10 ms and queues itself again until the active modal widget is a wait
        // dialog. Other dialogs are passed over, and act runs inside the wait dialog's event loop
        // while the operation is still pending.
        QTimer::singleShot(10, this, [this, act] {
            if (qobject_cast<SentrelGUIToolkit::ChaseDialog*>(QApplication::activeModalWidget()))
                act();
            else
                InWait(act);
        });
    }

    // Indexed by the Camera enumerators, for example m_cameras[Yard].
    std::vector<ID> m_cameras;
    // Belongs to the main window's object tree and is set in initTestCase(); the pop-up is found
    // among its children.
    Sentrel::CAlarmEvent* m_panel = nullptr;
};

void AlarmPreviewTest::initTestCase()
{
    // Has to come first, since the linkage below needs the camera IDs.
    m_cameras = StartClientWithCameras();
    for (const Camera camera : {Yard, Shed, Dome}) {
        // The camera whose motion raises the alarm is also the one linked to it, so motion at Dome
        // brings up Dome.
        const ClientLinkageParam linkage(false, false, true, true, false, m_cameras[camera]);
        QVERIFY(Groups().GetICamera(m_cameras[camera])->SetEventParam(ClientEvent::Motion, &linkage));
    }
    m_panel = MainWindow().findChild<Sentrel::CAlarmEvent*>();
    // Switches the automatic preview on, so that in the tests a raised alarm opens the pop-up by
    // itself. A second click on the same button switches it off again.
    Click(*m_panel, "m_pAlarmAutoPreviewBtn");
}

void AlarmPreviewTest::StepsThroughTheAlarms()
{
    // Inputs 1, 3 and 33 belong to Yard, Shed and Dome. Only motion was linked in initTestCase(),
    // so stepping back from Dome passes Shed and reaches Yard without stopping at the loss between
    // them.
    QVERIFY(Raise("motion 1") && Raise("loss 1") && Raise("motion 3") && Raise("motion 33"));
    QCOMPARE(m_panel->findChildren<CAlarmPreview*>().size(), 1);
    AWAIT(CameraOf(Tile()) == "Dome" && ShowsVideo(Tile()) && Shows(Tile(), "m_pLabAlarmState"));
    QCOMPARE(Find<QLabel>(*PopUp(), "m_pInfoLable").text(), "Dome");
    QCOMPARE(Steps(), "older");
    Screenshot(*PopUp(), "AlarmPreview");
    Click(*PopUp(), "m_pPreBtn");
    QCOMPARE(CameraOf(Tile()) + ' ' + Steps(), "Shed newerolder");
    Click(*PopUp(), "m_pPreBtn");
    QCOMPARE(CameraOf(Tile()) + ' ' + Steps(), "Yard newer");

    // The alarm of Shed stays in the list without its camera. Stepping onto it from Yard must end
    // what was running for Yard.
    QVERIFY(Groups().RemoveCamera(m_cameras[Shed]));
    Settle();
    Click(*PopUp(), "m_pNextBtn");
    AWAIT(NothingIsLeft());

    m_panel->GetAlarmModel()->ClearAlarms();
    // Row 3 was the oldest of the four alarms, but the model has just been emptied. An index that
    // no longer exists must leave both buttons disabled.
    PopUp()->SetCurrentAlarm(3);
    QTRY_COMPARE(Steps(), "");
}

void AlarmPreviewTest::ShowsTheCameraWhereWhoeverOpensItMayWatchIt()
{
    // One channel gets a second camera ID through a second group. Otto may watch only that ID, so
    // the same alarm has to lead root to the first one and Otto to his own.
    const auto channel = Encoders().GetDevices(Device::EncodingDevice).front()->GetChannels()[Yard];
    const ID lower = AddGroup("Night shift", {channel}).GetCameras()[0]->GetID();
    AddAccount("Otto", UserRole::Operator, std::vector<UserPermissionStruct>{{Permission::Preview, lower}});
    Settle();
    QVERIFY(Raise("motion 1"));
    for (const auto& [user, camera] : {std::pair("root", m_cameras[Yard]), {"Otto", lower}}) {
        SignIn(user);
        emit m_panel->SignalShowAlarmPreview(1);
        AWAIT(ShowsVideo(Tile()));
        QCOMPARE(Tile().GetPreviewCamera()->GetID(), camera);
    }
}

void AlarmPreviewTest::GoesOnWhenAnAlarmHasAForbiddenCamera()
{
    const ID yard = m_cameras[Yard];
    // Otto's permissions cover Yard alone, which makes an alarm at Dome one that he may not watch.
    AddAccount("Otto", UserRole::Operator,
        std::vector<UserPermissionStruct>{
            {Permission::Preview, yard}, {Permission::Record, yard}, {Permission::PlaybackRemoteFile, yard}});
    SignIn("Otto");
    QVERIFY(Raise("motion 1"));
    AWAIT(ShowsVideo(Tile()) && Entry(Tile(), CLiveViewMenuMgr::Record).isEnabled());
    Entry(Tile(), CLiveViewMenuMgr::Record).trigger();
    AWAIT(Saved("*.mp4").size() == 1);
    PlayBack30s(Tile());
    AWAIT(Tile().IsInstantPlayback() && ShowsVideo(Tile()));

    // The refused alarm may leave a notice and enable the next button, but it must not interrupt
    // the clip and the playback that run for Yard.
    QVERIFY(Raise("motion 33"));
    QVERIFY(AwaitNotice("Dome No preview privilege."));
    QCOMPARE(CameraOf(Tile()) + ' ' + Steps(), "Yard newer");
    QVERIFY(Tile().IsRecord() && Tile().IsInstantPlayback());
    // Asked for by hand, the forbidden alarm does become the current one: its name is shown and
    // Yard's picture goes.
    Click(*PopUp(), "m_pNextBtn");
    QCOMPARE(Find<QLabel>(*PopUp(), "m_pInfoLable").text() + ' ' + Steps(), "Dome older");
    QVERIFY(!Tile().IsPreview());
    QVERIFY(AwaitNotice("Dome No preview privilege."));
    The<CAlarmCenter>().ClearAlarms();
    QVERIFY(Raise("motion 1") && Raise("motion 3"));
    AWAIT(Words() == "Shed");
    // The filtered list is compared as a whole, so a second refusal for Shed would fail here.
    QCOMPARE(TakeNotices().filter("privilege"), QStringList("Shed No preview privilege."));
    AWAIT(Words() == "Yard" && ShowsVideo(Tile())); // the refusal that is newer doesn't count as shown
}

void AlarmPreviewTest::PlaysTheTimeOfTheAlarm()
{
    QVERIFY(Raise("motion 1"));
    AWAIT(ShowsVideo(Tile()));
    const CAlarmModel& model = *m_panel->GetAlarmModel();
    // Row 0 is the newest row. The time is read before the alarms are cleared, because the end of
    // the alarm adds a row of its own.
    const qint64 begin = model.index(0, CAlarmModel::Preview).data(CAlarmModel::AlarmTimeRole).toLongLong();
    The<CAlarmCenter>().ClearAlarms();
    AWAIT(model.rowCount() == 2);

    PlayBack30s(Tile());
    AWAIT(ShowsVideo(Tile()));
    // The reference is used again for the second alarm below, so the controller has to outlive the
    // return to the live picture.
    auto& playback = *Tile().findChild<SentrelPlayWindow::CBaseCameraPlaybackController*>();
    // Playback begins 30 seconds ahead of the alarm. With begin at 1000 the time shown may be 970
    // to 984, which leaves room for a slow start and still rules out a start at the alarm itself.
    QVERIFY(playback.GetOSDTime() >= begin - 30 && playback.GetOSDTime() < begin - 15);
    Screenshot(*PopUp(), "AlarmPlayback");
    // Speeds playback up so that the end of the alarm is reached sooner; there it must fall back
    // to live video by itself.
    for (int step = 0; step < 3; ++step)
        PlaybackEntry(Tile(), SentrelPlayWindow::PlaybackMenu::Fast).trigger();
    AWAIT(!Tile().IsInstantPlayback() && ShowsVideo(Tile())); // at the alarm's stop

    // A later alarm of the same camera has its own time.
    PlayBack30s(Tile());
    AWAIT(ShowsVideo(Tile()));
    QVERIFY(Raise("motion 1"));
    const qint64 later = model.index(0, CAlarmModel::Preview).data(CAlarmModel::AlarmTimeRole).toLongLong();
    QVERIFY(later > begin);
    // The running playback keeps the new alarm waiting, so it is merely offered by the next
    // button. Stepping to it must end the old playback, or the times below would be those of the
    // first alarm.
    AWAIT(Steps() == "newer");
    Click(*PopUp(), "m_pNextBtn");
    QVERIFY(!Tile().IsInstantPlayback());
    PlayBack30s(Tile());
    AWAIT(ShowsVideo(Tile()));
    QVERIFY(playback.GetOSDTime() >= later - 30 && playback.GetOSDTime() < later - 15);
}

void AlarmPreviewTest::ClosingEndsEverything()
{
    // Four ways to close: the button, the Escape key, a change of user, and the panel's signal
    // while a dialog of the pop-up is still running its event loop.
    const std::function<void()> ends[] = {
        [&] { Click(*PopUp(), "m_pExitBtn"); },
        [&] { QTest::keyClick(PopUp(), Qt::Key_Escape); },
        [&] { SignIn("root"); },
        [&] {
            // It goes while one of its dialogs runs.
            InDialog<SentrelGUIToolkit::CPrintCaptureDialog>(
                [&](QWidget&) { emit m_panel->SignalCloseAlarmPreview(); });
            Entry(Tile(), CLiveViewMenuMgr::PrintSnapshot).trigger();
        },
    };
    QVERIFY(Raise("motion 33"));
    int clips = 0;
    for (const auto& end : ends) {
        // The previous round closed the pop-up, so it is opened explicitly here instead of waiting
        // for another alarm.
        emit m_panel->SignalShowAlarmPreview(1);
        AWAIT(ShowsVideo(Tile()) && Entry(Tile(), CLiveViewMenuMgr::Record).isEnabled());
        Entry(Tile(), CLiveViewMenuMgr::Record).trigger();
        ++clips;
        AWAIT(Saved("*.mp4").size() == clips);
        // Leaves the mouse button pressed, so the head is still turning when the pop-up closes and
        // has to be stopped by the closing.
        TurnRight(Tile());
        QVERIFY(HeadShows("moving"));
        end();
        AWAIT(!PopUp() && NothingIsLeft());
        // After the first round one file must match, after the fourth four: no clip may be lost or
        // left under a name without the camera and its three further parts.
        QCOMPARE(Saved("Dome_*_*_*.mp4").size(), clips);
    }
}

void AlarmPreviewTest::ClosesWhileSomethingStillWaits_data()
{
    // The column holds int, hence the casts of the menu entries. The test below runs once for each
    // row.
    QTest::addColumn<int>("entry");
    QTest::newRow("talk") << int(CLiveViewMenuMgr::Talk);
    QTest::newRow("time") << int(CLiveViewMenuMgr::SynchronizeTime);
    QTest::newRow("snapshot") << int(CLiveViewMenuMgr::Snapshot);
    QTest::newRow("mail settings") << int(CLiveViewMenuMgr::EmailSnapshot);
}

void AlarmPreviewTest::ClosesWhileSomethingStillWaits()
{
    QFETCH(int, entry);
    QVERIFY(Raise("motion 33"));
    AWAIT(CameraOf(Tile()) == "Dome" && ShowsVideo(Tile()) && Entry(Tile(), entry).isEnabled());
    std::optional<CAwayFolder> folder;
    // Runs while the chosen entry is still waiting. The pop-up may be destroyed or just hidden by
    // the click, so a QPointer watches it and both outcomes pass.
    const auto close = [&] {
        QVERIFY(Raise("motion 1")); // now it can be used beside the dialog
        const QPointer<QWidget> picture = PopUp();
        PressExit();
        QVERIFY(!picture || !picture->isVisible());
        QTest::qWait(300);
        folder.reset();
    };
    // This entry asks a question before it opens dialogs, so the closing happens in the dialog
    // after the question. By the time the mail dialog opens the pop-up has been closed, and the
    // dialog must hang on the main window instead.
    if (entry == CLiveViewMenuMgr::EmailSnapshot) {
        AnswerYes("configure email");
        InDialog([&](QWidget&) { close(); });
        InDialog<CSendEmailDlg>(
            [](const QWidget& dialog) { QCOMPARE(dialog.parentWidget()->window(), &MainWindow()); });
    } else {
        InWait(close);
    }
    // A snapshot is held up by the folder it is saved to, the other entries by the device.
    if (entry == CLiveViewMenuMgr::Snapshot)
        folder.emplace(SavedFolder().path().toStdString(), CAwayFolder::Hangs);
    else
        Site("slow Gate 1000");

    QEventLoop mainLoop; // beneath all others, as in the client
    // Queued so that the menu opens with mainLoop already running. ChooseInMenu() returns once the
    // entry's dialogs are closed, and then the loop ends.
    QTimer::singleShot(0, this, [&] {
        ChooseInMenu(entry);
        mainLoop.quit();
    });
    mainLoop.exec();
    Site("slow Gate 0");
    AWAIT(CameraOf(Tile()) == "Yard"); // the alarm that has come meanwhile
    PressExit();
    The<CAlarmCenter>().ClearAlarms();
    AWAIT(!PopUp() && NothingIsLeft() && !SiteShows("voice link"));
}

void AlarmPreviewTest::EachPictureIsSeenInAStorm()
{
    // The device answers slowly while a new alarm comes every 300 ms. If each alarm replaced a
    // picture that is still loading, none would ever appear.
    Site("slow Gate 1000");
    bool hasWrongWords = false;
    int alarm = 0;
    QTimer storm;
    storm.callOnTimeout([&] {
        hasWrongWords |= PopUp() && Words() != CameraOf(Tile());
        The<CAlarmCenter>().ClearAlarms(); // or the same ones would only go on
        // The counter is raised before it is used, so the order is 3, 33, 1 and again from 3:
        // Shed, Dome, Yard. Neighbouring alarms thus have different cameras.
        Site("alarm Gate motion " + QStringList({"1", "3", "33"})[++alarm % 3]);
    });
    storm.start(300);
    AWAIT(PopUp() && ShowsVideo(Tile()));
    const QString first = CameraOf(Tile());
    AWAIT(CameraOf(Tile()) != first);
    AWAIT(ShowsVideo(Tile()));
    QVERIFY(!hasWrongWords);

    // With an alarm chosen by hand and the automatic preview off, about 13 more alarms come in the
    // 4 seconds and none may move the picture.
    Click(*PopUp(), "m_pPreBtn");
    const QString chosen = Words();
    Click(*m_panel, "m_pAlarmAutoPreviewBtn");
    QTest::qWait(4000);
    QCOMPARE(Words() + CameraOf(Tile()), chosen + chosen);
}

void AlarmPreviewTest::AlarmsWaitWhileItIsInUse()
{
    QVERIFY(Raise("motion 33"));
    AWAIT(ShowsVideo(Tile()) && Entry(Tile(), CLiveViewMenuMgr::Talk).isEnabled());
    // True if Dome is still shown after the given time and the waiting alarm is merely offered by
    // the next button.
    const auto goesOn = [this](int milliseconds) {
        QTest::qWait(milliseconds);
        return Words() == "Dome" && CameraOf(Tile()) == "Dome" && Steps() == "newer";
    };
    // Recording, talk and playback occupy the pop-up in turn. The same entry starts and stops
    // recording, and likewise talk.
    Entry(Tile(), CLiveViewMenuMgr::Record).trigger();
    QVERIFY(Raise("motion 1"));
    QVERIFY(goesOn(3500) && Tile().IsRecord());
    // Slow answers stretch the change from recording to talk. The waiting alarm must not slip in
    // while the talk is still being set up.
    Site("slow Gate 1000");
    Entry(Tile(), CLiveViewMenuMgr::Record).trigger();
    Entry(Tile(), CLiveViewMenuMgr::Talk).trigger();
    Site("slow Gate 0");
    QVERIFY(goesOn(600) && Controller().IsVoiceTalk());
    // Playback starts before the talk is ended, so there is no idle moment between them. Once
    // playback returns to live, nothing holds Dome any more and Yard may come.
    PlayBack30s(Tile());
    Entry(Tile(), CLiveViewMenuMgr::Talk).trigger();
    QVERIFY(goesOn(600) && Tile().IsInstantPlayback());
    PlaybackEntry(Tile(), SentrelPlayWindow::PlaybackMenu::Preview).trigger();
    AWAIT(Words() == "Yard" && CameraOf(Tile()) == "Yard" && ShowsVideo(Tile()));
}

void AlarmPreviewTest::NextUserSeesWhatGoesOn()
{
    AddAccount("Otto", UserRole::Operator, std::vector<UserPermissionStruct>{{Permission::Preview, m_cameras[Yard]}});
    QVERIFY(Raise("motion 1"));
    Click(*PopUp(), "m_pExitBtn");
    The<CAlarmCenter>().ClearAlarms();
    AWAIT(!m_panel->IsBlinking() && !PopUp());
    SignIn("Otto");
    // Gives a pop-up time to open, since its absence would prove nothing directly after the
    // sign-in.
    QTest::qWait(300);
    QVERIFY(!PopUp()); // nothing goes on
    SignIn("root");

    // All three go on across the change of user. Dome is the newest but closed to Otto, so Yard,
    // the next newest, is expected for him, with no notice about Dome.
    QVERIFY(Raise("motion 3 for=60") && Raise("motion 1 for=60") && Raise("motion 33 for=60"));
    auto& motion = Find<QCheckBox>(*m_panel, "pMotionChBox");
    // Hides motion alarms for root; signing in as another user must bring the filter back to
    // checked.
    motion.setChecked(false);
    TakeNotices();
    SignIn("Otto");
    AWAIT(PopUp() && CameraOf(Tile()) == "Yard" && ShowsVideo(Tile()));
    QVERIFY(motion.isChecked());
    QCOMPARE(TakeNotice(), "");

    Click(*PopUp(), "m_pNextBtn");
    const auto& newest = Find<QLabel>(*m_panel, "m_pInformationLabel");
    AWAIT(newest.text() == "Dome No preview privilege." && !Notices().isEmpty());
    // The refusal was meant for Otto. Both the panel's text and the notice are checked without
    // waiting, so they must be gone when SignIn() returns.
    SignIn("root");
    QVERIFY(newest.text().isEmpty() && Notices().isEmpty());
    AWAIT(PopUp() && CameraOf(Tile()) == "Dome" && ShowsVideo(Tile()));

    SignIn("Otto");
    AWAIT(PopUp() && CameraOf(Tile()) == "Yard");
    Click(*PopUp(), "m_pNextBtn");
    AWAIT(!Notices().isEmpty());
    // The refusal is now no longer the panel's newest entry, and its notice must still disappear
    // with the user.
    QVERIFY(Raise("loss 1")); // its row is the newest entry now
    SignIn("root");
    QCOMPARE(TakeNotice(), "");
}

void AlarmPreviewTest::ClosingItShowsWhatHasCome()
{
    // Ends the running alarms and waits until the panel stops blinking, so the next one counts as
    // a new alarm and not as the old one going on.
    const auto raiseAnew = [this](const QString& alarm) {
        The<CAlarmCenter>().ClearAlarms();
        return QTest::qWaitFor([this] { return !m_panel->IsBlinking(); }) && Raise(alarm);
    };
    QVERIFY(Raise("motion 33"));
    AWAIT(ShowsVideo(Tile()));
    PlayBack30s(Tile());
    QVERIFY(raiseAnew("motion 33"));
    PressExit(); // he has not seen the dome as it is now
    AWAIT(PopUp() && CameraOf(Tile()) == "Dome" && ShowsVideo(Tile()));

    // Dome is watched live when its new alarm arrives, so closing has to lead to Yard, which is
    // still unseen, and not to Dome again.
    QVERIFY(Raise("motion 3") && Raise("motion 1") && raiseAnew("motion 33"));
    QTest::keyClick(PopUp(), Qt::Key_Escape);
    AWAIT(PopUp() && CameraOf(Tile()) == "Yard" && Words() == "Yard");
    QVERIFY(PopUp()->isActiveWindow()); // or the next key would reach the page behind it
    PressExit(); // he has seen the dome, when its second alarm came
    AWAIT(!PopUp());

    // Two alarms arrive with the automatic preview off. Switching it on again offers them through
    // the next button but must not make them reopen the pop-up on closing.
    Click(*m_panel, "m_pAlarmAutoPreviewBtn");
    emit m_panel->SignalShowAlarmPreview(1);
    QVERIFY(raiseAnew("motion 3") && Raise("motion 1"));
    Click(*m_panel, "m_pAlarmAutoPreviewBtn");
    AWAIT(Steps() == "newer");
    PressExit(); // nobody has asked for what came while the button was off
    AWAIT(!PopUp());
}

void AlarmPreviewTest::WhatTheOperatorHoldsStays()
{
    QVERIFY(Raise("motion 33"));
    AWAIT(ShowsVideo(Tile()));
    // Waits 4 seconds after the alarm, so that a delayed change of camera would be noticed too.
    const auto staysInAnAlarm = [this](const QString& alarm) {
        const bool hasCome = Raise(alarm);
        QTest::qWait(4000);
        return hasCome && CameraOf(Tile()) == "Dome";
    };
    // Runs while the menu is open. The QPointer turns null if the alarm destroys the menu, which
    // the check then catches.
    QTimer::singleShot(0, this, [&] {
        const QPointer menu = QApplication::activePopupWidget();
        QVERIFY(staysInAnAlarm("motion 1"));
        QVERIFY(menu && menu->isVisible());
        menu->close();
    });
    emit Tile().customContextMenuRequested({9, 9}); // returns when the menu has closed
    TurnRight(Tile());
    QVERIFY(HeadShows("moving") && staysInAnAlarm("motion 3") && HeadShows("moving"));
    // Releasing the button ends the turning, the last thing that held Dome, and the newest alarm
    // takes over.
    QTest::mouseRelease(&Tile(), Qt::LeftButton);
    AWAIT(CameraOf(Tile()) == "Shed");
}

void AlarmPreviewTest::AClipWithoutPicturesKeepsNobodyAway()
{
    QVERIFY(Raise("motion 3"));
    AWAIT(ShowsVideo(Tile()) && Entry(Tile(), CLiveViewMenuMgr::Record).isEnabled());
    Entry(Tile(), CLiveViewMenuMgr::Record).trigger();
    // Waits for the file, so that the clip has really begun before the camera goes offline. A
    // running clip otherwise holds the picture, as AlarmsWaitWhileItIsInUse() shows.
    AWAIT(Saved("*.mp4").size() == 1);
    Site("offline Gate 3");
    QVERIFY(Raise("motion 1"));
    AWAIT(CameraOf(Tile()) == "Yard");
}

void AlarmPreviewTest::TheOtherCameraComesFirst()
{
    QVERIFY(Raise("motion 33"));
    AWAIT(ShowsVideo(Tile()));
    // The order is Dome, Yard, Dome. Dome has been watched already, so Yard gets its turn before
    // the newest alarm is shown.
    QVERIFY(Raise("motion 1"));
    The<CAlarmCenter>().ClearAlarms();
    QVERIFY(Raise("motion 33"));
    AWAIT(CameraOf(Tile()) == "Yard");
    AWAIT(CameraOf(Tile()) == "Dome" && Steps() == "older");
}

void AlarmPreviewTest::ARefusedPictureComesWhenItMay()
{
    Site("refuse Gate 3004 call=OpenStream");
    // Empties the log, so that the check below sees only what this alarm causes.
    TakeOperationLog();
    QVERIFY(Raise("motion 33"));
    AWAIT(Find<QLabel>(Tile(), "m_pLiveViewEventTip").text().contains("The device refused the request."));
    QVERIFY(TypesOf(TakeOperationLog()).isEmpty()); // nobody has seen it
    // Nothing is clicked after this: the pop-up has to try again by itself, and the start of the
    // preview is logged only now.
    Site("allow Gate");
    AWAIT(ShowsVideo(Tile()) && !Shows(Tile(), "m_pLiveViewEventTip"));
    QVERIFY(AwaitStartInLog());
}

void AlarmPreviewTest::OpenDialogNeitherHidesNorBlocksIt()
{
    // The handlers run from the outside in: the message at the end opens the first dialog, whose
    // handler opens the question, whose handler raises the alarm. Two dialogs are thus open when
    // the pop-up appears.
    InDialog([&](QWidget& dialog) {
        InDialog([&](QWidget& question) {
            QVERIFY(Raise("motion 33"));
            AWAIT(ShowsVideo(Tile()));
            QVERIFY(!PopUp()->geometry().intersects(question.geometry()));
            Screenshot(*PopUp(), "AlarmPreviewBesideADialog");
            question.close();
        });
        SentrelGUIToolkit::CWarningDlg::ShowMessageInfo("Alarm", "It has a question.", &dialog);
        // The question is closed but the first dialog is still open; it must neither block the
        // exit button nor close along with the pop-up.
        PressExit();
        AWAIT(!PopUp());
        QVERIFY(dialog.isVisible());
    });
    SentrelGUIToolkit::CWarningDlg::ShowMessageInfo("Alarm", "A dialog is open.", &MainWindow());
}

void AlarmPreviewTest::StaysWhereItIsInNobodysWay()
{
    QVERIFY(Raise("motion 33"));
    AWAIT(ShowsVideo(Tile()));
    InDialog([&](QWidget& dialog) {
        // A place 100 pixels to the right of the dialog, where the pop-up covers nothing. The next
        // alarm must change the camera without moving the window.
        const QPoint place(dialog.frameGeometry().right() + 100, dialog.y() + 50);
        PopUp()->move(place);
        QVERIFY(Raise("motion 1"));
        AWAIT(CameraOf(Tile()) == "Yard");
        QCOMPARE(PopUp()->pos(), place);
        dialog.close();
    });
    SentrelGUIToolkit::CWarningDlg::ShowMessageInfo("Alarm", "A dialog is open.", &MainWindow());
}

void AlarmPreviewTest::OpensOnTheScreenOfTheClient()
{
    // With a single screen this is also the first one, and the test says nothing about the choice
    // of screen.
    const QScreen& second = *QGuiApplication::screens().last();
    MainWindow().move(second.geometry().topLeft());
    QVERIFY(Raise("motion 33"));
    AWAIT(ShowsVideo(Tile()));
    QVERIFY(second.geometry().contains(PopUp()->geometry()));
}

void AlarmPreviewTest::CantBeUsedWhileTheClientIsLocked()
{
    // The picture may appear above the lock, but the click on its exit button must have no effect.
    // Accepting the lock at the end lets exec() below return.
    InDialog<CLockDlg>([&](CLockDlg& lock) {
        QVERIFY(Raise("motion 33"));
        AWAIT(ShowsVideo(Tile()));
        PressExit();
        Settle();
        QVERIFY(PopUp());
        lock.accept();
    });
    CLockDlg(&MainWindow()).exec();
}

void AlarmPreviewTest::ItsOwnDialogStaysWithIt()
{
    QVERIFY(Raise("motion 33"));
    AWAIT(ShowsVideo(Tile()));
    // The alarm changes the camera behind the open dialog, which must stay visible, remain
    // attached to the pop-up's window and leave the middle of the picture free.
    InDialog<SentrelGUIToolkit::CPrintCaptureDialog>([&](QWidget& dialog) {
        QVERIFY(Raise("motion 1"));
        AWAIT(CameraOf(Tile()) == "Yard");
        QVERIFY(dialog.isVisible());
        QCOMPARE(dialog.windowHandle()->transientParent(), PopUp()->windowHandle());
        QVERIFY(!dialog.geometry().contains(PopUp()->geometry().center()));
        Click(dialog, "m_pCloseBtn");
    });
    Entry(Tile(), CLiveViewMenuMgr::PrintSnapshot).trigger();
    QVERIFY(PopUp()->isVisible());
}

// Whatever waited for the device here would never return.
void AlarmPreviewTest::ASlowDeviceHoldsNothingUp()
{
    QVERIFY(Raise("motion 33"));
    AWAIT(ShowsVideo(Tile()) && Entry(Tile(), CLiveViewMenuMgr::Talk).isEnabled());
    Entry(Tile(), CLiveViewMenuMgr::Talk).trigger();
    QVERIFY(Controller().IsVoiceTalk());
    Site("slow Gate 600000");
    QTest::mouseClick(&Tile(), Qt::LeftButton); // the PTZ panel follows from now on
    TurnRight(Tile());
    QTest::mouseRelease(&Tile(), Qt::LeftButton, {}, {5, 5});
    QTest::mouseClick(&Tile(), Qt::LeftButton); // auto pan
    // An angle of -120 eighths of a degree is 15 degrees, one usual wheel notch towards the user.
    QWheelEvent wheel({9, 9}, {9, 9}, {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(&Tile(), &wheel);
    TurnRight(Tile()); // its stop is owed when the camera changes

    QVERIFY(Raise("motion 1"));
    AWAIT(Steps() == "newer");
    Click(*PopUp(), "m_pNextBtn");
    QCOMPARE(CameraOf(Tile()), "Yard");
    Settle();
    // Talk and microphone must be off on the client's side, although the device has not answered
    // yet.
    QVERIFY(!Controller().IsVoiceTalk() && !SiteShows("microphone on"));
    PlayBack30s(Tile());
    Click(*PopUp(), "m_pExitBtn");
    AWAIT(!PopUp());
    // Ends the requests that still hang at the slow device, so that nothing is left over.
    Site("offline Gate");
    AWAIT(NothingIsLeft());
}

void AlarmPreviewTest::ATalkThatIsAnsweredTooLateIsEnded()
{
    QVERIFY(Raise("motion 33"));
    AWAIT(ShowsVideo(Tile()) && Entry(Tile(), CLiveViewMenuMgr::Talk).isEnabled());
    QVERIFY(AwaitStartInLog());
    Site("slow Gate 500");
    // Fires inside the event loop of the wait dialog, so the pop-up is already destroyed when the
    // code that started the talk continues.
    QTimer::singleShot(0, this, [this] { delete PopUp(); }); // under the wait dialog
    Entry(Tile(), CLiveViewMenuMgr::Talk).trigger();
    QVERIFY(!PopUp() && !Controller().IsVoiceTalk());
    // The start of the preview was already taken from the log above, so exactly these three
    // entries may follow, in this order.
    QCOMPARE(TypesOf(TakeOperationLog()), QList<int>({201, 400, 401}));
    AWAIT(NothingIsLeft() && !SiteShows("voice link"));
}

// The moc file is included after it because the class with Q_OBJECT is declared in a source file;
// without it the meta-object would be missing when linking.
SENTREL_CLIENT_TEST_MAIN(AlarmPreviewTest)
#include "AlarmPreviewTest.moc"
