/*
 * Plays two working days through the client's windows, against a simulated site and a local mail
 * server. Each day is a list of steps that Work() runs one after another inside the event loop,
 * after the real start-up. The steps build on each other: the guide brings the cameras that the
 * event link needs, the link brings the alarm, and the alarm brings the picture, the clip, the
 * note and the log rows that are looked for later. The second day relies on what the first one
 * left stored, and repeats some steps to see that it is still found. Dialogs are prepared before
 * the click that opens them.
 */
#include "fixtures/MailServer.h"
#include "platform/modexa/EmailManager.h"
#include "platform/toolkit/PathComboBox.h"
#include "platform/toolkit/PicLabelList.h"
#include "SentrelPlayWindow/playback/controller/BaseCameraPlaybackController.h"
#include "SentrelPlayWindow/tile/Tiles.h"
#include "ui/Alarm/Alarms.h"
#include "ui/AlarmPanel/AlarmPreview.h"
#include "ui/ControlPanel/PageButton.h"
#include "ui/EventFlow/LinkedCameraBox.h"
#include "ui/EventManagement/EventPage.h"
#include "ui/FileExplorers/Explorer.h"
#include "ui/LocalFiles/LocalFiles.h"
#include "ui/LogSearch/LoadLogFile.h"
#include "ui/LogSearch/Logs.h"
#include "ui/MainWindow/MainDragFrame.h"
#include "ui/MainWindow/Title/Guide/GuideDlg.h"
#include "ui/RecordSchedule/RecordSchedule.h"
#include "ui/SentrelApplication/SentrelApplication.h"
#include "ui/UserManage/UserLoginDialog.h"

#include <QListWidget>
#include <QToolButton>

using namespace fixtures;
using namespace Sentrel;
using namespace SentrelGUIToolkit;

namespace {

// Holds a semicolon, quotation marks and Chinese characters, which careless quoting or encoding
// would spoil. It travels through the alarm list, the log and the backup file and is compared
// whole each time.
const QString Note = "Cable cut; called \"Ann\" 已处理";
const QString SaveDone = "Save successful.";
// Chosen on the first day in the guide and expected on the second on the page of its own.
const QString Schedule = "Weekday Template";

// The first of them under this widget for which the question is answered with yes.
template <class Widget, class Question> Widget& FindWhere(const QWidget& owner, const QString& what, Question fits)
{
    // Searches all descendants and not just direct children. Since it works on any QObject type,
    // menu actions can be found this way as well.
    for (Widget* widget : owner.findChildren<Widget*>()) {
        if (fits(*widget))
            return *widget;
    }
    // Nothing is returned after this line, so FailAtOnce() must not come back.
    FailAtOnce("There is no " + what);
}

void ClickOn(QAbstractButton& button)
{
    // A click on a hidden or disabled button would go nowhere and show up as a puzzling failure
    // some steps later. The tool tip is told too, because a button with an icon may have no text.
    if (!button.isVisible() || !button.isEnabled())
        FailAtOnce("This button is not on offer: " + button.text() + button.toolTip());
    QTest::mouseClick(&button, Qt::LeftButton);
}

void ChooseInMenu(const QString& text)
{
    // Triggers the entry without opening the menu. The call returns when the entry's work is done,
    // so whatever a dialog is to be answered with must be arranged before it.
    FindWhere<QAction>(MainWindow(), text, [&](const QAction& entry) { return entry.text() == text; }).trigger();
}

// By its button on the control panel.
void OpenPage(const QString& title)
{
    // The control panel is the first tab, and its buttons can be clicked only while it is in
    // front; from another page ClickOn() would refuse.
    MainWindow().GetDragFrame()->GetTabBar()->setCurrentIndex(0);
    ClickOn(FindWhere<CPageButton>(
        MainWindow(), title, [&](const CPageButton& button) { return button.accessibleName() == title; }));
    Settle();
}

// Signs nobody in by itself: it lays the input ready for the next sign-in dialog and returns. The
// name is therefore captured by value, as the lambda runs after this function has ended.
void ExpectSignIn(const QString& name)
{
    InDialog<CUserLoginDialog>([name](QWidget& dialog) {
        Find<QComboBox>(dialog, "pUserComboBox").setEditText(name);
        Type(dialog, "pPassword", "secret");
        Click(dialog, "pLoginBtn");
    });
}

void ChooseCamera(const CRecordSchedule& page, const QString& name)
{
    auto& tree = Find<QTreeView>(page, "m_pGroupView");
    // The tree may still be filling, so the row is awaited and then looked up afresh rather than
    // kept as an index. The enabled save button shows that the page is ready for the chosen
    // camera.
    AWAIT(FindRow(tree, name).isValid());
    tree.setCurrentIndex(FindRow(tree, name));
    AWAIT(Find(page, "m_pBtnSave").isEnabled());
}

// Looked up at each call, since the preview exists only from the alarm until it is closed in
// PlayBack(). Wait for the preview before the first call.
CStreamPlayWindow& Tile()
{
    return Find<CStreamPlayWindow>(Find<CAlarmPreview>(FindPanel(), nullptr), nullptr);
}

template <class Explorer> QStringList FilesInBrowser(const QString& entry)
{
    auto& browser = OpenFromMenu<Explorer>(entry);
    Click(browser, "m_pSearchBtn");
    QList<CPicThumb*> thumbs;
    Find<CPicLabelList>(browser, "m_pPicList").GetPicLabels(thumbs);
    // The texts are copied before the browser closes, so no caller is left holding pointers to its
    // thumbnails.
    QStringList tips;
    for (const CPicThumb* thumb : thumbs)
        tips << thumb->GetTip();
    browser.close();
    return tips;
}

// The rows of the table in view, each as one text.
QStringList RowTexts(const QWidget& host)
{
    const QAbstractItemModel& model = ShownRows(host);
    QStringList rows;
    for (int row = 0; row < model.rowCount(); ++row) {
        QStringList cells;
        // The order of these columns makes the texts that FindRowsInTheLog() expects. A row with a
        // user and a description but no object or comment becomes "chief User Login" once the
        // trailing blanks are trimmed; an empty cell in the middle would leave two blanks.
        for (const int column :
            {ClientColumn::UserName, ClientColumn::Description, ClientColumn::ObjectName, ClientColumn::Comment})
            cells << model.index(row, column).data().toString();
        rows << cells.join(' ').trimmed();
    }
    return rows;
}

} // namespace

// An operator's first day with the client and the morning after it, on the shipped site. Nothing of the start-up is
// left out, and all is done in the windows.
class DayTest : public QObject {
    Q_OBJECT
    Q_CLASSINFO("OneFolder", "")

    using Step = void (DayTest::*)();

private slots:
    // Qt Test runs these in the order of declaration, and the morning needs what the day has
    // stored.
    void FirstDay();
    void NextMorning();

private:
    void Work(std::initializer_list<Step> steps);

    // These three take the open guide and are called from FollowTheGuide(); without the signature
    // of a Step they cannot stand in a list for Work().
    void AddDevice(CGuideDlg& guide);
    void ImportCameras(CGuideDlg& guide);
    void SetRecordSchedule(CGuideDlg& guide);
    void FollowTheGuide();
    void SetUpMail();
    void LinkCameraToVideoLoss();
    void TakeTheAlarm();
    void TurnTheCamera();
    void TakeSnapshotAndClip();
    void PlayBack();
    void WriteNote();
    void FindSnapshotAndClip();
    void FindRowsInTheLog();
    void BackUpTheLog();
    void AddOperator();
    void OperatorIsRefused();
    void FindTheSettings();
    void OpenTheBackup();
    void Quit();

    // Exists from the start of the test, so its port is known when SetUpMail() enters it.
    // TakeTheAlarm() finishes it and reads what it has heard.
    CMailServer m_mailServer;
};

void DayTest::FirstDay()
{
    // Prepared before Work(), because the dialog already comes during the start-up there.
    InDialog<CUserLoginDialog>([](QWidget& dialog) {
        Type(dialog, "m_pEditUserName", "chief");
        Type(dialog, "pPassword", "secret");
        Type(dialog, "pVerPassword", "secret");
        Click(dialog, "pLoginBtn");
    });
    // The order matters: mail and link precede the alarm, the note precedes the search for its
    // row, the backup takes the log page that the search has opened, and the operator must exist
    // before he is refused. Quit ends the event loop and so comes last.
    Work({&DayTest::FollowTheGuide, &DayTest::SetUpMail, &DayTest::LinkCameraToVideoLoss, &DayTest::TakeTheAlarm,
        &DayTest::TurnTheCamera, &DayTest::TakeSnapshotAndClip, &DayTest::PlayBack, &DayTest::WriteNote,
        &DayTest::FindSnapshotAndClip, &DayTest::FindRowsInTheLog, &DayTest::BackUpTheLog, &DayTest::AddOperator,
        &DayTest::OperatorIsRefused, &DayTest::Quit});
}

void DayTest::NextMorning()
{
    ExpectSignIn("chief");
    // The settings come first, since that step compares the tabs as the start-up restored them.
    // The backup comes after the log search, whose table it is compared with.
    Work({&DayTest::FindTheSettings, &DayTest::FindSnapshotAndClip, &DayTest::FindRowsInTheLog, &DayTest::OpenTheBackup,
        &DayTest::OperatorIsRefused, &DayTest::Quit});
}

// As the program's main function does; the steps run in its event loop, and the last one ends that.
void DayTest::Work(std::initializer_list<Step> steps)
{
    // Tells software that honours the variable to use no proxy for any host. It is set before the
    // start-up, so that the client's connections find it in place.
    qputenv("NO_PROXY", "*");
    QVERIFY(RunStartUp());
    QCOMPARE(SignedIn(), "chief");
    QCOMPARE(ProgramLog("Failed."), QStringList());
    QVERIFY(!ProgramLog("InitStreamServer Success.").isEmpty());
    // Fires once Run() below processes events. The captures by reference hold because this
    // function does not return before the loop has ended.
    QTimer::singleShot(0, this, [&] {
        for (const Step step : steps) {
            (this->*step)();
            // A failed check leaves just the step it stands in. Without this look at the result
            // the remaining steps would go on without their groundwork and bury the first failure.
            if (QTest::currentTestFailed())
                FailAtOnce("The day ends early. Last told: " + TakeNotice());
            // Drops what the step left unread, so that the next one does not take an old notice
            // for its own.
            TakeNotices();
        }
    });
    QCOMPARE(Application().Run(), 0);
}

void DayTest::FollowTheGuide()
{
    bool isComplete = false;
    InDialog<CGuideDlg>([&](CGuideDlg& guide) {
        Click(guide, "pLinkBtn");
        AddDevice(guide);
        Click(guide, "pNextBtn");
        ImportCameras(guide);
        Click(guide, "pNextBtn");
        SetRecordSchedule(guide);
        Click(guide, "pStatusBtn");
        // Reached after the last click in the guide. The flag lives in this function, which the
        // wait below keeps alive until then.
        isComplete = true;
    });
    AWAIT(isComplete); // it opens by itself
}

void DayTest::AddDevice(CGuideDlg& guide)
{
    InDialog([](QWidget& dialog) {
        Type(dialog, "m_pLineEditDevName", "Gatehouse");
        Type(dialog, "m_pIpLEdit", "192.168.10.11");
        Type(dialog, "m_pPasswordLEdit", "harbour12");
        Confirm(dialog);
    });
    // Visibility is part of the search because a hidden button with the same text would be no use:
    // ClickOn() would fail on it.
    ClickOn(FindWhere<QPushButton>(guide, "Add Device",
        [](const QPushButton& button) { return button.isVisible() && button.text() == "Add Device"; }));
    // Several tables may bear this name, so the visible one is asked. The wait is for "Online",
    // not for the mere row: the cameras can be imported only from a device that is connected.
    AWAIT(std::ranges::any_of(guide.findChildren<QTreeView*>("m_pTableView"),
        [](const QTreeView* devices) { return devices->isVisible() && FindRow(*devices, "Online", 3).isValid(); }));
}

void DayTest::ImportCameras(CGuideDlg& guide)
{
    InDialog([](QWidget& dialog) {
        ClickOn(FindWhere<QToolButton>(dialog, "Import to Group",
            [](const QToolButton& button) { return button.toolTip() == "Import to Group"; }));
        // Waits inside the dialog, so that the import is over before the guide is looked at again.
        QVERIFY(AwaitNotice("Import succeed!"));
    });
    Click(guide, "m_pBtnImport");
    // Camera names are made of the device name from AddDevice(), an underscore and the camera's
    // own name. All later steps use them in this form.
    AWAIT(FindRow(Find<QTreeView>(guide, "m_pCameraTableView"), "Gatehouse_Barrier").isValid());
}

void DayTest::SetRecordSchedule(CGuideDlg& guide)
{
    auto& page = Find<CRecordSchedule>(guide, nullptr);
    ChooseCamera(page, "Gatehouse_Car Park");
    // Were the schedule already the chosen one, neither the saving here nor the check on the next
    // morning would prove anything.
    QVERIFY(Find<QComboBox>(page, "m_pComboBoxRecordSchedule").currentText() != Schedule);
    Pick(Find<QComboBox>(page, "m_pComboBoxRecordSchedule"), Schedule);
    Click(page, "m_pBtnSave");
    QCOMPARE(TakeNotice(), SaveDone);
}

void DayTest::SetUpMail()
{
    InDialog([this](QWidget& options) {
        auto& pages = Find<QListWidget>(options, "m_pListWidget");
        // The mail settings are taken to be the last entry of the list; a page added behind them
        // would break this step.
        pages.setCurrentRow(pages.count() - 1);
        Type(options, "m_pEditSmtpServer", "127.0.0.1");
        Type(options, "m_pEditSmtpPort", QString::number(m_mailServer.Port()));
        Type(options, "m_pEditEmailFrom", "desk@site.test");
        Type(options, "m_pEditEmailTo1", "ann@site.test");
        Click(options, "m_pSaveBtn");
    });
    OpenPage("System Option");
    // The options are filled in by the prepared lambda, so the step must not end before that has
    // run.
    AWAIT(DialogsToCome() == 0);
}

// When the gate's camera goes dark, the dome at the barrier is to be shown.
void DayTest::LinkCameraToVideoLoss()
{
    OpenPage("Event Management");
    Choose("Gatehouse_Gate Out");
    ChooseEvent("pageVILost");
    WaitForPage();
    auto& box = OnPage<CLinkedCameraBox>("m_pComboBox_VILost_TriggerCamera");
    box.showPopup();
    // The tree belongs to the box and is searched by type after the popup has been opened.
    auto& cameras = Find<QTreeView>(box, nullptr);
    const QModelIndex dome = FindRow(cameras, "Gatehouse_Barrier");
    // The click goes to a position in the viewport, and a row outside the view has no usable one.
    // Scrolling has to come before visualRect().
    cameras.scrollTo(dome);
    QTest::mouseClick(cameras.viewport(), Qt::LeftButton, {}, cameras.visualRect(dome).center());
    // TakeTheAlarm() looks for the effect of each of the three: the sound in the program's log,
    // the mail at the server and the preview in the panel.
    for (const char* action : {"Audio Warning", "Email Linkage", "Alarm AutoPreview"})
        TickRow("m_pTableWidget_VILost_Other", action);
    QCOMPARE(Save(), SaveDone);
}

void DayTest::TakeTheAlarm()
{
    CAlarmEvent& panel = FindPanel();
    Click(panel, "m_pVoiceBtn");
    Click(panel, "m_pAlarmAutoPreviewBtn");
    // An alarm raised before the client listens to the device would be lost, so the device itself
    // is asked whether it is guarded.
    AWAIT(Site("state Gatehouse").contains("guard on"));
    Site("alarm Gatehouse loss 2");
    // Tile() fails when there is no preview, so its existence is awaited separately.
    AWAIT(panel.findChild<CAlarmPreview*>());
    // The alarm comes from "Gate Out", but the linked camera has to be shown, and with a moving
    // picture rather than an empty tile.
    AWAIT(CameraOf(Tile()) == "Gatehouse_Barrier" && ShowsVideo(Tile()));
    // Exactly one: a sound that is started twice for one alarm is an error too.
    QCOMPARE(ProgramLog("[Sound]").filter("video_abnormal.wav").size(), 1);

    const QList<CEmailEx>& mails = CUiSingleton<CEmailManager>::Instance()->GetEmails();
    // Waits until the client takes the mail for sent; the server is finished only then, or it
    // might be cut off in the middle of the talk.
    AWAIT(!mails.isEmpty() && mails.first().Progress == CEmailEx::Sent);
    const QByteArray heard = m_mailServer.Finish().join('\n');
    QVERIFY2(heard.contains("RCPT TO:<ann@site.test>") && heard.contains("Alarm Detail: Gatehouse_Gate Out"), heard);
}

void DayTest::TurnTheCamera()
{
    // Leaves the mouse button pressed, and the camera turns for as long as it is held. The release
    // below must stop it, and both states are read from the device, not from the client's window.
    TurnRight(Tile());
    AWAIT(Site("state Gatehouse").contains("moving"));
    QTest::mouseRelease(&Tile(), Qt::LeftButton);
    AWAIT(!Site("state Gatehouse").contains("moving"));
    Entry(Tile(), CLiveViewMenuMgr::WindowPtz).trigger();
}

void DayTest::TakeSnapshotAndClip()
{
    Entry(Tile(), CLiveViewMenuMgr::Snapshot).trigger();
    Entry(Tile(), CLiveViewMenuMgr::Record).trigger();
    // Ten changes of the picture instead of a fixed time, so that the clip has content on a slow
    // machine as well.
    for (int picture = 0; picture < 10; ++picture) {
        const QImage before = Tile().grab().toImage();
        AWAIT(Tile().grab().toImage() != before);
    }
    TakeNotices();
    // The same entry that began the recording ends it. Earlier notices were dropped just before,
    // so the one with ".mp4" belongs to the finished clip.
    Entry(Tile(), CLiveViewMenuMgr::Record).trigger();
    QVERIFY(AwaitNotice(".mp4"));
}

void DayTest::PlayBack()
{
    PlayBack30s(Tile());
    AWAIT(Tile().IsInstantPlayback() && ShowsVideo(Tile()));
    const auto& playback = *Tile().findChild<SentrelPlayWindow::CBaseCameraPlaybackController*>();
    const auto first = playback.GetOSDTime();
    // Playback begins thirty seconds back, and ten of them are left for a slow start. A live
    // picture would show the present time and fail here.
    QVERIFY(first < QDateTime::currentSecsSinceEpoch() - 20);
    // The time has to move on, since a still first frame would satisfy the check before.
    AWAIT(playback.GetOSDTime() > first);
    Click(Find<CAlarmPreview>(FindPanel(), nullptr), "m_pExitBtn");
    AWAIT(!FindPanel().findChild<CAlarmPreview*>());
}

void DayTest::WriteNote()
{
    Click(FindPanel(), "m_pBtnShowHideContent");
    auto& alarms = Find<QTreeView>(FindPanel(), "m_pAlarmView");
    // The row is found by its content and the edit opened in another column of that row. The view
    // then creates a line editor among its children, which is found by type.
    alarms.edit(FindRow(alarms, "Video lost Alarm Start", CAlarmModel::Content).siblingAtColumn(CAlarmModel::Notation));
    auto& editor = Find<QLineEdit>(alarms, nullptr);
    editor.setText(Note);
    QTest::keyClick(&editor, Qt::Key_Return);
    // Looks for the note in the model, as text that merely stood in the editor would not have been
    // taken over.
    AWAIT(FindRow(alarms, Note, CAlarmModel::Notation).isValid());
}

void DayTest::FindSnapshotAndClip()
{
    const QStringList snapshots = FilesInBrowser<CSnapShotExplorer>("Open Snapshot File");
    const QStringList clips = FilesInBrowser<CVedioExplorer>("Open Video File");
    // Exactly one of each on both days, so a step that takes another snapshot or clip must change
    // these numbers.
    QCOMPARE(snapshots.size(), 1);
    QCOMPARE(clips.size(), 1);
    // Cuts the path out of a tip of several lines: from "Path: /a/b.jpg" and a further line, the
    // first cut drops all up to the marker, the second all after the line's end, and "/a/b.jpg"
    // remains.
    const auto pathOf = [](const QString& tip) { return tip.section("Path: ", 1).section('\n', 0, 0); };
    QVERIFY2(snapshots[0].contains("Barrier") && !QImage(pathOf(snapshots[0])).isNull(), qPrintable(snapshots[0]));
    // Decodes the whole clip, throws the pictures away and stops at the first error. A clip that
    // merely exists is not enough; if ffmpeg cannot be started, the result is not 0 either.
    QCOMPARE(QProcess::execute("ffmpeg", {"-v", "error", "-xerror", "-i", pathOf(clips[0]), "-f", "null", "-"}), 0);
}

void DayTest::FindRowsInTheLog()
{
    OpenPage("Log Search");
    auto& page = Find<CLocalLogWidget>(MainWindow(), nullptr);
    const qint64 now = QDateTime::currentSecsSinceEpoch();
    // An hour to either side, wide enough for the second day to find the rows of the first.
    SetRange(page, now - 3600, now + 3600);
    const QStringList expected{"chief User Login", "chief Add device", "chief Import Stream Gatehouse_Barrier",
        "chief Record Param config Gatehouse_Car Park", "chief Event Param config Gatehouse_Gate Out",
        "chief Video lost Alarm Gatehouse_Gate Out " + Note, "chief Email Send Success",
        "chief PTZ control Gatehouse_Barrier", "chief Preview Snapshot Gatehouse_Barrier",
        "chief Stop Preview Record Gatehouse_Barrier", "chief Start Playback Gatehouse_Barrier"};
    // Searches anew at each call and returns the expected rows that are still absent. Rows must
    // match as whole texts, but additional ones in the table do no harm.
    const auto missing = [&] {
        Click(page, "pSearchBtn"); // rows are written in the background
        const QStringList rows = RowTexts(page);
        QStringList absent = expected;
        absent.removeIf([&rows](const QString& row) { return rows.contains(row); });
        return absent;
    };
    QTRY_VERIFY2_WITH_TIMEOUT(missing().isEmpty(),
        qPrintable(missing().join(", ") + " is not among\n" + RowTexts(page).join('\n')), Patience);
}

void DayTest::BackUpTheLog()
{
    InDialog([](QWidget& dialog) {
        Find<QComboBox>(dialog, "pBackcBox").setEditText(InHome("backups/day.xml"));
        Confirm(dialog);
    });
    // Takes the page as FindRowsInTheLog() left it, open and with its result, and does not open it
    // itself.
    Click(Find<CLocalLogWidget>(MainWindow(), nullptr), "pBackupBtn");
    QVERIFY(TakeNotice().startsWith("Backup successful.\n"));
}

void DayTest::OpenTheBackup()
{
    auto& viewer = OpenFromMenu<LoadLogFile>("Open Log File");
    Find<CPathComboBox>(viewer, "pCBox").ChoosePath(InHome("backups/day.xml"));
    const QStringList saved = RowTexts(viewer);
    // The note has come through the file unchanged and once.
    QCOMPARE(saved.filter(Note).size(), 1);
    const QStringList found = RowTexts(Find<CLocalLogWidget>(MainWindow(), nullptr));
    // Compared in one direction only: the log has grown since the backup, so the table may hold
    // rows that the file lacks.
    for (const QString& row : saved)
        QVERIFY2(found.contains(row), qPrintable(row));
    viewer.close();
}

void DayTest::AddOperator()
{
    OpenPage("Account Management");
    InDialog([](QWidget& dialog) {
        Pick(Find<QComboBox>(dialog, "pUserType"), "Operator");
        Type(dialog, "pUserName", "otto");
        Type(dialog, "pPassword", "secret");
        Type(dialog, "pVerifyPassword", "secret");
        auto& rights = Find<QTreeView>(dialog, "m_pLeftTreeView");
        // Takes away each right that the dialog lists at the top level. OperatorIsRefused()
        // depends on that.
        for (int row = 0; row < rights.model()->rowCount(); ++row)
            TickRow(rights, rights.model()->index(row, 0).data().toString(), false);
        QTest::keyClick(&dialog, Qt::Key_Return);
    });
    Click(Find(MainWindow(), "UserMgrWidget"), "pAddBtn");
    AWAIT(FindRow(Find<QTreeView>(MainWindow(), "m_pUserTreeView"), "otto", 1).isValid());
}

void DayTest::OperatorIsRefused()
{
    ExpectSignIn("otto");
    ChooseInMenu("Switch User");
    QCOMPARE(SignedIn(), "otto");

    OpenPage("Event Management");
    Choose("Gatehouse_Gate In");
    QVERIFY(!OnPage("m_pBtnCoverSave").isEnabled());
    // Clears what the page may have told, so that the next notice read is the answer to the
    // export.
    TakeNotices();
    ChooseInMenu("Export Client Config File");
    QCOMPARE(TakeNotice(), "No Export Configuration File privilege.");
    ChooseInMenu("Exit");
    QCOMPARE(TakeNotice(), "You do not have the right to do this.");
    // The refusal must also have an effect: the client is still there.
    QVERIFY(MainWindow().isVisible());

    // Back to chief, because Quit follows on both days and the operator may not exit.
    ExpectSignIn("chief");
    ChooseInMenu("Switch User");
    QCOMPARE(SignedIn(), "chief");
}

void DayTest::FindTheSettings()
{
    const QTabBar& tabs = *MainWindow().GetDragFrame()->GetTabBar();
    QStringList titles;
    // Read before a page is opened here, since OpenPage("Record Schedule") may add a tab. The
    // order is not that of opening: on the first day the log was opened before the accounts.
    for (int tab = 0; tab < tabs.count(); ++tab)
        titles << tabs.tabText(tab);
    QCOMPARE(titles, QStringList({"Control Panel", "Event Management", "Account Management", "Log Search"}));

    AWAIT(Site("state Gatehouse").contains("guard on"));
    OpenPage("Record Schedule");
    auto& page = Find<CRecordSchedule>(MainWindow(), nullptr);
    ChooseCamera(page, "Gatehouse_Car Park");
    // This was set in the guide, yet it is read on the page, so both must work on the same stored
    // schedule.
    QCOMPARE(Find<QComboBox>(page, "m_pComboBoxRecordSchedule").currentText(), Schedule);

    OpenPage("Event Management");
    Choose("Gatehouse_Gate Out");
    ChooseEvent("pageVILost");
    WaitForPage();
    QCOMPARE(OnPage<QComboBox>("m_pComboBox_VILost_TriggerCamera").currentText(), "Gatehouse_Barrier");
    QVERIFY(RowsOf("m_pTableWidget_VILost_Other").contains("[Alarm AutoPreview]"));
}

void DayTest::Quit()
{
    // Leaving asks for confirmation, and the answer must be ready before the entry is triggered.
    // The exit also ends the event loop in which this step runs, upon which Work() checks the exit
    // code.
    AnswerYes();
    ChooseInMenu("Exit");
    QVERIFY(!MainWindow().isVisible());
}

SENTREL_CLIENT_TEST_MAIN(DayTest)
#include "DayTest.moc"
