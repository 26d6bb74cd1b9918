/*
 * Drives the system options dialog through its widgets, found by object name, and compares the
 * notices, the settings in force and what a freshly loaded store reads back. Each test opens the
 * dialog on one page, edits, saves or closes, and then looks at the effect in the rest of the
 * running client: the tile, the clock rounds, the sounds, the disk monitor or a local mail server.
 * Answers to questions and handlers for modal dialogs are set up before the click or call that
 * raises them. The expected values count on default settings at the start of a test. Writes are
 * made to fail with a database trigger, which is dropped after each test.
 */
#include "fixtures/AwayFolder.h"
#include "fixtures/FullDisk.h"
#include "fixtures/MailServer.h"
#include "logical/Local/LocalDataManager.h"
#include "platform/common/SystemDBConn.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/toolkit/PathComboBox.h"
#include "platform/toolkit/SelfDrawnButton.h"
#include "SentrelPlayWindow/tile/StreamPlayToolBar.h"
#include "SentrelPlayWindow/tile/Tiles.h"
#include "ui/Alarm/Alarms.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/SystemOption/KeyboardJoystickModel.h"
#include "ui/SystemOption/KeyboardTableDelegate.h"
#include "ui/SystemOption/SyncTimeMgr.h"
#include "ui/SystemOption/SystemOptionWidget.h"

#include <QCheckBox>
#include <QClipboard>
#include <QComboBox>
#include <QLineEdit>
#include <QListWidget>
#include <QSignalSpy>
#include <QStackedWidget>
#include <QTemporaryDir>
#include <QTimeEdit>

using namespace fixtures;
using namespace sentrel;
using SentrelGUIToolkit::CUiSingleton;
using SentrelGUIToolkit::GetTargetPathFile;
using Dialog = CSystemOptionWidget;
using Keys = Sentrel::CKeyboardJoystickModel;

static const QString SaveQuestion = "Do you want to save the modified system settings?";
// As a minimum of free space this makes any real folder count as too full, so no disk has to be
// filled for the test.
static constexpr qint64 MoreThanAnyDisk = std::numeric_limits<qint64>::max();

// The settings in force in the running client. Compare with Stored, which shows what has reached
// the store; a refused save has to leave both alone.
static CSystemConfig& Options()
{
    return *The<CSystemManager>().GetSystemConfig();
}

static CEmailConfig& Account()
{
    return *The<CSystemManager>().GetEmailConfig();
}

static CSyncTimeMgr& Clocks()
{
    return *CUiSingleton<CSyncTimeMgr>::Instance();
}

// What the next start of the program reads.
template <class Store> static std::unique_ptr<Store> Stored()
{
    // A new object knows nothing of the values set in memory, so whatever it returns after Load
    // was really written.
    auto store = std::make_unique<Store>();
    store->Load();
    return store;
}

// Makes each matching statement on the table fail, as a broken database would; RAISE(ABORT) also
// undoes what that statement had changed. The trigger has a fixed name, so only one refusal can
// stand at a time: call AcceptWrites before setting another.
static void RefuseWrites(const std::string& table, const std::string& statement = "INSERT")
{
    The<CSystemDBConn>().Execute(
        "CREATE TRIGGER Refusal BEFORE " + statement + " ON " + table + " BEGIN SELECT RAISE(ABORT, 'no'); END");
}

static void AcceptWrites()
{
    // IF EXISTS lets cleanup call this after tests that set no refusal.
    The<CSystemDBConn>().Execute("DROP TRIGGER IF EXISTS Refusal");
}

// The class is declared in a source file, so the moc output has to be included at the end of it
// for Qt Test to find the slots.
class SystemOptionTest : public QObject {
    Q_OBJECT

private slots:
    void initTestCase() { m_cameras = StartClientWithCameras(); }
    // Runs after every test and every data row, also when a failed check has returned early. That
    // is why the trigger and the variable are undone here and not at the end of the tests that set
    // them.
    void cleanup()
    {
        m_dialog.reset();
        AcceptWrites();
        // Set by the "TLS" row of TestMailUsesTheForm. The later row with a wrong certificate has
        // to start without it.
        qunsetenv("SSL_CERT_FILE");
    }

    void EveryOpeningBeginsOnGeneral();
    void GeneralOptionsAreStoredAndAct();
    void UnofferedRetentionStays();
    void TileFollowsTheOptions();
    void EditsAreNotLostUnasked();
    void KeysReachEveryPage();
    void RefusedSaveChangesNothing_data();
    void RefusedSaveChangesNothing();
    void FullDiskIsAskedAbout();
    void ThereIsAWayOutOfAHangingShare();
    void SoundsAreTriedAndUsed();
    void KeyServesOneFeature();
    void ChangedKeysAreNotLostUnasked();
    void ShortcutsCanBePressed();
    void MailFieldsAreChecked();
    void TestMailUsesTheForm_data();
    void TestMailUsesTheForm();
    void WindowLivesWhileTheServerHangs();
    void KeptDialogFollowsUserAndStores();
    void TheRightIsAskedAtTheDeed();
    void TheStoredPasswordGoesToItsServerOnly();
    void DefaultsActAtOnce();
    void ClocksAreSetAtTheirTime();
    void EachDayHasOneRound();

private:
    // The new dialog is built before the old one is destroyed by the assignment, so a test may
    // call this repeatedly without a reset.
    void Open(Dialog::Page page)
    {
        m_dialog = std::make_unique<Dialog>(nullptr, page);
        Show(*m_dialog);
    }
    // Clicks the row as a user would instead of setting it, so an unsaved edit raises its
    // question. The click goes to the viewport because visualItemRect is given in its coordinates.
    // The page may stay where it was; callers check with PageOf.
    void GoTo(int page)
    {
        auto& list = Find<QListWidget>(*m_dialog, "m_pListWidget");
        QTest::mouseClick(list.viewport(), Qt::LeftButton, {}, list.visualItemRect(list.item(page)).center());
    }
    // Reads the page that is shown, not the row that is marked in the list. It takes the dialog as
    // an argument because some tests look at one opened by the program and not at m_dialog.
    static int PageOf(const QWidget& dialog) { return Find<QStackedWidget>(dialog, "m_pStackedWidget").currentIndex(); }
    QComboBox& Box(const char* name) { return Find<QComboBox>(*m_dialog, name); }
    QLineEdit& Edit(const char* name) { return Find<QLineEdit>(*m_dialog, name); }
    void Switch(const char* name) { Find<QCheckBox>(*m_dialog, name).click(); }
    // Returns the notice raised by the click; the tests take an empty string to mean that none
    // came.
    QString Press(const char* button)
    {
        Click(*m_dialog, button);
        return TakeNotice();
    }
    QString Save() { return Press("m_pSaveBtn"); }
    // Leaves the second receiver empty and puts spaces around the third, so that a mail to both
    // proves that gaps are skipped and blanks cut off.
    void EnterAccount(int port)
    {
        Type(*m_dialog, "m_pEditSmtpServer", "127.0.0.1");
        Type(*m_dialog, "m_pEditSmtpPort", QString::number(port));
        Type(*m_dialog, "m_pEditEmailFrom", "desk@site.test");
        Type(*m_dialog, "m_pEditEmailTo1", "ann@site.test");
        Type(*m_dialog, "m_pEditEmailTo3", " bob@site.test ");
    }

    std::vector<ID> m_cameras;
    std::unique_ptr<Dialog> m_dialog;
};

void SystemOptionTest::EveryOpeningBeginsOnGeneral()
{
    MainWindow();
    // The first round ends on the Email page. The second shows that the next opening does not
    // remember it.
    for (int opening = 0; opening < 2; ++opening) {
        InDialog<Dialog>([](Dialog& dialog) {
            QCOMPARE(PageOf(dialog), Dialog::General);
            for (int page = Dialog::General; page <= Dialog::Email; ++page) {
                Find<QListWidget>(dialog, "m_pListWidget").setCurrentRow(page);
                Screenshot(dialog, QString("options-%1").arg(page));
            }
        });
        CUiSingleton<Sentrel::CMainWindowManager>::Instance()->ShowPage("SystemOption", {});
        QVERIFY(!MainWindow().findChild<Dialog*>());
    }
}

void SystemOptionTest::GeneralOptionsAreStoredAndAct()
{
    Open(Dialog::General);
    TakeOperationLog();
    Box("m_pCmbLogRemainTime").setCurrentText("A Week");
    Box("m_pCmbDisplayScale").setCurrentText("16:9");
    Box("m_pCmbPlayPerformance").setCurrentText("Shortest Delay");
    auto& network = Find<SentrelGUIToolkit::CSelfDrawnButton>(*m_dialog, "m_pRankBtnNetworkPerformance");
    // The index on screen and the stored value are different scales: the button stands at 2 here,
    // and after a click that the notice reports as a change the store holds 2.
    QCOMPARE(network.GetCurrentIndex(), 2);
    network.findChild<QAbstractButton*>()->click();
    // A click inverts the box, so the checks below depend on the defaults: automatic login goes
    // from off to on, m_pChkATMOSD from on to off. Resuming the preview is not touched and must
    // stay on.
    for (const char* box : {"m_pChkAutoLogin", "m_pChkPlaybackPriority", "m_pChkHighlightArea", "m_pChkATMOSD"})
        Switch(box);
    QCOMPARE(Save(),
        "Save successful.\nThe play performance modified, please replay the videos.\n"
        "The network performance modified, please re-preview.\nThe highlight event area is modified, please replay the "
        "video.");
    QVERIFY(SiteShows("connect time 30000 ms"));
    // One save leaves one entry in the operation log, however many options it changed.
    QCOMPARE(TypesOf(TakeOperationLog()), QList<int>{1800});
    const auto stored = Stored<CSystemConfig>();
    QCOMPARE(QList({stored->GetLogRetentionTime(), stored->GetDisplayScale(), stored->GetPlayPerformance(),
                 stored->GetNetworkPerformance(), stored->GetPlaybackPriority()}),
        QList({7, 2, 0, 2, 0}));
    QVERIFY(stored->GetEnableAutoLogin() && stored->GetEnableHighlightShow() && !stored->GetEnableATMOSD()
        && stored->GetEnableResumePreview());

    auto& log = *The<CLocalDataManager>().GetLocalLog();
    TakeSystemLog();
    // With "A Week" stored as 7 days, the entry of 6 days ago has to survive the next start and
    // the one of 9 days ago has to go, which leaves one row. User 77 keeps other entries out of
    // the count.
    for (const int days : {6, 9})
        log.AddSystemLog({.OccurTime = std::time(nullptr) - days * 24 * 3600, .UserID = 77});
    The<CLocalDataManager>().Uninit(); // all is written; the next start purges
    QVERIFY(The<CLocalDataManager>().Init());
    // Fetches the log anew on each call, because the reference taken above dates from before
    // Uninit. The count is awaited, so the purge need not be finished when Init returns.
    const auto rowsLeft = [] {
        std::vector<SystemLogStruct> rows;
        The<CLocalDataManager>().GetLocalLog()->QuerySystemLogs(rows, 0, std::time(nullptr), {77}, 10);
        return rows.size();
    };
    AWAIT(rowsLeft() == 1);
    // Nothing has been edited since the last save, so the hints about replaying and previewing
    // must not come again.
    QCOMPARE(Save(), "Save successful.");
}

// A stored number of days that the list does not offer must be shown as it is, must not count as
// an edit, and must outlast the saving of another option. A box that fell back to an offered entry
// would change the user's setting unasked.
void SystemOptionTest::UnofferedRetentionStays()
{
    for (const int days : {10, 90}) {
        Options().SetLogRetentionTime(days);
        Open(Dialog::General);
        QCOMPARE(Box("m_pCmbLogRemainTime").currentText(), QString("%1 Days").arg(days));
        GoTo(Dialog::File); // no question
        GoTo(Dialog::General);
        // Gives the save something to store, while the retention is left alone.
        Switch("m_pChkATMOSD");
        Save();
        QCOMPARE(Stored<CSystemConfig>()->GetLogRetentionTime(), days);
    }
}

void SystemOptionTest::TileFollowsTheOptions()
{
    // Gives the tile its cameras straight from the controller, so it can play without the window
    // that normally holds it.
    struct : CLiveViewControllerPlugin {
        ICamera* GetCamera(int id) override { return Controller().GetICameraByID(id); }
    } cameras;
    CStreamPlayWindow tile({CLiveViewMenuMgr::Snapshot, CLiveViewMenuMgr::Record}, {}, &cameras, nullptr, nullptr);
    tile.resize(640, 480);
    Show(tile);
    QVERIFY(tile.StartPreview(m_cameras[Yard], 0));
    // The snapshot further down needs a picture, so the test goes on only when video is shown and
    // the entry is enabled.
    AWAIT(ShowsVideo(tile) && Entry(tile, CLiveViewMenuMgr::Snapshot).isEnabled());
    // Sends a leave and then an enter event, so that the tile decides afresh on each call whether
    // to show its tool bar. sendEvent delivers at once, hence the result can be read right after
    // it.
    const auto showsToolBar = [&tile] {
        for (const QEvent::Type type : {QEvent::Leave, QEvent::Enter}) {
            QEvent event(type);
            QApplication::sendEvent(&tile, &event);
        }
        return tile.findChild<CStreamPlayToolBar*>()->isVisible();
    };
    QVERIFY(showsToolBar());

    Open(Dialog::General);
    Box("m_pCmbPictureFmt").setCurrentText("BMP");
    Switch("m_pChkEnableToolbar");
    Save();
    GoTo(Dialog::File);
    // The apostrophes and Chinese characters must get through the database as well as the file
    // system. The folders are not made here.
    const QDir clips(GetTargetPathFile("O'Neil's clips/录像"));
    const QDir pictures(GetTargetPathFile("O'Neil's pictures/图片"));
    Box("m_pCmbVideoSavePath").setCurrentText(clips.path());
    Box("m_pCmbPicSavePath").setCurrentText(QDir().relativeFilePath(pictures.path())); // stored as a whole path
    QCOMPARE(Save(), "Save successful.\nFrom now on video files are saved in the new folder.");
    QCOMPARE(Stored<CSystemConfig>()->GetPictureSavedPath(), pictures.path().toStdString());

    // The tile was opened before the save and is not reopened, so the tool bar, picture format and
    // both folders must be taken up by a running tile.
    QVERIFY(!showsToolBar());
    QVERIFY(tile.Snapshot() && tile.StartRecord());
    AWAIT(!pictures.entryList({"*.bmp"}).isEmpty() && !clips.entryList(QDir::Files).isEmpty());
}

void SystemOptionTest::EditsAreNotLostUnasked()
{
    Open(Dialog::General);
    Switch("m_pChkEnableToolbar");
    AnswerNo(SaveQuestion);
    GoTo(Dialog::Email);
    // "No" throws the edit away: the option in force is still on, and the box is checked again.
    QVERIFY(Options().GetEnableToolBar() && Find<QCheckBox>(*m_dialog, "m_pChkEnableToolbar").isChecked());

    Type(*m_dialog, "m_pEditSmtpServer", "o'mail");
    // Return in a field must not press Save. If it did, the apostrophe in the server name would
    // bring up a tip.
    QTest::keyClick(&Edit("m_pEditSmtpServer"), Qt::Key_Return);
    QVERIFY(TakeTip().isEmpty());
    // The answer is to save, but the apostrophe makes the save fail. The page must then stay, and
    // so must the dialog on Escape below; otherwise the edit would be lost after the user had
    // asked to keep it.
    AnswerYes(SaveQuestion);
    GoTo(Dialog::File);
    QCOMPARE(PageOf(*m_dialog), Dialog::Email);
    AnswerYes(SaveQuestion);
    QTest::keyClick(m_dialog.get(), Qt::Key_Escape);
    QVERIFY(m_dialog->isVisible());

    Type(*m_dialog, "m_pEditSmtpServer", "mail");
    QCOMPARE(Save(), "Save successful."); // also after the refused close
    Type(*m_dialog, "m_pEditSmtpServer", "post");
    AnswerYes(SaveQuestion);
    // A save on closing succeeds without a notice; the stored address below shows that it took
    // place.
    QCOMPARE(Press("m_pCloseBtn"), "");
    QVERIFY(!m_dialog->isVisible());
    QCOMPARE(Stored<CEmailConfig>()->GetSMTPAddr(), "post");
}

void SystemOptionTest::KeysReachEveryPage()
{
    Open(Dialog::General);
    auto& list = Find<QListWidget>(*m_dialog, "m_pListWidget");
    QCOMPARE(m_dialog->focusWidget(), &list);
    Switch("m_pChkEnableToolbar");
    // Qt's own list would jump to a matching entry on a letter and to the last row on End. With an
    // unsaved edit and no answer prepared, the page has to stay as it is.
    for (const Qt::Key key : {Qt::Key_Up, Qt::Key_E, Qt::Key_End})
        QTest::keyClick(&list, key);
    QCOMPARE(PageOf(*m_dialog), Dialog::General);

    AnswerYes(SaveQuestion);
    // The first step down uses up the prepared answer and saves the edit. The second 4 is a press
    // on the last row, which must not move on or wrap round.
    for (const int page : {1, 2, 3, 4, 4}) {
        QTest::keyClick(&list, Qt::Key_Down);
        QCOMPARE(PageOf(*m_dialog), page);
    }
    QVERIFY(!Options().GetEnableToolBar());
    QTest::keyClick(&list, Qt::Key_Up);
    QCOMPARE(PageOf(*m_dialog), Dialog::Email - 1);
    QTest::keyClick(&list, Qt::Key_Escape);
    QVERIFY(!m_dialog->isVisible());
}

void SystemOptionTest::RefusedSaveChangesNothing_data()
{
    QTest::addColumn<int>("page");
    QTest::addColumn<QByteArray>("box");
    QTest::addColumn<QString>("text"); // a folder lies in the program's
    QTest::addColumn<QString>("reason");
    const auto add = [](const char* name, int page, QByteArray box, QString text, QString reason) {
        QTest::newRow(name) << page << box << text << reason;
    };
    // 60 times 5 characters make 300, before the program's folder is put in front of a path.
    const QString tooLong = QString("deep/").repeated(60);
    add("general", Dialog::General, "m_pCmbPictureFmt", "BMP", "could not be saved");
    add("folder", Dialog::File, "m_pCmbPicSavePath", "new", "could not be saved");
    add("long folder", Dialog::File, "m_pCmbPicSavePath", tooLong, "too long");
    add("beneath a file", Dialog::File, "m_pCmbPicSavePath", "System/new", "No files can be written");
    // Linux creates no folders in /proc even for root, whereas a folder that is merely
    // write-protected would not stop a test run as root.
    add("read only", Dialog::File, "m_pCmbConfigFileSavePath", "/proc/new", "No files can be written");
    add("no folder", Dialog::File, "m_pCmbPicSavePath", "", "No files can be written");
    add("port", Dialog::KeyboardAndJoystick, "m_pCmbCOMJoystick2", "COM2", "could not be saved");
    add("long sound", Dialog::AlarmSound, "m_pCmbDveAbnormalSound", tooLong, "too long");
}

void SystemOptionTest::RefusedSaveChangesNothing()
{
    QFETCH(int, page);
    QFETCH(QByteArray, box);
    QFETCH(QString, text);
    QFETCH(QString, reason);
    // Gathers the settings that the rows try to change, to be compared as a whole after two
    // refused saves.
    const auto inForce = [] {
        return std::tuple(Options().GetSnapshotPicType(), Options().GetCOMJoystick(), Options().GetVideoSavedPath(),
            Options().GetPictureSavedPath(), Options().GetProfileSavedPath(), Options().GetMotionSoundFile());
    };
    const auto before = inForce();
    // The expected reason decides how the row is set up: only these rows need the trigger, and
    // only they must leave a line in the program log.
    const bool isDatabase = reason == "could not be saved";
    if (isDatabase)
        RefuseWrites("System");
    Open(Dialog::Page(page));
    // Good values go in beside the bad one. If a save applied its fields one after the other,
    // these would be in force although the save was refused.
    Box("m_pCmbVideoSavePath").setCurrentText(GetTargetPathFile("good"));
    Box("m_pCmbMotionSound").setCurrentText("good.wav");
    Box(box).setCurrentText(page == Dialog::File ? GetTargetPathFile(text) : text);
    // Earlier rows may have left the same line in the log, so the difference is counted and not
    // the total.
    const auto logged = [] { return ProgramLog("dbError: local param saving failed.").size(); };
    const qsizetype loggedBefore = logged();
    QVERIFY(Save().contains(reason));
    QCOMPARE(logged() - loggedBefore, isDatabase ? 1 : 0);
    // Closing with "Yes" tries the same save again. It has to fail for the same reason and keep
    // the dialog open.
    AnswerYes(SaveQuestion);
    QVERIFY(Press("m_pCloseBtn").contains(reason) && m_dialog->isVisible());
    QVERIFY(inForce() == before);
    // Trying whether a folder can be written must leave nothing behind, neither the new folder nor
    // a trial entry. The trial names begin with a dot, so they are found only with QDir::Hidden.
    QVERIFY(QDir(GetTargetPathFile(".")).entryList({"good", ".trial*"}, QDir::Dirs | QDir::Hidden).isEmpty());
}

void SystemOptionTest::FullDiskIsAskedAbout()
{
    const QString before = SavedFolder().path();
    // The first figure is the minimum for pictures, the second for videos. Here only the picture
    // folder is too full, so the question names only that one.
    Modexa::StatusMonitor().SetMinimumSpace(MoreThanAnyDisk, 1);
    Open(Dialog::File);
    Box("m_pCmbVideoSavePath").setCurrentText(GetTargetPathFile("clips"));
    Box("m_pCmbPicSavePath").setCurrentText(GetTargetPathFile("pictures"));
    AnswerNo("Picture files directory space is not enough. Do you still want to save the path(s)?");
    QCOMPARE(Save(), "");
    // "No" drops just the folder without enough space: its box and its stored path go back to the
    // old one, while the video folder from the same save is stored.
    QCOMPARE(Box("m_pCmbPicSavePath").currentText(), before);
    QCOMPARE(Stored<CSystemConfig>()->GetPictureSavedPath(), before.toStdString());
    QCOMPARE(Stored<CSystemConfig>()->GetVideoSavedPath(), GetTargetPathFile("clips").toStdString());

    // The monitor hears only of a folder that was stored. Nothing is free in /proc.
    Modexa::StatusMonitor().SetMinimumSpace(1, 1);
    Modexa::StatusMonitor().SetSnapshotPath("/proc");
    Box("m_pCmbPicSavePath").setCurrentText(GetTargetPathFile(QString("deep/").repeated(60)));
    QVERIFY(Save().contains("too long") && !Modexa::StatusMonitor().IsSnapshotSpaceEnough());

    Modexa::StatusMonitor().SetMinimumSpace(MoreThanAnyDisk, MoreThanAnyDisk);
    TakeNotices();
    Box("m_pCmbVideoSavePath").setCurrentText(GetTargetPathFile("other clips"));
    Box("m_pCmbPicSavePath").setCurrentText(GetTargetPathFile("pictures"));
    // Both folders are too full now, and a single question has to cover both.
    AnswerYes("Video files directory space is not enough. Picture files directory space is not enough. Do you");
    QVERIFY(Save().contains("Save successful.\nFrom now on"));
    Modexa::StatusMonitor().SetMinimumSpace(1, 1);
    // The monitor was still on /proc, where nothing is free, so enough space now proves that it
    // has been told of the stored folder.
    QVERIFY(Modexa::StatusMonitor().IsSnapshotSpaceEnough());
}

void SystemOptionTest::ThereIsAWayOutOfAHangingShare()
{
    const QString clips = QDir::home().filePath("share/clips"), refusal = "This folder does not answer: ";
    QVERIFY(QDir().mkpath(clips)); // who reads the home folder looks at the share, too
    Options().SetVideoSavedPath(clips.toStdString());
    // Comes after the folder is made and the setting is changed, since from here on access to the
    // share hangs. It lasts until the end of the test.
    const CAwayFolder share(QDir::home().filePath("share").toStdString(), CAwayFolder::Hangs);
    Open(Dialog::AlarmSound);
    Box("m_pCmbMotionSound").setCurrentText(clips + "/bell.wav");
    // The notice names the folder and not the sound file in it.
    QCOMPARE(Press("pBtnMotion"), refusal + clips);
    Open(Dialog::File);
    Box("m_pCmbPicSavePath").setCurrentText(clips);
    QVERIFY(Save().endsWith(refusal + clips));
    Box("m_pCmbPicSavePath").setCurrentText(SavedFolder().path());
    // The folder in the box is on the hanging share, so the file dialog has to start in the
    // program's folder instead. The handler is set before Browse, which opens the dialog.
    InDialog<QFileDialog>([](QFileDialog& dialog) {
        QCOMPARE(dialog.directory(), QDir(GetTargetPathFile(".")));
        Confirm(dialog);
    });
    dynamic_cast<SentrelGUIToolkit::CPathComboBox&>(Box("m_pCmbVideoSavePath")).Browse();
    QVERIFY(Save().startsWith("Save successful."));
}

void SystemOptionTest::SoundsAreTriedAndUsed()
{
    const ClientLinkageParam sound(true, false, false, false, false, -1);
    std::vector<Rivet::CScopedRefptr<CCamera>> cameras;
    QVERIFY(Groups().GetCameras(Groups().GetIGroups().front()->GetID(), cameras));
    cameras[Yard]->SetEventParam(ClientEvent::Motion, &sound);
    Click(FindPanel(), "m_pVoiceBtn");
    const QString bell = GetTargetPathFile("门's bell.wav");
    Open(Dialog::AlarmSound);
    Box("m_pCmbMotionSound").setCurrentText(bell);
    // The sound file is copied to this name only further down, so trying it now must report that
    // it is missing.
    QCOMPARE(Press("pBtnMotion"), "Local Parameters Settings File does not exist.");
    // The other alarm still has its default sound. Nothing can be heard in a test, so the [Sound]
    // line in the program log stands for the playing.
    QCOMPARE(Press("pBtnAlarm"), "");
    QCOMPARE(ProgramLog("[Sound]").filter("alarm_input.wav").size(), 1);

    QVERIFY(QFile::copy(GetTargetPathFile("motion.wav"), bell));
    QCOMPARE(Save(), "Save successful.");
    Site("alarm Gate motion 1");
    // The alarm plays the file chosen in the dialog without a restart.
    AWAIT(ProgramLog("[Sound]").filter(bell).size() == 1);
}

void SystemOptionTest::KeyServesOneFeature()
{
    Open(Dialog::KeyboardAndJoystick);
    auto& view = Find<QAbstractItemView>(*m_dialog, "m_pTableView");
    const auto cell = [&](const char* feature, int column) {
        return FindRow(view, feature, Keys::Feature).siblingAtColumn(column);
    };
    // Goes through the cell's own editor, as a user does. QComboBox sends activated only for a
    // choice made by the user, not for setCurrentText, so it is emitted by hand.
    const auto choose = [&](const char* feature, int column, const QString& key) {
        view.edit(cell(feature, column));
        auto& keys = dynamic_cast<QComboBox&>(*view.indexWidget(cell(feature, column)));
        keys.setCurrentText(key);
        emit keys.activated(keys.currentIndex());
    };
    QCOMPARE(view.model()->rowCount(), 42);
    QVERIFY(!dynamic_cast<Keys&>(*view.model()).IsModified());
    QVERIFY(!(cell("Snapshot", Keys::Keyboard).flags() & Qt::ItemIsEditable));
    // Ctrl + 5 belonged to Preset5 and joystick key 12 to the PTZ switch. A key serves one
    // feature, so the old owners lose theirs, as the two empty cells below show. Preset1 gives up
    // its key without another taking it.
    choose("Fast", Keys::Keyboard, "Ctrl + 5");
    choose("Preset1", Keys::Keyboard, "");
    choose("Track1", Keys::Joystick, "12");
    QCOMPARE(cell("Preset5", Keys::Keyboard).data(), "");
    QCOMPARE(cell("Preview PTZ Switch", Keys::Joystick).data(), "");

    RefuseWrites("Keyboard");
    QVERIFY(Save().contains("could not be saved"));
    // Key 9 is Ctrl + 5, and 105 is the code of Preset5: after the refused write the old owner is
    // still in force.
    QCOMPARE(The<CSystemManager>().GetKeyboardConfig()->GetCodeOfKey(9), 105);
    AcceptWrites();
    {
        // The disk is full only within this block, so the same edits can be saved right after it.
        const CFullDisk full;
        QVERIFY(Save().contains("The disk is full."));
    }
    QCOMPARE(Save(), "Save successful.");
    // Key 9 has gone from Preset5 (105) to Fast (2), key 5 of Preset1 is free (0), and joystick
    // key 19, shown as 12, now has the code of Track1 (601).
    QCOMPARE(Stored<CKeyboardConfig>()->GetCodeOfKey(9), 2);
    QCOMPARE(Stored<CKeyboardConfig>()->GetCodeOfKey(5), 0);
    QCOMPARE(Stored<CJoystickConfig>()->GetCodeOfKey(19), 601);
    GoTo(Dialog::General); // no question
}

void SystemOptionTest::ChangedKeysAreNotLostUnasked()
{
    // Keyboard and joystick keys are stored apart, so each is changed alone: either one must be
    // enough to raise the question on closing.
    for (const auto& [column, key] : {std::pair(Keys::Keyboard, "Ctrl + 5"), std::pair(Keys::Joystick, "12")}) {
        Open(Dialog::KeyboardAndJoystick);
        auto& view = Find<QAbstractItemView>(*m_dialog, "m_pTableView");
        view.model()->setData(FindRow(view, "Fast", Keys::Feature).siblingAtColumn(column), key);
        AnswerYes(SaveQuestion);
        Click(*m_dialog, "m_pCloseBtn");
    }
    QCOMPARE(Stored<CKeyboardConfig>()->GetCodeOfKey(9), 2);
    QCOMPARE(Stored<CJoystickConfig>()->GetCodeOfKey(19), 2);
}

void SystemOptionTest::ShortcutsCanBePressed()
{
    using Delegate = Sentrel::CKeyboardTableDelegate;
    // Where the text stays "before", the press must be ignored: a Shift too many, a letter that is
    // not offered, or a digit where a joystick key is wanted. Ctrl with the = key counts as plus,
    // so no Shift is needed for it.
    const struct {
        Delegate::Role role;
        Qt::Key key;
        Qt::KeyboardModifiers modifiers;
        const char* text;
    } presses[] = {
        {Delegate::TakesKeyboardKey, Qt::Key_7, Qt::ControlModifier, "Ctrl + 7"},
        {Delegate::TakesKeyboardKey, Qt::Key_Equal, Qt::ControlModifier, "Ctrl + +"},
        {Delegate::TakesKeyboardKey, Qt::Key_7, Qt::ControlModifier | Qt::ShiftModifier, "before"},
        {Delegate::TakesKeyboardKey, Qt::Key_X, Qt::ControlModifier, "before"},
        {Delegate::TakesJoystickKey, Qt::Key_PageUp, {}, "Page Up"},
        {Delegate::TakesJoystickKey, Qt::Key_7, {}, "before"},
    };
    Open(Dialog::KeyboardAndJoystick);
    auto& table = Find<QAbstractItemView>(*m_dialog, "m_pTableView");
    for (const auto& press : presses) {
        // A model with a single cell stands in for the real table. The delegate reads from the
        // role set on the cell which kind of key it takes, so no real key assignment is touched.
        QStandardItemModel cells(1, 1);
        const QModelIndex cell = cells.index(0, 0);
        cells.setItemData(cell, {{Qt::DisplayRole, "before"}, {press.role, true}});
        // The editor is a child of the table, yet the pointer may own it: deleting a child takes
        // it off its parent's list.
        const std::unique_ptr<QWidget> editor(table.itemDelegate()->createEditor(&table, {}, cell));
        QTest::keyClick(editor.get(), press.key, press.modifiers);
        QCOMPARE(editor->property("text"), press.text);
    }
}

void SystemOptionTest::MailFieldsAreChecked()
{
    const std::string longName = std::string(40, 'm') + ".test";
    Account().SetSMTPAddr(longName);
    // The second receiver has 49 characters, one more than the tip allows, so even an account that
    // was stored this way is refused on saving.
    Account().SetEmailTo("a@b;" + std::string(49, 'c'));
    Open(Dialog::Email);
    QCOMPARE(Save(), "");
    QCOMPARE(TakeTip(), "Length of Email Address must less than 48 characters.");
    // The semicolon separates receivers in the stored list and must not get into a field. The
    // typed one is dropped, the pasted text becomes "c@d", and the list is stored as "a@b;c@d;".
    QGuiApplication::clipboard()->setText("c;@d;");
    Type(*m_dialog, "m_pEditEmailTo2", ";");
    Edit("m_pEditEmailTo2").paste();
    QCOMPARE(Save(), "Save successful.");
    QCOMPARE(Stored<CEmailConfig>()->GetEmailTo(), "a@b;c@d;");
    QCOMPARE(Stored<CEmailConfig>()->GetSMTPAddr(), longName);

    const QString key(64, 'k'); // of a provider
    Switch("m_pCheckBoxServerAuth");
    Type(*m_dialog, "m_pEditPassword", key);
    QCOMPARE(Edit("m_pEditPassword").text(), key);

    // Each row holds a field, a faulty text and the beginning of the tip it must bring. The
    // largest TCP port is 65535, so 70000 is refused.
    const char* const faults[][3] = {{"m_pEditUserName", "'", "Name cannot"}, {"m_pEditPassword", "'", "Password"},
        {"m_pEditEmailFrom", "'", "Address cannot"}, {"m_pEditEmailTo1", "'", "Address cannot"},
        {"m_pEditEmailTo2", "'", "Address cannot"}, {"m_pEditEmailTo3", "'", "Address cannot"},
        {"m_pEditEmailTo3", "a@b, c@d", "Enter one e-mail address"}, {"m_pEditSmtpPort", "", "SMTP port"},
        {"m_pEditSmtpPort", "70000", "SMTP port"}};
    for (const auto& [field, text, tip] : faults) {
        const QString good = Edit(field).text();
        // setText skips the checks made while typing, so the check on saving is tested by itself.
        // The good text is put back afterwards, which leaves one fault at a time.
        Edit(field).setText(text);
        QVERIFY2(Save().isEmpty() && TakeTip().startsWith(tip), field);
        Edit(field).setText(good);
    }
}

void SystemOptionTest::TestMailUsesTheForm_data()
{
    QTest::addColumn<QString>("notice");
    for (const char* way : {"plain", "TLS"})
        QTest::newRow(way) << "Email test send successful.";
    // The second part is the expected beginning of the detail that follows the general text. It is
    // empty where only the general text is checked.
    const std::pair<const char*, const char*> faults[] = {{"wrong port", "\nFailed to connect"},
        {"wrong password", "\n550 no"}, {"TLS, wrong certificate", "\nSSL certificate"}, {"no receiver", ""}};
    for (const auto& [fault, complaint] : faults)
        QTest::newRow(fault)
            << QString("send email failed.\nThe e-mail could not be sent. Check the e-mail settings in System Option.")
                + complaint;
    // One refused receiver does not stop the mail to the others, so this is neither a success nor
    // a failure, and the notice names who went without.
    QTest::newRow("refused receiver") << "Not all receivers have got the e-mail.\nbob@site.test: 550 no";
    QTest::newRow("no sender")
        << "construct email failed.\nThe e-mail could not be put together. Check its addresses and attachments.";
}

void SystemOptionTest::TestMailUsesTheForm()
{
    QFETCH(QString, notice);
    // The name of the row steers the whole set-up below, so renaming a row changes what it tests.
    const QString way = QTest::currentDataTag();
    const bool isSecure = way.startsWith("TLS");
    const QTemporaryDir folder;
    if (isSecure)
        QVERIFY(MakeCertificate(folder.path()));
    // OpenSSL reads the certificates to trust from the file named here. The row with the wrong
    // certificate gets the same kind of server but not this variable, so its connection must fail.
    if (way == "TLS")
        qputenv("SSL_CERT_FILE", folder.filePath("cert.pem").toUtf8());
    const QByteArray refused = way == "wrong password" ? "AUTH" : way == "refused receiver" ? "RCPT TO:<bob@" : "";
    CMailServer server(isSecure ? "STARTTLS" : "AUTH PLAIN", refused, folder.path());

    Open(Dialog::Email);
    EnterAccount(way == "wrong port" ? 1 : server.Port());
    Switch(isSecure ? "m_pSslCbox" : "m_pCheckBoxServerAuth");
    Edit("m_pEditUserName").setText("desk");
    Edit("m_pEditPassword").setText("frost-42");
    if (way == "no sender")
        Edit("m_pEditEmailFrom").clear();
    if (way == "no receiver") {
        Edit("m_pEditEmailTo1").clear();
        Edit("m_pEditEmailTo3").clear();
    }
    const QString told = Press("pTestEmailBtn");
    QVERIFY2(told.startsWith(notice), qPrintable(told));
    // The test mail is sent from what stands in the form. Nothing may be taken over into the
    // account, and the password must not turn up in the log.
    QVERIFY(Account().GetSMTPAddr().empty() && ProgramLog("frost-42").isEmpty());

    const QByteArrayList heard = server.Finish();
    // With one receiver refused, the mail still goes out to the other, so its subject is heard
    // although the notice reports no success.
    QCOMPARE(heard.contains("Subject: Email Test"), notice.contains("successful") || way == "refused receiver");
    if (!notice.contains("successful"))
        return;
    QVERIFY(heard.contains("RCPT TO:<ann@site.test>") && heard.contains("RCPT TO:<bob@site.test>"));
    QCOMPARE(heard.contains("STARTTLS"), isSecure);
    // AUTH PLAIN sends a zero byte, the user, a zero byte and the password, in Base64. The length
    // 1 + 4 + 1 + 8 = 14 has to be given, because the text begins with a zero byte and would
    // otherwise be taken as empty.
    QCOMPARE(heard.contains(QByteArray("\0desk\0frost-42", 14).toBase64()), !isSecure);
    QVERIFY(heard.contains(isSecure ? "From: <desk@site.test>" : "From: \"desk\" <desk@site.test>"));
}

// The server lives on the GUI thread: it says nothing, and hangs up once it has seen the wait dialog.
void SystemOptionTest::WindowLivesWhileTheServerHangs()
{
    QTcpServer server;
    QVERIFY(server.listen(QHostAddress::LocalHost));
    Open(Dialog::Email);
    EnterAccount(server.serverPort());
    bool hasSeenIt = false;
    QTimer look;
    look.callOnTimeout([&] {
        // Both can be true only if events are still handled on this thread while the mail is being
        // sent. Hanging up then ends the wait and makes the sending fail.
        if (QApplication::activeModalWidget() && server.hasPendingConnections()) {
            hasSeenIt = true;
            server.nextPendingConnection()->abort();
        }
    });
    look.start(10);
    QVERIFY(Press("pTestEmailBtn").startsWith("send email failed.") && hasSeenIt);
}

// A peer takes it, or the whole account, while the dialog is open with edits.
void SystemOptionTest::TheRightIsAskedAtTheDeed()
{
    Account().SetSMTPAddr("post");
    AddAccount("Anna", UserRole::Administrator, {{{Permission::LocalParametersSettings, -1, -1, {}}}});
    SignIn("Anna");
    Open(Dialog::Email);
    Type(*m_dialog, "m_pEditSmtpServer", "mail");
    QVERIFY(User("Anna").SetPermissions({}));
    // The buttons were enabled when the dialog opened, so the right has to be asked for again at
    // the click. Neither may change the account.
    for (const char* button : {"m_pSaveBtn", "m_pDefaultBtn"}) {
        QCOMPARE(Press(button), "You do not have the right to do this.");
        QCOMPARE(Account().GetSMTPAddr(), "post");
    }
    Users().Logout(); // as after a deleted account
    m_dialog->close(); // without a question, which somebody else would answer
    QVERIFY(!m_dialog->isVisible());
    QCOMPARE(Account().GetSMTPAddr(), "post");
    SignIn("root");
}

void SystemOptionTest::TheStoredPasswordGoesToItsServerOnly()
{
    Account().SetSMTPAddr("post");
    Account().SetSMTPPwd("frost-42");
    Open(Dialog::Email);
    // A new port keeps the password, another server name empties the field, and typing the stored
    // name again brings it back. The last step leaves the strange server in the form for the save
    // below.
    const std::tuple<const char*, QString, QString> steps[] = {{"m_pEditSmtpPort", "2525", "frost-42"},
        {"m_pEditSmtpServer", "stranger", ""}, {"m_pEditSmtpServer", "post", "frost-42"},
        {"m_pEditSmtpServer", "stranger", ""}};
    for (const auto& [field, text, password] : steps) {
        Type(*m_dialog, field, text);
        QCOMPARE(Edit("m_pEditPassword").text(), password);
    }
    Switch("m_pCheckBoxServerAuth");
    QCOMPARE(Save(), "");
    QCOMPARE(TakeTip(), "Enter the password for this mail server.");
    // Without a login no password is needed, so the same form can now be saved.
    Switch("m_pCheckBoxServerAuth");
    QCOMPARE(Save(), "Save successful.");
}

void SystemOptionTest::KeptDialogFollowsUserAndStores()
{
    MainWindow();
    // The handler runs inside the call of ShowEMailConfigWindow below, and the checks after that
    // call see what it did.
    InDialog<Dialog>([](Dialog& dialog) {
        QCOMPARE(PageOf(dialog), Dialog::Email);
        Type(dialog, "m_pEditSmtpServer", "mail");
        AnswerYes(SaveQuestion);
        Click(dialog, "m_pCloseBtn");
    });
    Controller().ShowEMailConfigWindow();
    QCOMPARE(Account().GetSMTPAddr(), "mail");

    // Changes the account behind the dialog's back. If the next showing still held "mail",
    // pressing Save would write it over "post".
    Account().SetSMTPAddr("post");
    InDialog<Dialog>([](Dialog& dialog) { Click(dialog, "m_pSaveBtn"); });
    Controller().ShowEMailConfigWindow();
    QCOMPARE(TakeNotice(), "Save successful.");
    QCOMPARE(Account().GetSMTPAddr(), "post");

    AddAccount("Otto", UserRole::Operator, std::vector<UserPermissionStruct>());
    SignIn("Otto");
    InDialog<Dialog>([](Dialog& dialog) {
        for (const char* name : {"m_pSaveBtn", "m_pDefaultBtn", "m_pChkATMOSD", "m_pCmbPicSavePath",
                 "m_pCmbCOMJoystick2", "m_pCmbMotionSound", "m_pEditSmtpServer"})
            QVERIFY2(!Find(dialog, name).isEnabled(), name);
        const auto& keys = *Find<QAbstractItemView>(dialog, "m_pTableView").model();
        // The key table is not disabled as a whole here; its cells must refuse through their
        // flags.
        QVERIFY(!(keys.index(1, Keys::Keyboard).flags() & Qt::ItemIsEnabled));
    });
    Controller().ShowEMailConfigWindow();
    QCOMPARE(TakeNotices().size(), 1);
}

void SystemOptionTest::DefaultsActAtOnce()
{
    Account().SetSMTPAddr("mail");
    The<CSystemManager>().GetKeyboardConfig()->SetKey(9, 2);
    Open(Dialog::General);
    Find<SentrelGUIToolkit::CSelfDrawnButton>(*m_dialog, "m_pRankBtnNetworkPerformance").SetCurrentIndex(1);
    Switch("m_pChkAutoSyncTime");
    Save();
    // Going back to the defaults deletes stored rows. A delete trigger fires only where there is a
    // row to delete, which the save above has provided.
    RefuseWrites("System", "DELETE");
    // The refused reset must leave the chosen connect time of 15000 ms in force.
    QVERIFY(Press("m_pDefaultBtn").contains("could not be saved") && SiteShows("connect time 15000 ms"));
    AcceptWrites();

    Modexa::StatusMonitor().SetSnapshotPath("/proc");
    AnswerYes("From now on video files");
    Click(*m_dialog, "m_pDefaultBtn");
    QVERIFY(SiteShows("connect time 3000 ms") && Modexa::StatusMonitor().IsSnapshotSpaceEnough());
    // StartSyncTime returns true only when it was not running yet.
    QVERIFY(Clocks().StartSyncTime()); // so it had been stopped
    QVERIFY(Edit("m_pEditSmtpServer").text().isEmpty() && !Find(*m_dialog, "m_pEditSyncTime").isEnabled());
    QCOMPARE(The<CSystemManager>().GetKeyboardConfig()->GetCodeOfKey(9), 105);
    // No answer is prepared this time, so the second reset must not mention the video folder
    // again.
    Click(*m_dialog, "m_pDefaultBtn"); // the folder is the same now
}

void SystemOptionTest::ClocksAreSetAtTheirTime()
{
    QSignalSpy rounds(&Clocks(), &CSyncTimeMgr::SignalCheckOver);
    Open(Dialog::General);
    Switch("m_pChkAutoSyncTime");
    auto& time = Find<QTimeEdit>(*m_dialog, "m_pEditSyncTime");
    time.setTime({3, 4, 5});
    Save();
    QCOMPARE(Stored<CSystemConfig>()->GetSyncTime(), "03:04:05");
    // False means that it is running already, so the save has started it.
    QVERIFY(!Clocks().StartSyncTime());
    Clocks().StopSyncTime();
    SignIn("root"); // starts it, as after a restart

    TakeOperationLog();
    // Sets the time in the settings directly, one second ahead. The running clock service has to
    // notice this without being restarted.
    const auto comeSoon = [] { Options().SetSyncTime(QTime::currentTime().addSecs(1).toString().toStdString()); };
    comeSoon();
    QVERIFY(rounds.wait(Patience));
    QCOMPARE(TypesOf(TakeOperationLog()), QList<int>{OperationLogStruct::AutomaticSynchronizeTime});

    // Switched off while a device takes its time.
    Site("slow Gate 1500");
    comeSoon();
    AWAIT(SiteShows("calls waiting"));
    Switch("m_pChkAutoSyncTime");
    QCOMPARE(Save(), "Save successful.");
    // After the save no call to a device may be left waiting, and the service must have stopped,
    // which shows in that it can be started again.
    QVERIFY(!SiteShows("calls waiting") && Clocks().StartSyncTime());
}

void SystemOptionTest::EachDayHasOneRound()
{
    const auto at = [](const char* moment) { return QDateTime::fromString("2026-05-" + QString(moment), Qt::ISODate); };
    // The looks build on each other, as CDailyTime keeps what it has reported. At 00:00:03 on the
    // 2nd the round due at 23:59:59 on the 1st is still reported, and then not again, even when
    // the clock returns to the 1st. By the 6th several rounds have been missed, but only one is
    // made up.
    const std::pair<const char*, bool> looks[] = {
        {"01T23:59:58", false},
        {"02T00:00:03", true}, // late, and past midnight
        {"02T00:00:04", false},
        {"01T23:59:50", false},
        {"01T23:59:59", false}, // the clock was set back
        {"02T23:59:59", true},
        {"06T12:00:00", true},
        {"06T12:00:01", false}, // the computer has slept
    };
    CDailyTime daily(at("01T12:00:00"));
    for (const auto& [moment, hasCome] : looks)
        QVERIFY2(daily.HasCome({23, 59, 59}, at(moment)) == hasCome, moment);
}

SENTREL_CLIENT_TEST_MAIN(SystemOptionTest)
#include "SystemOptionTest.moc"
