/*
 * Tests the log page and the viewer of saved logs from the outside: rows go in through the
 * client's log or a simulated device, a search is clicked, and the texts in the table are
 * compared. Backups are written through the dialog and read back in the viewer. initTestCase
 * starts the client and opens the page that the tests share through m_page. Rows are written in
 * the background, so a test must call WaitForWriter between adding its own rows and searching. The
 * search threads for devices are also run without a page, with short time limits.
 */
#include "Logs.h"

#include "../LocalFiles/LocalFiles.h"
#include "fixtures/FullDisk.h"
#include "fixtures/NextDay.h"
#include "logical/Local/LocalDataManager.h"
#include "platform/modexa/SystemStatusMonitor.h"
#include "platform/rivet/LocalTimeTexts.h"
#include "platform/toolkit/PathComboBox.h"
#include "platform/toolkit/SnapShotDialog.h"
#include "ui/LocalPlayer/BasePlayWnd.h"
#include "ui/LogSearch/BaseMoreConditionDlg.h"
#include "ui/LogSearch/LoadLogFile.h"
#include "ui/LogSearch/LogBackup.h"

#include <QLabel>
#include <QMimeData>
#include <QSignalSpy>

using namespace fixtures;
using namespace SentrelGUIToolkit;
using Operation = sentrel::OperationLogStruct;

class LogSearchTest : public QObject {
    Q_OBJECT

    CLocalLogWidget* m_page = nullptr;

    static sentrel::CLocalLog& Log() { return *The<sentrel::CLocalDataManager>().GetLocalLog(); }

    static void WaitForWriter()
    {
        // Stopping the log lets the writer finish the rows that still wait, and starting it makes
        // the next ones possible. Without this a search could come before its rows.
        Log().Stop();
        Log().Start();
    }

    static QStringList Column(const QWidget& host, int column)
    {
        QStringList texts;
        // This model holds the rows of all pages, so a test sees the whole result and not just the
        // page in view.
        const QAbstractItemModel& rows = ShownRows(host);
        for (int row = 0; row < rows.rowCount(); ++row)
            texts << rows.index(row, column).data().toString();
        return texts;
    }

    static QList<QStringList> Cells(const QWidget& host)
    {
        QList<QStringList> cells;
        for (int column = 0; column < ShownRows(host).columnCount(); ++column)
            cells << Column(host, column);
        return cells;
    }

    // One row of each kind, and an alarm whose type has no text.
    static void AddMixedRows(const std::string& comment = "Seen")
    {
        // The times give the order system, operation, alarm, alarm: the types 3 and 11 land at 33
        // and 41 seconds, which the tests of time ranges rely on. The device name holds markup
        // that must show as plain text.
        const int root = User("root").GetID();
        Log().AddSystemLog({.LogType = 0, .OccurTime = Day() + 10, .UserName = "root", .UserID = root});
        Log().AddOperationLog({.LogType = Operation::AddDevice,
            .OccurTime = Day() + 20,
            .DeviceName = "Gate",
            .DeviceCategory = 0,
            .UserName = "root",
            .UserID = root});
        for (const int type : {3, 11}) {
            Log().AddAlarmLog({.LogType = type,
                .OccurTime = Day() + 30 + type,
                .DeviceName = "<b>Yard</b> & Co",
                .UserName = "root",
                .UserID = root,
                .Comment = comment});
        }
        WaitForWriter();
    }

    void Search() { Click(*m_page, "pSearchBtn"); }

    void SearchDevice(const QString& name)
    {
        Click(*m_page, "m_pServer");
        auto& tree = Find<QTreeView>(*m_page, "m_pServerView");
        // A name that is not in the tree leaves no current row, which is how a test searches
        // without a device.
        tree.setCurrentIndex(FindRow(tree, name));
        SetRange(*m_page, Day(), Day() + 4 * 86400);
        Search();
    }

    QString Message() const
    {
        const auto& view = Find<QTreeView>(*m_page, "m_pMsgView");
        // A hidden message counts as none. Visibility is asked relative to the page, so the answer
        // holds even when the page itself has been closed.
        return view.isVisibleTo(m_page) ? view.model()->index(0, 0).data().toString() : QString();
    }

    void BackUp(const QString& path)
    {
        // The handler has to be in place before the click, since the click opens the dialog and
        // returns only after it has closed.
        InDialog<CLogBackup>([&](CLogBackup& dialog) {
            Find<QComboBox>(dialog, "pBackcBox").setEditText(path);
            Screenshot(dialog, "log-backup");
            Confirm(dialog);
        });
        Click(*m_page, "pBackupBtn");
    }

    static LoadLogFile& View(const QString& path)
    {
        auto& viewer = OpenFromMenu<LoadLogFile>("Open Log File");
        // Choosing the path is what makes the viewer load the file.
        Find<CPathComboBox>(viewer, "pCBox").ChoosePath(path);
        return viewer;
    }

    // In the pop-up, as an operator without a mouse does.
    static void Untick(const QWidget& form, const char* name, const QString& text)
    {
        auto& combo = Find<CCustomComboBox>(form, name);
        QVERIFY(combo.focusPolicy() & Qt::TabFocus);
        // The first Space opens the list, the second changes the tick of the current row, and
        // Escape closes the list with the change kept.
        QTest::keyClick(&combo, Qt::Key_Space);
        auto& view = *combo.findChild<CTableView*>();
        QVERIFY(view.isVisible());
        view.setCurrentIndex(FindRow(view, text));
        QTest::keyClick(&view, Qt::Key_Space);
        QTest::keyClick(&view, Qt::Key_Escape);
        QVERIFY(!view.isVisible());
    }

    QStringList Filter(int column = ClientColumn::LogType)
    {
        // The page has another button of the same name, the one that opens the filter frame, so
        // this one is looked up inside the frame.
        Click(Find(*m_page, "pFilterFrame"), "pFilterBtn");
        return Column(*m_page, column);
    }

    static void ClickPicture(const QWidget& host, const QString& description)
    {
        // The row is found by its description, then the cell is taken from the column with the
        // picture. It must be scrolled into view first, as a cell outside has no place that a
        // click could hit, and the click goes to the viewport, which receives the mouse in an item
        // view.
        QTreeView& view = *ShownTable(host).GetTreeView();
        const QModelIndex cell =
            FindRow(view, description, ClientColumn::Description).siblingAtColumn(ClientColumn::Operation);
        view.scrollTo(cell);
        QTest::mouseClick(view.viewport(), Qt::LeftButton, {}, view.visualRect(cell).center());
    }

private slots:
    void initTestCase()
    {
        StartClient();
        m_page = &OpenLogPage();
    }

    void EachUserSeesHisOwnRowsAndThoseOfLowerRanks()
    {
        for (const auto& [name, role] : {std::pair{"Ada", 1}, {"Bea", 1}, {"Otto", 2}, {"Paul", 2}})
            AddAccount(name, role);
        // The user's id serves as the second of his row, so the rows come in the order in which
        // the accounts were made.
        for (const sentrel::CUser* user : Users().GetUsers())
            Log().AddSystemLog(
                {.OccurTime = Day() + user->GetID(), .UserName = user->GetName(), .UserID = user->GetID()});
        WaitForWriter();
        // A smaller number is a higher rank. Ada, of rank 1, sees herself and both of rank 2, but
        // not Bea, who is her equal; Otto does not see Paul for the same reason.
        for (const auto& [name, seen] :
            {std::pair{"root", "root Ada Bea Otto Paul"}, {"Ada", "Ada Otto Paul"}, {"Otto", "Otto"}}) {
            SignIn(name);
            // A change of user must empty the page before the next search, or the rows of the last
            // user would stay in view.
            QCOMPARE(ShownRows(*m_page).rowCount(), 0);
            QCOMPARE(Find<QComboBox>(*m_page, "pConditionA").currentText(), "");
            OpenLogPage();
            Search();
            QCOMPARE(Column(*m_page, ClientColumn::UserName).join(' '), seen);
        }
    }

    void RowsOfNoAccountAreFound()
    {
        AddAccount("Bea", 1);
        const int bea = User("Bea").GetID();
        Log().AddAlarmLog({.LogType = 3, .OccurTime = Day() + 10}); // before the sign-in
        Log().AddSystemLog({.OccurTime = Day() + 20});
        Log().AddAlarmLog({.LogType = 3, .OccurTime = Day() + 30, .UserName = "Bea", .UserID = bea});
        Log().AddOperationLog({.OccurTime = Day() + 40, .UserName = "Bea", .UserID = bea});
        Log().AddSystemLog({.OccurTime = Day() + 50, .UserName = "Bea", .UserID = bea});
        QVERIFY(Users().DeleteUser(User("Bea")));
        AddAccount("Otto", 2); // who may get her id
        WaitForWriter();
        Search();
        // The root user sees all five rows: two without any user and three of an account that no
        // longer exists, which keep the name written into them.
        QCOMPARE(Column(*m_page, ClientColumn::UserName), QStringList({"", "", "Bea", "Bea", "Bea"}));

        SignIn("Otto");
        OpenLogPage();
        Search();
        // Otto's account may carry the id under which Bea's rows were written, and still he gets
        // neither her operation row nor a system row, just one alarm.
        QCOMPARE(Column(*m_page, ClientColumn::LogType), QStringList("AlarmLog"));
    }

    void TheRangeIsChecked()
    {
        TakeOperationLog();
        SetRange(*m_page, Day() + 1, Day());
        Search();
        QCOMPARE(TakeNotice(), "The start time should be earlier than  end time.");
        // 2,592,000 seconds are 30 days of 86,400. Exactly that much is refused, and one second
        // less is searched.
        SetRange(*m_page, Day() - 2592000, Day());
        Search();
        QCOMPARE(TakeNotice(), "Only support the log query within one month period.");
        SetRange(*m_page, Day() - 2591999, Day());
        Search();
        QCOMPARE(Message(), "There is no available results.");
        Click(*m_page, "pBackupBtn");
        QCOMPARE(TakeNotice(), "No log to backup.");
        // Three searches were clicked and one backup, but only the search that really ran has left
        // a row.
        QCOMPARE(TypesOf(TakeOperationLog()), {Operation::LogSearch});
    }

    void TimesThatNobodyHasChangedFollowTheDay()
    {
        SignIn("root");
        // Today is read before the day changes, so that the expected values are counted from the
        // old day. The new range is the whole next day, from midnight to one second before the
        // midnight after.
        const QDateTime today = QDate::currentDate().startOfDay();
        const CNextDay nextDay;
        QTRY_COMPARE(Find<QDateTimeEdit>(*m_page, "pStartTime").dateTime(), today.addDays(1));
        QCOMPARE(Find<QDateTimeEdit>(*m_page, "pEndTime").dateTime(), today.addDays(2).addSecs(-1));
    }

    void NoRowOfACrowdedSecondIsLost()
    {
        // At 2500 rows a second, the 6100 alarms fill two seconds and part of a third. A search
        // that reads in portions and goes on by time alone would skip or repeat rows inside such a
        // second.
        AddAlarms(6100, 2500);
        AddMixedRows();
        Search();
        QCOMPARE(ShownRows(*m_page).rowCount(), 6104);
        // One alarm in a hundred has a comment with this word, which makes 61 of 6100.
        QCOMPARE(Column(*m_page, ClientColumn::Comment).filter("Looked").size(), 61);
        QVERIFY(std::ranges::is_sorted(Column(*m_page, ClientColumn::Time)));
        // 6104 rows at a hundred a page are 61 full pages and one with the last 4, as is checked
        // again below.
        QCOMPARE(Find<QLabel>(ShownTable(*m_page), "m_pLabelCurPage").text(), "1/62");

        // The order is that of all rows, not of the page.
        CFilterTreeView& view = *ShownTable(*m_page).GetTreeView();
        view.sortByColumn(ClientColumn::LogType, Qt::DescendingOrder);
        QCOMPARE(view.model()->index(0, ClientColumn::Description).data(), "User Login");
        view.OnCurrentPageChanged(62);
        QCOMPARE(view.model()->rowCount(), 4);
    }

    void OfTooManyRowsTheEarliestStayInView()
    {
        // Exactly 90,000 rows fit without a notice. The four mixed ones make 90,004, so four must
        // go.
        AddAlarms(90000, 4);
        Search();
        QCOMPARE(TakeNotice(), "");
        AddMixedRows();
        Search();
        QVERIFY(TakeNotice().contains("only the earliest 90000"));
        QCOMPARE(ShownRows(*m_page).rowCount(), 90000);
        // The mixed rows were stored last but happened in the first minute. Finding the login
        // shows that rows are kept by their time and not by their place in the table.
        QVERIFY(Column(*m_page, ClientColumn::Description).contains("User Login"));

        emit Modexa::StatusMonitor().SignalMemoryNotEnough(); // no search is listening any more
        QCOMPARE(Message(), "");
        Click(*m_page, "pFilterBtn");
        Screenshot(MainWindow(), "log-client");
    }

    void ADatabaseThatRefusesIsNoEmptyLog()
    {
        sentrel::LocalDatabase().Execute("DROP TABLE SystemLog");
        Search();
        // A missing table has to read differently from a range without rows, or the user would
        // believe that nothing had happened.
        QCOMPARE(Message(), "Search Failed!");
    }

    void ConditionsAndKeywordNarrowTheRows()
    {
        AddMixedRows("two\nlines");
        Search();
        Click(*m_page, "pFilterBtn");
        QCOMPARE(Filter().size(), 4); // with the row that has no type text
        Untick(*m_page, "pConditionA", "OperationLog");
        QCOMPARE(Find<QComboBox>(*m_page, "pConditionA").currentText(), "AlarmLog;SystemLog");
        QCOMPARE(Filter().join(' '), "SystemLog AlarmLog AlarmLog");
        Untick(*m_page, "pConditionB", "User Login");
        // The alarm of type 11 goes too. While nothing was unticked here it passed, but now a row
        // needs a ticked type, and it has no text to match one.
        QCOMPARE(Filter(ClientColumn::Description), {"Motion Detection Alarm"});
        // Changing to the other kind of log and back must leave the conditions as they were.
        Click(*m_page, "m_pServer");
        Click(*m_page, "m_pClient");
        QCOMPARE(Filter(ClientColumn::Description), {"Motion Detection Alarm"});
        Untick(*m_page, "pConditionB", "Motion Detection Alarm");
        QCOMPARE(Filter().size(), 0);

        Click(*m_page, "pFilterClearBtn");
        // This first dialog is cancelled, so its unticked device must not count and all four rows
        // stay.
        InDialog<CClientMoreConditionDlg>([](QWidget& dialog) {
            Screenshot(dialog, "log-more");
            Untick(dialog, "pConditionE", "Gate");
            Cancel(dialog);
        });
        Click(*m_page, "pMoreBtn");
        QCOMPARE(Filter().size(), 4);
        InDialog<CClientMoreConditionDlg>([](QWidget& dialog) {
            Untick(dialog, "pConditionE", "Gate");
            // The start lies after the end, so the dialog stays open with a notice, and the next
            // range can be entered in it.
            SetRange(dialog, Day() + 34, Day() + 33);
            Confirm(dialog);
            QVERIFY(dialog.isVisible() && TakeNotice().contains("earlier"));
            // Both ends belong to the range: the system row at 10 and the alarm at 33 stay, while
            // the alarm at 41 falls out. The operation row, at 20, is left out by its device
            // alone.
            SetRange(dialog, Day() + 10, Day() + 33);
            Confirm(dialog);
        });
        Click(*m_page, "pMoreBtn");
        QCOMPARE(Filter().join(' '), "SystemLog AlarmLog");
        Click(*m_page, "pFilterClearBtn");
        QCOMPARE(Filter().size(), 4);

        Click(*m_page, "pKeywordBtn");
        // Blanks around the keyword and the case of its letters do not matter; only the device of
        // the operation row matches.
        Type(*m_page, "pKeywordEdt", " gATE ");
        QCOMPARE(Filter(), {"OperationLog"});
    }

    void SnapshotAndClipOpenFromTheirRows()
    {
        ImportDevice();
        const sentrel::CameraStruct camera = Controller().GetICameraByID(CameraIDs().front())->GetCameraStruct();
        const QString picture = InHome("Gate_1_2026.png");
        QVERIFY(Screenshot(*m_page, "log-empty").save(picture));
        const QString clip = MakeClip("Gate_1_2026.mp4", "-f lavfi -i color=s=64x64:d=30");
        const std::int64_t now = std::time(nullptr);
        // Both rows of the recording carry the same path and the same start and end. The log thus
        // says that the clip ended now, while the file is given a time ten minutes earlier.
        Controller().WriteSnapshotLog(Operation::PreviewSnapshot, camera, picture.toStdString());
        for (const auto& [type, time] :
            {std::pair{Operation::StartPreviewRecord, now - 600}, {Operation::StopPreviewRecord, now}})
            Controller().WriteVideoLog(type, time, camera, clip.toStdString(), {}, now - 600, now);
        QFile file(clip); // on a share whose clock is behind
        QVERIFY(file.open(QIODevice::ReadWrite)
            && file.setFileTime(QDateTime::fromSecsSinceEpoch(now - 600), QFile::FileModificationTime));
        file.close();
        WaitForWriter();
        SetRange(*m_page, now - 3600, now + 3600);
        Search();
        BackUp(InHome("media.xml"));
        // Notices and log rows of the search and the backup are dropped here, so that the next
        // checks see only what the clicks cause.
        TakeNotices();
        TakeOperationLog();

        ClickPicture(*m_page, "Preview Snapshot");
        QVERIFY(Find<CSnapShotDialog>(*m_page, nullptr).isVisible());
        QCOMPARE(TypesOf(TakeOperationLog()), {Operation::PreviewSnapshotFile});
        ClickPicture(*m_page, "Stop Preview Record");
        QVERIFY(Find<CBasePlayWnd>(MainWindow(), nullptr).isVisible());
        QCOMPARE(TakeNotice(), "");

        // In another workstation's log file, the numbers of this client's files stand for others.
        const QByteArray rows = ReadFile(InHome("media.xml"));
        const QByteArray year = QByteArray::number(QDate::currentDate().year());
        // Either the camera's name or the year is changed in the saved rows. The files of this
        // client then no longer fit the rows and must not be opened for them.
        for (const auto& [own, other] : {std::pair<QByteArray, QByteArray>{">Gate_1<", ">Yard_1<"}, {year, "2014"}}) {
            const LoadLogFile& viewer = View(WriteFile("other.xml", QByteArray(rows).replace(own, other)));
            for (const char* row : {"Preview Snapshot", "Stop Preview Record"}) {
                ClickPicture(viewer, row);
                QCOMPARE(TakeNotice(), "The file is not exist.");
            }
        }
        // The camera now has another name than the one in the saved row, and the clip must still
        // be found.
        Groups().FindCamera(CameraIDs().front())->SetName("Entrance");
        ClickPicture(View(InHome("media.xml")), "Stop Preview Record");
        QCOMPARE(TakeNotice(), "");

        QVERIFY(QFile::remove(picture));
        ClickPicture(View(InHome("media.xml")), "Preview Snapshot");
        QCOMPARE(TakeNotice(), picture + " is not exist.");
    }

    void ABackupShowsTheSameRowsAgain()
    {
        // XML has no way to write the characters 0, 1 and U+FFFF, and a parser turns a carriage
        // return with line feed into one line feed. The backup must bring back all of them, and
        // the blanks at both ends. The zero inside is why the length is passed along.
        const char comment[] = " <&>\"' ]]> &amp; \r\n\t\x01\0 门 \xF0\x9F\x98\x80 \xEF\xBF\xBF\xC2\x85 ";
        AddAlarms(150, 150);
        AddMixedRows({comment, sizeof(comment) - 1});
        Search();
        ShownTable(*m_page).GetTreeView()->sortByColumn(ClientColumn::LogType, Qt::AscendingOrder); // as in the file
        QVERIFY(Column(*m_page, ClientColumn::Comment).contains(QString::fromUtf8(comment, sizeof(comment) - 1)));
        TakeOperationLog();
        BackUp(InHome("all"));
        QCOMPARE(TakeNotice(), "Backup successful.\n" + InHome("all.xml"));
        QCOMPARE(TypesOf(TakeOperationLog()), {Operation::LogBackup});
        LoadLogFile& viewer = View(InHome("all.xml"));
        ShownTable(viewer).GetTreeView()->sortByColumn(ClientColumn::LogType, Qt::AscendingOrder);
        // Every cell of every column is compared, once both tables are sorted by the same column.
        QCOMPARE(Cells(viewer), Cells(*m_page));

        AddDevice();
        SearchDevice("Gate");
        BackUp(InHome("gate.xml"));
        QMimeData dragged;
        dragged.setUrls({QUrl::fromLocalFile(InHome("gate.xml"))});
        const Qt::DropActions offered = Qt::MoveAction | Qt::CopyAction;
        QDragEnterEvent enter({5, 5}, offered, &dragged, Qt::LeftButton, {});
        QDropEvent drop({5, 5}, offered, &dragged, Qt::LeftButton, {});
        QApplication::sendEvent(&viewer, &enter);
        QApplication::sendEvent(&viewer, &drop);
        QCOMPARE(drop.dropAction(), Qt::CopyAction); // after a move the file would be deleted
        // The drop may return before the file is loaded, so the label is waited for. It also shows
        // that the viewer has gone from a client's log to that of a device.
        QTRY_COMPARE(Find<QLabel>(viewer, "m_plabelLogType").text(), "Remote Log");
        QCOMPARE(Cells(viewer), Cells(*m_page));
        Click(viewer, "pShowHideBtn");
        Screenshot(viewer, "log-viewer");
    }

    void AnOlderBackupIsNotReplacedUnasked()
    {
        AddMixedRows();
        Search();
        const QString path = WriteFile("old.xml", "old");
        InDialog<CLogBackup>([&](CLogBackup& dialog) {
            // The name is typed without a suffix, yet the question is about old.xml: the check for
            // an older file must come after the suffix has been added.
            Find<QComboBox>(dialog, "pBackcBox").setEditText(InHome("old"));
            AnswerNo("already exists");
            Confirm(dialog);
            QVERIFY(dialog.isVisible() && ReadFile(path) == "old");
            AnswerYes("already exists");
            Confirm(dialog);
        });
        Click(*m_page, "pBackupBtn");
        QVERIFY(ReadFile(path).contains("<Log>"));

        const QByteArray settings = ReadFile(InHome("Setup.xml"));
        InDialog<CLogBackup>([&](CLogBackup& dialog) {
            // With its suffix this would be the client's own settings file. No question is asked
            // here; the name is refused with a tip.
            Find<QComboBox>(dialog, "pBackcBox").setEditText(InHome("Setup"));
            Confirm(dialog);
            QVERIFY(TakeTip().contains("Choose another name."));
        });
        Click(*m_page, "pBackupBtn");
        // The settings are also checked not to be empty, as two failed reads would compare equal.
        QVERIFY(!settings.isEmpty() && ReadFile(InHome("Setup.xml")) == settings);
    }

    void AFailedBackupLeavesTheOldFile()
    {
        AddMixedRows();
        Search();
        // InHome creates the folder above the name it is given, so the rest is added outside the
        // call and the folder "none" stays missing.
        BackUp(InHome("none") + "/x.xml");
        QCOMPARE(TakeNotice(), "Open file failed!");

        // A small file fails when it is flushed, a large one while it is written.
        const QString path = WriteFile("old.xml", "old");
        for (const int more : {1, 1000}) {
            AddAlarms(more, 1);
            Search();
            WaitForWriter();
            InDialog<CLogBackup>([&](CLogBackup& dialog) {
                // With no path entered the dialog shows a tip and stays open for the real try.
                Confirm(dialog);
                QCOMPARE(TakeTip(), "File path cannot be empty.");
                Find<QComboBox>(dialog, "pBackcBox").setEditText(path);
                AnswerYes("replace");
                // The disk is full only until this handler returns, so just the second Confirm
                // meets it. The old file must survive both ways of failing.
                const CFullDisk full;
                Confirm(dialog);
            });
            Click(*m_page, "pBackupBtn");
            QVERIFY(TakeNotices().contains(path + "\nThe disk is full."));
            QCOMPARE(ReadFile(path), "old");
        }
    }

    void ABadFileGivesASentence_data()
    {
        QTest::addColumn<QByteArray>("bytes");
        QTest::addColumn<QString>("sentence");
        QTest::addColumn<int>("rows");
        const QByteArray row = "<Log><UserName>a</UserName></Log>";
        QTest::newRow("empty") << QByteArray() << "not match" << 0;
        QTest::newRow("foreign") << "<html>" + row + "</html>" << "not match" << 0;
        // The third row breaks off in the middle, so the two complete ones are shown together with
        // the sentence about the end.
        QTest::newRow("cut off") << "<LogTypes><AlarmLog>" + row + row + "<Log><User" << "cut off" << 2;
        // The entity names a file on this machine. The whole log is refused, so no text of that
        // file can come into the table.
        QTest::newRow("entity") << QByteArray("<!DOCTYPE a [<!ENTITY x SYSTEM 'file:///etc/passwd'>]>"
                                              "<a><RemoteLog><Log><Description>&x;</Description></Log></RemoteLog></a>")
                                << "not match" << 0;
        QTest::newRow("deep") << "<RemoteLog>" + QByteArray("<a>").repeated(1000) << "not match" << 0;
        // One cell of two million characters and, below, a quarter of a million empty rows: both
        // the size of a cell and the number of rows have a limit.
        QTest::newRow("endless cell") << "<RemoteLog><Log><Description>" + QByteArray(2000000, 'x')
                + "</Description></Log></RemoteLog>"
                                      << "too large" << 0;
        QTest::newRow("many") << "<RemoteLog>" + QByteArray("<Log/>").repeated(250000) << "too large" << 0;
    }

    void ABadFileGivesASentence()
    {
        QFETCH(QByteArray, bytes);
        QFETCH(QString, sentence);
        QFETCH(int, rows);
        // The answer is prepared first, because the box with the sentence opens while View is
        // still loading.
        AnswerYes(sentence);
        QCOMPARE(ShownRows(View(WriteFile("bad.xml", bytes))).rowCount(), rows);
    }

    void AFileMakesTheViewerReadNothingElse()
    {
        const QString path = WriteFile("a.xml", "<AlarmLog><Log><Operation Pixmap='/etc/logo.png'/></Log></AlarmLog>");
        // The path of a picture inside a log file must not be followed, so the cell has no icon.
        QVERIFY(!ShownRows(View(path)).index(0, ClientColumn::Operation).data(ItemRole::MediaIcon).isValid());
        // The file grows to 3,221,225,472 bytes, mostly as a hole that takes little room on common
        // file systems. As an int the shift would overflow, hence the LL. The size alone must be
        // enough for a refusal.
        QVERIFY(QFile::resize(path, 3LL << 30));
        AnswerYes("too large");
        View(path);
        AnswerYes("Open file failed!");
        // This device can be opened but has no end, so the viewer must turn it down instead of
        // reading it.
        View("/dev/zero");
    }

    void EveryKindOfServerIsSearched()
    {
        using namespace sentrel::Device;
        // These kinds of device are switched on before the devices are added.
        for (const DeviceCategory category : {DecodingDevice, CascadingServer, StorageServer})
            Controller().SetEnableDeviceMgr(category, true);
        for (const char* name : {"Gate", "Wall", "Centre", "Vault"})
            AddDevice(name);
        SearchDevice("nothing");
        QCOMPARE(TakeNotice(), "Please select a device.");
        SearchDevice("EncodeServers");
        QCOMPARE(TakeNotice(), "Do not support group search.");

        int count = 0;
        const auto& tree = Find<QTreeView>(*m_page, "m_pServerView");
        const QModelIndex centre = FindRow(tree, "Centre");
        // The boards are children of the Centre, 0 for encoding and 1 for decoding. Their names
        // are read from the tree while the list below is built, before the first search.
        const auto board = [&](int row) { return tree.model()->index(row, 0, centre).data().toString(); };
        for (const auto& [name, row] : QList<std::pair<QString, QString>>{{"Wall", "Wall"}, {"Vault", "Vault"},
                 {"Centre", "Centre"}, {"Encoder Board", board(0)}, {"Decoder Board", board(1)}, {"Gate", "Gate"}}) {
            // Each server gets a different number of rows, from 1 for Wall to 6 for Gate. A search
            // that asked the wrong server would therefore find a wrong count.
            Site(QString("log %1 %2 3 0x42").arg(name).arg(++count));
            SearchDevice(row);
            QCOMPARE(Column(*m_page, ServerColumn::MinorType).count("Trun Off"), count);
            QVERIFY(Column(*m_page, ServerColumn::Description).contains("Disk 1 Self-test passed"));
        }
        Site("alarm Gate motion 7");
        Site("log Gate 9000 4 0xA1"); // three finds
        SearchDevice("Gate");
        const QStringList types = Column(*m_page, ServerColumn::MinorType);
        QCOMPARE(types.count("HDD Information"), 9000);
        QCOMPARE(types.count("Remote Login"), 1);
        QVERIFY(!types.contains(""));
        // The place of the last motion row in one column gives the same row in the other, which
        // must name the channel of the alarm, 7.
        QCOMPARE(
            Column(*m_page, ServerColumn::ChannelName)[types.lastIndexOf("Motion Detection Starts")], "Channel 07");
        Screenshot(MainWindow(), "log-server");
        InDialog<CServerMoreConditionDlg>([](QWidget& dialog) { Screenshot(dialog, "log-more-server"); });
        Click(*m_page, "pFilterBtn");
        Click(*m_page, "pMoreBtn");

        // The refusal starts after one call that succeeds. The first search thus has some rows and
        // says that they are not all; the second gets none and fails.
        Site("refuse Gate 3004 call=FindDVRLog_V30 after=1");
        SearchDevice("Gate");
        QVERIFY(TakeNotice().contains("not all"));
        SearchDevice("Gate");
        QCOMPARE(Message(), "Search Failed!");
        Site("allow");
        Site("log Gate 95000");
        SearchDevice("Gate");
        QVERIFY(TakeNotice().contains("only the earliest"));
        // The table may hold somewhat more than 90,000 rows here, so only the lower bound is
        // checked.
        QVERIFY(ShownRows(*m_page).rowCount() >= 90000);
    }

    void ADeviceThatDoesNotAnswerHasNoEmptyLog()
    {
        CRemoteLogSearchThread thread;
        // The thread runs without a page. The limits are set in milliseconds, so that each trouble
        // is over soon.
        thread.SetSearchParam(AddDevice().GetUserID(), {2020, 1, 1}, {2020, 1, 2}); // without entries
        thread.SetPatience(std::chrono::milliseconds(50));
        thread.SetLongestWait(std::chrono::milliseconds(500));
        // Never ready, lost before its second log, and slow.
        for (const char* trouble :
            {"refuse Gate 1002 call=FindNextLog_V30", "refuse Gate 3002 call=FindDVRLog_V30 key=1", "slow Gate 600"}) {
            Site(trouble);
            const QSignalSpy told(&thread, &CBaseLogSearchThread::SignalSetErrorMsgToView);
            QVERIFY(thread.Start() && thread.wait(30000));
            QCOMPARE(told.value(0).value(0).value<ErrorMsg::Type>(), ErrorMsg::SearchFailed);
            // Whatever the trouble, there is one message and no second, and the device must have
            // no search left open afterwards.
            QCOMPARE(told.size(), 1);
            QVERIFY(!Site("state Gate").contains("log find"));
            Site("allow");
        }
    }

    void ASlowDevicesSearchEndsWithWhatHasCome()
    {
        CRemoteLogSearchThread thread;
        thread.SetSearchParam(AddDevice().GetUserID(), {2020, 1, 1}, {2099, 1, 1});
        thread.SetLongestWait(std::chrono::milliseconds(400));
        Site("log Gate 100");
        Site("slow Gate 20");
        qsizetype found = 0;
        // No receiver is named, so the handler runs in the search thread itself; found is read
        // only after that thread has ended. The handler owns the rows and deletes them, and
        // NextPage lets the thread go on.
        connect(&thread, &CBaseLogSearchThread::SignalSetInfoToView, [&](const LogRows& rows) {
            found += rows.size();
            qDeleteAll(rows);
            thread.NextPage();
        });
        const QSignalSpy told(&thread, &CBaseLogSearchThread::SignalSetErrorMsgToView);
        QVERIFY(thread.Start() && thread.wait(30000));
        QCOMPARE(told.value(0).value(0).value<ErrorMsg::Type>(), ErrorMsg::TooSlow);
        // Some rows must have come, but not all hundred, and those that came are kept although the
        // time ran out.
        QVERIFY(found > 0 && found < 100);
    }

    void AnInterruptedSearchLeavesNoFindOpen()
    {
        AddAccount("Otto", 2);
        AddDevice();
        // The device stays unready, so the search is still running when the interruption comes.
        Site("refuse Gate 1002 call=FindNextLog_V30");
        const std::pair<std::function<void()>, QString> interruptions[] = {
            {[] { emit Modexa::StatusMonitor().SignalMemoryNotEnough(); },
                "System resource not enough, search is stopped!"},
            {[&] { m_page->OnClose(); }, ""},
            {[] { SignIn("Otto"); }, ""},
            {[&] { m_page->Uninit(); }, ""},
            {[] { QCoreApplication::exit(0); }, ""}, // as a signal to end does: every event loop is over
        };
        for (const auto& [interrupt, message] : interruptions) {
            QTimer watch;
            watch.callOnTimeout([&] {
                // Waits until the device reports an open search, so that the interruption falls
                // into the middle of it and not before its start.
                if (!Site("state Gate").contains("log find"))
                    return;
                // Stopped first, as the interruption may run events itself and would then be
                // called again. The stopped timer later proves that it took place.
                watch.stop();
                interrupt();
            });
            watch.start(1);
            SearchDevice("Gate");
            QCOMPARE(Message(), message);
            QVERIFY(!watch.isActive() && !Site("state Gate").contains("log find"));
        }
    }

    void ABackupOutlastsAChangeOfUser()
    {
        AddAccount("Otto", 2);
        AddAlarms(3000, 1);
        Search();
        InDialog<CLogBackup>([&](CLogBackup& dialog) {
            Find<QComboBox>(dialog, "pBackcBox").setEditText(InHome("a.xml"));
            // The change of user is queued and so runs only when events are next handled, which is
            // while Confirm writes the backup. The page loses its rows, but the file must get all
            // 3000.
            QMetaObject::invokeMethod(m_page, [] { SignIn("Otto"); }, Qt::QueuedConnection);
            Confirm(dialog);
        });
        Click(*m_page, "pBackupBtn");
        QCOMPARE(ShownRows(*m_page).rowCount(), 0);
        QCOMPARE(ReadFile(InHome("a.xml")).count("<Log>"), 3000);
    }

    // Here clocks are changed by half an hour.
    void TimesKeepTheirTextsWhenClocksAreChanged()
    {
        using namespace Rivet::TimeUtil;
        // Standard time is 10:30 ahead of UTC and summer time 11:00, from the first Sunday in
        // October to the first in April. tzset makes the C library take over the new zone.
        qputenv("TZ", "AAA-10:30BBB-11,M10.1.0,M4.1.0");
        tzset();
        CLocalTimeTexts texts;
        // These are the UTC days 4 April and 3 October 2026. The clocks change at 15:00 UTC on the
        // first and at 15:30 on the second, so each day holds times before and after its change.
        for (const std::int64_t day : {1775260800, 1790985600}) {
            // A step of 59 seconds shares no factor with 60, so all values of the seconds come up.
            for (std::int64_t time = day; time < day + 86400; time += 59) {
                const std::string text = TimeT2StrDatetime(time);
                QCOMPARE(std::string(texts.Write(time)), text);
                // In April the local half hour from 01:30 to 02:00 comes twice, and one text
                // stands for two times. Read is therefore compared with the plain function and not
                // with the time itself.
                QCOMPARE(texts.Read(text), StrDatetime2TimeT(text));
            }
        }
    }
};

SENTREL_CLIENT_TEST_MAIN(LogSearchTest)
#include "LogSearchTest.moc"
