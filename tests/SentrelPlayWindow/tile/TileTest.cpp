/*
 * Checks live tiles from the outside: it works them through menus, mouse events and direct calls,
 * while Site commands make the devices refuse, drop out, raise alarms or answer slowly.
 * initTestCase starts the client and fills in the camera IDs and the two tiles of the page, which
 * the cases then use. The results are read from three sides: what a tile shows, what the database,
 * log and folder hold, and what the site reports of its devices. Much of the work ends later than
 * the call that began it, so a case waits for a state before it goes on or compares.
 */
#include "fixtures/AwayFolder.h"
#include "fixtures/FullDisk.h"
#include "logical/Local/LocalDataManager.h"
#include "platform/common/Sqlite3DO.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/SendEmailDlg.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/toolkit/Paths.h"
#include "platform/toolkit/PrintCaptureDialog.h"
#include "SentrelPlayWindow/common/SnapshotSharing.h"
#include "SentrelPlayWindow/tile/StreamPlayToolBar.h"
#include "Tiles.h"
#include "ui/MainWindow/MainWindow.h"
#include "ui/UserManage/UserLoginDialog.h"

#include <QDrag>
#include <QElapsedTimer>
#include <QMimeData>
#include <QSignalSpy>
#include <QTextEdit>
#include <QToolButton>
#include <QTreeView>

using namespace fixtures;
using namespace sentrel;
using namespace SentrelPlayWindow;
using Menu = CLiveViewMenuMgr;
using Gestures = COnScreenPtzController;
using Types = QList<int>;

// Reads the clips of a camera from the database anew at each call. The range ends a minute ahead
// of now, so that a clip begun this very second falls into it.
static std::vector<VideoFileStruct> Clips(ID camera)
{
    std::vector<VideoFileStruct> clips;
    The<CLocalDataManager>().GetLocalFile()->QueryVideoFiles(clips, camera, 0, std::time(nullptr) + 60);
    return clips;
}

// The event names no button as its cause but has the left one held, which is how Qt reports a move
// during a drag. It is sent directly and so has been handled when this returns.
static void Move(QWidget& tile, QPointF to)
{
    QMouseEvent move(QEvent::MouseMove, to, tile.mapToGlobal(to), Qt::NoButton, Qt::LeftButton, {});
    QApplication::sendEvent(&tile, &move);
}

// Goes from start to end in a single move. The tile sees no points between, so a case that needs
// to look at the middle of a drag presses and moves by itself.
static void Drag(QWidget& tile, QPoint from, QPoint to)
{
    QTest::mousePress(&tile, Qt::LeftButton, {}, from);
    Move(tile, to);
    QTest::mouseRelease(&tile, Qt::LeftButton, {}, to);
}

// The tiles are those of the plug-in's page.
class TileTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase();

    void MenuAndLogFollowThePreview();
    void SnapshotsAreListedPrintedAndMailed();
    void EachActionAsksForItsRight();
    void ClipIsListedFromItsFirstPicture();
    void ClipWaitsForAHeldDatabase();
    void ClipWhoseFolderIsAwayIsCompletedLater();
    void FolderThatHangsHoldsNobodyUp();
    void BarStaysUnderTheMouseWhileASnapshotIsSlow();
    void BadDiskEndsTheRecording_data();
    void BadDiskEndsTheRecording();
    void EveryStateEndsCleanly_data();
    void EveryStateEndsCleanly();
    void LostStreamComesBack();
    void DeviceThatIsAwayIsWaitedFor();
    void KeyIsAskedFor();
    void GesturesHaveThePicturesOrigin();
    void TurningAlwaysStops();
    void PanelFollowsTheSelectedTile();
    void PlaybackTakesTheTileAndGivesItBack();
    void TalkEndsWithDeviceAndUser();
    void LaterTalkReplacesTheOneThatWaits();
    void TalkWaitsAWhileForTheLastDeviceToHangUp();
    void AlarmsAreMarked();
    void CycleShowsWhatTheUserMaySee();
    void TilesAreExchangedByDragging();
    void PageShowsWhatIsDoubleClicked();

private:
    // Waits up to 30 s for both the picture and the Snapshot entry, since the actions that follow
    // need a tile that is ready and not merely started. If StartPreview refuses, it returns false
    // without waiting.
    [[nodiscard]] bool Show(CStreamPlayWindow& tile, Camera camera)
    {
        return tile.StartPreview(m_cameras[camera], 0)
            && QTest::qWaitFor([&] { return ShowsVideo(tile) && Entry(tile, Menu::Snapshot).isEnabled(); }, 30000);
    }
    // Signs in an operator who has the given rights for this one camera. The account is made at
    // the first call and reused after that, and its rights are set before the sign-in.
    void SignInWith(Camera camera, const QList<int>& kinds)
    {
        std::vector<UserPermissionStruct> rights;
        for (const int kind : kinds)
            rights.push_back({kind, m_cameras[camera]});
        if (!Users().GetUserByName("Otto"))
            AddAccount("Otto", UserRole::Operator);
        User("Otto").SetPermissions(rights);
        SignIn("Otto");
    }

    // Indexed by Camera. EveryStateEndsCleanly puts in a new ID when the Dome camera was deleted
    // and added again.
    std::vector<ID> m_cameras;
    QWidget* m_page = nullptr;
    CStreamPlayWindow* m_left = nullptr;
    CStreamPlayWindow* m_right = nullptr;
};

// Runs before the other slots, as Qt Test does with this name. If the page does not have exactly
// two tiles it fails here, before the list is indexed.
void TileTest::initTestCase()
{
    m_cameras = StartClientWithCameras();
    m_page = &ShowPage("Tiles", "TilePlugin");
    const auto tiles = m_page->findChildren<CStreamPlayWindow*>();
    QCOMPARE(tiles.size(), 2);
    m_left = tiles[0];
    m_right = tiles[1];
    // Takes away the rows written by the start, so that the cases which compare whole logs find
    // just their own.
    TakeOperationLog();
}

// Takes one tile through a main stream, another camera in its place, a close by the button and a
// start that the device refuses. After each step the menu must offer what fits the state, and at
// the end the log must have a start and a stop for each preview.
void TileTest::MenuAndLogFollowThePreview()
{
    // Lists the entries which the user could choose now, that is those both visible and enabled.
    // It counts through the enumerators from StopPreview to SynchronizeTime, so the numbers
    // compared below change if an entry is put between them.
    const auto offered = [this] {
        Types types;
        for (int type = Menu::StopPreview; type <= Menu::SynchronizeTime; ++type) {
            if (Entry(*m_left, type).isEnabled() && Entry(*m_left, type).isVisible())
                types << type;
        }
        return types;
    };
    QCOMPARE(offered(), Types());
    QVERIFY(Show(*m_left, Dome));
    QTRY_COMPARE(offered(), Types({1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15}));
    QVERIFY(!Entry(*m_left, Menu::FishEye).isVisible());
    Entry(*m_left, Menu::Track).trigger();
    QCOMPARE(Entry(*m_left, Menu::Track).text(), "Disable Track");
    Entry(*m_left, Menu::Track).trigger();
    Entry(*m_left, Menu::Sound).trigger();
    AWAIT(Shows(*m_left, "m_pLabVoiceState") && Entry(*m_left, Menu::Sound).text() == "Close Sound");

    // Begins to count after the first preview, so it sees the change of camera as its first
    // signal. Closing the tile later must not add a second.
    QSignalSpy replaced(m_left, &CStreamPlayWindow::SignalPlayWindowEnableUpdateNeedChange);
    QVERIFY(m_left->StartPreview(m_cameras[All], 1));
    AWAIT(ShowsVideo(*m_left));
    // The second camera, on stream 1, offers fewer actions than Dome: 6, 8, 9, 11, 12 and 13 are
    // gone from the fifteen.
    QTRY_COMPARE(offered(), Types({1, 2, 3, 4, 5, 7, 10, 14, 15}));
    // The sound belonged to the former picture, so its mark must go when the camera is replaced.
    QVERIFY(replaced.size() == 1 && !Shows(*m_left, "m_pLabVoiceState"));
    auto& controller = *m_left->findChild<CLiveViewController*>();
    QVERIFY(controller.SetZeroChannelParam(0.5, 0.25, true) && m_left->GetZeroChannelFlagA());
    // Read through a configuration object made here and not from the controller, to see that the
    // value has arrived where others read it.
    QCOMPARE(CZeroChannelConfig(m_left->GetPreviewCamera()->GetUserID(), 100).Get().value().B, 0.25);
    QVERIFY(!m_left->OpenSound() && TakeNotice().contains("Open sound failed."));

    QEvent enter(QEvent::Enter);
    QApplication::sendEvent(m_left, &enter);
    Click(*m_left, "m_pCloseBtn");
    AWAIT(offered().isEmpty() && !ShowsVideo(*m_left) && NothingIsLeft());
    QVERIFY(replaced.size() == 1 && m_left->IsSelected());

    Site("refuse Gate 3004 call=OpenStream");
    // The start returns true although the stream is refused, because the refusal becomes known
    // only later, as a notice. The tile must then fall back to empty by itself.
    QVERIFY(m_left->StartPreview(m_cameras[Yard], 0) && AwaitNotice("Yard\nstarts preview failed.\n"));
    AWAIT(offered().isEmpty() && !m_left->IsPreview() && NothingIsLeft());
    // Three previews give three pairs, and the refused one has its pair too. Track and sound add
    // no rows.
    QCOMPARE(TypesOf(TakeOperationLog()), Types({200, 201, 200, 201, 200, 201}));
}

// Follows a snapshot to the dialog, the database and the log, then tries the limits of mailing and
// of the free space.
void TileTest::SnapshotsAreListedPrintedAndMailed()
{
    QVERIFY(Show(*m_left, Yard));
    const QString today = QDate::currentDate().toString(Qt::ISODate);
    // The check is handed over before the entry is triggered, because the trigger is what opens
    // the dialog.
    InDialog<SentrelGUIToolkit::CPrintCaptureDialog>([&](QWidget& dialog) {
        QVERIFY(dialog.findChild<QTextEdit*>()->toPlainText().startsWith("Camera Name: Yard\nCreate Time: " + today));
        Screenshot(dialog, "PrintSnapshot");
    });
    Entry(*m_left, Menu::PrintSnapshot).trigger();
    // If nothing was saved, value(0) is an empty name and the lookup below fails, where an index
    // into the empty list would abort the run.
    const std::string path = SavedFolder().filePath(Saved("*.jpg").value(0)).toStdString();
    PictureFileStruct picture;
    QVERIFY(Controller().FindPictureFileByPath(path, picture) && picture.CameraID == m_cameras[Yard]);
    // The log row of the action points at the picture by its ID, so the one can be found from the
    // other.
    QCOMPARE(TakeOperationLog().back().PictureFileID, picture.ID);

    AnswerNo("configure email");
    QVERIFY(!m_left->EmailSnapshot());
    CEmailConfig& mail = *The<CSystemManager>().GetEmailConfig();
    mail.SetSMTPAddr("127.0.0.1");
    mail.SetEmailFrom("client@site.test");
    mail.SetEmailTo("guard@site.test");
    // A file of the largest size, and without a row.
    QFile large(SavedFolder().filePath("large.bmp"));
    // Gives the open file the wanted size and mails it. The limit is 5 x 1024 x 1024 = 5242880
    // bytes: this size still passes, and one byte more is refused.
    const auto send = [&](qint64 size) {
        return large.resize(size)
            && CSnapshotSharing::Email(
                "Yard", large.fileName().toStdString(), CSnapshotSharing::FirstLine::CameraName, m_left);
    };
    QVERIFY(large.open(QIODevice::WriteOnly));
    // There is no row from which the time could be taken, and still the text must name today.
    InDialog<CSendEmailDlg>([&](QWidget& dialog) {
        const auto texts = dialog.findChildren<QTextDocument*>();
        QVERIFY(std::ranges::any_of(texts, [&](auto* text) { return text->toPlainText().contains(today); }));
    });
    QVERIFY(send(5242880));
    QVERIFY(!send(5242881) && TakeNotice().contains("less than 5M"));

    QSignalSpy shortage(&Modexa::StatusMonitor(), &CSystemStatusMonitor::SignalRecordSpaceNotEnough);
    // With a minimum of 0 nothing can be short, and with LLONG_MAX everything is. Setting the
    // second value twice must give one signal, since it tells of the change into shortage and not
    // of each check.
    for (const qint64 least : {0LL, LLONG_MAX, LLONG_MAX})
        Modexa::StatusMonitor().SetMinimumSpace(least, least);
    QCOMPARE(shortage.size(), 1);
    QVERIFY(!m_left->Snapshot() && TakeNotice() == "The disk free space is not enough.");
    // The snapshot refused for lack of space must leave no file, so the count stays at two.
    QCOMPARE(Saved("*.jpg").size(), 2);
}

// An operator who may only watch Dome tries one action after the other. Each must be refused with
// a notice, and neither the devices nor the folder may see anything of it.
void TileTest::EachActionAsksForItsRight()
{
    SignInWith(Dome, {Permission::Preview});
    QVERIFY(!m_left->StartPreview(m_cameras[Yard], 0) && TakeNotice() == "Yard No preview privilege.");
    QVERIFY(Show(*m_left, Dome));
    // What the start of the preview asked of the devices is forgotten here, so that the lists
    // compared below hold just what the refused actions did.
    Site("calls clear");
    for (const int type : {Menu::Snapshot, Menu::PrintSnapshot, Menu::EmailSnapshot, Menu::Record, Menu::Track,
             Menu::Talk, Menu::IPTalk, Menu::SynchronizeTime}) {
        // The entries can be triggered although the right is missing: the refusal comes when the
        // action is tried, not by greying the entry.
        Entry(*m_left, type).trigger();
        QVERIFY2(TakeNotice().contains("not have the right"), qPrintable(Entry(*m_left, type).text()));
    }
    TurnRight(*m_left);
    QVERIFY(TakeNotice().contains("not have the right"));
    // The press has been refused already. Its release must not complain a second time.
    QTest::mouseRelease(m_left, Qt::LeftButton, {}, {5, 5});
    QVERIFY(TakeNotice().isEmpty());
    // Boxes in this mode steer the camera too, and so need the same right as turning.
    m_left->findChild<Gestures*>()->SetMode(Gestures::Position3D, true);
    Drag(*m_left, {20, 20}, {90, 90});
    QVERIFY(TakeNotice().contains("not have the right"));
    // The four lists are joined, so one call or one file in any of them makes the comparison fail
    // and is printed with it.
    QCOMPARE(SiteCalls("Ptz") + SiteCalls("SetDVRConfig") + SiteCalls("AddDVR") + Saved("*"), QStringList());

    // Without a printer, a print is a copy of the file.
    SignInWith(Dome, {Permission::Preview, Permission::Snapshot});
    // The right to take snapshots is enough to reach the dialog but not to print from it, so the
    // refusal comes after the confirmation.
    InDialog<SentrelGUIToolkit::CPrintCaptureDialog>(Confirm);
    Entry(*m_left, Menu::PrintSnapshot).trigger();
    QVERIFY(TakeNotice().contains("not have the right"));
}

// A clip has its row while it is still being recorded, with a negative end time until it is
// complete. The user changes in between, and the log must name the one who started it and the one
// who stopped it.
void TileTest::ClipIsListedFromItsFirstPicture()
{
    QVERIFY(Show(*m_left, Yard) && m_left->StartRecord());
    AWAIT(!Clips(m_cameras[Yard]).empty());
    QVERIFY(Clips(m_cameras[Yard]).at(0).EndTime < 0);
    AddAccount("Ada", UserRole::Administrator);
    // Signing in another user who may see the camera does not end the recording.
    SignIn("Ada");
    m_left->StopRecord();
    AWAIT(Clips(m_cameras[Yard]).at(0).EndTime > 0);
    QVERIFY(QFile::exists(QString::fromStdString(Clips(m_cameras[Yard]).at(0).FilePath)));
    std::vector<OperationLogStruct> log = TakeOperationLog();
    // Rows that point to no clip have -1 here. Without them two rows remain, the start and the
    // stop of this recording.
    std::erase_if(log, [](const OperationLogStruct& row) { return row.VideoFileID == -1; });
    QCOMPARE(log.size(), 2U);
    // The start is root's and the stop is Ada's, in this order.
    QCOMPARE(log[0].UserName + log[1].UserName, "rootAda");
}

// Another connection holds the database just when a recording stops. The stop must return soon,
// and the row must be completed once the database is free.
void TileTest::ClipWaitsForAHeldDatabase()
{
    // Counted first, so that the case does not depend on clips which are there already.
    const std::size_t before = Clips(m_cameras[Yard]).size();
    QVERIFY(Show(*m_left, Yard) && m_left->StartRecord());
    AWAIT(Clips(m_cameras[Yard]).size() == before + 1);
    {
        Sqlite3DO::CDatabase other(SentrelGUIToolkit::GetTargetPathFile("Local").toStdString());
        // An exclusive transaction keeps other connections from writing. It is never committed:
        // the connection closes at the end of the block, and SQLite then rolls it back and gives
        // up the lock.
        other.Execute("BEGIN EXCLUSIVE");
        QElapsedTimer time;
        time.start();
        m_left->StopRecord();
        // Measures StopRecord alone. Waiting for the row within it would hold up the window for as
        // long as the lock lasts.
        QVERIFY(time.elapsed() < 4000);
    }
    // The newest clip is the one with the highest ID. The size awaited above makes sure that there
    // is one, as max must not be given an empty range.
    AWAIT(std::ranges::max(Clips(m_cameras[Yard]), {}, &VideoFileStruct::ID).EndTime > 0);
    const std::vector<VideoFileStruct> clips = Clips(m_cameras[Yard]);
    QCOMPARE(clips.size(), before + 1);
    QVERIFY(QFile::exists(QString::fromStdString(std::ranges::max(clips, {}, &VideoFileStruct::ID).FilePath)));
}

// The folder fails while a recording is stopped, so its clip cannot be finished. The row has to
// stay open, and the work of the next start has to complete it.
void TileTest::ClipWhoseFolderIsAwayIsCompletedLater()
{
    const std::size_t before = Clips(m_cameras[Yard]).size();
    QVERIFY(Show(*m_left, Yard) && m_left->StartRecord());
    AWAIT(Clips(m_cameras[Yard]).size() == before + 1);
    // Waits until the file has some content. While there is no file the name "none" stands in,
    // whose size is 0, and the wait goes on.
    AWAIT(QFileInfo(SavedFolder().filePath(Saved("*.mp4").value(0, "none"))).size() > 4000);
    const auto clip = [&] { return std::ranges::max(Clips(m_cameras[Yard]), {}, &VideoFileStruct::ID); };
    {
        const CAwayFolder away(SavedFolder().path().toStdString(), CAwayFolder::Fails);
        m_left->StopRecord();
        // The notice is awaited inside the block, because the folder can be reached again as soon
        // as it ends.
        QVERIFY(AwaitNotice("cannot be reached"));
    }
    QVERIFY(clip().EndTime < 0);
    QTest::qWait(1000); // the next start only completes clips that began in an earlier second
    // Does here what a start of the client does with clips left open. The object is kept to the
    // end of the case, since the clip is completed while it exists.
    const CInterruptedClips nextStart(*The<CLocalDataManager>().GetLocalLog());
    AWAIT(clip().EndTime > 0);
}

// The folder hangs until this case ends. If something waited for it, the case would not end.
void TileTest::FolderThatHangsHoldsNobodyUp()
{
    // The left tile records before the folder hangs, the right one begins afterwards, so both a
    // running recording and a new one meet the folder.
    QVERIFY(Show(*m_left, Yard) && Show(*m_right, Dome) && m_left->StartRecord());
    AWAIT(Clips(m_cameras[Yard]).size() == 1);
    TakeNotices();
    {
        const std::string folder = SavedFolder().path().toStdString();
        const CAwayFolder away(folder, CAwayFolder::Hangs);
        // The question for free space has to be answered at once, with yes, though the folder
        // itself gives no answer.
        QVERIFY(Modexa::StatusMonitor().IsRecordSpaceEnoughForPath(folder));
        QVERIFY(!m_left->Snapshot() && TakeNotice().contains("Snapshot failed."));
        m_right->StartRecord();
        Site("alarm Gate motion 1 for=60");
        // A new alarm mark and a running picture show that the window and the messages of the
        // devices still get through.
        AWAIT(Shows(*m_left, "m_pLabAlarmState") && ShowsVideo(*m_left));
        QVERIFY(AwaitNotice("The folder of the clips does not answer."));
        m_left->StopRecord();
        // Ends the right tile's preview in the midst of the snapshot asked for next, which is
        // still waiting for the folder half a second later.
        QTimer::singleShot(500, m_right, [this] { m_right->StopPreview(true); });
        QVERIFY(!m_right->Snapshot() && TakeNotice().contains("Snapshot failed."));
    }
    // What was begun is finished once the folder answers: the clip gets its end, and two pictures
    // of Yard are in the folder, although the snapshot had been reported as failed.
    AWAIT(Clips(m_cameras[Yard]).at(0).EndTime > 0 && Saved("Yard_*.jpg").size() == 2);
    AWAIT(NothingIsLeft() || ShowsVideo(*m_left));
}

// While a snapshot waits for a slow folder, the tool bar must neither vanish nor, when it is
// switched off, appear. This is tried with the live picture and with playback.
void TileTest::BarStaysUnderTheMouseWhileASnapshotIsSlow()
{
    const QWidget& bar = *m_left->findChild<CStreamPlayToolBar*>();
    // Triggers the entry while the folder hangs. After 400 ms, within the trigger, the timer notes
    // whether the bar is visible and frees the folder, which lets the trigger return. The result
    // is true if the bar was visible both then and afterwards.
    const auto staysDuring = [&](QAction& snapshot) {
        // Held by a pointer so that the timer can end the hang before this function is left.
        auto away = std::make_unique<CAwayFolder>(SavedFolder().path().toStdString(), CAwayFolder::Hangs);
        bool stayed = false;
        QTimer::singleShot(400, this, [&] { // the wait dialog is open
            stayed = bar.isVisible();
            away.reset();
        });
        snapshot.trigger();
        return stayed && bar.isVisible();
    };
    QVERIFY(Show(*m_left, Yard));
    // Nine pixels above the lower edge, where the bar lies. The real cursor is moved, not an event
    // sent, because the bar follows where the mouse is.
    QCursor::setPos(m_left->mapToGlobal(QPoint(50, m_left->height() - 9)));
    QTRY_VERIFY(bar.isVisible());
    QVERIFY(staysDuring(Entry(*m_left, Menu::Snapshot)));
    PlayBack30s(*m_left);
    AWAIT(ShowsVideo(*m_left));
    QVERIFY(staysDuring(PlaybackEntry(*m_left, PlaybackMenu::Snapshot)));
    QCursor::setPos(m_right->mapToGlobal(QPoint(50, 50)));
    QTRY_VERIFY(!bar.isVisible());

    Rivet::The<CSystemManager>().GetSystemConfig()->SetEnableToolBar(false);
    QCursor::setPos(m_left->mapToGlobal(QPoint(50, 50)));
    // With the bar switched off, the same wait must not bring it up, even with the mouse over the
    // tile.
    QVERIFY(!staysDuring(PlaybackEntry(*m_left, PlaybackMenu::Snapshot)));
    QVERIFY(!m_left->findChild<QAbstractButton*>("m_pCloseBtn")->isVisible());
}

void TileTest::BadDiskEndsTheRecording_data()
{
    QTest::addColumn<int>("refusal"); // of a write
    QTest::addColumn<QString>("notice");
    QTest::newRow("full") << ENOSPC << "not enough for recording";
    QTest::newRow("over the quota") << EDQUOT << "not enough for recording";
    // Here 0 means that no write is refused: the disk accepts the data and then does not keep it.
    QTest::newRow("worn") << 0 << "A part of the clip may be lost. The disk does not keep";
}

// A disk that is full, over its quota or losing data must end the recording with a fitting notice,
// while the live picture goes on.
void TileTest::BadDiskEndsTheRecording()
{
    QFETCH(int, refusal);
    QFETCH(QString, notice);
    // Files of former rows would be taken for the new clip, as clipSize looks at the first name
    // and the count below expects one.
    for (const QString& former : Saved("*"))
        SavedFolder().remove(former);
    QVERIFY(Show(*m_left, Yard) && m_left->StartRecord());
    const auto clipSize = [] { return QFileInfo(SavedFolder().filePath(Saved("*.mp4").value(0, "none"))).size(); };
    // The disk turns bad in the middle of a clip that has content, not at its start.
    AWAIT(Shows(*m_left, "m_pLabRecordState") && clipSize() > 4000);
    {
        // Just one of the two is filled in, depending on the row. Both end with the block, after
        // the notice has come.
        std::optional<CFullDisk> fullDisk;
        std::optional<CAwayFolder> wornDisk;
        if (refusal != 0)
            fullDisk.emplace(0, refusal);
        else
            wornDisk.emplace(SavedFolder().path().toStdString(), CAwayFolder::Loses);
        QVERIFY(AwaitNotice(notice));
    }
    // The pattern asks for three underscores, the form of name which a finished clip has.
    AWAIT(Saved("Yard_*_*_*.mp4").size() == 1); // so it could be played
    AWAIT(!Shows(*m_left, "m_pLabRecordState") && Entry(*m_left, Menu::Record).text() == "Start Recording");
    QVERIFY(ShowsVideo(*m_left));
}

// Three states and three ends make nine rows, each named after its pair, such as "lost, camera
// deleted".
void TileTest::EveryStateEndsCleanly_data()
{
    QTest::addColumn<QString>("state");
    QTest::addColumn<QString>("end");
    for (const char* state : {"recording", "playing", "lost"}) {
        for (const char* end : {"tile deleted", "camera deleted", "right taken"})
            QTest::addRow("%s, %s", state, end) << state << end;
    }
}

// Whatever the tile is doing and however it is ended, one complete clip, its picture and the same
// two log rows must remain, and nothing may go on running.
void TileTest::EveryStateEndsCleanly()
{
    QFETCH(QString, state);
    QFETCH(QString, end);
    // The rows run one after the other on the same client. These lines undo what a former row may
    // have left: a channel that is offline, another user, files and a deleted camera.
    Site("online Gate 33");
    SignIn("root");
    SavedFolder().removeRecursively();
    if (!Groups().GetICamera(m_cameras[Dome])) {
        // A deleted camera comes back as a new one in a group named after the row. Its ID is the
        // last in the list and takes the place of the old.
        AddGroup(QTest::currentDataTag(), {Encoders().GetDevices(Device::EncodingDevice).front()->GetChannels()[Dome]});
        Settle();
        m_cameras[Dome] = CameraIDs().back();
    }
    // Stands before the tile so that it is destroyed after it, since the tile holds a pointer to
    // it.
    struct : CLiveViewControllerPlugin {
        ICamera* GetCamera(int id) override { return Groups().GetICamera(id); }
    } cameras;
    // A tile of its own and without a parent, because one of the ends deletes it. The pointer also
    // tells below whether there still is a tile to ask.
    auto tile =
        std::make_unique<CStreamPlayWindow>(Types{Menu::Snapshot, Menu::Playback}, Types{}, &cameras, nullptr, nullptr);
    tile->resize(320, 240);
    tile->show();
    const std::size_t clipsBefore = Clips(m_cameras[Dome]).size();
    QVERIFY(Show(*tile, Dome) && tile->StartRecord());
    AWAIT(!Saved("*.mp4").isEmpty());
    if (state == "playing") {
        PlayBack30s(*tile);
        AWAIT(tile->IsInstantPlayback() && ShowsVideo(*tile));
    } else if (state == "lost") {
        // The recording is under way when the channel goes, so the ends below meet a tile that has
        // lost its stream.
        Site("offline Gate 33");
        AWAIT(!tile->IsPreviewActive());
    }

    // Drops the rows of the beginning, so that what is read at the end comes mainly from the end
    // itself.
    TakeOperationLog();
    if (end == "tile deleted") {
        tile.reset();
    } else if (end == "camera deleted") {
        QVERIFY(Groups().RemoveCamera(m_cameras[Dome]) && AwaitNotice("Dome\nThe camera has been deleted."));
    } else {
        // The new user may watch Yard but not Dome, so signing in takes the picture away.
        SignInWith(Yard, {Permission::Preview});
        QVERIFY(AwaitNotice("Dome No preview privilege."));
    }
    // A deleted tile is not asked. One that still exists must have left both the live picture and
    // playback.
    AWAIT(NothingIsLeft() && (!tile || !(tile->IsPreview() || tile->IsInstantPlayback() || ShowsVideo(*tile))));
    Settle();

    const std::vector<VideoFileStruct> clips = Clips(m_cameras[Dome]);
    // Playback or a lost stream in between must not split the recording into more than one clip.
    QCOMPARE(clips.size(), clipsBefore + 1);
    const VideoFileStruct clip = std::ranges::max(clips, {}, &VideoFileStruct::ID);
    QCOMPARE(Saved("*.mp4"), QStringList(QString::fromStdString(clip.FileName)));
    // A finished name has the camera, two times of 14 digits and a number. A clip that was left
    // open would not match.
    QVERIFY(Saved("*.mp4")[0].contains(QRegularExpression(R"(Dome_\d{14}_\d{14}_\d+\.mp4$)")));
    QVERIFY(!QImage(QString::fromStdString(clip.PicturePath)).isNull());
    const std::vector<OperationLogStruct> log = TakeOperationLog();
    const auto stop = std::ranges::find(log, int(OperationLogStruct::StopPreview), &OperationLogStruct::LogType);
    // The row has to name device and group even when the camera has just been deleted.
    QVERIFY(stop != log.end() && stop->DeviceName == "Gate" && !stop->GroupName.empty());
    Types rows = TypesOf(log);
    // The recording's thread writes the row of its start, which may be among these rows or come later.
    rows.removeIf([](int type) { return type / 100 != 2 || type == OperationLogStruct::StartPreviewRecord; });
    // Sorted so that the comparison does not depend on which of the two stops was logged first.
    std::ranges::sort(rows);
    QCOMPARE(rows, Types({201, 206}));
}

// A stream is lost while the tile records and the camera turns, and has to come back by itself,
// first with one channel away and then with the whole device. The second part follows the notices
// through a loss whose reason changes.
void TileTest::LostStreamComesBack()
{
    QVERIFY(Groups().GetICamera(m_cameras[Dome]) && Show(*m_left, Dome) && m_left->StartRecord());
    m_left->SetSelected(true);
    auto& panel = *m_page->findChild<CPTZControlWnd*>();
    auto& tip = Find<QLabel>(*m_left, "m_pLiveViewEventTip");
    for (const QString what : {"Gate 33", "Gate"}) {
        // The turn is begun before the loss, so that its stop falls into the time when the device
        // cannot be reached.
        QVERIFY(panel.DoPtzControl(CPTZControlWnd::Right, false, -1, -1));
        QVERIFY(HeadShows("moving"));
        Site("offline " + what);
        QVERIFY(AwaitNotice("Dome\nGet stream failed, begin reconnect.\n"));
        // Plain text, so that a camera's name is not read as markup.
        QVERIFY(
            tip.isVisible() && tip.text().startsWith("Dome Get stream failed") && tip.textFormat() == Qt::PlainText);
        QVERIFY(!panel.IsControlEnabled());
        QVERIFY(SiteShows("moving")); // the stop cannot reach it now
        Screenshot(*m_page, "TileLost");
        emit m_left->customContextMenuRequested({5, 5}); // a menu would not return

        Site("online " + what);
        LogIn(*Encoders().GetDevices(Device::EncodingDevice).front());
        QVERIFY(AwaitNotice("Reconnect successful."));
        QVERIFY(!tip.isVisible() && ShowsVideo(*m_left) && m_left->IsRecord() && panel.IsControlEnabled());
        // The stop which could not be delivered has taken effect now, or the camera would turn on
        // without end.
        QVERIFY(!HeadShows("moving"));
    }

    // It ends only what was told of this camera.
    TakeNotices();
    // A notice from elsewhere at the same tile. The reconnect must take away its own notice and
    // leave this one.
    Modexa::Notices().ShowFailure("Shed is away", m_left);
    Site("offline Gate 33");
    AWAIT(Notices().filter("Get stream failed").size() == 1);
    // Once the channel is back the stream is refused, and later the device is away altogether. The
    // tool tip must change to the present reason each time while the tile keeps trying.
    Site("refuse Gate 3004 call=OpenStream");
    Site("online Gate 33");
    AWAIT(tip.toolTip().contains("refused"));
    Site("offline Gate");
    AWAIT(tip.toolTip().contains("not logged in"));
    Site("allow Gate");
    Site("online Gate");
    LogIn(*Encoders().GetDevices(Device::EncodingDevice).front());
    AWAIT(!Notices().filter("Reconnect successful.").isEmpty());
    QVERIFY(Notices().filter("Get stream failed").isEmpty() && Notices().contains("Shed is away"));
}

// A preview of a device that cannot be reached is accepted and waits, and nothing is logged as
// started until there is a picture. A wrong password or a camera without a device is refused
// instead.
void TileTest::DeviceThatIsAwayIsWaitedFor()
{
    QFile file(qEnvironmentVariable("SENTREL_HOME") + "/site/site.xml");
    QVERIFY(file.open(QIODevice::ReadOnly));
    const QByteArray site = file.readAll();
    // The change is made in a copy, so that the original text can be written back further down.
    // Until then the device does not tell that it can talk.
    QVERIFY(WriteSite(QByteArray(site).replace(R"(20.1" talk="1")", R"(20.1")"))); // it tells that later
    Site("reload");
    const ID vault = AddDevice("Vault").GetID();
    CCamera& quay = *ImportDevice("Pier").GetCameras().front();
    // Recordings can thus be played from the second device while the camera's own is away.
    QVERIFY(quay.SetStorageServerID(vault)); // which has it from the start
    IAbstractDevice& pier = *Encoders().FindDevice(quay.GetDeviceID(), Device::EncodingDevice);
    Site("offline Pier");
    // A user ID of -1 means not logged in.
    QTRY_COMPARE(pier.GetUserID(), -1);
    QVERIFY(m_left->StartPreview(quay.GetID(), 0) && AwaitNotice("Quay\nGet stream failed, begin reconnect.\n"));
    QVERIFY(Shows(*m_left, "m_pLiveViewEventTip"));
    QVERIFY(!TypesOf(TakeOperationLog()).contains(OperationLogStruct::StartPreview));

    PlayBack30s(*m_left);
    AWAIT(m_left->IsInstantPlayback() && ShowsVideo(*m_left));
    PlaybackEntry(*m_left, PlaybackMenu::Preview).trigger();
    // Leaving playback leads back to waiting for the live stream, not to an empty tile.
    QVERIFY(!ShowsVideo(*m_left) && Shows(*m_left, "m_pLiveViewEventTip"));
    QVERIFY(!Entry(*m_left, Menu::Talk).isVisible());
    QVERIFY(WriteSite(site));
    Site("reload");
    // Now the device logs in but refuses the stream. This too is waited out, and the picture comes
    // without a new start once the device allows it.
    Site("refuse Pier 3004 call=OpenStream");
    LogIn(pier);
    AWAIT(Find<QLabel>(*m_left, "m_pLiveViewEventTip").toolTip().contains("The device refused the request."));
    Site("allow Pier");
    AWAIT(ShowsVideo(*m_left) && m_left->IsPreviewActive());
    // The device has told of its talk channel with the login, so the entry appears without the
    // preview being started anew.
    QVERIFY(Entry(*m_left, Menu::Talk).isVisible());
    QVERIFY(TypesOf(TakeOperationLog()).contains(OperationLogStruct::StartPreview));

    // Waiting does not mend a wrong password.
    Site("password Pier other");
    pier.Logout();
    pier.Login();
    QCOMPARE(pier.WaitForLogin(), -1);
    QVERIFY(!m_left->StartPreview(quay.GetID(), 0));
    QVERIFY(AwaitNotice("starts preview failed.\nThe user name or password is wrong.") && !m_left->IsPreview());
    QVERIFY(Encoders().DeleteDevice(pier.GetID()));
    // Deleting the device leaves the camera in place with -1 for its device, and such a camera
    // cannot be started.
    AWAIT(quay.GetDeviceID() == -1);
    QVERIFY(!m_left->StartPreview(quay.GetID(), 0));
}

// Without the right key the stream runs but shows no picture. The tile says so, refuses a
// snapshot, and starts over when the key is right.
void TileTest::KeyIsAskedFor()
{
    IAbstractChannel& channel = *Encoders().GetDevices(Device::EncodingDevice).front()->GetChannels()[Safe];
    QVERIFY(m_left->StartPreview(m_cameras[Safe], 0) && AwaitNotice("stream is encrypted.  Please go to"));
    channel.SetStreamKey("wrong");
    // A wrong key gets another message than a missing one: the client's own text for that error.
    QVERIFY(m_left->StartPreview(m_cameras[Safe], 0) && AwaitNotice(Controller().GetErrorInfoByCode(1, 3007)));
    QVERIFY(Shows(*m_left, "m_pLiveViewEventTip") && !m_left->Snapshot());
    // The recording may start, but as no picture could be read its stop reports that there is
    // nothing to keep.
    QVERIFY(m_left->StartRecord());
    m_left->StopRecord();
    QVERIFY(AwaitNotice("Safe Nothing has been recorded."));

    // Once it is back, only the key is missing.
    const QString reason = Find<QLabel>(*m_left, "m_pLiveViewEventTip").text();
    Site("offline Gate 2");
    AWAIT(!m_left->IsPreviewActive());
    Site("online Gate 2");
    AWAIT(m_left->IsPreviewActive());
    QCOMPARE(Find<QLabel>(*m_left, "m_pLiveViewEventTip").text(), reason);
    channel.SetStreamKey("abc");
    QVERIFY(Show(*m_left, Safe) && !Shows(*m_left, "m_pLiveViewEventTip"));
}

// The picture does not fill the tile, so each gesture has to be counted from the picture's corner
// and in parts of its size. Zoom, zones and 3D boxes are checked with numbers.
void TileTest::GesturesHaveThePicturesOrigin()
{
    // A frame of one pixel leaves 600 x 300. At 4:3 a height of 300 gives a width of 400, so the
    // picture begins at 1 + (600 - 400) / 2 = 101.
    m_left->setFixedSize(602, 302);
    m_left->SetDisplayScale(CStreamPlayWindow::FourToThree);
    QCOMPARE(m_left->GetVideoRect(), QRect(101, 1, 400, 300));
    QVERIFY(Show(*m_left, Dome));
    const QPoint origin(101, 1);
    auto& gestures = *m_left->findChild<Gestures*>();

    QSignalSpy zooms(&gestures, &Gestures::SignalEZoomCtrl);
    Entry(*m_left, Menu::Zoom).trigger();
    // From 200 / 400 = 0.5 to 300 / 400 = 0.75 across, and from 0 to 150 / 300 = 0.5 down.
    Drag(*m_left, origin + QPoint(200, 0), origin + QPoint(300, 150));
    // Counts within the part already shown, which is 0.25 wide and 0.5 high: across from 0.5 to
    // 0.5 + 0.5 x 0.25 = 0.625, down from 0.5 x 0.5 = 0.25 to 0.7 x 0.5 = 0.35.
    Drag(*m_left, origin + QPoint(0, 150), origin + QPoint(200, 210));
    Drag(*m_left, origin + QPoint(0, 290), origin + QPoint(200, 295)); // under the tool bar
    // A drag up and to the left returns to the whole picture, sent as 1, 1, 0, 0. The drag before
    // it adds no signal, so there are three.
    Drag(*m_left, origin + QPoint(200, 200), origin + QPoint(100, 100));
    QCOMPARE(QList(zooms),
        QList<QVariantList>({{0.5f, 0.f, 0.75f, 0.5f}, {0.5f, 0.25f, 0.625f, 0.35f}, {1.f, 1.f, 0.f, 0.f}}));

    // The box is drawn while it is dragged, and goes with the mode.
    const auto showsBox = [&] {
        return m_left->grab().toImage().pixel(origin + QPoint(50, 20)) == qRgb(172, 168, 168);
    };
    QTest::mousePress(m_left, Qt::LeftButton, {}, origin + QPoint(20, 20));
    Move(*m_left, origin + QPoint(90, 90));
    QVERIFY(showsBox());
    Entry(*m_left, Menu::WindowPtz).trigger();
    QVERIFY(!showsBox() && Entry(*m_left, Menu::Zoom).text() == "Open Zoom");

    // The columns are thirds of the 400 pixels, so the zone changes between 132 and 133 and again
    // between 266 and 267. A height of 50 lies in the upper third of 300.
    for (const auto& [x, zone] : {std::pair(132, 17), {133, 10}, {266, 10}, {267, 11}}) {
        QSignalSpy moves(&gestures, &Gestures::SignalOnScreenPtzCtrl);
        QTest::mouseClick(m_left, Qt::LeftButton, {}, origin + QPoint(x, 50));
        QCOMPARE(moves.at(0)[0].toInt(), zone);
    }

    QSignalSpy boxes(&gestures, &Gestures::Signal3DPosition);
    Click(*m_page, "m_pBtn3D");
    // Begins in the middle of the picture, which gives 127 on both axes, and ends in the tile's
    // corner, far to the right of the picture. The end comes out as 254, so it is held to the
    // picture's edge.
    Drag(*m_left, origin + QPoint(200, 150), {601, 301});
    QCOMPARE(QList(boxes), QList<QVariantList>({{127, 127, 254, 254}}));
    AWAIT(SiteCalls("PtzZoomTo").size() == 1);
}

// A camera that turns while the mouse is pressed must stop however the press ends. Auto pan, which
// goes on after the release, is checked apart from that.
void TileTest::TurningAlwaysStops()
{
    // The ways in which a turn can end. The change of user stands last, because it leaves an
    // operator signed in who may not turn the camera again.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"release", [&] { QTest::mouseRelease(m_left, Qt::LeftButton, {}, {5, 5}); }},
        {"release in the centre", [&] { QTest::mouseRelease(m_left, Qt::LeftButton, {}, m_left->rect().center()); }},
        {"focus", [&] { m_right->setFocus(); }},
        {"end of the mode", [&] { Entry(*m_left, Menu::WindowPtz).trigger(); }},
        {"playback", [&] { PlayBack30s(*m_left); }},
        {"other camera", [&] { m_left->StartPreview(m_cameras[Yard], 0); }},
        {"hidden", [&] { m_left->hide(); }},
        {"other user", [&] { SignInWith(Dome, {Permission::Preview}); }},
    };
    for (const auto& [name, end] : ends) {
        // One of the ends has hidden the tile, and another has put a different camera into it, so
        // each round sets both right first.
        m_left->show();
        QVERIFY(Show(*m_left, Dome));
        Settle();
        TurnRight(*m_left);
        QVERIFY2(HeadShows("moving"), name);
        end();
        QVERIFY2(!HeadShows("moving"), name);
    }

    // Auto pan is meant to go on, and so begins only with a press in the centre.
    SignIn("root");
    // Sliding into the centre with the button held ends the turn. Neither that nor the release
    // there may count as the press that starts auto pan.
    TurnRight(*m_left);
    Move(*m_left, m_left->rect().center());
    QVERIFY(!HeadShows("moving") && !HeadShows("auto-pan"));
    QTest::mouseRelease(m_left, Qt::LeftButton, {}, m_left->rect().center());
    QVERIFY(!HeadShows("auto-pan"));
    // Without a position, mouseClick hits the centre of the widget. The first click starts auto
    // pan and the next one ends it.
    QTest::mouseClick(m_left, Qt::LeftButton);
    QVERIFY(HeadShows("auto-pan"));
    QTest::mouseClick(m_left, Qt::LeftButton);
    QVERIFY(!HeadShows("auto-pan") && !HeadShows("moving"));

    // It ends with the mode, and the next click starts it again.
    for (int round = 0; round < 2; ++round) {
        QTest::mouseClick(m_left, Qt::LeftButton);
        QVERIFY(HeadShows("auto-pan"));
        Entry(*m_left, Menu::WindowPtz).trigger();
        QVERIFY(!HeadShows("auto-pan"));
        // Switches the mode on again, so that the next click is a gesture once more.
        Entry(*m_left, Menu::WindowPtz).trigger();
    }

    // Where nothing turned, nothing is stopped: this camera would refuse it.
    QVERIFY(Show(*m_left, Yard));
    Site("calls clear");
    Entry(*m_left, Menu::WindowPtz).trigger();
    Entry(*m_left, Menu::WindowPtz).trigger();
    // The commands run through a queue. Without this wait the list could be empty merely because a
    // command had not been sent yet.
    CPTZCommandQueue::WaitUntilDone(std::chrono::seconds(30));
    QCOMPARE(SiteCalls("Ptz"), QStringList());
}

// The control panel belongs to whichever tile is selected, by a click or by the wheel, and lets go
// of a camera that is deleted.
void TileTest::PanelFollowsTheSelectedTile()
{
    auto& panel = *m_page->findChild<CPTZControlWnd*>();
    QVERIFY(Show(*m_left, Yard) && Show(*m_right, Dome));
    QVERIFY(!panel.IsControlEnabled()); // no tile is selected
    QTest::mouseClick(m_left, Qt::LeftButton);
    QVERIFY(panel.IsControlEnabled());
    QCOMPARE(panel.GetCamera(), m_left->GetPreviewCamera());

    // The wheel means the tile under it.
    Site("calls clear");
    // One notch of the wheel, which Qt counts as 120. It selects the tile as well as zooming.
    QWheelEvent wheel({9, 9}, {9, 9}, {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
    QApplication::sendEvent(m_right, &wheel);
    QVERIFY(panel.GetCamera() == m_right->GetPreviewCamera() && panel.IsControlEnabled() && !m_left->IsSelected());
    // The notch makes two calls, and afterwards the zoom has changed and the head is at rest.
    AWAIT(SiteCalls("Ptz with").size() == 2);
    QVERIFY(!HeadShows("zoom 1.0") && !HeadShows("moving"));

    QEvent enter(QEvent::Enter);
    QApplication::sendEvent(m_right, &enter);
    Screenshot(MainWindow(), "TwoTiles");
    QVERIFY(Groups().RemoveCamera(m_cameras[Dome]));
    // The panel must not keep a pointer to a camera that has been removed.
    AWAIT(!panel.GetCamera() && !panel.IsControlEnabled());
}

// Playback replaces the live picture in the same tile, with buttons of its own. Whether it is
// ended by the user, by a lost device or by a failure, the tile has to return to live.
void TileTest::PlaybackTakesTheTileAndGivesItBack()
{
    auto& bar = *m_left->findChild<CStreamPlayToolBar*>();
    // isVisibleTo asks whether a button would show if the bar did, so the list is right even while
    // the bar itself is hidden.
    const auto buttons = [&] {
        QStringList tips;
        for (const QToolButton* button : bar.findChildren<QToolButton*>()) {
            if (button->isVisibleTo(&bar))
                tips << button->toolTip();
        }
        return tips;
    };
    QVERIFY(Show(*m_left, Yard));
    const QList<QToolButton*> all = bar.findChildren<QToolButton*>();
    (*std::ranges::find(all, QString("Playback"), &QWidget::toolTip))->click();
    // The click has opened the menu of lengths and returned, so the menu can be worked with the
    // keyboard. Its first entry starts playback.
    auto* lengths = qobject_cast<QMenu*>(QApplication::activePopupWidget());
    QVERIFY(lengths);
    lengths->setActiveAction(lengths->actions().first());
    QTest::keyClick(lengths, Qt::Key_Return);
    AWAIT(ShowsVideo(*m_left) && Shows(*m_left, "m_pLabPlaybackState") && buttons().contains("Pause"));
    PlaybackEntry(*m_left, PlaybackMenu::Slow).trigger();
    QTRY_COMPARE(Find<QLabel>(*m_left, "m_pLabPlaybackSpeed").text(), "1/2x");
    QVERIFY(buttons().contains("Preview") && !buttons().contains("Playback"));

    PlaybackEntry(*m_left, PlaybackMenu::Preview).trigger();
    PlayBack30s(*m_left); // the late stop of the first does not end the second
    AWAIT(ShowsVideo(*m_left));
    QVERIFY(m_left->IsInstantPlayback());
    PlaybackEntry(*m_left, PlaybackMenu::Stop).trigger();
    AWAIT(!m_left->IsInstantPlayback() && ShowsVideo(*m_left));
    Settle();
    QCOMPARE(buttons(), QStringList({"Snapshot", "Start Recording", "Playback"}));
    QVERIFY(!Shows(*m_left, "m_pLabPlaybackState") && !Shows(*m_left, "m_pLabPlaybackSpeed"));

    PlayBack30s(*m_left);
    AWAIT(ShowsVideo(*m_left));
    Site("offline Gate");
    // The live stream is lost together with playback, so the tile returns to waiting for it.
    AWAIT(!m_left->IsInstantPlayback() && Shows(*m_left, "m_pLiveViewEventTip"));
    PlayBack30s(*m_left); // refused
    AWAIT(!m_left->IsInstantPlayback());

    Site("online Gate");
    LogIn(*Encoders().GetDevices(Device::EncodingDevice).front());
    QVERIFY(Show(*m_left, Shed));
    // Clears earlier notices, so that the failure awaited next belongs to this playback.
    TakeNotices();
    PlayBack30s(*m_left);
    QVERIFY(AwaitNotice("Playback failed!"));
    AWAIT(!m_left->IsInstantPlayback() && ShowsVideo(*m_left));
}

// A talk lasts while other pictures close. It ends when the client is locked, the user changes or
// the device is lost, and the microphone must then be off.
void TileTest::TalkEndsWithDeviceAndUser()
{
    // Both sides are asked, the device's link and the mark on the tile.
    const auto talks = [this] { return SiteShows("voice link") && Shows(*m_left, "m_pLabTalkState"); };
    const auto choose = [](const QString& entry) {
        for (QAction* action : MainWindow().findChildren<QAction*>()) {
            // Returns right after the trigger, so that a second action with the same text is not
            // triggered as well.
            if (action->text() == entry)
                return action->trigger();
        }
    };
    QVERIFY(Show(*m_left, Dome));
    Entry(*m_left, Menu::IPTalk).trigger();
    Entry(*m_left, Menu::Talk).trigger();
    // The talk replaces the IP talk on the same device, so one link is open and not two.
    QVERIFY(talks() && Site("state Gate").count("voice link") == 1);
    QCOMPARE(Entry(*m_left, Menu::Talk).text() + Entry(*m_left, Menu::IPTalk).text(), "Stop TalkingStart IP Talking");

    // The talk goes on when another picture closes.
    for (const Camera camera : {Yard, Dome}) {
        QVERIFY(Show(*m_right, camera) && m_left->IsTalking() && !m_right->IsTalking());
        m_right->StopPreview(true);
        AWAIT(!Entry(*m_right, Menu::Snapshot).isEnabled());
        QVERIFY(talks());
    }

    for (const char* entry : {"Lock", "Switch User"}) {
        // The first round has ended the talk, so the second has to start it again.
        if (!Controller().IsVoiceTalk())
            Entry(*m_left, Menu::Talk).trigger();
        // A no to the question leaves both the talk and the user as they are. With a yes the talk
        // ends, even though the dialog that follows is dismissed.
        AnswerNo("voice talk");
        choose(entry);
        QVERIFY(talks());
        AnswerYes("voice talk");
        InDialog<QDialog>([](QDialog& dialog) { dialog.done(QDialog::Rejected); });
        choose(entry);
        AWAIT(!SiteShows("voice link") && !Shows(*m_left, "m_pLabTalkState"));
    }

    // Refuses a single time, so that the same entry works when it is triggered again.
    Site("refuse Gate 3004 call=AddDVR_V30 times=1");
    Entry(*m_left, Menu::Talk).trigger();
    QVERIFY(TakeNotice().contains("voice talk failed") && !SiteShows("microphone on"));
    Entry(*m_left, Menu::Talk).trigger();
    Site("offline Gate");
    AWAIT(!Controller().IsVoiceTalk());
    QVERIFY(!SiteShows("microphone on") && !Shows(*m_left, "m_pLabTalkState"));
    // The 200 and 201 are of the previews, the 400 and 401 of the talks. Four talks began and
    // ended, among them the IP talk; the refused one has no row.
    QCOMPARE(TypesOf(TakeOperationLog()), Types({200, 400, 401, 400, 200, 201, 200, 201, 401, 400, 401, 400, 401}));
}

// A second talk is begun while the first still waits for its device. The later one has to win, and
// the first must give up without a failure notice.
void TileTest::LaterTalkReplacesTheOneThatWaits()
{
    const ID quay = ImportDevice("Pier").GetCameras().front()->GetID();
    QVERIFY(Show(*m_left, Dome) && m_right->StartPreview(quay, 0));
    AWAIT(ShowsVideo(*m_right));
    const auto pierTalks = [] { return Site("state Pier").contains("voice link"); };
    // In the first round Gate answers after 300 ms, while Pier is still being waited for. In the
    // second Gate does not answer in any useful time, and Pier does at once.
    for (const bool isFirstSilent : {false, true}) {
        Site(isFirstSilent ? "slow Gate 600000" : "slow Gate 300");
        Site(isFirstSilent ? "slow Pier 0" : "slow Pier 900");
        QTimer::singleShot(50, this, [&] { // under the first one's wait dialog
            Entry(*m_right, Menu::Talk).trigger();
            QVERIFY(pierTalks() && Shows(*m_right, "m_pLabTalkState"));
            if (!isFirstSilent)
                return;
            // The second round also ends the later talk while the first one is still waiting.
            // Taking the device offline then ends that wait.
            Entry(*m_right, Menu::Talk).trigger();
            QVERIFY(!SiteShows("microphone on"));
            Site("offline Gate");
        });
        Entry(*m_left, Menu::Talk).trigger();
        AWAIT(!SiteShows("voice link"));
        QVERIFY(!Shows(*m_left, "m_pLabTalkState") && !TakeNotice().contains("voice talk failed"));
        QCOMPARE(pierTalks(), !isFirstSilent);
        if (!isFirstSilent)
            Entry(*m_right, Menu::Talk).trigger();
        AWAIT(!pierTalks() && !SiteShows("microphone on"));
    }
}

// Before a new talk begins, the last device is given some time to close its link. One that hangs
// up after 1.5 s is waited for; one that does not is left behind.
void TileTest::TalkWaitsAWhileForTheLastDeviceToHangUp()
{
    const auto pierTalks = [] { return Site("state Pier").contains("voice link"); };
    const ID quay = ImportDevice("Pier").GetCameras().front()->GetID();
    QVERIFY(Show(*m_left, Dome) && m_right->StartPreview(quay, 0));
    AWAIT(ShowsVideo(*m_right));
    for (const bool isDead : {false, true}) {
        Site("slow Gate 0");
        Entry(*m_left, Menu::Talk).trigger();
        Site(isDead ? "slow Gate 600000" : "slow Gate 1500");
        Entry(*m_left, Menu::Talk).trigger();
        QTimer::singleShot(30000, this, [] { Site("offline Gate"); }); // else a failure would take ten minutes
        Entry(*m_right, Menu::Talk).trigger();
        QVERIFY(pierTalks());
        // The slow device has hung up by now, while the dead one still holds its link although the
        // new talk is running.
        QCOMPARE(SiteShows("voice link"), isDead);
        Entry(*m_right, Menu::Talk).trigger();
    }
    // The same dead device must not cost the waiting time again, so this talk has to stand within
    // 4 s.
    const QDeadlineTimer soon(4000);
    Entry(*m_right, Menu::Talk).trigger();
    QVERIFY(pierTalks() && !soon.hasExpired()); // it has been waited for
    Site("offline Gate");
}

// Alarms are marked on the tiles of the cameras they concern. An alarm input has no picture of its
// own, so it is linked to Shed here.
void TileTest::AlarmsAreMarked()
{
    const auto marks = [](const CStreamPlayWindow& tile) {
        return Shows(tile, "m_pLabAlarmState") ? Find<QLabel>(tile, "m_pLabAlarmState").toolTip() : QString();
    };
    const ClientLinkageParam linkage(false, false, false, false, false, m_cameras[Shed]);
    QVERIFY(Groups().GetIGroups().front()->GetIAlarmInputs().front()->SetEventParam(0, &linkage));
    QVERIFY(Show(*m_left, Yard) && Show(*m_right, Shed));
    for (const char* alarm : {"tamper 1", "loss 1", "motion 1", "input 0"})
        Site(QString("alarm Gate %1 for=60").arg(alarm));
    // The lines have a fixed order: the alarms were raised as tamper, loss and motion, and are
    // listed the other way round.
    QTRY_COMPARE(marks(*m_left), "Motion Alarm\nSignal Loss Alarm\nMask Alarm");
    QTRY_COMPARE(marks(*m_right), "Semaphore Alarm");
    QVERIFY(m_right->StartPreview(m_cameras[Yard], 0));
    // A tile that opens Yard after the alarms shows motion and loss but not the mask alarm, and
    // the mark of Shed is gone.
    QTRY_COMPARE(marks(*m_right), "Motion Alarm\nSignal Loss Alarm");
}

// A cycle leaves out cameras which the user may not see, and goes on when one of its cameras is
// deleted.
void TileTest::CycleShowsWhatTheUserMaySee()
{
    auto& controller = *m_left->findChild<CLiveViewController*>();
    const std::vector<UserPermissionStruct> rights{
        {Permission::Preview, m_cameras[Yard]}, {Permission::Preview, m_cameras[Shed]}};
    AddAccount("Otto", UserRole::Operator, rights);
    SignIn("Otto");
    QSignalSpy states(m_left, &CStreamPlayWindow::SignalUpdateSingalCycleState);
    // Dome is without a right, and 4711 is not one of the IDs in m_cameras. Yard and Shed remain.
    QVERIFY(m_left->StartCycle({{m_cameras[Yard], m_cameras[Dome], 4711, m_cameras[Shed]}, 0, 1}));
    QCOMPARE(CameraOf(*m_left), "Yard");
    QCOMPARE(m_left->GetCycleGroupID(), Groups().GetIGroups().front()->GetID());
    QVERIFY(!controller.IsInCycle(m_cameras[Dome]) && !controller.TemporaryPreview(m_cameras[Dome], 0));
    AWAIT(CameraOf(*m_left) == "Shed");
    QVERIFY(controller.PauseOrResumeCycle() && controller.IsCyclePaused() && controller.PauseOrResumeCycle());

    QVERIFY(Groups().RemoveCamera(m_cameras[Shed]));
    // The deleted camera was the one being shown, so the cycle has to move on to the one that is
    // left.
    AWAIT(controller.GetCycleCameras().size() == 1 && CameraOf(*m_left) == "Yard");
    m_left->StopPreview(true);
    AWAIT(NothingIsLeft());
    // Start, pause, resume and stop make four. The changes from camera to camera add neither
    // signals nor log rows.
    QCOMPARE(states.size(), 4);
    QCOMPARE(TypesOf(TakeOperationLog()), Types({202, 203, 208, 207}));
}

void TileTest::TilesAreExchangedByDragging()
{
    QVERIFY(Show(*m_left, Yard) && Show(*m_right, Dome));
    // Two pixels are still a click with an unsteady hand and must not start a drag.
    Drag(*m_left, {50, 50}, {52, 52});
    QVERIFY(!m_left->findChild<QDrag*>());
    QTest::mousePress(m_left, Qt::LeftButton, {}, {50, 50});
    Move(*m_left, {90, 90});
    const QDrag* drag = m_left->findChild<QDrag*>(); // without a screen it has ended at once
    QVERIFY(drag);
    // Plays the target's part by hand with the data of the real drag. The drop is sent only to a
    // tile that accepted the entering, as Qt would do it.
    const auto dropOn = [data = drag->mimeData()](CStreamPlayWindow& tile) {
        QDragEnterEvent enter({9, 9}, Qt::MoveAction, data, Qt::LeftButton, {});
        QDropEvent drop({9, 9}, Qt::MoveAction, data, Qt::LeftButton, {});
        QApplication::sendEvent(&tile, &enter);
        return enter.isAccepted() && QApplication::sendEvent(&tile, &drop);
    };
    QVERIFY(!dropOn(*m_left));
    // Another second value makes the tile refuse the same data; with the default back it accepts.
    m_right->SetWindowIndex(1, 7);
    QVERIFY(!dropOn(*m_right));
    m_right->SetWindowIndex(1);
    QVERIFY(dropOn(*m_right));
    QCOMPARE(CameraOf(*m_left) + CameraOf(*m_right), "DomeYard");
}

void TileTest::PageShowsWhatIsDoubleClicked()
{
    auto& tree = *m_page->findChild<QTreeView*>();
    // A row in a closed group has no rectangle, and the click would miss it.
    tree.expandAll();
    const QPoint row = tree.visualRect(tree.model()->index(Yard, 0, tree.model()->index(0, 0))).center();
    QTest::mouseClick(tree.viewport(), Qt::LeftButton, {}, row);
    // Follows a plain click, as with a real mouse. No tile was chosen in this case, and the camera
    // goes to the left one.
    QTest::mouseDClick(tree.viewport(), Qt::LeftButton, {}, row);
    AWAIT(ShowsVideo(*m_left));
    QCOMPARE(CameraOf(*m_left), "Yard");
}

SENTREL_CLIENT_TEST_MAIN(TileTest)
#include "TileTest.moc"
