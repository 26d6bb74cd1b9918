/*
 * Drives the snapshot and video explorers from the menu to the finished copy, print, mail or
 * playback, with files, disks, databases and shares that fail on the way. Start launches the
 * client and opens a window; a test then puts files on disk and rows into the index, searches,
 * selects with the mouse and presses a button. Answers to dialogs are prepared before the press
 * that raises them, and notices are taken after it. Some later tests work on the log, the notes
 * and the recorder directly, to check how clips cut off by a kill or an exit are listed.
 */
#include "fixtures/AwayFolder.h"
#include "fixtures/FreeSpace.h"
#include "fixtures/FullDisk.h"
#include "fixtures/MailServer.h"
#include "fixtures/NextDay.h"
#include "logical/Local/LocalDataManager.h"
#include "platform/common/Sqlite3DO.h"
#include "platform/modexa/Client.h"
#include "platform/modexa/EmailManager.h"
#include "platform/modexa/SendEmailDlg.h"
#include "platform/toolkit/ChaseDialog.h"
#include "platform/toolkit/PicLabelList.h"
#include "platform/toolkit/SnapShotDialog.h"
#include "SentrelPlayWindow/common/ClipKeeper.h"
#include "ui/FileExplorers/Explorer.h"
#include "ui/FileExplorers/MutiPrintDialog.h"
#include "ui/LocalFiles/LocalFiles.h"
#include "ui/LocalPlayer/BasePlayWnd.h"
#include "ui/Trees/TreeViewWidget.h"

#include <QCalendarWidget>
#include <QDateTimeEdit>
#include <QElapsedTimer>
#include <QFileDialog>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPrinterInfo>
#include <QPushButton>
#include <QSignalSpy>
#include <QSpinBox>
#include <QTextEdit>
#include <QTextTable>
#include <QTimer>

#include <csignal>
#include <dlfcn.h>
#include <fcntl.h>
#include <sys/stat.h>

using namespace fixtures;
using namespace SentrelGUIToolkit;
using sentrel::OperationLogStruct;

// While it lives, no file's time can be set, as in some network folders.
class CNoFileTimes {
public:
    // A single flag rather than a count, so two of these must not overlap: the first to go would
    // end the refusal for both. It is atomic because files may be copied on another thread.
    CNoFileTimes() { s_areRefused = true; }
    ~CNoFileTimes() { s_areRefused = false; }
    static inline std::atomic<bool> s_areRefused = false;
};

// Takes the place of the C library's function for the whole test program and passes calls on to it
// through RTLD_NEXT. While refused, it fails as the system would, with -1 and errno set.
extern "C" int futimens(int file, const timespec* times) noexcept
{
    static auto* const next = reinterpret_cast<decltype(&::futimens)>(dlsym(RTLD_NEXT, "futimens"));
    if (!CNoFileTimes::s_areRefused)
        return next(file, times);
    errno = EPERM;
    return -1;
}

class FileExplorersTest : public QObject {
    Q_OBJECT

    CExplorer* m_explorer = nullptr;
    const QDateTime m_noon{QDate::currentDate(), QTime(12, 0)};

    template <class Explorer = CSnapShotExplorer> void Start(const QString& entry = "Open Snapshot File")
    {
        StartClient();
        ImportDevice();
        m_explorer = &OpenFromMenu<Explorer>(entry);
        TakeOperationLog();
    }

    // Writes a real picture and its index row. The camera is a position in CameraIDs, not an ID,
    // and the row is given the bare file name, so other/a.jpg becomes a second a.jpg.
    QString AddSnapshot(const QString& name, int camera = 0) const
    {
        const QString path = InHome("shots/" + name);
        QImage picture(640, 360, QImage::Format_RGB32);
        // The name picks the hue, but the saturation is 160 for all, by which a drawn picture is
        // told from a placeholder.
        picture.fill(QColor::fromHsv(int(qHash(name) % 360), 160, 160));
        picture.save(path);
        Index().AddPictureFile(CameraIDs()[camera], QFileInfo(path).fileName().toStdString(), path.toStdString(),
            m_noon.toSecsSinceEpoch(), 0);
        return path;
    }

    CPicLabelList& Grid() const { return Find<CPicLabelList>(*m_explorer, "m_pPicList"); }

    QList<CPicThumb*> Thumbs() const
    {
        QList<CPicThumb*> thumbs;
        Grid().GetPicLabels(thumbs);
        return thumbs;
    }

    // The place counts through all pictures found, while a valid rectangle exists just for those
    // on the page shown.
    QPoint PlaceOf(int place) const { return Grid().GetPicRect(Thumbs()[place]->GetPicLsh()).center(); }

    // Through the window, so that the application knows of Ctrl.
    void Select(const QList<int>& places) const
    {
        // The first click has no modifier and so drops the former selection; the others add to it.
        // After Select({3}), Select({0, 1}) leaves two pictures selected.
        for (const int place : places) {
            QTest::mouseClick(m_explorer->windowHandle(), Qt::LeftButton,
                place == places.first() ? Qt::NoModifier : Qt::ControlModifier,
                Grid().mapTo(m_explorer, PlaceOf(place)));
        }
    }

    QStringList Selected() const
    {
        QStringList names;
        for (const CPicThumb* thumb : Thumbs()) {
            if (thumb->IsSelected())
                names << QFileInfo(thumb->GetPicPath()).baseName();
        }
        return names;
    }

    QString Press(const char* button) const
    {
        Click(*m_explorer, button);
        return TakeNotice();
    }

    QString Search(const QDateTime& start, const QDateTime& stop) const
    {
        Find<QDateTimeEdit>(*m_explorer, "m_pEditStartDateTime").setDateTime(start);
        Find<QDateTimeEdit>(*m_explorer, "m_pEditStopDateTime").setDateTime(stop);
        return Press("m_pSearchBtn");
    }

    // Hidden files count too, so a temporary copy left behind is noticed. The names come sorted,
    // and a missing folder gives an empty list.
    static QStringList FilesIn(const QString& folder) { return QDir(folder).entryList(QDir::Files | QDir::Hidden); }

private slots:
    void searchesAndTurnsPages()
    {
        Start();
        for (int number = 0; number < 40; ++number)
            AddSnapshot(QString("%1.jpg").arg(number), number % 4);
        Screenshot(*m_explorer, "ExplorerEmpty");
        Click(*m_explorer, "m_pSearchBtn");
        QCOMPARE(Thumbs().size(), 40);
        QCOMPARE(Thumbs()[0]->GetTip(),
            "Name: 0.jpg\nPath: " + InHome("shots/0.jpg")
                + "\nSize(KB):1\nCreate Time: " + m_noon.toString("yyyy-MM-dd hh:mm:ss"));
        auto& page = Find<QSpinBox>(*m_explorer, "PageNumber");
        Click(*m_explorer, "PageLast");
        // Forty pictures on three pages mean 14 to 19 to a page; that place 16 is on page 2, as
        // checked below, narrows it to 14 to 16.
        QVERIFY(page.value() == 3 && Grid().GetPicRect(Thumbs()[39]->GetPicLsh()).isValid());
        page.selectAll();
        QTest::keyClicks(&page, "2\r");
        QVERIFY(page.value() == 2 && Grid().GetPicRect(Thumbs()[16]->GetPicLsh()).isValid());

        // A month after 31 January ends on 28 February, the last day there is, so that range is
        // just allowed and one second more is not.
        const QDateTime january({2014, 1, 31}, {0, 0}), february({2014, 2, 28}, {0, 0});
        QCOMPARE(Search(february, january), "The start time should be earlier than  end time.");
        QCOMPARE(Search(january, february.addSecs(1)), "Only support the snapshot query within one month period.");
        QCOMPARE(Thumbs().size(), 40);
        QCOMPARE(Search(january, february), "");
        QVERIFY(Thumbs().isEmpty() && !page.isVisible());

        auto& tree = Find<CTreeViewWidget>(*m_explorer, "m_pGroupTreeViewWidget");
        tree.SetCurrentIndex(tree.GetModel()->index(1, 0, tree.GetCurrentIndex()));
        // Both ends belong to the range, or one of no length would find nothing. One camera of
        // four has 10 of the 40 pictures.
        Search(m_noon, m_noon);
        QCOMPARE(Thumbs().size(), 10);
        tree.SetCurrentIndex({});
        QCOMPARE(Press("m_pSearchBtn"), "No group or camera is selected.");
        m_explorer->close();
        QVERIFY(&OpenFromMenu<CSnapShotExplorer>("Open Snapshot File") == m_explorer && Thumbs().size() == 10);
    }

    void timesThatNobodyHasChangedFollowTheDay()
    {
        Start();
        auto& start = Find<QDateTimeEdit>(*m_explorer, "m_pEditStartDateTime");
        auto& stop = Find<QDateTimeEdit>(*m_explorer, "m_pEditStopDateTime");
        const QDateTime morning = start.dateTime(), evening = stop.dateTime();
        {
            // Sets the day forward while it lives and back at its end, and the fields follow both
            // ways.
            const CNextDay nextDay;
            QTRY_COMPARE(stop.dateTime(), evening.addDays(1));
            QCOMPARE(start.dateTime(), morning.addDays(1));
        }
        QTRY_COMPARE(stop.dateTime(), evening);
        QTest::mouseClick(&start, Qt::LeftButton, {}, {start.width() - 8, start.height() / 2});
        QCalendarWidget& calendar = *start.calendarWidget();
        calendar.showPreviousMonth();
        const int month = calendar.monthShown();
        {
            const CNextDay nextDay;
            // That nothing moves can't be waited for as an event, so a fixed time has to pass. An
            // open calendar must not jump away from the month being looked at.
            QTest::qWait(1500);
            QVERIFY(calendar.isVisible() && calendar.monthShown() == month);
            QTest::keyClick(&calendar, Qt::Key_Escape);
            QTRY_COMPARE(stop.dateTime(), evening.addDays(1));
        }
        QTRY_COMPARE(stop.dateTime(), evening);
        // A field set by hand stays, while the other goes on following.
        start.setDateTime(m_noon);
        {
            const CNextDay nextDay;
            QTRY_COMPARE(stop.dateTime(), evening.addDays(1));
            QCOMPARE(start.dateTime(), m_noon);
        }
        QTRY_COMPARE(stop.dateTime(), evening);
        // start is back at its first value and must stay there: a day later it would lie behind
        // stop, which stays at today's noon.
        start.setDateTime(morning);
        stop.setDateTime(m_noon);
        const CNextDay nextDay;
        QTest::qWait(1500);
        QVERIFY(start.dateTime() == morning && stop.dateTime() == m_noon);
    }

    void aHeldDatabaseIsToldAndLosesNothing()
    {
        Start();
        for (int number = 0; number < 3; ++number)
            AddSnapshot(QString("%1.jpg").arg(number), number);
        Click(*m_explorer, "m_pSearchBtn");
        QCOMPARE(Thumbs().size(), 3);
        Select({0, 1, 2});
        {
            // The exclusive transaction shuts other connections out until this object goes at the
            // end of the block.
            Sqlite3DO::CDatabase other(InHome("Local").toStdString());
            other.Execute("BEGIN EXCLUSIVE");
            QVERIFY(Press("m_pSearchBtn").contains("Another program"));
            QCOMPARE(Thumbs().size(), 3);
            QElapsedTimer time;
            time.start();
            AnswerYes();
            QVERIFY(Press("m_pBtnRemove").contains("Another program"));
            QVERIFY(time.elapsed() < 9000);
            QCOMPARE(Thumbs().size(), 3);
        }
        // A new search reads the index itself, which shows that the rows have survived and not
        // just the thumbnails.
        Click(*m_explorer, "m_pSearchBtn");
        QCOMPARE(Thumbs().size(), 3);
    }

    void isWorkedByKeyboard()
    {
        Start();
        AddSnapshot("a.jpg");
        QTest::keyClick(m_explorer->focusWidget(), Qt::Key_Return);
        QCOMPARE(Thumbs().size(), 1);
        Find(*m_explorer, "m_pBtnSave").setFocus();
        QTest::keyClick(m_explorer->focusWidget(), Qt::Key_Tab);
        QCOMPARE(m_explorer->focusWidget(), &Grid());
        for (int press = 0; press < 3; ++press) // past the pager and the search field
            QTest::keyClick(m_explorer->focusWidget(), Qt::Key_Tab);
        QCOMPARE(m_explorer->focusWidget()->objectName(), "m_pGroupView");
    }

    void opensAndRemovesSnapshots()
    {
        Start();
        for (const char* name : {"a.jpg", "b.jpg", "c.jpg", "d.jpg"})
            AddSnapshot(name);
        Click(*m_explorer, "m_pSearchBtn");
        for (const char* button : {"m_pBtnSave", "m_pBtnRemove", "m_pBtnSendEmail", "m_pPrintBtn"})
            QCOMPARE(Press(button), "Please choose a picture.");

        QFile::remove(InHome("shots/d.jpg"));
        QTest::mouseDClick(&Grid(), Qt::LeftButton, {}, PlaceOf(3));
        QCOMPARE(TakeNotice(), "Snapshot File does not exist.");
        QTest::mouseDClick(&Grid(), Qt::LeftButton, {}, PlaceOf(1));
        QCOMPARE(Find<CSnapShotDialog>(*m_explorer, nullptr).windowTitle(), "b.jpg");
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>{OperationLogStruct::PreviewSnapshotFile});
        // Opening a pipe for reading waits for a writer, so the double click below would hang if
        // the file were simply opened.
        QCOMPARE(mkfifo(qPrintable(InHome("shots/d.jpg")), 0600), 0); // nobody will ever write into it
        QTest::mouseDClick(&Grid(), Qt::LeftButton, {}, PlaceOf(3));

        Select({3});
        Select({0, 1});
        AnswerNo();
        Click(*m_explorer, "m_pBtnRemove");
        QCOMPARE(Selected(), QStringList({"a", "b"}));
        // Removing takes pictures out of the list and leaves the files. The selection moves on to
        // the next picture, c.
        AnswerYes("The files stay in " + InHome("shots"));
        Click(*m_explorer, "m_pBtnRemove");
        QCOMPARE(Selected(), QStringList{"c"});
        // Place 1 is d by now, the last one, so the selection falls back to c.
        Select({1});
        AnswerYes();
        Click(*m_explorer, "m_pBtnRemove");
        QCOMPARE(Selected(), QStringList{"c"});
        Click(*m_explorer, "m_pSearchBtn");
        QCOMPARE(Thumbs().size(), 1);
        // d.jpg is a pipe, which QDir::Files leaves out.
        QCOMPARE(FilesIn(InHome("shots/")), QStringList({"a.jpg", "b.jpg", "c.jpg"}));
    }

    // Whoever opens a file under a lease waits for 45 seconds, as on a network folder that hangs.
    void picturesThatHangHoldUpNobody()
    {
        Start();
        // The kernel tells the holder of a lease by SIGIO that somebody wants the file, and that
        // signal would end the process by default.
        std::signal(SIGIO, SIG_IGN);
        for (const QString& path : {AddSnapshot("a.jpg"), AddSnapshot("b.jpg")}) {
            // The descriptor stays open, since closing it would give up the lease.
            if (fcntl(open(qPrintable(path), O_RDWR), F_SETLEASE, F_WRLCK) != 0)
                QSKIP("This file system knows no leases.");
        }
        AddSnapshot("c.jpg");
        Click(*m_explorer, "m_pSearchBtn");
        const auto colourOf = [&](int place) { return Grid().grab().toImage().pixelColor(PlaceOf(place)); };
        // c has to be drawn while a and b still hang, so waiting for those two must not keep
        // others from loading.
        QTRY_VERIFY(colourOf(2).saturation() > 100);
        QVERIFY(colourOf(0).saturation() < 100);
    }

    void theWindowLivesWhileTheirShareHangs()
    {
        Start();
        AddSnapshot("a.jpg");
        Click(*m_explorer, "m_pSearchBtn");
        Select({0});
        const CAwayFolder share(InHome("shots").toStdString(), CAwayFolder::Hangs);
        int ticks = 0;
        QTimer clock;
        clock.callOnTimeout([&ticks] { ++ticks; });
        clock.start(100);
        // More than one tick shows that the event loop ran on while the folder was silent. The
        // exchange resets the count for the next press.
        const auto isRefused = [&] {
            return TakeNotice() == "This folder does not answer: " + InHome("shots") && std::exchange(ticks, 0) > 1;
        };
        for (const char* button : {"m_pBtnSave", "m_pBtnSendEmail", "m_pPrintBtn"}) {
            Click(*m_explorer, button);
            QVERIFY2(isRefused(), button);
        }
        QTest::mouseDClick(&Grid(), Qt::LeftButton, {}, PlaceOf(0));
        QVERIFY(isRefused());
    }

    void savesWholeFilesOrNone()
    {
        Start();
        const QString a = AddSnapshot("a.jpg"), b = AddSnapshot("b.jpg"), backup = InHome("backup/");
        const QByteArray original = ReadFile(a);
        AddSnapshot("c.jpg");
        AddSnapshot("other/a.jpg");
        Click(*m_explorer, "m_pSearchBtn");
        Select({0});
        // What follows the last dot is no picture ending, so .jpg is added instead of replacing
        // it; the renaming below would fail otherwise.
        ChooseFile(backup + "Theft 26.12.2026");
        QCOMPARE(Press("m_pBtnSave"), "Save as successed.");
        QVERIFY(QFile::rename(backup + "Theft 26.12.2026.jpg", backup + "a.jpg"));
        QCOMPARE(ReadFile(backup + "a.jpg"), original);
        QCOMPARE(QFileInfo(backup + "a.jpg").lastModified(), QFileInfo(a).lastModified());
        {
            // That a folder takes no file times must not spoil the copy itself.
            const CNoFileTimes strange;
            InDialog<QFileDialog>([&](QFileDialog& dialog) { // types a folder that isn't there yet
                Find<QLineEdit>(dialog, "fileNameEdit").setText(backup + "Case 7/a.jpg");
                Confirm(dialog);
            });
            QCOMPARE(Press("m_pBtnSave"), "Save as successed.");
        }
        QCOMPARE(ReadFile(backup + "Case 7/a.jpg"), original);
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>(2, OperationLogStruct::SnapshotFileBackup));

        QFile::link(a, InHome("link.jpg"));
        // Both names lead to the source itself. Opening it for writing would empty it before it is
        // read, so the save has to fail and leave it whole, even after a yes to overwriting.
        for (const QString& itself : {a, InHome("link.jpg")}) {
            ChooseFile(itself);
            AnswerYes("overwrite");
            QCOMPARE(Press("m_pBtnSave"), "Files:\na.jpg\nSave as failed!");
            QCOMPARE(ReadFile(a), original);
        }
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>()); // nothing has been backed up

        Select({0, 1, 2, 3});
        ChooseFile(QDir::cleanPath(backup));
        AnswerNo("overwrite");
        Click(*m_explorer, "m_pBtnSave");
        // A no to the question stops the whole save: c would have met no older file and is missing
        // too.
        QCOMPARE(FilesIn(backup), QStringList{"a.jpg"});

        // The second a has the first one's name, and b has an older copy there.
        WriteFile("backup/b.jpg", "older");
        const auto save = [&] {
            ChooseFile(QDir::cleanPath(backup));
            AnswerYes("overwrite");
            return Press("m_pBtnSave");
        };
        {
            // On a full disk the older b must survive, and no part of a new file may stay behind.
            const CFullDisk full;
            QVERIFY(save().contains("b.jpg"));
        }
        QCOMPARE(FilesIn(backup), QStringList({"a.jpg", "b.jpg"}));
        QVERIFY(ReadFile(backup + "a.jpg") == original && ReadFile(backup + "b.jpg") == "older");
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>());
        QFile::remove(b);
        // b has lost its source, and the second a would overwrite the first one from the same
        // save. The other two are saved all the same.
        QCOMPARE(save(), "Files:\nb.jpg\na.jpg\nSave as failed!");
        QCOMPARE(FilesIn(backup), QStringList({"a.jpg", "b.jpg", "c.jpg"}));
        QVERIFY(ReadFile(backup + "a.jpg") == original && ReadFile(backup + "b.jpg") == "older");
        QCOMPARE(TypesOf(TakeOperationLog()), QList<int>{OperationLogStruct::SnapshotFileBackup}); // a and c have

        const CFreeSpace little(original.size());
        ChooseFile(QDir::cleanPath(backup));
        QCOMPARE(Press("m_pBtnSave"), "Hard disk space is not enough.");
    }

    // It tells of a loss once, and of a large file's long before the end.
    void tellsWhatAWornDiskHasLost()
    {
        Start();
        const QString path = AddSnapshot("a.jpg");
        Click(*m_explorer, "m_pSearchBtn");
        Select({0});
        for (const qint64 megabytes : {1, 40}) {
            QFile::resize(path, megabytes * 1024 * 1024);
            const CAwayFolder wornDisk(InHome("backup").toStdString(), CAwayFolder::Loses);
            ChooseFile(InHome("backup/") + "a.jpg");
            QVERIFY(Press("m_pBtnSave").startsWith("Files:\na.jpg\nSave as failed! The disk does not keep"));
            QCOMPARE(FilesIn(InHome("backup/")), QStringList());
        }
    }

    void namesWhatACancelLeavesUnsaved()
    {
        Start();
        // Sixteen files of this size make 1 GiB, enough for the cancel to come before the end.
        // Resizing makes them long without writing the data.
        constexpr qint64 Size = 64 * 1024 * 1024;
        const QString backup = InHome("backup/");
        QList<int> places;
        QStringList names;
        for (int place = 0; place < 16; ++place) {
            places << place;
            // Two digits throughout, 10 to 25, so that the sorted folder listing has the order of
            // the places.
            names << QString("%1.jpg").arg(10 + place);
            QFile::resize(AddSnapshot(names.last()), Size);
        }
        Click(*m_explorer, "m_pSearchBtn");
        Select(places);
        QSignalSpy events(&Modexa::Notices(), &Modexa::CInformationMgr::SignalShowEventInfo);
        QTimer cancel;
        // Looks every millisecond for the progress dialog, since the moment it appears is not
        // known beforehand, and cancels it.
        cancel.callOnTimeout([this] {
            if (auto* chase = m_explorer->findChild<ChaseDialog*>())
                chase->GetCancelBtn()->click();
        });
        cancel.start(1);
        ChooseFile(QDir::cleanPath(backup));
        const QString notice = Press("m_pBtnSave");
        const QStringList saved = FilesIn(backup);
        QVERIFY(notice.contains("Save as failed!"));
        // How many files get through depends on timing, so the checks rest on what is found: the
        // saved names are a leading run of the list, and the notice names all that follow.
        QCOMPARE(notice.split('\n').filter(".jpg"), names.mid(saved.size()));
        QCOMPARE(events.value(0).value(0).toString(), notice);
        QCOMPARE(saved, names.first(saved.size()));
        for (const QString& name : saved)
            QCOMPARE(QFileInfo(backup + name).size(), Size);
    }

    void leavesNoHalfFileAtTheExit()
    {
        Start();
        // 4LL makes the product 64 bits wide; as int it would overflow.
        QVERIFY(QFile::resize(AddSnapshot("long.jpg"), 4LL * 1024 * 1024 * 1024));
        Click(*m_explorer, "m_pSearchBtn");
        Select({0});
        const QString backup = InHome("backup/");
        ChooseFile(backup + "long.jpg");
        QTimer end;
        end.callOnTimeout([&] {
            // Ends the client in the middle of the copying, which the progress dialog shows to be
            // under way. The check after the click then finds what the broken save has left.
            if (m_explorer->findChild<ChaseDialog*>())
                QCoreApplication::exit();
        });
        end.start(100);
        Click(*m_explorer, "m_pBtnSave");
        QCOMPARE(FilesIn(backup), QStringList());
    }

    void asksTheRightsOfEveryCamera()
    {
        Start();
        AddSnapshot("a.jpg", 0);
        AddSnapshot("b.jpg", 1);
        Click(*m_explorer, "m_pSearchBtn");
        // Otto may back up pictures of the first camera and has no right for the second.
        AddAccount("Otto", sentrel::UserRole::Operator, {{{sentrel::Permission::BackupLocalSnapshot, CameraIDs()[0]}}});
        SignIn("Otto");
        Show(*m_explorer);
        Select({0, 1});
        QVERIFY(Press("m_pBtnSave").endsWith("No backup snapshot file privilege."));
        QCOMPARE(Press("m_pBtnSendEmail"), "You do not have the right to do this.");
        InDialog<CMutiPrintDialog>(Confirm); // into a file, which is a copy too
        QVERIFY(Press("m_pPrintBtn").endsWith("No backup snapshot file privilege."));
        Select({0});
        ChooseFile(InHome("a.jpg"));
        QCOMPARE(Press("m_pBtnSave"), "Save as successed.");

        // With its camera gone, b.jpg is still refused to Otto, who had no right to it before,
        // while root may save it.
        Groups().RemoveCamera(CameraIDs()[1]);
        Settle();
        Select({1});
        QVERIFY(Press("m_pBtnSave").endsWith("No backup snapshot file privilege."));
        SignIn("root");
        Show(*m_explorer);
        ChooseFile(InHome("b.jpg"));
        QCOMPARE(Press("m_pBtnSave"), "Save as successed.");
    }

    void mailsTheSelection()
    {
        // Has to be set before the client starts, so that no proxy comes between it and the local
        // mail server.
        qputenv("NO_PROXY", "*");
        Start();
        const QStringList paths = {AddSnapshot("a.jpg"), AddSnapshot("b.jpg")};
        Click(*m_explorer, "m_pSearchBtn");
        Select({0, 1});
        // Makes the two files 5 MiB and one byte together, which is refused. One byte less,
        // exactly 5 MiB, gets as far as the question about the configuration.
        QFile::resize(paths[1], 5 * 1024 * 1024 - QFileInfo(paths[0]).size() + 1);
        QCOMPARE(Press("m_pBtnSendEmail"), "The size of file(s) should be less than 5M.");
        QFile::resize(paths[1], QFileInfo(paths[1]).size() - 1);
        AnswerNo("configuration is empty");
        Click(*m_explorer, "m_pBtnSendEmail");

        CMailServer server;
        sentrel::CEmailConfig& config = *The<sentrel::CSystemManager>().GetEmailConfig();
        config.SetSMTPAddr("127.0.0.1");
        config.SetSMTPPort(std::uint16_t(server.Port()));
        config.SetEmailFrom("client@site.test");
        config.SetEmailTo("ann@site.test");
        InDialog<CSendEmailDlg>(Confirm);
        Click(*m_explorer, "m_pBtnSendEmail");
        QTRY_VERIFY_WITH_TIMEOUT(!Notices().isEmpty(), 60000);
        // Joining without a separator lets the attachment's Base64 be compared with the unbroken
        // text that toBase64 gives.
        const QByteArray mail = server.Finish().join();
        QVERIFY(mail.contains("Subject: Snapshot"));
        for (const QString& path : paths)
            QVERIFY(mail.contains(ReadFile(path).toBase64()));
    }

    void printsWhatIsThere()
    {
        if (!QPrinterInfo::availablePrinterNames().isEmpty())
            QSKIP("With a printer no file is offered.");
        Start();
        // A blank, # and % have a meaning of their own in URLs, and the picture has to be found
        // under this name all the same.
        AddSnapshot("a #1 100%.jpg");
        AddSnapshot("no camera.jpg", 1);
        QFile::remove(AddSnapshot("gone.jpg"));
        AddSnapshot("d_20140131215900_20140201064711829.jpg", 2); // of a playback
        Click(*m_explorer, "m_pSearchBtn");
        Groups().RemoveCamera(CameraIDs()[1]);
        Settle();
        Select({0, 1, 2, 3});
        Screenshot(*m_explorer, "Explorer");
        const QString pdf = QDir(qEnvironmentVariable("SENTREL_SHOTS", InHome("out/"))).filePath("Theft 29.12.pdf");
        QVERIFY(QFile(pdf).open(QIODevice::WriteOnly)); // an older one
        InDialog<CMutiPrintDialog>([&](CMutiPrintDialog& dialog) {
            QCOMPARE(TakeNotice(), "gone.jpg File does not exist.");
            auto& page = Find<QTextEdit>(dialog, "m_pTextEdit");
            const auto* table = qobject_cast<QTextTable*>(page.document()->rootFrame()->childFrames().first());
            // Two of the four are printed, as the two images in the PDF show at the end. Their
            // times stand in rows 1 and 5, four rows apart.
            QCOMPARE(table->rows(), 9);
            QCOMPARE(table->cellAt(1, 1).firstCursorPosition().block().text(), m_noon.toString("yyyy-MM-dd hh:mm:ss"));
            // This picture's time is read from the first 14 digits of its name, not from its row,
            // which says noon.
            QCOMPARE(table->cellAt(5, 1).firstCursorPosition().block().text(), "2014-01-31 21:59:00");
            const QString before = page.toPlainText();
            // Goes through both columns of the 9 rows: cell 7 is row 3, column 1. The typed text
            // may stick in two cells, as counted below; the others have to refuse it.
            for (int cell = 0; cell < 18; ++cell) {
                page.setTextCursor(table->cellAt(cell / 2, cell % 2).firstCursorPosition());
                QTest::keyClicks(&page, "van!");
            }
            QTextCursor acrossCells = table->cellAt(1, 1).firstCursorPosition();
            // A selection across cells covers fixed text as well, and Delete must not remove any
            // of it.
            acrossCells.setPosition(table->cellAt(3, 1).firstPosition(), QTextCursor::KeepAnchor);
            page.setTextCursor(acrossCells);
            QTest::keyClick(&page, Qt::Key_Delete);
            QCOMPARE(page.toPlainText().count("van!"), 2);
            QCOMPARE(page.toPlainText().remove("van!"), before);
            const QImage drawn = Screenshot(dialog, "PrintCapture");
            int lines = 0; // between the rows
            for (int y = 0; y < drawn.height(); ++y)
                lines += drawn.pixelColor(drawn.width() * 3 / 4, y) == QColor(Qt::darkGray);
            QVERIFY(lines > 3);
            Confirm(dialog);
        });
        ChooseFile(pdf.chopped(4)); // what follows its last dot is no ending
        AnswerYes("Theft 29.12.pdf already exists");
        Click(*m_explorer, "m_pPrintBtn");
        QCOMPARE(ReadFile(pdf).count("/Width 640"), 2);
    }

    void listsTheRealLengthOfClipsThatAKillHasCutOff()
    {
        StartClient();
        const std::int64_t begin = m_noon.toSecsSinceEpoch() - 48 * 3600;
        // Lists a clip as at the start of its recording, with -1 for the end and size 0.
        const auto addBegun = [&](const QString& path) {
            return Index().AddVideoFile(
                1, "clip", path.toStdString(), (path + ".jpg").toStdString(), begin, begin, -1, 0);
        };
        // 300 frames at one a second: the last begins 299 seconds after the first, which is the
        // length expected below.
        const int cut = addBegun(MakeClip("cut.mp4", "-f lavfi -i color=s=32x32:r=1:d=300"));
        const int empty = addBegun(WriteFile("empty.mp4", "ftyp moov"));
        // Making this object starts the repair in the background, so the results are waited for.
        const sentrel::CInterruptedClips nextStart(*The<sentrel::CLocalDataManager>().GetLocalLog());
        sentrel::VideoFileStruct clip;
        QTRY_VERIFY(Index().GetVideoFile(clip, cut) && clip.EndTime > 0);
        QVERIFY(clip.EndTime - clip.BeginTime == 299 && clip.FileSize > 0 && clip.OccurTime == begin);
        QCOMPARE(QImage(InHome("cut.mp4.jpg")).size(), QSize(32, 32));
        // A file without any picture in it can't be repaired, so its row and the file go.
        QTRY_VERIFY(!Index().GetVideoFile(clip, empty));
        QVERIFY(!QFile::exists(InHome("empty.mp4")));
    }

    void listsWhatWaitedForTheDatabaseAtTheExit()
    {
        StartClient();
        const QString clip = MakeClip("late.mp4", "-f lavfi -i color=s=32x32:r=1:d=300");
        const QString picture = WriteFile("late.jpg", "picture");
        const std::int64_t begin = m_noon.toSecsSinceEpoch() - 48 * 3600;
        {
            Sqlite3DO::CDatabase other(InHome("Local").toStdString());
            // While this holds, neither the picture nor the clip can get into the index, and the
            // log is stopped before it ends. What was waiting must be kept elsewhere until the
            // next start.
            other.Execute("BEGIN EXCLUSIVE");
            Controller().WriteSnapshotLog(OperationLogStruct::PreviewSnapshot, {}, picture.toStdString());
            Controller().WriteVideoLog(
                OperationLogStruct::StartPreviewRecord, begin, {}, clip.toStdString(), {}, begin, -1);
            The<sentrel::CLocalDataManager>().GetLocalLog()->Stop();
        }
        const QString former = WriteFile("former.jpg", "picture"); // as the release before has kept it
        WriteFile("Local.files", "0 7 " + QByteArray::number(qint64(begin)) + ' ' + former.toUtf8() + '\n');

        sentrel::CLocalLog log;
        log.Start();
        const sentrel::CInterruptedClips nextStart(log);
        sentrel::VideoFileStruct listed;
        // qSleep handles no events, so the listing has to get done without this thread's event
        // loop. After 30 seconds the loop gives up and the checks below fail.
        for (const QDeadlineTimer end(30000); listed.EndTime <= 0 && !end.hasExpired(); QTest::qSleep(10))
            Index().GetVideoFileByPath(listed, clip.toStdString());
        QCOMPARE(listed.EndTime - listed.BeginTime, 299);
        sentrel::PictureFileStruct listedPicture;
        QVERIFY(Index().GetPictureFileByPath(listedPicture, former.toStdString()));
        QVERIFY(listedPicture.CameraID == 7 && listedPicture.FileSize == 1);
        QVERIFY(!QFile::exists(InHome("Local.files")));
        QVERIFY(Index().GetPictureFileByPath(listedPicture, picture.toStdString()));
    }

    // A slow share may answer only after the client has ended and its log is gone.
    void leavesItsNotesAloneAfterTheExit()
    {
        StartClient();
        WriteFile("share/other.jpg", "picture");
        sentrel::CFileNotes notes;
        // Neither file exists in the share, so an answer that comes late would speak for dropping
        // the notes.
        for (const char* name : {"share/a.jpg", "share/b.jpg"})
            notes.Add({.File = {.CameraID = 1, .FilePath = InHome(name).toStdString()}});
        sentrel::CLocalLog log;
        log.Start();
        {
            const CAwayFolder share(InHome("share").toStdString(), CAwayFolder::Hangs);
            // Made last and so destroyed first, while the share still hangs. The share answers
            // again when this object is already gone.
            const sentrel::CInterruptedClips nextStart(log);
            QTest::qWait(100);
        }
        media::CWorkThread::EndAll();
        QCOMPARE(log.GetNotedFiles().size(), 2U);
    }

    void listsNoClipWhoseFirstSecondWasNotWritten()
    {
        Start<CVedioExplorer>("Open Video File");
        const sentrel::CameraStruct camera = Controller().GetICameraByID(CameraIDs()[0])->GetCameraStruct();
        SentrelPlayWindow::CClipKeeper keeper(
            camera, OperationLogStruct::StartPreviewRecord, OperationLogStruct::StopPreviewRecord, nullptr);
        sentrel::VideoFileStruct clip;
        bool isListed = false;
        std::optional<CFullDisk> full;
        // The order matters: at FileRemoved there has to be room again before the keeper deals
        // with the event, and at FileBegun the keeper must have listed the clip before the disk
        // fills.
        const auto follow = [&](media::ClipEvent& event) {
            if (event.kind == media::ClipEvent::FileRemoved)
                full.reset(); // the databases lie on another disk
            keeper.Follow(event);
            if (event.kind == media::ClipEvent::FileBegun) {
                isListed = Index().GetVideoFileByPath(clip, event.path.toStdString());
                full.emplace();
            }
        };
        QImage picture(64, 48, QImage::Format_RGB32);
        picture.fill(Qt::red);
        media::CRecorder recorder;
        QVERIFY(recorder.Start({InHome("clips"), "Gate", follow}, {picture, m_noon.toMSecsSinceEpoch()}, false));
        recorder.Finish();
        // The flag proves that the clip had its row at the start; without it, a clip that was not
        // listed at all would pass too.
        QVERIFY(isListed && !Index().GetVideoFile(clip, clip.ID));
    }

    void findsAClipThatWasBeingRecordedAtTheSearch()
    {
        Start<CVedioExplorer>("Open Video File");
        const std::int64_t noon = m_noon.toSecsSinceEpoch();
        const QString first = WriteFile("clips/Gate_1.mp4", "clip"), last = InHome("clips/Gate_begin_end_1.mp4");
        const int row = Index().AddVideoFile(CameraIDs()[0], "Gate_1.mp4", first.toStdString(), "", noon, noon, -1, 0);
        Click(*m_explorer, "m_pSearchBtn");
        Select({0});
        // The clip is renamed between the press and the copying, so the explorer has to look the
        // row up again instead of keeping the path from the search.
        InDialog<QFileDialog>([&](QFileDialog& dialog) {
            QVERIFY(QFile::rename(first, last)); // the recording ends
            Index().UpdateVideoFile("Gate_begin_end_1.mp4", last.toStdString(), "", noon, noon, noon + 9, 1, row);
            dialog.selectFile(InHome("copy.mp4"));
            Confirm(dialog);
        });
        QCOMPARE(Press("m_pBtnSave"), "Save as successed.");
        QCOMPARE(ReadFile(InHome("copy.mp4")), "clip");

        sentrel::CEmailConfig& config = *The<sentrel::CSystemManager>().GetEmailConfig();
        config.SetSMTPAddr("127.0.0.1");
        config.SetEmailFrom("client@site.test");
        config.SetEmailTo("ann@site.test");
        InDialog<CSendEmailDlg>([&](CSendEmailDlg& dialog) {
            // The mail takes the new path too, though no new search was made.
            QCOMPARE(Find<QListWidget>(dialog, "m_pListAttachments").item(0)->toolTip(), last);
            Cancel(dialog);
        });
        Click(*m_explorer, "m_pBtnSendEmail");
    }

    void playsClips()
    {
        Start<CVedioExplorer>("Open Video File");
        // The folder and the file have endings inside their names: just the last .mp4 may be
        // exchanged for .jpg to get the preview's path.
        const QString clip = MakeClip("v.mp4.d/a.jpg.mp4", "-f lavfi -i color=s=32x32:r=1:d=300");
        const std::int64_t noon = m_noon.toSecsSinceEpoch();
        const int row = Index().AddVideoFile(CameraIDs()[1], "a", clip.toStdString(), "", noon, noon, noon, 5);
        Click(*m_explorer, "m_pSearchBtn");
        QCOMPARE(Press("m_pBtnSave"), "Please choose a clip.");
        QCOMPARE(Thumbs()[0]->GetPicPath(), InHome("v.mp4.d/a.jpg.jpg"));
        QVERIFY(Thumbs()[0]->GetTip().contains("\nSize(MB):0.01\n") && !Find(*m_explorer, "m_pPrintBtn").isVisible());

        Select({0});
        ChooseFile(InHome("copy"));
        QCOMPARE(Press("m_pBtnSave"), "Save as successed.");
        QCOMPARE(ReadFile(InHome("copy.mp4")), ReadFile(clip));
        QTest::mouseDClick(&Grid(), Qt::LeftButton, {}, PlaceOf(0));
        const auto& player = Find<CBasePlayWnd>(MainWindow(), nullptr);
        QTRY_VERIFY(Find(player, "m_pBtnPause").isVisible() && !Find(player, "m_pBtnPath").isVisible());
        const auto log = TakeOperationLog();
        QCOMPARE(TypesOf(log), QList<int>({OperationLogStruct::RecordFileBackup, OperationLogStruct::StartPlayback}));
        QCOMPARE(log.back().ElementID, int(CameraIDs()[1]));

        // The row is deleted while the file stays, so the explorer goes by the index here.
        Index().DeleteVideoFile(row);
        QTest::mouseDClick(&Grid(), Qt::LeftButton, {}, PlaceOf(0));
        QCOMPARE(TakeNotice(), clip + " is not exist.");
    }
};

SENTREL_CLIENT_TEST_MAIN(FileExplorersTest)
#include "FileExplorersTest.moc"
