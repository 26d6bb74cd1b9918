/*
 * Operates the PTZ panel by mouse, keyboard and direct calls, and compares what the cameras were
 * told with what the panel, the notices and the operation log show. A Desk holds a shown dialog
 * with its panel, and its Take drops the commands and log entries caused by choosing a camera, so
 * a test compares just what it caused itself. Commands run asynchronously: helpers that wait let
 * the answers arrive first, while tests about slow or silent devices use plain clicks to act
 * before the answer. Tell and StoreRoute prepare the dome without the panel, and Refuse makes
 * chosen calls fail.
 */
#include "api/ItemRole.h"
#include "Heads.h"
#include "platform/toolkit/TableWidget.h"
#include "SentrelPlayWindow/ptz/InputPresetInfoDlg.h"
#include "SentrelPlayWindow/ptz/PatrolPointDlg.h"
#include "SentrelPlayWindow/ptz/PTZControlDialog.h"

#include <QComboBox>
#include <QLineEdit>
#include <QPushButton>
#include <QSignalSpy>
#include <QSpinBox>
#include <QTabWidget>
#include <QToolButton>

using namespace fixtures;
using SentrelGUIToolkit::CTableWidget;
using Panel = CPTZControlWnd;

// The values are passed to setCurrentIndex, so their order must be that of the tabs. The fisheye
// layout has just two tabs and can't use them.
enum Tab { PresetTab, PatternTab, PatrolTab };

struct Desk : CPTZControlDialog {
    explicit Desk(const char* camera = "Dome")
        : CPTZControlDialog(nullptr)
    {
        Show(*this);
        Take(camera);
    }

    // Notices are kept on purpose: failedReadShowsNoNamesOfBefore reads one that arises in here.
    void Take(const char* camera)
    {
        panel.SetCamera(Camera(camera));
        panel.SetControlEnabled(true);
        // This also waits for the answers, so the lists are filled and the log entries written
        // before the log is emptied.
        TakeCommands();
        TakeOperationLog();
    }

    QAbstractButton& Button(const char* name) { return Find<QAbstractButton>(panel, name); }
    void Open(Tab tab)
    {
        Find<QTabWidget>(panel, "m_pTabWidget").setCurrentIndex(tab);
        AwaitAnswers();
    }

    // Presets count from 1 and rows from 0, so preset 256 stands in row 255; column 1 has the
    // name.
    QString Name(int preset) const { return presets.GetIndex(preset - 1, 1).data().toString(); }
    void Choose(int preset) { presets.setCurrentIndex(presets.GetIndex(preset - 1, 0)); }

    // False when the dialog has stayed open.
    bool Save(int preset, const QString& name)
    {
        bool isClosed = false;
        Choose(preset);
        // The handler is set up before the click that opens the dialog, and hands its result back
        // through the captured isClosed.
        InDialog<CInputPresetInfoDlg>([&](CInputPresetInfoDlg& dialog) {
            dialog.SetName(name);
            QTest::keyClick(&Find(dialog, "m_pEditName"), Qt::Key_Enter, Qt::KeypadModifier);
            tip = TakeTip();
            AwaitAnswers();
            // Asked after the answers, because a refused name has to leave the dialog open.
            isClosed = !dialog.isVisible();
        });
        ClickAndWait(panel, "m_pBtnPresetEdit");
        return isClosed;
    }

    // The presets of the rows.
    QList<int> Patrol() const
    {
        QList<int> points;
        // The last row is the one for adding a point and is no point itself. An empty table gives
        // a bound of -1 and so an empty list.
        for (int row = 0; row < patrol.TopLevelItemCount() - 1; ++row)
            points << patrol.GetUserDefineData(row, 1, ItemRole::Value).toInt();
        return points;
    }

    // Column 0 has the button: it deletes the point of its row, or adds one in the last row. Other
    // columns just select.
    void ClickCell(int row, int column = 0)
    {
        // A row outside the visible part has no place in the viewport that a click could hit.
        patrol.scrollTo(patrol.GetIndex(row, column));
        QTest::mouseClick(
            patrol.viewport(), Qt::LeftButton, {}, patrol.visualRect(patrol.GetIndex(row, column)).center());
        AwaitAnswers();
    }

    // Members are initialised in this order, so panel must stay ahead of the two tables that are
    // looked up in it.
    Panel& panel = *GetPanel();
    CTableWidget& presets = Find<CTableWidget>(panel, "m_pTreeViewPreset");
    CTableWidget& patrol = Find<CTableWidget>(panel, "m_pTreeViewPatrol");
    QString tip;
};

// Sends to the dome directly, past the panel. QVERIFY leaves just this helper on failure, not the
// calling test, though the test is still marked as failed.
static void Tell(unsigned command, int a, int b = 0, int c = 0)
{
    QVERIFY(TALV_Ptz(Camera("Dome")->GetUserID(), Camera("Dome")->GetChannelNo(), command, a, b, c));
}

// Route 1 of the dome; preset 0 leaves a gap.
static void StoreRoute(const QList<int>& presets)
{
    // Goes through the whole range so that no point of an earlier route survives: value() gives 0
    // past the end of the list, so {4, 1, 7} writes points 1 to 3 and deletes the rest.
    for (int point = 1; point <= TALV_MAX_POINTS; ++point) {
        if (const int preset = presets.value(point - 1)) {
            Tell(TALV_PTZ_POINT_PRESET, 1, point, preset);
            Tell(TALV_PTZ_POINT_DWELL, 1, point, 12);
            Tell(TALV_PTZ_POINT_SPEED, 1, point, 30);
        } else {
            Tell(TALV_PTZ_DELETE_POINT, 1, point);
        }
    }
}

// The text picks the calls to fail: call= names the function, key= the command number, and times=
// limits how many are refused.
static void Refuse(const QString& what)
{
    Site("refuse Yard 23 " + what);
}

class PtzPanelTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { StartWithHeads(); }

    void buttonsMoveWhileTheyAreHeld()
    {
        Desk desk;
        // Raises the speed from 4 to 5, so the 5 expected below proves that the buttons use the
        // speed of the panel.
        desk.panel.StepSpeed(true);
        const std::pair<const char*, int> buttons[] = {{"Up", 21}, {"Down", 22}, {"Left", 23}, {"Right", 24},
            {"LeftUp", 25}, {"RightUp", 26}, {"LeftDown", 27}, {"RightDown", 28}, {"FocusDistanceAdd", 11},
            {"FocusDistanceSub", 12}, {"FocusPointAdd", 13}, {"FocusPointSub", 14}, {"ApertureAdd", 15},
            {"ApertureSub", 16}};
        for (const auto& [name, command] : buttons) {
            QAbstractButton& button = desk.Button(QByteArray("m_pBtn") + name);
            // Must send nothing; otherwise its commands would stand before the start compared
            // below.
            QTest::mouseClick(&button, Qt::RightButton);
            QTest::mousePress(&button, Qt::LeftButton);
            // The first value is 0 for a start and 1 for a stop, the second is the speed.
            QCOMPARE(TakeCommands(), QString("%1:0,5,0").arg(command));
            QTest::mouseRelease(&button, Qt::LeftButton);
            QCOMPARE(TakeCommands(), QString("%1:1,5,0").arg(command));
        }
        // A start and its stop make one entry together: 14 buttons, 28 commands, 14 entries.
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>(std::size(buttons), 300));

        desk.panel.SetControlEnabled(false);
        QTest::mouseClick(&desk.Button("m_pBtnUp"), Qt::LeftButton);
        desk.panel.setFocus();
        QTest::keyClick(&desk.panel, Qt::Key_Up);
        QCOMPARE(TakeCommands(), "");
    }

    void heldKeyIsOneMove()
    {
        Desk desk;
        desk.panel.setFocus();
        QTest::keyPress(&desk.panel, Qt::Key_Left);
        // A held key arrives as repeated release and press pairs marked as auto-repeat. Were they
        // taken as real, a stop and a second start would stand between the two expected commands.
        for (const QEvent::Type type : {QEvent::KeyRelease, QEvent::KeyPress}) {
            QKeyEvent repeat(type, Qt::Key_Left, {}, {}, true);
            QApplication::sendEvent(&desk.panel, &repeat);
        }
        QTest::keyRelease(&desk.panel, Qt::Key_Left);
        QCOMPARE(TakeCommands(), "23:0,4,0 23:1,4,0");

        // In the list the arrow key belongs to the list and must not turn the camera.
        desk.presets.setFocus();
        QTest::keyClick(&desk.presets, Qt::Key_Left);
        QCOMPARE(TakeCommands(), "");
    }

    void repeatedDirectionIsSentOnceUnlessItWasRefused()
    {
        Desk desk;
        const auto start = [&](Panel::PtzControlType type, int speed) {
            return desk.panel.DoPtzControl(type, false, -1, speed);
        };
        Refuse("call=Ptz times=1");
        // True although the camera refuses: the call returns before the answer, and the failure
        // comes later as a notice without a log entry.
        QVERIFY(start(Panel::Up, 2));
        AwaitAnswers();
        QVERIFY(TakeNotice().contains(
            QRegularExpression("Dome.*controls PTZ failed", QRegularExpression::DotMatchesEverythingOption)));
        QVERIFY(TakeOperationLog().empty());
        QVERIFY(start(Panel::Up, 2) && start(Panel::Up, 2) && start(Panel::Up, 3));
        QVERIFY(start(Panel::ZoomIn, 3) && start(Panel::ZoomIn, 3));
        // The first Up was refused, so the same Up is sent again; the third equals an accepted one
        // and is left out, and speed 3 differs and goes out. Zoom is sent both times, since
        // leaving out repeats is for directions.
        QCOMPARE(TakeCommands(), "21:0,2,0 21:0,2,0 21:0,3,0 11:0,3,0 11:0,3,0");
    }

    // As the alarm pop-up has it: hidden, and told by the tile.
    void cameraNeverKeepsTurning_data()
    {
        QTest::addColumn<QString>("how");
        for (const char* how : {"window left", "window blocked", "window closed", "panel deleted", "disabled",
                 "other camera", "other user", "stop refused", "device away", "camera deleted"})
            QTest::newRow(how) << how;
    }

    // Starts a turn and a focus move, cuts them off in the way the row names, and expects the
    // stops of both, 24:1 and 14:1, to reach the device.
    void cameraNeverKeepsTurning()
    {
        QFETCH(QString, how);
        QWidget window, other;
        auto panel = std::make_unique<Panel>(&window, false);
        panel->hide();
        Show(window);
        panel->SetCamera(Camera("Dome"));
        QVERIFY(
            panel->DoPtzControl(Panel::Right, false, -1, -1) && panel->DoPtzControl(Panel::FocusFar, false, -1, -1));
        QVERIFY(IsAnyMoving());
        // Drops the two starts, so that what is read at the end was sent after the interruption.
        TakeCommands();

        if (how == "window left") {
            Show(other);
        } else if (how == "window blocked") {
            InDialog<QDialog>([](QDialog&) { });
            QDialog(&window).exec();
        } else if (how == "window closed") {
            window.close();
        } else if (how == "panel deleted") {
            panel.reset();
        } else if (how == "disabled") {
            panel->SetControlEnabled(false);
        } else if (how == "other camera") {
            panel->SetCamera(Camera("Head"));
        } else if (how == "other user") {
            SignIn("root");
        } else if (how == "stop refused") {
            // Focus is stopped and answered first, so the four refusals fall on the stop of the
            // turn. It must be tried a fifth time to get through.
            panel->DoPtzControl(Panel::FocusFar, true, -1, -1);
            AwaitAnswers();
            Refuse("call=Ptz times=4");
            panel->DoPtzControl(Panel::Up, true, -1, -1);
            panel.reset(); // the repetitions need no panel
        } else if (how == "device away") {
            Site("offline Yard");
            panel.reset();
            // The stops could not be delivered, so the camera still turns. They have to go out
            // after the new login, when the panel is long gone.
            QVERIFY(IsAnyMoving());
            Site("online Yard");
            LogIn(*Encoders().GetDevices(sentrel::Device::EncodingDevice).front());
        } else {
            // The camera leaves the groups before the panel hears of it, so the stop must not
            // depend on finding it there.
            QVERIFY(Groups().RemoveCamera(Camera("Dome")->GetID()));
            panel->SetCamera(nullptr);
        }
        // Polls, because a refused or undeliverable stop is repeated later and one look might come
        // too early.
        QTRY_VERIFY(!IsAnyMoving());
        const QString sent = TakeCommands();
        QVERIFY2(sent.contains("24:1") && sent.contains("14:1"), qPrintable(sent));
    }

    // Whatever waited for the device here would never return.
    void silentDeviceHoldsNothingUp()
    {
        StoreRoute({1, 2});
        Desk desk;
        desk.Open(PatrolTab);
        Site("slow Yard 600000");
        // ClickCell would wait for the answers, which don't come here, so the click is made by
        // hand.
        QTest::mouseClick(
            desk.patrol.viewport(), Qt::LeftButton, {}, desk.patrol.visualRect(desk.patrol.GetIndex(0, 0)).center());
        QCOMPARE(desk.patrol.TopLevelItemCount(), 0); // no second change of points that are being renumbered
        for (const char* name : {"m_pBtnUp", "m_pBtnMiddle", "m_pBtnKeyFocus", "m_pBtnPatrolRun"})
            Click(desk, name);
        desk.panel.SetCamera(Camera("Head"));
        // Moving needs nothing from the device beforehand, so those buttons work at once; the
        // preset list stays locked until its questions have ended.
        QVERIFY(desk.Button("m_pBtnUp").isEnabled() && !desk.presets.isEnabled());
        // Makes the pending calls fail, which lets AwaitAnswers finish.
        Site("offline Yard");
        AwaitAnswers();
        QVERIFY(TakeNotice().contains("Dome") && desk.presets.isEnabled());
        QVERIFY(TakeOperationLog().empty());
    }

    void slowCameraDoesNotWanderOffAfterTheRelease()
    {
        Desk desk;
        Site("slow Yard 1100");
        // Keeps the camera busy, so the presses that follow have to wait behind it.
        Click(desk, "m_pBtnLight");
        // These are released before their turn comes, so neither their starts nor their stops may
        // be sent.
        for (const char* name : {"m_pBtnUp", "m_pBtnLeft", "m_pBtnFocusDistanceAdd"})
            Click(desk, name);
        QTest::mousePress(&desk.Button("m_pBtnRight"), Qt::LeftButton);
        // The checked button shows that the light was answered; from here on the camera is quick
        // again.
        QTRY_VERIFY(desk.Button("m_pBtnLight").isChecked());
        Site("slow Yard 0");
        AwaitAnswers();
        QCOMPARE(SiteCalls("GetPtzState"), QStringList()); // each would hold up the next press
        // Right is still held when its turn comes, so it is the one move that starts.
        QCOMPARE(TakeCommands(), "2:0,4,0 24:0,4,0");
        QCOMPARE(TakeOperationLog().size(), 2U);
    }

    void shortClickEndsAutoPanAlsoOfASlowCamera()
    {
        Desk other, desk;
        Site("slow Yard 1100");
        Click(other, "m_pBtnMiddle");
        for (const char* name : {"m_pBtnUp", "m_pBtnLeft"})
            Click(desk, name);
        // The starts of both clicks lapse, but one stop has to remain, as it is what ends the
        // auto-pan. Dropping the clicks altogether would leave the camera panning.
        QCOMPARE(TakeCommands(), "29:0,4,0 21:1,4,0");
        QVERIFY(!Site("state Yard").contains("auto-pan") && !other.Button("m_pBtnMiddle").isChecked());

        ClickAndWait(other, "m_pBtnMiddle");
        // The light holds the queue up, so the click on Up is over before it can be sent; its stop
        // must still end the auto-pan.
        for (const char* name : {"m_pBtnLight", "m_pBtnUp"})
            Click(desk, name);
        QCOMPARE(TakeCommands(), "29:0,4,0 2:0,4,0 21:1,4,0");
    }

    void lateAnswersBelongToWhoAsked()
    {
        AddAccount("Otto", sentrel::UserRole::Operator);
        Desk desk("Head");
        Site("slow Yard 300");
        InDialog<CInputPresetInfoDlg>([&](CInputPresetInfoDlg& dialog) {
            dialog.SetName("Gate");
            // The second OK comes while the first is unanswered and must not store the preset
            // twice: 8:1,0,0 is expected once.
            dialog.ClickedOKBtn();
            dialog.ClickedOKBtn();
        });
        Click(desk, "m_pBtnPresetEdit");
        Click(desk, "m_pBtnMiddle");
        // Camera and user change while the answers are under way. They must go into the state of
        // Head and be logged for root, and leave the panel, now on another camera, untouched.
        desk.panel.SetCamera(Camera("Fixed"));
        SignIn("Otto");
        QCOMPARE(TakeCommands(), "8:1,0,0 29:0,4,0");
        QVERIFY(desk.Name(1) == "Preset 1" && !desk.Button("m_pBtnMiddle").isChecked());
        const sentrel::IPTZState& head = *Camera("Head")->GetPTZState();
        QVERIFY(head.GetPresetName(1) == "Gate" && head.IsAutoPanOn());
        const auto rows = TakeOperationLog();
        QCOMPARE(rows.size(), 2U);
        for (const sentrel::OperationLogStruct& row : rows)
            QCOMPARE(row.UserName + ' ' + row.ElementName, "root " + Camera("Head")->GetName());
    }

    void stopOfAClosedPanelDoesNotEndTheMoveOfTheNext()
    {
        Desk next;
        auto first = std::make_unique<Desk>();
        first->panel.DoPtzControl(Panel::Left, false, -1, -1);
        TakeCommands();
        Site("slow Yard 200");
        // Delays the queue, so the stop caused by deleting the panel is still waiting when the
        // next panel starts its move.
        first->panel.DoPtzControl(Panel::Light, false, -1, -1);
        first.reset();
        QCoreApplication::processEvents();
        next.panel.DoPtzControl(Panel::Up, false, -1, -1);
        // The old stop goes ahead of the new start; the other way round it would end the move of
        // the second panel.
        QCOMPARE(TakeCommands(), "2:0,4,0 23:1,4,0 21:0,4,0");
    }

    void exitWaitsForTheStopAndForNoList()
    {
        {
            Desk desk;
            AwaitAnswers();
            Site("calls clear");
            Site("slow Yard 300");
            desk.panel.DoPtzControl(Panel::Left, false, -1, -1);
            // Leaves a stop for the dome and questions about Head waiting. At exit the stop must
            // still go out, while the questions may be dropped.
            desk.panel.SetCamera(Camera("Head"));
        }
        StopClient();
        // The start and its stop, both answered.
        QCOMPARE(SiteCalls("Ptz ok").size(), 2);
        QVERIFY(SiteCalls("GetDeviceAbility").size() <= 1); // the one under way
    }

    void heldKeyEndsWithTheFocus()
    {
        Desk desk;
        desk.panel.setFocus();
        QTest::keyPress(&desk.panel, Qt::Key_Right);
        QVERIFY(IsAnyMoving());
        // The key is never released, so the loss of focus is all that can end the move.
        desk.presets.setFocus();
        QVERIFY(!IsAnyMoving());
    }

    void autoPanThatReplacedAMoveGoesOn()
    {
        Desk desk;
        desk.panel.DoPtzControl(Panel::Left, false, -1, -1);
        desk.panel.DoPtzControl(Panel::AutoPan, false, -1, -1);
        // The auto-pan has taken the place of the move to the left. A 23:1 now would stop the pan,
        // so nothing may be sent.
        desk.panel.StopMoves();
        QCOMPARE(TakeCommands(), "23:0,4,0 29:0,4,0");
    }

    void panelsOfOneCameraShowTheSameSwitches()
    {
        Desk elsewhere("Head"), second, first;
        for (const char* name : {"m_pBtnLight", "m_pBtnWiper", "m_pBtnMiddle"}) {
            // The first click is refused, so the button must go back to unchecked; the second one
            // is accepted and must show in both panels of the dome.
            Refuse("call=Ptz times=1");
            ClickAndWait(first, name);
            QVERIFY(!first.Button(name).isChecked());
            ClickAndWait(first, name);
            QVERIFY(first.Button(name).isChecked() && second.Button(name).isChecked());
            QVERIFY(!elsewhere.Button(name).isChecked());
        }
        TakeNotices();
        Screenshot(first, "ptz-on");
        const qint64 picture = second.Button("m_pBtnWiper").icon().cacheKey();
        // The icon changes while the wiper is on, also in the panel that did not switch it on.
        QTRY_VERIFY(second.Button("m_pBtnWiper").icon().cacheKey() != picture);

        // A panel that comes to the camera later takes over the switches as they are. It also
        // drops the earlier commands, so just the switching off is left below.
        elsewhere.Take("Dome");
        QVERIFY(elsewhere.Button("m_pBtnLight").isChecked());
        ClickAndWait(second, "m_pBtnLight");
        QCOMPARE(TakeCommands(), "2:1,4,0");
        QVERIFY(!first.Button("m_pBtnLight").isChecked());
        // Positioning ends the auto-pan, which the other panel has to show as well.
        QVERIFY(second.panel.Position3D(10, 10, 100, 100));
        QVERIFY(!first.Button("m_pBtnMiddle").isChecked());
    }

    void modesEndWithTheirCamera()
    {
        Desk desk;
        QSignalSpy tracks(&desk.panel, &Panel::SignalOpenManualTrack), positions(&desk.panel, &Panel::SignalOpen3DPos);
        QSignalSpy closings(&desk.panel, &Panel::SignalPTZWndClosed);
        ClickAndWait(desk, "m_pBtnManualTrack");
        QVERIFY(desk.panel.ManualTrack(0.5F, 0.5F));
        desk.Take("Head");
        // The signals carry true when a mode begins and false when it ends. The outer parentheses
        // keep the commas in the braces from splitting the macro's arguments.
        QCOMPARE(QList<QVariantList>(tracks), (QList<QVariantList>{{true}, {false}}));
        QVERIFY(desk.Button("m_pBtnManualTrack").isHidden());

        ClickAndWait(desk, "m_pBtn3D");
        desk.GetCloseBtn()->click();
        QCOMPARE(QList<QVariantList>(positions), (QList<QVariantList>{{true}, {false}}));
        QCOMPARE(closings.size(), 1);
        QVERIFY(desk.isHidden() && !desk.panel.GetCamera() && !desk.panel.IsControlEnabled());
    }

    void zeroChannelIsNoCamera()
    {
        Desk desk;
        // Gives the dome a name for preset 1, so that a leftover would be seen in the list of the
        // next camera.
        QVERIFY(desk.Save(1, "Gate"));
        desk.Take("All");
        for (const char* name : {"m_pBtnUp", "m_pBtnLight", "m_pBtn3D", "m_pBtnPresetRun", "m_pBtnPresetEdit"}) {
            ClickAndWait(desk, name);
            QVERIFY(!desk.Button(name).isChecked());
        }
        QCOMPARE(TakeCommands() + TakeNotice(), "");
        QCOMPARE(desk.Name(1), "Preset 1");
    }

    void presetsAreNamedCalledAndRemoved_data()
    {
        QTest::addColumn<QByteArray>("camera");
        QTest::addColumn<int>("last");
        QTest::newRow("names on the camera") << QByteArray("Dome") << 256;
        QTest::newRow("names in the client") << QByteArray("Head") << 255;
    }

    void presetsAreNamedCalledAndRemoved()
    {
        QFETCH(QByteArray, camera);
        QFETCH(int, last);
        Desk second(camera), desk(camera);
        QCOMPARE(desk.presets.TopLevelItemCount(), last);
        // The spaces around the name are cut off, and the characters have to survive the way to
        // the camera and back.
        QVERIFY(desk.Save(last, "  大门 "));
        QCOMPARE(second.Name(last), "大门");
        // A new Desk has to fetch the name itself. Its Take also drops the commands of saving, so
        // just the call of the preset is compared below.
        QCOMPARE(Desk(camera).Name(last), "大门");
        Show(desk);
        ClickAndWait(desk, "m_pBtnPresetRun");
        QCOMPARE(TakeCommands() + TakeNotice(), QString("39:%1,0,0").arg(last));
        Screenshot(desk, "ptz-presets");

        // A name in use is refused for another preset, while line by line below spaces alone count
        // as empty and a preset may keep its own name.
        QVERIFY(!desk.Save(3, "大门"));
        QCOMPARE(desk.tip, "This preset name already exist.");
        QVERIFY(!desk.Save(3, "   "));
        QCOMPARE(desk.tip, "Name cannot be empty.");
        QVERIFY(desk.Save(last, "大门"));

        // The step that fails differs: the dome is given the name itself, while for Head it is the
        // command that stores the preset.
        Refuse("times=1 call=" + QString(last == 256 ? "SetPresetName" : "Ptz"));
        QVERIFY(!desk.Save(last, "Shed"));
        QVERIFY(TakeNotice().contains("failed."));
        // After the failure both the list and the state keep the old name.
        QCOMPARE(desk.Name(last) + Camera(camera)->GetPTZState()->GetPresetName(last).c_str(), "大门大门");

        TakeCommands();
        AnswerNo("delete");
        ClickAndWait(desk, "m_pBtnPresetRemove");
        QCOMPARE(TakeCommands(), "");
        Refuse("call=Ptz times=1");
        AnswerYes();
        ClickAndWait(desk, "m_pBtnPresetRemove");
        QVERIFY(TakeNotice().contains("Delete preset failed: 大门"));
        AnswerYes();
        ClickAndWait(desk, "m_pBtnPresetRemove");
        QCOMPARE(TakeNotice(), "Delete preset success.");
        QCOMPARE(second.Name(last), QString("Preset %1").arg(last));
    }

    void failedReadShowsNoNamesOfBefore()
    {
        Desk desk;
        QVERIFY(desk.Save(2, "Gate"));
        // Going to another camera and back makes the panel read the names again, this time without
        // success.
        desk.Take("Fixed");
        Refuse("call=GetPresetName");
        desk.Take("Dome");
        QVERIFY(TakeNotice().contains("get preset failed."));
        QCOMPARE(desk.Name(2), "Preset 2");
    }

    void openDialogDoesNotReachTheNextCamera()
    {
        Desk desk;
        InDialog<CInputPresetInfoDlg>([&](CInputPresetInfoDlg& dialog) {
            Type(dialog, "m_pEditName", QString(40, 'x'));
            QCOMPARE(dialog.GetName().size(), 32);
            Type(dialog, "m_pEditName", QString(40, u'é')); // the camera has room for 32 bytes
            // The limit counts UTF-8 bytes: é takes two, so 16 of them fill 32, where 32 of the
            // letter x fit.
            QCOMPARE(dialog.GetName().size(), 16);
            Screenshot(dialog, "ptz-preset-name");
            // The dialog was opened for the dome. Left open, it would store its name on Head.
            desk.Take("Head");
            QVERIFY(!dialog.isVisible());
        });
        ClickAndWait(desk, "m_pBtnPresetEdit");
        QCOMPARE(TakeCommands(), "");

        InDialog([&](QWidget& question) {
            desk.Take("Dome");
            // Agrees to a question asked about Head after the panel went to the dome; nothing may
            // be deleted on either.
            Confirm(question);
        });
        ClickAndWait(desk, "m_pBtnPresetRemove");
        QCOMPARE(TakeCommands(), "");
    }

    void patternIsRecordedAndRun()
    {
        Desk desk;
        const auto enabled = [&] {
            QStringList names;
            for (const char* name : {"Run", "Stop", "Start", "End"}) {
                if (desk.Button(QByteArray("m_pBtnPattern") + name).isEnabled())
                    names << name;
            }
            return names.join(' ');
        };
        desk.Open(PatternTab);
        Find<QComboBox>(desk, "combPatternID").setCurrentText("3");
        Screenshot(desk, "ptz-patterns");
        ClickAndWait(desk, "m_pBtnPatternRun"); // there is none yet
        QVERIFY(TakeNotice().contains("controls PTZ failed."));
        QCOMPARE(enabled(), "Run Start");
        ClickAndWait(desk, "m_pBtnPatternStart");
        QCOMPARE(enabled(), "End");
        AnswerYes("Please stop recording pattern!");
        // While a pattern is being recorded, running one is turned down with a message and nothing
        // is sent.
        QVERIFY(!desk.panel.DoPtzControl(Panel::Pattern, false, -1, -1));
        ClickAndWait(desk, "m_pBtnPatternEnd");
        ClickAndWait(desk, "m_pBtnPatternRun");
        QCOMPARE(enabled(), "Stop");
        ClickAndWait(desk, "m_pBtnPatternStop");
        ClickAndWait(desk, "btnClearCurrentPattern");
        ClickAndWait(desk, "btnClearAllPattern");
        QCOMPARE(enabled(), "Run Start");
        // The refused first run is listed too: run, start, end, run, stop, clear pattern 3, clear
        // all.
        QCOMPARE(TakeCommands(), "36:3,0,0 34:3,0,0 35:3,0,0 36:3,0,0 44:0,0,0 45:3,0,0 46:1,0,0");
        QCOMPARE(TakeOperationLog().size(), 2U);

        desk.Take("Head");
        QVERIFY(desk.Button("btnClearAllPattern").isHidden());
    }

    void patrolPointsAreAddedAndChanged()
    {
        Desk desk;
        QVERIFY(desk.Save(5, "Gate"));
        desk.Open(PatrolTab);
        Find<QComboBox>(desk, "m_pComboPatrol").setCurrentText("Track 2");
        TakeCommands();
        InDialog<CPatrolPointDlg>([](CPatrolPointDlg& dialog) {
            auto& presets = Find<QComboBox>(dialog, "m_pComboPreset");
            QCOMPARE(presets.count(), 254);
            presets.setCurrentText("Gate");
            Screenshot(dialog, "ptz-patrol-point");
            // An empty time must keep the dialog open, so the same dialog goes on with 7 below.
            Find<QSpinBox>(dialog, "m_pEditTime").clear();
            dialog.GetConfirmBtn()->click();
            QCOMPARE(TakeNotice(), "Time can't be empty.");
            Find<QSpinBox>(dialog, "m_pEditTime").setValue(7);
            Confirm(dialog);
        });
        desk.ClickCell(0);
        // The values are path, point and then preset, time or speed. Adding puts 41 and 42 around
        // the three writes; the change further down sends the three alone.
        QCOMPARE(TakeCommands(), "41:2,1,5 30:2,1,5 31:2,1,7 32:2,1,30 42:2,1,5");
        QCOMPARE(desk.patrol.GetIndex(0, 2).data().toString() + desk.patrol.GetIndex(0, 3).data().toString(), "Gate7s");

        desk.ClickCell(0, 2); // only the button deletes
        InDialog<CPatrolPointDlg>([](CPatrolPointDlg& dialog) {
            Find<QSpinBox>(dialog, "m_pEditSpeed").setValue(9);
            Confirm(dialog);
        });
        ClickAndWait(desk, "m_pBtnPatrolEdit");
        ClickAndWait(desk, "m_pBtnPatrolRun");
        ClickAndWait(desk, "m_pBtnPatrolStop");
        QCOMPARE(TakeCommands() + TakeNotice(), "30:2,1,5 31:2,1,7 32:2,1,9 37:2,0,0 38:2,0,0");

        desk.Take("Head");
        desk.Open(PatrolTab);
        QCOMPARE(Find<QComboBox>(desk, "m_pComboPatrol").count(), 8);
        InDialog<CPatrolPointDlg>([](CPatrolPointDlg& dialog) {
            const auto& presets = Find<QComboBox>(dialog, "m_pComboPreset");
            // Without gaps index 32 would be preset 33, so twelve presets before 45 are left out;
            // the count shows 14 more missing.
            QCOMPARE(presets.itemData(32).toInt(), 45);
            QCOMPARE(presets.count(), 255 - 12 - 14);
        });
        desk.ClickCell(0);
    }

    void deletingAPointKeepsTheOthers_data()
    {
        QTest::addColumn<QString>("refusal");
        QTest::addColumn<QList<int>>("left");
        QTest::newRow("all goes well") << "" << QList{1, 3, 4, 256};
        QTest::newRow("its deletion fails") << "key=33" << QList{1, 2, 3, 4, 256};
        QTest::newRow("a later deletion fails") << "key=33 after=2" << QList{1, 3, 4, 256};
        // Preset 3 is lost when its time can't be written at its new place, but the points after
        // it must still be restored.
        QTest::newRow("a point is not written again") << "key=31" << QList{1, 4, 256};
    }

    void deletingAPointKeepsTheOthers()
    {
        QFETCH(QString, refusal);
        QFETCH(QList<int>, left);
        StoreRoute({1, 2, 3, 4, 256});
        Desk desk;
        desk.Open(PatrolTab);
        Screenshot(desk, "ptz-patrols");
        if (!refusal.isEmpty())
            Refuse("call=Ptz times=1 " + refusal);
        desk.ClickCell(1);
        QCOMPARE(desk.Patrol(), left);
        QCOMPARE(TakeNotice().isEmpty(), refusal.isEmpty());
        // Points 2 to 5 are deleted first, then the later ones are written one place further up:
        // preset 3 moves from point 3 to point 2 and keeps its time of 12.
        if (refusal.isEmpty())
            QVERIFY(TakeCommands().startsWith("33:1,2,1 33:1,3,1 33:1,4,1 33:1,5,1 41:1,2,3 30:1,2,3 31:1,2,12"));
    }

    void noPointIsOverwrittenByMistake()
    {
        QList<int> route(TALV_MAX_POINTS, 9);
        // Point 1 is a gap, so rows and points differ: row 0 is point 2, and row 1 is point 3 with
        // preset 3.
        route[0] = 0;
        route[2] = 3;
        StoreRoute(route);
        Desk desk;
        const auto confirm = [] { InDialog<CPatrolPointDlg>([](CPatrolPointDlg& dialog) { Confirm(dialog); }); };

        Refuse("call=GetCruise times=2");
        desk.Open(PatrolTab);
        // With the route unread nobody knows which points are taken, so adding must be turned down
        // instead of writing over one.
        desk.ClickCell(0);
        QVERIFY(TakeNotice().contains("Failed to get patrol information."));
        QCOMPARE(TakeCommands(), "");

        desk.Open(PresetTab);
        desk.Open(PatrolTab);
        desk.ClickCell(1, 2);
        confirm();
        ClickAndWait(desk, "m_pBtnPatrolEdit");
        // The change goes to point 3, the real number, and not to 2, which counting rows would
        // give.
        QCOMPARE(TakeCommands(), "30:1,3,3 31:1,3,12 32:1,3,30");

        confirm();
        desk.ClickCell(TALV_MAX_POINTS - 1);
        // The sole free number was the first, yet the new preset 1 stands last and the others keep
        // their order.
        QCOMPARE(desk.Patrol(), route.mid(1) << 1);
        // The route is full now, so the row for adding gives a notice instead of a dialog.
        desk.ClickCell(TALV_MAX_POINTS);
        QCOMPARE(TakeNotice(), "The total patrol path number has already achieved maximum.");
    }

    void fisheyeLayoutKeepsThePresetsOfItsPath()
    {
        StoreRoute({4, 1, 7});
        Panel panel(nullptr, true);
        panel.resize(203, 356);
        Show(panel);
        panel.SetCamera(Camera("Dome"));
        AwaitAnswers();
        auto& tabs = Find<QTabWidget>(panel, "m_pTabWidget");
        QCOMPARE(tabs.count(), 2);
        QVERIFY(!Find(panel, "m_pBtnLight").isVisible() && !Find(panel, "m_pBtnApertureAdd").isVisible());
        // This layout has no pattern tab, so the patrol is at index 1 and not at PatrolTab.
        tabs.setCurrentIndex(1);
        AwaitAnswers();
        Screenshot(panel, "ptz-fisheye");
        auto& table = Find<CTableWidget>(panel, "m_pTreeViewPatrol");
        QTest::mouseClick(table.viewport(), Qt::LeftButton, {}, table.visualRect(table.GetIndex(0, 0)).center());
        AwaitAnswers();
        // Deleting the first of 4, 1, 7 leaves 1 and 7, still shown with the presets of the path.
        QCOMPARE(table.GetIndex(0, 2).data().toString() + table.GetIndex(1, 2).data().toString(), "Preset 1Preset 7");
    }
};

// The moc output follows because a Q_OBJECT class declared in a source file needs it in the same
// file.
SENTREL_CLIENT_TEST_MAIN(PtzPanelTest)
#include "PtzPanelTest.moc"
