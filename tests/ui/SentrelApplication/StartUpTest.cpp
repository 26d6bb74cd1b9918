/*
 * Runs the client's start-up, main window, tabs and further windows in this process, with small
 * pages that record the calls they get. Most cases start the client, add the pages First and
 * Second, create a CMainWindow and then act through the window manager or with simulated mouse and
 * keys. Others save and restore the window layout across several main windows. The last cases
 * start the real program with a home folder of its own and follow its log.
 */
#include "fixtures/client/Client.h"
#include "fixtures/client/TestPage.h"
#include "platform/toolkit/Paths.h"
#include "ui/Base/LazyPage.h"
#include "ui/Base/MainWindowManager.h"
#include "ui/Base/ViewStoregeManager.h"
#include "ui/ControlPanel/ControlPanelManager.h"
#include "ui/MainWindow/AuxiliaryDragFrame.h"
#include "ui/MainWindow/MainDragFrame.h"
#include "ui/MainWindow/MainWindow.h"
#include "ui/SentrelApplication/SentrelApplication.h"

#include <QProcess>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTimer>

using namespace fixtures;
using namespace Sentrel;
using SentrelGUIToolkit::CUiSingleton;
using SentrelGUIToolkit::GetTargetPathFile;

namespace {

// Notes what happens to it.
class Page : public TestPage {
public:
    explicit Page(const QString& frameId)
        : TestPage(frameId, frameId)
    {
    }

    void OnOpen() override { Calls << "open"; }
    void OnClose() override { Calls << "close"; }
    // The comma notes the question first and then returns the answer.
    bool IsBusy() override { return Calls << "busy?", Busy; }
    void StopBusyWork() override { Calls << "stop"; }
    QString GetBusyDescription() override { return "It records."; }
    void Uninit() override { Calls << "uninit"; }

    // Empties the list as it returns it, so each check sees only the calls since the one before.
    QStringList TakeCalls() { return std::exchange(Calls, {}); }

    QStringList Calls;
    bool Busy = false;
};

// A page that is a dialog itself. The window manager has to show it as a dialog and not put it
// into a tab.
class PageDialog : public QDialog, public CBasePage {
public:
    PageDialog()
        : CBasePage({.FrameID = "Dialog", .Title = "Dialog"})
    {
    }

    QWidget* GetWidget() override { return this; }
};

CMainWindowManager& Windows()
{
    return *CUiSingleton<CMainWindowManager>::Instance();
}

// The ids of the pages in tab order. A tab without data gives an empty id, which makes the
// comparison fail instead of reading past the end.
QStringList Tabs(const CBaseDragFrame& frame)
{
    QStringList ids;
    for (int tab = 0; tab < frame.GetTabBar()->count(); ++tab)
        ids << frame.GetTabBar()->tabData(tab).toStringList().value(0);
    return ids;
}

// Drags a tab as a user would. The target is a point on the screen and may lie outside the bar,
// while the mouse events need the bar's own coordinates.
void PullTab(CBaseDragFrame& frame, int tab, const QPoint& target)
{
    QTabBar* bar = frame.GetTabBar();
    const QPoint start = bar->tabRect(tab).center();
    QTest::mousePress(bar, Qt::LeftButton, {}, start);
    QTest::mouseMove(bar, bar->mapFromGlobal(target));
    QTest::mouseRelease(bar, Qt::LeftButton, {}, bar->mapFromGlobal(target));
}

} // namespace

// The real start-up in an empty folder, on two screens.
class StartUpTest : public QObject {
    Q_OBJECT

    void StartWithTwoPages()
    {
        // The list only grows, so m_pages[0] is First and m_pages[1] is Second as long as this
        // runs once for each test object.
        StartClient();
        for (const char* frameId : {"First", "Second"})
            m_pages << &AddPage<Page>({}, frameId);
    }

private slots:
    void AFailureIsToldAndTheNextStartSucceeds()
    {
        StartClient({.Pages = false});
        sentrel::CSystemConfig& settings = *The<sentrel::CSystemManager>().GetSystemConfig();
        // The automatic sign-in has to be saved before the client stops, since the later starts
        // read it and should reach a signed-in state without a dialog.
        settings.SetEnableAutoLogin(true);
        QVERIFY(settings.Save());
        StopClient();

        const QString database = GetTargetPathFile("Entity");
        // A folder in the place of the database file makes opening it fail. The start-up must tell
        // the user and return false.
        QVERIFY(QFile::remove(database) && QDir().mkdir(database));
        AnswerYes("databases cannot be opened");
        QVERIFY(!RunStartUp());
        StopClient();
        QVERIFY(
            SentrelGUIToolkit::CFile::ReadAll(GetTargetPathFile("log/client.log")).contains("InitDatabase Failed."));

        QVERIFY(QDir().rmdir(database));
        // The second try runs in the same process, so StopClient must have undone whatever the
        // failed start had already set up.
        QVERIFY(RunStartUp());
        QCOMPARE(SignedIn(), "root");
        StopClient();
        QVERIFY(!GetControlPanelManagerObject());
    }

    void ALargePageDoesNotMakeItsWindowGrow()
    {
        StartWithTwoPages();
        // The minimum size is larger than the window, which a plain layout would pass on to the
        // window.
        m_pages[0]->setMinimumSize(2500, 1500);
        const QRect before = MainWindow().geometry();
        QVERIFY(ShowPage("First").isVisible());
        QTRY_COMPARE(m_pages[0]->size(), QSize(2500, 1500));
        // Layout requests are posted and would take effect later. Delivering them now makes a
        // window that is about to grow show it before the comparison.
        QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
        QCOMPARE(MainWindow().geometry(), before);
    }

    void PagesOpenAndCloseInTabs()
    {
        StartWithTwoPages();
        CMainWindow window;
        window.show();
        CBaseDragFrame& frame = *window.GetDragFrame();
        QCOMPARE(Tabs(frame), QStringList{"ControlPanel"});
        // Second is opened before First and then asked for again. The second request must choose
        // the tab that exists, and the tabs still come out as First, Second and not in the order
        // of opening.
        Windows().ShowPage("Second", {});
        Windows().ShowPage("First", {});
        Windows().ShowPage("Second", {});
        QCOMPARE(Tabs(frame), QStringList({"ControlPanel", "First", "Second"}));
        QVERIFY(m_pages[1]->isVisible() && !m_pages[0]->isVisible());
        // Only one "open", although the page was asked for twice and hidden in between.
        QCOMPARE(m_pages[1]->TakeCalls(), QStringList{"open"});

        m_pages[1]->Busy = true;
        AnswerNo("It records. Stop it now?");
        QVERIFY(!frame.CloseTab(2));
        // After a No the page has only been asked. It is neither stopped nor closed, and its tab
        // stays.
        QCOMPARE(m_pages[1]->TakeCalls(), QStringList{"busy?"});
        AnswerYes();
        QVERIFY(frame.CloseTab(2));
        // The order matters: the busy work has to stop before the page is closed.
        QCOMPARE(m_pages[1]->TakeCalls(), QStringList({"busy?", "stop", "close"}));
        // The closed page has no parent any more, so the end of the window cannot delete it, and
        // the tab beside it takes its place.
        QVERIFY(!m_pages[1]->parent() && m_pages[0]->isVisible());
    }

    void PulledTabsGetAWindow()
    {
        StartWithTwoPages();
        CMainWindow window;
        window.show();
        Windows().ShowPage("First", {});
        Windows().ShowPage("Second", {});
        // Drops the "open" calls, so that the last check can ask for an empty list.
        for (Page* page : m_pages)
            page->TakeCalls();

        CBaseDragFrame& main = *window.GetDragFrame();
        // The target lies 40 pixels beyond the corner of the window, so the tab is dropped
        // outside.
        PullTab(main, 0, window.geometry().bottomRight() + QPoint(40, 40));
        QCOMPARE(Windows().GetDragFrames().size(), 1); // the control panel stays
        PullTab(main, 1, window.geometry().bottomRight() + QPoint(40, 40));
        QCOMPARE(Windows().GetDragFrames().size(), 2);
        // The window is expected to delete itself once its last tab has left, and a QPointer
        // notices that.
        QPointer<CBaseDragFrame> other = Windows().GetDragFrames().last();
        QCOMPARE(Tabs(*other), QStringList{"First"});
        QVERIFY(m_pages[0]->isVisible() && m_pages[0]->window() == other);

        // The two windows must stand side by side, or a drop on the centre of one could land on
        // the other.
        other->move(window.geometry().topRight() + QPoint(20, 0));
        // With First gone, Second has moved up to index 1 of the main window.
        PullTab(main, 1, other->geometry().center());
        QCOMPARE(Tabs(*other), QStringList({"First", "Second"}));
        PullTab(*other, 0, window.geometry().center());
        // Index 0 again, because Second moves up once First has left.
        PullTab(*other, 0, window.geometry().center());
        QCOMPARE(Tabs(main), QStringList({"ControlPanel", "First", "Second"}));
        // The empty window is deleted with a delay, so the check has to wait for it.
        QTRY_VERIFY(!other);
        for (Page* page : m_pages)
            QCOMPARE(page->TakeCalls(), QStringList()); // it was never closed
    }

    void FurtherWindowsDoNotCoverOneAnother()
    {
        StartWithTwoPages();
        CMainWindow window;
        window.show();
        Windows().ShowPageInNewWindow("First", {}, true);
        Windows().ShowPageInNewWindow("Second", {}, true);
        const QList<CBaseDragFrame*> frames = Windows().GetDragFrames();
        QCOMPARE(frames.size(), 3);
        // The first frame sits inside the main window, so its window's position counts. The other
        // two are windows themselves.
        QVERIFY(frames[0]->window()->pos() != frames[1]->pos() && frames[1]->pos() != frames[2]->pos());
    }

    void AClickOnATabGivesItsPageTheKeyboard()
    {
        StartWithTwoPages();
        // Without a focus policy that allows clicks and tabbing, these plain test pages would be
        // no fair target for the keyboard.
        for (Page* page : m_pages)
            page->setFocusPolicy(Qt::StrongFocus);
        CMainWindow window;
        Show(window);
        Windows().ShowPage("Second", {});
        Windows().ShowPage("First", {});
        QTabBar& tabs = *window.GetDragFrame()->GetTabBar();
        // The tabs are ControlPanel, First and Second, so index 2 is the hidden Second.
        QTest::mouseClick(&tabs, Qt::LeftButton, {}, tabs.tabRect(2).center());
        QVERIFY(m_pages[1]->hasFocus());
        tabs.setFocus();
        // Unlike a click, an arrow key must leave the focus in the tab bar, although the page
        // changes from Second to First.
        QTest::keyClick(&tabs, Qt::Key_Left);
        QVERIFY(m_pages[0]->isVisible() && tabs.hasFocus()); // the next key chooses the next tab
    }

    // As with a page in a tab, nobody but the plug-in deletes it.
    void ADialogOfAPlugInIsGivenBack()
    {
        StartClient();
        QPointer<PageDialog> dialog = new PageDialog;
        CUiSingleton<CViewStoregeManager>::Instance()->AddView(dialog, "Tools");
        {
            CMainWindow window;
            window.show();
            // Twice, since a dialog that was accepted once must be usable again.
            for (int use = 0; use < 2; ++use) {
                // The reaction has to be set up before ShowPage brings the dialog.
                InDialog<PageDialog>([](PageDialog& shown) { shown.accept(); });
                Windows().ShowPage("Dialog", "Tools");
            }
        }
        // The dialog has outlived both uses and the main window.
        QVERIFY(dialog);
        StopClient();
        // The view store was given this pointer, so the dialog is deleted only after the client
        // has stopped.
        delete dialog;
    }

    void AnotherUserFindsOnlyThePages()
    {
        StartWithTwoPages();
        CMainWindow window;
        window.show();
        Windows().ShowPageInNewWindow("First", {}, true);
        // One window without a parent and one that belongs to the main window: both have to vanish
        // when the user changes, while the windows with pages stay.
        QWidget player;
        QDialog viewer(&window);
        player.show();
        viewer.show();

        Windows().UserChanged();
        QVERIFY(!player.isVisible() && !viewer.isVisible());
        QVERIFY(window.isVisible() && m_pages[0]->isVisible());
    }

    // Each block creates a main window from what the block before has saved, so the order of the
    // blocks is part of the test. The normal geometry of 1024 by 768 has to survive full screen,
    // maximising and a desktop that reports the large size early.
    void WindowsComeBack()
    {
        StartWithTwoPages();
        const QString path = GetTargetPathFile("ClientRestore.xml");
        auto& restore = *CUiSingleton<CClientRestoreMgr>::Instance();
        {
            CMainWindow window;
            window.show();
            // An x of 2000 puts the window on the second screen, the one named "right".
            window.setGeometry(2000, 40, 1024, 768);
            QTRY_COMPARE(window.screen()->name(), "right");
            Windows().ShowPage("Second", {});
            Windows().ShowPageInNewWindow("First", {}, true);
            // The last frame is the window just opened for First.
            Windows().GetDragFrames().last()->setGeometry(100, 60, 900, 700);
            QVERIFY(restore.Save(path));
        }
        QVERIFY(restore.Load(path));
        {
            CMainWindow window;
            window.show();
            QCOMPARE(window.geometry(), QRect(2000, 40, 1024, 768));
            QCOMPARE(Tabs(*window.GetDragFrame()), QStringList({"ControlPanel", "Second"}));
            QCOMPARE(window.GetDragFrame()->GetTabBar()->currentIndex(), 1);
            QVERIFY(window.GetDragFrame()->GetTabBar()->height() > 0);
            // Windows are counted from 0, which is the main window, so First is found in window 1.
            QCOMPARE(restore.FindWindowOfPage("First", {}), 1);
            QCOMPARE(restore.GetDragFrame(1)->geometry(), QRect(100, 60, 900, 700));
            // Saved while in full screen, the file must keep that state and the screen, but also
            // the size to return to.
            window.ShowFullScreen(&window);
            QVERIFY(restore.Save(path));
        }
        QVERIFY(restore.Load(path));
        {
            CMainWindow window;
            window.show();
            QVERIFY(window.isFullScreen());
            QCOMPARE(window.screen()->name(), "right");
            window.ShowNormal(&window, window.normalGeometry().size());
            QCOMPARE(window.geometry(), QRect(2000, 40, 1024, 768));
            window.showMaximized();
            QVERIFY(restore.Save(path));
        }
        QVERIFY(restore.Load(path));
        {
            CMainWindow window;
            window.show();
            QTRY_VERIFY(window.isMaximized());
            window.showNormal();
            QTRY_COMPARE(window.geometry(), QRect(2000, 40, 1024, 768));
            // The property follows the window with a delay. It has to hold the normal size before
            // the next step gives the window the whole screen, because that size must not be
            // remembered as the normal one.
            QTRY_COMPARE(window.property("NormalGeometry"), QVariant(window.geometry()));
            window.setGeometry(window.screen()->availableGeometry()); // some desktops report this size first
            window.showMaximized();
            QVERIFY(restore.Save(path));
        }
        QVERIFY(restore.Load(path));
        QCOMPARE(restore.GetWindows().first().Geometry.size(), QSize(1024, 768));
        {
            CMainWindow window;
            window.show();
            // A window as large as the available area counts as maximised, and the size from the
            // file stays the normal one.
            window.resize(window.screen()->availableSize()); // before it has had its normal size for a while
            QTRY_VERIFY(window.isMaximized());
            QVERIFY(restore.Save(path));
        }
        QVERIFY(restore.Load(path));
        QCOMPARE(restore.GetWindows().first().Geometry.size(), QSize(1024, 768));

        // The screen is gone, and so is a page.
        QFile file(path);
        QVERIFY(file.open(QIODevice::ReadWrite));
        const QByteArray text = file.readAll().replace("\"right\"", "\"gone\"").replace("\"First\"", "\"Removed\"");
        // Empties the file before writing, as the new text can be shorter than the old one and
        // would leave the old end behind.
        QVERIFY(file.seek(0) && file.resize(0) && file.write(text) == text.size());
        file.close();
        QVERIFY(restore.Load(path));
        const CMainWindow window;
        // With its screen gone, the window goes to the primary one and keeps its size. The second
        // window held only the removed page and is not created at all.
        QVERIFY(QGuiApplication::primaryScreen()->availableGeometry().contains(window.geometry()));
        QCOMPARE(window.size(), QSize(1024, 768));
        QCOMPARE(Windows().GetDragFrames().size(), 1);

        // A file that cannot be loaded must also clear the windows of the last successful load, or
        // old ones would be restored.
        QVERIFY(!restore.Load(GetTargetPathFile("System")));
        QVERIFY(restore.GetWindows().isEmpty());
    }

    void RestoredTabsAreBuiltWhenTheyAreChosen()
    {
        StartWithTwoPages();
        QFile file(GetTargetPathFile("ClientRestore.xml"));
        QVERIFY(file.open(QIODevice::WriteOnly));
        // CurrentTab counts from 0, so 1 means RecordSchedule. LocalLog is listed twice and must
        // give a single tab.
        file.write(R"(<ClientRestore><Window CurrentTab="1">
            <Page FrameID="EventManagement"/><Page FrameID="RecordSchedule"/><Page FrameID="LocalLog"/>
            <Page FrameID="LocalLog"/></Window></ClientRestore>)");
        file.close();
        QVERIFY(CUiSingleton<CClientRestoreMgr>::Instance()->Load(file.fileName()));
        // An optional lets the test destroy the window early and still look at a page afterwards.
        std::optional<CMainWindow> window(std::in_place);
        window->show();
        CBaseDragFrame& frame = *window->GetDragFrame();
        QCOMPARE(Tabs(frame), QStringList({"EventManagement", "RecordSchedule", "LocalLog"}));
        const sentrel::IAbstractWidget* events = frame.GetPage(0);
        // Only the chosen tab is built at once. The others hold a placeholder until somebody
        // chooses them.
        QVERIFY(CLazyPage::IsUnbuilt(events) && !CLazyPage::IsUnbuilt(frame.GetPage(1)));
        QVERIFY(CLazyPage::IsUnbuilt(frame.GetPage(2)));

        frame.GetTabBar()->setCurrentIndex(2);
        QVERIFY(Find(*window, "pBackupBtn").isVisible());
        window.reset();
        // The page outlives the window, and closing the window must not build it just to take it
        // down.
        QVERIFY(CLazyPage::IsUnbuilt(events));
    }

    void OnlyWhoMayClosesTheClient()
    {
        StartWithTwoPages();
        CMainWindow window;
        window.show();
        Windows().ShowPage("First", {});
        m_pages[0]->TakeCalls();
        m_pages[0]->Busy = true;
        AddAccount("Otto", sentrel::UserRole::Operator);
        SignIn("Otto");
        // An operator is refused without a question, so no answer is prepared here.
        QVERIFY(!window.close());
        SignIn("root");
        AnswerNo();
        QVERIFY(!window.close());
        // After the No the page has not even been asked whether it is busy. The user's own
        // decision comes first.
        QCOMPARE(m_pages[0]->TakeCalls(), QStringList());

        // Any file from before has to go, so that the last check proves that closing writes a new
        // one.
        QFile::remove(GetTargetPathFile("ClientRestore.xml"));
        // The timer fires once exec runs its event loop. Closing earlier would leave nothing to
        // end that loop.
        QTimer::singleShot(0, &window, [&window] {
            AnswerYes();
            window.close();
        });
        QCOMPARE(Application().exec(), 0);
        // One Yes is enough: the busy page is stopped without a second question. At the end of the
        // client it gets "uninit" and no "close".
        QCOMPARE(m_pages[0]->TakeCalls(), QStringList({"busy?", "stop", "uninit"}));
        QVERIFY(QFile::exists(GetTargetPathFile("ClientRestore.xml")));
    }

    void ASecondStartShowsTheFirst()
    {
        const QTemporaryDir home;
        qputenv("SENTREL_HOME", home.path().toUtf8());
        CSingleInstance first;
        // Started from elsewhere.
        QVERIFY(QFile::link(home.path(), home.filePath("link")));
        // The same folder under another name, through a link and with a slash at the end, must
        // still count as the same instance.
        qputenv("SENTREL_HOME", home.filePath("link/").toUtf8());
        // The second start has to find the first even without this variable, as when it comes from
        // another session.
        qunsetenv("XDG_RUNTIME_DIR");
        CSingleInstance second;
        QVERIFY(first.IsFirst() && !second.IsFirst());
        const QSignalSpy activated(&first, &CSingleInstance::SignalActivate);
        second.ActivateFirst();
        // The signal arrives through the event loop, so the test has to keep that running while it
        // waits.
        QTRY_COMPARE(activated.size(), 1);
    }

    void AFullHDScreenIsLargeEnoughAtAnyScale()
    {
        const QTemporaryDir home;
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("SENTREL_HOME", home.path());
        // At this factor a screen of 1920 by 1080 pixels offers only 1280 by 720 logical ones.
        environment.insert("QT_SCALE_FACTOR", "1.5");
        QProcess client;
        client.setProcessEnvironment(environment);
        client.start(QCoreApplication::applicationDirPath() + "/sentrel", QStringList());
        QTRY_VERIFY_WITH_TIMEOUT(SentrelGUIToolkit::CFile::ReadAll(home.filePath("log/client.log"))
                                     .contains("CheckScreen Success."), // without a question
            30000);
        client.kill();
        // The process must be gone before the temporary folder is removed at the end of the case.
        QVERIFY(client.waitForFinished());
    }

    void AfterACrashItStartsAgain()
    {
        QTemporaryDir home;
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("SENTREL_HOME", home.path());
        // A file that does not exist reads as empty, so the polling may begin before the client
        // has created its log.
        const auto read = [](const QString& path) {
            QFile file(path);
            return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
        };
        const QString reference = "maintain/Setup.xml.benchmark";
        const QString programFolder = QCoreApplication::applicationDirPath() + '/';
        // Both rounds use the same home. The second one starts on what the killed client of the
        // first has left behind.
        for (int start = 0; start < 2; ++start) {
            // The lines of the first round would satisfy the waits of the second.
            QFile::remove(home.filePath("log/client.log"));
            // As an earlier release has left it.
            QDir(home.path()).mkdir("maintain");
            QFile earlier(home.filePath(reference));
            QVERIFY(earlier.open(QIODevice::WriteOnly) && earlier.write("<Setup/>") > 0);
            earlier.close();
            QProcess client;
            client.setProcessEnvironment(environment);
            client.start(programFolder + "sentrel", QStringList());
            const auto log = [&] { return read(home.filePath("log/client.log")); };
            QTRY_VERIFY_WITH_TIMEOUT(log().contains("InitGui Success."), 30000);
            QVERIFY2(log().contains("InitStreamServer Success."), log());
            // The outdated benchmark must have been replaced by the one that comes with the
            // program.
            QCOMPARE(read(home.filePath(reference)), read(programFolder + reference));
            // A killed process cannot tidy up after itself, so this stands for the crash.
            client.kill();
            QVERIFY(client.waitForFinished());
        }
    }

private:
    QList<Page*> m_pages;
};

SENTREL_CLIENT_TEST_MAIN(StartUpTest)
#include "StartUpTest.moc"
